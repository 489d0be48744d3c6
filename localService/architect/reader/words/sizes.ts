/** How large something is, or is to become. */
import type { Table } from '../language/tables'

/** Which side of it a length tells. */
export const MEASURES = {
  height: {
    fr: 'haut, haute, de haut, de hauteur, hauteur, en hauteur, h, hauteur de, haut de',
    en: 'high, tall, height, in height, h, of height',
  },
  width: { fr: 'large, de large, largeur, en largeur, larg', en: 'wide, width, in width, w, broad, across' },
  length: {
    fr: 'long, longue, de long, de longueur, longueur, en longueur, L',
    en: 'long, length, in length',
  },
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
  larger: {
    fr: 'plus grand, plus grande, agrandis, agrandir, agrandissez, plus gros, plus grosse, plus spacieux, plus spacieuse, étends, étendre, étendez, augmente, augmenter, augmentez',
    en: 'bigger, larger, enlarge, expand, extend, roomier, grow',
  },
  smaller: {
    fr: 'plus petit, plus petite, moins grand, réduis, réduire, réduisez, moins grande, moins gros, moins grosse, diminue, diminuer, diminuez',
    en: 'smaller, shrink, reduce, less big, less large, more compact',
  },
  higher: {
    fr: 'plus haut, plus haute, rehausse, rehausser, rehaussez, surélève, surélever, élève, élever, élevez, surélevez, monte, monter, montez',
    en: 'higher, taller, raise, heighten, less low',
  },
  lower: {
    fr: 'plus bas, plus basse, moins haut, moins haute, baisse, baisser, baissez, abaisse, abaisser, taille, tailler, taillez, coupe, couper, coupez, rabats, rabattre, rabattez, rabaisse, rabaisser, rabaissez, descends, descendre, descendez, ratiboise',
    en: 'lower, trim, cut, down, less high, less tall, bring down, clip, prune, reduce',
  },
  longer: {
    fr: 'plus long, plus longue, rallonge, rallonger, allonge, allonger, allongez, rallongez, prolonge, prolonger, prolongez',
    en: 'longer, lengthen, extend',
  },
  shorter: {
    fr: 'plus court, plus courte, raccourcis, raccourcir, moins long, moins longue, raccourcissez',
    en: 'shorter, shorten, less long',
  },
  wider: { fr: 'plus large, élargis, élargir, plus ample, élargissez', en: 'wider, widen, broader, broaden' },
  narrower: {
    fr: 'plus étroit, plus étroite, moins large, rétrécis, rétrécir, rétrécissez, plus mince',
    en: 'narrower, thinner, slimmer, less wide',
  },
} satisfies Table

export type Step = keyof typeof STEPS
