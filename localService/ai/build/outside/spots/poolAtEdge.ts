/** "A pool along the right-hand fence, 2 m off it": its long side runs along that side of the plot. */
import type { Place } from '../../../language/places'
import type { Point } from '../../../scene/fields'
import { lookingTo, reachTowards, rectAround, rounded } from '../../../scene/plan'
import { frontOf, plotOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { sidesOf } from '../../sides'
import { GARDEN_SIZES, POOL_SURROUND } from '../planSizes'
import { isClear } from './freeGround'

const FROM_HEDGE = 0.5
const STEP = 0.5

/** Null where that is not meant, or has no room. */
export function poolAtEdge(action: Action, { along, side, distance }: Place, site: Site): Action | null {
  const plot = plotOf(site)
  if (action.type !== 'pool' || action.spa || !along || !side || side === 'around' || !plot) return null
  const sides = sidesOf(frontOf(site))
  const view = lookingTo(sides[side])
  const [left, , right, edge] = view.rect(plot)
  const [length, width] = (action.size as Point | undefined) ?? GARDEN_SIZES.pool // made by us
  const plan: Point = [length + 2 * POOL_SURROUND, width + 2 * POOL_SURROUND]
  const line = edge - (Math.max(distance ?? 0, POOL_SURROUND + FROM_HEDGE) + width / 2)
  const from = left + plan[0] / 2 + FROM_HEDGE
  const to = right - plan[0] / 2 - FROM_HEDGE
  const center = Array.from({ length: Math.max(0, Math.floor((to - from) / STEP) + 1) }, (_, k) =>
    view.place([from + k * STEP, line]),
  )
    .toSorted((a, b) => reachTowards(sides.back, b) - reachTowards(sides.back, a)) // behind the house
    .find((spot) => isClear(rectAround(spot, view.size(plan)), site.taken))
  if (!center) return null
  const { side: _, near: __, ...rest } = action
  return {
    ...rest,
    type: 'pool',
    size: [length, width],
    center: rounded(center),
    rotation: view.isTurned ? 90 : 0,
  }
}
