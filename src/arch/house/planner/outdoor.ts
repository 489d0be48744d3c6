/** Terrace, pool and carport around a planned house. */

import { clampValue, snapToGrid } from '../../../geometry/plan/planGrid'
import { intersectRects, type PlanRect, rectsBounds } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { poolSurroundWidth } from '../program/programBounds'
import type { ProgramExtras, ResolvedHouseBrief } from '../records'
import { livingRect } from './dayWing'
import type { StripPlan } from './stripPlan'

const MIN_COURT_DEPTH = 2.5

export function planOutdoor(resolved: ResolvedHouseBrief, plan: StripPlan): ProgramExtras {
  const rooms = plan.levels[0]
  const bounds = rectsBounds(rooms.map((room) => room.rect)) ?? [0, 0, 0, 0]
  const court = livingCourt(plan)
  const isDeep = court && court[3] - court[1] >= MIN_COURT_DEPTH - PLAN_EPSILON
  const terrace = !resolved.terrace
    ? null
    : isDeep
      ? courtTerrace(resolved, court)
      : southTerrace(resolved, plan, bounds)
  const pool = resolved.pool && planPool(resolved, plan, court, terrace)
  return {
    ground: true,
    ...(terrace && { terrace }),
    ...(pool && { pool }),
    ...(resolved.design.carport && {
      // in the west, flush with the north side
      carport: [bounds[0] - 0.4 - carportWidth(resolved), bounds[3] - 5.4, bounds[0] - 0.4, bounds[3]],
    }),
  }
}

/** Beside a garage it is for one car. */
const carportWidth = ({ design, garage }: ResolvedHouseBrief) =>
  design.garageCars === 2 && !garage ? 6 : 3.4

/** The court counts only where the living room juts out beside it and can open onto it. */
function livingCourt({ court, levels }: StripPlan): PlanRect | null {
  return court && livingRect(levels[0])[1] < court[3] - PLAN_EPSILON ? court : null
}

function courtTerrace({ villa }: ResolvedHouseBrief, [x0, y0, x1, y1]: PlanRect): PlanRect {
  return [x0, Math.max(y0, y1 - (villa ? 5 : 4)), x1, y1]
}

/** A terrace along the south façade of the day rooms. */
function southTerrace(
  { design, terraceArea, villa }: ResolvedHouseBrief,
  { levels }: StripPlan,
  bounds: PlanRect,
): PlanRect {
  const rooms = levels[0]
  const living = livingRect(rooms)
  const dayRooms = rooms.filter((room) => room.usage === 'living' || room.usage === 'dining')
  const aligned = dayRooms.every((room) => Math.abs(room.rect[1] - living[1]) <= PLAN_EPSILON)
  const front = aligned ? dayRooms.map((room) => room.rect) : [living]
  const modern = design.family === 'modern'
  const x0 = Math.max(bounds[0], snapToGrid(Math.min(...front.map((rect) => rect[0]))))
  const x1 = Math.min(bounds[2], snapToGrid(Math.max(...front.map((rect) => rect[2])) + (modern ? 1 : 0.5)))
  const behind = rooms.filter(({ rect }) => rect[0] < x1 - PLAN_EPSILON && rect[2] > x0 + PLAN_EPSILON)
  const facade = Math.min(...behind.map((room) => room.rect[1]))
  const usualDepth = villa ? 4.5 : modern ? 4 : 3.5
  const depth = terraceArea ? clampValue(snapToGrid(terraceArea / Math.max(1, x1 - x0)), 2.5, 7) : usualDepth
  return [x0, facade - depth, x1, facade]
}

/** The pool lies south of the terrace, or south of everything where it would reach into the house. */
function planPool(
  { design, poolSize: [length, width] }: ResolvedHouseBrief,
  { levels }: StripPlan,
  court: PlanRect | null,
  terrace: PlanRect | null,
): PlanRect {
  const rects = levels[0].map((room) => room.rect)
  const margin = poolSurroundWidth(design)
  const [west, , east] = court ?? terrace ?? livingRect(levels[0])
  const outer = length + 2 * margin
  const x0 = snapToGrid((west + east) / 2 - outer / 2)
  const below = (north: number): PlanRect => [x0, north - width - 2 * margin, x0 + outer, north]
  if (terrace && !court) {
    const pool = below(terrace[1])
    if (!rects.some((rect) => intersectRects(rect, pool))) return pool
  }
  const built = terrace ? [...rects, terrace] : rects
  return below(Math.min(0, ...built.map((rect) => rect[1])) - 1)
}
