import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { PlanFrame } from '../records'

/** From the frame of a house to the plan of the world. */
export function planPointInWorld({ o, ux, uy }: PlanFrame, [x, y]: Readonly<PlanPoint>): PlanPoint {
  return [o[0] + x * ux[0] + y * uy[0], o[1] + x * ux[1] + y * uy[1]]
}
