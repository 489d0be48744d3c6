/** Paths that end at no thing: at the end of the garden, or in the middle of an empty plot. */
import { mark } from '../../../language/details'
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point, Rect } from '../../../scene/fields'
import { lookingTo, middle, rounded } from '../../../scene/plan'
import { DEFAULT_FRONT, plotOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { sidesOf } from '../../sides'
import { isClear, SHIFTS } from './freeGround'

const HALF_PATH = 0.7
const FROM_PLOT_EDGE = 1.5
const FROM_WALL = 0.2
const SHORTEST = 2

/** "Stepping stones to the end of the garden": straight on from the wall or terrace on that side. */
export function wayToEnd({ side, isFar, along, corner, to, thing }: Place, site: Site): Point[] | null {
  const { home, terraces, pools, things } = site
  const plot = plotOf(site)
  if (!(isFar || along) || !side || side === 'around' || corner || to || thing || !home || !plot) return null
  const view = lookingTo(sidesOf(home.front)[side])
  const [left, , right, wall] = view.rect(home.rect)
  const end = view.rect(plot)[3] - FROM_PLOT_EDGE
  const decks = terraces.map(({ rect }) => view.rect(rect))
  const obstacles = [...things, ...pools.map(({ rect }) => rect)].map(view.rect)
  for (const shift of SHIFTS) {
    const lane = (left + right) / 2 + shift
    const isOnLane = ([x0, , x1]: Rect) => x0 < lane + HALF_PATH && x1 > lane - HALF_PATH
    const start = Math.max(wall, ...decks.filter(isOnLane).map(([, , , far]) => far))
    const isBarred = obstacles.some((rect) => isOnLane(rect) && rect[3] > start)
    if (!isBarred && end - start >= SHORTEST)
      return [start + FROM_WALL, end].map((ahead) => rounded(view.place([lane, ahead])))
  }
  return null
}

/** "A track from the road round to the back of the house": past the end of the house that has room for it. */
export function wayRound({ width = PATH }: Action, wish: Wish, site: Site): Point[] | null {
  const { side, isFar, along, corner, to, thing, near } = wish.place
  const { home, things, pools } = site
  const plot = plotOf(site)
  const said = wish.tokens.filter(({ text }) => FROM_STREET.test(text))
  const isElsewhere =
    (along ?? corner ?? thing ?? near) !== undefined || (to !== undefined && to !== 'garden')
  if (side !== 'back' || isElsewhere || said.length === 0 || !home || !plot) return null
  const view = lookingTo(home.front)
  const [left, far, right, street] = view.rect(plot)
  const [start, back, end] = view.rect(home.rect)
  const ends = [...(isFar ? [far + FROM_PLOT_EDGE] : []), back - BEHIND] // something may stand at the far end
  const half = Number(width) / 2
  const obstacles = [...things, ...pools.map(({ rect }) => rect)].map(view.rect)
  const isFree = ([lane, last]: Point) =>
    lane - half > left && lane + half < right && isClear([lane - half, last, lane + half, street], obstacles)
  const lanes = BESIDE.flatMap((gap) => [end + gap + half, start - gap - half])
  const way = ends.flatMap((last) => lanes.map((lane): Point => [lane, last])).find(isFree)
  if (!way) return null
  mark(said)
  return [way[1], street].map((ahead) => rounded(view.place([way[0], ahead])))
}
const FROM_STREET = /^(?:street|road|rue|route|round|around|contourn\w*)$/
const PATH = 2 * HALF_PATH
const BESIDE = [0.5, 1, 1.5, 2, 3, 4]
const BEHIND = 3

/** On an empty plot: from the street to its middle, by the side that was said. */
export function wayIntoPlot({ to, points }: Action, { side }: Place, site: Site): Point[] | null {
  const plot = site.isHouseNew || site.home || to || points ? null : plotOf(site)
  if (!plot) return null
  const view = lookingTo(DEFAULT_FRONT)
  const [left, , right, street] = view.rect(plot)
  const [x, y] = rounded(middle(plot))
  const way = side === 'left' || side === 'right' ? sidesOf(DEFAULT_FRONT)[side][0] : 0
  const [aside] = rounded([x + (way * (right - left)) / 3, 0])
  return way === 0
    ? [
        [x, y],
        [x, street],
      ]
    : [
        [x, y],
        [aside, y],
        [aside, street],
      ]
}
