/** "Line the olive trees up along the left side, 4 m apart": trees that stand already come into one row. */

import { mark } from '../../language/details'
import { SIDE_OF_LINE } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { overlaps } from '../../scene/plan'
import type { SceneObject } from '../../scene/scene'
import { DEFAULT_FRONT, plotOf, type Site } from '../../scene/site'
import { SHIFTS } from '../outside/spots/freeGround'
import { sideOf, sidesOf } from '../sides'
import { textOf } from './steps'

/**
 * Works out the steps that bring things already standing into one straight row along a side of the
 * plot. `stepsIntoRow` settles the side and the gap, then tries whole rows until the trunks in one
 * of them are all free, and returns one step per thing in the order given. It changes nothing in
 * the scene and marks the words only once a row is found.
 */
export const ROW = /\b(?:en ligne|en rang\w*|aligne[rz]?|line\w*|in a row|in 1 row|rows?)\b/
const FROM_EDGE = 2
const TRUNK = 0.4
const USUAL_GAP = 4

/** By how much each has to move. Undefined where no row is asked for, null where it has no room. */
export function stepsIntoRow(
  things: readonly SceneObject[],
  wish: Wish,
  site: Site,
): Point[] | null | undefined {
  const plot = plotOf(site)
  const { place } = wish
  if (!plot || !(place.inLine || place.along || ROW.test(textOf(wish)))) return undefined
  const first = things[0]!.plan
  // The side told comes first, then one named by way of a hedge or fence, then the side where the
  // first thing stands, and last the back.
  const said = wish.tokens.map(({ text }) => SIDE_OF_LINE.get(text)).find((one) => one !== undefined) // "la haie du fond"
  const side = place.side ?? said ?? (first && sideOf(first, site)) ?? 'back'
  // Next to a building or another thing there is no edge to follow, so the wish is left to the
  // other rules for places.
  const isAtEdge =
    !place.near && (!place.thing || place.isAmidst || place.thing === 'hedge' || place.thing === 'fence')
  if (side === 'around' || !isAtEdge) return undefined
  const [outX, outY] = sidesOf(site.home?.front ?? DEFAULT_FRONT)[side]
  const apart = wish.tokens.find(({ unit, by }) => unit === 'm' && by === undefined)
  const gap = apart?.value ?? USUAL_GAP
  const middle = [(plot[0] + plot[2]) / 2, (plot[1] + plot[3]) / 2] as const
  const edge = outX ? (outX > 0 ? plot[2] : plot[0]) : outY > 0 ? plot[3] : plot[1]
  const own = things.flatMap(({ plan }) => (plan ? [plan] : []))
  // What the things cover now is no obstacle, since they leave it.
  const standing = site.taken.filter((rect) => !own.some((plan) => overlaps(plan, rect)))
  const isFree = ([x, y]: Point) => {
    // Only the trunk needs free ground, 0.8 m square and over 1 m inside the plot; crowns may
    // overlap.
    const trunk: Rect = [x - TRUNK, y - TRUNK, x + TRUNK, y + TRUNK]
    const isInside = x > plot[0] + 1 && x < plot[2] - 1 && y > plot[1] + 1 && y < plot[3] - 1
    return isInside && !standing.some((rect) => overlaps(rect, trunk))
  }
  // Shifts along the edge are tried before the row goes a metre further in. With the edge at 30
  // the line is at 28, then 27, 26 and 25.
  for (const inwards of [0, 1, 2, 3])
    for (const shift of SHIFTS) {
      const line = edge - (outX || outY) * (FROM_EDGE + inwards)
      const spots = things.map((_, k): Point => {
        // Centred on the plot: three things 4 m apart stand at -4, 0 and 4 from its middle, plus
        // the shift.
        const along = (outX ? middle[1] : middle[0]) + shift + (k - (things.length - 1) / 2) * gap
        return outX ? [line, along] : [along, line]
      })
      if (!spots.every(isFree)) continue
      mark([...wish.tokens, ...wish.where.flatMap(({ tokens }) => tokens)])
      return spots.map(([x, y], k): Point => {
        // Without a plan there is nothing to measure from, and the step is zero.
        const [x0, y0, x1, y1] = things[k]!.plan ?? [x, y, x, y]
        return [round(x - (x0 + x1) / 2), round(y - (y0 + y1) / 2)]
      })
    }
  return null
}

const round = (length: number) => Math.round(length * 100) / 100
