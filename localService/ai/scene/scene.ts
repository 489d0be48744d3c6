/** What stands in the user's model, read from the context that the application sends; bad entries are left out. */
import { type Fields, isRecord } from '../../../shared/isRecord'
import { findNouns } from '../language/nouns'
import { readTokens } from '../language/tokens'
import { HOUSES } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { list, number, type Rect, readPoint3, readRect, record, records, text } from './fields'
import { readSite, type Site } from './site'

export interface Scene {
  objects: SceneObject[]
  selection: SceneObject[]
  made: SceneObject[] // by earlier answers of this conversation, the oldest first
  gone: SceneObject[] // with the last request
  target: WandTarget | null
  site: Site
  features: readonly Feature[]
}

/** The groups of actions that not every application carries out. */
export type Feature = 'object' | 'garden'
const FEATURES: readonly Feature[] = ['object', 'garden']

export interface SceneObject {
  ref: string
  name: string // French, whatever the language
  isHouse: boolean
  isOfGarden: boolean
  noun: Noun | null // what it is called
  size: readonly [x: number, y: number, z: number] | null
  plan: Rect | null
  top: number
  length?: number // of a hedge, a fence or a path, with all its turns
  gates?: number // of a fence
  gateWidths?: readonly number[] // none from an older application
  isAtEdge?: boolean // a hedge or a fence along the plot
  sides?: readonly string[] // of the plot, where it runs; none from an older application
  description: string
  rooms: Room[]
  look?: HouseLook
  stands?: Fields // the brief of a house, with what nobody asked for
  asked?: Fields // the action that built it, in this conversation
}

/** What can be seen of a house; an older application doesn't tell. */
export interface HouseLook {
  materials: Readonly<Record<string, string>> // by part, in the user's language
  ceilings: readonly number[]
  pitch?: number
  areas?: { facade: number; roof: number } // square metres; the façades without their openings
  windows: readonly { room: string; level: number; count: number; side: string }[] // seen from the street
}

export interface Room {
  name: string // French
  usage: string
  area: number
  level?: number // 0 on the ground
  sides?: readonly number[] // the longer first; none from an older application
  plan?: Rect // in the house’s own axes; the same
}

export interface WandTarget {
  kind: string
  label: string
  noun: Noun | null // what a picked group is called
  wall: PickedWall | null
  opening: PickedOpening | null
}

export interface PickedWall {
  length: number
  height: number
  thickness: number
  at: number | null // the picked place along the wall
  openings: PickedOpening[]
}

export interface PickedOpening {
  kind: string
  position: number // of its centre, from the wall's start
  width: number
  height: number
  sill: number
}

/** The drawn geometry outside any group cannot be referred to. */
const LOOSE_GEOMETRY = 'geometrie-libre'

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

export function readScene(context: unknown): Scene {
  const { objects, selection, made, gone, houses, target, features, alongHouse, ...rest } = record(context)
  const along = record(alongHouse)
  const boxes = record(along.boxes)
  const site = isRecord(along.site) ? { ...along.site, turn: along.turn } : rest.site
  const garden = new Map(records(record(site).garden).map((item) => [item.ref, item]))
  const readObjects = (items: unknown) =>
    records(items).flatMap((item) => {
      const bbox = boxes[text(item.ref)] ?? item.bbox
      const asked = record(houses)[text(item.ref)]
      return readObject({ ...item, bbox, asked }, garden.get(item.ref)) ?? []
    })
  const all = readObjects(objects)
  const selected = readObjects(selection)
  return {
    objects: all,
    selection: selected,
    made: list(made).flatMap((id) => all.find(({ ref }) => ref === id) ?? []),
    gone: readObjects(gone),
    target: readTarget(target),
    site: { ...readSite(site, all), selected: selected.map(({ ref }) => ref) },
    features: Array.isArray(features) ? FEATURES.filter((feature) => features.includes(feature)) : FEATURES,
  }
}

function readObject(item: Fields, inGarden: Fields | undefined): SceneObject | null {
  const ref = text(item.ref)
  if (!ref || ref === LOOSE_GEOMETRY) return null
  const name = text(item.name)
  const isHouse = item.kind === 'house'
  const ofGarden = NOUN_OF_GARDEN_TYPE[text(inGarden?.type)]
  const named = findNouns(readTokens(name))[0]?.id ?? null
  const description = text(item.description)
  const isGround = /^Terrain réel/.test(description) // its name has the language in which it was made
  const ofHouse = isIn(HOUSES, named) || named === 'garage' ? named : 'house'
  const noun = isGround ? 'land' : isHouse ? ofHouse : (named ?? ofGarden ?? null)
  const bounds = readBounds(item.bbox)
  const { height } = inGarden ?? {}
  if (bounds.size && typeof height === 'number') bounds.size = [bounds.size[0], bounds.size[1], height] // its box is as high as the slope
  return {
    ref,
    name,
    isHouse,
    isOfGarden: inGarden !== undefined,
    ...(inGarden?.isAtEdge === true && { isAtEdge: true }),
    ...(Array.isArray(inGarden?.sides) && { sides: inGarden.sides.map(text) }),
    ...(typeof inGarden?.gates === 'number' && { gates: inGarden.gates }),
    ...(Array.isArray(inGarden?.gateWidths) && { gateWidths: inGarden.gateWidths.map(number) }),
    ...(typeof inGarden?.length === 'number' && { length: inGarden.length }),
    noun,
    ...bounds,
    description,
    ...(isRecord(item.look) && { look: readLook(item.look) }),
    ...(isRecord(item.brief) && { stands: item.brief }),
    ...(isRecord(item.asked) && { asked: item.asked }),
    rooms: records(item.rooms).map(readRoom),
  }
}

function readRoom({ name, usage, area, sides, level, plan }: Fields): Room {
  const rect = readRect(plan)
  return {
    name: text(name),
    usage: text(usage),
    area: number(area),
    ...(typeof level === 'number' && { level }),
    sides: list(sides).map(number),
    ...(rect && { plan: rect }),
  }
}

const readLook = ({ materials, ceilings, pitch, areas, windows }: Fields): HouseLook => ({
  materials: Object.fromEntries(Object.entries(record(materials)).map(([part, name]) => [part, text(name)])),
  ceilings: list(ceilings).map(number),
  ...(typeof pitch === 'number' && { pitch }),
  ...(isRecord(areas) && { areas: { facade: number(areas.facade), roof: number(areas.roof) } }),
  windows: records(windows).map(({ room, level, count, side }) => ({
    side: text(side),
    room: text(room),
    level: number(level),
    count: number(count),
  })),
})

function readBounds(bbox: unknown): Pick<SceneObject, 'size' | 'plan' | 'top'> {
  const [min, max] = [readPoint3(record(bbox).min), readPoint3(record(bbox).max)]
  if (!min || !max) return { size: null, plan: null, top: 0 }
  return {
    size: [max[0] - min[0], max[1] - min[1], max[2] - min[2]],
    plan: [min[0], min[1], max[0], max[1]],
    top: max[2],
  }
}

function readTarget(target: unknown): WandTarget | null {
  if (!isRecord(target) || typeof target.kind !== 'string') return null
  const { kind, wall, opening } = target
  const picked = record(opening)
  const label = text(picked.label) || text(target.label) || text(target.name)
  return {
    kind,
    label,
    noun: findNouns(readTokens(text(target.name) || label))[0]?.id ?? null,
    wall: isRecord(wall) ? readWall(wall) : null,
    opening: isRecord(opening) ? readOpening(opening) : null,
  }
}

const readWall = ({ length, height, thickness, at, openings }: Fields): PickedWall => ({
  length: number(length),
  height: number(height),
  thickness: number(thickness),
  at: typeof at === 'number' ? number(at) : null,
  openings: list(openings).filter(isRecord).map(readOpening),
})

const readOpening = ({ kind, position, width, height, sill }: Fields): PickedOpening => ({
  kind: text(kind),
  position: number(position),
  width: number(width),
  height: number(height),
  sill: number(sill),
})
