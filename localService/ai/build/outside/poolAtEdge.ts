/** "A pool along the right-hand fence, 2 m off it": its long side runs along that side of the plot. */

import type { Place } from '../../language/places'
import type { Point, Rect } from '../../scene/fields'
import { overlaps } from '../../scene/plan'
import { DEFAULT_FRONT, plotOf, type Site } from '../../scene/site'
import type { Action } from '../actions'
import { sidesOf } from '../sides'

const USUAL: Point = [8, 4]
/** Of coping and deck round the water. */
const SURROUND = 1.5
const FROM_HEDGE = 0.5
const STEP = 0.5

/** Null where that is not meant, or has no room. */
export function poolAtEdge(action: Action, { along, side, distance }: Place, site: Site): Action | null {
  const plot = plotOf(site)
  if (action.type !== 'pool' || action.spa || !along || !side || side === 'around' || !plot) return null
  const [x, y] = sidesOf(site.home?.front ?? DEFAULT_FRONT)[side]
  const [out, across] = x === 0 ? ([1, 0] as const) : ([0, 1] as const)
  const way = x + y
  const [length, width] = (action.size as Point | undefined) ?? USUAL // made by us
  const away = Math.max(distance ?? 0, SURROUND + FROM_HEDGE) + width / 2
  const line = plot[way > 0 ? out + 2 : out]! - way * away
  const half = length / 2 + SURROUND
  const from = plot[across]! + half + FROM_HEDGE
  const to = plot[across + 2]! - half - FROM_HEDGE
  const centres = Array.from({ length: Math.max(0, Math.floor((to - from) / STEP) + 1) }, (_, k): Point => {
    const at = from + k * STEP
    return out === 0 ? [line, at] : [at, line]
  })
  const back = sidesOf(site.home?.front ?? DEFAULT_FRONT).back
  const isFree = ([cx, cy]: Point) => {
    const reach = (axis: 0 | 1) => (axis === across ? half : width / 2 + SURROUND)
    const box: Rect = [cx - reach(0), cy - reach(1), cx + reach(0), cy + reach(1)]
    return !site.taken.some((rect) => overlaps(rect, box))
  }
  const center = centres
    .toSorted((a, b) => b[0] * back[0] + b[1] * back[1] - a[0] * back[0] - a[1] * back[1]) // behind the house
    .find(isFree)
  if (!center) return null
  const [cx, cy] = center.map((value) => Math.round(value * 100) / 100)
  const { side: _, near: __, ...rest } = action
  return { ...rest, type: 'pool', size: [length, width], center: [cx, cy], rotation: across === 0 ? 0 : 90 }
}
