/** How large something is, or is to become. */
import type { Table } from '../language/tables'

/** Which side of it a length tells. */
export const MEASURES = {
  height: {
    fr: 'haut, haute, de haut, de hauteur, hauteur, en hauteur, h',
    en: 'high, tall, height, in height, h',
  },
  width: { fr: 'large, de large, de largeur, largeur, en largeur', en: 'wide, width, in width' },
  length: { fr: 'long, longue, de long, de longueur, longueur, en longueur', en: 'long, length, in length' },
} satisfies Table

export type Measure = keyof typeof MEASURES

/** Which one is meant: "the small shed". */
export const LOOKS = {
  small: { fr: 'petit, petite, le plus petit, la plus petite', en: 'small, little, smaller, smallest' },
  large: {
    fr: 'grand, grande, gros, grosse, le plus grand, la plus grande',
    en: 'large, big, larger, bigger, largest, biggest',
  },
  old: {
    fr: 'vieux, vieille, vieil, ancien, ancienne, existant, existante, actuel, actuelle',
    en: 'old, existing, current',
  },
} satisfies Table

/** "Higher", also as a verb: "raise it by 50 cm". */
export const STEPS = {
  larger: { fr: 'plus grand, plus grande, agrandis, agrandir, agrandissez', en: 'bigger, larger, enlarge' },
  smaller: { fr: 'plus petit, plus petite, moins grand, réduis, réduire, réduisez', en: 'smaller, shrink' },
  higher: {
    fr: 'plus haut, plus haute, rehausse, rehausser, rehaussez, surélève, surélever',
    en: 'higher, taller, raise, heighten',
  },
  lower: {
    fr: 'plus bas, plus basse, moins haut, moins haute, baisse, baisser, baissez, abaisse, abaisser, taille, tailler, taillez, coupe, couper, coupez',
    en: 'lower, trim, cut, down',
  },
  longer: { fr: 'plus long, plus longue, rallonge, rallonger, allonge, allonger', en: 'longer, lengthen' },
  shorter: { fr: 'plus court, plus courte, raccourcis, raccourcir', en: 'shorter, shorten' },
  wider: { fr: 'plus large, élargis, élargir', en: 'wider, widen' },
  narrower: { fr: 'plus étroit, plus étroite, moins large, rétrécis, rétrécir', en: 'narrower' },
} satisfies Table

export type Step = keyof typeof STEPS
