/** All ways into a house: garage ramp and steps to entrance, terrace and French windows, each clear of the others. */

import { round3 } from '../../../geometry/plan/planGrid'
import { planPolygonsOverlap, rectPolygon } from '../../../geometry/plan/planPolygons'
import { type PlanPoint, pointsBoundsXy, stripOutline } from '../../../geometry/plan/planVectors'
import { insetRect } from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import type { HouseLayout, HouseProgram } from '../records'
import { CAR_LENGTH, type GroundHeight, type OnPlot, type Outline, RAMP_SIDE_MARGIN } from './accessPlan'
import { doorway, exteriorOpeningAnchor, gardenDoorsOf, type OpeningAnchor } from './doors'
import { doorsToGuard, groundOfSteps, isBefore, planGardenDoors } from './gardenDoors'
import { planEntranceSteps } from './planLanding'
import { needsGarageRamp, planGarageRamp, type RampPlan } from './planRamp'
import { outlinesOf, planTerraceSteps, type StepsPlan } from './planSteps'

export interface HouseAccessPlan {
  garage: RampPlan | null
  entrance: StepsPlan | null
  terrace: StepsPlan | null
  gardenDoors: StepsPlan[]
  guarded: OpeningAnchor[] // French windows from which nothing leads down
  isGarageCutOff?: true // there is no room for its ramp
  isEntranceBeyond?: true // its steps leave the plot
}

export interface AccessSurroundings {
  isOnPlot?: OnPlot | undefined
  distanceToPlot?: ((p: PlanPoint) => number) | undefined // 0 on it
  canLeaveFrom?: ((p: PlanPoint, past: readonly Outline[]) => boolean) | undefined // on foot, off the plot or about a large yard
  around?: readonly Outline[] | undefined // other houses, pools and pits, which no way leads through
  garden?: { terraces: readonly Outline[]; others: readonly Outline[] } | undefined
}

const MIN_RAMP_WIDTH = 3

export function planHouseAccess(
  program: HouseProgram,
  layout: HouseLayout,
  ground: GroundHeight,
  { isOnPlot = () => true, distanceToPlot, canLeaveFrom, around = [], garden }: AccessSurroundings = {},
): HouseAccessPlan {
  const plan = layout.levels[0]
  if (!plan) return { garage: null, entrance: null, terrace: null, gardenDoors: [], guarded: [] }
  const pool = program.extras.pool ? [rectPolygon(program.extras.pool)] : []
  const footprint = [...plan.loops.filter((loop) => signedAreaXy(loop) > 0), ...pool, ...around]
  const terraceOutline = program.extras.terrace ? [rectPolygon(program.extras.terrace)] : []

  const door = exteriorOpeningAnchor(plan, 'garage')
  const rampWidth = Math.max(MIN_RAMP_WIDTH, (door?.width ?? 0) + 2 * RAMP_SIDE_MARGIN)
  const atDoor = door && { start: door.point, dir: door.outward, width: rampWidth, zTop: plan.z }
  const hasRoom = (outline: Outline) =>
    isOnPlot(outline) && !around.some((ring) => planPolygonsOverlap(outline, ring))
  const garage = atDoor && planGarageRamp(atDoor, ground, hasRoom)
  const isGarageCutOff = atDoor && !garage && needsGarageRamp(atDoor, ground)
  const ramp: Outline[] = garage ? [rectPolygon(insetRect(pointsBoundsXy(garage.outline), -0.15))] : []

  const drive = door
    ? [stripOutline(door.point, door.outward, 0, (garage?.length ?? 0) + CAR_LENGTH, door.width)]
    : []
  const gardenDoors = gardenDoorsOf(plan)
  const doorways = gardenDoors.map(doorway)

  const anchor = exteriorOpeningAnchor(plan, 'entrance')
  const terraces = [...terraceOutline, ...(garden?.terraces ?? [])]
  const entrance =
    anchor && !isBefore(anchor, terraces)
      ? planEntranceSteps(
          anchor,
          round3(plan.z - 0.02),
          ground,
          [...ramp, ...drive, ...terraceOutline, ...doorways],
          footprint,
          { isOnPlot, distanceToPlot, canLeaveFrom },
        )
      : null
  const inGarden = [...(garden?.terraces ?? []), ...(garden?.others ?? [])]
  const taken = [...ramp, ...outlinesOf(entrance), ...inGarden]

  const stepsBeside = (blockers: readonly Outline[]) =>
    terraceOutline[0]
      ? planTerraceSteps(terraceOutline[0], round3(plan.z - 0.03), ground, { blockers, footprint, isOnPlot })
      : null
  const terrace = stepsBeside([...taken, ...doorways]) ?? stepsBeside(taken)
  const steps = planGardenDoors(gardenDoors, round3(plan.z - 0.03), ground, {
    terraces,
    taken: [
      ...[entrance, terrace].flatMap((steps) => (steps ? groundOfSteps(steps) : [])),
      ...(anchor ? [doorway(anchor)] : []),
      ...ramp,
      ...drive,
      ...footprint,
      ...(garden?.others ?? []),
    ],
    isOnPlot,
  })
  const landings = [entrance, ...steps].flatMap((way) => (way?.pad ? [way.pad.outline] : []))
  return {
    garage,
    entrance,
    terrace,
    gardenDoors: steps,
    guarded: doorsToGuard(gardenDoors, round3(plan.z), ground, [...terraces, ...landings]),
    ...(isGarageCutOff && { isGarageCutOff }),
    ...(!outlinesOf(entrance).every(isOnPlot) && { isEntranceBeyond: true }),
  }
}
