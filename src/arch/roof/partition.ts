/**
 * Cuts the plan of a hip or gable roof into pieces on which one plane is lowest.
 *
 * Every eave raises a slope over its own length and further slopes beyond its ends. The lowest of
 * all these planes is the roof, so a piece carries the linear function of its plane: the distance
 * to the nearest eave.
 */

import { uniqueSorted } from '../../geometry/plan/intervals'
import { clipHalfPlaneXy, rectPolygon } from '../../geometry/plan/planPolygons'
import { averageXy } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { signedAreaXy } from '../../geometry/polygon'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../geometry/tolerances'
import type { RoofEdge } from './edges'
import {
  eavePlanes,
  type LinearHeight,
  type PlanLoop,
  roofEvalLinear,
  roofHeightFnKey,
  roofPointInLoops,
} from './planMath'

export interface RoofPiece2d {
  poly: PlanLoop
  fn: LinearHeight
}

const MIN_PIECE_AREA = 1e-10

export function partitionRoof(loops: readonly PlanLoop[], edges: readonly RoofEdge[]): RoofPiece2d[] {
  const eaves = edges.filter(({ gable }) => !gable).map(eavePlanes)
  const slants = edges.filter(({ isSlanted }) => isSlanted)
  return cellsOf(loops).flatMap((cell) => {
    const whole = insideSlants(cell, slants)
    if (isNothing(whole) || !roofPointInLoops(averageXy(whole), loops)) return []
    const start: { poly: PlanLoop; slopes: LinearHeight[] }[] = [{ poly: whole, slopes: [] }]
    return nearestTo(whole, eaves)
      .reduce(
        (pieces, planes) =>
          pieces.flatMap(({ poly, slopes }) =>
            lowestParts(poly, planes.map(negated)).map((part) => {
              return { poly: part.poly, slopes: [...slopes, negated(part.fn)] }
            }),
          ),
        start,
      )
      .flatMap(({ poly, slopes }) => lowestParts(poly, slopes))
  })
}

const isNothing = (poly: PlanLoop) => poly.length < 3 || Math.abs(signedAreaXy(poly)) <= MIN_PIECE_AREA

const negated = ([a, b, c]: LinearHeight): LinearHeight => [-a, -b, -c]

/** The cell on the inner side of the slanted edges that cross it. */
function insideSlants(cell: PlanRect, slants: readonly RoofEdge[]): PlanLoop {
  let loop = rectPolygon(cell)
  for (const { a, b, n } of slants) {
    const holdsCell = [0, 1].every(
      (i) =>
        cell[i]! >= Math.min(a[i]!, b[i]!) - PLAN_EPSILON &&
        cell[i + 2]! <= Math.max(a[i]!, b[i]!) + PLAN_EPSILON,
    )
    if (holdsCell) loop = clipHalfPlaneXy(loop, n[0], n[1], -(n[0] * a[0] + n[1] * a[1]))
  }
  return loop
}

/** Cells between the coordinates of all corners: every eave lies wholly on one side of each. */
function cellsOf(loops: readonly PlanLoop[]): PlanRect[] {
  const xs = uniqueSorted(loops.flat().map((point) => point[0]))
  const ys = uniqueSorted(loops.flat().map((point) => point[1]))
  return ys.slice(1).flatMap((y1, j) => xs.slice(1).map((x1, i): PlanRect => [xs[i]!, ys[j]!, x1, y1]))
}

/** Without the eaves that are everywhere further away than another one. */
function nearestTo<Planes extends readonly LinearHeight[]>(
  poly: PlanLoop,
  eaves: readonly Planes[],
): Planes[] {
  const distances = eaves.map((planes) => {
    const heights = planes.map((plane) => poly.map(([x, y]) => roofEvalLinear(plane, x, y)))
    const lowest = Math.max(...heights.map((values) => Math.min(...values)))
    return { planes, lowest, highest: Math.max(...heights.flat()) }
  })
  const reach = Math.min(...distances.map(({ highest }) => highest)) + ROUNDING_SLACK
  return distances.filter(({ lowest }) => lowest <= reach).map(({ planes }) => planes)
}

function lowestParts(piece: PlanLoop, functions: readonly LinearHeight[]): RoofPiece2d[] {
  const distinct = [...new Map(functions.map((f) => [roofHeightFnKey(f), f])).values()]
  return distinct
    .map((fn) => {
      const others = distinct.filter((other) => other !== fn)
      const clip = (poly: PlanLoop, other: LinearHeight) =>
        clipHalfPlaneXy(poly, fn[0] - other[0], fn[1] - other[1], fn[2] - other[2])
      return { poly: others.reduce(clip, piece), fn }
    })
    .filter(({ poly }) => !isNothing(poly))
}
