import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { buildBeam } from '../access/buildBeam'

type Point3 = readonly [x: number, y: number, z: number]

/** A straight bar around the line between two points. */
export function buildBar(
  build: SolidBuilder,
  [x0, y0, z0]: Point3,
  [x1, y1, z1]: Point3,
  width: number,
  height: number,
  material: string | null = null,
): void {
  buildBeam(build, [x0, y0, z0 - height / 2], [x1, y1, z1 - height / 2], width, height, material)
}
