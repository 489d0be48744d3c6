/** Places beside a rectangle: the pool, the house, a tree. */
import type { Place } from '../../../language/places'
import type { Point, Rect } from '../../../scene/fields'
import { extentOf, middle, stepFrom } from '../../../scene/plan'
import { SHIFTS } from './freeGround'

interface Reach {
  away: readonly number[] // metres, in the order in which they are tried
  isClose?: boolean // farther off nobody calls it beside: the application then looks closer
}

/** `row` has the sides of what is to stand there, `ways` lead out of the rectangle. */
export function beside(rect: Rect, ways: readonly Point[], row: Point, { away, isClose }: Reach): Point[] {
  const shifts = isClose ? SHIFTS.slice(0, 5) : SHIFTS
  return away.flatMap((gap) =>
    shifts.flatMap((shift) =>
      ways.map((way) =>
        stepFrom(middle(rect), way, depthAlong(way, extentOf(rect)) + depthAlong(way, row) + gap, shift),
      ),
    ),
  )
}

/** From its middle to its edge. */
export const depthAlong = ([x, y]: Point, [width, depth]: Point) =>
  (Math.abs(x) * width + Math.abs(y) * depth) / 2

/** The nearest first, or the farthest where the garden ends. */
export function stepsAway({ distance, isFar, ref, near, side }: Place): readonly number[] {
  if (distance !== undefined) return [distance]
  if (side && (near === 'pool' || near === 'terrace')) return [0.4, 1, 2, 3]
  return isFar ? [30, 24, 19, 15, 12, 9, 7, 5, 3, 1] : ref ? [1, 2, 3] : [1, 2, 3, 4, 6, 8]
}
