/**
 * Plan geometry of roofs: what the roof solver, the house builder and the quantity take-off measure
 * on outlines and finished roofs.
 *
 * Points are pairs in metres. An outline is a list of loops, each closed from its last point to its
 * first: the outer one counter-clockwise, holes clockwise.
 */

import { round4 } from '../../geometry/plan/planGrid'
import { clipHalfPlaneXy } from '../../geometry/plan/planPolygons'
import {
  averageXy,
  directionXy,
  isSlantedXy,
  type PlanPoint,
  pointsBoundsXy,
} from '../../geometry/plan/planVectors'
import { pointInPolygonXy, ringSides, signedAreaXy } from '../../geometry/polygon'
import { ROUNDING_SLACK } from '../../geometry/tolerances'
import type { CutLine } from '../house/records'

/** Squared distance up to which a point lies on a segment. */
const ON_SEGMENT_SQ = 1e-12

export type PlanLoop = PlanPoint[]
export type SpacePoint = [x: number, y: number, z: number]
type Point = Readonly<PlanPoint>
type Loop = readonly Point[]

/** `[a, b, c]` stands for a·x + b·y + c. */
export type LinearHeight = [a: number, b: number, c: number]

/** One edge of a roof outline, as the roof solver describes it. */
export interface RoofEdge {
  a: PlanPoint
  b: PlanPoint
  n: PlanPoint // unit normal, outwards
  horizontal: boolean // runs along x
  line: number // y of an edge along x, x of an edge along y
  lo: number // extent along the line; NaN on slanted edges
  hi: number
  loop: number
  index: number
  gable: boolean
  flush: boolean // against another roof or wall
  slant?: { u: PlanPoint; n: PlanPoint; L: number } // slanted edges only: direction, normal, length
}

export type RoofLineKind = 'ridge' | 'hip' | 'valley' | 'eave' | 'rake' | 'top' | 'abutment'

export function roofEvalLinear(f: Readonly<LinearHeight>, x: number, y: number): number {
  return f[0] * x + f[1] * y + f[2]
}

/** Height functions that agree to a millionth share a key. */
export function roofHeightFnKey(f: Readonly<LinearHeight>): string {
  return f.map((c) => Math.round(c * 1e6) + 0).join(':')
}

export {
  averageXy as roofLoopCentroid,
  clipHalfPlaneXy as roofClipHalfPlane,
  signedAreaXy as roofLoopSignedArea,
}

/** Even-odd over all loops: a point in a hole is outside. */
export function roofPointInLoops(point: Point, loops: readonly Loop[]): boolean {
  return loops.filter((loop) => pointInPolygonXy(point, loop)).length % 2 === 1
}

export function roofEdgeLength(edge: Pick<RoofEdge, 'lo' | 'hi' | 'slant'>): number {
  return edge.slant ? edge.slant.L : edge.hi - edge.lo
}

/** Distance from the edge's line; beyond an end, at least how far the point lies past it. */
export function roofEaveDistance(edge: Pick<RoofEdge, 'a' | 'b' | 'slant'>, point: Point): number {
  const { a, b, slant } = edge
  const length = slant ? slant.L : Math.hypot(b[0] - a[0], b[1] - a[1])
  const [ux, uy] = slant ? slant.u : length > 0 ? [(b[0] - a[0]) / length, (b[1] - a[1]) / length] : [0, 0]
  const sx = point[0] - a[0]
  const sy = point[1] - a[1]
  const along = sx * ux + sy * uy
  return Math.max(Math.abs(sx * uy - sy * ux), -along, along - length)
}

/** The points strictly between a and b on their segment, in order from a. */
export function roofPointsOnSegment(
  a: Point,
  b: Point,
  ids: Iterable<number>,
  index: { readonly list: readonly Point[] },
): number[] {
  const dx = b[0] - a[0]
  const dy = b[1] - a[1]
  const lengthSq = dx * dx + dy * dy
  const found: { id: number; t: number }[] = []
  if (lengthSq === 0) return []
  for (const id of ids) {
    const c = index.list[id]
    if (!c) continue
    const t = ((c[0] - a[0]) * dx + (c[1] - a[1]) * dy) / lengthSq
    if (t <= ROUNDING_SLACK || t >= 1 - ROUNDING_SLACK) continue
    const offX = c[0] - (a[0] + dx * t)
    const offY = c[1] - (a[1] + dy * t)
    if (offX * offX + offY * offY < ON_SEGMENT_SQ) found.push({ id, t })
  }
  return found.sort((p, q) => p.t - q.t).map((p) => p.id)
}

export function roofSegmentLength(p: Readonly<SpacePoint>, q: Readonly<SpacePoint>): number {
  return Math.hypot(q[0] - p[0], q[1] - p[1], q[2] - p[2])
}

export function findChamferEdges(loops: readonly Loop[]): CutLine[] {
  return loops.flatMap(ringSides).flatMap(([a, b]): CutLine[] => {
    if (!isSlantedXy(a, b)) return []
    const [dx, dy] = directionXy(a, b)
    // (a.x, b.y) lies dy above a, on the outer side when the normal points that way
    const corner: PlanPoint = -dx * dy > 0 ? [a[0], b[1]] : [b[0], a[1]]
    return [{ corner, a: [...a], b: [...b], n: [dy, -dx] }]
  })
}

/** The side to which a shed roof rises when nobody says: its slope runs across the shorter extent. */
export function defaultShedRiseSide(loops: readonly Loop[]): 'N' | 'E' {
  const [x0, y0, x1, y1] = pointsBoundsXy(loops.flat())
  return y1 - y0 <= x1 - x0 ? 'N' : 'E'
}

/** Total length of each kind of line, kept to a tenth of a millimetre after every addition. */
export function roofLineLengths(geometry: {
  readonly lines: readonly { readonly kind: RoofLineKind; readonly length: number }[]
}): Record<RoofLineKind, number> {
  const sums: Record<RoofLineKind, number> = {
    ridge: 0,
    hip: 0,
    valley: 0,
    eave: 0,
    rake: 0,
    top: 0,
    abutment: 0,
  }
  for (const line of geometry.lines) sums[line.kind] = round4(sums[line.kind] + line.length)
  return sums
}

/** Area covered in plan, holes taken off. */
export function roofPlanArea(geometry: { readonly loops: readonly Loop[] }): number {
  return round4(geometry.loops.reduce((sum, loop) => sum + signedAreaXy(loop), 0))
}
