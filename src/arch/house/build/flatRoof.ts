/** Flat roofs: over the top level, over the wings of a shed roof, and over what an upper level leaves open. */

import { round4 } from '../../../geometry/plan/planGrid'
import type { PlanRect } from '../../../geometry/plan/rects'
import type { Model } from '../../../model/document/model'
import { createPart } from '../../../model/solids/createPart'
import { FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import { coverArea, flatRoofCover, lowerRoofCover, type PlanCover } from '../structure/covers'
import {
  FLAT_ROOF_THICKNESS,
  lowerParapets,
  PARAPET_HEIGHT,
  RAISED_PARAPET,
  topParapets,
} from '../structure/parapets'
import { addStructurePart, type LevelBuildContext } from './context'
import { buildDownpipes, flatRoofDownpipes } from './downpipeParts'
import { buildParapets } from './parapets'
import { plasterCeiling, prismsOfUnion } from './unionPrisms'

const ROOF_FINISH = 0.05
const ROOF_SLAB = FLAT_ROOF_THICKNESS - ROOF_FINISH

/** Over the whole top level, or over one wing of it. */
export function buildFlatRoof(context: LevelBuildContext, wing: PlanRect | null): void {
  const { model, program, level, parent } = context
  const cover = flatRoofCover(program, level, wing)
  const foot = round4(level.z + level.height)
  const surface = round4(foot + FLAT_ROOF_THICKNESS)
  const material = (!wing && program.roof.material) || 'beton'
  const { def, build } = addStructurePart(model, parent, wing ? 'Toiture-terrasse' : 'Toiture', material, {
    type: 'roof',
    style: 'flat',
    height: FLAT_ROOF_THICKNESS,
    area: coverArea(cover),
  })
  prismsOfUnion(build, cover.rects, cover.polygons, foot, round4(foot + ROOF_SLAB))
  plasterCeiling(build)
  buildRoofFinish(model, def.id, cover, round4(foot + ROOF_SLAB), surface, material === 'gazon')
  const { low, high } = topParapets(program, level, wing)
  const top = round4(surface + PARAPET_HEIGHT)
  buildParapets(context, 'Acrotère', low, foot, top)
  buildParapets(context, 'Acrotère (volume haut)', high, foot, round4(top + RAISED_PARAPET))
  buildDownpipes(context, flatRoofDownpipes(level, wing), surface)
}

/** The part of a level that the next one leaves uncovered becomes a terrace at the height of its floor. */
export function buildLowerFlatRoof(context: LevelBuildContext): void {
  const { model, program, level, next, parent } = context
  if (!next) return
  const cover = lowerRoofCover(program, level, next)
  if (cover.rects.length === 0 && cover.polygons.length === 0) return
  const { def, build } = addStructurePart(model, parent, 'Toit-terrasse', 'beton', {
    type: 'roof',
    style: 'flat',
    area: coverArea(cover),
  })
  const slabTop = round4(next.z - ROOF_FINISH)
  prismsOfUnion(build, cover.rects, cover.polygons, round4(level.z + level.height), slabTop)
  plasterCeiling(build)
  buildRoofFinish(model, def.id, cover, slabTop, next.z, false)
  const foot = round4(next.z - FLOOR_FINISH_DEPTH)
  buildParapets(
    context,
    'Acrotère',
    lowerParapets(program, level, next),
    foot,
    round4(next.z + PARAPET_HEIGHT),
  )
}

function buildRoofFinish(
  model: Model,
  roofId: string,
  { rects, polygons }: PlanCover,
  z0: number,
  z1: number,
  vegetated: boolean,
): void {
  const { build } = createPart(model, roofId, {
    name: vegetated ? 'Étanchéité et végétalisation' : 'Étanchéité et gravillons',
    material: vegetated ? 'gazon' : 'gravier',
    meta: { type: 'roof-finish' },
  })
  prismsOfUnion(build, rects, polygons, z0, z1)
}
