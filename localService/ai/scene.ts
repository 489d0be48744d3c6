/** What stands in the user's model, read from the context that the application sends; bad entries are left out. */
import { type Fields, isRecord } from '../../shared/isRecord'
import { Lexicon } from './language/lexicon'
import { readTokens } from './language/tokens'
import { NOUNS, type Noun } from './words/nouns'

export interface SceneObject {
  ref: string
  name: string // French, whatever the language
  isHouse: boolean
  noun: Noun | null // what it is called
  /**
   * Extent along each axis, not a position. It is null when the box is missing or one of its
   * corners has fewer than three entries.
   */
  size: readonly [x: number, y: number, z: number] | null
  description: string
}

export interface WandTarget {
  kind: string
  label: string
  house: string | null
  wall: PickedWall | null
  opening: PickedOpening | null
}

export interface PickedWall {
  length: number
  height: number
  thickness: number
  openings: PickedOpening[]
}

export interface PickedOpening {
  kind: string
  position: number // of its centre, from the wall's start
  width: number
  height: number
  sill: number
}

export interface Scene {
  objects: SceneObject[]
  selection: SceneObject[]
  target: WandTarget | null
  parcel: [number, number][]
  isRealTerrain: boolean
  slope: { percent: number; towards: string } | null
  hasHousePool: boolean
  knows: { objects: boolean; garden: boolean } // the actions that this application carries out
}

const NOUN_WORDS = new Lexicon(NOUNS)

/** The drawn geometry outside any group cannot be referred to. */
const LOOSE_GEOMETRY = 'geometrie-libre'

/**
 * Only a fallback: a garden item whose own name yields no noun is called after its type, so such a
 * plant becomes 'feuillu'. A type without an entry here leaves the noun null.
 */
const NOUN_OF_GARDEN_TYPE: Readonly<Record<string, Noun>> = {
  lawn: 'lawn',
  plant: 'feuillu',
  hedge: 'hedge',
  path: 'path',
  fence: 'fence',
  bed: 'flowers',
  pool: 'pool',
  terrace: 'terrace',
}

/**
 * Never fails on a malformed context: null or a string reads as an empty record, which gives empty
 * lists, no target, and both kinds of action known.
 */
export function readScene(context: unknown): Scene {
  const fields = isRecord(context) ? context : {}
  const site = isRecord(fields.site) ? fields.site : {}
  // Keyed by the ref as sent, untrimmed, because readObject looks it up with the same raw value.
  // Of two garden items with one ref the later wins.
  const gardenTypes = new Map(records(site.garden).map((item) => [item.ref, String(item.type)]))
  // readObject answers null for an entry to leave out; the empty array in its place makes flatMap
  // drop it.
  const readObjects = (list: unknown) => records(list).flatMap((item) => readObject(item, gardenTypes) ?? [])
  const slope = isRecord(site.slope) ? site.slope : null
  // Absent features mean that both groups are known, while a value that is present but no array
  // counts as an empty list, so neither is. With ['object'], objects is true and garden false.
  const features = list(fields.features)
  return {
    objects: readObjects(fields.objects),
    selection: readObjects(fields.selection),
    target: readTarget(fields.target),
    parcel: list(site.parcel).filter(isPoint),
    isRealTerrain: site.ground === 'terrain',
    slope: slope && { percent: number(slope.percent), towards: text(slope.towards) },
    hasHousePool: records(site.houses).some((house) => list(house.pools).length > 0),
    knows: {
      objects: fields.features === undefined || features.includes('object'),
      garden: fields.features === undefined || features.includes('garden'),
    },
  }
}

function readObject(item: Fields, gardenTypes: ReadonlyMap<unknown, string>): SceneObject | null {
  const ref = text(item.ref)
  if (!ref || ref === LOOSE_GEOMETRY) return null
  const name = text(item.name)
  const isHouse = item.kind === 'house'
  const gardenNoun = NOUN_OF_GARDEN_TYPE[gardenTypes.get(item.ref) ?? '']
  const named = NOUN_WORDS.find(readTokens(name))?.id
  // The kind outranks the name, so a house stays 'house' whatever it is called. For the rest, a
  // noun found in the name comes before the garden type.
  const noun = isHouse ? 'house' : (named ?? gardenNoun)
  return {
    ref,
    name,
    isHouse,
    noun: noun ?? null,
    size: readSize(item.bbox),
    description: text(item.description),
  }
}

/**
 * Takes max minus min on each axis: min [1, 2, 0] and max [4, 6, 3] give [3, 4, 3]. A coordinate
 * that is no finite number counts as 0 and does not discard the box.
 */
function readSize(bbox: unknown): SceneObject['size'] {
  if (!isRecord(bbox)) return null
  const [min, max] = [list(bbox.min).map(number), list(bbox.max).map(number)]
  if (min.length < 3 || max.length < 3) return null
  return [max[0]! - min[0]!, max[1]! - min[1]!, max[2]! - min[2]!]
}

/**
 * Without a string as kind there is no target at all; other missing parts become empty text, 0 or
 * null. The name is preferred as label, and a blank one gives way to the label field.
 */
function readTarget(target: unknown): WandTarget | null {
  if (!isRecord(target) || typeof target.kind !== 'string') return null
  const { wall, opening } = target
  return {
    kind: target.kind,
    label: text(target.name) || text(target.label),
    house: text(target.house) || null,
    wall: isRecord(wall)
      ? {
          length: number(wall.length),
          height: number(wall.height),
          thickness: number(wall.thickness),
          openings: records(wall.openings).map(readOpening),
        }
      : null,
    opening: isRecord(opening) ? readOpening(opening) : null,
  }
}

const readOpening = (opening: Fields): PickedOpening => ({
  kind: text(opening.kind),
  position: number(opening.position),
  width: number(opening.width),
  height: number(opening.height),
  sill: number(opening.sill),
})

const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
const records = (value: unknown): Fields[] => list(value).filter(isRecord)
const text = (value: unknown): string => (typeof value === 'string' ? value.trim() : '')
/**
 * A numeric string such as '3', NaN and infinity all become 0, so a 0 in the scene may also mean
 * that nothing usable was sent. Negative numbers pass.
 */
const number = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0)
const isPoint = (value: unknown): value is [number, number] =>
  Array.isArray(value) && typeof value[0] === 'number' && typeof value[1] === 'number'
