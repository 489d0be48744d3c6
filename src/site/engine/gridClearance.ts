/**
 * Keeps rims half a millimetre off the lines, diagonals and nodes of the grid. A rim that touched one would
 * leave the triangles around it open or without area.
 */
import { clampValue, round4 } from '../../geometry/plan/planGrid'
import type { Vec2 } from '../../geometry/vec3'
import { type GridSpec, rightNormal } from './heightGrid'
import { ringBounds } from './rings'

const GRID_CLEARANCE = 5e-4
const GRID_NUDGE = 0.0021

const POINT_NUDGES = 8
const RING_PASSES = 16

export function nearGridLine(g: GridSpec, x: number, y: number): boolean {
  const u = (x - g.x0) / g.dx
  const v = (y - g.y0) / g.dy
  const toWhole = (w: number) => Math.abs(w - Math.round(w))
  // both diagonals of every cell, since other heights choose the other one
  const acrossDiagonal = Math.min(g.dx, g.dy) * 0.7
  return (
    toWhole(u) * g.dx < GRID_CLEARANCE ||
    toWhole(v) * g.dy < GRID_CLEARANCE ||
    toWhole(u - v) * acrossDiagonal < GRID_CLEARANCE ||
    toWhole(u + v) * acrossDiagonal < GRID_CLEARANCE
  )
}

/** The point rounded to 0.1 mm and off the grid's lines; the same point always moves the same way. */
export function nudgeOffGrid(g: GridSpec, point: Vec2): Vec2 {
  let moved = rounded(point)
  for (let k = 0; k < POINT_NUDGES && nearGridLine(g, moved.x, moved.y); k++) moved = nudged(moved, k)
  return moved
}

export function passesNearNode(g: GridSpec, a: Vec2, b: Vec2): boolean {
  const dx = b.x - a.x
  const dy = b.y - a.y
  const lengthSq = dx * dx + dy * dy || 1
  const firstColumn = Math.floor((Math.min(a.x, b.x) - g.x0) / g.dx)
  const lastColumn = Math.ceil((Math.max(a.x, b.x) - g.x0) / g.dx)
  const firstRow = Math.floor((Math.min(a.y, b.y) - g.y0) / g.dy)
  const lastRow = Math.ceil((Math.max(a.y, b.y) - g.y0) / g.dy)
  for (let j = firstRow; j <= lastRow; j++) {
    for (let i = firstColumn; i <= lastColumn; i++) {
      const x = g.x0 + i * g.dx
      const y = g.y0 + j * g.dy
      const t = clampValue(((x - a.x) * dx + (y - a.y) * dy) / lengthSq, 0, 1)
      if (Math.hypot(a.x + t * dx - x, a.y + t * dy - y) < GRID_CLEARANCE) return true
    }
  }
  return false
}

/** The ring rounded to 0.1 mm, its corners off the grid's lines and its sides off the nodes. */
export function clearRingOfGrid(g: GridSpec, ring: readonly Vec2[]): Vec2[] {
  const cleared = ring.map(rounded)
  let moved = true
  for (let pass = 0; pass < RING_PASSES && moved; pass++) {
    moved = false
    cleared.forEach((point, k) => {
      if (!nearGridLine(g, point.x, point.y)) return
      cleared[k] = nudged(point, k)
      moved = true
    })
    for (let k = 0; k < cleared.length; k++) {
      const next = (k + 1) % cleared.length
      const a = cleared[k]!
      const b = cleared[next]!
      if (!passesNearNode(g, a, b)) continue
      const out = rightNormal(a, b)
      const shifted = ({ x, y }: Vec2) => rounded({ x: x + out.x * GRID_NUDGE, y: y + out.y * GRID_NUDGE })
      cleared[k] = shifted(a)
      cleared[next] = shifted(b)
      moved = true
    }
  }
  return cleared
}

/** Whether the ring stays more than a cell away from the outermost nodes. */
export function insideGridMargin(g: GridSpec, ring: readonly Vec2[]): boolean {
  const [minX, minY, maxX, maxY] = ringBounds(ring)
  return (
    minX > g.x0 + g.dx &&
    minY > g.y0 + g.dy &&
    maxX < g.x0 + (g.nx - 2) * g.dx &&
    maxY < g.y0 + (g.ny - 2) * g.dy
  )
}

function rounded({ x, y }: Vec2): Vec2 {
  return { x: round4(x), y: round4(y) }
}

/** The shares of the step differ so that points that stood in line don't stay in line. */
function nudged({ x, y }: Vec2, k: number): Vec2 {
  return rounded({ x: x + GRID_NUDGE * (1 + (k % 3) * 0.17), y: y + GRID_NUDGE * 0.61 })
}
