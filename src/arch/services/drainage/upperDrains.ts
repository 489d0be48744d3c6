/** Drains of the upper floors: through the floor to the stack in a service shaft. */

import { round4 } from '../../../geometry/plan/planGrid'
import { type PlanPoint, planPoint } from '../../../geometry/plan/planVectors'
import { insetRect, type PlanRect } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import type { Vec3 } from '../../../geometry/vec3'
import { sideLine } from '../../house/layout/sides'
import type { Side } from '../../house/records'
import type { MepBuilder } from '../builder/MepBuilder'
import type { FixturePlacement, LevelContext, RoomContext, ServiceShaft } from '../builder/records'
import { fixtureDrainDn } from '../catalogue/fixtures'
import { UPPER_DRAIN_SLOPE, WALL_CHASE, WASTE_SLOPE } from '../constants'
import { inSentence, roomName, shortKindName } from '../names'
import {
  alongSide,
  atHeight,
  depthFrom,
  manhattanDistance,
  manhattanLength,
  pointOnSide,
  rectAgainstSide,
  sideAxis,
} from '../plan/sides'
import { placedFixturePort, portChasePoint, portOnWall } from '../sanitary/ports'
import { nearestShaft, SHAFT_LAYOUT, shaftPoint } from '../sanitary/shafts'
import { tArchMep } from '../texts/mep'
import { CABLE_LANES_END, chooseStackPath } from './stackPath'

export interface UpperDrain {
  p: FixturePlacement
  level: number
  shaft: ServiceShaft
  pts: Vec3[]
  dn: number
  slope: number
  zJoin: number // where it reaches the stack
}

/** Clear of the ceiling lanes of the cables below. */
const LANE_CLEARANCE = CABLE_LANES_END + 0.08
/** A drain may hang this far below the ceiling of the level below. */
const LOWEST_JOIN = 0.09

/** Warns of fixtures too far from their stack; they get a drain all the same. */
export function routeUpperDrains(builder: MepBuilder): UpperDrain[] {
  return builder.levels
    .slice(1)
    .reverse()
    .flatMap((lv) =>
      builder.placed
        .filter((p) => p.rc.lv === lv && placedFixturePort(p, 'drain'))
        .flatMap((p, k) => routeUpperDrain(builder, p, k) ?? []),
    )
}

function routeUpperDrain(builder: MepBuilder, p: FixturePlacement, k: number): UpperDrain | null {
  const { rc, side, kind } = p
  const shaft = nearestShaft(builder.shafts, rc)
  const port = placedFixturePort(p, 'drain')
  if (!shaft || !port) return null
  const below = builder.levels[rc.lv.index - 1]!
  const dn = fixtureDrainDn(kind)

  const isInWall = portOnWall(p, port)
  const start = isInWall ? portChasePoint(p, port) : planPoint(port)
  const before = isInWall ? [port, atHeight(start, port.z - WALL_CHASE * WASTE_SLOPE)] : [port]
  const depth = Math.min(LANE_CLEARANCE + 0.06 * (k % 4), depthFrom(rc.interior, side) - 0.15)
  const own = Math.abs((sideAxis(side) === 'x' ? port.y : port.x) - sideLine(rc.interior, side))
  const detour =
    isInWall || depth > own + 0.05 ? pointOnSide(rc.interior, side, alongSide(side, start), depth) : null
  const host = shaft.hosts.get(rc.lv.index)
  const hasFront = host && depthFrom(host.interior, shaft.side) > LANE_CLEARANCE + 0.2
  const path = chooseStackPath({
    lv: rc.lv,
    below,
    rc,
    start,
    detour,
    front: hasFront ? shaftPoint(shaft, [SHAFT_LAYOUT.stack[0], LANE_CLEARANCE]) : null,
    stack: shaftPoint(shaft, SHAFT_LAYOUT.stack),
    shaftAxis: sideAxis(shaft.side),
    margin: dn / 2000 + 0.01,
    keepOut: [...builder.shafts.map(({ rect }) => rect), ...drainKeepOutZones(builder, below)],
    boxes: builder.techRects
      .filter(({ levels }) => levels.includes(rc.lv.index) || levels.includes(below.index))
      .map(({ rect }) => rect),
  })

  const top = rc.lv.zf - (dn >= 100 ? 0.165 : 0.13)
  if (top - UPPER_DRAIN_SLOPE * manhattanLength(path) < below.zc - LOWEST_JOIN - PLAN_EPSILON) {
    const fixture = inSentence(shortKindName(kind))
    builder.warnings.push(tArchMep('stackTooFar', { room: roomName(rc), fixture }))
  }
  const pts = [...before, ...fallAlong(path, top)]
  return { p, level: rc.lv.index, shaft, pts, dn, slope: UPPER_DRAIN_SLOPE, zJoin: pts.at(-1)!.z }
}

/** Heights are rounded down, so that no leg runs level. */
function fallAlong(path: readonly PlanPoint[], top: number): Vec3[] {
  let z = round4(top)
  return path.map((point, i) => {
    const leg = i === 0 ? 0 : manhattanDistance(path[i - 1]!, point)
    if (leg > 0) z = Math.floor((z - UPPER_DRAIN_SLOPE * leg) * 1e4 + PLAN_EPSILON) / 1e4
    return atHeight(point, z)
  })
}

/** Above the consumer unit and the electric riser, where cables come through the ceiling. */
function drainKeepOutZones({ gtl, risers }: MepBuilder, lv: LevelContext): PlanRect[] {
  const zone = (rc: RoomContext, side: Side, a: number, b: number) => {
    const depth = 0.4
    const behind = insetRect(rc.interior, -0.15)
    return rectAgainstSide(behind, side, (a + b) / 2, { width: b - a, depth })
  }
  const zones: PlanRect[] = []
  if (gtl && lv.index === 0) zones.push(zone(gtl.rc, gtl.side, gtl.s - 0.4, gtl.s + 0.7))
  const riser = risers[lv.index]
  if (riser?.kind === 'wall') zones.push(zone(riser.lower, riser.side, riser.s - 0.1, riser.s + 0.51))
  return zones
}
