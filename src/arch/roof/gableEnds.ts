/** Chooses the ends of a gable roof that stay upright: the short ends of every wing. */

import { crossXy, dotXy, type PlanPoint } from '../../geometry/plan/planVectors'
import { isInsideRect } from '../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import type { RoofEdge } from './edges'
import type { PlanLoop } from './planMath'

/** Marks the gables among the edges of the first loop, in place. */
export function chooseGableEnds(loops: readonly PlanLoop[], edges: readonly RoofEdge[]): void {
  const ring = edges.filter((edge) => edge.loop === 0)
  const at = (k: number) => ring[(k + ring.length) % ring.length]!
  const isConvex = (k: number) => crossXy(at(k - 1).d, at(k).d) > 0
  const candidates = ring
    .filter((edge, k) => {
      if (edge.isSlanted || !isConvex(k) || !isConvex(k + 1)) return false
      const neighbours = [at(k - 1), at(k + 1)]
      const cutOff = neighbours.map((near) => (near.isSlanted ? extent(near, edge.d) : 0))
      const width = edge.length + cutOff[0]! + cutOff[1]!
      const depth = Math.min(depthBeside(ring, k, -1), depthBeside(ring, k, 1))
      return width <= depth + PLAN_EPSILON && hasRoomInFront(loops, edge)
    })
    .sort((p, q) => p.length - q.length || p.index - q.index)
  for (const edge of candidates) {
    edge.gable = !at(edge.index - 1).gable && !at(edge.index + 1).gable
  }
}

function extent(edge: RoofEdge, along: PlanPoint): number {
  return Math.abs(dotXy(edge.d, along)) * edge.length
}

/** How far the building reaches back from the edge on one side, corner cuts included. */
function depthBeside(ring: readonly RoofEdge[], k: number, step: 1 | -1): number {
  const { n } = ring[k]!
  let depth = 0
  for (let i = 1; i < ring.length; i++) {
    const side = ring[(k + i * step + i * ring.length) % ring.length]!
    if (!side.isSlanted) return depth + side.length
    depth += extent(side, n)
  }
  return depth
}

/** A gable looks out over a square as wide as itself: no other part of the outline stands in it. */
function hasRoomInFront(loops: readonly PlanLoop[], { a, b, n }: RoofEdge): boolean {
  const size = Math.abs(b[0] - a[0]) + Math.abs(b[1] - a[1])
  const ahead: PlanPoint = [a[0] + n[0] * size, a[1] + n[1] * size]
  const [x0, x1] = [Math.min(a[0], b[0], ahead[0]), Math.max(a[0], b[0], ahead[0])]
  const [y0, y1] = [Math.min(a[1], b[1], ahead[1]), Math.max(a[1], b[1], ahead[1])]
  return !loops.flat().some((point) => isInsideRect(point, [x0, y0, x1, y1]))
}
