/** Ways under the ground slab that keep clear of the drains. */

import { cheapest } from '../../../geometry/cheapest'
import { distanceToSegmentXy, type PlanPoint, planPoint } from '../../../geometry/plan/planVectors'
import type { Vec3 } from '../../../geometry/vec3'
import type { MepBuilder } from '../builder/MepBuilder'
import { fixtureDrainDn } from '../catalogue/fixtures'
import { atHeight } from '../plan/sides'
import { placedFixturePort, portChasePoint, portOnWall } from '../sanitary/ports'
import { SHAFT_LAYOUT, shaftPoint } from '../sanitary/shafts'

interface Circle {
  at: PlanPoint
  r: number
}

const GAP = 0.03
const OFFSETS = [0.25, -0.25, 0.5, -0.5, 0.8, -0.8, 1.2, -1.2, 1.6, -1.6, 2.2, -2.2]
/** In front of the wall below which the run ends. */
const LAST_LEG = 0.25

interface UnderSlabRun {
  from: PlanPoint // at the façade
  to: PlanPoint // below a wall
  z: number
  axis: 'x' | 'y' // along which that wall runs
  radius: number
}

/** Also for the electricity supply. */
export function routeWaterMainUnderSlab(
  builder: MepBuilder,
  { from, to, z, axis, radius }: UnderSlabRun,
): Vec3[] {
  const obstacles = drainObstacles(builder)
  const along = axis === 'x' ? 0 : 1
  const at = (a: number, c: number): PlanPoint => (along === 0 ? [a, c] : [c, a])
  const [fromAcross, toAlong, toAcross] = [from[1 - along]!, to[along], to[1 - along]!]
  const lastAcross = toAcross + (fromAcross >= toAcross ? LAST_LEG : -LAST_LEG)
  const ways = [
    [from, at(toAlong, fromAcross), to],
    ...OFFSETS.map((offset) => [
      from,
      at(toAlong + offset, fromAcross),
      at(toAlong + offset, lastAcross),
      at(toAlong, lastAcross),
      to,
    ]),
  ]
  const clearance = (way: readonly PlanPoint[]) => clearanceOf(way, obstacles, radius)
  const best = ways.find((way) => clearance(way) > 0) ?? cheapest(ways, (way) => -clearance(way))!
  return best.map((point) => atHeight(point, z))
}

function clearanceOf(way: readonly PlanPoint[], obstacles: readonly Circle[], radius: number): number {
  const distances = way
    .slice(1)
    .flatMap((b, i) => obstacles.map(({ at, r }) => distanceToSegmentXy(at, way[i]!, b) - r - radius - GAP))
  return Math.min(Infinity, ...distances)
}

/** The drains that go down through the slab. */
function drainObstacles({ placed, shafts }: MepBuilder): Circle[] {
  const drains = placed
    .filter(({ rc }) => rc.lv.index === 0)
    .flatMap((placement) => {
      const port = placedFixturePort(placement, 'drain')
      if (!port) return []
      const at = portOnWall(placement, port) ? portChasePoint(placement, port) : planPoint(port)
      return [{ at, r: fixtureDrainDn(placement.kind) / 2000 }]
    })
  return [...drains, ...shafts.map((shaft) => ({ at: shaftPoint(shaft, SHAFT_LAYOUT.stack), r: 0.05 }))]
}
