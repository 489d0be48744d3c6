/** "Entre la maison et la piscine": in the middle of what parts the two, and for a hedge or a fence across it. */
import type { Landmark, Place } from '../../language/places'
import type { Point, Rect } from '../../scene/fields'
import type { Site } from '../../scene/site'
import type { Action } from '../actions'
import { objectCalled, objectsNamed } from './settlePlace'

/** Null where one of them is not there. */
export function gapBetween({ between }: Place, site: Site): Gap | null {
  if (!between) return null
  const [a, b] = between
  const isPair = a.thing !== undefined && a.thing === b.thing
  const [first, second] = isPair
    ? objectsNamed(a.thing!, site).map(({ plan }) => plan)
    : [rectOf(a, site), rectOf(b, site)]
  if (!first || !second) return null
  const [x, y] = [0, 1].map((axis) => between1(first, second, axis)) as [Span, Span] // both
  return { x, y, isAlongX: y.apart > x.apart }
}

interface Span {
  from: number
  to: number
  apart: number // negative where they lie side by side
}

export interface Gap {
  x: Span
  y: Span
  isAlongX: boolean // what parts them runs along x
}

export const middleOf = ({ x, y }: Gap): Point => [(x.from + x.to) / 2, (y.from + y.to) / 2]

/** The line that hides one from the other. */
export function lineBetween(action: Action, place: Place, site: Site): Action | null {
  const gap = gapBetween(place, site)
  if (!gap) return null
  const [mx, my] = middleOf(gap)
  const { from, to } = gap.isAlongX ? gap.x : gap.y
  const half = Math.max(to - from, SHORTEST) / 2
  const ends = gap.isAlongX
    ? [
        [mx - half, my],
        [mx + half, my],
      ]
    : [
        [mx, my - half],
        [mx, my + half],
      ]
  return { ...action, points: ends.map((end) => end.map((value) => Math.round(value * 100) / 100)) }
}

const SHORTEST = 3

function between1(a: Rect, b: Rect, axis: number): Span {
  const [from, to] = [Math.max(a[axis]!, b[axis]!), Math.min(a[axis + 2]!, b[axis + 2]!)]
  return { from: Math.min(from, to), to: Math.max(from, to), apart: from - to }
}

function rectOf({ near, thing }: Landmark, site: Site): Rect | null {
  const { home, pools, terraces } = site
  if (thing) return objectCalled(thing, site)?.plan ?? null
  if (near === 'house') return home?.rect ?? null
  if (near === 'pool') return pools.at(-1)?.rect ?? null
  if (near === 'terrace') return terraces.at(-1)?.rect ?? null
  const door = near === 'garage' ? home?.garage : near === 'entrance' ? home?.entrance : null
  if (door) return [...door.point, ...door.point]
  return near === 'path' ? (objectCalled('path', site)?.plan ?? null) : null
}
