/** The whole brief of a house that stands: as it was asked for, and with what the planner decided by itself. */
import { type Fields, isRecord } from '../../../../shared/isRecord'
import { number, record } from '../../scene/fields'
import type { SceneObject } from '../../scene/scene'
import { POOL_KINDS, TERRACE_COVERS } from '../../words/garden'
import { LOOKS, ROOF_STYLES, SHAPES } from '../../words/houses'
import {
  COLOURS,
  FACADES,
  JOINERY_COLOURS,
  ROOFINGS,
  SHUTTER_COLOURS,
  TERRACE_MATERIALS,
} from '../../words/materials'
import { areaOf } from './asPlanned'
import type { Brief } from './brief/brief'

/** What each field of the application's briefs may hold; the others are left out. */
const WORDS: Readonly<Record<string, object>> = {
  style: { maison: 1, villa: 1, moderne: 1, traditionnelle: 1 },
  glazing: { large: 1 },
  ...{ look: LOOKS, roof: ROOF_STYLES, roofMaterial: ROOFINGS, shape: SHAPES },
  ...{ facade: FACADES, accent: FACADES, facadeColor: COLOURS },
  ...{ joinery: JOINERY_COLOURS, shutters: SHUTTER_COLOURS },
  ...{ poolKind: POOL_KINDS, terraceMaterial: TERRACE_MATERIALS, terraceCover: TERRACE_COVERS },
}
const NUMBERS = new Set(['area', 'levels', 'bedrooms', 'bathrooms', 'garageCars', 'terraceArea'])
const FLAGS = new Set([
  ...['attic', 'suite', 'office', 'laundry', 'cellar', 'openKitchen'],
  ...['garage', 'carport', 'pool', 'terrace'],
])

function readFields(fields: Fields): Brief {
  const known = Object.entries(fields).filter(([field, value]) => {
    if (typeof value === 'boolean') return FLAGS.has(field)
    if (typeof value === 'number') return NUMBERS.has(field) && Number.isFinite(value)
    if (field === 'poolSize') return readSides(value) !== null
    return typeof value === 'string' && Object.hasOwn(WORDS[field] ?? {}, value)
  })
  return Object.fromEntries(known)
}

const readSides = (value: unknown): [number, number] | null =>
  Array.isArray(value) && value.length === 2 && value.every(Number.isFinite) ? [value[0], value[1]] : null

/** As this service once sent it, read back: null for a house that this conversation didn't build. */
export function briefAsked({ asked }: SceneObject): Brief | null {
  if (!asked || !isRecord(asked.brief)) return null
  const { bedroomBelow, bathroomBelow, officeAbove, mirrored, pool, terrace, roof } = asked
  const { area } = readFields(record(asked.keeps))
  const { office, ...brief } = readFields({ area, ...asked.brief })
  const { bedrooms = 0, bathrooms = 0 } = brief
  const terraceSize = readSides(terrace)
  const pitch = number(record(roof).pitch)
  return {
    ...brief,
    ...(office !== undefined && (!bedroomBelow || officeAbove === true) && { office }), // else it became the bedroom
    ...(bedroomBelow === true && { bedroomBelow, bedrooms: officeAbove ? bedrooms : bedrooms + 1 }),
    ...(bathroomBelow === true && { bathroomBelow, bathrooms: bathrooms + 1 }),
    ...(mirrored === true && { mirrored }),
    ...(pool === 'corner' && { poolInCorner: true }),
    ...(terrace === 'corner' && { terraceInCorner: true }),
    ...(terraceSize && { terraceSize }),
    ...(pitch > 0 && { pitch }),
  }
}

/** Of a house that is changed in one thing: what nobody spoke of, then or now, stays as it is. */
export function asItStands(brief: Brief, before: Brief, { stands = {} }: SceneObject): Fields {
  const isOtherLook = brief.look !== before.look || brief.style !== before.style
  const isSmaller = areaOf(brief) < areaOf(before)
  const left = new Set([
    ...(isOtherLook ? ['look', 'glazing', 'roof'] : []),
    ...(isSmaller ? ['bedrooms', 'bathrooms', 'suite', 'laundry'] : []),
  ])
  return Object.fromEntries(Object.entries(stands).filter(([field]) => !left.has(field) && !(field in brief)))
}

/** "Add a garage" to a house that has one. */
export const isAsBefore = (brief: Brief, before: Brief, { stands = {} }: SceneObject) =>
  Object.entries(brief).every(
    ([field, value]) => value === before[field as keyof Brief] || value === stands[field],
  )
