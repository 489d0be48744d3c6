/** Plan rectangles that follow from a programme. */
import { insetRect, type PlanRect, rectHeight, rectsBounds, rectWidth } from '../../../geometry/plan/rects'
import type { HouseDesign, HouseProgram } from '../records'

/** Around every room, the terrace, the pool and the carport. */
export function houseProgramBounds({ levels, extras }: HouseProgram): PlanRect {
  const outdoor = [extras.terrace, extras.pool, extras.carport].filter((rect) => rect !== undefined)
  const rooms = levels.flatMap((level) => level.rooms.map((room) => room.rect))
  return rectsBounds([...rooms, ...outdoor]) ?? [0, 0, 0, 0]
}

/** Width of the paving around a pool. */
export function poolSurroundWidth(design: HouseDesign | undefined): number {
  if (!design) return 0.3
  return design.family === 'modern' ? 1 : 0.6
}

/** The water, inside the pool's rectangle. A narrow pool has a narrow surround. */
export function poolBasinRect({ extras: { pool }, design }: HouseProgram): PlanRect | null {
  if (!pool) return null
  const shorter = Math.min(rectWidth(pool), rectHeight(pool))
  return insetRect(pool, Math.min(poolSurroundWidth(design), Math.max(0.3, (shorter - 1.5) / 2)))
}
