/** What floors and flat roofs cover of the plan. They lie between the masonry, and corner cuts go through them. */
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
import { type PlanRect, rectArea } from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import { SLIVER_AREA } from '../../../geometry/tolerances'
import { bevelBox, clipToBevel, cutRectsByBevels } from '../cornerCuts'
import { stairVoids } from '../layout/levels'
import type { HouseLayout, HouseProgram, LevelPlan } from '../records'
import { risingWallBands } from './bearing'
import { masonryThickness, outlineMasonryRects } from './masonry'

/** An area of the plan; the polygons are what lies at cut corners. */
export interface PlanCover {
  rects: PlanRect[]
  polygons: PlanPoint[][]
}

type Programme = Pick<HouseProgram, 'materials' | 'wallThickness'>

// Square metres: what is smaller is not built.
const MIN_ROOF_RECT = 0.01
const MIN_ROOF_CORNER = 0.001

const polygonArea = (polygon: readonly PlanPoint[]) => Math.abs(signedAreaXy(polygon))

export const polygonsArea = (polygons: readonly (readonly PlanPoint[])[]) =>
  polygons.reduce((sum, polygon) => sum + polygonArea(polygon), 0)

export const coverArea = ({ rects, polygons }: PlanCover) =>
  round4(rects.reduce((sum, rect) => sum + rectArea(rect), polygonsArea(polygons)))

/** The rectangles without the obstacles, and without what the level's corner cuts take off. */
function coverBetween(
  level: LevelPlan,
  program: Programme,
  rects: readonly PlanRect[],
  obstacles: readonly PlanRect[],
  [minRect, minPolygon]: readonly [number, number],
): PlanCover {
  const cut = cutRectsByBevels(rects, level.cuts ?? [], masonryThickness(program))
  return {
    rects: cut.rects
      .flatMap((rect) => subtractRects(rect, obstacles))
      .filter((rect) => rectArea(rect) > minRect),
    polygons: solidPolygons(subtractRectsFromPolygons(cut.polys, obstacles), minPolygon),
  }
}

/** The slab of an upper level lies between the walls that rise from below, and leaves the stair wells open. */
export function upperSlabCover(program: Programme, layout: HouseLayout, level: LevelPlan): PlanCover {
  const below = layout.levels[level.index - 1]!
  const obstacles = [...outlineMasonryRects(below.loops, program), ...risingWallBands(layout, level.index)]
  const voids = stairVoids(level)
  const covered = level.rooms.flatMap(({ index, rect, floor }) =>
    voids.has(index) ? subtractRects(rect, floor) : [rect],
  )
  return coverBetween(level, program, covered, obstacles, [SLIVER_AREA, SLIVER_AREA])
}

/** A flat roof over a whole level, or over one wing of it. */
export function flatRoofCover(program: Programme, level: LevelPlan, wing: PlanRect | null): PlanCover {
  const bands = outlineMasonryRects(level.loops, program)
  const rooms = wing ? [wing] : level.rooms.map(({ rect }) => rect)
  return coverBetween(level, program, rooms, bands, [MIN_ROOF_RECT, MIN_ROOF_CORNER])
}

/** The flat roof over what the next level leaves open of this one. */
export function lowerRoofCover(program: Programme, level: LevelPlan, next: LevelPlan): PlanCover {
  const bands = outlineMasonryRects(level.loops, program)
  const rooms = level.rooms.map((room) => room.rect)
  const obstacles = [...next.rooms.map((room) => room.rect), ...bands]
  const { rects, polygons } = coverBetween(level, program, rooms, obstacles, [MIN_ROOF_RECT, MIN_ROOF_CORNER])
  const corners = openCorners(program, level, next).map(({ floor }) => floor)
  return { rects, polygons: [...polygons, ...solidPolygons(subtractRectsFromPolygons(corners, bands))] }
}

/** What corner cuts of the level above leave open over this one; the floor reaches under their masonry. */
export function openCorners(
  program: Programme,
  level: LevelPlan,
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

export const solidPolygons = (polygons: readonly PlanPoint[][], minArea = MIN_ROOF_CORNER) =>
  polygons.filter((polygon) => polygonArea(polygon) > minArea)

export function overlapsRects(polygon: PlanPoint[], rects: readonly PlanRect[]): boolean {
  return rects.some(
    (rect) => polygonArea(polygon) - polygonsArea(subtractRectsFromPolygons([polygon], [rect])) > SLIVER_AREA,
  )
}
