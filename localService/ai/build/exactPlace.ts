/**
 * Garden things whose place the request tells more exactly than the application reads: "at 4 m from the wall", "in the
 * back left corner", "instead of the pool". They are given points of the model.
 */
import type { Place } from '../language/places'
import type { Wish } from '../language/wishes'
import { overlaps, type Point, type Rect } from '../scene/fields'
import type { SceneObject } from '../scene/scene'
import { DEFAULT_FRONT, type Site } from '../scene/site'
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
const CROWN: Point = [3, 3]
const POOL_SURROUND = 1.5

/** The action with its place, where there is room; else as it was. */
export function placeExactly(action: Action, { place }: Wish, site: Site): Action {
  const besideDoor = action.type === 'plant' ? spotsBesideDoor(action, place, site) : null
  if (besideDoor) return { ...action, positions: besideDoor }
  const size = action.type === 'plant' ? (place.corner ? CROWN : TRUNK) : planOf(action)
  if (!size || action.type === 'object' || 'positions' in action || !isExact(place, action)) return action
  const isByHouse = place.near === 'house' && place.side === undefined
  const spot =
    (isByHouse && takeObjectSpot(size, 1, { ...place, side: 'back' }, site)) ||
    takeObjectSpot(size, 1, place, site)
  return spot ? { ...action, ...placeFields(action, [spot[0]!, spot[1]!], site) } : action
}

/** "An olive tree on each side of the door". */
function spotsBesideDoor({ count, height, species }: Action, { near, flanking }: Place, { home }: Site) {
  const door = near === 'entrance' ? home?.entrance : near === 'garage' ? home?.garage : null
  if (!door || !flanking) return null
  const radius = Math.min(WIDEST_BY_DOOR, CROWN_SHARE * Number(height ?? PLANT_HEIGHTS[species as Species])) // of our own table
  const [x, y] = door.outward
  return Array.from({ length: Number(count) }, (_, k) => {
    const aside = (k % 2 === 0 ? 1 : -1) * (radius + (near === 'garage' ? 1.7 : 0.8))
    const out = radius + 0.3 + 2 * radius * Math.floor(k / 2)
    return [round(door.point[0] + x * out - y * aside), round(door.point[1] + y * out + x * aside)]
  })
}

const CROWN_SHARE = 0.42 // of the height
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
