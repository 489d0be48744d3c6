/** Joins the pieces of a partition that lie on one plane into the outlines of roof faces. */

import { entryOf } from '../../../shared/remember'
import { type DirectedEdge, joinEdges } from '../../geometry/plan/joinEdges'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { ringSides } from '../../geometry/polygon'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../geometry/tolerances'
import type { RoofPiece2d } from './partition'
import { type LinearHeight, roofPointsOnSegment as pointsOnSegment, roofHeightFnKey } from './planMath'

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
    entryOf(this.map, key, () => []).push(id)
    return id
  }

  private isAt(id: number, [x, y]: PlanPoint): boolean {
    const [px, py] = this.list[id]!
    return Math.abs(px - x) <= PLAN_EPSILON && Math.abs(py - y) <= PLAN_EPSILON
  }
}

function cellKey(column: number, row: number): string {
  return `${column + 0},${row + 0}`
}

export interface RoofFaceLoop {
  fn: LinearHeight
  loop: number[] // ids of the point index
}

export function roofFaceLoops(pieces: readonly RoofPiece2d[], index: RoofPointIndex): RoofFaceLoop[] {
  const rings = pieces.map(({ poly }) => poly.map((point) => index.id(point)))
  const everyId = [...index.list.keys()]
  const groups = new Map<string, { fn: LinearHeight; edges: DirectedEdge<number>[] }>()
  pieces.forEach(({ fn }, i) => {
    const key = roofHeightFnKey(fn)
    const group = entryOf(groups, key, () => ({ fn, edges: [] }))
    for (const [from, to] of ringSides(rings[i]!)) {
      if (from === to) continue
      const stops = pointsOnSegment(index.list[from]!, index.list[to]!, everyId, index)
      const path = [from, ...stops, to]
      for (let s = 0; s + 1 < path.length; s++) {
        const [start, end] = [path[s]!, path[s + 1]!]
        group.edges.push({ a: index.list[start]!, b: index.list[end]!, from: start, to: end })
      }
    }
  })
  return [...groups.values()].flatMap(({ fn, edges }) =>
    joinEdges(edges)
      .map((outline) => ({ fn, loop: outline.map(({ from }) => from) }))
      .filter(({ loop }) => loop.length >= 3),
  )
}

/** The ids where faces really turn or meet; the others only split straight boundaries. */
export function roofCornerSet(faceLoops: readonly RoofFaceLoop[], { list }: RoofPointIndex): Set<number> {
  const neighbours = new Map<number, Set<number>>()
  const link = (a: number, b: number) => entryOf(neighbours, a, () => new Set()).add(b)
  for (const [id, next] of faceLoops.flatMap(({ loop }) => ringSides(loop))) {
    link(id, next)
    link(next, id)
  }
  const corners = new Set<number>()
  for (const [id, near] of neighbours) {
    const [a, b] = [...near].map((other) => list[other]!)
    const p = list[id]!
    const isStraight =
      near.size === 2 &&
      Math.abs((a![0] - p[0]) * (b![1] - p[1]) - (a![1] - p[1]) * (b![0] - p[0])) <= ROUNDING_SLACK
    if (!isStraight) corners.add(id)
  }
  return corners
}
