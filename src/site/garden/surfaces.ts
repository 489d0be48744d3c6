/** Thin covers laid over the terrain, and how high the ground under an outline reaches. */
import { type PlanPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { isInsideRing } from '../../geometry/polygon'
import { AXIS_Z, type Vec2 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { PackedSolids } from '../../model/solids/packedSolids'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { rangeOf } from '../engine/heightGrid'
import { drapePolygon } from '../terrain/drape'
import { type PlanLine, resamplePolyline } from './planGeometry'
import type { GardenSite } from './records'

const SAMPLE_STEP = 0.5
const SOFT = [true, true, true]

/**
 * One sheet, seen from above. False without a terrain; beyond it there is nothing to cover, and nothing is built. A mesh
 * that is still empty is filled at once: a lawn has thousands of triangles.
 */
export function drapeSurface(
  model: Model,
  { mesh }: SolidBuilder,
  outer: PlanLine,
  holes: readonly PlanLine[],
  material: string,
  lift: number,
): boolean {
  const triangles = drapePolygon(model, outer, holes, lift)
  if (!triangles) return false
  const sheet = mesh.isEmpty() ? new PackedSolids() : new SolidBuilder(mesh)
  for (const triangle of triangles) sheet.face(triangle, { outward: AXIS_Z, soft: SOFT, material })
  if (sheet instanceof PackedSolids) mesh.fill(sheet.pack())
  return true
}

/** Lowest and highest ground under the ring; the site's own height where it is flat. */
export function groundRangeUnderPolygon(
  { zAt, base }: Pick<GardenSite, 'zAt' | 'base'>,
  ring: PlanLine,
): { min: number; max: number } {
  if (!zAt) return { min: base, max: base }
  const inside = cellCentres(pointsBoundsXy(ring), SAMPLE_STEP).filter(([x, y]) => isInsideRing(x, y, ring))
  return rangeOf([...resamplePolyline(ring, SAMPLE_STEP, true), ...inside].map(([x, y]) => zAt(x, y)))
}

/** Of squares that cover a rectangle from its lower left corner on. */
export function cellCentres([x0, y0, x1, y1]: Readonly<PlanRect>, size: number): PlanPoint[] {
  const centres: PlanPoint[] = []
  for (let y = y0 + size / 2; y < y1; y += size) {
    for (let x = x0 + size / 2; x < x1; x += size) centres.push([x, y])
  }
  return centres
}

/** As points of a face. */
export function toRecords(ring: PlanLine): Vec2[] {
  return ring.map(([x, y]) => ({ x, y }))
}
