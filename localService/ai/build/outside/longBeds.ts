/** "Flower beds all along the front of the house": as long as the front, and open before its doors. */

import { mark, markAll, within } from '../../language/details'
import type { Place } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { overlaps } from '../../scene/plan'
import type { Site } from '../../scene/site'
import type { Action } from '../actions'
import { takeObjectSpot } from './objectSpot'

const WHOLE = /\b(?:tout|toute|all|whole|full|entire)\b.*\b(?:facade|devant|front)\b/
const ALONG_FRONT = /\b(?:along|long)\b.*\b(?:facade|devant|front)\b/
const isBesideDoor = ({ near, flanking }: Place) => near === 'entrance' && flanking !== undefined
const DEPTH = 1
const GAP = 0.1 // from the wall
const SHORTEST = 1.5
/**
 * Metres left open on each side of a door's middle: 2 m in all before the entrance, 3.6 m before
 * the garage.
 */
const HALF_WAY = { entrance: 1, garage: 1.8 }

/** Their corners. Null where another place is meant, or the front is no straight line. */
export function bedsAlongFront({ tokens, where, place }: Wish, { home, things }: Site): Point[][] | null {
  // Words taken for the place sit in `where`. Sorting by start puts them back in spoken order,
  // which both patterns depend on.
  const words = [...tokens, ...where.flatMap((phrase) => phrase.tokens)].toSorted((a, b) => a.start - b.start)
  const text = words.map((word) => word.text).join(' ')
  const isMeant = WHOLE.test(text) || (ALONG_FRONT.test(text) && !place.along) || isBesideDoor(place)
  const { rect, front, entrance, garage } = home ?? {}
  if (!isMeant || !rect || !front || !entrance) return null
  const [across, out] = front[0] === 0 ? ([0, 1] as const) : ([1, 0] as const) // the axes along the wall and away
  const way = Math.sign(front[out])
  // A rect is [x0, y0, x1, y1], so out + 2 is its far edge: a front facing +y takes y1, one facing
  // -y takes y0.
  const wall = rect[way > 0 ? out + 2 : out]!
  // An entrance more than half a metre off the edge means the front steps in or out, and a
  // straight bed would not follow it.
  if (Math.abs(entrance.point[out] - wall) > 0.5) return null
  const doors = [
    { at: entrance.point[across], half: HALF_WAY.entrance },
    ...(garage && garage.outward[out] === front[out]
      ? [{ at: garage.point[across], half: HALF_WAY.garage }]
      : []),
  ].toSorted((a, b) => a.at - b.at)
  // Stretch i runs from from[i] to to[i], one stretch more than there are doors, which must be
  // sorted for this. A wall from 0 to 12 with only an entrance at 6 gives 0 to 5 and 7 to 12.
  const from = [rect[across], ...doors.map(({ at, half }) => at + half)]
  const to = [...doors.map(({ at, half }) => at - half), rect[across + 2]!]
  // Facing the negative way, the outer edge is the smaller number: a wall at 0 gives -0.1 and
  // -1.1, and a Rect needs the lower one first.
  const [near, far] = [wall + way * GAP, wall + way * (GAP + DEPTH)].toSorted((a, b) => a - b) as [
    number,
    number,
  ]
  const beds = from.flatMap((start, i): Rect[] => {
    const end = to[i]!
    const bed: Rect = across === 0 ? [start, near, end, far] : [near, start, far, end]
    // A short or blocked stretch is dropped whole; the others keep their beds.
    return end - start >= SHORTEST && !things.some((thing) => overlaps(thing, bed)) ? [bed] : []
  })
  if (beds.length === 0) return null
  // Marked only once there are beds, so a null return leaves the words as they were.
  markAll({ tokens, where })
  return beds.map(cornersOf)
}

const BETWEEN_BEDS = 0.6
const IN_A_ROW = /^(?:rang|rangee|ligne|alignee?|row|line|cote)s?$/
const APART = /^(?:between|gaps?|apart|entre|ecart|espace|espacement)$/

/** "4 raised beds" lie side by side. Null for a single one, and where there is no room for all. */
export function bedsTogether(
  action: Action,
  count: number,
  { tokens, place }: Wish,
  site: Site,
): Action[] | null {
  const [length, depth] = (action.size ?? []) as number[] // ours
  if (action.type !== 'bed' || count < 2 || !length || !depth || action.near !== undefined) return null
  const said = tokens.filter(
    ({ text }, i) => IN_A_ROW.test(text) || (text === 'side' && tokens[i + 1]?.text === 'by'),
  )
  const apart = tokens.find(
    ({ unit, by }, i) =>
      unit === 'm' && by === undefined && tokens.slice(i + 1, i + 3).some(({ text }) => APART.test(text)),
  )
  const between = within(apart, 0.2, 5) ?? BETWEEN_BEDS
  // Without words for a row the beds form a near square: 5 of them lie 3 across and 2 deep.
  const across = said.length > 0 ? count : Math.ceil(Math.sqrt(count))
  const deep = Math.ceil(count / across)
  // There is one gap fewer than beds: 3 beds of 2 m, 0.6 m apart, take 3 * 2.6 - 0.6 = 7.2 m.
  const sides: Point = [across * (length + between) - between, deep * (depth + between) - between]
  // The block is placed as one object, so the spot is the middle of it all, and the gaps between
  // the beds count as taken too.
  const middle = takeObjectSpot(sides, 1, { ...place, side: place.side ?? 'back' }, site)
  if (!middle) return null
  mark(said)
  return Array.from({ length: count }, (_, k) => {
    // k fills a row before starting the next: with 3 across, k = 4 is column 1 of row 1, both
    // counted from 0.
    const x = middle[0]! - sides[0] / 2 + (k % across) * (length + between)
    const y = middle[1]! - sides[1] / 2 + Math.floor(k / across) * (depth + between)
    return { ...action, points: cornersOf([x, y, x + length, y + depth]) }
  })
}

const cornersOf = ([x0, y0, x1, y1]: Rect): Point[] =>
  [
    [x0, y0],
    [x1, y0],
    [x1, y1],
    [x0, y1],
  ].map(([x, y]): Point => [round(x!), round(y!)])

const round = (value: number) => Math.round(value * 100) / 100
