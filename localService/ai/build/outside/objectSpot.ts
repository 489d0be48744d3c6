/**
 * Where a ready-made object goes when the request names a place. Without one the application looks for a
 * free spot in view. On a real terrain it gets two numbers: the application knows how high the ground is.
 */

import type { Place } from '../../language/places'
import type { Point, Rect } from '../../scene/fields'
import { isInside, overlaps } from '../../scene/plan'
import { DEFAULT_FRONT, type Door, type Home, plotOf, type Site, type Surface } from '../../scene/site'
import type { OBJECTS } from '../../words/objects'
import type { Action } from '../actions'
import { sidesOf } from '../sides'
import { gapBetween, middleOf } from './between'

/** In metres along x and y, as the application builds them. */
export const PLAN_SIZES: Readonly<Record<keyof typeof OBJECTS, readonly [number, number]>> = {
  pergola: [4, 3],
  carport: [3.2, 5.2],
  shed: [3, 2.5],
  lounger: [0.7, 1.95],
  bench: [1.6, 0.55],
  table: [1.8, 0.9],
  chair: [0.46, 0.52],
  parasol: [3, 3],
  car: [1.85, 4.5],
  bbq: [1.8, 0.75],
}

/** Between the objects of a row, which runs along x. */
const ROW_GAP = 0.5
const CLEARANCE = 0.3

/**
 * The middle of the first object of the row; null when the place is not known or has no room.
 * What comes later in the same request finds it taken.
 */
export function takeObjectSpot(size: Point, count: number, place: Place, site: Site): number[] | null {
  const { home } = site
  if (place.isNew) return null
  const row: Point = [count * size[0] + (count - 1) * ROW_GAP, size[1]]
  if (place.isAmidst && site.latest) return amidst(site.latest, row, size, place, site)
  const door = place.near === 'garage' ? home?.garage : place.near === 'entrance' ? home?.entrance : null
  const anchor = anchorOf(place, site)
  if (place.isOver && anchor) {
    const [x0, y0, x1, y1] = anchor.rect
    return [round((x0 + x1) / 2), round((y0 + y1) / 2), ...(site.isRealTerrain ? [] : [0])]
  }
  if (place.on && anchor) return placeOn(anchor, row, size, site)
  const front = home?.front ?? DEFAULT_FRONT
  const gap = gapBetween(place, site)
  const centres = gap
    ? around(middleOf(gap))
    : place.isMiddle
      ? fromMiddle(site, place.side === 'front')
      : place.corner
        ? fromCorner(place, front, row, site)
        : door && home
          ? place.near === 'garage' && place.side !== 'front'
            ? besideGarage(home, door, place, row)
            : beforeDoor(door, row, place)
          : anchor
            ? beside(
                anchor.rect,
                directionsOf(place, front),
                row,
                (home || place.near || place.ref) && !place.along ? place : { ...place, isFar: true },
              )
            : []
  const taken = place.ref && anchor ? site.taken.filter((rect) => !isOver(rect, anchor.rect)) : site.taken
  return take(centres, taken, { row, size, top: site.isRealTerrain ? null : 0 }, site)
}

/** "Two parasols between them": over the row that the same request has just placed; a table stands before it. */
function amidst(latest: Rect, row: Point, size: Point, { isOver }: Place, site: Site): number[] | null {
  const [x0, y0, x1, y1] = latest
  const top = site.isRealTerrain ? null : 0
  if (!isOver) {
    const sides = sidesOf(site.home?.front ?? DEFAULT_FRONT)
    const centres = beside(latest, [sides.back, sides.front], row, { distance: CLEARANCE, ref: '' })
    return take(centres, site.taken, { row, size, top }, site)
  }
  const [x, y] = [(x0 + x1 - row[0] + size[0]) / 2, (y0 + y1) / 2]
  return [round(x), round(y), ...(top === null ? [] : [top])]
}

/** What stands beneath a crown may have company there. */
const isOver = ([x0, y0, x1, y1]: Rect, [a0, b0, a1, b1]: Rect) =>
  x0 < a0 - CLEARANCE && y0 < b0 - CLEARANCE && x1 > a1 + CLEARANCE && y1 > b1 + CLEARANCE

function anchorOf({ near, side, ref }: Place, site: Site): Surface | null {
  const { home, terraces, pools, objects } = site
  const plan = ref && objects.find((object) => object.ref === ref)?.plan
  if (plan) return { rect: plan, top: null }
  if (near === 'terrace') return terraces.at(-1) ?? null
  if (near === 'pool') return pools.at(-1) ?? null
  if (home) return near === 'house' || side ? { rect: home.rect, top: null } : null
  const plot = plotOf(site)
  if (!side || !plot) return null
  const middle = [(plot[0] + plot[2]) / 2, (plot[1] + plot[3]) / 2] as const
  return { rect: [...middle, ...middle], top: null } // an empty plot has its sides too
}

/** "Three loungers on each side of the pool", "4 along the pool": along its long sides, or one of them. Null where that is not meant, or has no room. */
export function rowsOnBothSides(
  action: Action,
  { near, flanking, inLine, isNew, side }: Place,
  site: Site,
): Action[] | null {
  const surface = near === 'pool' ? site.pools.at(-1) : near === 'terrace' ? site.terraces.at(-1) : undefined
  const count = Number(action.count ?? 1) / (flanking ? 2 : 1)
  if (!(flanking ?? inLine) || !surface || isNew || !Number.isInteger(count)) return null
  const [x0, y0, x1, y1] = surface.rect
  const middle: Point = [(x0 + x1) / 2, (y0 + y1) / 2]
  const [usualWidth, usualDepth] = PLAN_SIZES[action.kind as keyof typeof PLAN_SIZES] // made from that table
  const [width, depth] = [Number(action.width ?? usualWidth), Number(action.depth ?? usualDepth)]
  const length = count * width + (count - 1) * ROW_GAP
  const isAlongX = x1 - x0 >= y1 - y0
  const out = ((isAlongX ? y1 - y0 : x1 - x0) + depth) / 2 + CLEARANCE
  const turned = ([along, away]: Point): Point => (isAlongX ? [along, away] : [away, along])
  const both = [-out, out].map((away): Point => {
    const [x, y] = turned([0, away])
    return [middle[0] + x, middle[1] + y]
  })
  const obstacles = [...site.things, ...(site.home ? [site.home.rect] : [])] // they may stand on a terrace
  const isFree = (centre: Point) => {
    const box = boxAt(centre, turned([length, depth]))
    return !obstacles.some((rect) => overlaps(rect, box)) && isInside(centre, site.parcel)
  }
  const way = side && side !== 'around' ? sidesOf(site.home?.front ?? DEFAULT_FRONT)[side] : null
  const isThere = ([x, y]: Point) => !way || (x - middle[0]) * way[0] + (y - middle[1]) * way[1] > 0
  const centres = flanking ? both : both.filter((centre) => isFree(centre) && isThere(centre)).slice(0, 1)
  if (centres.length === 0 || !centres.every(isFree)) return null
  const boxes = centres.map((centre) => boxAt(centre, turned([length, depth])))
  site.taken.push(...boxes)
  site.things.push(...boxes)
  const [x, y] = turned([(width - length) / 2, 0])
  return centres.map((centre) => ({
    ...action,
    count,
    position: [round(centre[0] + x), round(centre[1] + y)],
    rotation: isAlongX ? 0 : 90,
  }))
}

/** From the middle of the way to the front door. */
const WAY_IN = 2.5

/** Of the garden behind the house, or before it, or of a plot without one. */
function fromMiddle(site: Site, isInFront: boolean): Point[] {
  const plot = plotOf(site)
  if (!plot) return []
  const [x0, y0, x1, y1] = plot
  const [hx0, hy0, hx1, hy1] = site.home?.rect ?? plot
  const [fx, fy] = (site.home?.front ?? [0, 0]).map((way) => (isInFront ? -way : way)) as [number, number] // both
  const between = (a: number, b: number) => (a + b) / 2
  const x = fx > 0 ? between(x0, hx0) : fx < 0 ? between(x1, hx1) : between(hx0, hx1)
  const y = fy > 0 ? between(y0, hy0) : fy < 0 ? between(y1, hy1) : between(hy0, hy1)
  const isOnWayIn = ([px, py]: Point) => {
    const { point, outward } = site.home?.entrance ?? { point: [x, y], outward: [0, 0] }
    return isInFront && Math.abs((px - point[0]!) * outward[1]! - (py - point[1]!) * outward[0]!) < WAY_IN
  }
  return around([x, y]).filter((spot) => !isOnWayIn(spot))
}

/** The nearest first. */
const around = ([x, y]: Point): Point[] =>
  SHIFTS.flatMap((dy) => SHIFTS.map((dx): Point => [x + dx, y + dy])).toSorted(
    (a, b) => Math.hypot(a[0] - x, a[1] - y) - Math.hypot(b[0] - x, b[1] - y),
  )

/** The corner of the plot that is farthest from the house. */
export function farthestCorner(site: Site): Pick<Place, 'side' | 'corner'> {
  const { home } = site
  const plot = plotOf(site)
  if (!plot || !home) return {}
  const sides = sidesOf(home.front)
  const wayTo = (side: 'front' | 'back', corner: 'left' | 'right') => {
    const [x, y] = [0, 1].map((axis) => sides[side][axis]! + sides[corner][axis]!) as [number, number] // both
    return Math.hypot(
      x > 0 ? plot[2] - home.rect[2] : home.rect[0] - plot[0],
      y > 0 ? plot[3] - home.rect[3] : home.rect[1] - plot[1],
    )
  }
  return (['back', 'front'] as const)
    .flatMap((side) => (['left', 'right'] as const).map((corner) => ({ side, corner })))
    .toSorted((a, b) => wayTo(b.side, b.corner) - wayTo(a.side, a.corner))[0]!
}

/** From the corner of the plot inwards. */
function fromCorner({ side, corner }: Place, front: Point, row: Point, site: Site): Point[] {
  const plot = plotOf(site)
  if (!plot || !side || !corner || side === 'around' || corner === 'around') return []
  const [a, b] = [sidesOf(front)[side], sidesOf(front)[corner]]
  const toCorner = [Math.sign(a[0] + b[0]), Math.sign(a[1] + b[1])] as const
  const steps = Array.from({ length: 16 }, (_, k) => 0.8 + 0.7 * k)
  const inwards = steps
    .flatMap((x) => steps.map((y) => [x, y] as const))
    .toSorted(([x, y], [u, v]) => x + y - u - v)
  return inwards.map(
    ([x, y]): Point => [
      (toCorner[0] > 0 ? plot[2] : plot[0]) - toCorner[0] * (row[0] / 2 + x),
      (toCorner[1] > 0 ? plot[3] : plot[1]) - toCorner[1] * (row[1] / 2 + y),
    ],
  )
}

function directionsOf({ side }: Place, front: Point): readonly Point[] {
  const sides = sidesOf(front)
  return side && side !== 'around' ? [sides[side]] : [sides.left, sides.right, sides.back, sides.front]
}

function beside(rect: Rect, directions: readonly Point[], row: Point, place: Place): Point[] {
  const middle = [(rect[0] + rect[2]) / 2, (rect[1] + rect[3]) / 2] as const
  const half = [(rect[2] - rect[0]) / 2, (rect[3] - rect[1]) / 2] as const
  const isOfSurface = place.side !== undefined && (place.near === 'pool' || place.near === 'terrace')
  const isThing = place.ref !== undefined || isOfSurface // farther off nobody calls it beside: the application then looks closer
  return stepsAway(place).flatMap((away) =>
    SHIFTS.slice(0, isThing ? 5 : undefined).flatMap((shift) =>
      directions.map(([x, y]): Point => {
        const reach = Math.abs(x) * (half[0] + row[0] / 2) + Math.abs(y) * (half[1] + row[1] / 2) + away
        return [middle[0] + x * reach - y * shift, middle[1] + y * reach + x * shift]
      }),
    ),
  )
}

/** The nearest first, or the farthest where the garden ends. */
function stepsAway({ distance, isFar, ref, near, side }: Place): readonly number[] {
  if (distance !== undefined) return [distance]
  if (side && (near === 'pool' || near === 'terrace')) return [0.4, 1, 2, 3]
  return isFar ? [30, 24, 19, 15, 12, 9, 7, 5, 3, 1] : ref ? [1, 2, 3] : [1, 2, 3, 4, 6, 8]
}
export const SHIFTS = [0, 1, -1, 2, -2, 3, -3, 4, -4, 5, -5]

/** Where its wall is free, else before the house, clear of its door. The context tells no more of it than that door. */
function besideGarage({ rect, front }: Home, door: Door, place: Place, row: Point): Point[] {
  const [x, y] = door.outward
  const along = x === 0 ? 0 : 1
  const middle = door.point[along]!
  const sides = sidesOf(front)
  if (place.side === 'back') {
    const strip: [number, number, number, number] = [...rect]
    strip[along] = Math.max(rect[along]!, middle - GARAGE.half)
    strip[along + 2] = Math.min(rect[along + 2]!, middle + GARAGE.half)
    return beside(strip, [sides.back], row, place)
  }
  const wallTo = (way: Point) => rect[way[along]! > 0 ? along + 2 : along]!
  const fromWall = (way: Point) => Math.abs(wallTo(way) - middle)
  const ways =
    place.side === 'left' || place.side === 'right' ? [sides[place.side]] : [sides.left, sides.right]
  const isAtCorner = [sides.left, sides.right].some((way) => fromWall(way) <= GARAGE.half + 1)
  const reach = row[along]! / 2 + AT_WALL
  const atWall = ways
    .filter((way) => fromWall(way) <= GARAGE.half + 1)
    .flatMap((way) =>
      SHIFTS.slice(0, 9).map((shift): Point => {
        const aside = wallTo(way) + way[along]! * reach
        const deep = door.point[1 - along]! - ((x + y) * GARAGE.depth) / 2 + shift
        return along === 0 ? [aside, deep] : [deep, aside]
      }),
    )
  const free = ways.filter((way) => !isAtCorner || fromWall(way) <= GARAGE.half + 1) // not before the windows
  const ahead = free.map((way): Point => {
    const [out, aside] = [row[1 - along]! / 2 + AT_WALL, GARAGE.half + reach]
    return [door.point[0] + x * out + way[0] * aside, door.point[1] + y * out + way[1] * aside]
  })
  return [...atWall, ...ahead]
}

const GARAGE = { half: 2, depth: 6 }
const AT_WALL = 0.4

/** A car stands before its garage; nothing else is put in the way of a door. */
const beforeDoor = ({ point, outward: [x, y] }: Door, row: Point, place: Place): Point[] =>
  stepsAway(place).flatMap((away) => {
    const reach = (Math.abs(x) * row[0] + Math.abs(y) * row[1]) / 2 + away
    const aside = (Math.abs(y) * row[0] + Math.abs(x) * row[1]) / 2 + DOORWAY
    const shifts = place.near === 'garage' ? BEFORE_GARAGE : [aside, -aside, aside + 1, -aside - 1]
    return shifts.map((shift): Point => [point[0] + x * reach - y * shift, point[1] + y * reach + x * shift])
  })

/** A second car stands beside the first. */
const BEFORE_GARAGE = SHIFTS.slice(0, 7).map((shift) => shift * 0.9)

/** Metres from the middle of a door that stay free on both sides. */
const DOORWAY = 1

/** On a terrace, beside what stands there already. */
function placeOn({ rect, top }: Surface, row: Point, size: Point, site: Site) {
  const [x0, y0, x1, y1] = rect
  const room = [x1 - x0 - row[0], y1 - y0 - row[1]] as const
  if (room[0] < 0 || room[1] < 0) return null
  const parts = [0.2, 0.8, 0.5, 0, 1] // leaves room for what comes next
  const centres = parts.flatMap((v) =>
    parts.map((u): Point => [x0 + row[0] / 2 + u * room[0], y0 + row[1] / 2 + v * room[1]]),
  )
  return take(centres, site.things, { row, size, top }, site)
}

const boxAt = ([x, y]: Point, [width, depth]: Point): Rect => [
  x - width / 2 - CLEARANCE,
  y - depth / 2 - CLEARANCE,
  x + width / 2 + CLEARANCE,
  y + depth / 2 + CLEARANCE,
]

interface Row {
  row: Point // the sides of the whole row
  size: Point // and of one object
  top: number | null
}

function take(
  centres: readonly Point[],
  taken: readonly Rect[],
  { row, size, top }: Row,
  site: Site,
): number[] | null {
  const isFree = (at: Point) => !taken.some((rect) => overlaps(boxAt(at, row), rect))
  const isOnPlot = (at: Point) => {
    const [x0, y0, x1, y1] = boxAt(at, row)
    const [minX, minY, maxX, maxY] = site.enclosed ?? [x0, y0, x1, y1]
    const corners: Point[] = [
      [x0, y0],
      [x1, y0],
      [x1, y1],
      [x0, y1],
    ]
    const isOnParcel = site.isRealTerrain
      ? corners.every((corner) => isInside(corner, site.parcel))
      : isInside(at, site.parcel) // it is only imagined
    return isOnParcel && x0 >= minX && y0 >= minY && x1 <= maxX && y1 <= maxY
  }
  const centre = centres.find((at) => isFree(at) && isOnPlot(at))
  if (!centre) return null
  const box = boxAt(centre, row)
  site.taken.push(box)
  site.things.push(box)
  site.latest = box
  const position = [round(centre[0] - row[0] / 2 + size[0] / 2), round(centre[1])]
  return top === null ? position : [...position, top]
}

const round = (value: number) => Math.round(value * 100) / 100
