/** What is known of a house before it is planned. What is not said is left out: the application's defaults are good. */
import type { POOL_KINDS, TERRACE_COVERS } from '../../../words/garden'
import type { LOOKS, ROOF_STYLES, SHAPES } from '../../../words/houses'
import type {
  COLOURS,
  FACADES,
  JOINERY_COLOURS,
  ROOFINGS,
  SHUTTER_COLOURS,
  TERRACE_MATERIALS,
} from '../../../words/materials'
import type { SIZES } from '../../../words/verbs'

export interface Brief {
  style?: 'maison' | 'villa' | 'moderne' | 'traditionnelle'
  look?: keyof typeof LOOKS
  area?: number // square metres
  sides?: [number, number] // of its ground floor, outside
  size?: keyof typeof SIZES
  levels?: 1 | 2
  attic?: boolean
  bedrooms?: number
  bedroomBelow?: boolean // one of them on the ground floor, the others upstairs
  bathrooms?: number
  bathroomBelow?: boolean
  suite?: boolean
  office?: boolean
  laundry?: boolean
  cellar?: boolean
  openKitchen?: boolean
  garage?: boolean
  garageCars?: 1 | 2
  carport?: boolean
  pool?: boolean
  poolKind?: keyof typeof POOL_KINDS
  poolSize?: [number, number]
  poolInCorner?: boolean // between the wings of the house
  terrace?: boolean
  terraceArea?: number
  terraceSize?: [number, number]
  terraceInCorner?: boolean // the same
  terraceMaterial?: Exclude<keyof typeof TERRACE_MATERIALS, 'gravier'>
  terraceCover?: keyof typeof TERRACE_COVERS
  roof?: keyof typeof ROOF_STYLES
  pitch?: number // of the roof, in degrees
  mirrored?: boolean // its garage is on the left
  roofMaterial?: keyof typeof ROOFINGS
  facade?: keyof typeof FACADES
  facadeColor?: keyof typeof COLOURS
  isBlack?: boolean // which no render is: the anthracite one is painted over
  accent?: keyof typeof FACADES // on a part of the façades
  joinery?: keyof typeof JOINERY_COLOURS
  shutters?: keyof typeof SHUTTER_COLOURS | false
  shape?: keyof typeof SHAPES
  glazing?: 'large'
}

/** As many as the planner can draw. */
export const MOST_BEDROOMS = 8
export const MOST_BATHROOMS = 4

/** A field that may not have been said. */
export const optional = <K extends keyof Brief>(field: K, value: Brief[K] | undefined): Brief =>
  value === undefined ? {} : { [field]: value }
