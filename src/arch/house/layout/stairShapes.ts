/**
 * The ways in which stairs fit into a stairwell: half-turns with a landing, and straight flights.
 *
 * Each says where one steps on and off. A zone reaches as far as there is floor to stand on: a door in a side
 * wall needs some before the first step or behind the last, a door in front of the steps needs none.
 */
import { round4 } from '../../../geometry/plan/planGrid'
import { type PlanPoint, pointAhead, pointsBoundsXy } from '../../../geometry/plan/planVectors'
import { type PlanRect, rectCenter, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import { ROUNDING_SLACK, SAME_PLACE } from '../../../geometry/tolerances'
import type { PlanStair, Side, StairDirection, StairFlight } from '../records'
import { OPPOSITE_SIDE } from './sides'

const MAX_RUN = 0.28
const MAX_FLIGHT_WIDTH = 1
const MIN_HALF_TURN_WIDTH = 0.75
const MIN_HALF_TURN_RUN = 0.21
const FLIGHT_GAP = 0.1
const HEAD_SPACE = 0.3 // kept free behind the last step of a straight flight
const STEEP_RUN = 0.2
/** Steeper stairs are ladders, which only a stairwell gets that has no place for others. */
const LADDER_RUN = 0.13
/** Free floor at an end of the stairs, for a door in a side wall. */
const SIDE_DOOR_SPACE = { halfTurn: 0.85, straight: 0.65 }

export interface StairShape
  extends Pick<PlanStair, 'front' | 'flights' | 'blocks' | 'arrival' | 'guard' | 'bottomZone' | 'topZone'> {
  steep: boolean
}

interface Steps {
  count: number
  riser: number
}

/** Half-turns first, each from the first front to the last, then flights along the stairwell. */
export function* stairShapes(well: PlanRect, fronts: readonly Side[], steps: Steps): Generator<StairShape> {
  for (const space of [0, SIDE_DOOR_SPACE.halfTurn]) {
    for (const front of fronts) {
      const halfTurn = halfTurnStair(frameAt(well, front), steps, space)
      if (halfTurn) yield halfTurn
    }
  }
  const lengthwise = (['S', 'W', 'N', 'E'] as const)
    .map((front) => frameAt(well, front))
    .sort((a, b) => b.depth - a.depth)
  const spaces = [0, SIDE_DOOR_SPACE.straight]
  for (const foot of spaces) {
    for (const head of spaces) {
      for (const frame of lengthwise) yield* straightStairs(frame, steps, foot, head)
    }
  }
}

/** What a half-turn needs inside a stairwell with its doors at a narrow end. */
export function roomForStairs(count: number): { width: number; length: number } {
  return {
    width: 2 * MIN_HALF_TURN_WIDTH + FLIGHT_GAP,
    length: MAX_FLIGHT_WIDTH + Math.ceil(count / 2) * MIN_HALF_TURN_RUN,
  }
}

const AWAY: Record<Side, StairDirection> = { S: 'y', N: '-y', W: 'x', E: '-x' }

const WAYS: Record<StairDirection, PlanPoint> = { x: [1, 0], '-x': [-1, 0], y: [0, 1], '-y': [0, -1] }

/** Where a flight begins, in the middle of its first step's edge, and the way up. */
export function footOf({ rect, dir }: StairFlight): { foot: PlanPoint; d: PlanPoint } {
  const [x, y] = rectCenter(rect)
  const d = WAYS[dir]
  return { foot: [x - (d[0] * rectWidth(rect)) / 2, y - (d[1] * rectHeight(rect)) / 2], d }
}

/** A stairwell seen from one of its sides: u runs along that front, v away from it. */
interface Frame {
  front: Side
  along: number
  depth: number
  place(u0: number, u1: number, v0: number, v1: number): PlanRect
}

function frameAt(well: PlanRect, front: Side): Frame {
  const d = WAYS[AWAY[front]]
  const [along, depth] =
    d[0] === 0 ? [rectWidth(well), rectHeight(well)] : [rectHeight(well), rectWidth(well)]
  const corner = pointAhead(rectCenter(well), d, -depth / 2, along / 2)
  const place = (u0: number, u1: number, v0: number, v1: number) =>
    pointsBoundsXy([pointAhead(corner, d, v0, -u0), pointAhead(corner, d, v1, -u1)]).map(round4) as PlanRect
  return { front, along, depth, place }
}

/** Two parallel flights joined by a landing at the back: foot and head are both at the front. */
function halfTurnStair(
  { front, along, depth, place }: Frame,
  { count, riser }: Steps,
  space: number,
): StairShape | null {
  const first = Math.ceil(count / 2)
  const second = count - first
  const width = Math.min(MAX_FLIGHT_WIDTH, (along - FLIGHT_GAP) / 2)
  const going = Math.min(MAX_RUN, (depth - space - width) / first)
  if (width < MIN_HALF_TURN_WIDTH - ROUNDING_SLACK || going < LADDER_RUN) return null

  const run = round4(going)
  const turn = space + first * run
  const start = turn - second * run
  const landing = first * riser
  const up = place(along - width, along, space, turn)
  const back = place(0, width, start, turn)
  const foyer = space > 0 ? [place(0, along, 0, space)] : []
  return {
    front,
    steep: going < MIN_HALF_TURN_RUN - ROUNDING_SLACK,
    flights: [
      { rect: up, dir: AWAY[front], steps: first, riser, run, width, base: 0 },
      { rect: back, dir: AWAY[OPPOSITE_SIDE[front]], steps: second, riser, run, width, base: landing },
    ],
    blocks: [
      { rect: place(0, along, turn, depth), height: landing },
      { rect: back, height: landing },
    ],
    arrival: [...foyer, ...(second < first ? [place(0, width, space, start)] : [])],
    guard: space > 0 ? place(width, along, space, space) : null,
    bottomZone: foyer[0] ?? place(along - width - 0.1, along, 0, 0.6),
    topZone: foyer[0] ?? place(0, width + 0.1, 0, 0.6),
  }
}

/**
 * One flight away from the front, along either side of the stairwell. A side door also opens onto the first or
 * last step, and finds floor beside the last one where the well is wider than the flight.
 */
function straightStairs(
  { front, along, depth, place }: Frame,
  { count, riser }: Steps,
  footSpace: number,
  headSpace: number,
): StairShape[] {
  const width = Math.min(MAX_FLIGHT_WIDTH, along)
  const comfortable = Math.min(MAX_RUN, (depth - footSpace - Math.max(headSpace, HEAD_SPACE)) / count)
  const steep = comfortable < STEEP_RUN - ROUNDING_SLACK
  const run = round4(steep ? (depth - footSpace - headSpace) / count : comfortable)
  if (run < LADDER_RUN && footSpace + headSpace > 0) return []
  const head = footSpace + count * run
  const hasFloor = depth - head > SAME_PLACE
  const isWide = along - width > SAME_PLACE
  return (isWide ? [0, along - width] : [0]).map((u) => {
    const strip = (v0: number, v1: number) => place(u, u + width, v0, v1)
    const [from, to] = u > 0 ? [0, u] : [width, along] // beside the flight
    const flight = { dir: AWAY[front], steps: count, riser, run, width, base: 0 }
    return {
      front,
      steep,
      flights: [{ rect: strip(footSpace, head), ...flight }],
      blocks: [],
      arrival: hasFloor
        ? [place(0, along, head, depth), ...(isWide ? [place(from, to, head - run, head)] : [])]
        : [],
      guard: hasFloor && isWide ? place(from, to, head - run, head - run) : null,
      bottomZone: footSpace > 0 ? place(0, along, 0, footSpace + run) : strip(0, 0),
      topZone: hasFloor ? place(0, along, head - run, depth) : strip(depth, depth),
    }
  })
}
