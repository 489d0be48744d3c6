/** Plasterboard boxes around drains that hang below a ceiling. */

import { round4 } from '../../../geometry/plan/planGrid'
import type { PlanRect } from '../../../geometry/plan/rects'
import { ARCH_LAYERS } from '../../layers'
import { rectAroundSegment } from '../builder/boxings'
import type { MepBuilder } from '../builder/MepBuilder'
import { tArchMep } from '../texts/mep'
import type { UpperDrain } from './upperDrains'

const SIDE_MARGIN = 0.06
const BOTTOM_MARGIN = 0.03

export function boxInDrain(builder: MepBuilder, { pts, dn, level }: UpperDrain): void {
  const { zc } = builder.levels[level - 1]!
  const r = dn / 2000
  pts.slice(1).forEach((b, i) => {
    const a = pts[i]!
    const bottom = Math.min(a.z, b.z) - r
    const isLevel = Math.hypot(b.x - a.x, b.y - a.y) >= 0.001
    if (!isLevel || bottom >= zc - 0.001 || Math.max(a.z, b.z) > zc + 0.25) return
    const rect = rectAroundSegment(a, b, r + SIDE_MARGIN).map(round4) as PlanRect
    const [z0, z1] = [round4(bottom - BOTTOM_MARGIN), round4(zc)]
    const build = builder.part('plumbing', level - 1, {
      name: tArchMep('soffit'),
      meta: { type: 'soffit', rect, z0, z1 },
      material: 'platre',
      tagId: ARCH_LAYERS.structure.id,
    })
    build?.rectBox(rect, z0, z1)
  })
}
