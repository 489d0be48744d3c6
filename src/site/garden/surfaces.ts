/** Thin covers laid over the terrain, and how high the ground under an outline reaches. */
import { pointsBoundsXy } from '../../geometry/plan/planVectors'
import { isInsideRing } from '../../geometry/polygon'
import { AXIS_Z, type Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { PackedSolids } from '../../model/solids/packedSolids'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import type { Triangle } from '../engine/volumes'
import { drapePolygon } from '../terrain/drape'
import { type PlanLine, resamplePolyline } from './planGeometry'
import type { GardenSite } from './records'

const SAMPLE_STEP = 0.5
const SOFT = [true, true, true]

/** False without a terrain. Beyond the terrain there is nothing to cover, and nothing is built. */
export function drapeSurface(
  model: Model,
  build: SolidBuilder,
  outer: PlanLine,
  holes: readonly PlanLine[],
  material: string,
  lift: number,
): boolean {
  const triangles = drapePolygon(model, outer, holes, lift)
  if (!triangles) return false
  addSoftTriangles(build, triangles, material)
  return true
}

/** One sheet, seen from above. A mesh that is still empty is filled at once: a lawn has thousands of triangles. */
export function addSoftTriangles({ mesh }: SolidBuilder, triangles: readonly Triangle[], material: string) {
  const sheet = mesh.isEmpty() ? new PackedSolids() : new SolidBuilder(mesh)
  for (const triangle of triangles) sheet.face(triangle, { outward: AXIS_Z, soft: SOFT, material })
  if (sheet instanceof PackedSolids) mesh.fill(sheet.pack())
}

/** Lowest and highest ground under the ring; the site's own height where it is flat. */
export function groundRangeUnderPolygon(
  { zAt, base }: Pick<GardenSite, 'zAt' | 'base'>,
  ring: PlanLine,
): { min: number; max: number } {
  if (!zAt) return { min: base, max: base }
  const range = { min: Infinity, max: -Infinity }
  const take = (x: number, y: number) => {
    const height = zAt(x, y)
    range.min = Math.min(range.min, height)
    range.max = Math.max(range.max, height)
  }
  for (const [x, y] of resamplePolyline(ring, SAMPLE_STEP, true)) take(x, y)
  const [x0, y0, x1, y1] = pointsBoundsXy(ring)
  for (let x = x0 + SAMPLE_STEP / 2; x < x1; x += SAMPLE_STEP) {
    for (let y = y0 + SAMPLE_STEP / 2; y < y1; y += SAMPLE_STEP) if (isInsideRing(x, y, ring)) take(x, y)
  }
  return range
}

/** As points of a face. */
export function toRecords(ring: PlanLine): Vec2[] {
  return ring.map(([x, y]) => ({ x, y }))
}
