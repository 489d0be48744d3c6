/**
 * Where a run crosses the partitions between its two ends: where the wall is free, with short ways along
 * the walls in between. The cheapest way over all the places where it could cross.
 */

import { clampValue, round4 } from '../../../geometry/plan/planGrid'
import type { Side } from '../../house/records'
import type { LevelContext, RoomLink, RoutingLane, RoutingZone, RunEndpoint } from '../builder/records'
import { alongSide } from '../plan/sides'
import { type CrossingPlaces, findCrossingPlaces } from './crossingPlaces'
import { roomCrossingPenalty } from './lanes'
import { type LoopPosition, laneLoop, loopDistance, loopPosition, pointOffWall } from './perimeter'
import { mayCross, roomBehind } from './roomPath'

export interface CrossingStep {
  room: number // entered
  exitSide: Side // of the room left
  x: number // position along it
}

/** A run that has just entered a room, or starts there. */
interface Arrival {
  room: number
  at: LoopPosition
  cost: number
  previous: Arrival | null
  step: CrossingStep | null
  link: RoomLink | null // it came through
}

/** One place where a link can be crossed, seen from both rooms. */
interface Door {
  x: number
  a: LoopPosition
  b: LoopPosition
  intoA: Arrival | null // the cheapest so far
  intoB: Arrival | null
}

const CROSSING_COST = 0.4

/**
 * Null when the end cannot be reached; empty within one room. `places` may be shared by searches between
 * which nothing is reserved.
 */
export function findLinkCrossings(
  lv: LevelContext,
  zone: RoutingZone,
  start: RunEndpoint,
  end: RunEndpoint,
  lane: RoutingLane,
  { anyRoom = false, places = new Map() }: { anyRoom?: boolean; places?: CrossingPlaces } = {},
): CrossingStep[] | null {
  if (start.rc === end.rc) return []
  const goalRoom = end.rc.room.index
  const loops = lv.rooms.map((rc) => laneLoop(rc, lane.o))
  const references = [start, end].map(({ rc, pos, approach }) => approach[0] ?? pointOffWall(rc, pos, lane.o))
  const doors = new Map<RoomLink, { penalty: number; list: Door[] }>()
  const doorsOf = (link: RoomLink) => {
    const known = doors.get(link)
    if (known) return known
    const { pieces, penalty } = findCrossingPlaces(lv, zone, link, anyRoom, places)
    const wanted = references.map((point) => alongSide(link.sa, point))
    const positions = pieces.flatMap(([a, b]) =>
      [a, b, (a + b) / 2, ...wanted.map((x) => clampValue(x, a, b))].map(round4),
    )
    const list = [...new Set(positions)].map((x): Door => {
      const a = loopPosition(loops[link.a]!, { side: link.sa, s: x })
      const b = loopPosition(loops[link.b]!, { side: link.sb, s: x })
      return { x, a, b, intoA: null, intoB: null }
    })
    const found = { penalty, list }
    doors.set(link, found)
    return found
  }

  const goalAt = loopPosition(loops[goalRoom]!, end.pos)
  const startRoom = start.rc.room.index
  const startAt = loopPosition(loops[startRoom]!, start.pos)
  const open = new Set<Arrival>([
    { room: startRoom, at: startAt, cost: 0, previous: null, step: null, link: null },
  ])
  let goal: Arrival | null = null
  let goalCost = Infinity
  while (open.size > 0) {
    const from = takeCheapest(open)
    if (from.cost >= goalCost) break
    const loop = loops[from.room]!
    if (from.room === goalRoom) {
      const cost = from.cost + loopDistance(loop, from.at, goalAt)
      if (cost < goalCost) {
        goal = from
        goalCost = cost
      }
      continue
    }
    for (const link of lv.links) {
      const room = link === from.link ? null : roomBehind(link, from.room)
      if (room === null) continue
      const entered = lv.rooms[room]!
      if (!anyRoom && room !== goalRoom && !mayCross(entered, zone)) continue
      const intoB = link.b === room
      const { penalty, list } = doorsOf(link)
      const entryCost = CROSSING_COST + penalty + roomCrossingPenalty(entered.room.usage, zone)
      for (const door of list) {
        const cost = from.cost + entryCost + loopDistance(loop, from.at, intoB ? door.a : door.b)
        const known = intoB ? door.intoB : door.intoA
        if (known && known.cost <= cost) continue
        if (known) open.delete(known)
        const step = { room, exitSide: intoB ? link.sa : link.sb, x: door.x }
        const arrival = { room, at: intoB ? door.b : door.a, cost, previous: from, step, link }
        if (intoB) door.intoB = arrival
        else door.intoA = arrival
        open.add(arrival)
      }
    }
  }
  return goal && stepsTo(goal)
}

/** The earliest of equally cheap ones. */
function takeCheapest(open: Set<Arrival>): Arrival {
  let best: Arrival | null = null
  for (const arrival of open) if (!best || arrival.cost < best.cost) best = arrival
  open.delete(best!)
  return best!
}

function stepsTo(goal: Arrival): CrossingStep[] {
  const steps: CrossingStep[] = []
  for (let arrival: Arrival | null = goal; arrival?.step; arrival = arrival.previous)
    steps.unshift(arrival.step)
  return steps
}
