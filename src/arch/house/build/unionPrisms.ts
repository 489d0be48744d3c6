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

const MIN_RECT_AREA = 1e-6

type Material = string | null

const toVec2 = ([x, y]: PlanPoint) => ({ x, y })

/** A prism over the polygon, without the points that would fall on one vertex: a solid cannot have them. */
export function buildPolygonPrism(
  build: SolidBuilder,
  polygon: readonly PlanPoint[],
  z0: number,
  z1: number,
  material: Material = null,
  holes: readonly (readonly PlanPoint[])[] = [],
): void {
  const wells = holes.map(cleanLoop).filter((hole) => hole.length > 0)
  build.prism(
    cleanLoop(polygon).map(toVec2),
    z0,
    z1,
    material,
    wells.map((well) => well.map(toVec2)),
  )
}

/** One prism for each outer loop, with the holes that lie inside it. */
export function buildOutlinePrisms(
  build: SolidBuilder,
  loops: readonly PlanPoint[][],
  z0: number,
  z1: number,
  material: Material = null,
): void {
  for (const { outer, holes } of outlineShapes(loops)) {
    buildPolygonPrism(build, outer, z0, z1, material, holes)
  }
}

/** Prisms over everything that the rectangles and polygons cover; the polygons lie beside the rectangles. */
export function prismsOfUnion(
  build: SolidBuilder,
  rects: readonly PlanRect[],
  polygons: readonly PlanPoint[][],
  z0: number,
  z1: number,
  material: Material = null,
): void {
  if (z1 - z0 < PLAN_ROUNDING) return
  const { outlines, pieces } = polygons.length > 0 ? mixedUnion(rects, polygons) : rectUnion(rects)
  if (touchesItself(outlines)) {
    for (const piece of pieces()) buildPolygonPrism(build, piece, z0, z1, material)
  } else buildOutlinePrisms(build, outlines, z0, z1, material)
}

/** What looks down from a slab is the ceiling of the rooms below. */
export function plasterCeiling({ mesh }: SolidBuilder): void {
  for (const { id, normal } of [...mesh.faces.values()]) {
    if (normal.z < -0.9) mesh.setFace(id, { material: 'placo' })
  }
}

/** The outlines of a union, and the disjoint pieces that make it up. */
interface Union {
  outlines: PlanPoint[][]
  pieces: () => PlanPoint[][]
}

function mixedUnion(rects: readonly PlanRect[], polygons: readonly PlanPoint[][]): Union {
  return {
    outlines: floorOutline(rects, polygons),
    pieces: () => [...rects.map(rectPolygon), ...polygons],
  }
}

function rectUnion(rects: readonly PlanRect[]): Union {
  const grid = buildRectGrid(
    rects.filter((rect) => rectArea(rect) > MIN_RECT_AREA).map((rect) => rect.map(round4) as PlanRect),
  )
  return {
    outlines: traceGridOutlines(grid),
    pieces: () => coverCells(grid, (owner) => owner !== -1).map(rectPolygon),
  }
}

/** Shapes that meet at a corner only would share one upright edge: they are built piece by piece. */
function touchesItself(loops: readonly PlanPoint[][]): boolean {
  const corners = loops.flat().map(([x, y]) => `${Math.round(x * 1e4)},${Math.round(y * 1e4)}`)
  return new Set(corners).size < corners.length
}
