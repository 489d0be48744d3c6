/**
 * Rings: closed outlines of the plan, `{ x, y }` points in order, the last joined to the first. The terrain
 * wants them counter-clockwise, with positive area.
 */
import type { PlanRect } from '../../geometry/plan/rects'
import { pointInPolygon2d, ringSides, signedArea2d, turn2d } from '../../geometry/polygon'
import type { Vec2 } from '../../geometry/vec3'
import { rightNormal, segmentIntersection } from './heightGrid'

export {
  pointInPolygon2d as insideRing,
  ringSides,
  signedArea2d as ringSignedArea,
  turn2d,
} from '../../geometry/polygon'
export { offsetCorners as offsetRing }

type Ring = readonly Vec2[]

/** Points that were drawn closer together than this are one. */
const SAME_CORNER = 0.01

/** A corner this close to the line between its neighbours is none. */
const STRAIGHT = 1e-4

/** How far a sharp corner moves at most, in multiples of the distance by which its sides move. */
const LONGEST_MITER = 4

/** Counter-clockwise, without repeated or straight corners. Fewer than three points may be left. */
export function cleanRing(points: Ring): Vec2[] {
  const ring: Vec2[] = []
  const isApart = (a: Vec2, b: Vec2 | undefined) => !b || distance2d(a, b) > SAME_CORNER
  for (const { x, y } of points) {
    if (Number.isFinite(x) && Number.isFinite(y) && isApart({ x, y }, ring.at(-1))) ring.push({ x, y })
  }
  while (ring.length > 2 && !isApart(ring[0]!, ring.at(-1))) ring.pop()
  while (ring.length > 3) {
    const straight = ring.findIndex((point, k) => {
      const [before, after] = neighbours(ring, k)
      return distanceToLine(point, before, after) < STRAIGHT
    })
    if (straight < 0) break
    ring.splice(straight, 1)
  }
  return signedArea2d(ring) < 0 ? ring.reverse() : ring
}

/** Counter-clockwise from the lowest of the leftmost points, without points in the middle of a side. */
export function convexHull(points: Ring): Vec2[] {
  const sorted = [...points].sort((a, b) => a.x - b.x || a.y - b.y)
  if (sorted.length < 3) return sorted
  const chain = (ordered: Ring) => {
    const hull: Vec2[] = []
    for (const point of ordered) {
      while (hull.length > 1 && turn2d(hull.at(-2)!, hull.at(-1)!, point) <= 0) hull.pop()
      hull.push(point)
    }
    return hull.slice(0, -1)
  }
  return [...chain(sorted), ...chain(sorted.toReversed())]
}

export function distance2d(a: Vec2, b: Vec2): number {
  return Math.hypot(b.x - a.x, b.y - a.y)
}

export function ringBounds(ring: Ring): PlanRect {
  const bounds: PlanRect = [Infinity, Infinity, -Infinity, -Infinity]
  for (const { x, y } of ring) {
    bounds[0] = Math.min(bounds[0], x)
    bounds[1] = Math.min(bounds[1], y)
    bounds[2] = Math.max(bounds[2], x)
    bounds[3] = Math.max(bounds[3], y)
  }
  return bounds
}

/** Whether two bounds meet; touching counts. */
export function boundsMeet(a: Readonly<PlanRect>, b: Readonly<PlanRect>): boolean {
  return a[2] >= b[0] && b[2] >= a[0] && a[3] >= b[1] && b[3] >= a[1]
}

export function boundsHold(bounds: Readonly<PlanRect>, { x, y }: Vec2): boolean {
  return x >= bounds[0] && x <= bounds[2] && y >= bounds[1] && y <= bounds[3]
}

/** Where a–b meets sides of the rings, from 0 at `a` to 1 at `b`; a corner counts twice. */
export function segmentRingCrossings(a: Vec2, b: Vec2, rings: readonly Ring[]): number[] {
  const found: number[] = []
  for (const ring of rings) {
    for (let k = 0; k < ring.length; k++) {
      const meeting = segmentIntersection(a, b, ring[k]!, ring[(k + 1) % ring.length]!)
      if (meeting) found.push(meeting.t)
    }
  }
  return found.sort((s, t) => s - t)
}

/** A corner that touches another side counts as crossing it. */
export function ringSelfCrosses(ring: Ring): boolean {
  const sides = ringSides(ring)
  return sides.some(([a, b], k) =>
    sides.some(([c, d], m) => {
      const apart = m > k + 1 && !(k === 0 && m === sides.length - 1)
      return apart && segmentIntersection(a, b, c, d) !== null
    }),
  )
}

/** Whether the areas or outlines of two rings meet. */
export function ringsOverlap(a: Ring, b: Ring): boolean {
  if (!boundsMeet(ringBounds(a), ringBounds(b))) return false
  // thousands of places for a house are tried: plain loops take half the time
  for (let i = 0; i < a.length; i++) {
    const [from, to] = [a[i]!, a[(i + 1) % a.length]!]
    for (let k = 0; k < b.length; k++) {
      if (segmentIntersection(from, to, b[k]!, b[(k + 1) % b.length]!)) return true
    }
  }
  return pointInPolygon2d(a[0]!, b) || pointInPolygon2d(b[0]!, a)
}

/**
 * How a corner moves when both its sides move outward by 1. At corners sharper than about 29 degrees it stays
 * short of the sides.
 */
export function cornerMiter(ring: Ring, k: number): Vec2 {
  const [before, after] = neighbours(ring, k)
  return miterOf(rightNormal(before, ring[k]!), rightNormal(ring[k]!, after))
}

/** The same from the outward normals of the two sides. */
export function miterOf(m: Vec2, n: Vec2): Vec2 {
  const scale = 1 / Math.max(1 + m.x * n.x + m.y * n.y, 1e-6)
  const x = (m.x + n.x) * scale
  const y = (m.y + n.y) * scale
  const shortening = Math.min(1, LONGEST_MITER / (Math.hypot(x, y) || 1))
  return { x: x * shortening, y: y * shortening }
}

/** Moves each corner with its sides: outward for a counter-clockwise ring and positive distances; the result may cross itself. */
export function offsetCorners(ring: Ring, distance: number | readonly number[]): Vec2[] {
  return ring.map(({ x, y }, k) => {
    const miter = cornerMiter(ring, k)
    const d = typeof distance === 'number' ? distance : distance[k]!
    return { x: x + miter.x * d, y: y + miter.y * d }
  })
}

function neighbours(ring: Ring, k: number): [before: Vec2, after: Vec2] {
  return [ring[(k + ring.length - 1) % ring.length]!, ring[(k + 1) % ring.length]!]
}

function distanceToLine(point: Vec2, a: Vec2, b: Vec2): number {
  return Math.abs(turn2d(a, b, point)) / (distance2d(a, b) || 1)
}
