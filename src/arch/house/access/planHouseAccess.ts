/** All ways into a house: garage ramp, entrance steps, terrace steps, each clear of the others. */

import { round3 } from '../../../geometry/plan/planGrid'
import { planPolygonsOverlap, rectPolygon } from '../../../geometry/plan/planPolygons'
import { pointsBoundsXy } from '../../../geometry/plan/planVectors'
import { insetRect } from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import type { HouseLayout, HouseProgram, LevelPlan, PlanOpening, PlanWall } from '../records'
import { type GroundHeight, type OnPlot, type Outline, pointAhead, RAMP_SIDE_MARGIN } from './accessPlan'
import { needsGarageRamp, planGarageRamp, type RampPlan } from './planRamp'
import { type OpeningAnchor, planEntranceSteps, planTerraceSteps, type StepsPlan } from './planSteps'

export interface HouseAccessPlan {
  garage: RampPlan | null
  entrance: StepsPlan | null
  terrace: StepsPlan | null
  isGarageCutOff?: true // there is no room for its ramp
}

export interface AccessSurroundings {
  isOnPlot?: OnPlot | undefined
  around?: readonly Outline[] | undefined // other houses and their pools, which no way leads through
}

const MIN_RAMP_WIDTH = 3

export function exteriorOpeningAnchor(
  { openings, walls }: Pick<LevelPlan, 'openings' | 'walls'>,
  role: 'garage' | 'entrance',
): OpeningAnchor | null {
  const opening = openings.find((candidate) => candidate.role === role)
  return opening ? openingAnchor(opening, walls) : null
}

/** Where an opening stands on the façade; null for one inside the house. */
export function openingAnchor(
  { wall: index, center, width }: PlanOpening,
  walls: readonly PlanWall[],
): OpeningAnchor | null {
  const wall = walls[index]
  if (wall?.kind !== 'exterior' || !wall.outward) return null
  const { outward, rect, slant } = wall
  if (slant) return { point: pointAhead(slant.a, slant.d, center), outward, width }
  const [x0, y0, x1, y1] = rect
  const face = outward[0] + outward[1] > 0 ? [x1, y1] : [x0, y0]
  return { point: wall.axis === 'x' ? [center, face[1]!] : [face[0]!, center], outward, width }
}

export function planHouseAccess(
  program: HouseProgram,
  layout: HouseLayout,
  ground: GroundHeight,
  { isOnPlot = () => true, around = [] }: AccessSurroundings = {},
): HouseAccessPlan {
  const plan = layout.levels[0]
  if (!plan) return { garage: null, entrance: null, terrace: null }
  const pool = program.extras.pool ? [rectPolygon(program.extras.pool)] : []
  const footprint = [...plan.loops.filter((loop) => signedAreaXy(loop) > 0), ...pool, ...around]
  const terraceOutline = program.extras.terrace ? [rectPolygon(program.extras.terrace)] : []

  const door = exteriorOpeningAnchor(plan, 'garage')
  const rampWidth = Math.max(MIN_RAMP_WIDTH, (door?.width ?? 0) + 2 * RAMP_SIDE_MARGIN)
  const atDoor = door && ([door.point, door.outward, rampWidth, plan.z, ground] as const)
  const hasRoom = (outline: Outline) =>
    isOnPlot(outline) && !around.some((ring) => planPolygonsOverlap(outline, ring))
  const garage = atDoor && planGarageRamp(...atDoor, hasRoom)
  const isGarageCutOff = atDoor && !garage && needsGarageRamp(...atDoor)
  const ramp: Outline[] = garage ? [rectPolygon(insetRect(pointsBoundsXy(garage.outline), -0.15))] : []

  const anchor = exteriorOpeningAnchor(plan, 'entrance')
  const entrance =
    anchor &&
    planEntranceSteps(anchor, round3(plan.z - 0.02), ground, [...ramp, ...terraceOutline], footprint)
  const taken = [entrance?.pad?.outline, entrance?.flight?.outline].filter((outline) => outline !== undefined)

  const terrace = terraceOutline[0]
    ? planTerraceSteps(terraceOutline[0], round3(plan.z - 0.03), ground, {
        blockers: [...ramp, ...taken],
        footprint,
        isOnPlot,
      })
    : null
  return { garage, entrance, terrace, ...(isGarageCutOff && { isGarageCutOff }) }
}
