/**
 * What people mean by "near", "under" and "on each side", as lengths: by how many metres a thing misses its place, and
 * where it would stand best. A relation may give its things goals of their own, as "on each side" does.
 */
import type { StraightSide } from '../../../../shared/actions/garden'
import type { AskedPlace, PlaceRelation } from '../../../../shared/askedPlace'
import { dotXy, leftXy, type PlanPoint, pointAhead, subXy } from '../../../geometry/plan/planVectors'
import {
  gapBetween,
  insetRect,
  isInsideRect,
  type PlanRect,
  rectCenter,
  rectHeight,
  rectSize,
  rectWidth,
  shorterSide,
} from '../../../geometry/plan/rects'
import { isInsideRing } from '../../../geometry/polygon'
import { isPlantSpotFree } from '../../../site/garden/plantSpots'
import { boundsOfRing, HALF_HEDGE, parcelDepth, polylineDistance } from '../../../site/garden/siteQueries'
import { segmentCrossesPolygon } from '../../../site/scene/ringDistance'
import { rectCornersWorld, ringToWorld } from '../../../site/scene/worldPoints'
import type { Anchor, Ground } from './ground'

export interface Goal {
  off: (thing: PlanRect) => number // metres; 0 where it is kept
  best?: ((size: PlanPoint) => PlanPoint) | undefined // for its middle; else as near as can be to where it is
  nearly?: Goal['off'] | undefined // where there is no room: better than anywhere, and told
}

type Spot = Goal & { best: NonNullable<Goal['best']> }

interface Asking {
  asked: AskedPlace
  anchors: readonly Anchor[]
  ground: Ground
  count: number // of the things
  arePlants: boolean
}

/** Lists of goals, one for each thing: any of the lists will do. */
type Relation = (asking: Asking) => Goal[][]

const NEAR = 3
const PER_THING = 0.4 // several take more room
const OPPOSITE = 6
const APART = 2
const PAST_MIDDLE = 0.3
const SMALL_TREE = 2.5 // of the crown: its trunk needs room too
const PAST_END = 1
const LONG_GROUND = 5
const HIDING = 2 // how wide
const LONG_THING = 2.5 // a lounger may stand either way
const ROUND_TRUNK = 0.3 // of the crown on each side
const SMALL = 0.3 // a plant that finds room where any does
const AT_DISTANCE = 0.6
const FROM_CORNER = 6
const BESIDE = 0.4
const OFF_MIDDLE = 1
const AT_EDGE = 0.3 // of a terrace: things may reach as far over it, and trunks stand as far from it

export const goalsFor = (asking: Asking): Goal[][] => RELATIONS[asking.asked.relation](asking)

const RELATIONS: Readonly<Record<PlaceRelation, Relation>> = {
  near: byAny(nearGoal),
  facing: byAny(facingGoal),
  on: ({ anchors, count, arePlants }) => [
    Array.from({ length: count }, (_, k) =>
      nearest(
        anchors.map(({ rect }) => ({
          off: arePlants ? outside(insetRect(rect, AT_EDGE)) : overhang(rect),
          best: arePlants ? inCorner(rect, k) : shareOf(rect),
        })),
      ),
    ),
  ],
  half: byAny(({ rect }, { asked: { side = 'left' }, ground }) => halfGoal(rect, ground.ways[side])),
  middle: byAny(({ rect }) => ({
    off: (thing) => Math.max(0, Math.hypot(...subXy(rectCenter(thing), rectCenter(rect))) - OFF_MIDDLE),
    best: () => rectCenter(rect),
  })),
  under: byAny(underGoal),
  over: byAny(overGoal),
  apart: forAll(({ anchors }) => ({
    off: (thing) => Math.max(0, APART - Math.min(...anchors.map(({ rect }) => gapBetween(thing, rect)))),
  })),
  between: forAll(({ anchors: [a, b] }) => (a && b ? betweenGoal(a.rect, b.rect) : LOST)),
  beyond: forAll(beyondGoal),
  edge: forAll(edgeGoal),
  corner: ({ asked, ground, count }) =>
    cornersMeant(asked).map((ways) => cycle([cornerGoal(ways, ground)], count)),
  along: ({ anchors, count }) =>
    anchors.flatMap(({ rect }) =>
      [...acrossLong(rect), ...alongLong(rect)].map((way) => spread(rect, way, count)),
    ),
  bothSides: inPairs(({ rect, outward }) => {
    if (outward) return [[leftXy(outward), rightOf(outward)]]
    return isLong(rect) ? [acrossLong(rect)] : [acrossLong(rect), alongLong(rect)]
  }),
  around: roundIt,
}

/** Never kept: what it relates to isn't there. */
const LOST: Goal = { off: () => Number.POSITIVE_INFINITY, best: () => [0, 0] }

function forAll(goalOf: (asking: Asking) => Goal): Relation {
  return (asking) => [cycle([goalOf(asking)], asking.count)]
}

function byAny(goalOf: (anchor: Anchor, asking: Asking) => Goal): Relation {
  return forAll((asking) => nearest(asking.anchors.map((anchor) => goalOf(anchor, asking))))
}

function roundIt({ anchors, count, arePlants, ground: { site, toModel } }: Asking): Goal[][] {
  return anchors.map(({ rect: whole, isTree }) => {
    const rect = isTree ? insetRect(whole, ROUND_TRUNK * rectWidth(whole)) : whole
    const all = [...acrossLong(rect), ...alongLong(rect)]
    const open = all.filter((way) => {
      const [[x, y]] = ringToWorld(toModel, [spread(rect, way, 1)[0]!.best([1, 1])]) as [PlanPoint]
      return arePlants
        ? isPlantSpotFree({ ...site, plants: [] }, x, y, SMALL, false)
        : !site.houseFootprints.some((ring) => isInsideRing(x, y, ring))
    })
    const ways = open.length > 0 ? open : all // a terrace has the house on one side
    return inTurn(
      ways.map((way, k) => spread(rect, way, Math.ceil((count - k) / ways.length))),
      count,
    )
  })
}

/** Half of them on one side and half on the other; several pairs of sides may do. */
function inPairs(sidesOf: (anchor: Anchor) => PlanPoint[][]): Relation {
  return ({ anchors, count }) =>
    anchors.flatMap((anchor) =>
      sidesOf(anchor)
        .flatMap((ways) => (count === 1 ? ways.map((way) => [way]) : [ways]))
        .map((ways) => {
          const share = (k: number) => Math.ceil((count - k) / 2)
          return inTurn(
            ways.map((way, k) => spread(anchor.rect, way, share(k), anchor.outward)),
            count,
          )
        }),
    )
}

/** The first of each list, then the second. */
const inTurn = (lists: readonly (readonly Goal[])[], count: number): Goal[] =>
  Array.from({ length: count }, (_, k) => lists[k % lists.length]![Math.floor(k / lists.length)]!)

const cycle = (goals: readonly Goal[], count: number): Goal[] =>
  Array.from({ length: count }, (_, k) => goals[k % goals.length] ?? LOST)

/** By any of them; the first is the one to go to. */
const nearest = (goals: readonly Goal[]): Goal => ({
  off: (thing) => Math.min(Number.POSITIVE_INFINITY, ...goals.map(({ off }) => off(thing))),
  best: goals[0]?.best ?? LOST.best,
})

// ---- One thing ----

/** People measure from the trunk, and call near what the crown is near to. */
const measured = (thing: PlanRect, { distance }: AskedPlace, arePlants: boolean) =>
  arePlants && distance !== undefined ? middleOf(thing) : thing

function nearGoal({ rect }: Anchor, { asked, count, arePlants }: Asking): Goal {
  const { distance } = asked
  const more = count > 2 ? Math.min(count * PER_THING, NEAR) : 0
  return {
    off: (thing) =>
      Math.max(0, offLength(gapBetween(measured(thing, asked, arePlants), rect), distance) - more),
    best: () => rectCenter(rect),
  }
}

/** Before one of its sides, with nothing between; before a seat it is seen from there too. */
function facingGoal({ rect, outward, front = outward }: Anchor, { ground }: Asking): Goal {
  const { site, toModel } = ground
  const aside = front && leftXy(front)
  const middle = rectCenter(rect)
  return {
    off: (thing) => {
      const from = subXy(rectCenter(thing), middle)
      const isOfSide = [IN_X, IN_Y].some(([way]) => overlapAside(middleOf(thing), rect, way!) <= 0)
      const isBefore =
        !front || !aside ? isOfSide : dotXy(from, front) > 0.5 && Math.abs(dotXy(from, aside)) < 1
      const [eye, seen] = ringToWorld(toModel, [rectCenter(thing), middle]) as [PlanPoint, PlanPoint] // of two
      const hides = (ring: PlanPoint[]) =>
        isWide(ring) &&
        !isInsideRing(...eye, ring) &&
        !isInsideRing(...seen, ring) &&
        segmentCrossesPolygon(eye, seen, ring)
      return isBefore && !site.hard.some(hides) ? Math.max(0, gapBetween(thing, rect) - OPPOSITE) : 1
    },
    best: () => (front ? [middle[0] + 2 * front[0], middle[1] + 2 * front[1]] : middle),
  }
}

const isWide = (ring: PlanPoint[]) => {
  const [x0, y0, x1, y1] = boundsOfRing(ring)
  return Math.max(x1 - x0, y1 - y0) > HIDING
}

function offLength(gap: number, distance: number | undefined): number {
  if (distance === undefined) return Math.max(0, gap - NEAR)
  return Math.max(0, Math.abs(gap - distance) - AT_DISTANCE)
}

function overGoal({ rect, seats }: Anchor): Goal {
  const middle = rectCenter(rect)
  if (!seats) return { off: (thing) => outside(insetRect(thing, 0.2))(middleOf(rect)), best: () => middle }
  const away = shorterSide(rect) / 2 + POLE_GAP
  const isIn = (pole: PlanPoint) => seats.some((seat) => isInsideRect(pole, insetRect(seat, -POLE_GAP / 3)))
  const beside = [away, -away].map(
    (step): PlanPoint =>
      rectWidth(rect) < rectHeight(rect) ? [middle[0] + step, middle[1]] : [middle[0], middle[1] + step],
  )
  return {
    off: (thing) => (isIn(rectCenter(thing)) ? 1 : Math.max(0, outside(rect)(thing) - 2 * POLE_GAP)),
    best: () => beside.find((pole) => !isIn(pole)) ?? middle,
  }
}
const POLE_GAP = 0.25 // of two loungers

function underGoal({ rect, isTree }: Anchor): Goal {
  return {
    off: (thing) =>
      isTree
        ? Math.max(0, Math.hypot(...subXy(rectCenter(thing), rectCenter(rect))) - reachUnder(rect, thing))
        : outside(rect)(thing),
    best: () => rectCenter(rect),
  }
}

/** All of it has shade, or most of it under a small tree. */
const reachUnder = (crown: PlanRect, thing: PlanRect) => {
  const radius = rectWidth(crown) / 2
  const most = radius < SMALL_TREE ? 0.9 : 0.6
  return Math.max(radius - shorterSide(thing) / 2, most * radius)
}

/** At that end of it, clear of its middle. */
const halfGoal = (rect: PlanRect, way: PlanPoint): Goal => ({
  off: (thing) =>
    Math.max(outside(rect)(thing), PAST_MIDDLE - dotXy(subXy(rectCenter(thing), rectCenter(rect)), way)),
  best: (size) => broughtTo(rectCenter(rect), way, reach(rect, way) - halfOf(size, way)),
})

function betweenGoal(a: PlanRect, b: PlanRect): Goal {
  const span = (axis: 0 | 1) =>
    [Math.max(a[axis], b[axis]), Math.min(a[axis + 2]!, b[axis + 2]!)].sort((p, q) => p - q)
  const [[x0, x1], [y0, y1]] = [span(0), span(1)] as [[number, number], [number, number]] // two of each
  const gap: PlanRect = [x0, y0, x1, y1]
  const isAslant = [0, 1].every((k) => a[k]! > b[k + 2]! || b[k]! > a[k + 2]!) // neither lies before the other
  const detour = (thing: PlanRect) => gapBetween(thing, a) + gapBetween(thing, b) - gapBetween(a, b) - 1
  const off = outside(insetRect(gap, -0.5))
  return {
    off: isAslant ? (thing) => Math.min(off(thing), Math.max(0, detour(thing))) : off,
    best: () => rectCenter(gap),
  }
}

/** Beyond the wall on that side, and beside it; all of the garden lies behind the house. */
function beyondGoal({ asked, anchors, ground, arePlants }: Asking): Goal {
  const { side, distance, of = [] } = asked
  const isOfHouse = of.length === 0 || of[0] === 'house'
  const rect = anchors[0]?.rect ?? (isOfHouse ? (ground.house ?? middleOf(ground.plot)) : null)
  if (!rect || !side) return LOST
  const front = anchors[0]?.front // a seat has its own
  const way = front && side === 'front' ? front : front && side === 'back' ? turned(front) : ground.ways[side]
  const isWide = isOfHouse && (!ground.house || side === 'front' || side === 'back')
  const beyond = (thing: PlanRect) =>
    Math.max(
      0,
      reach(rect, way) - dotXy(rectCenter(thing), way),
      isOfHouse && distance === undefined
        ? 0
        : offLength(gapBetween(measured(thing, asked, arePlants), rect), distance),
    )
  const towardsOther = (thing: PlanRect) =>
    gapBetween(thing, rect) - Math.min(...ground.otherHouses.map((other) => gapBetween(thing, other)))
  return {
    off: (thing) => Math.max(beyond(thing), isWide ? towardsOther(thing) : overlapAside(thing, rect, way)),
    nearly: isOfHouse ? beyond : undefined,
    best: (size) => broughtTo(rectCenter(rect), way, reach(rect, way) + halfOf(size, way) + (distance ?? 1)),
  }
}

/** How far a thing stands aside of what lies that way. */
function overlapAside(thing: PlanRect, rect: PlanRect, way: PlanPoint): number {
  const axis = Math.abs(way[0]) > Math.abs(way[1]) ? 1 : 0
  return Math.max(rect[axis] - thing[axis + 2]!, thing[axis] - rect[axis + 2]!)
}

const middleOf = (rect: PlanRect): PlanRect => [...rectCenter(rect), ...rectCenter(rect)]

/** From the hedge or fence that runs there, or else from the neighbour's land. */
function edgeGoal({ asked, ground, arePlants }: Asking): Goal {
  const { side, distance } = asked
  const { plot, site, toModel, ways } = ground
  const sides = side ? [ways[side]] : Object.values(ways)
  return {
    off: (thing) => {
      const corners = rectCornersWorld(toModel, measured(thing, asked, arePlants))
      const gaps = corners.flatMap(([x, y]) => [
        parcelDepth(site, x, y),
        ...site.lines.map((line) => polylineDistance(x, y, line) - HALF_HEDGE),
      ])
      const gap = Math.max(0, Math.min(...gaps))
      const toSide = Math.min(...sides.map((way) => reach(plot, way) - reach(thing, way)))
      const isThere = !side || dotXy(subXy(rectCenter(thing), rectCenter(plot)), ways[side]) > 0 // and not all round
      return Math.max(offLength(gap, distance), side ? toSide - gap - NEAR : 0, isThere ? 0 : 1)
    },
    best: () => broughtTo(rectCenter(plot), sides[0]!, reach(plot, sides[0]!)), // one at least
  }
}

/** "In the back corner" is either of two. */
const cornersMeant = ({ side, corner }: AskedPlace) =>
  CORNERS.filter((both) => [side, corner].every((one) => !one || both.includes(one)))
const CORNERS = (['back', 'front'] as const).flatMap((deep) =>
  (['left', 'right'] as const).map((aside): StraightSide[] => [deep, aside]),
)

function cornerGoal(sides: readonly StraightSide[], { plot, ways }: Ground): Goal {
  const both = sides.map((side) => ways[side])
  const best = both.reduce((point, way) => broughtTo(point, way, reach(plot, way)), rectCenter(plot))
  return {
    off: (thing) => Math.max(0, ...both.map((way) => reach(plot, way) - reach(thing, way) - FROM_CORNER)),
    nearly: () => 0, // beside what stands there
    best: () => best,
  }
}

// ---- Several things in a line ----

/** Evenly along one side of it. */
function spread(rect: PlanRect, way: PlanPoint, count: number, outward?: PlanPoint): Spot[] {
  const along: PlanPoint = [Math.abs(way[1]), Math.abs(way[0])]
  const [length, middle] = [reach(rect, along) + reach(rect, [0 - along[0], 0 - along[1]]), rectCenter(rect)]
  const isAlong = ([x0, y0, x1, y1]: PlanRect) => {
    const [long, deep] = along[0] > 0 ? [x1 - x0, y1 - y0] : [y1 - y0, x1 - x0]
    return long > deep / 1.5 || deep < LONG_THING
  }
  return Array.from({ length: count }, (_, k) => ({
    off: (thing) =>
      Math.max(
        0,
        outward || isAlong(thing) ? 0 : 1, // a long bed lies beside it lengthwise
        outward ? 0 : Math.abs(dotXy(subXy(rectCenter(thing), middle), along)) - length / 2 - PAST_END,
        reach(rect, way) - dotXy(rectCenter(thing), way) - (outward ? 0.3 : 0),
        gapBetween(thing, rect) - NEAR,
      ),
    best: (size) => {
      const beside = broughtTo(middle, way, reach(rect, way) + halfOf(size, way) + BESIDE)
      const shift = ((k + 0.5) / count - 0.5) * length
      return outward
        ? pointAhead(beside, outward, 0.5 + halfOf(size, outward))
        : pointAhead(beside, along, shift)
    },
  }))
}

/** Of a path one walks between its sides; a bench has something at its ends. */
const isLong = (rect: PlanRect) => {
  const [width, depth] = rectSize(rect)
  return Math.max(width, depth) > Math.max(2 * Math.min(width, depth), LONG_GROUND)
}
const acrossLong = (rect: PlanRect): PlanPoint[] => (rectWidth(rect) >= rectHeight(rect) ? IN_Y : IN_X)
const alongLong = (rect: PlanRect): PlanPoint[] => (rectWidth(rect) >= rectHeight(rect) ? IN_X : IN_Y)
const IN_X = [-1, 1].map((x): PlanPoint => [x, 0])
const IN_Y = [-1, 1].map((y): PlanPoint => [0, y])
const turned = ([x, y]: PlanPoint): PlanPoint => [0 - x, 0 - y]
const rightOf = ([x, y]: PlanPoint): PlanPoint => [y, 0 - x]

// ---- Lengths ----

/** How far the rectangle reaches that way, along one of the axes. */
const reach = ([x0, y0, x1, y1]: PlanRect, [x, y]: PlanPoint) =>
  Math.abs(x) > Math.abs(y) ? (x > 0 ? x1 : 0 - x0) : y > 0 ? y1 : 0 - y0

/** As far that way as `reach` tells, along one of the axes. */
const broughtTo = ([x, y]: PlanPoint, way: PlanPoint, away: number): PlanPoint =>
  way[0] ? [way[0] * away, y] : [x, way[1] * away]

/** From the middle of a thing to its side. */
const halfOf = ([width, depth]: PlanPoint, [x, y]: PlanPoint) =>
  (Math.abs(x) * width + Math.abs(y) * depth) / 2

/** How far the middle of a thing lies outside. */
const outside = (rect: PlanRect) => (thing: PlanRect) => gapBetween(middleOf(thing), rect)

/** Beyond the edges, apart from a little. */
const overhang =
  ([x0, y0, x1, y1]: PlanRect) =>
  ([left, low, right, high]: PlanRect) =>
    Math.max(0, Math.max(x0 - left, y0 - low, right - x1, high - y1) - AT_EDGE)

/** Flower pots stand along the edge, beginning with the corners. */
const inCorner =
  ([x0, y0, x1, y1]: PlanRect, k: number) =>
  ([width, depth]: PlanPoint): PlanPoint => [
    k % 2 ? x1 - width / 2 : x0 + width / 2,
    k % 4 < 2 ? y0 + depth / 2 : y1 - depth / 2,
  ]

/** At one end, so that the middle stays free. */
const shareOf =
  ([x0, y0, x1, y1]: PlanRect) =>
  ([width, depth]: PlanPoint): PlanPoint => [
    x0 + width / 2 + Math.max(0, x1 - x0 - width) * 0.2,
    y0 + depth / 2 + Math.max(0, y1 - y0 - depth) * 0.2,
  ]
