/** Another size for things that the application can only stretch: sheds, benches, beds, plants. */

import type { Point } from '../../scene/fields'
import type { SceneObject } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import type { Action } from '../actions'
import { stepToRoom } from './stepToRoom'

export type Measure = 'length' | 'width' | 'height' | 'area'

/** With the deck of a pool, and the posts of a fence. */
export function sizeNow(object: SceneObject | undefined, measure: Measure): number {
  const [x, y, z] = object?.size ?? [1, 1, 1]
  if (measure === 'area') return x * y
  return measure === 'height' ? z : measure === 'width' ? Math.min(x, y) : Math.max(x, y)
}

interface Scaling {
  measure: Measure
  times: number
  sides: readonly number[] | undefined // "4 × 3 m"
  isSaid: boolean // in numbers
}

/** "Twice as big", or as much of that as there is room for. Null where it can't grow at all. */
export function scaleAsFarAs(target: string, thing: SceneObject | undefined, scaling: Scaling, site: Site) {
  const now = (thing?.size?.slice(0, 2) ?? [1, 1]).toSorted((a, b) => b - a)
  for (const share of [1, 0.9, 0.8, 0.6, 0.4, 0.2]) {
    const part = (from: number, to: number) => from + share * (to - from)
    const times = part(1, scaling.times)
    const sides = scaling.sides?.toSorted((a, b) => b - a).map((side, i) => part(now[i]!, side))
    const actions = scaleTo(target, thing, { ...scaling, times, sides }, site)
    if (actions) return { actions, times, sides }
  }
  return null
}

/** The thing keeps its middle, or goes aside as far as it needs. Null where it would have no room. */
function scaleTo(
  target: string,
  thing: SceneObject | undefined,
  scaling: Scaling,
  site: Site,
): Action[] | null {
  const exact = factorsOf(thing, scaling, site)
  for (const factors of site.turn === 0 ? [exact, ...otherShapes(thing, exact, scaling)] : [exact]) {
    const grown = growTo(target, thing, factors, site)
    if (grown) return grown
  }
  return null
}

/** "4 × 3 m" may lie across, and a bed of one area may be longer, or wider. */
function otherShapes(
  thing: SceneObject | undefined,
  [x, y, z]: [number, number, number],
  { sides }: Scaling,
): number[][] {
  const [length, width] = thing?.size ?? [1, 1]
  if (sides) return [sidesAlong(width > length, sides, [length, width])]
  return (isFlat(thing) || thing?.noun === 'shed') && x === y
    ? PROPORTIONS.map((share) => [x * share, y / share, z])
    : []
}

const PROPORTIONS = [1.1, 1 / 1.1, 1.25, 1 / 1.25, 1.5, 1 / 1.5]

function growTo(
  target: string,
  thing: SceneObject | undefined,
  exact: readonly number[],
  site: Site,
): Action[] | null {
  const factors = exact.map((factor) => Math.max(Math.round(factor * 1000) / 1000, 0.1))
  const isEven = factors.every((factor) => factor === factors[0])
  const scale = { type: 'scale', target, factor: isEven ? factors[0] : factors }
  const isLarger = factors[0]! > 1 || factors[1]! > 1
  if (!thing?.plan || isIn(PLANTS, thing.noun) || !isLarger) return [scale]
  const [x0, y0, x1, y1] = thing.plan
  const [moreX, moreY] = [((x1 - x0) * (factors[0]! - 1)) / 2, ((y1 - y0) * (factors[1]! - 1)) / 2].map(
    (more) => more && more + (isFlat(thing) ? ROUNDING : 0),
  ) as [number, number]
  const aside = stepToRoom([x0 - moreX, y0 - moreY, x1 + moreX, y1 + moreY], [thing.plan], site)
  if (!aside) return null
  return aside.some((step) => step !== 0) ? [{ type: 'move', target, by: [...aside, 0] }, scale] : [scale]
}

/** Of the places that the application tells. */
const ROUNDING = 0.1

/** Along x, y and up. Only the measure that was told changes; what grows keeps its shape, and so does the height of a roof. */
function factorsOf(
  thing: SceneObject | undefined,
  { measure, times, sides, isSaid }: Scaling,
  { turn }: Site,
): [number, number, number] {
  const isRound = thing?.noun === 'parasol' && measure !== 'height'
  if (isRound && isSaid && !sides) return [times, times, 1]
  const isWhole = !thing || isIn(PLANTS, thing.noun) || (!isSaid && !isFlat(thing)) || turn !== 0 // it is stretched along the model's axes
  if (isWhole) return [times, times, ROOFED.has(thing?.noun ?? null) ? 1 : times]
  if (!sides && (measure === 'area' || !isSaid)) return [Math.sqrt(times), Math.sqrt(times), 1]
  if (!sides && measure === 'height') return [1, 1, times]
  const [x, y] = thing.size ?? [1, 1]
  if (sides) return sidesAlong(x >= y, sides, [x, y])
  const [length, width] = measure === 'length' ? [times, 1] : [1, times]
  return x >= y ? [length, width, 1] : [width, length, 1]
}

const ROOFED = new Set<Noun | null>(['shed', 'carport', 'pergola'])

/** The longer side along x, or along y. */
function sidesAlong(isAlongX: boolean, sides: readonly number[], [x, y]: Point): [number, number, number] {
  const [long, short] = [Math.max(...sides), Math.min(...sides)]
  return isAlongX ? [long / x, short / y, 1] : [short / x, long / y, 1]
}

/** They are as large as the ground that they cover. */
const FLAT: readonly (Noun | null)[] = ['flowers', 'shrubs', 'vegetables']
const isFlat = (thing: SceneObject | undefined) => thing !== undefined && FLAT.includes(thing.noun)
