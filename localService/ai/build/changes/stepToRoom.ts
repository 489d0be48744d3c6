/** How far a thing has to be set aside to stand free. */

import type { Point, Rect } from '../../scene/fields'
import { boundsOfAll, isSame, isWithin, middle, overlaps, rectAround, shifted } from '../../scene/plan'
import { openGroundOf, type Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { TRUNK } from '../outside/planSizes'
import { SHIFTS } from '../outside/spots/freeGround'

const STEPS = SHIFTS.flatMap((x) => SHIFTS.map((y): Point => [x / 2, y / 2])).toSorted(
  (a, b) => Math.hypot(...a) - Math.hypot(...b),
)

/**
 * The shortest such step, often none; null where there is no room within some metres. What lies where it stands now, such
 * as a terrace under a table, is no obstacle.
 */
export function stepToRoom(there: Rect, now: readonly Rect[], site: Site): Point | null {
  const isFree = freeGround(now, site)
  return STEPS.find((step) => isFree(shifted(there, step))) ?? null
}

/** Whether something that stands `now` where it is could stand there. */
export function freeGround(now: readonly Rect[], site: Site): (there: Rect) => boolean {
  const standing = footprintsIn(site).filter((rect) => !now.some((own) => overlaps(rect, own)))
  const plot = openGroundOf(site)
  const [left, front, right, back] = plot
    ? boundsOfAll([plot, ...now]) // it may lie before the hedge
    : [-Infinity, -Infinity, Infinity, Infinity]
  return (there) =>
    isWithin(there, [left, front, right, back]) && !standing.some((rect) => overlaps(rect, there))
}

/** Trees reach over what is below. */
export function footprintsIn({ objects, taken }: Pick<Site, 'objects' | 'taken'>): Rect[] {
  const plants = objects.flatMap(({ noun, plan }) => (plan && isIn(PLANTS, noun) ? [plan] : []))
  return taken.map((rect) =>
    plants.some((crown) => isSame(crown, rect)) ? rectAround(middle(rect), TRUNK) : rect,
  )
}
