/** Where the pipes of a placed fixture arrive. */
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import type { Vec3 } from '../../../geometry/vec3'
import type { FixturePlacement } from '../builder/records'
import { fixturePort, type PortSystem } from '../catalogue/fixtures'
import { WALL_CHASE } from '../constants'
import { alongSide, planPointOf, pointOnSide, sideAxis, sideLine } from '../plan/sides'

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
  return pointOnSide(rc.interior, side, alongSide(side, planPointOf(port)), -WALL_CHASE)
}

/** The points in the wall where the fixture's pipes rise. */
export function wallChasePoints(placement: FixturePlacement): PlanPoint[] {
  return PIPE_SYSTEMS.flatMap((system) => {
    const port = placedFixturePort(placement, system)
    return port && portOnWall(placement, port) ? [portChasePoint(placement, port)] : []
  })
}
