/** Cuts polygons along lines and levels, keeping their heights. */
import { ringSides, turn2d } from '../../geometry/polygon'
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
export const clipToTriangle = (polygon: readonly Vec3[], triangle: readonly Vec3[]): Vec3[] =>
  ringSides(triangle).reduce((rest, [a, b]) => clipWhere(rest, (p) => turn2d(a, b, p)), [...polygon])
