import { leftXy, pointAhead } from '../../../geometry/plan/planVectors'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import { type Vec3, vec3 } from '../../../geometry/vec3'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { type AccessMaterials, FOOTING_DEPTH, type GroundHeight, RAMP_KERB_DROP } from './accessPlan'
import { buildBeam } from './buildBeam'
import type { RampPlan } from './planRamp'

const SEGMENT = 0.75
const KERB_STEP = 0.25
const KERB_WIDTH = 0.15
const KERB_HEIGHT = 0.45

/** Top, sides and foot are one shell, open against the house and towards the ground. */
export function buildRampMesh(
  build: SolidBuilder,
  ramp: RampPlan,
  ground: GroundHeight,
  materials: Pick<AccessMaterials, 'ramp' | 'walls'>,
): void {
  const { start, dir, width, length, zTop, slope } = ramp
  const surface = (t: number, s: number): Vec3 => {
    const [x, y] = pointAhead(start, dir, t, s)
    return vec3(x, y, zTop - slope * t)
  }
  const footing = (t: number, s: number): Vec3 => {
    const { x, y, z } = surface(t, s)
    return vec3(x, y, Math.min(ground(x, y) ?? z, z) - FOOTING_DEPTH)
  }
  const half = width / 2
  const segments = Math.max(1, Math.ceil(length / SEGMENT - ROUNDING_SLACK))
  const stops = Array.from({ length: segments + 1 }, (_, k) => (k * length) / segments)
  const [leftX, leftY] = leftXy(dir)

  build.beginSolid()
  const rim = (s: number) => stops.map((t) => surface(t, s))
  build.face([...rim(-half), ...rim(half).toReversed()], {
    outward: vec3(dir[0] * slope, dir[1] * slope, 1),
    material: materials.ramp,
  })
  for (const side of [-1, 1]) {
    const s = side * half
    const outward = vec3(leftX * side, leftY * side, 0)
    for (let k = 0; k < segments; k++) {
      const t0 = stops[k]!
      const t1 = stops[k + 1]!
      build.face([footing(t0, s), footing(t1, s), surface(t1, s), surface(t0, s)], {
        outward,
        soft: [false, k < segments - 1, false, k > 0],
        material: materials.walls,
      })
    }
  }
  build.face([footing(length, -half), footing(length, half), surface(length, half), surface(length, -half)], {
    outward: vec3(dir[0], dir[1], 0),
    material: materials.walls,
  })

  for (const side of [-1, 1]) {
    const reach = kerbLength(ramp, ground, side * half)
    if (reach <= 0.5) continue
    const ends = [0, reach].map((t) => {
      const { x, y, z } = surface(t, side * (half - KERB_WIDTH / 2))
      return [x, y, z] as const
    })
    buildBeam(build, ends[0]!, ends[1]!, KERB_WIDTH, KERB_HEIGHT, materials.walls)
  }
}

/** The kerb runs from the wall as far as the drop beside the ramp is higher than `RAMP_KERB_DROP`. */
function kerbLength({ start, dir, length, zTop, slope }: RampPlan, ground: GroundHeight, s: number): number {
  let reach = 0
  for (let k = 0; k * KERB_STEP <= length + ROUNDING_SLACK; k++) {
    const t = k * KERB_STEP
    const below = ground(...pointAhead(start, dir, t, s))
    if (below === null || zTop - slope * t - below <= RAMP_KERB_DROP) break
    reach = t
  }
  return reach
}
