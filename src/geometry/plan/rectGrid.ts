/**
 * The owner grid: a plan cut along every edge of its rectangles, each cell belonging to one of them.
 * Outlines, partitions and façades are read off this grid, so they always agree with one another.
 */

import { findCoord, uniqueSorted } from './intervals'
import { dropCollinear } from './planPolygons'
import type { PlanPoint } from './planVectors'
import type { PlanRect } from './rects'

export interface RectGrid {
  xs: number[] // ascending; cell i lies between xs[i] and xs[i + 1]
  ys: number[]
  nx: number // cells, not coordinates
  ny: number
  owner: Int32Array // index of the rectangle that owns cell (i, j), at i + j * nx; -1 for none
}

/** Where rectangles overlap, the earliest one owns the cells. */
export function buildRectGrid(rects: readonly Readonly<PlanRect>[]): RectGrid {
  const xs = uniqueSorted([...rects.map((r) => r[0]), ...rects.map((r) => r[2])])
  const ys = uniqueSorted([...rects.map((r) => r[1]), ...rects.map((r) => r[3])])
  const nx = Math.max(0, xs.length - 1)
  const ny = Math.max(0, ys.length - 1)
  const owner = new Int32Array(nx * ny).fill(-1)
  rects.forEach((r, index) => {
    const i0 = findCoord(xs, r[0])
    const i1 = findCoord(xs, r[2])
    const j0 = findCoord(ys, r[1])
    const j1 = findCoord(ys, r[3])
    for (let j = j0; j < j1; j++) {
      for (let k = i0 + j * nx; k < i1 + j * nx; k++) if (owner[k] === -1) owner[k] = index
    }
  })
  return { xs, ys, nx, ny, owner }
}

/** -1 for a free cell and for one outside the grid. */
export function gridOwner(grid: RectGrid, i: number, j: number): number {
  return i < 0 || j < 0 || i >= grid.nx || j >= grid.ny ? -1 : grid.owner[i + j * grid.nx]!
}

/**
 * Outlines of the owned cells, which lie to the left of every edge: outer loops run
 * counter-clockwise, holes clockwise. Regions that touch at a corner only stay two loops. The first
 * loop starts at the lowest, then leftmost edge.
 */
export function traceGridOutlines(grid: RectGrid): PlanPoint[][] {
  const edges = boundaryEdges(grid)
  const used = new Uint8Array(edges.from.length)
  const loops: PlanPoint[][] = []
  for (let first = 0; first < edges.from.length; first++) {
    if (used[first]) continue
    const nodes: number[] = []
    let edge = first
    do {
      used[edge] = 1
      nodes.push(edges.from[edge]!)
      edge = nextEdge(edges, used, edge, first)
    } while (edge !== first && edge !== -1)
    const columns = grid.nx + 1
    const loop = dropCollinear(
      nodes.map((n): PlanPoint => [grid.xs[n % columns]!, grid.ys[Math.floor(n / columns)]!]),
    )
    if (loop.length >= 4) loops.push(loop)
  }
  return loops
}

/** Directed edges between grid nodes, numbered `i + j * (nx + 1)`. */
interface BoundaryEdges {
  from: number[]
  to: number[]
  turn: number[] // direction in quarter turns: 0 east, 1 north, 2 west, 3 south
  leaving: Int32Array // two slots a node, -1 when free: more than two edges never leave one
}

function boundaryEdges(grid: RectGrid): BoundaryEdges {
  const { nx, ny } = grid
  const columns = nx + 1
  const edges: BoundaryEdges = {
    from: [],
    to: [],
    turn: [],
    leaving: new Int32Array(columns * (ny + 1) * 2).fill(-1),
  }
  const add = (from: number, to: number, turn: number) => {
    const slot = edges.leaving[from * 2] === -1 ? from * 2 : from * 2 + 1
    edges.leaving[slot] = edges.from.length
    edges.from.push(from)
    edges.to.push(to)
    edges.turn.push(turn)
  }
  if (nx === 0 || ny === 0) return edges
  for (let j = 0; j <= ny; j++) {
    for (let i = 0; i < nx; i++) {
      const above = gridOwner(grid, i, j) !== -1
      if (above === (gridOwner(grid, i, j - 1) !== -1)) continue
      const west = i + j * columns
      if (above) add(west, west + 1, 0)
      else add(west + 1, west, 2)
    }
  }
  for (let i = 0; i <= nx; i++) {
    for (let j = 0; j < ny; j++) {
      const left = gridOwner(grid, i - 1, j) !== -1
      if (left === (gridOwner(grid, i, j) !== -1)) continue
      const south = i + j * columns
      if (left) add(south, south + columns, 1)
      else add(south + columns, south, 3)
    }
  }
  return edges
}

/** The sharpest left turn at the end of the edge, or -1. */
function nextEdge(edges: BoundaryEdges, used: Uint8Array, edge: number, first: number): number {
  let best = -1
  let bestRank = -1
  for (let slot = 0; slot < 2; slot++) {
    const candidate = edges.leaving[edges.to[edge]! * 2 + slot]!
    if (candidate === -1 || (used[candidate] && candidate !== first)) continue
    const turn = (edges.turn[candidate]! - edges.turn[edge]! + 4) % 4
    const rank = turn === 1 ? 2 : turn === 0 ? 1 : 0
    if (rank > bestRank) {
      best = candidate
      bestRank = rank
    }
  }
  return best
}
