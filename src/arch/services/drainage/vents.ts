/** Primary vents: every stack breathes above the roof. */

import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { roofTopAt } from '../builder/heights'
import type { MepBuilder } from '../builder/MepBuilder'
import { atHeight, rectContainsPoint } from '../plan/sides'
import { tArchMep } from '../texts/mep'

const ABOVE_ROOF = 0.5

export function addVentStack(builder: MepBuilder, at: PlanPoint, from: number): void {
  builder.run({
    system: 'drain',
    level: 0,
    pts: [atHeight(at, from), atHeight(at, ventStackTop(builder, at) + ABOVE_ROOF)],
    name: tArchMep('ventStack'),
    diameter: 0.1,
    meta: { material: 'PVC', dn: 'Ø100', role: 'ventilation' },
  })
}

/** The surface of the roof over the point. */
function ventStackTop(builder: MepBuilder, at: PlanPoint): number {
  const { levels, layout } = builder
  const lv =
    levels.findLast(({ rooms }) => rooms.some(({ room }) => rectContainsPoint(room.rect, at))) ?? levels[0]!
  if (lv !== levels.at(-1)) return lv.zc + 0.25
  return layout.program.roof.style === 'flat' ? lv.zc + 0.6 : roofTopAt(builder, at) + 0.05
}
