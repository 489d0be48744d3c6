/**
 * The 19 architectural looks of a house and what each implies when a brief leaves it open.
 * The rules that choose from these tables are in `brief/design.ts`.
 */
import type { BRIEF } from '../../../../shared/actions/house'
import type { DesignFamily, FacadeKind, RoofStyle } from '../records'

interface LookRecord {
  family: DesignFamily
  roof: { style: RoofStyle; pitch: number; overhang: number; material: string } // degrees; metres
  facade: FacadeKind
  color?: string // code of a render tint
  accent?: FacadeKind
  joinery: JoineryColour
  shutters?: ShutterColour
  glazing: 'large' | 'standard'
  stone?: string
  cladding?: string
}

/** The words that a brief may hold: each has its row here. */
type WordOf<Field extends 'look' | 'joinery' | 'shutters' | 'roofMaterial'> =
  (typeof BRIEF)[Field]['of'][number]
export type HouseLook = WordOf<'look'>
export type JoineryColour = WordOf<'joinery'>
export type ShutterColour = Exclude<WordOf<'shutters'>, false>
export type RoofMaterialWord = WordOf<'roofMaterial'>

/** Material ids of window and door frames, by the word a brief uses. */
export const JOINERY_COLOURS = {
  anthracite: 'ral-7016',
  noir: 'ral-9005',
  blanc: 'ral-9016',
  bois: 'chene-grise',
} as const satisfies Record<JoineryColour, string>

export const SHUTTER_COLOURS = {
  bleu: 'ral-5024',
  lavande: 'ral-5014',
  vert: 'ral-6021',
  olive: 'ral-6013',
  gris: 'ral-7035',
  blanc: 'ral-9016',
  bois: 'chene-grise',
  rouge: 'ral-3011',
} as const satisfies Record<ShutterColour, string>

export const ROOF_MATERIAL_WORDS = {
  tuile: 'tuile',
  'tuile-canal': 'tuile-canal',
  'tuile-plate': 'tuile-plate',
  'tuile-anthracite': 'tuile-anthracite',
  ardoise: 'ardoise',
  zinc: 'zinc-joint-debout',
  'bac-acier': 'bac-acier',
  vegetal: 'gazon',
} as const satisfies Record<RoofMaterialWord, string>

function roof(style: RoofStyle, pitch: number, overhang: number, material: string): LookRecord['roof'] {
  return { style, pitch, overhang, material }
}

export const ROOF_STYLES: readonly RoofStyle[] = ['gable', 'hip', 'flat', 'shed']

const FLAT = roof('flat', 0, 0, 'beton')

// biome-ignore format: one look a line reads as the table it is
const TABLE = {
  contemporaine: { family: 'modern', roof: FLAT, facade: 'enduit', color: 'blanc', accent: 'bois', joinery: 'anthracite', glazing: 'large' },
  moderne: { family: 'modern', roof: FLAT, facade: 'enduit', color: 'blanc', accent: 'bois', joinery: 'anthracite', glazing: 'large' },
  cubique: { family: 'modern', roof: FLAT, facade: 'enduit', color: 'blanc', joinery: 'noir', glazing: 'large' },
  californienne: { family: 'modern', roof: FLAT, facade: 'enduit', color: 'blanc-casse', accent: 'bois', joinery: 'anthracite', glazing: 'large' },
  industrielle: { family: 'modern', roof: roof('shed', 12, 0.3, 'bac-acier'), facade: 'brique', accent: 'bois', joinery: 'noir', glazing: 'large' },
  scandinave: { family: 'wood', roof: roof('gable', 40, 0.15, 'ardoise'), facade: 'bois', joinery: 'anthracite', glazing: 'large', cladding: 'bardage-grise' },
  bois: { family: 'wood', roof: roof('shed', 10, 0.5, 'zinc-joint-debout'), facade: 'bois', joinery: 'anthracite', glazing: 'large', cladding: 'lames-terrasse' },
  chalet: { family: 'wood', roof: roof('gable', 25, 1, 'ardoise'), facade: 'bois', accent: 'pierre', joinery: 'bois', glazing: 'standard', stone: 'moellons', cladding: 'bardage-clin' },
  traditionnelle: { family: 'traditional', roof: roof('gable', 33, 0.5, 'tuile'), facade: 'enduit', color: 'ton-pierre', joinery: 'bois', shutters: 'blanc', glazing: 'standard', stone: 'pierre-calcaire' },
  provencale: { family: 'traditional', roof: roof('gable', 18, 0.35, 'tuile-canal'), facade: 'enduit', color: 'ocre-jaune', joinery: 'bois', shutters: 'lavande', glazing: 'standard' },
  mas: { family: 'traditional', roof: roof('gable', 18, 0.35, 'tuile-canal'), facade: 'pierre', joinery: 'bois', shutters: 'olive', glazing: 'standard', stone: 'pierre-seche' },
  bastide: { family: 'traditional', roof: roof('hip', 20, 0.4, 'tuile-canal'), facade: 'enduit', color: 'ton-pierre', joinery: 'bois', shutters: 'gris', glazing: 'standard', stone: 'pierre-calcaire' },
  mediterraneenne: { family: 'traditional', roof: roof('hip', 18, 0.45, 'tuile-canal'), facade: 'enduit', color: 'blanc-casse', joinery: 'blanc', glazing: 'large' },
  bretonne: { family: 'traditional', roof: roof('gable', 45, 0.2, 'ardoise'), facade: 'enduit', color: 'blanc', accent: 'pierre', joinery: 'blanc', shutters: 'bleu', glazing: 'standard', stone: 'moellons' },
  longere: { family: 'traditional', roof: roof('gable', 45, 0.2, 'ardoise'), facade: 'pierre', joinery: 'bois', glazing: 'standard', stone: 'moellons' },
  normande: { family: 'traditional', roof: roof('gable', 45, 0.35, 'tuile-plate'), facade: 'enduit', color: 'blanc-casse', accent: 'bois', joinery: 'blanc', shutters: 'vert', glazing: 'standard' },
  basque: { family: 'traditional', roof: roof('gable', 25, 0.8, 'tuile-canal'), facade: 'enduit', color: 'blanc', accent: 'bois', joinery: 'blanc', shutters: 'rouge', glazing: 'standard' },
  campagne: { family: 'traditional', roof: roof('gable', 35, 0.45, 'tuile'), facade: 'pierre', joinery: 'bois', shutters: 'bois', glazing: 'standard', stone: 'moellons' },
  pavillon: { family: 'traditional', roof: roof('gable', 30, 0.4, 'tuile'), facade: 'enduit', joinery: 'blanc', glazing: 'standard' },
} satisfies Record<HouseLook, LookRecord>

export const LOOKS: Readonly<Record<HouseLook, LookRecord>> = TABLE

export const HOUSE_LOOKS = Object.keys(TABLE) as HouseLook[]

export function isHouseLook(value: unknown): value is HouseLook {
  return typeof value === 'string' && Object.hasOwn(LOOKS, value)
}

/** An unknown look counts as traditional. */
export function lookFamily(look: string): DesignFamily {
  return isHouseLook(look) ? LOOKS[look].family : 'traditional'
}
