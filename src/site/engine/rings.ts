/**
 * Rings: closed outlines of the plan, the last point joined to the first. The terrain wants them counter-clockwise,
 * with positive area.
 */
import {
  distanceXy,
  dotXy,
  type PlanPoint,
  type Point,
  pointsBoundsXy,
  samePointXy,
  turnXy,
} from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { isInsideRing, ringSides, signedAreaXy } from '../../geometry/polygon'
import { rightNormal, segmentIntersection } from './heightGrid'

export { pointsBoundsXy as ringBounds } from '../../geometry/plan/planVectors'
export { isInsideRing as insideRing, signedAreaXy as ringSignedArea } from '../../geometry/polygon'
export { offsetCorners as offsetRing }

export type Ring = readonly Point[]

/** Points that were drawn closer together than this are one. */
const SAME_CORNER = 0.01

/** Points of two shapes this close stand for one. */
const SAME_POINT = 1e-7

/** A corner this close to the line between its neighbours is none. */
const STRAIGHT = 1e-4

/** How far a sharp corner moves at most, in multiples of the distance by which its sides move. */
const LONGEST_MITER = 4

/** Counter-clockwise, without repeated or straight corners. Fewer than three points may be left. */
export function cleanRing(points: Ring): PlanPoint[] {
  const ring: PlanPoint[] = []
  const isApart = (a: Point, b: Point | undefined) => !b || distanceXy(a, b) > SAME_CORNER
  for (const [x, y] of points) {
    if (Number.isFinite(x) && Number.isFinite(y) && isApart([x, y], ring.at(-1))) ring.push([x, y])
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
  return signedAreaXy(ring) < 0 ? ring.reverse() : ring
}

/** Counter-clockwise from the lowest of the leftmost points, without points in the middle of a side. */
export function convexHull<P extends Point>(points: readonly P[]): P[] {
  const sorted = points.toSorted((a, b) => a[0] - b[0] || a[1] - b[1])
  if (sorted.length < 3) return sorted
  const chain = (ordered: readonly P[]) => {
    const hull: P[] = []
    for (const point of ordered) {
      while (hull.length > 1 && turnXy(hull.at(-2)!, hull.at(-1)!, point) <= 0) hull.pop()
      hull.push(point)
    }
    return hull.slice(0, -1)
  }
  return [...chain(sorted), ...chain(sorted.toReversed())]
}

export function coincide(a: Point, b: Point): boolean {
  return samePointXy(a, b, SAME_POINT)
}

/** Whether two bounds meet; touching counts. */
export function boundsMeet(a: Readonly<PlanRect>, b: Readonly<PlanRect>): boolean {
  return a[2] >= b[0] && b[2] >= a[0] && a[3] >= b[1] && b[3] >= a[1]
}

export function boundsHold(bounds: Readonly<PlanRect>, x: number, y: number): boolean {
  return x >= bounds[0] && x <= bounds[2] && y >= bounds[1] && y <= bounds[3]
}

/** Where a–b meets sides of the rings, from 0 at `a` to 1 at `b`; a corner counts twice. */
export function segmentRingCrossings(a: Point, b: Point, rings: readonly Ring[]): number[] {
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
  if (!boundsMeet(pointsBoundsXy(a), pointsBoundsXy(b))) return false
  if (isInsideRing(...b[0]!, a) || isInsideRing(...a[0]!, b)) return true
  // thousands of places for a house are tried: plain loops take half the time
  for (let i = 0; i < a.length; i++) {
    const [from, to] = [a[i]!, a[(i + 1) % a.length]!]
    for (let k = 0; k < b.length; k++) {
      if (segmentIntersection(from, to, b[k]!, b[(k + 1) % b.length]!)) return true
    }
  }
  return false
}

/**
 * How a corner moves when both its sides move outward by 1. At corners sharper than about 29 degrees it stays
 * short of the sides.
 */
export function cornerMiter(ring: Ring, k: number): PlanPoint {
  const [before, after] = neighbours(ring, k)
  return miterOf(rightNormal(before, ring[k]!), rightNormal(ring[k]!, after))
}

/** The same from the outward normals of the two sides. */
export function miterOf(m: Point, n: Point): PlanPoint {
  const scale = 1 / Math.max(1 + dotXy(m, n), 1e-6)
  const x = (m[0] + n[0]) * scale
  const y = (m[1] + n[1]) * scale
  const shortening = Math.min(1, LONGEST_MITER / (Math.hypot(x, y) || 1))
  return [x * shortening, y * shortening]
}

/** Moves each corner with its sides: outward for a counter-clockwise ring and positive distances; the result may cross itself. */
export function offsetCorners(ring: Ring, distance: number | readonly number[]): PlanPoint[] {
  return ring.map(([x, y], k) => {
    const miter = cornerMiter(ring, k)
    const d = typeof distance === 'number' ? distance : distance[k]!
    return [x + miter[0] * d, y + miter[1] * d]
  })
}

function neighbours(ring: Ring, k: number): [before: Point, after: Point] {
  return [ring[(k + ring.length - 1) % ring.length]!, ring[(k + 1) % ring.length]!]
}

function distanceToLine(point: Point, a: Point, b: Point): number {
  return Math.abs(turnXy(a, b, point)) / (distanceXy(a, b) || 1)
}
