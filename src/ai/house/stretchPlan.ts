/** A plan made a little wider or deeper: the planner keeps to an area, and not to the sides that were asked for. */
import type { HouseProgram } from '../../arch/house/records'
import { type PlanRect, rectHeight, rectsBounds, rectWidth } from '../../geometry/plan/rects'
import { isFiniteNumber } from '../actions/fields'

/** As far as corridors and stairs stay as wide as they have to be. */
const LEAST = 0.9
const MOST = 1.2

/** Of what is lived in, on the ground. */
export const groundBounds = ({ levels }: HouseProgram) =>
  rectsBounds((levels[0]?.rooms ?? []).filter(({ usage }) => usage !== 'garage').map(({ rect }) => rect))

/** The wall towards the garden stays, with the terrace before it. A side that is too far off stays as planned. */
export function stretchPlan(plan: HouseProgram, sides: unknown): HouseProgram {
  const bounds = groundBounds(plan)
  if (!bounds || !Array.isArray(sides) || sides.length !== 2 || !sides.every(isFiniteNumber)) return plan
  const planned = [rectWidth(bounds), rectHeight(bounds)] as const
  const factors = (asked: readonly number[]) => planned.map((side, i) => asked[i]! / side)
  const isNear = (factor: number) => factor >= LEAST && factor <= MOST
  const asked =
    [sides, sides.toReversed()].map(factors).find((found) => found.every(isNear)) ?? factors(sides) // "9 by 12"
  const [wider = 1, deeper = 1] = asked.map((factor) => (isNear(factor) ? factor : 1))
  const [west, south] = bounds
  const x = (at: number) => west + (at - west) * wider
  const y = (at: number) => south + (at - south) * deeper
  const stretched = ([x0, y0, x1, y1]: PlanRect): PlanRect => [x(x0), y(y0), x(x1), y(y1)]
  const levels = plan.levels.map(({ rooms, ...level }) => ({
    ...level,
    rooms: rooms.map((room) => ({ ...room, rect: stretched(room.rect) })),
  }))
  const { carport } = plan.extras
  if (!carport) return { ...plan, levels }
  const [x0, y0, x1, y1] = carport // beside the house
  return { ...plan, levels, extras: { ...plan.extras, carport: [x(x0), y0, x(x0) + x1 - x0, y1] } }
}
