/** Flat roofs: over the top level, over the wings of a shed roof, and over what an upper level leaves open. */

import { round4 } from '../../../geometry/plan/planGrid'
import { clipPolygonXy, rectPolygon, subtractRectsFromPolygons } from '../../../geometry/plan/planPolygons'
import {
  dotXy,
  type PlanPoint,
  pointsBoundsXy,
  round4Xy,
  samePointXy,
} from '../../../geometry/plan/planVectors'
import { subtractRects } from '../../../geometry/plan/rectCover'
import { insetRect, intersectRects, type PlanRect, rectArea } from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import { SAME_PLACE, SLIVER_AREA } from '../../../geometry/tolerances'
import type { Model } from '../../../model/document/model'
import { createPart } from '../../../model/solids/createPart'
import { DAY_USAGES } from '../catalogue/usages'
import { bevelBox, clipToBevel, cutRectsByBevels } from '../cornerCuts'
import type { LevelPlan } from '../records'
import { FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import { masonryThickness, outlineMasonryRects, slantedMasonryQuads } from '../structure/masonry'
import { addStructurePart, type LevelBuildContext } from './context'
import { buildDownpipes } from './downpipeParts'
import { buildParapets, highVolumeParapetStrips, type PlanCover } from './parapets'
import { prismsOfUnion } from './unionPrisms'

// in plan, square metres: what is smaller is not built
const MIN_PARAPET_AREA = 0.005
const MIN_COVER_AREA = 0.01
const MIN_CORNER_AREA = 0.001
const ROOF_SLAB = 0.2
const ROOF_FINISH = 0.05
const ROOF_THICKNESS = ROOF_SLAB + ROOF_FINISH
const PARAPET = 0.35 // above the finished roof
const RAISED_PARAPET = 0.7 // added around the day rooms

export function buildFlatRoof(
  context: LevelBuildContext,
  roomRects: readonly PlanRect[],
  name: string,
  { main }: { main: boolean },
): void {
  const { model, program, level, parent } = context
  const bands = outlineMasonryRects(level.loops, program)
  const cover = coverBetween(context, roomRects, bands)
  const foot = round4(level.z + level.height)
  const surface = round4(foot + ROOF_THICKNESS)
  const material = main ? program.roof.material || 'beton' : 'beton'
  const { def, build } = addStructurePart(model, parent, name, material, {
    type: 'roof',
    style: 'flat',
    height: ROOF_THICKNESS,
    area: coverArea(cover),
  })
  prismsOfUnion(build, cover.rects, cover.polygons, foot, round4(foot + ROOF_SLAB))
  buildRoofFinish(model, def.id, cover, round4(foot + ROOF_SLAB), surface, main && material === 'gazon')
  buildRoofParapets(context, roomRects, bands, { foot, top: round4(surface + PARAPET), main })
  const drained = main ? level.loops.filter((loop) => signedAreaXy(loop) > 0) : [rectPolygon(roomRects[0]!)]
  buildDownpipes(context, drained, surface)
}

/** Parapets on the masonry around the roof; higher around the day rooms where the design steps the volumes. */
function buildRoofParapets(
  context: LevelBuildContext,
  roomRects: readonly PlanRect[],
  bands: PlanRect[],
  { foot, top, main }: { foot: number; top: number; main: boolean },
): void {
  const { program, level } = context
  const corners = level.cuts ? slantedMasonryQuads(level.loops, program) : []
  if (!main) {
    const own = roomRects
      .flatMap((rect) => bands.map((band) => intersectRects(band, rect)))
      .filter((piece) => piece !== null)
    const rects = own.filter((piece) => rectArea(piece) > MIN_PARAPET_AREA)
    const polygons = corners.filter((quad) => overlapsRects(quad, roomRects))
    buildParapets(context, 'Acrotère', { rects, polygons }, foot, top)
  } else if (level.index === 0 && program.design?.stepped) {
    const { high, low } = splitByVolume(level, bands, corners)
    buildParapets(context, 'Acrotère', low, foot, top)
    buildParapets(context, 'Acrotère (volume haut)', high, foot, round4(top + RAISED_PARAPET))
  } else buildParapets(context, 'Acrotère', { rects: bands, polygons: corners }, foot, top)
}

/** The part of a level that the next one leaves uncovered becomes a terrace at the height of its floor. */
export function buildLowerFlatRoof(context: LevelBuildContext): void {
  const { model, program, level, next, parent } = context
  if (!next) return
  const upper = next.rooms.map((room) => room.rect)
  const bands = outlineMasonryRects(level.loops, program)
  const rooms = level.rooms.map((room) => room.rect)
  const cover = coverBetween(context, rooms, [...upper, ...bands])
  const corners = openCorners(context, next)
  const cornerFloors = corners.map((corner) => corner.floor)
  cover.polygons.push(...solidPolygons(subtractRectsFromPolygons(cornerFloors, bands)))
  if (cover.rects.length === 0 && cover.polygons.length === 0) return
  const { def, build } = addStructurePart(model, parent, 'Toit-terrasse', 'beton', {
    type: 'roof',
    style: 'flat',
    area: coverArea(cover),
  })
  const slabTop = round4(next.z - ROOF_FINISH)
  prismsOfUnion(build, cover.rects, cover.polygons, round4(level.z + level.height), slabTop)
  buildRoofFinish(model, def.id, cover, slabTop, next.z, false)
  const edges = bands.flatMap((band) => [
    ...subtractRects(band, upper),
    ...corners.map(({ bounds }) => intersectRects(band, bounds)).filter((piece) => piece !== null),
  ])
  const quads = level.cuts ? slantedMasonryQuads(level.loops, program) : []
  const parapets: PlanCover = {
    rects: edges.filter((rect) => rectArea(rect) > MIN_COVER_AREA),
    polygons: solidPolygons(subtractRectsFromPolygons(quads, upper)),
  }
  buildParapets(context, 'Acrotère', parapets, round4(next.z - FLOOR_FINISH_DEPTH), round4(next.z + PARAPET))
}

/** What corner cuts of the level above leave open over this one; the floor reaches under their masonry. */
function openCorners(
  { program, level }: LevelBuildContext,
  { cuts = [] }: LevelPlan,
): { floor: PlanPoint[]; bounds: PlanRect }[] {
  const depth = masonryThickness(program)
  return cuts.flatMap((cut) => {
    const { a, b, n, corner } = cut
    const beyond = clipPolygonXy(rectPolygon(bevelBox(cut, depth)), [-n[0], -n[1]], depth - dotXy(n, a))
    // a cut of this level counts only at its own corner: beyond it, its line goes on through the house
    const own = (level.cuts ?? []).find((other) => samePointXy(other.corner, corner))
    const left = own ? clipToBevel(beyond, own, depth) : beyond
    const [floor] = solidPolygons([left.map(round4Xy)])
    return floor ? [{ floor, bounds: pointsBoundsXy([a, b, corner]) }] : []
  })
}

function solidPolygons(polygons: readonly PlanPoint[][]): PlanPoint[][] {
  return polygons.filter(
    (polygon) => polygon.length >= 3 && Math.abs(signedAreaXy(polygon)) > MIN_CORNER_AREA,
  )
}

/** The rectangles without the obstacles, and without what corner cuts take off. */
function coverBetween(
  { program, level }: LevelBuildContext,
  rects: readonly PlanRect[],
  obstacles: readonly PlanRect[],
): PlanCover {
  const cut = cutRectsByBevels(rects, level.cuts ?? [], masonryThickness(program))
  return {
    rects: cut.rects
      .flatMap((rect) => subtractRects(rect, obstacles))
      .filter((rect) => rectArea(rect) > MIN_COVER_AREA),
    polygons: solidPolygons(subtractRectsFromPolygons(cut.polys, obstacles)),
  }
}

function coverArea({ rects, polygons }: PlanCover): number {
  const polygonArea = polygons.reduce((sum, polygon) => sum + Math.abs(signedAreaXy(polygon)), 0)
  return round4(rects.reduce((sum, rect) => sum + rectArea(rect), polygonArea))
}

function buildRoofFinish(
  model: Model,
  roofId: string,
  { rects, polygons }: PlanCover,
  z0: number,
  z1: number,
  vegetated: boolean,
): void {
  const { build } = createPart(model, roofId, {
    name: vegetated ? 'Étanchéité et végétalisation' : 'Étanchéité et gravillons',
    material: vegetated ? 'gazon' : 'gravier',
    meta: { type: 'roof-finish' },
  })
  prismsOfUnion(build, rects, polygons, z0, z1)
}

function overlapsRects(quad: PlanPoint[], rects: readonly PlanRect[]): boolean {
  const area = Math.abs(signedAreaXy(quad))
  return rects.some((rect) => {
    const left = subtractRectsFromPolygons([quad], [rect])
    return area - left.reduce((sum, polygon) => sum + Math.abs(signedAreaXy(polygon)), 0) > SLIVER_AREA
  })
}

/** The parapets around the day rooms stand higher than the others. */
function splitByVolume(
  level: LevelPlan,
  bands: readonly PlanRect[],
  quads: readonly PlanPoint[][],
): { high: PlanCover; low: PlanCover } {
  const dayRooms = level.rooms.filter((room) => DAY_USAGES.has(room.usage))
  const dayRects = dayRooms.map((room) => room.rect)
  const reach = dayRects.map((rect) => insetRect(rect, -0.05))
  const isSolid = (rect: PlanRect) => rectArea(rect) > MIN_PARAPET_AREA
  const lowBands = bands.flatMap((band) => subtractRects(band, reach)).filter(isSolid)
  const highBands = bands.flatMap((band) => subtractRects(band, subtractRects(band, reach))).filter(isSolid)
  const isHigh = (quad: PlanPoint[]) =>
    (level.cuts ?? []).some(
      (cut) =>
        dayRooms.some((room) => room.index === cut.room) &&
        quad.some((p) => samePointXy(p, cut.a, SAME_PLACE)),
    )
  return {
    high: {
      rects: [...highBands, ...highVolumeParapetStrips(level.rooms, dayRects, bands)],
      polygons: quads.filter(isHigh),
    },
    low: { rects: lowBands, polygons: quads.filter((quad) => !isHigh(quad)) },
  }
}
