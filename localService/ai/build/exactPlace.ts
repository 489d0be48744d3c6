/**
 * Garden things whose place the request tells more exactly than the application reads: "at 4 m from the wall", "in the
 * back left corner", "instead of the pool". They are given points of the model.
 */
import type { Place } from '../language/places'
import type { Token } from '../language/tokens'
import type { Wish } from '../language/wishes'
import { overlaps, type Point, type Rect } from '../scene/fields'
import type { SceneObject } from '../scene/scene'
import { DEFAULT_FRONT, type Home, type Site } from '../scene/site'
import type { Species } from '../words/garden'
import type { Action } from './actions'
import { PLAN_SIZES, takeObjectSpot } from './objectSpot'
import { PLANT_HEIGHTS } from './sizeWords'

/** In metres, as the application builds them. */
const USUAL_SIZES: Readonly<Record<string, Point>> = {
  flowers: [4, 1.1],
  shrubs: [4, 1.1],
  vegetables: [5.4, 3],
  pool: [8, 4],
  terrace: [6, 4],
}
/** A crown may reach over what is beside it, but not over the corner of the plot. */
const TRUNK: Point = [0.6, 0.6]
export const POOL_SURROUND = 1.5

/** The action with its place, where there is room; else as it was. */
export function placeExactly(action: Action, { place, where }: Wish, site: Site): Action {
  if (action.type === 'terrace' && place.corner && !where.some(({ tokens }) => tokens.some(isOfGround))) {
    for (const token of where.flatMap(({ tokens }) => tokens)) token.isLeft = true // that of an L, which nobody here knows
    return action
  }
  if (action.type === 'plant') {
    const positions = spotsBesideDoor(action, place, site) ?? spotsTogether(action, place, site)
    return positions ? { ...action, positions } : action
  }
  const size = planOf(action)
  if (!size || action.type === 'object' || 'positions' in action || !isExact(place, action)) return action
  const isByHouse = place.near === 'house' && place.side === undefined
  const spot =
    (isByHouse && takeObjectSpot(size, 1, { ...place, side: 'back' }, site)) ||
    takeObjectSpot(size, 1, place, site)
  return spot ? { ...action, ...placeFields(action, [spot[0]!, spot[1]!], site) } : action
}

const isOfGround = ({ text }: Token) =>
  /^(?:jardin|terrain|parcelle|garden|yard|plot|land|back|fond)$/.test(text)

/** "Three olive trees in the back corner", "an oak 5 m from the house": in a row at a distance, else close together. */
function spotsTogether(action: Action, place: Place, site: Site) {
  const { corner, distance, isMiddle, near, side } = place
  const count = Number(action.count)
  if (!(corner || isMiddle || distance !== undefined) || count > MOST_TOGETHER) return null
  const crown = 2 * radiusOf(action)
  const isAside = side === 'left' || side === 'right'
  const isRow = action.row === true || (distance !== undefined && !corner)
  const across = isRow ? (isAside && !corner ? 1 : count) : Math.ceil(Math.sqrt(count))
  const deep = Math.ceil(count / across)
  const [edge] = corner ? [crown] : TRUNK
  const size: Point = [(across - 1) * crown + edge, (deep - 1) * crown + edge]
  const isByHouse = near === 'house' && side === undefined
  const spot =
    (isByHouse && takeObjectSpot(size, 1, { ...place, side: 'back' }, site)) ||
    takeObjectSpot(size, 1, place, site)
  if (!spot) return null
  return Array.from({ length: count }, (_, k) => [
    round(spot[0]! + ((k % across) - (across - 1) / 2) * crown),
    round(spot[1]! + (Math.floor(k / across) - (deep - 1) / 2) * crown),
  ])
}

const MOST_TOGETHER = 9

/** Of the crown. */
const radiusOf = ({ height, species }: Action) =>
  (NARROW[species as string] ?? CROWN_SHARE) * Number(height ?? PLANT_HEIGHTS[species as Species]) // of our own table

/** "An olive tree on each side of the door". */
function spotsBesideDoor(action: Action, { near, flanking, isNew }: Place, site: Site) {
  const { home, terraces, pools } = site
  const surface = near === 'terrace' ? terraces.at(-1) : near === 'pool' ? pools.at(-1) : undefined
  if (surface && flanking && home && !isNew)
    return freeOnes(spotsBesideSurface(action, surface.rect, home), site)
  const door = near === 'entrance' ? home?.entrance : near === 'garage' ? home?.garage : null
  if (!door || !flanking) return null
  const radius = Math.min(WIDEST_BY_DOOR, radiusOf(action))
  const [x, y] = door.outward
  return Array.from({ length: Number(action.count) }, (_, k) => {
    const aside = (k % 2 === 0 ? 1 : -1) * (radius + (near === 'garage' ? 1.7 : 0.8))
    const out = radius + 0.3 + 2 * radius * Math.floor(k / 2)
    return [round(door.point[0] + x * out - y * aside), round(door.point[1] + y * out + x * aside)]
  })
}

/** Left and right of it, and further from the house where there are more. */
function spotsBesideSurface(action: Action, [x0, y0, x1, y1]: Rect, { rect, front: [fx] }: Home): Point[] {
  const radius = radiusOf(action)
  const isAlongX = fx === 0
  const half = (isAlongX ? x1 - x0 : y1 - y0) / 2 + radius + 0.4
  const middle = [(x0 + x1) / 2, (y0 + y1) / 2] as const
  const away = isAlongX ? Math.sign(middle[1] - rect[3]) || 1 : Math.sign(middle[0] - rect[2]) || 1
  return Array.from({ length: Number(action.count) }, (_, k) => {
    const aside = (k % 2 === 0 ? 1 : -1) * half
    const along = away * 2 * radius * Math.floor(k / 2)
    const [x, y] = isAlongX ? [aside, along] : [along, aside]
    return [round(middle[0] + x), round(middle[1] + y)]
  })
}

/** Null where something stands in one of them. */
const freeOnes = (spots: readonly Point[], { taken }: Site) =>
  spots.some(([x, y]) => taken.some(([x0, y0, x1, y1]) => x > x0 && x < x1 && y > y0 && y < y1))
    ? null
    : spots

const CROWN_SHARE = 0.42 // of the height
const NARROW: Readonly<Record<string, number>> = { cypres: 0.1, bouleau: 0.2 }
const WIDEST_BY_DOOR = 2.5

/** A terrace stands against the house unless it is told to stand elsewhere. */
const isExact = ({ corner, distance, near, ref, isFar, isMiddle }: Place, { type, count }: Action) =>
  (count ?? 1) === 1 &&
  (corner !== undefined ||
    isMiddle === true ||
    distance !== undefined ||
    (type === 'terrace' && ((near !== undefined && near !== 'house') || ref !== undefined || isFar === true)))

/** Where something stood that is gone; null when the new does not fit there. */
export function placeInstead(action: Action, { plan }: SceneObject, site: Site): Action | null {
  const size = planOf(action)
  if (!plan || !size) return null
  const centre: Point = [(plan[0] + plan[2]) / 2, (plan[1] + plan[3]) / 2]
  const box: Rect = [
    centre[0] - size[0] / 2,
    centre[1] - size[1] / 2,
    centre[0] + size[0] / 2,
    centre[1] + size[1] / 2,
  ]
  const isFree = !site.taken.some((rect) => overlaps(rect, box) && !isSame(rect, plan))
  return isFree ? { ...action, ...placeFields(action, centre, site) } : null
}

const isSame = (a: Rect, b: Rect) => a.every((value, i) => Math.abs(value - b[i]!) < 0.05)

function planOf({ type, kind, size, area, spa, width, depth }: Action): Point | null {
  if (type === 'plant') return TRUNK
  if (type === 'object') {
    const usual = PLAN_SIZES[kind as keyof typeof PLAN_SIZES] // made from that table
    return [Number(width ?? usual[0]), Number(depth ?? usual[1])]
  }
  const usual = USUAL_SIZES[type === 'bed' ? String(kind) : type]
  if (!usual) return null
  const said = Array.isArray(size) ? (size as unknown as Point) : null // made by us
  const sides = typeof area === 'number' ? [Math.sqrt(area * 1.5), Math.sqrt(area / 1.5)] : usual
  const around = type === 'pool' && !spa ? 2 * POOL_SURROUND : 0
  const [long, short] = said ?? (sides as Point) // two numbers
  return [long + around, short + around]
}

function placeFields(action: Action, centre: Point, { home }: Site) {
  const [x, y] = [round(centre[0]), round(centre[1])]
  if (action.type === 'plant') return { positions: [[x, y]] }
  if (action.type === 'object') return { position: [x, y] }
  if (action.type === 'pool') return { center: [x, y] }
  const [length, width] = planOf(action)!
  const [fx, fy] = home?.front ?? DEFAULT_FRONT
  const corners = [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ] as const
  return {
    points: corners.map(([l, f]) => [
      round(x + (fy * l * length + fx * f * width) / 2),
      round(y + (-fx * l * length + fy * f * width) / 2),
    ]),
  }
}

const round = (value: number) => Math.round(value * 100) / 100
