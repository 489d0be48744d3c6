/**
 * Planes and the two-dimensional coordinates inside them.
 *
 * A plane and its reverse hold the same points. Whatever looks faces up by plane compares
 * canonical forms, so that the side from which a face was drawn does not matter.
 */
import { NORMAL_AGREEMENT, ORIENTATION_EPSILON, PLANE_TOLERANCE } from './tolerances'
import {
  addVec3,
  crossVec3,
  dotVec3,
  negateVec3,
  normalizeVec3,
  perpendicularVec3,
  scaleVec3,
  subVec3,
  type Vec2,
  type Vec3,
} from './vec3'

/** Every point p of the plane has n·p = d; `n` is a unit vector. */
export interface Plane {
  readonly n: Vec3
  readonly d: number
}

/** Two unit vectors that span a plane, perpendicular to each other. */
export interface PlaneBasis {
  readonly u: Vec3
  readonly v: Vec3
}

export function planeFromPointNormal(p: Vec3, normal: Vec3): Plane {
  const n = normalizeVec3(normal)
  return { n, d: dotVec3(n, p) }
}

export function signedPlaneDistance(p: Vec3, plane: Plane): number {
  return dotVec3(plane.n, p) - plane.d
}

export function isPointOnPlane(p: Vec3, plane: Plane, tol = PLANE_TOLERANCE): boolean {
  return Math.abs(signedPlaneDistance(p, plane)) <= tol
}

export function projectOntoPlane(p: Vec3, plane: Plane): Vec3 {
  return subVec3(p, scaleVec3(plane.n, signedPlaneDistance(p, plane)))
}

/** The plane turned so that its normal points up, else towards +Y, else towards +X. */
export function canonicalPlane(plane: Plane): Plane {
  const { n, d } = plane
  const leading = Math.abs(n.z) > ORIENTATION_EPSILON ? n.z : Math.abs(n.y) > ORIENTATION_EPSILON ? n.y : n.x
  return leading < 0 ? { n: negateVec3(n), d: 0 - d } : plane
}

export function isSamePlane(
  a: Plane,
  b: Plane,
  tol = PLANE_TOLERANCE,
  normalTol = NORMAL_AGREEMENT,
): boolean {
  const p = canonicalPlane(a)
  const q = canonicalPlane(b)
  return 1 - dotVec3(p.n, q.n) <= normalTol && Math.abs(p.d - q.d) <= tol
}

/** For an upward normal this is (X, Y): plan coordinates are then world x and y. */
export function planeBasis(n: Vec3): PlaneBasis {
  const u = perpendicularVec3(n)
  return { u, v: normalizeVec3(crossVec3(n, u)) }
}

export function toPlaneCoords(p: Vec3, origin: Vec3, u: Vec3, v: Vec3): Vec2 {
  const offset = subVec3(p, origin)
  return { x: dotVec3(offset, u), y: dotVec3(offset, v) }
}

export function fromPlaneCoords(q: Vec2, origin: Vec3, u: Vec3, v: Vec3): Vec3 {
  return addVec3(origin, addVec3(scaleVec3(u, q.x), scaleVec3(v, q.y)))
}
