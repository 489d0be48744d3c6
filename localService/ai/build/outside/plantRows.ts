/** Plants in straight rows of their own: a square of birches, an orchard, one more in the row that is there. */

import { mark } from '../../language/details'
import { isPlaced } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { isInside } from '../../scene/plan'
import { type Home, plotOf, type Site } from '../../scene/site'
import type { Species } from '../../words/garden'
import type { Action } from '../actions'
import { sidesOf } from '../sides'
import { PLANT_HEIGHTS } from '../sizeWords'

/** "Four birches in a square", "9 fruit trees in rows": as many across as deep. */
export function spotsInGrid(action: Action, { tokens, place }: Wish, site: Site): Point[] | null {
  const said = tokens.filter(({ text }) => IN_GRID.test(text))
  const isTree = PLANT_HEIGHTS[action.species as Species] > 2 // low ones line a wall
  // Such a line needs no word from IN_GRID: the row flag of the action is enough, as long as no
  // place was given.
  const isLine = isTree && said.length === 0 && action.row === true && !isPlaced(place) // "10 fruit trees in a row"
  const count = Number(action.count)
  const plot = plotOf(site)
  // A line starts at 2 plants, a grid at 4. A count that isn't a number fails both comparisons and
  // ends in null.
  const isMany = isLine ? count > 1 : said.length > 0 && count > 3
  if (!isMany || count > MOST_IN_GRID || !plot) return null
  // The token just before the first grid word. Without such a word the index is -2, which gives
  // undefined.
  const rows = tokens[tokens.indexOf(said[0]!) - 1]
  const isCounted =
    rows?.value !== undefined && rows.unit === undefined && rows.value > 1 && rows.value < count // "in 3 rows"
  const side = isLine && site.home ? 'back' : place.side
  // Without a house, or with "around", the whole plot is the ground.
  const ground = side && side !== 'around' && site.home ? groundBeside(site.home, side, plot) : plot
  const isDeep = ground[3] - ground[1] > ground[2] - ground[0]
  // Ten in a line exceed LONGEST_ROW, so they become two rows of 5. Nine "in 3 rows" give 3 a row,
  // and ten with no number of rows give 4, the root rounded up.
  const along = isLine
    ? Math.ceil(count / Math.ceil(count / LONGEST_ROW))
    : isCounted
      ? Math.ceil(count / rows.value!)
      : Math.ceil(Math.sqrt(count))
  // On ground deeper than wide the rows run along y: ten plants with 5 along stand 2 across and 5
  // deep.
  const across = isDeep ? Math.ceil(count / along) : along
  const goal: Point = [(ground[0] + ground[2]) / 2, (ground[1] + ground[3]) / 2]
  const steps = Array.from({ length: 41 }, (_, k) => (k - 20) / 2)
  // Candidate centres lie every half metre up to 10 m from the middle in x and y, nearest first,
  // so the first that fits is the most central.
  const centres = steps
    .flatMap((x) => steps.map((y): Point => [goal[0] + x, goal[1] + y]))
    .toSorted(
      (a, b) => Math.hypot(a[0] - goal[0], a[1] - goal[1]) - Math.hypot(b[0] - goal[0], b[1] - goal[1]),
    )
  const isFree = (spot: Point) => isOpenGround(spot, site) && isWithin(spot, ground)
  // A spacing that was asked for is the only one tried. Otherwise crowns that just touch come
  // first, then 3 m and 2.5 m; a line tries just the first of these.
  const gaps = action.spacing === undefined ? [2 * radiusOf(action), 3, 2.5] : [Number(action.spacing)]
  // Each gap is tried at all centres before the next one, so keeping the preferred spacing counts
  // for more than standing in the middle.
  for (const gap of isLine ? gaps.slice(0, 1) : gaps)
    for (const centre of centres) {
      const spots = gridAround(centre, { count, across, gap })
      if (!spots.every(isFree)) continue
      // The words are marked only once every plant has a spot; a null result leaves them unmarked.
      mark(isCounted ? [rows, ...said] : said)
      return spots
    }
  return null
}

/**
 * Keeps trunks more than 1 m inside each edge.
 */
const isWithin = ([x, y]: Point, [x0, y0, x1, y1]: Rect) =>
  x > x0 + 1 && x < x1 - 1 && y > y0 + 1 && y < y1 - 1

/** For a trunk; a crown may reach over what is beside it. */
const isOpenGround = ([x, y]: Point, { parcel, taken, objects }: Site) =>
  isInside([x, y], parcel) &&
  ![...taken, ...objects.flatMap(({ noun, plan }) => (noun === 'path' && plan ? [plan] : []))].some(
    ([x0, y0, x1, y1]) => x > x0 - 0.5 && x < x1 + 0.5 && y > y0 - 0.5 && y < y1 + 0.5,
  )

/** "Another olive tree in line with the others", "encore 2 dans la même rangée": on from either end of the row. */
export function spotsInSameRow(action: Action, { noun, tokens, place }: Wish, site: Site): Point[] | null {
  const standing = site.objects.flatMap((one): Point[] =>
    one.noun === noun && one.plan ? [[(one.plan[0] + one.plan[2]) / 2, (one.plan[1] + one.plan[3]) / 2]] : [],
  )
  const said = tokens.filter(({ text }) => OF_ROW.test(text))
  if (action.row !== true || isPlaced(place) || standing.length < 2) return null
  const row = longestRow(standing)
  // Two plants make a row only when words such as "same" or "others" say so; three in line are
  // enough by themselves.
  if (row.length < 3 && said.length === 0) return null
  const [first, second] = [row[0]!, row[1]!]
  const last = row.at(-1)!
  // Without a spacing that was asked for, the distance between the first two plants of the row is
  // carried on.
  const gap = Number(action.spacing ?? Math.hypot(second[0] - first[0], second[1] - first[1]))
  const length = Math.hypot(last[0] - first[0], last[1] - first[1])
  // The direction runs from first to last, so one plant slightly out of line hardly bends it. For
  // plants at x 0, 3 and 6 the step is 3 along x and 0 along y.
  const [dx, dy] = [((last[0] - first[0]) / length) * gap, ((last[1] - first[1]) / length) * gap]
  const goOn = ([x, y]: Point, way: number) => {
    const spots: Point[] = []
    for (let k = 1; k <= Number(action.count); k++) {
      const spot: Point = [round(x + way * k * dx), round(y + way * k * dy)]
      const plot = plotOf(site)
      // Stops at the first blocked spot instead of skipping it, so the row gets no hole.
      if (!isOpenGround(spot, site) || (plot && !isWithin(spot, plot))) break
      spots.push(spot)
    }
    return spots
  }
  // The end with more room is filled first and the other takes the remainder: for 3 plants, 2 may
  // go on one end and 1 on the other.
  const ends = [goOn(last, 1), goOn(first, -1)].toSorted((a, b) => b.length - a.length)
  const spots = ends.flat().slice(0, Number(action.count))
  // All or nothing: a row with room for just some of them is refused.
  if (spots.length < Number(action.count)) return null
  mark(said)
  return spots
}

const OF_ROW = /^(?:meme|same|autres?|others?|alignee?s?|alignement)$/
const OFF_LINE = 0.6

/** In its order; of scattered plants the two that stand closest. */
function longestRow(plants: readonly Point[]): Point[] {
  // Each pair once, closest first. Plants on the same point are dropped, as their distance of 0
  // would be a divisor below.
  const pairs = plants
    .flatMap((a, i) =>
      plants.slice(i + 1).map((b) => ({ a, b, apart: Math.hypot(b[0] - a[0], b[1] - a[1]) })),
    )
    .filter(({ apart }) => apart > 0)
    .toSorted((one, other) => one.apart - other.apart)
  // Every pair spans a line, which gathers the plants within OFF_LINE of it, sorted along it. For
  // a pair at (0, 0) and (3, 0), a plant at (6, 0.5) is 0.5 aside and joins at 6 along.
  const rows = pairs.map(({ a, b, apart }) => {
    const along = ([x, y]: Point) => ((x - a[0]) * (b[0] - a[0]) + (y - a[1]) * (b[1] - a[1])) / apart
    const aside = ([x, y]: Point) => Math.abs((x - a[0]) * (b[1] - a[1]) - (y - a[1]) * (b[0] - a[0])) / apart
    return plants.filter((plant) => aside(plant) < OFF_LINE).toSorted((p, q) => along(p) - along(q))
  })
  // Only a longer row replaces the best, so among equals the one from the closest pair stays.
  return rows.reduce((best, row) => (row.length > best.length ? row : best), rows[0] ?? [])
}

/** From the wall on that side to the edge of the plot. */
function groundBeside({ rect, front }: Home, side: 'front' | 'back' | 'left' | 'right', plot: Rect): Rect {
  // The direction has one component of 0, and on that axis the ground keeps the full extent of the
  // plot. For [0, 1] it runs from rect[3] to plot[3] in y.
  const [x, y] = sidesOf(front)[side]
  return [
    x > 0 ? rect[2] : plot[0],
    y > 0 ? rect[3] : plot[1],
    x < 0 ? rect[0] : plot[2],
    y < 0 ? rect[1] : plot[3],
  ]
}

const IN_GRID = /^(?:rows|rangs|rangees|carre|square|grid|grille)$/
const MOST_IN_GRID = 25
const LONGEST_ROW = 7

/**
 * Fills row by row along x, centred as if the last row were full. Five plants, 3 across with a gap
 * of 2, stand at x -2, 0 and 2, then at -2 and 0 in the second row.
 */
export const gridAround = (
  [x, y]: Point,
  { count, across, gap }: { count: number; across: number; gap: number },
) =>
  Array.from(
    { length: count },
    (_, k): Point => [
      round(x + ((k % across) - (across - 1) / 2) * gap),
      round(y + (Math.floor(k / across) - (Math.ceil(count / across) - 1) / 2) * gap),
    ],
  )

/** Of the crown. */
export const radiusOf = ({ height, species }: Action) =>
  (NARROW[species as string] ?? CROWN_SHARE) * Number(height ?? PLANT_HEIGHTS[species as Species]) // of our own table

const CROWN_SHARE = 0.42 // of the height
/**
 * These shares replace CROWN_SHARE: at 10 m high, a cypres has a radius of 1 m instead of 4.2 m.
 */
const NARROW: Readonly<Record<string, number>> = { cypres: 0.1, bouleau: 0.2 }
const round = (value: number) => Math.round(value * 100) / 100
