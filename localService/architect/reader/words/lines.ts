/** Hedges, fences, walls and gates. */
import type { Table } from '../language/tables'
import { SPOTS } from './places'

export const HEDGE_SPECIES = {
  laurier: {
    fr: 'laurier, laurier-cerise, laurier-tin, troène',
    en: 'laurel, cherry laurel, laurustinus, privet',
  },
  charmille: { fr: 'charmille, charme, hêtre', en: 'hornbeam, beech' },
  thuya: { fr: 'thuya, cyprès, if, conifères', en: 'thuja, cypress, leylandii, yew, conifer' },
  buis: { fr: 'buis', en: 'box, boxwood' },
  fleurie: { fr: 'fleurie, fleuri', en: 'flowering' },
} satisfies Table

export const FENCE_STYLES = {
  bois: { fr: 'bois', en: 'wooden, timber, wood, picket, close-board' },
  grillage: { fr: 'grillage, grillagé, grillagée, treillis', en: 'wire mesh, mesh, chain link, wire' },
  metal: {
    fr: 'métal, métallique, fer, fer forgé, aluminium, alu, rigide',
    en: 'metal, iron, wrought iron, steel, aluminium, aluminum, iron railings, metal railings',
  },
  muret: { fr: 'pierre, pierres, pierre sèche, maçonné', en: 'stone, drystone, brick, block' },
  ganivelle: { fr: 'ganivelle, châtaignier', en: 'chestnut paling, chestnut' },
  composite: { fr: 'composite', en: 'composite' },
} satisfies Table

export const GATE = {
  gate: {
    fr: 'portail, portail coulissant, portillon, portail pour la voiture',
    en: 'gate, sliding gate, driveway gate, garden gate, gate for the car',
  },
} satisfies Table

/** In which a gate stands. */
export const LINES = {
  hedge: { fr: 'haie', en: 'hedge' },
  fence: { fr: 'clôture, palissade, grillage, muret, mur', en: 'fence, wall, low wall, railings' },
} satisfies Table

/** The two beside the house. */
export const BESIDE = {
  sides: { fr: 'sur les côtés, côtés, 2 côtés', en: 'sides, on the sides, both sides, on both sides, side' },
} satisfies Table

export const EXCEPT = {
  except: {
    fr: 'sauf, excepté, hormis, à part, mais pas',
    en: 'except, except for, except at, except on, apart from, but not',
  },
} satisfies Table

/** "The right boundary". */
export const EDGE = { boundary: SPOTS.boundary } satisfies Table

export const HEIGHTS = {
  low: { fr: 'bas, basse, petit, petite', en: 'low, small, little' },
  high: { fr: 'haut, haute, grand, grande', en: 'high, tall, big' },
} satisfies Table

/** All of the plot. */
export const EVERYWHERE = {
  everywhere: {
    fr: 'partout, tout le terrain, sur tout le terrain, tout le jardin, dans tout le jardin',
    en: 'everywhere, all over, the whole plot, whole garden, over the whole garden, entire garden',
  },
} satisfies Table
