/** Prisms over plan shapes. Every outline that becomes a solid comes through here. */

import { round4 } from '../../../geometry/plan/planGrid'
import { cleanLoop, outlineShapes, rectPolygon } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { coverCells } from '../../../geometry/plan/rectCover'
import { buildRectGrid, traceGridOutlines } from '../../../geometry/plan/rectGrid'
import { type PlanRect, rectArea } from '../../../geometry/plan/rects'
import { floorOutline } from '../../../geometry/plan/unionOutlines'
import { PLAN_ROUNDING } from '../../../geometry/tolerances'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { PlanCover } from '../structure/covers'

const MIN_RECT_AREA = 1e-6

type Polygon = readonly PlanPoint[]

/** Without a material it shows that of its part. */
type Layer = readonly [foot: number, top: number, material?: string | null | undefined]

export const buildPolygonPrism = (build: SolidBuilder, polygon: Polygon, layer: Layer) =>
  buildPrism(build, { outer: polygon, holes: [] }, layer)

/** One prism for each outer loop, with the holes that lie inside it. */
export function buildOutlinePrisms(build: SolidBuilder, loops: readonly PlanPoint[][], layer: Layer): void {
  for (const shape of outlineShapes(loops)) buildPrism(build, shape, layer)
}

/** Without the points that would fall on one vertex: a solid cannot have them. */
function buildPrism(
  build: SolidBuilder,
  { outer, holes }: { outer: Polygon; holes: readonly Polygon[] },
  [foot, top, material = null]: Layer,
): void {
  const solid = (loop: Polygon) => cleanLoop(loop).map(([x, y]) => ({ x, y }))
  const wells = holes.map(solid).filter((hole) => hole.length > 0)
  build.prism(solid(outer), foot, top, material, wells)
}

/** Prisms over all that is covered; the polygons lie beside the rectangles. */
export function prismsOfUnion(build: SolidBuilder, { rects, polygons }: PlanCover, layer: Layer): void {
  if (layer[1] - layer[0] < PLAN_ROUNDING) return
  const solid = rects.filter((rect) => rectArea(rect) > MIN_RECT_AREA)
  const grid = polygons.length > 0 ? null : buildRectGrid(solid.map((rect) => rect.map(round4) as PlanRect))
  const outlines = grid ? traceGridOutlines(grid) : floorOutline(rects, polygons)
  if (touchesItself(outlines)) {
    const pieces = grid ? coverCells(grid, (owner) => owner !== -1) : rects
    for (const piece of [...pieces.map(rectPolygon), ...polygons]) buildPolygonPrism(build, piece, layer)
  } else buildOutlinePrisms(build, outlines, layer)
}

/** What looks down from a slab is the ceiling of the rooms below. */
export function plasterCeiling({ mesh }: SolidBuilder): void {
  for (const { id, normal } of [...mesh.faces.values()]) {
    if (normal.z < -0.9) mesh.setFace(id, { material: 'placo' })
  }
}

/** Shapes that meet at a corner only would share one upright edge: they are built piece by piece. */
function touchesItself(loops: readonly PlanPoint[][]): boolean {
  const corners = loops.flat().map(([x, y]) => `${Math.round(x * 1e4)},${Math.round(y * 1e4)}`)
  return new Set(corners).size < corners.length
}
