import type { PlanPoint } from '../../../geometry/plan/planVectors'
import type { LevelPlan, PlanStair, StairFlight } from '../records'

/** From the edge of the first or last step to the middle of the door that leads there. */
const STAIR_REACH = 1.3

/** The ends of a staircase that no door or passage leads to. */
export function walledInStairEnds(stair: PlanStair, lower: LevelPlan, upper: LevelPlan): ('foot' | 'head')[] {
  const { flights } = stair
  return [
    ...(hasDoorAt(lower, stair.lower, flightEnd(flights[0]!, 'foot')) ? [] : ['foot' as const]),
    ...(hasDoorAt(upper, stair.upper, flightEnd(flights.at(-1)!, 'head')) ? [] : ['head' as const]),
  ]
}

function flightEnd({ rect: [x0, y0, x1, y1], dir }: StairFlight, end: 'foot' | 'head'): PlanPoint {
  const isLow = (dir === 'x' || dir === 'y') === (end === 'foot')
  return dir.endsWith('x') ? [isLow ? x0 : x1, (y0 + y1) / 2] : [(x0 + x1) / 2, isLow ? y0 : y1]
}

function hasDoorAt({ openings, walls }: LevelPlan, room: number, [x, y]: PlanPoint): boolean {
  return openings.some(({ rooms, wall, center }) => {
    if (rooms.length !== 2 || !rooms.includes(room)) return false
    const { axis, coord } = walls[wall]!
    return Math.hypot(...(axis === 'x' ? [center - x, coord - y] : [coord - x, center - y])) <= STAIR_REACH
  })
}
