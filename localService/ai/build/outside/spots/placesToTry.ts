/** Where there might be room for a thing by what is said of its place, the best first. */
import type { Place } from '../../../language/places'
import type { Point, Rect } from '../../../scene/fields'
import { covers, lookingTo, middle, reachTowards, stepFrom } from '../../../scene/plan'
import { type Door, frontOf, type Outlook, plotOf, type Site } from '../../../scene/site'
import { type StraightSide, sidesOf } from '../../sides'
import { doorNear, outlookOf } from '../landmarks'
import { beside, depthAlong, stepsAway } from './beside'
import { besideGarage } from './besideGarage'
import { gapBetween, middleOf } from './between'
import { groundBeside, nearestTo, SHIFTS } from './freeGround'

/** `anchor` is what it stands beside, `row` the sides of what is to stand there. */
export function placesToTry(place: Place, anchor: Rect | null, row: Point, site: Site): Point[] {
  const { near, side, corner, ref, along } = place
  const { home } = site
  const gap = gapBetween(place, site)
  if (gap) return nearestTo(middleOf(gap), SHIFTS)
  if (place.isMiddle) return site.isHouseNew ? [] : inTheMiddle(site, side === 'front') // the house will stand there
  if (corner) return inCorner(place, row, site)
  const door = doorNear(near, site)
  if (door && home)
    return near === 'garage' && side !== 'front'
      ? besideGarage(home, door, place, row)
      : beforeDoor(door, row, place)
  const outlook = outlookOf(place, site)
  if (outlook) return beforeRoom(outlook, row, place)
  if (!anchor) return []
  const sides = sidesOf(frontOf(site))
  const ways = side && side !== 'around' ? [sides[side]] : [sides.left, sides.right, sides.back, sides.front]
  const isAtEdge = along !== undefined || !(home || near || ref)
  const isBySurface = side !== undefined && (near === 'pool' || near === 'terrace')
  const spots = beside(anchor, ways, row, {
    away: stepsAway(isAtEdge ? { ...place, isFar: true } : place),
    isClose: ref !== undefined || isBySurface,
  })
  const isAnywhere = home && !near && !ref && !isAtEdge && place.distance === undefined
  return isAnywhere && side && side !== 'around' ? [...spots, ...allOver(side, place.isFar, site)] : spots
}

/** Where the ground by the house is taken, "behind the house" is all of the garden there. */
function allOver(side: StraightSide, isFar: true | undefined, site: Site): Point[] {
  const plot = plotOf(site)
  const ground = plot && groundBeside(side, plot, site, isFar)
  return ground ? nearestTo(middle(ground), METRES).filter((spot) => covers(ground, spot)) : []
}

const METRES = Array.from({ length: 41 }, (_, k) => k - 20)

/** A car stands before its garage; nothing else is put in the way of a door. */
function beforeDoor({ point, outward }: Door, row: Point, place: Place): Point[] {
  const aside = depthAlong([outward[1], outward[0]], row) + DOORWAY
  const shifts = place.near === 'garage' ? BEFORE_GARAGE : [aside, -aside, aside + 1, -aside - 1]
  const spots = stepsAway(place).flatMap((away) =>
    shifts.map((shift) => stepFrom(point, outward, depthAlong(outward, row) + away, shift)),
  )
  const { side } = place // "to the left of the front door"
  if (side !== 'left' && side !== 'right') return spots
  const way = sidesOf(outward)[side]
  return spots.filter((spot) => reachTowards(way, spot) > reachTowards(way, point))
}

/** Under a window, and beside a door. */
function beforeRoom({ point, outward, isWindow }: Outlook, row: Point, place: Place): Point[] {
  const aside = depthAlong([outward[1], outward[0]], row) + DOORWAY
  const shifts = isWindow ? SHIFTS : [aside, -aside, aside + 1, -aside - 1, 0]
  return stepsAway(place).flatMap((away) =>
    shifts.map((shift) => stepFrom(point, outward, depthAlong(outward, row) + away, shift)),
  )
}

/** A second car stands beside the first. */
const BEFORE_GARAGE = SHIFTS.slice(0, 7).map((shift) => shift * 0.9)

/** Metres from the middle of a door that stay free on both sides. */
const DOORWAY = 1

/** Of the garden behind the house, or before it, or of a plot without one. */
function inTheMiddle(site: Site, isInFront: boolean): Point[] {
  const { home } = site
  const plot = plotOf(site)
  if (!plot) return []
  if (!home) return nearestTo(middle(plot), SHIFTS)
  const view = lookingTo(sidesOf(home.front)[isInFront ? 'front' : 'back'])
  const [left, , right, wall] = view.rect(home.rect)
  const spots = nearestTo(view.place([(left + right) / 2, (wall + view.rect(plot)[3]) / 2]), SHIFTS)
  const way = isInFront ? home.entrance : null
  if (!way) return spots
  const aside: Point = [way.outward[1], -way.outward[0]]
  return spots.filter(
    (spot) => Math.abs(reachTowards(aside, spot) - reachTowards(aside, way.point)) >= HALF_WAY_IN,
  )
}

/** From the middle of the way to the front door. */
const HALF_WAY_IN = 2.5

/** From the corner of the plot inwards. */
function inCorner({ side, corner }: Place, row: Point, site: Site): Point[] {
  const plot = plotOf(site)
  if (!plot || !side || !corner || side === 'around' || corner === 'around') return []
  const [x, y] = wayToCorner(frontOf(site), side, corner)
  const steps = Array.from({ length: 16 }, (_, k) => 0.8 + 0.7 * k)
  return steps
    .flatMap((a) => steps.map((b): Point => [a, b]))
    .toSorted(([a, b], [c, d]) => a + b - c - d)
    .map(([a, b]) => [
      (x > 0 ? plot[2] : plot[0]) - x * (row[0] / 2 + a),
      (y > 0 ? plot[3] : plot[1]) - y * (row[1] / 2 + b),
    ])
}

/** Both its parts are 1 or -1. */
function wayToCorner(front: Point, side: StraightSide, corner: StraightSide): Point {
  const [a, b] = [sidesOf(front)[side], sidesOf(front)[corner]]
  return [Math.sign(a[0] + b[0]), Math.sign(a[1] + b[1])]
}

/** The corner of the plot that is farthest from the house. */
export function farthestCorner(site: Site): Pick<Place, 'side' | 'corner'> {
  const { home } = site
  const plot = plotOf(site)
  if (!plot || !home) return {}
  const wayTo = (side: StraightSide, corner: StraightSide) => {
    const [x, y] = wayToCorner(home.front, side, corner)
    return Math.hypot(
      x > 0 ? plot[2] - home.rect[2] : home.rect[0] - plot[0],
      y > 0 ? plot[3] - home.rect[3] : home.rect[1] - plot[1],
    )
  }
  return (['back', 'front'] as const)
    .flatMap((side) => (['left', 'right'] as const).map((corner) => ({ side, corner })))
    .toSorted((a, b) => wayTo(b.side, b.corner) - wayTo(a.side, a.corner))[0]!
}
