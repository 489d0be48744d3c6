/** Where the pipes of a placed fixture arrive. */

import { type PlanPoint, planPoint } from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import type { Vec3 } from '../../../geometry/vec3'
import { sideLine } from '../../house/layout/sides'
import type { MepBuilder } from '../builder/MepBuilder'
import type { FixturePlacement } from '../builder/records'
import { fixtureDrainDn, fixturePort, type PortSystem } from '../catalogue/fixtures'
import { WALL_CHASE } from '../constants'
import { markSideBusy } from '../plan/reservations'
import { alongSide, pointOnSide, rectContainsPoint, sideAxis } from '../plan/sides'

export const PIPE_SYSTEMS = ['cold', 'hot', 'drain'] as const satisfies PortSystem[]

const ON_WALL = 0.01

export function placedFixturePort({ kind, at, rot }: FixturePlacement, system: PortSystem): Vec3 | null {
  return fixturePort(kind, system, at, rot)
}

/** Whether the pipe comes out of the wall; else it comes up through the floor. */
export function portOnWall({ rc, side }: Pick<FixturePlacement, 'rc' | 'side'>, port: Vec3): boolean {
  const across = sideAxis(side) === 'x' ? port.y : port.x
  return Math.abs(across - sideLine(rc.interior, side)) <= ON_WALL
}

/** Behind the wall face at the port. */
export function portChasePoint({ rc, side }: Pick<FixturePlacement, 'rc' | 'side'>, port: Vec3): PlanPoint {
  return pointOnSide(rc.interior, side, alongSide(side, planPoint(port)), -WALL_CHASE)
}

/** The points in the wall where the fixture's pipes rise. */
export function wallChasePoints(placement: FixturePlacement): PlanPoint[] {
  return PIPE_SYSTEMS.flatMap((system) => {
    const port = placedFixturePort(placement, system)
    return port && portOnWall(placement, port) ? [portChasePoint(placement, port)] : []
  })
}

/** To both sides of a pipe in the wall. */
const PIPE_HALF_WIDTH = 0.05

/** Keeps others away from where the pipes of every fixture leave wall and floor. */
export function reservePortZones({ placed, levels }: MepBuilder): void {
  for (const placement of placed) {
    const { rc, side, kind } = placement
    const { zf } = rc.lv
    for (const system of PIPE_SYSTEMS) {
      const port = placedFixturePort(placement, system)
      if (!port) continue
      const s = alongSide(side, planPoint(port))
      if (portOnWall(placement, port)) {
        markSideBusy(rc, side, [s - PIPE_HALF_WIDTH, s + PIPE_HALF_WIDTH], [zf - 0.3, port.z])
        continue
      }
      const half = fixtureDrainDn(kind) / 2000 + 0.05
      markSideBusy(rc, side, [s - half, s + half], [zf - 0.3, zf + 0.01])
      const square: PlanRect = [port.x - half, port.y - half, port.x + half, port.y + half]
      const below = levels[rc.lv.index - 1]?.rooms.find((room) =>
        rectContainsPoint(room.interior, planPoint(port)),
      )
      for (const room of below ? [rc, below] : [rc]) {
        const isKnown = room.avoid.some(([x, y]) => x === square[0] && y === square[1])
        if (!isKnown) room.avoid.push(square)
      }
    }
  }
}
