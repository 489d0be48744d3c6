/** Hedges, fences, walls and gates. */
import type { Table } from '../language/tables'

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
    fr: 'portail, portail coulissant, portillon',
    en: 'gate, sliding gate, driveway gate, garden gate',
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
