/**
 * Garden things whose place the request tells more exactly than the application reads: "at 4 m from the wall", "in the
 * back left corner", "instead of the pool". They are given points of the model.
 */

import { mark } from '../../language/details'
import type { Place } from '../../language/places'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { isInside, overlaps } from '../../scene/plan'
import type { SceneObject } from '../../scene/scene'
import { DEFAULT_FRONT, type Home, plotOf, type Site } from '../../scene/site'
import type { Action } from '../actions'
import { sidesOf } from '../sides'
import { lineBetween } from './between'
import { PLAN_SIZES, SHIFTS, takeObjectSpot } from './objectSpot'
import { gridAround, radiusOf, spotsInGrid, spotsInSameRow } from './plantRows'
import { poolAtEdge } from './poolAtEdge'

/** In metres, as the application builds them. */
const USUAL_SIZES: Readonly<Record<string, Point>> = {
  flowers: [4, 1.1],
  shrubs: [4, 1.1],
  vegetables: [5.4, 3],
  pool: [8, 4],
  terrace: [6, 4],
}
/** A crown may reach over what is beside it, but not over the corner of the plot. */
const TRUNK: Point = [0.6, 0.6]
export const POOL_SURROUND = 1.5

/** The action with its place, where there is room; else as it was. */
export function placeExactly(action: Action, wish: Wish, site: Site): Action {
  const { place, where } = wish
  const atHouse = action.type === 'terrace' ? terraceAtCorner(action, place, site) : null
  if (atHouse) return { ...action, points: atHouse }
  if (action.type === 'terrace' && place.corner && !where.some(({ tokens }) => tokens.some(isOfGround))) {
    for (const token of where.flatMap(({ tokens }) => tokens)) token.isLeft = true // that of an L, which nobody here knows
    return action
  }
  if (action.type === 'plant') {
    const corners = spotsInCorners(action, wish, site)
    if (corners) return { ...action, count: corners.length, positions: corners }
    const inGrid = spotsInSameRow(action, wish, site) ?? spotsInGrid(action, wish, site)
    if (inGrid) return { ...without(action, 'row'), positions: inGrid }
    const onTerrace = spotsOnTerrace(action, place, site)
    if (onTerrace) return { ...action, on: true, positions: onTerrace }
    const positions = spotsBesideDoor(action, place, site) ?? spotsTogether(action, place, site)
    return positions ? { ...action, positions } : action
  }
  const atEdge = poolAtEdge(action, place, site)
  if (atEdge) return atEdge
  const line = action.type === 'hedge' || action.type === 'fence' ? lineBetween(action, place, site) : null
  if (line) return line
  const points = action.type === 'path' ? (wayToEnd(place, site) ?? wayIntoPlot(action, place, site)) : null
  if (points) return { ...action, points }
  const size = planOf(action)
  if (!size || action.type === 'object' || 'positions' in action || !isExact(place, action)) return action
  const isByHouse = place.near === 'house' && place.side === undefined
  const spot =
    (isByHouse && takeObjectSpot(size, 1, { ...place, side: 'back' }, site)) ||
    takeObjectSpot(size, 1, place, site)
  return spot ? { ...action, ...placeFields(action, [spot[0]!, spot[1]!], site) } : action
}

const isOfGround = ({ text }: Token) =>
  /^(?:jardin|terrain|parcelle|garden|yard|plot|land|back|fond)$/.test(text)

/** "Behind the house, on the right": against the wall, up to its end. */
function terraceAtCorner(action: Action, { side, corner, ofHouse }: Place, { home }: Site): Point[] | null {
  if (!ofHouse || !corner || !side || side === 'around' || corner === 'around' || !home) return null
  const [length, width] = planOf(action)!
  const [out, aside] = [sidesOf(home.front)[side], sidesOf(home.front)[corner]]
  const [x0, y0, x1, y1] = home.rect
  const at = (away: number, inwards: number): Point => {
    const [x, y] = [out[0] * away - aside[0] * inwards, out[1] * away - aside[1] * inwards]
    return [round((out[0] + aside[0] > 0 ? x1 : x0) + x), round((out[1] + aside[1] > 0 ? y1 : y0) + y)]
  }
  return [at(0, 0), at(width, 0), at(width, length), at(0, length)]
}

const without = (action: Action, field: string): Action => {
  const { [field]: _, ...rest } = action
  return { ...rest, type: action.type }
}

/** "A birch in every corner" of the plot, or of the pool or terrace that is named. */
function spotsInCorners(action: Action, { tokens, mentions }: Wish, site: Site): Point[] | null {
  const at = tokens.findIndex(({ text }) => CORNERS.test(text))
  const each = tokens[at - 1]
  const isEach = each !== undefined && (/^(?:chaque|each|every|all)$/.test(each.text) || each.value === 4)
  const surface = mentions.includes('pool')
    ? site.pools.at(-1)
    : mentions.includes('terrace')
      ? site.terraces.at(-1)
      : null
  const plot = surface?.rect ?? plotOf(site)
  if (!isEach || !plot || surface === undefined) return null
  const inset = surface ? -0.8 : Math.max(1.5, radiusOf(action))
  const [x0, y0, x1, y1] = [plot[0] + inset, plot[1] + inset, plot[2] - inset, plot[3] - inset].map(
    round,
  ) as [number, number, number, number] // four, as before
  const corners: Point[] = [
    [x0, y0],
    [x1, y0],
    [x1, y1],
    [x0, y1],
  ]
  const middle: Point = [(plot[0] + plot[2]) / 2, (plot[1] + plot[3]) / 2]
  const isFree = ([x, y]: Point) =>
    isInside([x, y], site.parcel) && !site.taken.some((rect) => overlaps(rect, [x, y, x, y]))
  const spots = corners.map(([x, y]) => {
    const [inX, inY] = [Math.sign(middle[0] - x), Math.sign(middle[1] - y)]
    return FROM_CORNER.map(([a, b]): Point => [round(x + inX * a), round(y + inY * b)]).find(isFree)
  })
  if (spots.some((spot) => spot === undefined)) return null
  mark(tokens.slice(at - 1))
  return spots as Point[] // each was found
}

/** Where the corner itself is taken: inwards from it. */
const FROM_CORNER = [0, 1, 2, 3, 4, 5]
  .flatMap((a) => [0, 1, 2, 3, 4, 5].map((b): Point => [a, b]))
  .toSorted((a, b) => Math.hypot(...a) - Math.hypot(...b))

const CORNERS = /^(?:coins?|angles?|corners?)$/

/** "Three potted olive trees on the terrace": along the side that looks away from the house. */
function spotsOnTerrace(
  action: Action,
  { near, on, isNew }: Place,
  { terraces, home }: Site,
): Point[] | null {
  const terrace = terraces.at(-1)
  const count = Number(action.count)
  if (!on || near !== 'terrace' || isNew || !terrace || !home || count > MOST_ON_TERRACE) return null
  const [x0, y0, x1, y1] = terrace.rect
  const isAlongX = home.front[0] === 0
  const isBefore = isAlongX ? y0 + y1 < home.rect[1] + home.rect[3] : x0 + x1 < home.rect[0] + home.rect[2]
  const edge = isAlongX
    ? isBefore
      ? y0 + FROM_EDGE
      : y1 - FROM_EDGE
    : isBefore
      ? x0 + FROM_EDGE
      : x1 - FROM_EDGE
  const [from, to] = isAlongX ? [x0 + FROM_EDGE, x1 - FROM_EDGE] : [y0 + FROM_EDGE, y1 - FROM_EDGE]
  return Array.from({ length: count }, (_, k): Point => {
    const along = count === 1 ? from : from + ((to - from) * k) / (count - 1)
    return isAlongX ? [round(along), round(edge)] : [round(edge), round(along)]
  })
}

const MOST_ON_TERRACE = 6
const FROM_EDGE = 0.5

/** "Stepping stones to the end of the garden": straight on from the wall or terrace on that side. */
function wayToEnd({ side, isFar, along, corner, to, thing }: Place, site: Site): Point[] | null {
  const { home, terraces, pools, things } = site
  const plot = plotOf(site)
  if (!(isFar || along) || !side || side === 'around' || corner || to || thing || !home || !plot) return null
  const [x, y] = sidesOf(home.front)[side]
  const [across, out] = x === 0 ? ([0, 1] as const) : ([1, 0] as const)
  const way = x + y
  const edgeOf = (rect: Rect) => rect[way > 0 ? out + 2 : out]!
  const middle = (home.rect[across]! + home.rect[across + 2]!) / 2
  for (const shift of SHIFTS) {
    const lane = middle + shift
    const isOnLane = (rect: Rect) => rect[across]! < lane + HALF_PATH && rect[across + 2]! > lane - HALF_PATH
    const start =
      Math.max(
        ...[home.rect, ...terraces.map(({ rect }) => rect).filter(isOnLane)].map(
          (rect) => way * edgeOf(rect),
        ),
      ) * way
    const end = edgeOf(plot) - way * FROM_PLOT_EDGE
    const isBehind = (rect: Rect) => isOnLane(rect) && way * edgeOf(rect) > way * start
    if ([...things, ...pools.map(({ rect }) => rect)].some(isBehind) || way * (end - start) < 2) continue
    const at = (depth: number): Point =>
      across === 0 ? [round(lane), round(depth)] : [round(depth), round(lane)]
    return [at(start + way * 0.2), at(end)]
  }
  return null
}

/** On an empty plot: from the street to its middle, by the side that was said. */
function wayIntoPlot({ to, points }: Action, { side }: Place, site: Site): Point[] | null {
  const plot = site.isHouseNew || site.home || to || points ? null : plotOf(site)
  if (!plot) return null
  const [x, y]: Point = [round((plot[0] + plot[2]) / 2), round((plot[1] + plot[3]) / 2)]
  const street = DEFAULT_FRONT[1] > 0 ? plot[3] : plot[1]
  if (side !== 'left' && side !== 'right')
    return [
      [x, y],
      [x, street],
    ]
  const aside = round(x + (sidesOf(DEFAULT_FRONT)[side][0] * (plot[2] - plot[0])) / 3)
  return [
    [x, y],
    [aside, y],
    [aside, street],
  ]
}

const HALF_PATH = 0.7
const FROM_PLOT_EDGE = 1.5

/** "Three olive trees in the back corner", "an oak 5 m from the house": in a row at a distance, else close together. */
function spotsTogether(action: Action, place: Place, site: Site) {
  const isByGarage = place.near === 'garage' && place.side !== undefined && !place.flanking
  const away = isByGarage ? { distance: Math.max(2, 0.7 * radiusOf(action) + 1) } : {}
  const { corner, distance, isMiddle, near, side, between } = { ...away, ...place }
  const count = Number(action.count)
  if (!(corner || isMiddle || between || distance !== undefined) || count > MOST_TOGETHER) return null
  const crown = 2 * radiusOf(action)
  const isAside = side === 'left' || side === 'right'
  const isRow = action.row === true || (distance !== undefined && !corner)
  const across = isRow ? (isAside && !corner ? 1 : count) : Math.ceil(Math.sqrt(count))
  const deep = Math.ceil(count / across)
  const [edge] = corner ? [crown] : TRUNK
  const size: Point = [(across - 1) * crown + edge, (deep - 1) * crown + edge]
  const isByHouse = near === 'house' && side === undefined
  const spot =
    (isByHouse && takeObjectSpot(size, 1, { ...place, side: 'back' }, site)) ||
    takeObjectSpot(size, 1, { ...away, ...place }, site)
  if (!spot) return null
  return gridAround([spot[0]!, spot[1]!], { count, across, gap: crown })
}

const MOST_TOGETHER = 9

/** "An olive tree on each side of the door". */
function spotsBesideDoor(action: Action, { near, flanking, isNew }: Place, site: Site) {
  const { home, terraces, pools } = site
  const surface = near === 'terrace' ? terraces.at(-1) : near === 'pool' ? pools.at(-1) : undefined
  if (surface && flanking && home && !isNew)
    return freeOnes(spotsBesideSurface(action, surface.rect, home), site)
  const door = near === 'entrance' ? home?.entrance : near === 'garage' ? home?.garage : null
  if (!door || !flanking) return null
  const radius = Math.min(WIDEST_BY_DOOR, radiusOf(action))
  const [x, y] = door.outward
  return Array.from({ length: Number(action.count) }, (_, k) => {
    const aside = (k % 2 === 0 ? 1 : -1) * (radius + (near === 'garage' ? 1.7 : 0.8))
    const out = radius + 0.3 + 2 * radius * Math.floor(k / 2)
    return [round(door.point[0] + x * out - y * aside), round(door.point[1] + y * out + x * aside)]
  })
}

/** Left and right of it, and further from the house where there are more. */
function spotsBesideSurface(action: Action, [x0, y0, x1, y1]: Rect, { rect, front: [fx] }: Home): Point[] {
  const radius = radiusOf(action)
  const isAlongX = fx === 0
  const half = (isAlongX ? x1 - x0 : y1 - y0) / 2 + radius + 0.4
  const middle = [(x0 + x1) / 2, (y0 + y1) / 2] as const
  const away = isAlongX ? Math.sign(middle[1] - rect[3]) || 1 : Math.sign(middle[0] - rect[2]) || 1
  return Array.from({ length: Number(action.count) }, (_, k) => {
    const aside = (k % 2 === 0 ? 1 : -1) * half
    const along = away * 2 * radius * Math.floor(k / 2)
    const [x, y] = isAlongX ? [aside, along] : [along, aside]
    return [round(middle[0] + x), round(middle[1] + y)]
  })
}

/** Null where something stands in one of them, or the plot ends before it. */
const freeOnes = (spots: readonly Point[], { taken, parcel }: Site) =>
  spots.some(
    ([x, y]) =>
      !isInside([x, y], parcel) || taken.some(([x0, y0, x1, y1]) => x > x0 && x < x1 && y > y0 && y < y1),
  )
    ? null
    : spots

const WIDEST_BY_DOOR = 2.5

/** A terrace stands against the house unless it is told to stand elsewhere. */
const isExact = ({ corner, distance, near, ref, isFar, isMiddle, between }: Place, { type, count }: Action) =>
  (count ?? 1) === 1 &&
  (corner !== undefined ||
    isMiddle === true ||
    between !== undefined ||
    near === 'garage' ||
    distance !== undefined ||
    (type === 'terrace' && ((near !== undefined && near !== 'house') || ref !== undefined || isFar === true)))

/** Where something stood that is gone; null when the new does not fit there. */
export function placeInstead(action: Action, { plan }: SceneObject, site: Site): Action | null {
  const size = planOf(action)
  if (!plan || !size) return null
  const centre: Point = [(plan[0] + plan[2]) / 2, (plan[1] + plan[3]) / 2]
  const box: Rect = [
    centre[0] - size[0] / 2,
    centre[1] - size[1] / 2,
    centre[0] + size[0] / 2,
    centre[1] + size[1] / 2,
  ]
  const isFree = !site.taken.some((rect) => overlaps(rect, box) && !isSame(rect, plan))
  return isFree ? { ...action, ...placeFields(action, centre, site) } : null
}

const isSame = (a: Rect, b: Rect) => a.every((value, i) => Math.abs(value - b[i]!) < 0.05)

/** With the deck of a pool; null for what has no size of its own. */
export function planOf({ type, kind, size, area, spa, width, depth }: Action): Point | null {
  if (type === 'plant') return TRUNK
  if (type === 'object') {
    const usual = PLAN_SIZES[kind as keyof typeof PLAN_SIZES] // made from that table
    return [Number(width ?? usual[0]), Number(depth ?? usual[1])]
  }
  const usual = USUAL_SIZES[type === 'bed' ? String(kind) : type]
  if (!usual) return null
  const said = Array.isArray(size) ? (size as unknown as Point) : null // made by us
  const sides = typeof area === 'number' ? [Math.sqrt(area * 1.5), Math.sqrt(area / 1.5)] : usual
  const around = type === 'pool' && !spa ? 2 * POOL_SURROUND : 0
  const [long, short] = said ?? (sides as Point) // two numbers
  return [long + around, short + around]
}

function placeFields(action: Action, centre: Point, { home }: Site) {
  const [x, y] = [round(centre[0]), round(centre[1])]
  if (action.type === 'plant') return { positions: [[x, y]] }
  if (action.type === 'object') return { position: [x, y] }
  if (action.type === 'pool') return { center: [x, y] }
  const [length, width] = planOf(action)!
  const [fx, fy] = home?.front ?? DEFAULT_FRONT
  const corners = [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ] as const
  return {
    points: corners.map(([l, f]) => [
      round(x + (fy * l * length + fx * f * width) / 2),
      round(y + (-fx * l * length + fy * f * width) / 2),
    ]),
  }
}

const round = (value: number) => Math.round(value * 100) / 100
