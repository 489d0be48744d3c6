/**
 * Finds a place for the staircase of a sketch with two levels: where it takes circulation rather than
 * bedrooms, leaves the rooms whole, and can be reached on both floors.
 *
 * A score by areas ranks all places; only the best ones are built and laid out, which costs a
 * thousand times more, and judged by the generator as well.
 */
import { round2 } from '../../../geometry/plan/planGrid'
import {
  intersectRects,
  type PlanRect,
  rectHeight,
  rectsBounds,
  rectWidth,
} from '../../../geometry/plan/rects'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../../geometry/tolerances'
import { cutAreaInRect } from '../cornerCuts'
import { addSketchRoom } from '../edits'
import { SKETCH_GRID, snapToSketchGrid } from '../rects'
import { catalogueEntry } from '../roomKinds'
import { isLivedIn, sketchLevelCount } from '../rooms'
import type { Sketch, SketchRect } from '../types'
import { GROUND_RULES, stairsCost, UPPER_RULES, uncoveredArea } from './cost'
import { rescoreStairs } from './rescore'

const SIZES = [
  [2.5, 3.5],
  [3.5, 2.5],
  [3, 3],
] as const
const MIN_ZONE = 2
const LAID_OUT = 40
/** Square metres of a staircase that may lie outside the rooms or in a cut corner. */
const MAX_OUTSIDE = 0.001

/** Null when the sketch needs no staircase or has no place for one. */
export function placeStairs(sketch: Sketch): Sketch | null {
  if (sketchLevelCount(sketch) < 2 || sketch.rooms.some(({ usage }) => usage === 'stairs')) return null
  const ground = sketch.rooms.filter((room) => isLivedIn(room) && room.level === 0)
  const upper = sketch.rooms.filter((room) => isLivedIn(room) && room.level === 1)
  const rooms = [...ground, ...upper]
  const below = ground.flatMap(({ rects }) => rects)
  const above = upper.flatMap(({ rects }) => rects)
  const zone = commonZone(below, above)
  if (!zone) return null

  const scorePlace = (rect: SketchRect) =>
    stairsCost(rect, ground, GROUND_RULES) +
    stairsCost(rect, upper, UPPER_RULES) +
    0.5 * uncoveredArea(rect, above) +
    1e-4 * (rect[0] + rect[1]) // among equals the one nearest to the south-west
  const ranked = possiblePlaces([...below, ...above], zone)
    .filter((rect) => uncoveredArea(rect, below) < MAX_OUTSIDE && cutAreaInRect(rooms, rect) <= MAX_OUTSIDE)
    .map((rect) => ({ rect, score: scorePlace(rect) }))
    .sort((a, b) => a.score - b.score)
  let best: { sketch: Sketch; total: number } | null = null
  for (const { rect, score } of ranked.slice(0, LAID_OUT)) {
    const { sketch: withStairs } = addSketchRoom(sketch, catalogueEntry('stairs'), rect, 0)
    const total = score + rescoreStairs(withStairs)
    if (!best || total < best.total - ROUNDING_SLACK) best = { sketch: withStairs, total }
  }
  return best?.sketch ?? null
}

function commonZone(below: readonly SketchRect[], above: readonly SketchRect[]): PlanRect | null {
  const bounds = [rectsBounds(below), rectsBounds(above)] as const
  const zone = bounds[0] && bounds[1] && intersectRects(bounds[0], bounds[1])
  return zone && Math.min(rectWidth(zone), rectHeight(zone)) >= MIN_ZONE - PLAN_EPSILON ? zone : null
}

/** Along the walls of the rooms and on the squared paper. The order decides between equal scores. */
function possiblePlaces(parts: readonly SketchRect[], zone: SketchRect): PlanRect[] {
  const xs = [...parts.flatMap(([x0, , x1]) => [x0, x1]), ...gridValues(zone[0], rectWidth(zone))]
  const ys = [...parts.flatMap(([, y0, , y1]) => [y0, y1]), ...gridValues(zone[1], rectHeight(zone))]
  return SIZES.flatMap(([width, depth]) =>
    startsWithin(xs, width, zone[0], zone[2]).flatMap((x) =>
      startsWithin(ys, depth, zone[1], zone[3]).map(
        (y): PlanRect => [x, y, round2(x + width), round2(y + depth)],
      ),
    ),
  )
}

function gridValues(from: number, length: number): number[] {
  const count = Math.floor(length / SKETCH_GRID + PLAN_EPSILON) + 1
  return Array.from({ length: count }, (_, k) => round2(snapToSketchGrid(from) + k * SKETCH_GRID))
}

/** Where a side of this length can start so that one of its ends is on a line and both are in the zone. */
function startsWithin(lines: readonly number[], length: number, min: number, max: number): number[] {
  const starts = [...lines, ...lines.map((line) => line - length)].map(round2)
  return [...new Set(starts)].filter(
    (start) => start >= min - PLAN_EPSILON && start + length <= max + PLAN_EPSILON,
  )
}
