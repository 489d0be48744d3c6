/** "Entre la maison et la piscine": in the middle of what parts the two, and for a hedge or a fence across it. */
import type { Landmark, Place } from '../../../language/places'
import type { Point, Rect } from '../../../scene/fields'
import { rounded } from '../../../scene/plan'
import type { Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { objectCalled, objectsNamed, rectNear } from '../landmarks'

interface Span {
  from: number
  to: number
  apart: number // negative where they lie side by side
}

interface Gap {
  x: Span
  y: Span
  isAlongX: boolean // what parts them runs along x
}

/** Null where one of them is not there. */
export function gapBetween({ between }: Place, site: Site): Gap | null {
  if (!between) return null
  const [a, b] = between
  const isPair = a.thing !== undefined && a.thing === b.thing
  const [first, second] = isPair
    ? objectsNamed(a.thing!, site).map(({ plan }) => plan)
    : [rectOf(a, site), rectOf(b, site)]
  if (!first || !second) return null
  const [x, y] = [spanBetween(first, second, 0), spanBetween(first, second, 1)]
  return { x, y, isAlongX: y.apart > x.apart }
}

const rectOf = ({ near, thing }: Landmark, site: Site): Rect | null =>
  thing ? (objectCalled(thing, site)?.plan ?? null) : rectNear(near, site)

function spanBetween(a: Rect, b: Rect, axis: 0 | 1): Span {
  const [from, to] = [Math.max(a[axis], b[axis]), Math.min(a[axis + 2]!, b[axis + 2]!)]
  return { from: Math.min(from, to), to: Math.max(from, to), apart: from - to }
}

export const middleOf = ({ x, y }: Gap): Point => [(x.from + x.to) / 2, (y.from + y.to) / 2]

/** The line that hides one from the other; what hides a shed stands before it, however far away it is seen from. */
export function lineBetween(action: Action, place: Place, site: Site): Action | null {
  const gap = gapBetween(place, site)
  if (!gap) return null
  const [first] = place.between!
  const hidden = first.thing ? rectOf(first, site) : null
  const [along, across] = gap.isAlongX ? ([0, 1] as const) : ([1, 0] as const)
  const middle = middleOf(gap)
  const span = gap.isAlongX ? gap.x : gap.y
  const [from, to] = hidden ? [hidden[along], hidden[along + 2]!] : [span.from, span.to]
  const half = Math.max(to - from, SHORTEST) / 2
  const line = hidden
    ? Math.min(Math.max(middle[across], hidden[across] - BEFORE), hidden[across + 2]! + BEFORE)
    : middle[across]
  const ends = [-half, half].map((end): Point => {
    const at = (from + to) / 2 + end
    return gap.isAlongX ? [at, line] : [line, at]
  })
  return { ...action, points: ends.map(rounded) }
}

const SHORTEST = 3
const BEFORE = 1.2
