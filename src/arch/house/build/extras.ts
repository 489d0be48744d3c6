/** What belongs to a house outdoors: terrace, pool, carport and the lawn around them. */

import { round4, snapToGrid } from '../../../geometry/plan/planGrid'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import {
  insetRect,
  type PlanRect,
  rectArea,
  rectHeight,
  rectsBounds,
  rectWidth,
} from '../../../geometry/plan/rects'
import { AXIS_Z, vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { createPart } from '../../../model/solids/createPart'
import { poolBasinRect } from '../program/programBounds'
import type { HouseLayout, HouseProgram } from '../records'
import { addStructurePart } from './context'
import { buildHousePool } from './pool'
import { buildCarport, buildTerraceCover } from './terraceCover'

/** The lawn reaches this far beyond everything built. */
const LAWN_MARGIN = 6
/** Just below ground level, so that what stands on it hides it. */
const LAWN_LEVEL = -0.002

export function buildExtras(model: Model, houseId: string, program: HouseProgram, layout: HouseLayout): void {
  const { design, extras, materials } = program
  const { terrace, pool, ground } = extras
  const carport = design?.carport ? extras.carport : undefined
  if (!terrace && !pool && !carport && !ground) return
  const group = createPart(model, houseId, { name: 'Extérieurs', meta: { type: 'house-extras' } })
  const groupId = group.def.id
  const paving = design?.terrace ?? (materials.walls === 'pierre' ? 'dalles-pierre' : 'lames-terrasse')
  if (terrace) {
    const floor = layout.levels[0]?.z ?? program.slabThickness
    const { build } = addStructurePart(model, groupId, 'Terrasse', paving, {
      type: 'terrace',
      area: round4(rectArea(terrace)),
    })
    build.rectBox(terrace, 0, terraceHeight(floor))
    buildTerraceCover(model, groupId, program, layout)
  }
  const basin = poolBasinRect(program)
  if (pool && basin) buildHousePool(model, groupId, pool, basin, paving, design)
  if (carport && design) buildCarport(model, groupId, carport, design)
  if (ground) {
    const rooms = layout.levels[0]?.rooms.map((room) => room.rect) ?? []
    const built = [...rooms, terrace, pool, carport].filter((rect) => rect !== undefined)
    buildLawn(model, groupId, rectsBounds(built) ?? [0, 0, 0, 0], basin)
  }
}

/** Just below the floor of the house, both above its base. */
const terraceHeight = (floor: number) => round4(Math.max(0.05, floor - 0.03))

function buildLawn(model: Model, groupId: string, built: PlanRect, basin: PlanRect | null): void {
  const rect = insetRect(built, -LAWN_MARGIN).map((value) => snapToGrid(value)) as PlanRect
  const { build } = createPart(model, groupId, {
    name: 'Terrain',
    material: 'pelouse',
    meta: { type: 'ground', w: round4(rectWidth(rect)), d: round4(rectHeight(rect)) },
  })
  const surface = (area: PlanRect) => rectPolygon(area).map(([x, y]) => vec3(x, y, LAWN_LEVEL))
  build.face(surface(rect), { outward: AXIS_Z, holes: basin ? [surface(basin)] : [] })
}
