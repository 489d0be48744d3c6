/** Plants in straight rows of their own: a square of birches, an orchard, one more in the row that is there. */
import { mark } from '../../../language/details'
import { isPlaced, type Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point } from '../../../scene/fields'
import { covers, extentOf, grown, middle, rounded } from '../../../scene/plan'
import { plotOf, type Site } from '../../../scene/site'
import type { Species } from '../../../words/garden'
import type { Action } from '../../actions'
import { PLANT_HEIGHTS } from '../../sizeWords'
import { groundBeside, isOpenAt, nearestTo } from './freeGround'

/** "Four birches in a square", "9 fruit trees in rows": as many across as deep. */
export function spotsInGrid(action: Action, { tokens, place }: Wish, site: Site): Point[] | null {
  const said = tokens.filter(({ text }) => IN_GRID.test(text))
  // A species without a height in the table compares as false, so it never counts as a tree here.
  const isTree = PLANT_HEIGHTS[action.species as Species] > 2 // low ones line a wall
  const isLine = isTree && said.length === 0 && action.row === true && isOnOneSide(place) // "10 fruit trees in a row"
  const count = Number(action.count)
  const plot = plotOf(site)
  const isClump = said.some(({ text }) => CLUMP.test(text))
  // Without `isFar`, a clump at the far end of a side still passes `isOnOneSide`; the distance is
  // used for the ground below.
  const { isFar, ...near } = place
  const isGroup = isClump && isOnOneSide(near)
  if (isClump && (place.near ?? place.thing) !== undefined) mark(said) // by the shed they stand close together anyhow
  // A row or a clump starts at two, but a grid needs its word and at least four plants.
  const isMany = isLine || isGroup ? count > 1 : said.length > 0 && count > 3
  if (!isMany || count > MOST_IN_GRID || !plot || action.bothSides) return null
  // The word just before the first grid word. With none said the index is -2, which gives
  // undefined.
  const rows = tokens[tokens.indexOf(said[0]!) - 1]
  const isCounted =
    rows?.value !== undefined && rows.unit === undefined && rows.value > 1 && rows.value < count // "in 3 rows"
  const side = isLine ? (place.side ?? 'back') : place.side
  const ground = side && side !== 'around' ? groundBeside(side, plot, site, isFar) : plot
  const [width, depth] = extentOf(ground)
  // Ten trees in a line are too many for one row of 7, so they make two rows of 5. Twelve "in 3
  // rows" give 4 in each; ten in a plain square give 4, the root rounded up.
  const along = isLine
    ? Math.ceil(count / Math.ceil(count / LONGEST_ROW))
    : Math.ceil(isCounted ? count / rows.value! : Math.sqrt(count))
  // On ground deeper than wide the rows turn to run along y: ten trees, 5 to a row, are then 2
  // across.
  const across = depth > width ? Math.ceil(count / along) : along
  const isFree = (spot: Point) => isOpenGround(spot, site) && covers(grown(ground, -FROM_EDGE), spot)
  const usual = (isGroup ? IN_CLUMP : 1) * 2 * radiusOf(action)
  const gaps = action.spacing ? [Number(action.spacing)] : isLine ? [usual] : [usual, 3, 2.5]
  // Every centre is tried at one distance before the next distance is used. A told spacing is
  // never changed.
  for (const gap of gaps)
    for (const centre of nearestTo(middle(ground), HALF_METRES)) {
      const spots = gridAround(centre, { count, across, gap })
      // One blocked plant rules out the whole grid; it isn't thinned or bent.
      if (!spots.every(isFree)) continue
      mark(isCounted ? [rows, ...said] : said)
      return spots
    }
  return null
}

/** Or nowhere in particular. */
const isOnOneSide = ({ side, ofHouse, inLine, ...more }: Place) =>
  side !== 'around' && !(side && (inLine || more.isFar)) && !isPlaced(more)

/**
 * Has to contain the words of `CLUMP` too, since a clump is looked for only among the words found
 * by this one.
 */
const IN_GRID = /^(?:rows|rangs|rangees|carre|square|grid|grille|clump|bosquet|verger|orchard)$/
const CLUMP = /^(?:clump|bosquet)$/
const IN_CLUMP = 0.6 // of the usual distance: crowns touch
const MOST_IN_GRID = 25
const LONGEST_ROW = 7
const FROM_EDGE = 1
const HALF_METRES = Array.from({ length: 41 }, (_, k) => (k - 20) / 2)

/** Paths are kept clear too. */
const isOpenGround = (spot: Point, { parcel, taken, objects }: Site) => {
  const paths = objects.flatMap(({ noun, plan }) => (noun === 'path' && plan ? [plan] : []))
  // Half a metre is kept between a trunk and whatever is taken.
  return isOpenAt(spot, { parcel, taken: [...taken, ...paths] }, { clearance: 0.5 })
}

/** "Another olive tree in line with the others", "encore 2 dans la même rangée": on from either end of the row. */
export function spotsInSameRow(action: Action, { noun, tokens, place }: Wish, site: Site): Point[] | null {
  const standing = site.objects.flatMap((one) => (one.noun === noun && one.plan ? [middle(one.plan)] : []))
  const said = tokens.filter(({ text }) => OF_ROW.test(text))
  if (action.row !== true || isPlaced(place) || standing.length < 2) return null
  const row = longestRow(standing)
  // Two plants are in line by nature, so without a word such as "same" it takes three to make a
  // row.
  if (row.length < (said.length === 0 ? 3 : 2)) return null
  const [first, second, last] = [row[0]!, row[1]!, row.at(-1)!]
  const gap = Number(action.spacing ?? apart(first, second))
  // The step from one plant to the next, in the direction from first to last: from (0, 0) to (6,
  // 8) with a gap of 5 it is (3, 4).
  const [dx, dy] = [0, 1].map((axis) => ((last[axis]! - first[axis]!) / apart(first, last)) * gap) as [
    number,
    number,
  ] // both
  const count = Number(action.count)
  const plot = plotOf(site)
  const isFree = (spot: Point) => isOpenGround(spot, site) && (!plot || covers(grown(plot, -FROM_EDGE), spot))
  const goOn = ([x, y]: Point, way: number) => {
    const spots = Array.from({ length: count }, (_, k) =>
      rounded([x + way * (k + 1) * dx, y + way * (k + 1) * dy]),
    )
    // Stops before the first blocked spot, so the row goes on without a hole.
    const end = spots.findIndex((spot) => !isFree(spot))
    return end < 0 ? spots : spots.slice(0, end)
  }
  // The end with more room is filled first, the other takes the rest: with room for 2 and 1, three
  // plants are split that way.
  const ends = [goOn(last, 1), goOn(first, -1)].toSorted((a, b) => b.length - a.length)
  const [[x, y], [nextX, nextY]] = [first, second]
  const between = rounded([(x + nextX) / 2, (y + nextY) / 2]) // where the row can't go on
  const isGap = count === 1 && ends.flat().length === 0 && isFree(between)
  const spots = isGap ? [between] : ends.flat().slice(0, count)
  // All or none: with too few spots the caller goes on to try a grid, and the words stay unmarked.
  if (spots.length < count) return null
  mark(said)
  return spots
}

const OF_ROW = /^(?:meme|same|autres?|others?|alignee?s?|alignement)$/
/**
 * Metres a plant may stand beside the line and still belong to the row.
 */
const OFF_LINE = 0.6

const apart = (a: Point, b: Point) => Math.hypot(b[0] - a[0], b[1] - a[1])

/** In its order; of scattered plants the two that stand closest. */
function longestRow(plants: readonly Point[]): Point[] {
  // Each pair once, the closest first. Two plants on one point are dropped, as their length of 0
  // would be divided by below.
  const pairs = plants
    .flatMap((a, i) => plants.slice(i + 1).map((b) => ({ a, b, length: apart(a, b) })))
    .filter(({ length }) => length > 0)
    .toSorted((one, other) => one.length - other.length)
  const rows = pairs.map(({ a, b, length }) => {
    // How far along the line from a to b, and below how far off it. With a at (0, 0) and b at (4,
    // 0), a plant at (8, 0.5) is 8 along and 0.5 aside, so it belongs.
    const along = ([x, y]: Point) => ((x - a[0]) * (b[0] - a[0]) + (y - a[1]) * (b[1] - a[1])) / length
    const aside = ([x, y]: Point) =>
      Math.abs((x - a[0]) * (b[1] - a[1]) - (y - a[1]) * (b[0] - a[0])) / length
    return plants.filter((plant) => aside(plant) < OFF_LINE).toSorted((p, q) => along(p) - along(q))
  })
  // Among rows of equal length the earlier stays, which is that of the closer pair. No pairs give
  // an empty row.
  return rows.reduce((best, row) => (row.length > best.length ? row : best), rows[0] ?? [])
}

interface Grid {
  count: number
  across: number // how many in each row along x
  /**
   * Metres between middles, along x and y alike.
   */
  gap: number
}

/**
 * Fills row by row and centres the full grid on the point: four with 2 across and a gap of 3 stand
 * 1.5 m off it each way. A last row that isn't full starts at the low x end.
 */
export const gridAround = ([x, y]: Point, { count, across, gap }: Grid): Point[] =>
  Array.from({ length: count }, (_, k) =>
    rounded([
      x + ((k % across) - (across - 1) / 2) * gap,
      y + (Math.floor(k / across) - (Math.ceil(count / across) - 1) / 2) * gap,
    ]),
  )

/** Of the crown. */
export const radiusOf = ({ height, species }: Action) =>
  (NARROW[species as string] ?? CROWN_SHARE) * Number(height ?? PLANT_HEIGHTS[species as Species]) // of our own table

/**
 * A tree of 5 m has a radius of 2.1 m, so its usual distance is 4.2 m.
 */
const CROWN_SHARE = 0.42 // of the height
const NARROW: Readonly<Record<string, number>> = { cypres: 0.1, bouleau: 0.2 }
