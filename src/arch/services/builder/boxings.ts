/** Plasterboard boxes around ducts and cables that hang below a ceiling. */

import { round4 } from '../../../geometry/plan/planGrid'
import { insetRect, intersectRects, type PlanRect, rectArea, rectsBounds } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import type { Vec3 } from '../../../geometry/vec3'
import { ARCH_LAYERS } from '../../layers'
import { tArchMep } from '../texts/mep'
import type { MepBuilder } from './MepBuilder'
import type { LevelContext, ServiceGroup } from './records'

interface Boxing {
  rect: PlanRect
  bottom: number
}

const SIDE_MARGIN = 0.025
const BOARD = 0.015
const MIN_AREA = 1e-5

export function addBoxings(builder: MepBuilder): void {
  for (const system of ['electric', 'ventilation'] as const) {
    if (!builder.builds[system]) continue
    for (const lv of builder.levels) {
      const boxes = mergeBoxings(boxingsUnder(builder, system, lv))
      if (boxes.length === 0) continue
      const build = builder.part(system, lv.index, {
        name: tArchMep(system === 'ventilation' ? 'ventCeiling' : 'cableBoxing'),
        meta: { type: 'soffit', count: boxes.length },
        material: 'platre',
        tagId: ARCH_LAYERS.structure.id,
      })
      for (const { rect, bottom } of boxes) build?.rectBox(rect, round4(bottom), lv.zc)
    }
  }
}

function boxingsUnder({ pending, levels }: MepBuilder, system: ServiceGroup, lv: LevelContext): Boxing[] {
  return pending
    .filter((run) => run.group === system)
    .flatMap(({ pts, diameter }) => {
      const r = diameter / 2
      return pts.slice(1).flatMap((b, i): Boxing[] => {
        const a = pts[i]!
        const hangsUnder = ({ zc }: LevelContext) => a.z > zc - 0.2 && a.z < zc - r + 1e-4
        if (Math.abs(a.z - b.z) > PLAN_EPSILON || levels.find(hangsUnder) !== lv) return []
        const around = rectAroundSegment(a, b, r + SIDE_MARGIN)
        return lv.rooms.flatMap(({ interior }) => {
          const rect = intersectRects(around, interior)
          if (!rect || rectArea(rect) < MIN_AREA) return []
          return [{ rect: rect.map(round4) as PlanRect, bottom: a.z - r - BOARD }]
        })
      })
    })
}

export function rectAroundSegment(a: Vec3, b: Vec3, margin: number): PlanRect {
  const bounds: PlanRect = [Math.min(a.x, b.x), Math.min(a.y, b.y), Math.max(a.x, b.x), Math.max(a.y, b.y)]
  return insetRect(bounds, -margin)
}

/** Boxes that overlap become one. */
function mergeBoxings(boxings: readonly Boxing[]): Boxing[] {
  const kept: Boxing[] = []
  for (const { rect, bottom } of boxings) {
    const box = kept.find((other) => intersectRects(other.rect, rect))
    if (!box) kept.push({ rect, bottom })
    else {
      box.rect = rectsBounds([box.rect, rect])!
      box.bottom = Math.min(box.bottom, bottom)
    }
  }
  return kept
}
