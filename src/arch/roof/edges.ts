/** The edges of a roof outline: where they lie, where they run and which way is out. */
import { directionXy, isSlantedXy, type PlanPoint } from '../../geometry/plan/planVectors'
import type { PlanLoop, RoofEdge } from './planMath'

/** Loop by loop, edge by edge: edge k runs from point k to the next. */
export function roofEdges(loops: readonly PlanLoop[]): RoofEdge[] {
  return loops.flatMap((points, loop) =>
    points.map((a, index) => ({
      ...edgeBetween(a, points[(index + 1) % points.length]!),
      loop,
      index,
      gable: false,
      flush: false,
    })),
  )
}

function edgeBetween(a: PlanPoint, b: PlanPoint) {
  const u = directionXy(a, b)
  const n: PlanPoint = [u[1] + 0, 0 - u[0]]
  if (isSlantedXy(a, b)) {
    const L = Math.hypot(b[0] - a[0], b[1] - a[1])
    return {
      a,
      b,
      n,
      horizontal: false,
      line: Number.NaN,
      lo: Number.NaN,
      hi: Number.NaN,
      slant: { u, n, L },
    }
  }
  const horizontal = Math.abs(b[0] - a[0]) > Math.abs(b[1] - a[1])
  const along = horizontal ? 0 : 1
  return {
    a,
    b,
    n: [Math.round(n[0]) + 0, Math.round(n[1]) + 0] as PlanPoint,
    horizontal,
    line: a[1 - along]!,
    lo: Math.min(a[along], b[along]),
    hi: Math.max(a[along], b[along]),
  }
}
