/** Plan rectangles that follow from a programme. */
import { insetRect, type PlanRect, rectsBounds, shorterSide } from '../../../geometry/plan/rects'
import type { HouseDesign, HouseProgram } from '../records'

/** Around all that the house covers. */
export function houseProgramBounds(program: HouseProgram): PlanRect {
  return rectsBounds(houseProgramRects(program)) ?? [0, 0, 0, 0]
}

/** Every room, the terrace, the pool and the carport. */
export function houseProgramRects({ levels, extras }: HouseProgram): PlanRect[] {
  const outdoor = [extras.terrace, extras.pool, extras.carport].filter((rect) => rect !== undefined)
  return [...levels.flatMap((level) => level.rooms.map((room) => room.rect)), ...outdoor]
}

/** Width of the paving around a pool. */
export function poolSurroundWidth(design: HouseDesign | undefined): number {
  if (!design) return 0.3
  return design.family === 'modern' ? 1 : 0.6
}

/** The water, inside the pool's rectangle. A narrow pool has a narrow surround. */
export function poolBasinRect({ extras: { pool }, design }: HouseProgram): PlanRect | null {
  if (!pool) return null
  const shorter = shorterSide(pool)
  return insetRect(pool, Math.min(poolSurroundWidth(design), Math.max(0.3, (shorter - 1.5) / 2)))
}
