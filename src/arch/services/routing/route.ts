/** The run itself: along the walls of each room on its lane, through the partitions, up or down at both ends. */

import { cheapest } from '../../../geometry/cheapest'
import { clampValue } from '../../../geometry/plan/planGrid'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { polylineLength } from '../../../geometry/segment'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import type { Vec3 } from '../../../geometry/vec3'
import { OPPOSITE_SIDE } from '../../house/layout/sides'
import type {
  LevelContext,
  RoomContext,
  RoutingLane,
  RoutingZone,
  RunEndpoint,
  WallPosition,
} from '../builder/records'
import { ELECTRIC_BURIAL_DEPTH, WALL_CHASE } from '../constants'
import { markSideBusy } from '../plan/reservations'
import { atHeight, manhattanLength, pointOnSide } from '../plan/sides'
import { freeWallIntervalsAt } from '../plan/wallSpans'
import { CrossingSearch, type CrossingStep } from './CrossingSearch'
import { routingZoneBand } from './lanes'
import { perimeterPath, pointOffWall } from './perimeter'
import { cleanRunPoints } from './polyline'

/** Under the finished floor of an upper level. */
const LANE_IN_FLOOR = 0.1
/** What a run takes of the wall to both sides of where it crosses. */
const CROSSING_HALF_WIDTH = 0.012

interface Route {
  pts: Vec3[]
  a: RunEndpoint // of the starts
  b: RunEndpoint // of the ends
}

/**
 * The shortest run between any of the starts and any of the ends, which lie in one room each. It always
 * finds a way: to a part of the house that stands apart, under the floor. Its crossings are reserved.
 */
export function bestRoute(
  lv: LevelContext,
  zone: RoutingZone,
  starts: readonly RunEndpoint[],
  ends: readonly RunEndpoint[],
  lane: RoutingLane,
): Route {
  const routes = starts.flatMap((a) => {
    const findSteps = crossingsFrom(lv, zone, a, ends, lane)
    return ends.map((b) => {
      const steps = findSteps(b)
      return { pts: runThrough(lv, a, b, lane, steps), a, b, steps }
    })
  })
  const best = cheapest(routes, ({ pts }) => polylineLength(pts))
  if (!best) throw new RangeError('A run needs a start and an end')
  const { steps, ...route } = best
  reserveCrossings(lv, zone, route.a, steps ?? [])
  return route
}

/** The partitions to cross on the way to each of the ends; null when there is no way. */
function crossingsFrom(
  lv: LevelContext,
  zone: RoutingZone,
  start: RunEndpoint,
  ends: readonly RunEndpoint[],
  lane: RoutingLane,
): (end: RunEndpoint) => CrossingStep[] | null {
  if (ends[0]?.rc === start.rc) return () => []
  const search = new CrossingSearch(lv, zone, lane, start, ends)
  let throughAnyRoom: CrossingSearch | null = null
  return (end) => {
    const steps = search.stepsTo(end)
    if (steps) return steps
    throughAnyRoom ??= new CrossingSearch(lv, zone, lane, start, ends, true)
    return throughAnyRoom.stepsTo(end)
  }
}

function runThrough(
  lv: LevelContext,
  start: RunEndpoint,
  end: RunEndpoint,
  lane: RoutingLane,
  steps: readonly CrossingStep[] | null,
): Vec3[] {
  const points: Vec3[] = []
  const add = (point: PlanPoint, ...heights: number[]) => {
    for (const z of heights) points.push(atHeight(point, z))
  }
  const offWall = (rc: RoomContext, pos: WallPosition) => pointOffWall(rc, pos, lane.o)
  const followWalls = (rc: RoomContext, from: WallPosition, to: WallPosition) => {
    const path = perimeterPath(rc, lane.o, from, to)
    const staysThere = manhattanLength(path.slice(1, -1)) < PLAN_EPSILON
    path.forEach((point, i) => {
      if (staysThere || i === 0 || i === path.length - 1) add(point, lane.stub)
      else if (i === 1) add(point, lane.stub, lane.z)
      else if (i === path.length - 2) add(point, lane.z, lane.stub)
      else add(point, lane.z)
    })
  }

  for (const point of start.approach) add(point, lane.stub)
  add(offWall(start.rc, start.pos), lane.stub)
  if (steps) {
    let { rc, pos } = start
    for (const { room, exitSide, x } of steps) {
      const next = lv.rooms[room]!
      const exit = { side: exitSide, s: x }
      const entry = { side: OPPOSITE_SIDE[exitSide], s: x }
      followWalls(rc, pos, exit)
      add(offWall(rc, exit), lane.stub, lane.cross)
      add(offWall(next, entry), lane.cross, lane.stub)
      rc = next
      pos = entry
    }
    followWalls(rc, pos, end.pos)
  } else {
    const [down, up] = [wayDown(start, lane), wayDown(end, lane)]
    const z = lv.index === 0 ? ELECTRIC_BURIAL_DEPTH - lane.o : lv.zf - LANE_IN_FLOOR
    const [from, to] = [inWall(start.rc, down), inWall(end.rc, up)]
    followWalls(start.rc, start.pos, down)
    add(from, lane.stub, z)
    add([to[0], from[1]], z)
    add(to, z, lane.stub)
    followWalls(end.rc, up, end.pos)
  }
  add(offWall(end.rc, end.pos), lane.stub)
  for (const point of end.approach.toReversed()) add(point, lane.stub)
  return cleanRunPoints(points)
}

/** The nearest place on the endpoint's side where a run can go down inside the wall, each lane at its own. */
function wayDown({ rc, pos: { side, s } }: RunEndpoint, { o }: RoutingLane): WallPosition {
  const free = freeWallIntervalsAt(rc, side, rc.lv.zf)
  const places = free.filter(([a, b]) => b - a > 2 * o).map(([a, b]) => clampValue(s, a + o, b - o))
  return { side, s: cheapest(places, (place) => Math.abs(place - s)) ?? s }
}

function inWall({ interior }: RoomContext, { side, s }: WallPosition): PlanPoint {
  return pointOnSide(interior, side, s, -WALL_CHASE)
}

function reserveCrossings(
  lv: LevelContext,
  zone: RoutingZone,
  { rc }: RunEndpoint,
  steps: readonly CrossingStep[],
): void {
  const heights = routingZoneBand(lv, zone)
  let from = rc
  for (const { room, exitSide, x } of steps) {
    const span = [x - CROSSING_HALF_WIDTH, x + CROSSING_HALF_WIDTH] as const
    markSideBusy(from, exitSide, span, heights, { soft: true }) // also on the face behind
    from = lv.rooms[room]!
  }
}
