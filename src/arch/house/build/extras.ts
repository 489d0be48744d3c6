/** What belongs to a house outdoors: terrace, pool, carport and the lawn around them. */

import { round4, snapToGrid } from '../../../geometry/plan/planGrid'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import { subtractRects } from '../../../geometry/plan/rectCover'
import {
  insetRect,
  type PlanRect,
  rectArea,
  rectHeight,
  rectsBounds,
  rectWidth,
} from '../../../geometry/plan/rects'
import { ringSides } from '../../../geometry/polygon'
import { AXIS_Z, vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { createPart } from '../../../model/solids/createPart'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { poolBasinRect } from '../program/programBounds'
import type { HouseLayout, HouseProgram } from '../records'
import { addStructurePart } from './context'
import { buildCarport, buildTerraceCover } from './terraceCover'

/** The lawn reaches this far beyond everything built. */
const LAWN_MARGIN = 6
/** Just below ground level, so that what stands on it hides it. */
const LAWN_LEVEL = -0.002
const POOL_DEPTH = 1.5
const COPING = 0.3
const WATER = 0.02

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
  buildPool(model, groupId, program, paving)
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

function buildPool(model: Model, extrasId: string, program: HouseProgram, terraceMaterial: string): void {
  const { pool } = program.extras
  const basin = poolBasinRect(program)
  if (!pool || !basin) return
  const kind = program.design?.pool ?? 'classic'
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
    corners.map(([x, y]) => vec3(x, y, -POOL_DEPTH)),
    { outward: vec3(0, 0, 1), material },
  )
  for (const [[ax, ay], [bx, by]] of ringSides(corners)) {
    const side = [vec3(ax, ay, -POOL_DEPTH), vec3(bx, by, -POOL_DEPTH), vec3(bx, by, 0), vec3(ax, ay, 0)]
    build.face(side, { outward: vec3(ay - by, bx - ax, 0), material })
  }
}
