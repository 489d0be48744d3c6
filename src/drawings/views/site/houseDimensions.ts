/** How long and deep a house is, and how far it stands from the boundaries: what the town hall checks. */
import { dotXy, normalizeXy, type PlanPoint, subXy } from '../../../geometry/plan/planVectors'
import { intersectRects, type PlanRect } from '../../../geometry/plan/rects'
import { PLAN_EPSILON, SAME_PLACE } from '../../../geometry/tolerances'
import { formatDecimalMinus } from '../../formats'
import { planPointInWorld } from '../../house/frame'
import { drawDimensionChain } from '../../page/dimensionChain'
import type { PlanHouse, PlanParcel } from '../../records'
import { distanceToBoundary } from './boundaries'
import { houseOnSheet } from './house'
import { type SiteSheet, TAKEN, takeLines } from './siteSheet'

const DIMENSION_SIZE = 1.8
/** Millimetres between a façade and the overall dimension, whose text stays clear of the access arrows. */
const OVERALL = 6
/** Where both sides are crowded it stands inside the house. */
const INSIDE = -2.8
/** Half as wide as the chain with its text. */
const STRIP = 2.4
/** The strip leaves the outline alone, which is this wide. */
const PEN = 0.4
/** A setback would run into the ends of the overall dimension: it stands this far beside them. */
const BESIDE_CORNER = 2.5
/** Setbacks outside this range are no use on a plan. */
const NEAREST_BOUNDARY = 0.3
const FARTHEST_BOUNDARY = 80

/** The ways out of a house, in its own frame. */
const SIDES: readonly PlanPoint[] = [
  [0, -1],
  [0, 1],
  [-1, 0],
  [1, 0],
]

interface Setback {
  corner: PlanPoint // of the house, in its frame
  inwards: PlanPoint // along the façade
  distance: number
}

/** `overall`: with the width and depth of the house. */
export function drawHouseDimensions(
  sheet: SiteSheet,
  house: PlanHouse,
  parcels: readonly PlanParcel[],
  { overall }: { overall: boolean },
): void {
  const bbox = house.layout.levels[0]?.bbox
  if (!bbox) return
  const { k } = sheet
  const { place, turn } = houseOnSheet(sheet, house)
  const setbacks = new Map(SIDES.map((out) => [out, findSetback(house, parcels, out)]))
  /** Whether the overall dimension would stand in the way of the setback. */
  const isCrowded = (out: PlanPoint) => {
    const setback = setbacks.get(out)
    if (!setback) return false
    const isShort = Math.abs((setback.distance * k) / 2 - OVERALL) < 3 // its text would stand there
    return isShort || !isTrueBeside(sheet, house, parcels, out, setback)
  }
  const measured = overall ? [clearerSide(house, 1, isCrowded), clearerSide(house, 0, isCrowded)] : []

  for (const [out, setback] of setbacks) {
    if (!setback) continue
    const [x, y] = place(setback.corner)
    const [dx, dy] = turn(setback.inwards)
    const beside = measured.includes(out) && !isCrowded(out) ? BESIDE_CORNER : 0
    const direction = turn(out)
    drawChain(sheet, [x + dx * beside, y + dy * beside], {
      direction,
      side: [-direction[1], direction[0]],
      offset: 0,
      length: setback.distance,
    })
  }
  for (const out of measured) {
    const along = out[0] === 0 ? 0 : 1
    const face = bbox[out[1 - along]! > 0 ? 3 - along : 1 - along]!
    drawChain(sheet, place(along === 0 ? [bbox[0], face] : [face, bbox[1]]), {
      direction: turn(along === 0 ? [1, 0] : [0, 1]),
      side: turn(out),
      offset: isCrowded(out) ? INSIDE : OVERALL,
      length: bbox[along + 2]! - bbox[along]!,
    })
  }
}

/** How far in front of a façade things are in the way of its dimension, in metres. */
const IN_FRONT = 3

/** The opposite side with less in front of it; the upper or left one when they are alike. */
function clearerSide(
  { layout, program: { extras } }: PlanHouse,
  axis: 0 | 1,
  isCrowded: (out: PlanPoint) => boolean,
): PlanPoint {
  const { bbox } = layout.levels[0]!
  const outdoors = [extras.terrace, extras.pool, extras.carport].filter((rect) => rect !== undefined)
  const countInFront = (out: PlanPoint) => {
    const moved = bbox.map((edge, i) => edge + out[i % 2]! * IN_FRONT) as PlanRect
    return outdoors.filter((rect) => intersectRects(rect, moved)).length + (isCrowded(out) ? 9 : 0)
  }
  const [low, high] = SIDES.filter((out) => out[axis] !== 0) as [PlanPoint, PlanPoint]
  const [preferred, other] = axis === 1 ? [high, low] : [low, high]
  return countInFront(other) < countInFront(preferred) ? other : preferred
}

/** From the corner that comes nearest to the boundary, square to the façade. */
function findSetback(house: PlanHouse, parcels: readonly PlanParcel[], out: PlanPoint): Setback | null {
  const { frame, layout } = house
  const direction = subXy(planPointInWorld(frame, out), frame.o)
  const setbacks = outermostEdges(layout.levels[0]!.loops, out)
    .flatMap(([a, b]) => [
      { corner: a, inwards: normalizeXy(subXy(b, a)) },
      { corner: b, inwards: normalizeXy(subXy(a, b)) },
    ])
    .flatMap((end) => {
      const distance = distanceToBoundary(planPointInWorld(frame, end.corner), direction, parcels)
      return distance === null ? [] : [{ ...end, distance }]
    })
  const [nearest] = setbacks.sort((a, b) => a.distance - b.distance)
  const isUseful = nearest && nearest.distance >= NEAREST_BOUNDARY && nearest.distance <= FARTHEST_BOUNDARY
  return isUseful ? nearest : null
}

/** Whether the boundary is as far beside the corner, to what can be seen on paper. */
function isTrueBeside(
  { k }: SiteSheet,
  { frame }: PlanHouse,
  parcels: readonly PlanParcel[],
  out: PlanPoint,
  { corner, inwards, distance }: Setback,
): boolean {
  const shift = BESIDE_CORNER / k
  const beside: PlanPoint = [corner[0] + inwards[0] * shift, corner[1] + inwards[1] * shift]
  const direction = subXy(planPointInWorld(frame, out), frame.o)
  const there = distanceToBoundary(planPointInWorld(frame, beside), direction, parcels)
  return there !== null && Math.abs(there - distance) * k < 0.3
}

/** The façades that face that way and stand out farthest. */
function outermostEdges(loops: readonly PlanPoint[][], out: PlanPoint): [PlanPoint, PlanPoint][] {
  const edges = loops.flatMap((loop) =>
    loop
      .map((a, i): [PlanPoint, PlanPoint] => [a, loop[(i + 1) % loop.length]!])
      .filter(([a, b]) => {
        const [dx, dy] = subXy(b, a)
        return dotXy([dy, -dx], out) > (1 - PLAN_EPSILON) * Math.hypot(dx, dy)
      }),
  )
  const farthest = Math.max(...edges.map(([a]) => dotXy(a, out)))
  return edges.filter(([a]) => dotXy(a, out) > farthest - SAME_PLACE)
}

interface SiteChain {
  direction: PlanPoint
  side: PlanPoint
  offset: number // millimetres between the object and the chain
  length: number // metres
}

function drawChain(sheet: SiteSheet, start: PlanPoint, { direction, side, offset, length }: SiteChain) {
  const { page, k } = sheet
  const along = length * k
  const origin: PlanPoint = [start[0] + side[0] * offset, start[1] + side[1] * offset]
  const point = (distance: number): PlanPoint => [
    origin[0] + direction[0] * distance,
    origin[1] + direction[1] * distance,
  ]
  if (offset < 0) {
    // on a white strip, since the house is hatched
    const edge = (distance: number, across: number): PlanPoint => {
      const [x, y] = point(distance)
      return [x + side[0] * across, y + side[1] * across]
    }
    const strip = [edge(PEN, -STRIP), edge(along - PEN, -STRIP), edge(along - PEN, STRIP), edge(PEN, STRIP)]
    page.polygon([strip], { fill: 1 })
  }
  const options = { size: DIMENSION_SIZE, from: offset > 0 ? offset - 1 : undefined }
  drawDimensionChain(page, origin, direction, side, [0, along], [formatDecimalMinus(length)], options)
  takeLines(sheet, [origin, point(along)], TAKEN.line)
  const [x, y] = point(along / 2)
  sheet.taken.push({ rect: [x - 3.5, y - 3.5, x + 3.5, y + 3.5], weight: TAKEN.text })
}
