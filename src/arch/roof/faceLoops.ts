/** Joins the pieces of a partition that lie on one plane into the outlines of roof faces. */

import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { RoofPiece2d } from './partition'
import { type LinearHeight, roofPointsOnSegment as pointsOnSegment, roofHeightFnKey } from './planMath'

const SAME_POINT = 1e-6
const CELLS_PER_METRE = 1e4

/** Gives points that fall together one number, whichever piece they come from. */
export class RoofPointIndex {
  readonly list: PlanPoint[] = []
  private readonly map = new Map<string, number[]>()

  key([x, y]: PlanPoint): string {
    return cellKey(Math.round(x * CELLS_PER_METRE), Math.round(y * CELLS_PER_METRE))
  }

  id(point: PlanPoint): number {
    const column = Math.round(point[0] * CELLS_PER_METRE)
    const row = Math.round(point[1] * CELLS_PER_METRE)
    for (let i = -1; i <= 1; i++) {
      for (let j = -1; j <= 1; j++) {
        const found = this.map.get(cellKey(column + i, row + j))?.find((id) => this.isAt(id, point))
        if (found !== undefined) return found
      }
    }
    const id = this.list.push(point) - 1
    const key = this.key(point)
    const ids = this.map.get(key)
    if (ids) ids.push(id)
    else this.map.set(key, [id])
    return id
  }

  private isAt(id: number, [x, y]: PlanPoint): boolean {
    const [px, py] = this.list[id]!
    return Math.abs(px - x) <= SAME_POINT && Math.abs(py - y) <= SAME_POINT
  }
}

function cellKey(column: number, row: number): string {
  return `${column + 0},${row + 0}`
}

export interface RoofFaceLoop {
  fn: LinearHeight
  loop: number[] // ids of the point index
}

interface SubEdge {
  from: number
  to: number
  used: boolean
}

export function roofFaceLoops(pieces: readonly RoofPiece2d[], index: RoofPointIndex): RoofFaceLoop[] {
  const rings = pieces.map(({ poly }) => poly.map((point) => index.id(point)))
  const everyId = [...index.list.keys()]
  const groups = new Map<string, { fn: LinearHeight; edges: SubEdge[] }>()
  pieces.forEach(({ fn }, i) => {
    const key = roofHeightFnKey(fn)
    const group = groups.get(key) ?? { fn, edges: [] }
    groups.set(key, group)
    const ring = rings[i]!
    ring.forEach((from, k) => {
      const to = ring[(k + 1) % ring.length]!
      if (from === to) return
      const stops = pointsOnSegment(index.list[from]!, index.list[to]!, everyId, index)
      const path = [from, ...stops, to]
      for (let s = 0; s + 1 < path.length; s++) {
        group.edges.push({ from: path[s]!, to: path[s + 1]!, used: false })
      }
    })
  })
  return [...groups.values()].flatMap(({ fn, edges }) =>
    walkLoops(withoutPairs(edges), index).map((loop) => ({ fn, loop })),
  )
}

/** An edge that two pieces of one plane share lies inside the face. */
function withoutPairs(edges: readonly SubEdge[]): SubEdge[] {
  const directed = new Set(edges.map(({ from, to }) => `${from}>${to}`))
  return edges.filter(({ from, to }) => !directed.has(`${to}>${from}`))
}

function walkLoops(edges: readonly SubEdge[], { list }: RoofPointIndex): number[][] {
  const loops: number[][] = []
  for (const first of edges) {
    if (first.used) continue
    const loop: number[] = []
    let edge: SubEdge | undefined = first
    while (edge) {
      edge.used = true
      loop.push(edge.from)
      edge = edge.to === first.from ? undefined : sharpestLeft(edge, edges, list)
    }
    if (loop.length >= 3) loops.push(loop)
  }
  return loops
}

function sharpestLeft(
  incoming: SubEdge,
  edges: readonly SubEdge[],
  points: readonly PlanPoint[],
): SubEdge | undefined {
  const vector = ({ from, to }: SubEdge) => [
    points[to]![0] - points[from]![0],
    points[to]![1] - points[from]![1],
  ]
  const [ux, uy] = vector(incoming) as PlanPoint
  let best: SubEdge | undefined
  let bestAngle = Number.NEGATIVE_INFINITY
  for (const edge of edges) {
    if (edge.used || edge.from !== incoming.to) continue
    const [vx, vy] = vector(edge) as PlanPoint
    const angle = Math.atan2(ux * vy - uy * vx, ux * vx + uy * vy)
    if (angle <= bestAngle) continue
    best = edge
    bestAngle = angle
  }
  return best
}

/** The ids where faces really turn or meet; the others only split straight boundaries. */
export function roofCornerSet(faceLoops: readonly RoofFaceLoop[], { list }: RoofPointIndex): Set<number> {
  const neighbours = new Map<number, Set<number>>()
  const link = (a: number, b: number) => {
    const near = neighbours.get(a)
    if (near) near.add(b)
    else neighbours.set(a, new Set([b]))
  }
  for (const { loop } of faceLoops) {
    loop.forEach((id, k) => {
      const next = loop[(k + 1) % loop.length]!
      link(id, next)
      link(next, id)
    })
  }
  const corners = new Set<number>()
  for (const [id, near] of neighbours) {
    const [a, b] = [...near].map((other) => list[other]!)
    const p = list[id]!
    const isStraight =
      near.size === 2 && Math.abs((a![0] - p[0]) * (b![1] - p[1]) - (a![1] - p[1]) * (b![0] - p[0])) <= 1e-9
    if (!isStraight) corners.add(id)
  }
  return corners
}
