/**
 * The staircase between two stair rooms that stand over one another: a half-turn with a landing where
 * it fits, else a straight flight.
 *
 * In a house of three storeys one staircase can start in the void of the one below. It has no floor to
 * stand on and is built as a slab, `STAIR_SLAB_THICKNESS` thick.
 */

import { round4 } from '../../../geometry/plan/planGrid'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import {
  intersectRects,
  isInsideRect,
  type PlanRect,
  rectHeight,
  rectWidth,
} from '../../../geometry/plan/rects'
import { PLAN_EPSILON, ROUNDING_SLACK, SAME_PLACE } from '../../../geometry/tolerances'
import type { RoomUsage } from '../catalogue/usages'
import type { LayoutFinding } from '../findings'
import type {
  LevelPlan,
  LevelWork,
  PlanStair,
  SharedPiece,
  Side,
  StairDirection,
  StairFlight,
} from '../records'

const TARGET_RISER = 0.175
const MAX_RUN = 0.28
const MAX_FLIGHT_WIDTH = 1
const MIN_HALF_TURN_WIDTH = 0.75
const MIN_HALF_TURN_RUN = 0.21
const FLIGHT_GAP = 0.1
const HEAD_SPACE = 0.3 // kept free behind the last step of a straight flight
const STEEP_RUN = 0.2

/** Measured upright, below the line through the inner corners of the steps; landings likewise. */
export const STAIR_SLAB_THICKNESS = 0.2

/** How much a neighbouring room invites the stairs to open towards it. */
const SIDE_WEIGHTS: Partial<Record<RoomUsage, number>> = {
  corridor: 3,
  entry: 2,
  living: 2,
  dining: 2,
  stairs: 0,
}

export function stairSideWeights(work: LevelWork, room: number): Record<Side, number> {
  const weights: Record<Side, number> = { N: 0, S: 0, E: 0, W: 0 }
  const { rooms } = work.plan
  for (const pieces of work.pairs.values()) {
    for (const piece of pieces) {
      if (piece.r1 !== room && piece.r2 !== room) continue
      const side = rectSideOfLine(rooms[room]!.rect, piece)
      const other = rooms[piece.r1 === room ? piece.r2 : piece.r1]!
      if (side) weights[side] += (piece.b - piece.a) * (SIDE_WEIGHTS[other.usage] ?? 1)
    }
  }
  return weights
}

function rectSideOfLine([x0, y0, x1, y1]: PlanRect, { axis, line }: SharedPiece): Side | null {
  const isOn = (edge: number) => Math.abs(line - edge) <= SAME_PLACE
  if (axis === 'x') return isOn(y0) ? 'S' : isOn(y1) ? 'N' : null
  return isOn(x0) ? 'W' : isOn(x1) ? 'E' : null
}

export function layoutStairs(
  lowerWork: LevelWork,
  upperWork: LevelWork,
  lower: number,
  upper: number,
  rise: number,
  findings: LayoutFinding[],
): PlanStair | null {
  const { index: level, rooms } = lowerWork.plan
  const lowerRoom = rooms[lower]!
  const footprint = intersectRects(lowerRoom.interior, upperWork.plan.rooms[upper]!.interior)
  if (!footprint) {
    findings.push({ kind: 'stairs-apart', level, room: lowerRoom.name })
    return null
  }
  const front = chooseFront(stairSideWeights(upperWork, upper), stairSideWeights(lowerWork, lower))
  const risers = Math.max(2, Math.round(rise / TARGET_RISER))
  const stair = { lower, upper, level, rise, front, footprint, headroom: Infinity }
  const halfTurn = halfTurnStair(footprint, front, risers, rise / risers)
  if (halfTurn) return { ...stair, ...halfTurn }
  const straight = straightStair(footprint, risers, rise / risers)
  if (straight.steep) findings.push({ kind: 'stairs-steep', level, room: lowerRoom.name })
  return { ...stair, ...straight.shape }
}

function chooseFront(upper: Record<Side, number>, lower: Record<Side, number>): Side {
  let front: Side = 'S'
  let best = -Infinity
  for (const side of ['S', 'N', 'W', 'E'] as const) {
    const score = 2 * upper[side] + lower[side] + (upper[side] > 0 && lower[side] > 0 ? 100 : 0)
    if (score <= best + PLAN_EPSILON) continue
    front = side
    best = score
  }
  return front
}

type StairShape = Pick<PlanStair, 'flights' | 'blocks' | 'bottomZone' | 'topZone'>

const AWAY: Record<Side, StairDirection> = { S: 'y', N: '-y', W: 'x', E: '-x' }
const TOWARDS: Record<Side, StairDirection> = { S: '-y', N: 'y', W: '-x', E: 'x' }

/** Two parallel flights joined by a landing at the back: foot and head are both at the front. */
function halfTurnStair(footprint: PlanRect, front: Side, risers: number, riser: number): StairShape | null {
  const frontIsX = front === 'S' || front === 'N'
  const along = frontIsX ? rectWidth(footprint) : rectHeight(footprint)
  const depth = frontIsX ? rectHeight(footprint) : rectWidth(footprint)
  const first = Math.ceil(risers / 2)
  const second = risers - first
  const width = Math.min(MAX_FLIGHT_WIDTH, (along - FLIGHT_GAP) / 2)
  const going = Math.min(MAX_RUN, (depth - width) / first)
  if (width < MIN_HALF_TURN_WIDTH - ROUNDING_SLACK || going < MIN_HALF_TURN_RUN - ROUNDING_SLACK) return null

  const run = round4(going)
  const turn = first * run
  const start = (first - second) * run
  const landing = first * riser
  /** u runs along the front, v away from it. */
  const place = (u0: number, u1: number, v0: number, v1: number) => {
    const [ax, ay] = fromFront(footprint, front, u0, v0)
    const [bx, by] = fromFront(footprint, front, u1, v1)
    const bounds = [Math.min(ax, bx), Math.min(ay, by), Math.max(ax, bx), Math.max(ay, by)]
    return bounds.map(round4) as PlanRect
  }
  const up = place(along - width, along, 0, turn)
  const back = place(0, width, start, turn)
  return {
    flights: [
      { rect: up, dir: AWAY[front], steps: first, riser, run, width, base: 0 },
      { rect: back, dir: TOWARDS[front], steps: second, riser, run, width, base: landing },
    ],
    blocks: [
      { rect: place(0, along, turn, depth), height: landing },
      { rect: back, height: landing },
    ],
    bottomZone: place(along - width - 0.1, along, 0, 0.6),
    topZone: place(0, width + 0.1, 0, 0.6),
  }
}

function fromFront([x0, y0, x1, y1]: PlanRect, front: Side, u: number, v: number): PlanPoint {
  if (front === 'S') return [x0 + u, y0 + v]
  if (front === 'N') return [x1 - u, y1 - v]
  return front === 'W' ? [x0 + v, y1 - u] : [x1 - v, y0 + u]
}

/**
 * One flight along the longer side, from its south-west end. Foot and head are entered from the ends
 * or from the side: the zones are deep enough there for a door to fit beside the first step.
 */
function straightStair(footprint: PlanRect, risers: number, riser: number) {
  const [x0, y0, x1, y1] = footprint
  const alongX = rectWidth(footprint) >= rectHeight(footprint)
  const length = alongX ? rectWidth(footprint) : rectHeight(footprint)
  const width = Math.min(MAX_FLIGHT_WIDTH, alongX ? rectHeight(footprint) : rectWidth(footprint))
  const comfortable = Math.min(MAX_RUN, (length - HEAD_SPACE) / risers)
  const steep = comfortable < STEEP_RUN - ROUNDING_SLACK
  const run = round4(steep ? length / risers : comfortable)
  const reach = risers * run
  const flight: StairFlight = {
    rect: alongX ? [x0, y0, x0 + reach, y0 + width] : [x0, y0, x0 + width, y0 + reach],
    dir: alongX ? 'x' : 'y',
    steps: risers,
    riser,
    run,
    width,
    base: 0,
  }
  const shape: StairShape = {
    flights: [flight],
    blocks: [],
    bottomZone: alongX ? [x0 - 0.1, y0, x0 + 0.9, y1] : [x0, y0 - 0.1, x1, y0 + 0.9],
    topZone: alongX ? [x0 + reach - 0.6, y0, x1 + 0.1, y1] : [x0, y0 + reach - 0.6, x1, y1 + 0.1],
  }
  return { shape, steep }
}

/** The middle of step k, counted from 0. */
export function stepCentre(flight: StairFlight, k: number): PlanPoint {
  const [x0, y0, x1, y1] = flight.rect
  const along = (k + 0.5) * flight.run
  if (flight.dir === 'x') return [x0 + along, (y0 + y1) / 2]
  if (flight.dir === '-x') return [x1 - along, (y0 + y1) / 2]
  return flight.dir === 'y' ? [(x0 + x1) / 2, y0 + along] : [(x0 + x1) / 2, y1 - along]
}

/**
 * The smallest clear height over the steps: under the upper floor, or under the ceiling above the
 * stair void, or under the next staircase where it hangs in that void.
 */
export function stairHeadroom(
  stair: PlanStair,
  lower: LevelPlan,
  upper: LevelPlan,
  slabThickness: number,
): number {
  const hole = upper.rooms[stair.upper]!.floor
  const hanging = upper.stairsUp.filter((next) => next.lower === stair.upper)
  let headroom = Infinity
  for (const flight of stair.flights) {
    for (let k = 0; k < flight.steps; k++) {
      const centre = stepCentre(flight, k)
      const inVoid = hole.some((rect) => isInsideRect(centre, rect))
      let ceiling = upper.z + (inVoid ? upper.height : -slabThickness)
      for (const next of hanging) ceiling = Math.min(ceiling, upper.z + stairUnderside(next, centre))
      headroom = Math.min(headroom, ceiling - lower.z - flight.base - (k + 1) * flight.riser)
    }
  }
  return round4(headroom)
}

/** Whether the staircase starts over the void of the one below, without a floor to stand on. */
export function startsInVoid(lower: LevelPlan, stair: PlanStair): boolean {
  return lower.stairsDown.some((below) => below.upper === stair.lower)
}

/** Height of a hanging staircase's underside at a point, over its lower floor; Infinity beside it. */
function stairUnderside(stair: PlanStair, point: PlanPoint): number {
  for (const flight of stair.flights) {
    if (!isInsideRect(point, flight.rect)) continue
    const [x0, y0, x1, y1] = flight.rect
    const [x, y] = point
    const along = { x: x - x0, '-x': x1 - x, y: y - y0, '-y': y1 - y }[flight.dir]
    return flight.base + (along / flight.run) * flight.riser - STAIR_SLAB_THICKNESS
  }
  const landing = stair.blocks.find((block) => isInsideRect(point, block.rect))
  return landing ? landing.height - STAIR_SLAB_THICKNESS : Infinity
}
