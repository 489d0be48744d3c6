/** When two runs come too close. */
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../../geometry/tolerances'
import { type Vec3, vec3 } from '../../../geometry/vec3'

/** Between the surfaces of two runs. */
const CLASH_CLEARANCE = 0.004
/** Difference in height of runs that overlap seen from above. */
const CLASH_LEVEL_GAP = 0.02
/** Between the surfaces of runs that cross at a slant, which nobody can bend around each other. */
const CLASH_CROSSING_GAP = 0.05

const NO_LENGTH_SQ = 1e-12

/** The difference in height at which one run passes another. */
export function passingOffset(ra: number, rb: number): number {
  return Math.max(CLASH_LEVEL_GAP, ra + rb + CLASH_CLEARANCE)
}

/** What a run at a slant to another needs, from axis to axis. */
export function slantedOffset(ra: number, rb: number): number {
  return ra + rb + CLASH_CROSSING_GAP
}

/** How far apart the axes must be. */
export function axisClearance(ra: number, rb: number): number {
  return ra + rb + CLASH_CLEARANCE
}

/** Seen from above it is a point. */
export function isVertical(a: Vec3, b: Vec3): boolean {
  return Math.hypot(b.x - a.x, b.y - a.y) < PLAN_EPSILON
}

/** Parameters of the points where the segments are closest, and the distance between them. */
export function closestPointsOfSegments(p1: Vec3, q1: Vec3, p2: Vec3, q2: Vec3) {
  const ux = q1.x - p1.x
  const uy = q1.y - p1.y
  const uz = q1.z - p1.z
  const vx = q2.x - p2.x
  const vy = q2.y - p2.y
  const vz = q2.z - p2.z
  const wx = p1.x - p2.x
  const wy = p1.y - p2.y
  const wz = p1.z - p2.z
  const a = ux * ux + uy * uy + uz * uz
  const e = vx * vx + vy * vy + vz * vz
  const c = ux * wx + uy * wy + uz * wz
  const f = vx * wx + vy * wy + vz * wz
  let s = 0
  let t = 0
  if (a > NO_LENGTH_SQ && e > NO_LENGTH_SQ) {
    const b = ux * vx + uy * vy + uz * vz
    const denominator = a * e - b * b
    s = denominator > NO_LENGTH_SQ ? clamp01((b * f - c * e) / denominator) : 0
    t = (b * s + f) / e
    if (t < 0) {
      t = 0
      s = clamp01(-c / a)
    } else if (t > 1) {
      t = 1
      s = clamp01((b - c) / a)
    }
  } else if (e > NO_LENGTH_SQ) t = clamp01(f / e)
  else if (a > NO_LENGTH_SQ) s = clamp01(-c / a)
  const dx = wx + ux * s - vx * t
  const dy = wy + uy * s - vy * t
  const dz = wz + uz * s - vz * t
  return { s, t, d: Math.sqrt(dx * dx + dy * dy + dz * dz) }
}

function clamp01(value: number): number {
  return Math.min(1, Math.max(0, value))
}

/** Where the segments are closest seen from above: their distance there, and the height of each. */
export function planClosestPoints(p1: Vec3, q1: Vec3, p2: Vec3, q2: Vec3) {
  const flat = ({ x, y }: Vec3) => vec3(x, y, 0)
  const { s, t, d } = closestPointsOfSegments(flat(p1), flat(q1), flat(p2), flat(q2))
  return { d, z1: p1.z + (q1.z - p1.z) * s, z2: p2.z + (q2.z - p2.z) * t }
}

/** Neither nearly square nor nearly parallel. */
export function isObliqueCrossing(a: Vec3, b: Vec3, c: Vec3, d: Vec3): boolean {
  const [ux, uy, vx, vy] = [b.x - a.x, b.y - a.y, d.x - c.x, d.y - c.y]
  const cosine = Math.abs(ux * vx + uy * vy) / (Math.hypot(ux, uy) * Math.hypot(vx, vy))
  return cosine > 0.1 && cosine < 0.99
}

export function segmentsClash(a: Vec3, b: Vec3, r1: number, c: Vec3, d: Vec3, r2: number): boolean {
  const clearance = axisClearance(r1, r2) - ROUNDING_SLACK
  if (closestPointsOfSegments(a, b, c, d).d < clearance) return true
  if (isVertical(a, b) || isVertical(c, d)) return false
  const plan = planClosestPoints(a, b, c, d)
  if (plan.d >= clearance) return false
  const difference = Math.abs(plan.z1 - plan.z2)
  if (difference < CLASH_LEVEL_GAP - ROUNDING_SLACK) return true
  return difference < slantedOffset(r1, r2) - ROUNDING_SLACK && isObliqueCrossing(a, b, c, d)
}
