/** Outlines of a union of polygons that lie side by side: edges that two of them share cancel out. */
import { type PlanRect, rectArea } from './planGrid'
import { dropCollinear, rectPolygon, signedAreaXy } from './planPolygons'
import { crossXy, dotXy, type PlanPoint, subXy } from './planVectors'

interface Edge {
  a: PlanPoint
  b: PlanPoint
  from: string
  to: string
  used: boolean
}

/** Vertices closer than 0.1 mm are one. */
function vertexKey([x, y]: Readonly<PlanPoint>): string {
  return `${Math.round(x * 1e4)},${Math.round(y * 1e4)}`
}

/** Outer outlines come out counter-clockwise, holes clockwise. */
export function unionPolygonOutlines(polys: readonly (readonly Readonly<PlanPoint>[])[]): PlanPoint[][] {
  const edges = outerEdges(polys)
  const leaving = new Map<string, Edge[]>()
  for (const edge of edges) {
    const list = leaving.get(edge.from)
    if (list) list.push(edge)
    else leaving.set(edge.from, [edge])
  }
  const loops: PlanPoint[][] = []
  for (const first of edges) {
    if (first.used) continue
    const loop: PlanPoint[] = []
    let edge: Edge | undefined = first
    while (edge) {
      edge.used = true
      loop.push([...edge.a])
      edge = edge.to === first.from ? undefined : sharpestLeft(edge, leaving.get(edge.to) ?? [])
    }
    const corners = dropCollinear(loop, 1e-9)
    if (corners.length >= 3) loops.push(corners)
  }
  return loops
}

/** The outline of disjoint rectangles and polygons together: a room's floor, for example. */
export function floorOutline(
  rects: readonly Readonly<PlanRect>[],
  polys: readonly (readonly Readonly<PlanPoint>[])[],
): PlanPoint[][] {
  return unionPolygonOutlines([...rects.filter((r) => rectArea(r) > 1e-8).map(rectPolygon), ...polys])
}

/** Every polygon's edges, split at the vertices that lie on them, without the pairs that cancel. */
function outerEdges(polys: readonly (readonly Readonly<PlanPoint>[])[]): Edge[] {
  const vertices = new Map<string, PlanPoint>()
  for (const [x, y] of polys.flat()) {
    const key = vertexKey([x, y])
    if (!vertices.has(key)) vertices.set(key, [x, y])
  }
  const edges: Edge[] = []
  for (const poly of polys) {
    const loop = signedAreaXy(poly) > 0 ? poly : [...poly].reverse()
    loop.forEach((start, i) => {
      const end = loop[(i + 1) % loop.length]!
      const along = subXy(end, start)
      const squared = dotXy(along, along)
      if (squared < 1e-12) return
      const between = [...vertices.values()]
        .map((point) => ({ point, t: dotXy(subXy(point, start), along) / squared }))
        .filter(({ point, t }) => {
          if (t <= 1e-9 || t >= 1 - 1e-9) return false
          const off = subXy(point, [start[0] + along[0] * t, start[1] + along[1] * t])
          return dotXy(off, off) < 1e-10
        })
        .sort((a, b) => a.t - b.t)
      const points = [start, ...between.map(({ point }) => point), end] as PlanPoint[]
      for (let k = 0; k + 1 < points.length; k++) {
        const a = points[k]!
        const b = points[k + 1]!
        edges.push({ a, b, from: vertexKey(a), to: vertexKey(b), used: false })
      }
    })
  }
  const directed = new Set(edges.map((edge) => `${edge.from}>${edge.to}`))
  return edges.filter((edge) => edge.from !== edge.to && !directed.has(`${edge.to}>${edge.from}`))
}

function sharpestLeft(incoming: Edge, candidates: readonly Edge[]): Edge | undefined {
  const along = subXy(incoming.b, incoming.a)
  let best: Edge | undefined
  let bestAngle = -Infinity
  for (const edge of candidates) {
    if (edge.used) continue
    const direction = subXy(edge.b, edge.a)
    const angle = Math.atan2(crossXy(along, direction), dotXy(along, direction))
    if (angle > bestAngle) {
      best = edge
      bestAngle = angle
    }
  }
  return best
}
