import { round4 } from '../../../geometry/plan/planGrid'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import { subtractRects } from '../../../geometry/plan/rectCover'
import { insetRect, type PlanRect, rectArea, rectHeight, rectWidth } from '../../../geometry/plan/rects'
import { ringSides } from '../../../geometry/polygon'
import { vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { createPart } from '../../../model/solids/createPart'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { HouseDesign } from '../records'
import { addStructurePart } from './context'

const DEPTH = 1.5
const COPING = 0.3
const WATER = 0.02

/** `pool` with its surround, `basin` the water; the lawn has a hole over the basin. */
export function buildHousePool(
  model: Model,
  extrasId: string,
  pool: PlanRect,
  basin: PlanRect,
  terraceMaterial: string,
  design: HouseDesign | undefined,
): void {
  const kind = design?.pool ?? 'classic'
  const { def, build } = addStructurePart(model, extrasId, 'Piscine', null, {
    type: 'pool',
    area: round4(rectArea(basin)),
    kind,
  })
  const coping = insetRect(basin, -COPING).map(round4) as PlanRect
  for (const stone of subtractRects(coping, [basin])) build.rectBox(stone, 0, 0.05, 'dalles-pierre')
  const surround = Math.min(rectWidth(pool) - rectWidth(basin), rectHeight(pool) - rectHeight(basin)) / 2
  if (surround > 0.31) {
    const paving = terraceMaterial === 'lames-terrasse' ? terraceMaterial : 'dalles-pierre'
    for (const strip of subtractRects(pool, [coping])) build.rectBox(strip, 0, 0.04, paving)
  }
  buildBasin(build, basin)
  const water = createPart(model, def.id, { name: 'Eau', material: 'eau', meta: { type: 'water' } })
  const top = kind === 'infinity' ? -0.03 : -0.12
  water.build.rectBox(basin, round4(top - WATER), top)
}

/** Floor and walls, seen from inside; open at the top. */
function buildBasin(build: SolidBuilder, basin: PlanRect): void {
  const material = 'mosaique-piscine'
  const corners = rectPolygon(basin)
  build.beginSolid()
  build.face(
    corners.map(([x, y]) => vec3(x, y, -DEPTH)),
    { outward: vec3(0, 0, 1), material },
  )
  for (const [[ax, ay], [bx, by]] of ringSides(corners)) {
    const side = [vec3(ax, ay, -DEPTH), vec3(bx, by, -DEPTH), vec3(bx, by, 0), vec3(ax, ay, 0)]
    build.face(side, { outward: vec3(ay - by, bx - ax, 0), material })
  }
}
