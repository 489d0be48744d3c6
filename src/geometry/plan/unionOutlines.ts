/** Outlines of a union of polygons that lie side by side: edges that two of them share cancel out. */
import { ringSides, signedAreaXy } from '../polygon'
import { PLAN_EPSILON, POINT_TOLERANCE, ROUNDING_SLACK } from '../tolerances'
import { type DirectedEdge, joinEdges } from './joinEdges'
import { dropCollinear, MIN_PIECE_AREA, rectPolygon } from './planPolygons'
import { dotXy, type PlanPoint, subXy } from './planVectors'
import { type PlanRect, rectArea } from './rects'

/** Vertices closer than 0.1 mm are one. */
function vertexKey([x, y]: Readonly<PlanPoint>): string {
  return `${Math.round(x * 1e4)},${Math.round(y * 1e4)}`
}

/** Outer outlines come out counter-clockwise, holes clockwise. */
export function unionPolygonOutlines(polys: readonly (readonly Readonly<PlanPoint>[])[]): PlanPoint[][] {
  return joinEdges(splitEdges(polys))
    .map((loop) =>
      dropCollinear(
        loop.map(({ a }): PlanPoint => [...a]),
        ROUNDING_SLACK,
      ),
    )
    .filter((corners) => corners.length >= 3)
}

/** The outline of disjoint rectangles and polygons together: a room's floor, for example. */
export function floorOutline(
  rects: readonly Readonly<PlanRect>[],
  polys: readonly (readonly Readonly<PlanPoint>[])[],
): PlanPoint[][] {
  return unionPolygonOutlines([
    ...rects.filter((r) => rectArea(r) > MIN_PIECE_AREA).map(rectPolygon),
    ...polys,
  ])
}

/** Every polygon's edges, split at the vertices that lie on them. */
function splitEdges(polys: readonly (readonly Readonly<PlanPoint>[])[]): DirectedEdge<string>[] {
  const vertices = new Map<string, PlanPoint>()
  for (const [x, y] of polys.flat()) {
    const key = vertexKey([x, y])
    if (!vertices.has(key)) vertices.set(key, [x, y])
  }
  const edges: DirectedEdge<string>[] = []
  for (const poly of polys) {
    const loop = signedAreaXy(poly) > 0 ? poly : [...poly].reverse()
    for (const [start, end] of ringSides(loop)) {
      const along = subXy(end, start)
      const squared = dotXy(along, along)
      if (squared < PLAN_EPSILON ** 2) continue
      const between = [...vertices.values()]
        .map((point) => ({ point, t: dotXy(subXy(point, start), along) / squared }))
        .filter(({ point, t }) => {
          if (t <= ROUNDING_SLACK || t >= 1 - ROUNDING_SLACK) return false
          const off = subXy(point, [start[0] + along[0] * t, start[1] + along[1] * t])
          return dotXy(off, off) < POINT_TOLERANCE ** 2
        })
        .sort((a, b) => a.t - b.t)
      const points = [start, ...between.map(({ point }) => point), end] as PlanPoint[]
      for (let k = 0; k + 1 < points.length; k++) {
        const a = points[k]!
        const b = points[k + 1]!
        edges.push({ a, b, from: vertexKey(a), to: vertexKey(b) })
      }
    }
  }
  return edges
}
