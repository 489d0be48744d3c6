/**
 * Where the masonry of a wall stands: a band along its outer side. Slabs rest on these bands, flat
 * roofs lie between them and parapets stand on them.
 */
import { isSlantedXy, type PlanPoint, round4Xy } from '../../../geometry/plan/planVectors'
import { insetRect, intersectRects, type PlanRect, rectCenter } from '../../../geometry/plan/rects'
import { ringSidesBetween } from '../../../geometry/polygon'
import { bandInside, chamferCorners } from '../layout/exteriorWalls'
import type { HouseProgram, LevelPlan, PlanWall } from '../records'
import { exteriorWallBuildUp } from './buildUps'

/** Rooms end at the wall, so that it has to be grown a little to overlap them. */
const REACH_NEXT_ROOM = 0.01

type Programme = Pick<HouseProgram, 'materials' | 'wallThickness'>

export function masonryThickness(program: Programme): number {
  const { wallThickness } = program
  return Math.min(wallThickness, exteriorWallBuildUp(wallThickness, program).masonry)
}

/** Null for plain partitions, which have no outside. The outside of a garage wall is the garage. */
export function masonryOutwardSide(wall: PlanWall, plan: Pick<LevelPlan, 'rooms'>): PlanPoint | null {
  if (wall.kind === 'exterior') return wall.outward ?? null
  if (!wall.masonry) return null
  const garage = plan.rooms.find(
    (room) => room.usage === 'garage' && intersectRects(room.rect, insetRect(wall.rect, -REACH_NEXT_ROOM)),
  )
  const across = wall.axis === 'x' ? 1 : 0
  const above = garage ? rectCenter(garage.rect)[across] > wall.coord : wall.axis === 'y'
  const step = above ? 1 : -1
  return wall.axis === 'x' ? [0, step] : [step, 0]
}

export function wallMasonryBand(
  wall: PlanWall,
  plan: Pick<LevelPlan, 'rooms'>,
  program: Programme,
): PlanRect | null {
  const outward = wall.slant ? null : masonryOutwardSide(wall, plan)
  if (!outward) return null
  const [x0, y0, x1, y1] = wall.rect
  const depth = masonryThickness(program)
  if (outward[1] !== 0) return outward[1] < 0 ? [x0, y0, x1, y0 + depth] : [x0, y1 - depth, x1, y1]
  return outward[0] < 0 ? [x0, y0, x0 + depth, y1] : [x1 - depth, y0, x1, y1]
}

/** The masonry along the straight edges of an outline. The bands of two edges share their corner. */
export function outlineMasonryRects(loops: readonly PlanPoint[][], program: Programme): PlanRect[] {
  const straight = loops.flatMap(ringSidesBetween).filter(([, a, b]) => !isSlantedXy(a, b))
  const bands = straight.map((edge) => bandInside(edge, masonryThickness(program), true))
  return bands.filter((band) => band !== null)
}

/** The masonry along the slanted edges: each polygon fills the gap between its neighbours' bands. */
export function slantedMasonryQuads(loops: readonly PlanPoint[][], program: Programme): PlanPoint[][] {
  const depth = masonryThickness(program)
  const slanted = loops.flatMap(ringSidesBetween).filter(([, a, b]) => isSlantedXy(a, b))
  return slanted.map((edge) => chamferCorners(edge, depth).map(round4Xy))
}
