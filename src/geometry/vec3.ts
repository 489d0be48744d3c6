/**
 * Points, vectors and directions: plain records in metres, Z up.
 *
 * No function changes its arguments, so records can be shared freely between the mesh,
 * the undo history and the views.
 */
import { LARGEST_COORDINATE, NULL_LENGTH } from './tolerances'

export interface Vec3 {
  readonly x: number
  readonly y: number
  readonly z: number
}

/** A point in a plan, or in the coordinates of a plane. */
export interface Vec2 {
  readonly x: number
  readonly y: number
}

export const ZERO_VEC3: Vec3 = Object.freeze({ x: 0, y: 0, z: 0 })
export const AXIS_X: Vec3 = Object.freeze({ x: 1, y: 0, z: 0 })
export const AXIS_Y: Vec3 = Object.freeze({ x: 0, y: 1, z: 0 })
export const AXIS_Z: Vec3 = Object.freeze({ x: 0, y: 0, z: 1 })

export function vec3(x = 0, y = 0, z = 0): Vec3 {
  return { x, y, z }
}

/** False for NaN and infinities too: JSON, and so a saved project, cannot hold them. */
export function isCoordinate(value: unknown): value is number {
  return typeof value === 'number' && Math.abs(value) <= LARGEST_COORDINATE
}

export function addVec3(a: Vec3, b: Vec3): Vec3 {
  return { x: a.x + b.x, y: a.y + b.y, z: a.z + b.z }
}

export function subVec3(a: Vec3, b: Vec3): Vec3 {
  return { x: a.x - b.x, y: a.y - b.y, z: a.z - b.z }
}

export function scaleVec3(v: Vec3, s: number): Vec3 {
  return { x: v.x * s, y: v.y * s, z: v.z * s }
}

/** Never gives −0, which saved documents and strict comparisons would tell apart from 0. */
export function negateVec3(v: Vec3): Vec3 {
  return { x: 0 - v.x, y: 0 - v.y, z: 0 - v.z }
}

export function dotVec3(a: Vec3, b: Vec3): number {
  return a.x * b.x + a.y * b.y + a.z * b.z
}

export function crossVec3(a: Vec3, b: Vec3): Vec3 {
  return { x: a.y * b.z - a.z * b.y, y: a.z * b.x - a.x * b.z, z: a.x * b.y - a.y * b.x }
}

export function lengthSqVec3(v: Vec3): number {
  return v.x * v.x + v.y * v.y + v.z * v.z
}

export function lengthVec3(v: Vec3): number {
  return Math.sqrt(lengthSqVec3(v))
}

export function distanceSqVec3(a: Vec3, b: Vec3): number {
  const x = a.x - b.x
  const y = a.y - b.y
  const z = a.z - b.z
  return x * x + y * y + z * z
}

export function distanceVec3(a: Vec3, b: Vec3): number {
  return Math.sqrt(distanceSqVec3(a, b))
}

/** `t` is not clamped: values outside 0 to 1 go beyond the ends. */
export function lerpVec3(a: Vec3, b: Vec3, t: number): Vec3 {
  return { x: a.x + (b.x - a.x) * t, y: a.y + (b.y - a.y) * t, z: a.z + (b.z - a.z) * t }
}

export function midpointVec3(a: Vec3, b: Vec3): Vec3 {
  return lerpVec3(a, b, 0.5)
}

/** The zero vector when `v` is too short to have a direction. */
export function normalizeVec3(v: Vec3): Vec3 {
  const length = lengthVec3(v)
  if (length <= NULL_LENGTH) return { x: 0, y: 0, z: 0 }
  // adding 0 turns −0 into 0
  return { x: v.x / length + 0, y: v.y / length + 0, z: v.z / length + 0 }
}

/** `eps` is compared with the squared length. */
export function isZeroVec3(v: Vec3, eps = NULL_LENGTH): boolean {
  return lengthSqVec3(v) <= eps
}

/** A unit vector perpendicular to `n`; horizontal unless `n` itself is nearly vertical. */
export function perpendicularVec3(n: Vec3): Vec3 {
  const steep = Math.abs(n.z) >= 0.9
  const reference = !steep ? AXIS_Z : Math.abs(n.x) < Math.abs(n.y) ? AXIS_X : AXIS_Y
  return normalizeVec3(crossVec3(reference, n))
}

/** The mean of the points; the origin when there are none. */
export function averagePoints(points: readonly Vec3[]): Vec3 {
  let x = 0
  let y = 0
  let z = 0
  for (const p of points) {
    x += p.x
    y += p.y
    z += p.z
  }
  const count = Math.max(1, points.length)
  return { x: x / count, y: y / count, z: z / count }
}
