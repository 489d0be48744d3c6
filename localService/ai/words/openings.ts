/** What is asked of doors and windows that are there. */
import type { WordTable } from '../language/lexicon'

/**
 * Each key is a change to an opening, and a complaint sits under its remedy rather than under the
 * state it describes: « trop petit » and "too narrow" are in larger and wider, « trop haut » and
 * "too tall" in smaller. Each language holds one string with commas between the phrases, so a
 * phrase cannot contain a comma itself. Some entries contain others: « aussi grand » in larger is
 * part of « aussi grand que possible » in widest, so check both groups before shortening or moving
 * one. Inflected forms are spelled out one by one, French counts are digits as in « 1 de trop »,
 * and apostrophes are the curly kind.
 */
export const OPENING_CHANGES = {
  larger: {
    fr: 'plus grand, plus grande, agrandis, agrandir, agrandissez, trop petit, trop petite, minuscule, ridicule, pas assez grand, pas assez grande, plus généreux, plus généreuse, une taille au-dessus, grossis, grossir, étire, étirer, allonge, allonger, aussi grand, aussi grande, meurtrière, timbre-poste',
    en: 'bigger, larger, enlarge, too small, tiny, not big enough, more generous, one size up, a size up, stretch, supersize, bump up, blow up, scale up, as big as, decent size, postage stamp, grow',
  },
  wider: {
    fr: 'plus large, élargis, élargir, élargissez, trop étroit, trop étroite, pas assez large, davantage, aussi large',
    en: 'wider, widen, broader, too narrow, not wide enough',
  },
  widest: {
    fr: 'le plus large possible, la plus large possible, aussi large que possible, aussi grand que possible, aussi grande que possible, le plus grand possible, la plus grande possible, toute la largeur, prend tout le mur, prenne tout le mur, au maximum',
    en: 'as wide as possible, as wide as you can, as wide as it gets, as wide as it can, as wide as the wall, as big as possible, as big as you can, as large as possible, as large as you can, the widest possible, full width, whole wall, whole width, entire wall',
  },
  taller: {
    fr: 'plus haut, plus haute, trop basse, rehausse, rehausser, plus de hauteur, pas assez haut, pas assez haute, aussi haut, aussi haute',
    en: 'taller, higher, too low, not tall enough, more height, as tall as',
  },
  smaller: {
    fr: 'plus petit, plus petite, rétrécis, rétrécir, réduis, réduire, trop grand, trop grande, trop large, trop gros, trop grosse, trop haut, trop haute, trop long, trop longue, moins grand, moins grande, moins gros, moins grosse, moins large, moins haut, moins haute, moins long, moins longue, plus étroit, plus étroite, plus court, plus courte, plus discret, plus discrète, si grand, si grande, diminue, diminuer, raccourcis, raccourcir, resserre, resserrer, rapetisse, rapetisser, démesuré, démesurée, une taille en dessous, peut perdre, taille raisonnable',
    en: 'smaller, narrower, slimmer, shrink, reduce, too big, too large, too wide, too tall, too high, too long, less big, less large, less wide, less tall, less high, less long, less bulky, less enormous, not so big, not so wide, not so tall, such a big, that big, that large, more discreet, more modest, downsize, scale back, dial back, tone down, trim, trim down, shorten, lop, take a foot off, one size down, a size down, bit big, bit on the large side, more small, massive',
  },
  fewer: {
    fr: 'en moins, de moins, 1 de trop, 2 de trop, fenêtre de trop',
    en: 'fewer, 1 less, 2 less, less window, 1 too many, window too many',
  },
  removed: {
    fr: 'murer, mure, murez, reboucher, obstruer, disparaître, disparaisse, inutile, ne sert à rien, n’en veut pas, n’en veut plus, n’en veux pas, n’en veux plus, faire sauter',
    en: 'wall over, board up, seal, seal up, plaster over, close off, close up, bricked up, walled up, brick it in, wall it up, block it, disappear, pointless, happily live without, could live without, serves no purpose, isn’t wanted, not needed, rid us',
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

/**
 * The union of the keys above, such as 'larger' or 'toFloor', so the table is the one place where
 * a change is declared. This works because the table is checked with satisfies instead of being
 * annotated: an annotation would replace its own keys by those of WordTable<string>. A new key
 * joins the union by itself, while renaming or removing one makes typed code that still names the
 * old key fail to compile. Editing the phrases of an entry leaves the type as it is.
 */
export type OpeningChange = keyof typeof OPENING_CHANGES

/** The lower edge of a window. */
export const SILLS = {
  sill: { fr: 'allège, hauteur d’allège, appui, appui de fenêtre', en: 'sill, window sill, sill height' },
} satisfies WordTable<string>

/** What a room is to have more of, and what it is like without. */
export const DAYLIGHT = {
  wanted: {
    fr: 'lumière, lumière du jour, lumière naturelle, luminosité, clarté, soleil, ensoleillé, lumineux, lumineuse, plus lumineux, plus lumineuse, plus clair, plus claire, bien clair, bien claire, pas assez clair, davantage de jour, plus de jour, plus le jour, assez de jour, sans jour, peu de jour, entrer le jour, entre le jour, le jour entre, un peu de jour, moins sombre, moins d’obscurité, éclairer naturellement',
    en: 'light, daylight, sunlight, natural light, brightness, sun, sunshine, sunnier, sunny, bright, brighter, brighten, brighten up, lighten up, lighter, less dark, less gloomy',
  },
  dark: {
    fr: 'sombre, obscur, obscurité, pénombre, fait noir, trop noir, tout noir, ben noir, noir comme dans un four, fait nuit, lugubre, sinistre, glauque, vraie cave, comme une cave, une grotte, une caverne, un tunnel, un cachot, un bunker, un trou noir, n’y voit rien, n’y vois rien, n’y voit plus rien, n’y vois plus rien, n’y voit goutte, voit rien, vois rien, vois plus rien, voit plus rien',
    en: 'dark, to dark, darkness, gloomy, gloom, dim, dingy, murky, dull, dreary, pitch dark, pitch black, a cave, a tunnel, a dungeon, like a cellar, a black hole, like a cave, like a tunnel, can’t see a thing, can’t see anything, can hardly see, can barely see',
  },
} satisfies WordTable<string>

/** Where a door leads, or a window looks: behind the house, or to the street. */
export const OUTWARDS = {
  back: {
    fr: 'vers le jardin, sur le jardin, au jardin, dans le jardin, et le jardin, donnant sur le jardin, qui donne sur le jardin, qui donnent sur le jardin, vers la piscine, donnant sur la piscine, qui donne sur la piscine, qui donnent sur la piscine, face à la piscine, côté piscine, face au jardin, sur la piscine, vers dehors, vers l’extérieur, pour aller dehors, pour sortir, pour sortir dans le jardin, pour aller au jardin, pour aller dans le jardin, pour accéder au jardin',
    en: 'into the garden, to the garden, onto the garden, out to the garden, to the yard, into the yard, to the back yard, to the backyard, to the pool, out to the pool, facing the pool, overlooking the pool, onto the pool, facing the garden, overlooking the garden, looking onto the garden, to the outside, outside, outdoors',
  },
  terrace: {
    fr: 'vers la terrasse, sur la terrasse, à la terrasse, et la terrasse, pour aller sur la terrasse, pour sortir sur la terrasse, pour accéder à la terrasse',
    en: 'to the terrace, onto the terrace, out to the terrace, to the deck, onto the deck, to the decking, out to the decking, to the patio, onto the patio',
  },
  front: {
    fr: 'vers la rue, sur la rue, donnant sur la rue',
    en: 'to the street, onto the street, facing the street, facing the road, overlooking the street',
  },
} satisfies WordTable<string>
