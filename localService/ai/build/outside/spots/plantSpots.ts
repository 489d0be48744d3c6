/** Plants whose place the request tells exactly: in every corner, beside the door, in pots on the terrace. */
import { mark } from '../../../language/details'
import { findNouns } from '../../../language/nouns'
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point, Rect } from '../../../scene/fields'
import {
  cornersOf,
  grown,
  lookingAcross,
  lookingTo,
  middle,
  reachTowards,
  rectAround,
  rounded,
  stepFrom,
} from '../../../scene/plan'
import { type Home, plotOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { sidesOf } from '../../sides'
import { doorNear, outlookOf, surfaceNear } from '../landmarks'
import { TRUNK } from '../planSizes'
import { gapBetween, middleOf } from './between'
import { isOpenAt, nearestTo, occupy } from './freeGround'
import { takeSpotFor } from './objectSpot'
import { gridAround, radiusOf } from './plantRows'

/** "A birch in every corner" of the plot, or of the pool or terrace that is named. */
export function spotsInCorners(action: Action, { tokens, mentions }: Wish, site: Site): Point[] | null {
  const at = tokens.findIndex(({ text }) => CORNERS.test(text))
  const each = tokens[at - 1]
  const isEach = each !== undefined && (/^(?:chaque|each|every|all)$/.test(each.text) || each.value === 4)
  const named = [...mentions, ...findNouns(tokens.slice(at + 1)).map(({ id }) => id)] // "four shrubs, one at each corner of the pool"
  const near = (['pool', 'terrace'] as const).find((one) => named.includes(one))
  const house = named.includes('house') ? site.home?.rect : undefined
  const ground = near ? surfaceNear(near, site)?.rect : (house ?? plotOf(site))
  if (!isEach || !ground) return null
  const beside = near ? OUTSIDE_CORNER : radiusOf(action) + 0.3
  const corners = cornersOf(grown(ground, near || house ? beside : -Math.max(1.5, radiusOf(action))))
  const [x, y] = middle(ground)
  const spots = corners.map(rounded).map((corner) => {
    const inwards: Point = [Math.sign(x - corner[0]), Math.sign(y - corner[1])]
    return FROM_CORNER.map(([a, b]) =>
      rounded([corner[0] + inwards[0] * a, corner[1] + inwards[1] * b]),
    ).find((spot) => isOpenAt(spot, site))
  })
  if (spots.some((spot) => spot === undefined)) return null
  mark(tokens.slice(at - 1))
  return spots as Point[] // each was found
}

const CORNERS = /^(?:coins?|angles?|corners?)$/
const OUTSIDE_CORNER = 0.8 // of a pool or a terrace
/** Where the corner itself is taken: inwards from it. */
const FROM_CORNER = nearestTo([0, 0], [0, 1, 2, 3, 4, 5])

/** "Three potted olive trees on the terrace": along the side that looks away from the house. */
export function spotsOnTerrace(
  action: Action,
  { near, on, isNew, isMiddle }: Place,
  site: Site,
): Point[] | null {
  const terrace = surfaceNear(near, site)?.rect
  const count = Number(action.count)
  if (!on || near !== 'terrace' || isNew || isMiddle || !terrace || !site.home || count > MOST_ON_TERRACE)
    return null
  const view = lookingTo(wayOut(terrace, site.home))
  const [left, , right, far] = view.rect(terrace)
  const [from, to] = [left + FROM_EDGE, right - FROM_EDGE]
  return Array.from({ length: count }, (_, k) =>
    rounded(view.place([count === 1 ? from : from + ((to - from) * k) / (count - 1), far - FROM_EDGE])),
  )
}

const MOST_ON_TERRACE = 6
const FROM_EDGE = 0.5

/** To the front for what lies before the house, and to the back for what lies behind it. */
const wayOut = (rect: Rect, home: Home): Point => {
  const { front, back } = sidesOf(home.front)
  return reachTowards(front, middle(rect)) > reachTowards(front, middle(home.rect)) ? front : back
}

/** "An olive tree on each side of the door", or of the pool. */
export function spotsOnBothSides(action: Action, place: Place, site: Site) {
  const { near, flanking, isNew, atEnds, isAtGate } = place
  const { home } = site
  const surface = surfaceNear(near, site)?.rect
  if (flanking && surface && home && !isNew) {
    const spots = spotsBesideSurface(
      action,
      surface,
      atEnds ? lookingAcross(surface) : lookingTo(wayOut(surface, home)),
    )
    return spots.every((spot) => isOpenAt(spot, site)) ? spots : null
  }
  const door = isAtGate ? outlookOf(place, site) : doorNear(near, site)
  if (!flanking || !door) return null
  const radius = Math.min(WIDEST_BY_DOOR, radiusOf(action))
  const aside = radius + (near === 'garage' ? 1.7 : 0.8)
  return inPairs(action, (way, row) =>
    stepFrom(door.point, door.outward, radius + 0.3 + 2 * radius * row, way * aside),
  )
}

const WIDEST_BY_DOOR = 2.5

/** Left and right of it, and further from the house where there are more. */
function spotsBesideSurface(action: Action, surface: Rect, view: ReturnType<typeof lookingTo>): Point[] {
  const radius = radiusOf(action)
  const [left, , right] = view.rect(surface)
  const [x, y] = view.point(middle(surface))
  const aside = (right - left) / 2 + radius + 0.4
  return inPairs(action, (way, row) => view.place([x + way * aside, y + 2 * radius * row]))
}

const inPairs = ({ count }: Action, spotAt: (way: 1 | -1, row: number) => Point): Point[] =>
  Array.from({ length: Number(count) }, (_, k) => rounded(spotAt(k % 2 === 0 ? 1 : -1, Math.floor(k / 2))))

/** "Lavender between the terrace and the pool": a row all along what parts them, where no number is said. */
export function spotsBetween(action: Action, { place, counted }: Wish, site: Site): Point[] | null {
  const gap = gapBetween(place, site)
  const apart = Math.max(LEAST_APART, 2 * radiusOf(action))
  if (!gap || radiusOf(action) > WIDEST_AT_WALL) return null
  const { from, to } = gap.isAlongX ? gap.x : gap.y
  const most = Math.floor((to - from) / apart)
  const count = counted
    ? Number(action.count)
    : Math.min(MOST_TOGETHER, Math.floor(most / (place.kinds ?? 1)))
  const [x, y] = middleOf(gap)
  const spots = Array.from({ length: most }, (_, k): Point => {
    const along = (from + to) / 2 + (k - (most - 1) / 2) * apart
    return rounded(gap.isAlongX ? [along, y] : [x, along])
  })
  const free = spots.filter((spot) => isOpenAt(spot, site)).slice(0, count)
  if (free.length < Math.max(2, counted ? count : 0)) return null
  for (const spot of free) occupy(rectAround(spot, [apart / 2, apart / 2]), site)
  return free
}
const LEAST_APART = 0.9

/** "Three olive trees in the back corner", "an oak 5 m from the house": in a row at a distance, else close together. */
export function spotsTogether(action: Action, said: Place, site: Site): Point[] | null {
  const isByGarage = said.near === 'garage' && said.side !== undefined && !said.flanking
  const place = isByGarage ? { distance: Math.max(2, 0.7 * radiusOf(action) + 1), ...said } : said
  const { corner, distance, isMiddle, side, between } = place
  const count = Number(action.count)
  const isLow = radiusOf(action) < WIDEST_AT_WALL
  const garage = isLow && said.near === 'garage' && !said.side && !said.flanking ? site.home?.garage : null
  const outlook = outlookOf(place, site) ?? (garage && { outward: [garage.outward[1], garage.outward[0]] }) // beside it
  const isByDoor = said.near === 'entrance' && (side === 'left' || side === 'right')
  if (
    !(isByDoor || corner || isMiddle || between || distance !== undefined || outlook) ||
    count > MOST_TOGETHER
  )
    return null
  const gap = 2 * radiusOf(action)
  const isRow = isByDoor || Boolean(outlook) || action.row === true || (distance !== undefined && !corner)
  const isAside = outlook
    ? outlook.outward[0] !== 0
    : !isByDoor && (side === 'left' || side === 'right') && !corner
  const across = isRow ? (isAside ? 1 : count) : Math.ceil(Math.sqrt(count))
  const deep = Math.ceil(count / across)
  const edge = corner ? gap : TRUNK[0]
  const spot = takeSpotFor([(across - 1) * gap + edge, (deep - 1) * gap + edge], place, site)
  return spot && gridAround([spot[0], spot[1]], { count, across, gap })
}

const MOST_TOGETHER = 9
const WIDEST_AT_WALL = 0.8
