/** The ground round the houses: what stands where, seen from above. */
import type { Fields } from '../../../shared/isRecord'
import {
  list,
  number,
  type Point,
  type Rect,
  readPoint,
  readRect,
  readRects,
  record,
  records,
  text,
} from './fields'
import { boundsOf, grown, isSame } from './plan'
import type { SceneObject } from './scene'

export interface Site {
  turn: number // degrees from the model's axes to these, which run along the walls of the main house
  isRealTerrain: boolean
  parcel: Point[] // real only on a real terrain
  slope: { percent: number; towards: string } | null
  home: Home | null // the largest house
  isHouseNew?: true // the same request builds one, in a place that nobody here knows yet
  builtArea: number // square metres of ground under houses; 0 where the context does not tell
  enclosed: Rect | null // by a hedge or fence around that house
  terraces: Surface[]
  pools: Surface[]
  taken: Rect[] // all that stands on the ground
  latest?: Row // that the same request has placed
  things: Rect[] // of these, what could stand on a terrace
  objects: readonly SceneObject[]
  selected?: readonly string[] // "the bench" of several is the one that was just spoken of
}

export interface Row {
  rect: Rect
  gap: Point // between two of them, nearest to the middle; of one thing its own middle
}

export interface Surface {
  rect: Rect
  top: number | null // null where the context does not tell how high the ground is
}

export interface Door {
  point: Point
  outward: Point
}

export interface Home {
  rect: Rect
  front: Point // the direction in which the entrance looks
  entrance: Door | null
  garage: Door | null
  outlooks: Outlook[] // none from an older application
}

/** Where one steps or looks out of a room on the ground floor. */
export interface Outlook extends Door {
  room: string
  isWindow: boolean
}

/** Where the front of the next house will look: an empty plot has its street there. */
export const DEFAULT_FRONT: Point = [0, 1]

export const frontOf = ({ home }: Pick<Site, 'home'>): Point => home?.front ?? DEFAULT_FRONT

/** What a hedge or a fence encloses of the plot, or else all of it. */
export const plotOf = ({ enclosed, parcel }: Site): Rect | null =>
  enclosed ?? (parcel.length > 0 ? boundsOf(parcel) : null)

/** Up to the hedge, and not in it. */
export const openGroundOf = (site: Site): Rect | null =>
  site.enclosed ? grown(site.enclosed, -HEDGE_WIDTH) : plotOf(site)

export const HEDGE_WIDTH = 0.7

/** What anything may stand on, and lines whose rectangle is the whole plot. */
const OPEN_GROUND = new Set(['lawn', 'path', 'terrace', 'hedge', 'fence'])

export function readSite(value: unknown, objects: readonly SceneObject[]): Site {
  const site = record(value)
  const houses = records(site.houses)
  const garden = records(site.garden).flatMap((item) => readItem(item, objects) ?? [])
  const isRealTerrain = site.ground === 'terrain'
  const ofHouses = (field: 'terraces' | 'pools') => houses.flatMap((house) => readRects(house[field]))
  const ofGarden = (type: string) => garden.filter((item) => item.type === type)
  const terraces = [...ofHouses('terraces').map((rect) => ({ rect, top: null })), ...ofGarden('terrace')]
  const pools = [...ofHouses('pools').map((rect) => ({ rect, top: null })), ...ofGarden('pool')]
  const listed = new Set(records(site.garden).map(({ ref }) => ref))
  const things = [
    ...garden.filter(({ type }) => !OPEN_GROUND.has(type)).map(({ rect }) => rect),
    ...objects.flatMap(({ ref, isHouse, noun, plan }) =>
      plan && !isHouse && noun !== 'land' && !listed.has(ref) ? [plan] : [],
    ),
  ]
  const slope = record(site.slope)
  const home = findHome(houses)
  return {
    turn: number(site.turn),
    isRealTerrain,
    parcel: list(site.parcel)
      .map(readPoint)
      .filter((point) => point !== null),
    slope: site.slope ? { percent: number(slope.percent), towards: text(slope.towards) } : null,
    home,
    builtArea: houses.reduce((sum, { area }) => sum + number(area), 0),
    enclosed: garden.find((item) => isLineAround(item, home))?.rect ?? null,
    terraces,
    pools,
    taken: [
      ...readRects(houses.map(({ rect }) => rect)),
      ...[...terraces, ...pools].map(({ rect }) => rect),
      ...things,
      ...houses.flatMap(({ entrance }) => doorwayOf(readDoor(entrance))),
    ],
    things,
    objects,
  }
}

/** The place of what the same request removes is free. */
export function withoutGone(site: Site, gone: readonly SceneObject[]): Site {
  const isLeft = (rect: Rect) => !gone.some(({ plan, isHouse }) => !isHouse && plan && isSame(plan, rect))
  return { ...site, taken: site.taken.filter(isLeft), things: site.things.filter(isLeft) }
}

/** Nothing is put in the way to the front door. */
function doorwayOf(door: Door | null): Rect[] {
  if (!door) return []
  const { point, outward } = door
  const end = [point[0] + DOORWAY.depth * outward[0], point[1] + DOORWAY.depth * outward[1]] as const
  const [dx, dy] = [DOORWAY.half * Math.abs(outward[1]), DOORWAY.half * Math.abs(outward[0])]
  return [
    [
      Math.min(point[0], end[0]) - dx,
      Math.min(point[1], end[1]) - dy,
      Math.max(point[0], end[0]) + dx,
      Math.max(point[1], end[1]) + dy,
    ],
  ]
}

const DOORWAY = { depth: 3, half: 0.6 }

function isLineAround({ type, rect: [x0, y0, x1, y1] }: { type: string; rect: Rect }, home: Home | null) {
  if (!home || (type !== 'hedge' && type !== 'fence')) return false
  const [homeX0, homeY0, homeX1, homeY1] = home.rect
  return x0 < homeX0 && y0 < homeY0 && x1 > homeX1 && y1 > homeY1
}

function readItem(item: Fields, objects: readonly SceneObject[]) {
  const rect = readRect(item.rect)
  const object = objects.find(({ ref }) => ref === item.ref)
  return rect && { type: text(item.type), rect, top: object?.top ?? null }
}

function findHome(houses: readonly Fields[]): Home | null {
  const homes = houses.flatMap((house) => {
    const rect = readRect(house.rect)
    const entrance = readDoor(house.entrance)
    return rect
      ? [
          {
            ...{ rect, front: entrance?.outward ?? DEFAULT_FRONT, entrance, garage: readDoor(house.garage) },
            outlooks: records(house.outlooks).flatMap(readOutlook),
          },
        ]
      : []
  })
  const areaOf = ({ rect: [x0, y0, x1, y1] }: Home) => (x1 - x0) * (y1 - y0)
  return homes.toSorted((a, b) => areaOf(b) - areaOf(a))[0] ?? null
}

function readOutlook(value: Fields): Outlook[] {
  const door = readDoor(value)
  return door ? [{ ...door, room: text(value.room), isWindow: value.isWindow === true }] : []
}

function readDoor(value: unknown): Door | null {
  const door = record(value)
  const [point, outward] = [readPoint(door.point), readPoint(door.outward)]
  return point && outward ? { point, outward } : null
}
