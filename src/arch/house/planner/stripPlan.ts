/**
 * What all plan builders share: the three bands of a strip, its garage, and the plan they return.
 *
 * A strip runs from y = 0 in the south to y = D in the north: the south band up to Rs, the corridor up
 * to Dl, then the north band. The day rooms stand at its west end.
 */

import { clampValue, round4, snapToGrid } from '../../../geometry/plan/planGrid'
import type { PlanRect } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import type { ResolvedHouseBrief } from '../records'
import type { PlannedRoom } from './slots'

/** The options of one candidate plan. */
export interface PlanVariant {
  studio?: boolean // the small plan with a single bedroom
  wing?: boolean // bedrooms in a wing at right angles to the day rooms
  protrude?: boolean // the living room juts out of the south façade
  court?: boolean // the last bedroom juts out as well, with a court between them
  kitchenSouth?: boolean // kitchen beside the living room, not north of it
  cellar?: boolean // a pantry if the brief has one
  compact?: boolean // shallower bands
  deep?: boolean // deeper bands
  garageFront?: boolean // garage north of the house, not west of it
}

export interface StripPlan {
  levels: PlannedRoom[][]
  living: PlanRect
  court?: PlanRect // open space between day rooms, bedroom wing and living room
  wings?: PlanRect[] // bounds of the plan's bars
}

export interface BandDepths {
  Rs: number
  Rc: number
  Rn: number
  Dl: number
  D: number
}

const GARAGE_DEPTH = 6
/** Between two wings, so that both get light. */
export const MIN_COURT_WIDTH = 3

export function bandDepths(resolved: ResolvedHouseBrief, variant: PlanVariant): BandDepths {
  const [Rs, Rc, Rn] = bands(resolved, variant)
  const Dl = round4(Rs + Rc)
  return { Rs, Rc, Rn, Dl, D: round4(Dl + Rn) }
}

function bands({ levels, area, big }: ResolvedHouseBrief, { deep, compact }: PlanVariant) {
  const smallNorth = levels === 2 ? 3.4 : 3.2 // stairs need the depth
  if (deep) return [4.4, 1.3, 4.3] as const
  if (compact) return [3.5, 1.1, smallNorth] as const
  if (area < 85) return [3.7, 1.2, smallNorth] as const
  return big ? ([4, 1.2, 3.6] as const) : ([3.85, 1.2, 3.4] as const)
}

/** How far the living room juts out. */
export function livingProtrusion(resolved: ResolvedHouseBrief, variant: PlanVariant, scale: number): number {
  if (!variant.protrude) return 0
  if (resolved.levels === 2) return snapToGrid(clampValue(2.4 + 0.4 * scale, 2.4, 5))
  // Any further, and the living rooms of large houses would exceed 80 m².
  return snapToGrid(clampValue(2.4 + 0.4 * scale + Math.max(0, resolved.area - 150) / 40, 2.4, 4))
}

/**
 * The garage stands west of the house, flush with its north side at `y`, or in front of that side,
 * towards the street.
 */
export function placeGarage({ garageW, villa }: ResolvedHouseBrief, y: number, front = false): PlannedRoom {
  const x0 = front ? Math.min(0, round4((villa ? 4 : 3.6) - garageW)) : -garageW
  const y0 = round4(front ? y : y - GARAGE_DEPTH)
  return {
    name: 'Garage',
    usage: 'garage',
    rect: [x0, y0, round4(x0 + garageW), round4(y0 + GARAGE_DEPTH)],
  }
}

export function shiftPlan(plan: StripPlan, dy: number): StripPlan {
  if (Math.abs(dy) < PLAN_EPSILON) return plan
  const shift = ([x0, y0, x1, y1]: PlanRect): PlanRect => [x0, round4(y0 + dy), x1, round4(y1 + dy)]
  return {
    levels: plan.levels.map((rooms) => rooms.map((room) => ({ ...room, rect: shift(room.rect) }))),
    living: shift(plan.living),
    ...(plan.court && { court: shift(plan.court) }),
    ...(plan.wings && { wings: plan.wings.map(shift) }),
  }
}
