/** Where a ray from the camera meets planes and lines. Rays may be in any coordinates. */
import { type Plane, signedPlaneDistance } from '../../geometry/plane'
import {
  AXIS_Z,
  addVec3,
  dotVec3,
  lengthSqVec3,
  lerpVec3,
  negateVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../geometry/vec3'

interface RayLike {
  origin: Vec3
  direction: Vec3
}

const GROUND: Plane = { n: AXIS_Z, d: 0 }

/** Null when the plane lies behind the ray or parallel to it. The direction need not have unit length. */
export function rayPlanePoint({ origin, direction }: RayLike, plane: Plane): Vec3 | null {
  const t = -signedPlaneDistance(origin, plane) / dotVec3(plane.n, direction)
  return Number.isFinite(t) && t >= 0 ? addVec3(origin, scaleVec3(direction, t)) : null
}

/** The same for a line that runs both ways. */
export const linePlanePoint = (origin: Vec3, direction: Vec3, plane: Plane) =>
  rayPlanePoint({ origin, direction }, plane) ??
  rayPlanePoint({ origin, direction: negateVec3(direction) }, plane)

export function rayGroundPoint(ray: RayLike): Vec3 | null {
  const point = rayPlanePoint(ray, GROUND)
  return point && { ...point, z: 0 }
}

/** The point of an infinite line nearest to a ray with a unit direction; `point` itself when they are parallel. */
export function closestPointOnLineToRay(point: Vec3, direction: Vec3, ray: RayLike): Vec3 {
  const line = normalizeVec3(direction)
  const between = subVec3(point, ray.origin)
  const slant = dotVec3(line, ray.direction)
  const denominator = 1 - slant * slant
  if (Math.abs(denominator) < 1e-9) return point
  const t = (slant * dotVec3(ray.direction, between) - dotVec3(line, between)) / denominator
  return addVec3(point, scaleVec3(line, t))
}

/** The point of an edge nearest to a ray with a unit direction. */
export function closestPointOnEdgeToRay(
  { a, b }: { a: Vec3; b: Vec3 },
  { origin, direction }: RayLike,
): Vec3 {
  const edge = subVec3(b, a)
  const from = subVec3(a, origin)
  const slant = dotVec3(edge, direction)
  const t = (slant * dotVec3(from, direction) - dotVec3(edge, from)) / (lengthSqVec3(edge) - slant * slant)
  return lerpVec3(a, b, Math.min(1, Math.max(0, t || 0)))
}
