/** Cuts polygons along lines and levels, keeping their heights. */
import { turn2d } from '../../geometry/polygon'
import { lerpVec3, type Vec3 } from '../../geometry/vec3'

/** The part where `side` is not negative; it must grow evenly over the polygon. Fewer than three points may be left. */
export function clipWhere(polygon: readonly Vec3[], side: (p: Vec3) => number): Vec3[] {
  const kept: Vec3[] = []
  let a = polygon.at(-1)
  if (!a) return kept
  let sideA = side(a)
  for (const b of polygon) {
    const sideB = side(b)
    if (sideA >= 0 !== sideB >= 0) kept.push(lerpVec3(a, b, sideA / (sideA - sideB)))
    if (sideB >= 0) kept.push(b)
    a = b
    sideA = sideB
  }
  return kept
}

/** The part over a counter-clockwise triangle of the plan. */
export function clipToTriangle(polygon: readonly Vec3[], [a, b, c]: readonly [Vec3, Vec3, Vec3]): Vec3[] {
  let rest = clipLeftOf(polygon, a, b)
  if (rest.length) rest = clipLeftOf(rest, b, c)
  return rest.length ? clipLeftOf(rest, c, a) : rest
}

/** As `clipWhere` does it, without asking a function: a platform's earthworks cut a hundred thousand times. */
function clipLeftOf(polygon: readonly Vec3[], from: Vec3, to: Vec3): Vec3[] {
  const kept: Vec3[] = []
  let a = polygon[polygon.length - 1]!
  let sideA = turn2d(from, to, a)
  for (const b of polygon) {
    const sideB = turn2d(from, to, b)
    if (sideA >= 0 !== sideB >= 0) kept.push(lerpVec3(a, b, sideA / (sideA - sideB)))
    if (sideB >= 0) kept.push(b)
    a = b
    sideA = sideB
  }
  return kept
}
