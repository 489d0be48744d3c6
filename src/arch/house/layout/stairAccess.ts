import { type PlanRect, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import type { LayoutFinding } from '../findings'
import type { LevelPlan, PlanStair } from '../records'
import { clipToStairZone } from './doors'
import { roomForStairs } from './stairShapes'

/** Tells how large the stair room has to be for stairs that one can enter and leave. */
export function walledInStairs(stair: PlanStair, lower: LevelPlan, upper: LevelPlan): LayoutFinding[] {
  if (walledInStairEnds(stair, lower, upper).length === 0) return []
  const { name, rect } = lower.rooms[stair.lower]!
  const walls = Math.max(
    rectWidth(rect) - rectWidth(stair.footprint),
    rectHeight(rect) - rectHeight(stair.footprint),
  )
  const { width, length } = roomForStairs(stair.flights.reduce((sum, { steps }) => sum + steps, 0))
  return [
    {
      kind: 'stairs-walled-in',
      level: lower.index,
      room: name,
      width: width + walls,
      length: length + walls,
    },
  ]
}

/** The ends of a staircase that no door or passage leads to. */
export function walledInStairEnds(stair: PlanStair, lower: LevelPlan, upper: LevelPlan): ('foot' | 'head')[] {
  return [
    ...(hasDoorAt(lower, stair.lower, stair.bottomZone) ? [] : ['foot' as const]),
    ...(hasDoorAt(upper, stair.upper, stair.topZone) ? [] : ['head' as const]),
  ]
}

function hasDoorAt({ openings, walls }: LevelPlan, room: number, zone: PlanRect): boolean {
  return openings.some(({ rooms, wall, center, width }) => {
    if (rooms.length !== 2 || !rooms.includes(room)) return false
    const { axis, coord } = walls[wall]!
    const [from, to] = clipToStairZone([center - width / 2, center + width / 2], axis, coord, zone) ?? [0, 0]
    return to - from >= width - 0.01
  })
}
