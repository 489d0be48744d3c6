/**
 * Places that somebody left free for the staircase: about as large as one, and once filled, the floor has fewer
 * corners. In a larger recess a staircase would only add some.
 */
import { buildRectGrid, traceGridOutlines } from '../../../geometry/plan/rectGrid'
import { overlapArea, type PlanRect, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { roomsOnLevel } from '../rooms'
import type { Sketch, SketchLevel, SketchRect } from '../types'
import { uncoveredArea } from './cost'

type Lengths = readonly [least: number, most: number]

/** Around the 2.4 × 3.5 m that a staircase takes. */
const SHORTER_SIDE: Lengths = [1.8, 3.2]
const LONGER_SIDE: Lengths = [2.8, 4.2]

/** On both floors, or on one that has rooms above or below it there. Expects a sketch without stairs. */
export function placesLeftFree(sketch: Sketch): SketchRect[] {
  const partsOf = (level: SketchLevel, isMeant: (usage: string) => boolean) =>
    roomsOnLevel(sketch, level).flatMap(({ usage, rects }) => (isMeant(usage) ? rects : []))
  // A garage has no rooms above it: the corner between it and the house is none that somebody left free.
  const isBesideHouse = (usage: string) => ['garage', 'terrace', 'pool'].includes(usage)
  const taken = partsOf(0, isBesideHouse)
  const below = partsOf(0, (usage) => !isBesideHouse(usage))
  const above = partsOf(1, () => true)
  const lines = [...below, ...above]
  const columns = stretches(lines.flatMap(([x0, , x1]) => [x0, x1]))
  const rows = stretches(lines.flatMap(([, y0, , y1]) => [y0, y1]))
  return columns
    .flatMap(([x0, x1]) => rows.map(([y0, y1]): PlanRect => [x0, y0, x1, y1]))
    .filter(
      (rect) =>
        isOfTheirSize(rect) &&
        isFree(rect, taken) &&
        (fillsRecess(rect, below) ||
          (fillsRecess(rect, above) && uncoveredArea(rect, below) <= PLAN_EPSILON)),
    )
}

export function isFree(rect: SketchRect, parts: readonly SketchRect[]): boolean {
  return !parts.some((part) => overlapArea(rect, part) > PLAN_EPSILON)
}

function fillsRecess(rect: SketchRect, parts: readonly SketchRect[]): boolean {
  return isFree(rect, parts) && countCorners([...parts, rect]) < countCorners(parts)
}

function countCorners(rects: readonly SketchRect[]): number {
  return traceGridOutlines(buildRectGrid(rects)).flat().length
}

/** From one line to another, if a staircase can reach so far. */
function stretches(lines: readonly number[]): [from: number, to: number][] {
  const starts = [...new Set(lines)]
  return starts.flatMap((from) =>
    starts
      .filter((to) => isWithin(to - from, [SHORTER_SIDE[0], LONGER_SIDE[1]]))
      .map((to): [number, number] => [from, to]),
  )
}

function isOfTheirSize(rect: SketchRect): boolean {
  const sides = [rectWidth(rect), rectHeight(rect)]
  return isWithin(Math.min(...sides), SHORTER_SIDE) && isWithin(Math.max(...sides), LONGER_SIDE)
}

function isWithin(length: number, [least, most]: Lengths): boolean {
  return length >= least - PLAN_EPSILON && length <= most + PLAN_EPSILON
}
