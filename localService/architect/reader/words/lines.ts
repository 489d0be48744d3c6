/** Fences, walls and gates. */
import type { Table } from '../language/tables'

export const FENCE_STYLES = {
  bois: { fr: 'bois', en: 'wooden, timber, wood, picket, close-board' },
  grillage: { fr: 'grillage, grillagé, grillagée, treillis', en: 'wire mesh, mesh, chain link, wire' },
  metal: {
    fr: 'métal, métallique, fer, fer forgé, aluminium, alu, rigide',
    en: 'metal, iron, wrought iron, steel, aluminium, aluminum',
  },
  muret: { fr: 'pierre, maçonné', en: 'stone, brick, block' },
  ganivelle: { fr: 'ganivelle, châtaignier', en: 'chestnut paling, chestnut' },
  composite: { fr: 'composite', en: 'composite' },
} satisfies Table

export const GATE = {
  gate: {
    fr: 'portail, portail coulissant, portillon',
    en: 'gate, sliding gate, driveway gate, garden gate',
  },
} satisfies Table
