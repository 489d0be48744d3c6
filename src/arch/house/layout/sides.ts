/** Which side of a room a wall bounds, and the openings on each side. */
import type { PlanRect } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import type { Interval, LevelPlan, PlanOpening, PlanRoom, PlanWall, Side } from '../records'

/** In the order in which every generator goes through the sides of a room. */
export const SIDES = ['N', 'E', 'S', 'W'] as const satisfies Side[]

export const OPPOSITE_SIDE = { N: 'S', E: 'W', S: 'N', W: 'E' } as const satisfies Record<Side, Side>

/** A wall stands against a room when its face is at most this far from the room's interior. */
const CONTACT = 0.02

/** Null for slanted walls and for walls that bound the room nowhere. */
export function wallSideOfRoom(room: PlanRoom, wall: PlanWall): Side | null {
  if (wall.slant) return null
  const [x0, y0, x1, y1] = room.interior
  const alongX = wall.axis === 'x'
  const [lo, hi] = alongX ? [x0, x1] : [y0, y1]
  if (wall.s1 <= lo + PLAN_EPSILON || wall.s0 >= hi - PLAN_EPSILON) return null
  const reach = wall.thickness / 2 + CONTACT
  if (Math.abs(wall.coord - (alongX ? y1 : x1)) <= reach) return alongX ? 'N' : 'E'
  if (Math.abs(wall.coord - (alongX ? y0 : x0)) <= reach) return alongX ? 'S' : 'W'
  return null
}

/** `a` and `b` are the opening's span along its wall. */
export interface SideOpening {
  a: number
  b: number
  opening: PlanOpening
}

export function roomOpeningsBySide(plan: LevelPlan, room: PlanRoom): Record<Side, SideOpening[]> {
  const sides: Record<Side, SideOpening[]> = { N: [], S: [], E: [], W: [] }
  for (const opening of plan.openings) {
    const side = wallSideOfRoom(room, plan.walls[opening.wall]!)
    if (!side) continue
    const a = opening.center - opening.width / 2
    const b = opening.center + opening.width / 2
    const [lo, hi] = interiorExtent(room, side)
    if (b > lo + PLAN_EPSILON && a < hi - PLAN_EPSILON) sides[side].push({ a, b, opening })
  }
  return sides
}

/** Extent of the room's interior along one of its sides. */
export function interiorExtent(room: PlanRoom, side: Side): Interval {
  return sideSpan(room.interior, side)
}

/** The rectangle's extent along that side. */
export function sideSpan([x0, y0, x1, y1]: Readonly<PlanRect>, side: Side): Interval {
  return side === 'N' || side === 'S' ? [x0, x1] : [y0, y1]
}
