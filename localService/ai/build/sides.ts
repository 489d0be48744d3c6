/** Where things stand round the house: what "in front", "by the pool" and "to the north" mean on this plot. */
import { type Place, STEP_TOWARDS } from '../language/places'
import type { Point, Rect } from '../scene/fields'
import { distance, middle } from '../scene/plan'
import type { Site } from '../scene/site'
import type { COMPASS } from '../words/places'
import { turnPoint } from './turnBack'

export type StraightSide = 'front' | 'back' | 'left' | 'right'

/** Left and right are those of someone who looks at the front. */
export const sidesOf = ([x, y]: Point): Readonly<Record<StraightSide, Point>> => ({
  front: [x, y],
  back: [-x, -y],
  left: [y, -x],
  right: [-y, x],
})

export const stepTowards = (compass: keyof typeof COMPASS, { turn }: Site): Point =>
  turn === 0 ? STEP_TOWARDS[compass] : turnPoint(STEP_TOWARDS[compass], -turn)

export function sideTowards(compass: keyof typeof COMPASS, front: Point, site: Site): StraightSide {
  const [x, y] = stepTowards(compass, site)
  const sides = Object.entries(sidesOf(front)) as [StraightSide, Point][] // its own keys
  const facing = ([, [sideX, sideY]]: (typeof sides)[number]) => sideX * x + sideY * y
  return sides.reduce((best, side) => (facing(side) > facing(best) ? side : best))[0]
}

export const OPPOSITE = { front: 'back', back: 'front', left: 'right', right: 'left' } as const

/** On which side of the house something stands. */
export function sideOf(plan: Rect, { home }: Site): StraightSide | null {
  if (!home) return null
  const [homeX, homeY] = middle(home.rect)
  const [planX, planY] = middle(plan)
  const [width, depth] = [home.rect[2] - home.rect[0], home.rect[3] - home.rect[1]]
  const reach = ([x, y]: Point) => ((planX - homeX) * x) / width + ((planY - homeY) * y) / depth
  const sides = Object.entries(sidesOf(home.front)) as [StraightSide, Point][] // its own keys
  return sides.toSorted((a, b) => reach(b[1]) - reach(a[1]))[0]![0]
}

/** Metres within which one thing is "by" another. */
const NEAR = 4
const ON = 0.1

/** Null when the context does not tell. */
export function isAt(plan: Rect | null, place: Place, site: Site): boolean | null {
  const { home } = site
  if (!plan || !home) return null
  const door = place.near === 'garage' ? home.garage : place.near === 'entrance' ? home.entrance : null
  if (door) return distance(plan, [...door.point, ...door.point]) < NEAR
  const anchors = place.near === 'terrace' ? site.terraces : place.near === 'pool' ? site.pools : []
  if (anchors.length > 0) return anchors.some(({ rect }) => distance(plan, rect) < (place.on ? ON : NEAR))
  if (place.near === 'house') return distance(plan, home.rect) < NEAR
  if (!place.side || place.near || place.along) return null
  if (place.side === 'around') return true
  const [x, y] = sidesOf(home.front)[place.side]
  const [homeX, homeY] = middle(home.rect)
  const [planX, planY] = middle(plan)
  const [width, depth] = [home.rect[2] - home.rect[0], home.rect[3] - home.rect[1]]
  return (planX - homeX) * x + (planY - homeY) * y > (Math.abs(x) * width + Math.abs(y) * depth) / 2
}
