/**
 * Cuts the plan of a hip or gable roof into pieces on which one plane is lowest.
 *
 * Every eave raises a slope over its own length and further slopes beyond its ends. The lowest of
 * all these planes is the roof, so a piece carries the linear function of its plane: the distance
 * to the nearest eave.
 */

import { uniqueSorted } from '../../geometry/plan/intervals'
import { clipHalfPlaneXy, rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { averageXy } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { signedAreaXy } from '../../geometry/polygon'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../geometry/tolerances'
import {
  type LinearHeight,
  type PlanLoop,
  type RoofEdge,
  roofEdgeLength,
  roofEvalLinear,
  roofHeightFnKey,
  roofPointInLoops,
} from './planMath'

export interface RoofPiece2d {
  poly: PlanLoop
  fn: LinearHeight
}

type Cell = Readonly<PlanRect>

const MIN_PIECE_AREA = 1e-10
const MIN_SPLIT_AREA = 1e-12

export function partitionRectilinearRoof(
  loops: readonly PlanLoop[],
  eaves: readonly RoofEdge[],
): RoofPiece2d[] {
  return cellsOf(loops)
    .filter(([x0, y0, x1, y1]) => roofPointInLoops([(x0 + x1) / 2, (y0 + y1) / 2], loops))
    .flatMap((cell) => {
      const corners = rectPolygon(cell)
      const planes = eaves.map((eave) => {
        const side = sideFunction(eave, cell)
        const end = endFunction(eave, cell)
        const sides = corners.map(([x, y]) => roofEvalLinear(side, x, y))
        const ends = end ? corners.map(([x, y]) => roofEvalLinear(end, x, y)) : sides
        return {
          side,
          end,
          upper: Math.max(...sides, ...ends),
          lower: Math.max(Math.min(...sides), Math.min(...ends)),
        }
      })
      const near = nearest(planes)
      let pieces = [corners]
      for (const { side, end } of near) if (end) pieces = splitWhereEqual(pieces, side, end)
      return pieces.flatMap((piece) => {
        const [x, y] = averageXy(piece)
        const active = near.map(({ side, end }) =>
          end && roofEvalLinear(end, x, y) > roofEvalLinear(side, x, y) ? end : side,
        )
        return lowestParts(piece, active)
      })
    })
}

/** Distance from the line of an eave, on the side where the cell lies. */
function sideFunction({ horizontal, line }: RoofEdge, [x0, y0]: Cell): LinearHeight {
  const sign = (horizontal ? y0 : x0) >= line - PLAN_EPSILON ? 1 : -1
  return horizontal ? [0, sign, -sign * line] : [sign, 0, -sign * line]
}

/** Distance past the end of an eave, for a cell that lies wholly beyond it. */
function endFunction({ horizontal, lo, hi }: RoofEdge, [x0, y0, x1, y1]: Cell): LinearHeight | null {
  const [c0, c1] = horizontal ? [x0, x1] : [y0, y1]
  if (c1 <= lo + PLAN_EPSILON) return horizontal ? [-1, 0, lo] : [0, -1, lo]
  if (c0 >= hi - PLAN_EPSILON) return horizontal ? [1, 0, -hi] : [0, 1, -hi]
  return null
}

export function partitionSlantedRoof(
  loops: readonly PlanLoop[],
  eaves: readonly RoofEdge[],
  edges: readonly RoofEdge[],
): RoofPiece2d[] {
  const slants = edges.filter((edge) => edge.slant)
  const functions = eaves.map(eaveFunctions)
  return cellsOf(loops).flatMap((cell) => {
    const cellLoop = clipToSlants(cell, slants)
    if (cellLoop.length < 3 || Math.abs(signedAreaXy(cellLoop)) < MIN_PIECE_AREA) return []
    if (!roofPointInLoops(averageXy(cellLoop), loops)) return []
    const near = nearest(
      functions.map((eave) => {
        const all = [eave.out, eave.into, eave.before, eave.past].map((f) =>
          cellLoop.map(([x, y]) => roofEvalLinear(f, x, y)),
        )
        return {
          ...eave,
          upper: Math.max(...all.flat()),
          lower: Math.max(0, ...all.map((values) => Math.min(...values))),
        }
      }),
    )
    let pieces = [cellLoop]
    for (const { out, before, past } of near) {
      for (const f of [out, before, past]) pieces = splitAlong(pieces, f)
    }
    for (const eave of near) {
      pieces = pieces.flatMap((piece) => {
        const [x, y] = averageXy(piece)
        const end = endAt(eave, x, y)
        return end ? splitWhereEqual([piece], sideAt(eave, x, y), end) : [piece]
      })
    }
    return pieces.flatMap((piece) => {
      const [x, y] = averageXy(piece)
      const active = near.map((eave) => {
        const side = sideAt(eave, x, y)
        const end = endAt(eave, x, y)
        return end && roofEvalLinear(end, x, y) > roofEvalLinear(side, x, y) ? end : side
      })
      return lowestParts(piece, active)
    })
  })
}

/** Distances from an eave of any direction: outwards, inwards, before its start and past its end. */
interface EaveFunctions {
  out: LinearHeight
  into: LinearHeight
  before: LinearHeight
  past: LinearHeight
}

function eaveFunctions(eave: RoofEdge): EaveFunctions {
  const { a, b, n } = eave
  const length = roofEdgeLength(eave)
  const d: PlanPoint = [(b[0] - a[0]) / length, (b[1] - a[1]) / length]
  const out: LinearHeight = [n[0], n[1], -(n[0] * a[0] + n[1] * a[1])]
  const before: LinearHeight = [-d[0], -d[1], d[0] * a[0] + d[1] * a[1]]
  return { out, into: negated(out), before, past: [d[0], d[1], -before[2] - length] }
}

function negated([a, b, c]: LinearHeight): LinearHeight {
  return [-a, -b, -c]
}

function sideAt({ out, into }: EaveFunctions, x: number, y: number): LinearHeight {
  return roofEvalLinear(out, x, y) >= 0 ? out : into
}

function endAt({ before, past }: EaveFunctions, x: number, y: number): LinearHeight | null {
  if (roofEvalLinear(before, x, y) > 0) return before
  return roofEvalLinear(past, x, y) > 0 ? past : null
}

/** The cell on the inner side of the slanted edges that cross it. */
function clipToSlants(cell: Cell, slants: readonly RoofEdge[]): PlanLoop {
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
function cellsOf(loops: readonly PlanLoop[]): Cell[] {
  const xs = uniqueSorted(loops.flat().map((point) => point[0]))
  const ys = uniqueSorted(loops.flat().map((point) => point[1]))
  return ys.slice(1).flatMap((y1, j) => xs.slice(1).map((x1, i) => [xs[i]!, ys[j]!, x1, y1] satisfies Cell))
}

/** Without the eaves that are everywhere further away than another one. */
function nearest<E extends { upper: number; lower: number }>(eaves: readonly E[]): E[] {
  const reach = Math.min(...eaves.map((eave) => eave.upper)) + ROUNDING_SLACK
  return eaves.filter((eave) => eave.lower <= reach)
}

function splitWhereEqual(pieces: readonly PlanLoop[], f: LinearHeight, g: LinearHeight): PlanLoop[] {
  return splitAlong(pieces, [f[0] - g[0], f[1] - g[1], f[2] - g[2]])
}

function splitAlong(pieces: readonly PlanLoop[], f: LinearHeight): PlanLoop[] {
  return pieces.flatMap((piece) =>
    [f, negated(f)]
      .map(([a, b, c]) => clipHalfPlaneXy(piece, a, b, c))
      .filter((part) => part.length >= 3 && Math.abs(signedAreaXy(part)) > MIN_SPLIT_AREA),
  )
}

function lowestParts(piece: PlanLoop, functions: readonly LinearHeight[]): RoofPiece2d[] {
  const distinct = [...new Map(functions.map((f) => [roofHeightFnKey(f), f])).values()]
  const parts: RoofPiece2d[] = []
  for (const fn of distinct) {
    let poly = piece
    for (const other of distinct) {
      if (other === fn || poly.length < 3) continue
      poly = clipHalfPlaneXy(poly, fn[0] - other[0], fn[1] - other[1], fn[2] - other[2])
    }
    if (poly.length >= 3 && Math.abs(signedAreaXy(poly)) > MIN_PIECE_AREA) parts.push({ poly, fn })
  }
  return parts
}
