/** Supply pipes in the screed of a level, with what leads to them at both ends. */

import { round4 } from '../../../geometry/plan/planGrid'
import { type PlanPoint, planPoint } from '../../../geometry/plan/planVectors'
import type { Vec3 } from '../../../geometry/vec3'
import type { MepBuilder } from '../builder/MepBuilder'
import type {
  FixturePlacement,
  LevelContext,
  Manifold,
  RoomContext,
  RunEndpoint,
  ServiceShaft,
  WallPosition,
} from '../builder/records'
import { CONDUIT_DIAMETERS, WALL_CHASE } from '../constants'
import { alongSide, atHeight, pointOnSide } from '../plan/sides'
import { shaftSideEndpoints, wallEndpoint } from '../routing/endpoints'
import { waterLane } from '../routing/lanes'
import { bestRoute } from '../routing/route'
import { MANIFOLD_HEIGHTS, MANIFOLD_OUTLET_PITCH } from '../sanitary/manifold'
import { placedFixturePort, portChasePoint } from '../sanitary/ports'
import { SHAFT_LAYOUT, SHAFT_PIPE_PITCH, shaftPoint } from '../sanitary/shafts'

export type WaterSystem = 'cold' | 'hot'

interface PipeEnd {
  ends: (laneOffset: number) => RunEndpoint[] // where it joins the screed
  rest: Vec3[] // from there on
}

/** The next free outlet of a manifold. */
export type Outlets = (system: WaterSystem) => PipeEnd

const SIZES = {
  per16: { diameter: CONDUIT_DIAMETERS.per16, meta: { material: 'PER', dn: 'Ø16' } },
  multi20: { diameter: CONDUIT_DIAMETERS.per20, meta: { material: 'multicouche', dn: 'Ø20' } },
}

interface Pipe {
  system: WaterSystem
  level: LevelContext
  lane: number
  from: PipeEnd
  to: PipeEnd
  name: string
  size: keyof typeof SIZES
  meta: Record<string, unknown>
}

export function addPipe(
  builder: MepBuilder,
  { system, level, lane, from, to, name, size, meta }: Pipe,
): void {
  const routing = waterLane(system, lane, level)
  const { pts } = bestRoute(level, 'chape', from.ends(routing.o), to.ends(routing.o), routing)
  const { diameter, meta: material } = SIZES[size]
  builder.run({
    system,
    level: level.index,
    pts: [...from.rest.toReversed(), ...pts, ...to.rest],
    name,
    diameter,
    meta: { ...material, ...meta },
  })
}

/** Up inside a wall, `depth` metres behind its face. */
export function wallEnd(rc: RoomContext, pos: WallPosition, depth: number, rest: Vec3[]): PipeEnd {
  return { ends: (offset) => [wallEndpoint(rc, { side: pos.side, s: pos.s }, depth, offset)], rest }
}

export function shaftEnd(shaft: ServiceShaft, host: RoomContext, point: PlanPoint, z: number): PipeEnd {
  return { ends: (offset) => shaftSideEndpoints(shaft, host, point, offset), rest: [atHeight(point, z)] }
}

/** Null for a fixture that doesn't take this water. */
export function fixtureEnd(placement: FixturePlacement, system: WaterSystem): PipeEnd | null {
  const port = placedFixturePort(placement, system)
  if (!port) return null
  const { rc, side } = placement
  const s = alongSide(side, planPoint(port))
  const inWall = atHeight(portChasePoint(placement, port), port.z)
  return wallEnd(rc, { side, s }, WALL_CHASE, [inWall, port])
}

export function manifoldOutlets(manifold: Manifold): Outlets {
  return (system) => {
    const { rc, side, s0, zEF, zECS, dEF, dECS } = manifold
    const isCold = system === 'cold'
    const k = isCold ? manifold.nextEF++ : manifold.nextECS++
    const s = round4(s0 + MANIFOLD_OUTLET_PITCH * (isCold ? k : k + 0.5))
    const depth = isCold ? dEF : dECS
    const top = atHeight(pointOnSide(rc.interior, side, s, -depth), isCold ? zEF : zECS)
    return wallEnd(rc, { side, s }, depth, [top])
  }
}

/** In the shaft of an upper level. */
export function floorManifoldOutlets(shaft: ServiceShaft, host: RoomContext): Outlets {
  const next = { cold: 0, hot: 0.5 } // in pitches
  return (system) => {
    const { u, v } = system === 'cold' ? SHAFT_LAYOUT.coldBar : SHAFT_LAYOUT.hotBar
    const point = shaftPoint(shaft, [u + 0.015 + SHAFT_PIPE_PITCH * next[system]++, v])
    return shaftEnd(shaft, host, point, host.lv.zf + MANIFOLD_HEIGHTS[system])
  }
}
