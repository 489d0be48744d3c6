/** Doors and glazing in the openings of a wall. */
import { vec3 } from '../../../geometry/vec3'
import { createPart } from '../../../model/solids/createPart'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { HouseDesign, PlanOpening } from '../records'
import { FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import type { LevelBuildContext } from './context'
import type { WallBody } from './wallBody'
import type { WallCut } from './wallFrame'
import { buildWindowFrame } from './windowFrame'

const DOOR_THICKNESS = 0.04
const GLASS_THICKNESS = 0.012

export function buildLeaves(
  { model, program: { design } }: LevelBuildContext,
  { id, cuts, depth, height }: WallBody,
): void {
  const y = depth / 2
  for (const { opening, low, x0, x1, z0, z1 } of cuts) {
    if (opening.kind === 'hole') continue
    const isDoor = opening.kind === 'door'
    const { build } = createPart(model, id, {
      name: leafName(opening),
      material: leafMaterial(opening.role, isDoor, design),
      meta: { type: isDoor ? 'door-leaf' : 'glazing' },
    })
    buildLeaf(build, { isDoor, low, x0, x1, z0, z1: Math.min(z1, height - 0.01) }, y, design)
  }
}

/** In the wall's frame, with its middle at `y`. */
export function buildLeaf(
  build: SolidBuilder,
  { isDoor, low, x0, x1, z0, z1 }: Omit<WallCut, 'opening'> & { isDoor: boolean },
  y: number,
  design: Pick<HouseDesign, 'family'> | undefined,
): void {
  const bottom = low ? FLOOR_FINISH_DEPTH + 0.02 : z0 + 0.03
  if (!isDoor && design) {
    buildWindowFrame(build, { x0, x1, z0: bottom, z1 }, y, design)
    return
  }
  const half = (isDoor ? DOOR_THICKNESS : GLASS_THICKNESS) / 2
  build.box(vec3(x0, y - half, bottom), vec3(x1, y + half, z1))
}

function leafName({ kind, role }: PlanOpening): string {
  if (kind === 'window') return 'Vitrage'
  if (role === 'entrance') return "Porte d'entrée"
  return role === 'garage' ? 'Porte de garage' : 'Porte'
}

function leafMaterial(role: PlanOpening['role'], isDoor: boolean, design: HouseDesign | undefined): string {
  const isModern = design?.family === 'modern'
  if (role === 'entrance') return isModern ? design.joinery : 'bois-noyer'
  if (role === 'garage') return design && !isModern ? (design.shutters ?? design.joinery) : 'ral-7016'
  return isDoor ? 'bois-chene' : (design?.joinery ?? 'verre')
}
