import { PLAN_ROUNDING } from '../../../geometry/tolerances'
import { vec3 } from '../../../geometry/vec3'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'

type Point3 = readonly [x: number, y: number, z: number]

/** A straight bar with upright ends, whose lower edge runs from one point to the other. */
export function buildBeam(
  build: SolidBuilder,
  from: Point3,
  to: Point3,
  width: number,
  height: number,
  material: string | null = null,
): void {
  const dx = to[0] - from[0]
  const dy = to[1] - from[1]
  const length = Math.hypot(dx, dy)
  if (length < PLAN_ROUNDING || width <= 0 || height <= 0) return
  const sx = (-dy / length) * (width / 2)
  const sy = (dx / length) * (width / 2)
  const section = ([x, y, z]: Point3) => [
    vec3(x - sx, y - sy, z),
    vec3(x + sx, y + sy, z),
    vec3(x + sx, y + sy, z + height),
    vec3(x - sx, y - sy, z + height),
  ]
  const start = section(from)
  const end = section(to)
  build.beginSolid()
  build.face(start, { outward: vec3(-dx, -dy, 0), material })
  build.face(end, { outward: vec3(dx, dy, 0), material })
  const outwards = [vec3(0, 0, -1), vec3(sx, sy, 0), vec3(0, 0, 1), vec3(-sx, -sy, 0)]
  outwards.forEach((outward, k) => {
    const next = (k + 1) % 4
    build.face([start[k]!, end[k]!, end[next]!, start[next]!], { outward, material })
  })
}

/** A straight square bar whose axis runs from one point to the other. */
export function buildBar(
  build: SolidBuilder,
  from: Point3,
  to: Point3,
  size: number,
  material?: string,
): void {
  const [a, b] = [from, to].map(([x, y, z]): Point3 => [x, y, z - size / 2])
  buildBeam(build, a!, b!, size, size, material)
}
