/** Places beside a garage that is part of the house. The context tells no more of it than its door. */
import type { Place } from '../../../language/places'
import type { Point, Rect } from '../../../scene/fields'
import { lookingTo } from '../../../scene/plan'
import type { Door, Home } from '../../../scene/site'
import { sidesOf } from '../../sides'
import { beside, stepsAway } from './beside'
import { SHIFTS } from './freeGround'

const HALF_WIDTH = 2
const DEPTH = 6
const AT_WALL = 0.4

/** The part of the house behind its garage door. */
export const garageOf = (
  { rect: [x0, y0, x1, y1] }: Home,
  { point: [x, y], outward }: Door,
  half = HALF_WIDTH,
): Rect =>
  outward[0] === 0
    ? [Math.max(x0, x - half), y0, Math.min(x1, x + half), y1]
    : [x0, Math.max(y0, y - half), x1, Math.min(y1, y + half)]

/** Where its wall is free, else before the house, clear of its door. */
export function besideGarage(home: Home, door: Door, place: Place, row: Point): Point[] {
  const sides = sidesOf(home.front)
  if (place.side === 'back')
    return beside(garageOf(home, door), [sides.back], row, { away: stepsAway(place) })
  const view = lookingTo(door.outward)
  const [left, , right] = view.rect(home.rect)
  const [middle, wall] = view.point(door.point)
  const [width, depth] = view.size(row)
  const toLeft = view.point(sides.left)[0]
  const ways = place.side === 'left' ? [toLeft] : place.side === 'right' ? [-toLeft] : [toLeft, -toLeft]
  const endTo = (way: number) => (way > 0 ? right : left)
  const isFree = (way: number) => Math.abs(endTo(way) - middle) <= HALF_WIDTH + 1 // the house ends there
  const isAtCorner = isFree(1) || isFree(-1)
  const reach = width / 2 + AT_WALL
  const atWall = ways
    .filter(isFree)
    .flatMap((way) =>
      SHIFTS.slice(0, 9).map((shift) => view.place([endTo(way) + way * reach, wall - DEPTH / 2 + shift])),
    )
  const ahead = ways
    .filter((way) => !isAtCorner || isFree(way)) // not before the windows
    .map((way) => view.place([middle + way * (HALF_WIDTH + reach), wall + depth / 2 + AT_WALL]))
  return [...atWall, ...ahead]
}
