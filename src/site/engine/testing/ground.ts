/** Grounds to dig in, and what must hold of them afterwards. */
import { pointsBoundsXy } from '../../../geometry/plan/planVectors'
import { polygonNormal, ringSides, signedArea2d } from '../../../geometry/polygon'
import { dotVec3, type Vec3 } from '../../../geometry/vec3'
import { excavationFaces } from '../faces'
import { type GridSpec, HeightGrid } from '../heightGrid'
import { heightWithExcavations } from '../heights'
import { retriangulateRelief } from '../relief'
import type { ExcavationShape } from '../shape'

const WELD = 1e5
const SAMPLES = 70 // across each side of the bounds

export interface Ground {
  rise: number // of the whole slope, towards `direction`
  direction?: number // radians
  hills?: number // metres
}

/** A square around the origin, with heights in whole centimetres as terrains have them. */
export function groundOf({ rise, direction = 0, hills = 0 }: Ground, size = 52, step = 2): HeightGrid {
  const nx = Math.round(size / step) + 1
  const spec: GridSpec = { x0: -size / 2, y0: -size / 2, dx: step, dy: step, nx, ny: nx }
  const heights = Array.from({ length: nx * nx }, (_, n) => {
    const x = spec.x0 + (n % nx) * step
    const y = spec.y0 + Math.floor(n / nx) * step
    const slope = rise * (x * Math.cos(direction) + y * Math.sin(direction))
    const hill = hills * (Math.sin(x / 7 + direction) + Math.cos(y / 5 - x / 11))
    return Math.round((slope + hill) * 100) / 100
  })
  return new HeightGrid(spec, (i, j) => heights[j * nx + i]!)
}

/**
 * How much of the relief a shape takes away, and the edges around it where the ground has a gap, an overlap, or a
 * face that looks the wrong way: every edge must be run through as often one way as the other.
 */
export function checkGround(grid: HeightGrid, shape: ExcavationShape) {
  const { x0, y0, dx, dy, nx } = grid.g
  const cells = grid.cellsUnder(pointsBoundsXy(shape.top), 1)
  const relief = retriangulateRelief(grid, [shape], new Set(cells.map(({ i, j }) => j * (nx - 1) + i)))
  const balance = new Map<string, { sum: number; from: Vec3; to: Vec3 }>()
  const key = ({ x, y, z }: Vec3) => [x, y, z].map((value) => Math.round(value * WELD)).join()
  const count = (loop: readonly Vec3[]) => {
    const keys = loop.map(key)
    ringSides(loop).forEach(([from, to], k) => {
      const a = keys[k]!
      const b = keys[(k + 1) % keys.length]!
      if (a === b) return
      const name = a < b ? `${a} – ${b}` : `${b} – ${a}`
      const edge = balance.get(name) ?? { sum: 0, from, to }
      edge.sum += a < b ? 1 : -1
      balance.set(name, edge)
    })
  }
  const loops = relief.flatMap(({ outer, holes }) => [outer, ...holes])
  loops.forEach(count)
  for (const { pts, up } of excavationFaces(grid, shape)) {
    count(dotVec3(polygonNormal(pts), up) < 0 ? pts.toReversed() : pts)
  }
  const [first, last] = [cells[0]!, cells.at(-1)!]
  const onBorder = ({ from, to }: { from: Vec3; to: Vec3 }) =>
    [first.i, last.i + 1].some((i) => from.x === x0 + i * dx && to.x === from.x) ||
    [first.j, last.j + 1].some((j) => from.y === y0 + j * dy && to.y === from.y)
  return {
    dugArea: cells.length * dx * dy - loops.reduce((sum, loop) => sum + signedArea2d(loop), 0),
    open: [...balance].filter(([, edge]) => edge.sum !== 0 && !onBorder(edge)).map(([name]) => name),
  }
}

/** What is dug and filled, from the heights at many points. */
export function sampledEarthworks(grid: HeightGrid, shape: ExcavationShape) {
  const [x0, y0, x1, y1] = pointsBoundsXy(shape.top)
  const dx = (x1 - x0) / SAMPLES
  const dy = (y1 - y0) / SAMPLES
  const total = { cut: 0, fill: 0 }
  for (let x = x0 + dx / 2; x < x1; x += dx) {
    for (let y = y0 + dy / 2; y < y1; y += dy) {
      const natural = grid.height(x, y)!
      const rise = heightWithExcavations([{ shape }], natural, x, y, grid) - natural
      total[rise < 0 ? 'cut' : 'fill'] += Math.abs(rise) * dx * dy
    }
  }
  return total
}
