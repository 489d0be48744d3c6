/** A path on an empty plot. */
import type { Place } from '../../../language/places'
import type { Point } from '../../../scene/fields'
import { lookingTo, middle, rounded } from '../../../scene/plan'
import { DEFAULT_FRONT, plotOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { sidesOf } from '../../sides'

/** On an empty plot: from the street to its middle, by the side that was said. */
export function wayIntoPlot({ to, points }: Action, { side }: Place, site: Site): Point[] | null {
  const plot = site.isHouseNew || site.home || to || points ? null : plotOf(site)
  if (!plot) return null
  const view = lookingTo(DEFAULT_FRONT)
  const [left, , right, street] = view.rect(plot)
  const [x, y] = rounded(middle(plot))
  const way = side === 'left' || side === 'right' ? sidesOf(DEFAULT_FRONT)[side][0] : 0
  const [aside] = rounded([x + (way * (right - left)) / 3, 0])
  return way === 0
    ? [
        [x, y],
        [x, street],
      ]
    : [
        [x, y],
        [aside, y],
        [aside, street],
      ]
}
