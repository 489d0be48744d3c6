/** Moves the eaves out over the walls, and tells when they then run into each other. */

import {
  crossXy,
  dotXy,
  lineIntersectXy,
  type PlanPoint,
  round4Xy,
  subXy,
} from '../../geometry/plan/planVectors'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import type { RoofEdge } from './edges'
import type { PlanLoop } from './planMath'

const SHORTEST_EDGE = 0.05

/** Gables and edges against another roof stay where they are. */
export function offsetRoofLoops(
  loops: readonly PlanLoop[],
  edges: readonly RoofEdge[],
  overhang: number,
): PlanLoop[] {
  return loops.map((points, loop) => {
    const ring = edges.filter((edge) => edge.loop === loop)
    return points.map((_, k) => {
      const before = ring[(k + ring.length - 1) % ring.length]!
      return round4Xy(corner(before, ring[k]!, overhang))
    })
  })
}

function corner(before: RoofEdge, after: RoofEdge, overhang: number): PlanPoint {
  const [p, q] = [before, after].map(({ a, n, gable, flush }): PlanPoint => {
    const out = gable || flush ? 0 : overhang
    return [a[0] + n[0] * out, a[1] + n[1] * out]
  }) as [PlanPoint, PlanPoint]
  return lineIntersectXy(p, before.d, q, after.d) ?? q
}

/**
 * False when eaves overlap, cross or touch, or nearly vanish. An edge that runs against the wall
 * under it (`walls`, edge for edge) has passed the one opposite, as happens in a narrow courtyard.
 */
export function roofLoopsValid(edges: readonly RoofEdge[], walls: readonly RoofEdge[] = []): boolean {
  if (edges.some((edge) => !(edge.length >= SHORTEST_EDGE))) return false
  if (walls.some((wall, i) => dotXy(wall.n, edges[i]!.n) < 0)) return false
  const sizes = edges.reduce<number[]>((counts, { loop }) => {
    counts[loop] = (counts[loop] ?? 0) + 1
    return counts
  }, [])
  return edges.every((edge, i) =>
    edges.slice(i + 1).every((other) => {
      const apart = edge.loop === other.loop ? other.index - edge.index : Number.NaN
      return apart === 1 || apart === sizes[edge.loop]! - 1 || !edgesMeet(edge, other)
    }),
  )
}

function edgesMeet({ a, b }: RoofEdge, { a: c, b: d }: RoofEdge): boolean {
  const side = (p: PlanPoint, q: PlanPoint, r: PlanPoint) => crossXy(subXy(q, p), subXy(r, p))
  const isStrictlyApart = (s: number, t: number) =>
    (s > PLAN_EPSILON && t < -PLAN_EPSILON) || (s < -PLAN_EPSILON && t > PLAN_EPSILON)
  const [sa, sb, sc, sd] = [side(c, d, a), side(c, d, b), side(a, b, c), side(a, b, d)]
  if (isStrictlyApart(sa, sb) && isStrictlyApart(sc, sd)) return true
  const isOn = (s: number, p: PlanPoint, q: PlanPoint, r: PlanPoint) =>
    Math.abs(s) <= PLAN_EPSILON &&
    [0, 1].every(
      (i) => r[i]! >= Math.min(p[i]!, q[i]!) - PLAN_EPSILON && r[i]! <= Math.max(p[i]!, q[i]!) + PLAN_EPSILON,
    )
  return isOn(sa, c, d, a) || isOn(sb, c, d, b) || isOn(sc, a, b, c) || isOn(sd, a, b, d)
}
