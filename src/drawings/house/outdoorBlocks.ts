import { planCanopy } from '../../arch/house/build/canopy'
import { planCarport, planTerraceCover } from '../../arch/house/build/terraceCover'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { dotXy, type PlanPoint, pointsBoundsXy, subXy } from '../../geometry/plan/planVectors'
import { type PlanRect, rectCenter } from '../../geometry/plan/rects'
import type { OutdoorBlock, PlanHouse } from '../records'

/** What stands in front of the façades: terraces and their cover, steps, the canopy, the carport. */
export function outdoorBlocks({ program, generated, outside }: PlanHouse): OutdoorBlock[] {
  const canopy = planCanopy(program, generated)
  const cover = planTerraceCover(program, generated)
  const { design, extras } = program
  const boxes: { rect: PlanRect; z0: number; z1: number }[] = [
    ...(canopy ? [canopy] : []),
    ...(cover ? [...cover.posts, ...cover.beams] : []),
    ...(cover?.slab ? [cover.slab] : []),
    ...(design?.carport && extras.carport ? planCarport(extras.carport) : []),
  ]
  return [...outside, ...boxes.map(({ rect, z0, z1 }) => ({ outline: rectPolygon(rect), z0, z1 }))]
}

export function topAt({ outline, z1, slope }: OutdoorBlock, point: PlanPoint): number {
  return slope ? z1 + dotXy(slope, subXy(point, rectCenter(pointsBoundsXy(outline)))) : z1
}
