/** The ramp from the garage door down to the ground. */

import { round2, round3 } from '../../../geometry/plan/planGrid'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import {
  type GroundHeight,
  groundAcross,
  MIN_ACCESS_DROP,
  type Outline,
  pointAhead,
  RAMP_SLOPE,
  RAMP_SLOPE_STEEP,
  stripOutline,
} from './accessPlan'

export interface RampPlan {
  start: PlanPoint // on the outer face of the wall, at the middle of the door
  dir: PlanPoint
  width: number
  length: number
  zTop: number
  zEnd: number
  slope: number
  foot: PlanPoint
  outline: Outline
}

/** Whether a point may be built on. */
export type InsideParcel = (x: number, y: number) => boolean

const SEARCH_STEP = 0.05
const MAX_STEPS = 80 / SEARCH_STEP

/** Null where the ground is level with the door or unknown, and where no ramp reaches it. */
export function planGarageRamp(
  start: PlanPoint,
  dir: PlanPoint,
  width: number,
  zTop: number,
  ground: GroundHeight,
  { inside }: { inside?: InsideParcel | undefined } = {},
): RampPlan | null {
  const atDoor = groundAcross(ground, start, dir, SEARCH_STEP, width)
  if (atDoor === null || zTop - atDoor <= MIN_ACCESS_DROP + ROUNDING_SLACK) return null

  const lengthAt = (slope: number, parcel: InsideParcel | undefined): number | null => {
    // Whole steps: adding 0.05 again and again drifts past the ground.
    for (let step = 1; step <= MAX_STEPS; step++) {
      const t = step * SEARCH_STEP
      const height = groundAcross(ground, start, dir, t, width)
      if (height === null) return null
      if (parcel && ![-0.5, 0.5].every((side) => parcel(...pointAhead(start, dir, t, side * width))))
        return null
      if (zTop - slope * t <= height + ROUNDING_SLACK) return t
    }
    return null
  }
  const attempts = [
    [RAMP_SLOPE, inside],
    [RAMP_SLOPE_STEEP, inside],
    [RAMP_SLOPE_STEEP, undefined],
  ] as const
  for (const [slope, parcel] of attempts) {
    const reach = lengthAt(slope, parcel)
    if (reach === null) continue
    const length = round2(Math.max(0.3, reach))
    return {
      start,
      dir,
      width,
      length,
      zTop,
      zEnd: round3(zTop - slope * length),
      slope,
      foot: pointAhead(start, dir, length),
      outline: stripOutline(start, dir, 0, length, width),
    }
  }
  return null
}
