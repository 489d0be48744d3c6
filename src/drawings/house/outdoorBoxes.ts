import { planCanopy } from '../../arch/house/build/canopy'
import { planCarport, planTerraceCover } from '../../arch/house/build/terraceCover'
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
  ].map(({ rect, z0, z1 }) => ({ rect, z0, z1 }))
}
