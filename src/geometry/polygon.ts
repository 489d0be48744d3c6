/**
 * Measures of closed polygons. The last point is joined to the first; it is not repeated.
 */
import { DEGENERATE_LENGTH_SQ } from './tolerances'
import { normalizeVec3, type Vec2, type Vec3 } from './vec3'

/**
 * Unit normal by the right-hand rule: a loop that runs counter-clockwise seen from above faces up.
 * A loop that is not flat gets its best fit, one without area the zero vector.
 */
export function polygonNormal(points: readonly Vec3[]): Vec3 {
  let x = 0
  let y = 0
  let z = 0
  let s = points[points.length - 1]
  for (const r of points) {
    if (s) {
      x += (s.y - r.y) * (s.z + r.z)
      y += (s.z - r.z) * (s.x + r.x)
      z += (s.x - r.x) * (s.y + r.y)
    }
    s = r
  }
  return normalizeVec3({ x, y, z })
}

/** Positive when the polygon runs counter-clockwise. */
export function signedArea2d(points: readonly Vec2[]): number {
  let sum = 0
  let a = points[points.length - 1]
  for (const b of points) {
    if (a) sum += a.x * b.y - b.x * a.y
    a = b
  }
  return sum / 2
}

/**
 * Even-odd rule. Left and bottom edges of a rectangle count as inside, right and top ones as
 * outside, so that a point on the edge between two rooms belongs to one of them only.
 */
export function pointInPolygon2d(p: Vec2, polygon: readonly Vec2[]): boolean {
  let inside = false
  let a = polygon[polygon.length - 1]
  for (const b of polygon) {
    if (a && b.y > p.y !== a.y > p.y && p.x < ((a.x - b.x) * (p.y - b.y)) / (a.y - b.y) + b.x) {
      inside = !inside
    }
    a = b
  }
  return inside
}

/** Distance to the outline, from inside as from outside; infinity for an empty polygon. */
export function distanceToPolygon2d(p: Vec2, polygon: readonly Vec2[]): number {
  let nearestSq = Number.POSITIVE_INFINITY
  let a = polygon[polygon.length - 1]
  for (const b of polygon) {
    if (a) nearestSq = Math.min(nearestSq, distanceSqToSegment2d(p, a, b))
    a = b
  }
  return Math.sqrt(nearestSq)
}

function distanceSqToSegment2d(p: Vec2, a: Vec2, b: Vec2): number {
  const dx = b.x - a.x
  const dy = b.y - a.y
  const lengthSq = dx * dx + dy * dy
  const along = (p.x - a.x) * dx + (p.y - a.y) * dy
  const t = lengthSq < DEGENERATE_LENGTH_SQ ? 0 : Math.min(1, Math.max(0, along / lengthSq))
  const x = p.x - a.x - dx * t
  const y = p.y - a.y - dy * t
  return x * x + y * y
}
