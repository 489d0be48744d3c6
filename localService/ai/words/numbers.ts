/** What asks for another number of the things that were just spoken of. */
import type { WordTable } from '../language/lexicon'

/**
 * These rows sort what is said about a quantity by its effect, such as adding, removing, stopping
 * at a number or multiplying, with the key as the result and the phrases of both languages beneath
 * it. Several phrases contain one from another row, and the longer one changes the sense: "en a
 * trop" belongs to less, yet "en a trop peu" belongs to notEnough, and "more" adds while "no more
 * than" sets a limit. A new phrase should therefore be compared with the other rows first.
 * Multiples are listed with digits, "2 fois plus" or "3 times", and not with the number spelled
 * out.
 */
export const OTHER_NUMBERS = {
  more: {
    fr: 'autre, encore, de plus, en plus, même, pareil, idem, bis, identique, également, aussi, un deuxième, un second, un troisième, supplémentaire, additionnel, davantage, ajoute en, ajoutes en, ajoutez en, ajouter en, rajoute en, rajoutes en, rajoutez en, remets en, remettez en, duplique, répète',
    en: 'another, extra, other, more, same, also, a second, a third, a further, additional, ditto, identical, clone, duplicate, repeat',
  },
  /** They hold a word of the row above, and ask for no other thing. */
  none: {
    fr: 'l’autre, autre côté, autre coin, autre bout, autre endroit, autre sens, autre direction, autre chose, autre couleur, encore plus, encore un plus, encore moins, encore un peu, quand même, même si, même place, même endroit, encore merci',
    en: 'other side, other corner, other place, other spot, other way, other direction, other end, other colour, a bit more, a little more, same place, same spot, once again',
  },
  less: {
    fr: 'de moins, en moins, de trop, en a trop, en a beaucoup trop, trop nombreux',
    en: 'less, fewer, too many',
  },
  enough: {
    fr: 'suffit, suffira, suffiront, suffiraient, suffirait, c’est assez, feront l’affaire, fera l’affaire, ira, iront, max, maximum, pas plus, descends à',
    en: 'will do, would do, is enough, are enough, be enough, is plenty, will suffice, is fine, max, maximum, tops, no more than, make do with',
  },
  /** Said of a removal. */
  some: {
    fr: 'quelques, certains, partie',
    en: 'a few of, some of, part of',
  },
  half: { fr: 'moitié, 2 fois moins', en: 'halve, half, every other' },
  notEnough: {
    fr: 'en a trop peu, trop peu, pas assez, insuffisant',
    en: 'not enough, t enough, too few, insufficient',
  },
  double: { fr: 'double, doublez, doubler, 2 fois plus, 2 fois autant', en: 'twice, 2 times' },
  triple: { fr: 'triple, triplez, tripler, 3 fois plus', en: 'treble, 3 times' },
  fourfold: { fr: 'quadruple, quadruplez, 4 fois plus', en: 'quadruple, 4 times' },
} satisfies WordTable<string>
