/** What is asked of doors and windows that are there. */
import type { WordTable } from '../language/lexicon'

export const OPENING_CHANGES = {
  larger: {
    fr: 'plus grand, plus grande, agrandis, agrandir, agrandissez, trop petit, trop petite, minuscule, ridicule, pas assez grand, pas assez grande',
    en: 'bigger, larger, enlarge, too small, tiny, not big enough',
  },
  wider: {
    fr: 'plus large, élargis, élargir, élargissez, trop étroit, trop étroite, pas assez large',
    en: 'wider, widen, broader, too narrow, not wide enough',
  },
  taller: {
    fr: 'plus haut, plus haute, trop basse, rehausse, rehausser',
    en: 'taller, higher, too low, not tall enough',
  },
  smaller: {
    fr: 'plus petit, plus petite, rétrécis, rétrécir, réduis, réduire, trop grand, trop grande, trop large',
    en: 'smaller, narrower, shrink, reduce, too big, too large, too wide',
  },
  toFloor: {
    fr: 'jusqu’au sol, jusqu’en bas, toute hauteur',
    en: 'right down to the floor, down to the floor, to the floor, floor to ceiling, full height',
  },
  alike: {
    fr: 'même taille, de la même taille, mêmes dimensions, même dimension, identiques, uniformise, uniformiser, harmonise, harmoniser, pareilles, toutes pareilles',
    en: 'same size, the same size, all the same size, match, matching, identical, uniform, all the same',
  },
  align: {
    fr: 'aligne, aligner, alignez, alignées, alignés, dans l’alignement',
    en: 'line up, line them up, lined up, align, aligned, in line',
  },
  centred: {
    fr: 'au milieu, au centre, centre, centrer, centrez, centrée',
    en: 'in the middle, to the middle, in the centre, centred, centered, centre, center',
  },
  nearer: {
    fr: 'plus près du garage, plus proche du garage, vers le garage, côté garage, du côté du garage',
    en: 'nearer the garage, nearer to the garage, closer to the garage, near the garage, towards the garage, by the garage',
  },
  double: {
    fr: 'double, double battant, à 2 battants, 2 battants, à double battant',
    en: 'double, double leaf, two leaf, double width',
  },
} satisfies WordTable<string>

export type OpeningChange = keyof typeof OPENING_CHANGES

/** The lower edge of a window. */
export const SILLS = {
  sill: { fr: 'allège, hauteur d’allège, appui, appui de fenêtre', en: 'sill, window sill, sill height' },
} satisfies WordTable<string>
