import { planCanopy } from '../../arch/house/build/canopy'
import { planCarport, planTerraceCover } from '../../arch/house/build/terraceCover'
import { dotXy, type PlanPoint, subXy } from '../../geometry/plan/planVectors'
import { rectCenter } from '../../geometry/plan/rects'
import type { OutdoorBox, PlanHouse } from '../records'

/** What stands in front of the façades: the terrace and its cover, steps, the canopy, the carport. */
export function outdoorStructureBoxes({ program, generated, outside }: PlanHouse): OutdoorBox[] {
  const canopy = planCanopy(program, generated)
  const cover = planTerraceCover(program, generated)
  const { design, extras } = program
  return [
    ...outside,
    ...(canopy ? [canopy] : []),
    ...(cover ? [...cover.posts, ...cover.beams] : []),
    ...(cover?.slab ? [cover.slab] : []),
    ...(design?.carport && extras.carport ? planCarport(extras.carport) : []),
  ]
}

export function topAt({ rect, z1, slope }: OutdoorBox, point: PlanPoint): number {
  return slope ? z1 + dotXy(slope, subXy(point, rectCenter(rect))) : z1
}
