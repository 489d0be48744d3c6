/**
 * Garden things whose place the request tells more exactly than the application reads: "at 4 m from the wall", "in the
 * back left corner", "instead of the pool". They are given points of the model.
 */
import { mark } from '../../../language/details'
import { isPlaced, type Place } from '../../../language/places'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import type { Point } from '../../../scene/fields'
import { boundsOf, grown, overlaps, rounded, stepFrom } from '../../../scene/plan'
import { frontOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { sidesOf } from '../../sides'
import { outlookOf } from '../landmarks'
import { planOf } from '../planSizes'
import { lineBetween } from './between'
import { takeObjectSpot, takeSpotFor } from './objectSpot'
import { radiusOf, spotsInGrid, spotsInSameRow } from './plantRows'
import { spotsBetween, spotsInCorners, spotsOnBothSides, spotsOnTerrace, spotsTogether } from './plantSpots'
import { poolAtEdge } from './poolAtEdge'
import { wayBeside } from './wayBeside'
import { wayIntoPlot } from './wayThere'

/** The action with its place; null where another kind of place is meant, or there is no room. */
type Placer = (action: Action, wish: Wish, site: Site) => Action | null

/** The first that knows the place decides. */
const PLACERS: Readonly<Record<string, readonly Placer[]>> = {
  plant: [plantExactly],
  terrace: [terraceAtCorner, terraceInCorner, terraceBeforeRoom, onFreeGround],
  pool: [spaOnTerrace, (action, { place }, site) => poolAtEdge(action, place, site), onFreeGround],
  bed: [onFreeGround],
  hedge: [(action, { place }, site) => lineBetween(action, place, site)],
  fence: [(action, { place }, site) => lineBetween(action, place, site)],
  path: [
    (action, wish, site) => {
      const { place } = wish
      if (action.points ?? /^garden/.test(`${action.to}`)) return action
      const points = wayIntoPlot(action, place, site)
      return wayBeside(action, wish, site) ?? (points && { ...action, points })
    },
  ],
}

/** The action with its place, where there is room; else as it was. */
export function placeExactly(action: Action, wish: Wish, site: Site): Action {
  for (const place of PLACERS[action.type] ?? []) {
    const placed = place(action, wish, site)
    if (placed) return placed
  }
  return action
}

/** "A hot tub on the terrace", where that has room for it and its steps. */
export function spaOnTerrace(action: Action, { place }: Pick<Wish, 'place'>, site: Site): Action | null {
  if (!action.spa || !place.on || place.near !== 'terrace' || place.isNew) return null
  const [width, depth] = (action.size ?? USUAL_SPA) as Point
  const spot = takeObjectSpot([width + 0.7, depth + 1.5], 1, { ...place, atWall: true }, site)
  return spot && { ...action, on: true, center: [spot[0], spot[1]] }
}
const USUAL_SPA: Point = [2.2, 2.2]

function plantExactly(action: Action, wish: Wish, site: Site): Action | null {
  const { place } = wish
  const corners = spotsInCorners(action, wish, site)
  if (corners) return { ...action, count: corners.length, positions: corners }
  const inGrid = spotsInSameRow(action, wish, site) ?? spotsInGrid(action, wish, site)
  if (inGrid) {
    const { row: _, ...rest } = action
    return { ...rest, type: 'plant', positions: inGrid }
  }
  const onTerrace = spotsOnTerrace(action, place, site)
  if (onTerrace) return { ...action, on: true, positions: onTerrace }
  const between = spotsBetween(action, wish, site)
  if (between) return { ...action, count: between.length, positions: between }
  const positions = spotsOnBothSides(action, place, site) ?? spotsTogether(action, place, site)
  const isRowOfTrees =
    action.row === true && radiusOf(action) > 1 && action.side && !action.near && !place.atWall
  if (!positions && isRowOfTrees) return { ...action, near: 'boundary' } // "a row of poplars on the left"
  return positions && { ...action, positions }
}

/** "Behind the house, on the right": against the wall, up to its end. */
function terraceAtCorner(action: Action, { place }: Wish, { home }: Site): Action | null {
  const { side, corner, ofHouse } = place
  if (!ofHouse || !corner || !side || side === 'around' || corner === 'around' || !home) return null
  const [length, width] = planOf(action)!
  const [out, aside] = [sidesOf(home.front)[side], sidesOf(home.front)[corner]]
  const [x0, y0, x1, y1] = home.rect
  const end: Point = [out[0] + aside[0] > 0 ? x1 : x0, out[1] + aside[1] > 0 ? y1 : y0]
  const at = (away: number, inwards: number) => rounded(stepFrom(stepFrom(end, out, away), aside, -inwards))
  return { ...action, points: [at(0, 0), at(width, 0), at(width, length), at(0, length)] }
}

/** "A terrace off the kitchen": against its wall. */
function terraceBeforeRoom(action: Action, { place }: Wish, site: Site): Action | null {
  const outlook = outlookOf(place, site)
  if (!outlook) return null
  const [length, width] = planOf(action)!
  const corners: Point[] = [
    [0, -length / 2],
    [width, -length / 2],
    [width, length / 2],
    [0, length / 2],
  ]
  const points = corners.map(([away, aside]) =>
    rounded(stepFrom(outlook.point, outlook.outward, away, aside)),
  )
  const ground = grown(boundsOf(points), -EDGE)
  const isFree = !site.taken.some((rect) => overlaps(rect, ground))
  return isFree ? { ...action, points } : null
}

/** Neighbours that only touch are beside each other. */
const EDGE = 0.3

/** Unless it is that of the garden, the corner is that of an L, which nobody here knows. */
function terraceInCorner(action: Action, { place, where }: Wish): Action | null {
  const tokens = where.flatMap((phrase) => phrase.tokens)
  if (!place.corner || tokens.some(isOfGround)) return null
  for (const token of tokens) token.isLeft = true
  return action
}

const isOfGround = ({ text }: Token) =>
  /^(?:jardin|terrain|parcelle|garden|yard|plot|land|back|fond)$/.test(text)

function onFreeGround(action: Action, { place, word, tokens }: Wish, site: Site): Action | null {
  const [length, width] = planOf(action)!
  const round = action.type === 'bed' ? tokens.filter(({ text }) => ROUND.test(text)) : []
  if (round.length > 0) {
    const across = Math.round(20 * Math.sqrt((length * width) / Math.PI)) / 10
    const spot = takeSpotFor(
      [across, across],
      isPlaced(place) || place.isMiddle ? place : { side: 'back' },
      site,
    )
    if (spot) mark(round)
    return spot && { ...action, points: circleAround([spot[0], spot[1]], across / 2) }
  }
  const spotFor = (size: Point, there: Place) => {
    const spot = takeSpotFor(size, there, site)
    return spot && { ...action, ...placeFields({ ...action, size }, [spot[0], spot[1]], site) }
  }
  if (action.type === 'terrace' && word.some(isMereGround)) {
    const along: Point = [Math.max(length, width), Math.min(length, width)]
    return (
      spotFor(along, place) ??
      spotFor([along[1], along[0]], place) ?? // beside the house
      spotFor(along, { side: 'back', isFar: true })
    )
  }
  const isByRoom = outlookOf(place, site) !== null && (action.count ?? 1) === 1
  return isByRoom || isExact(place, action) ? spotFor([length, width], place) : null
}

const ROUND = /^(?:rond|ronde|round|circular|circulaire)$/

const circleAround = ([x, y]: Point, radius: number): Point[] =>
  Array.from({ length: 16 }, (_, k) => {
    const angle = (k * Math.PI) / 8
    return rounded([x + radius * Math.cos(angle), y + radius * Math.sin(angle)])
  })

/** "A gravel area" belongs to no house. */
const isMereGround = ({ text }: Token) => /^(?:area|espace|surface)$/.test(text)

/** A terrace stands against the house unless it is told to stand elsewhere. */
const isExact = ({ corner, distance, near, ref, isFar, isMiddle, between }: Place, { type, count }: Action) =>
  (count ?? 1) === 1 &&
  (corner !== undefined ||
    isMiddle === true ||
    between !== undefined ||
    near === 'garage' ||
    distance !== undefined ||
    (type === 'terrace' && ((near !== undefined && near !== 'house') || ref !== undefined || isFar === true)))

/** The fields that say where its middle is. */
export function placeFields(action: Action, centre: Point, site: Site) {
  if (action.type === 'plant') return { positions: [rounded(centre)] }
  if (action.type === 'object') return { position: rounded(centre) }
  if (action.type === 'pool') return { center: rounded(centre) }
  const [length, width] = planOf(action)!
  const corners = [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ] as const
  const points = corners.map(([along, out]) =>
    rounded(stepFrom(rounded(centre), frontOf(site), (out * width) / 2, (-along * length) / 2)),
  )
  return { points }
}
