import type { Point, Rect } from '../../scene/fields'
import { distance, extentOf, middle, overlaps } from '../../scene/plan'
import type { Site } from '../../scene/site'
import { isClear } from '../outside/spots/freeGround'

/**
 * "Put it in the corner", of a table on the terrace: where it is least in the way of the house, or for "the other end"
 * where it is farthest from what else stands there.
 */
export function stepToCorner(
  plan: Rect,
  [x0, y0, x1, y1]: Rect,
  { things, home }: Site,
  { isOtherEnd = false } = {},
): number[] | null {
  const [width, depth] = extentOf(plan)
  const house = home ? middle(home.rect) : middle(plan)
  const others = things.filter((thing) => overlaps(thing, [x0, y0, x1, y1]))
  const farness = (there: Rect) =>
    isOtherEnd
      ? Math.min(apart(middle(there), middle(plan)) / 2, ...others.map((thing) => distance(thing, there)))
      : apart(middle(there), house)
  const long = x1 - x0 >= y1 - y0 ? 0 : 1
  const half = (there: Rect) => Math.sign(middle(there)[long] - middle([x0, y0, x1, y1])[long])
  const isAcross = (there: Rect) => isOtherEnd && half(there) !== half(plan)
  const corners = [x0 + AT_EDGE, x1 - width - AT_EDGE]
    .flatMap((x) => [y0 + AT_EDGE, y1 - depth - AT_EDGE].map((y): Rect => [x, y, x + width, y + depth]))
    .filter((there) => isClear(there, things))
    .filter((there) => !isOtherEnd || apart(middle(there), middle(plan)) > 1)
    .toSorted((a, b) => Number(isAcross(b)) - Number(isAcross(a)) || farness(b) - farness(a))
  const [there] = corners
  return there ? [there[0] - plan[0], there[1] - plan[1], 0] : null
}
const AT_EDGE = 0.1
const apart = (a: Point, b: Point) => Math.hypot(a[0] - b[0], a[1] - b[1])
