/** The run itself: along the walls of each room on its lane, through the partitions, up or down at both ends. */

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
import { markSideBusy } from '../plan/reservations'
import { atHeight, manhattanLength } from '../plan/sides'
import type { CrossingPlaces } from './crossingPlaces'
import { findLinkCrossings } from './crossings'
import { routingZoneBand } from './lanes'
import { perimeterPath, pointOffWall } from './perimeter'
import { cleanRunPoints } from './polyline'

/** What a run takes of the wall to both sides of where it crosses. */
const CROSSING_HALF_WIDTH = 0.012

export interface Route {
  pts: Vec3[]
  a: RunEndpoint // of the starts
  b: RunEndpoint // of the ends
}

/** Between the two ends that are closest to each other on foot. Its crossings are reserved. */
export function bestRoute(
  lv: LevelContext,
  zone: RoutingZone,
  starts: readonly RunEndpoint[],
  ends: readonly RunEndpoint[],
  lane: RoutingLane,
): Route {
  const pairs = starts.flatMap((a) => ends.map((b) => ({ a, b })))
  let [best] = pairs
  if (!best) throw new RangeError('A run needs a start and an end')
  let least = Infinity
  const places: CrossingPlaces = new Map()
  for (const pair of pairs.length > 1 ? pairs : []) {
    const trial = routeThroughRooms(lv, zone, pair.a, pair.b, lane, { reserve: false, places })
    const length = polylineLength(trial)
    if (length >= least - PLAN_EPSILON) continue
    best = pair
    least = length
  }
  return { ...best, pts: routeThroughRooms(lv, zone, best.a, best.b, lane, { places }) }
}

/** Always finds a way: in the worst case straight across the plan. */
export function routeThroughRooms(
  lv: LevelContext,
  zone: RoutingZone,
  start: RunEndpoint,
  end: RunEndpoint,
  lane: RoutingLane,
  { reserve = true, places }: { reserve?: boolean; places?: CrossingPlaces } = {},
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
  const search = (anyRoom: boolean) =>
    findLinkCrossings(lv, zone, start, end, lane, { anyRoom, ...(places && { places }) })
  const steps = search(false) ?? search(true)
  if (steps) {
    let { rc, pos } = start
    for (const { room, exitSide, x } of steps) {
      const next = lv.rooms[room]!
      const exit = { side: exitSide, s: x }
      const entry = { side: OPPOSITE_SIDE[exitSide], s: x }
      if (reserve) reserveCrossing(lv, zone, [rc, exit], [next, entry])
      followWalls(rc, pos, exit)
      add(offWall(rc, exit), lane.stub, lane.cross)
      add(offWall(next, entry), lane.cross, lane.stub)
      rc = next
      pos = entry
    }
    followWalls(rc, pos, end.pos)
  } else {
    const [from, to] = [offWall(start.rc, start.pos), offWall(end.rc, end.pos)]
    for (const point of [from, [to[0], from[1]], to] satisfies PlanPoint[]) add(point, lane.z)
  }
  add(offWall(end.rc, end.pos), lane.stub)
  for (const point of end.approach.toReversed()) add(point, lane.stub)
  return cleanRunPoints(points)
}

function reserveCrossing(
  lv: LevelContext,
  zone: RoutingZone,
  ...faces: (readonly [RoomContext, WallPosition])[]
): void {
  for (const [rc, { side, s }] of faces) {
    const span = [s - CROSSING_HALF_WIDTH, s + CROSSING_HALF_WIDTH] as const
    markSideBusy(rc, side, span, routingZoneBand(lv, zone), { soft: true })
  }
}
