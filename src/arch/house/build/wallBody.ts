/**
 * What straight and slanted walls have in common: the wall part with its lining and the concrete that
 * its masonry hides.
 */

import { round4 } from '../../../geometry/plan/planGrid'
import { isInsideRect } from '../../../geometry/plan/rects'
import { SAME_PLACE } from '../../../geometry/tolerances'
import { vec3 } from '../../../geometry/vec3'
import type { PartMeta } from '../../../model/document/partMeta'
import { createPart } from '../../../model/solids/createPart'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import { ARCH_LAYERS } from '../../layers'
import { GUARD_HEIGHT } from '../layout/levels'
import type { Interval, LevelPlan, PlanWall } from '../records'
import { isBearingWall, LINTEL_HEIGHT, RING_BEAM_HEIGHT, wallHeight, wallLintels } from '../structure/bearing'
import { FLOOR_FINISH_DEPTH, type WallBuildUp, wallMasonry } from '../structure/buildUps'
import { addStructurePart, type LevelBuildContext } from './context'
import { betweenReturns, softenEdges, softenWallSeams } from './corners'
import {
  frameMat4,
  framePoint,
  localSpan,
  type WallCut,
  type WallFrame,
  wallCuts,
  wallFrame,
} from './wallFrame'
import { buildWallPanel } from './wallPanel'

/** Height of the rail on a guard wall. */
export const GUARD_RAIL = 0.04
/** Masonry over the concrete. From afar the depth buffer cannot tell a thinner cover from what it hides. */
const COVER = 0.02

export interface WallBody {
  id: string // definition of the wall part
  wall: PlanWall
  frame: WallFrame
  cuts: WallCut[]
  depth: number // of the part itself: the masonry, or the whole partition
  height: number
}

export interface WallLook {
  role: 'exterior' | 'masonry' | 'guard' | 'partition'
  material: string
  buildUp: WallBuildUp
}

/** The wall part with its lining, ring beam and lintels. */
export function startWall(context: LevelBuildContext, wall: PlanWall, look: WallLook): WallBody {
  const { model, program, layout, level, parent } = context
  const { buildUp, material } = look
  const frame = wallFrame(wall, level)
  const bottom = round4(level.z - FLOOR_FINISH_DEPTH)
  const height = wallHeight(layout, level.index, wall, GUARD_HEIGHT - GUARD_RAIL)
  const isBearing = isBearingWall(wall)
  const depth = isBearing ? Math.min(wall.thickness, buildUp.masonry) : wall.thickness
  const cuts = wallCuts(wall, level, frame)
  const shape = { wall, frame, cuts, depth, height }
  const { def, build } = createPart(model, parent, {
    name: wall.name,
    material,
    tagId: ARCH_LAYERS.structure.id,
    transform: frameMat4(frame, bottom),
    meta: wallMeta(level.index, look, shape),
  })
  const body = { id: def.id, ...shape }
  const isExterior = wall.kind === 'exterior'
  const span: Interval = [0, round4(frame.length)]
  const [start, end] = endsInRooms(level, wall, frame)
  const masonry = isExterior
    ? { back: wallMasonry(program).material, ends: [start ? 'placo' : null, end ? 'placo' : null] as const }
    : {}
  const hasLining = isBearing && wall.thickness > depth + SAME_PLACE
  const between = isExterior && hasLining ? betweenReturns(wall, level, frame, depth) : span
  const returns = { between, y1: wall.thickness }
  buildWallPanel(build, { span, y0: 0, y1: depth, height, returns }, cuts, masonry)
  if (isExterior) softenWallSeams(build.mesh, context, body)
  if (!isBearing) return body

  if (hasLining) {
    const lining = createPart(model, def.id, {
      name: 'Doublage',
      material: 'isolant',
      meta: { type: 'lining', thickness: round4(wall.thickness - depth), layers: buildUp.layers.slice(2) },
    })
    const ceiling = round4(level.z + level.height - bottom)
    const endCover = (isInRoom: boolean) => (isInRoom || !isExterior ? 'placo' : material)
    buildWallPanel(lining.build, { span: between, y0: depth, y1: wall.thickness, height: ceiling }, cuts, {
      front: start || end ? 'placo' : null, // its edge lies in the seam between masonry and lining, where it would show
      back: 'placo',
      reveals: 'placo',
      ends: [endCover(start), endCover(end)],
    })
  }
  buildConcrete(context, body)
  return body
}

/** Whether its start and its end look into a room: where façades meet in an inner corner, one of them does. */
function endsInRooms({ rooms }: LevelPlan, wall: PlanWall, frame: WallFrame): [boolean, boolean] {
  const depths = [SAME_PLACE, wall.thickness / 2, wall.thickness - SAME_PLACE] // a partition can hide a part of the end
  const isInRoom = (x: number) => {
    const points = depths.map((y) => framePoint(frame, x, y))
    return rooms.some(({ floor }) => floor.some((rect) => points.some((point) => isInsideRect(point, rect))))
  }
  return wall.slant ? [false, false] : [isInRoom(-SAME_PLACE), isInRoom(frame.length + SAME_PLACE)]
}

function wallMeta(
  level: number,
  { buildUp, role }: WallLook,
  { wall, frame, cuts, depth, height }: Omit<WallBody, 'id'>,
): PartMeta {
  return {
    type: 'wall',
    length: round4(frame.length),
    thickness: depth,
    height,
    role,
    level,
    totalThickness: wall.thickness,
    composition: buildUp.label,
    layers: buildUp.layers,
    openings: cuts.map(({ opening, x0, x1 }) => ({
      kind: opening.kind,
      role: opening.role,
      position: round4((x0 + x1) / 2),
      width: round4(x1 - x0),
      height: opening.height,
      sill: opening.sill,
    })),
    ...(wall.slant && { slant: wall.slant.length }), // on the outline
  }
}

/** Ring beam and lintels, inside the masonry. Their edges are soft, or they would be drawn through it. */
function buildConcrete({ model, level }: LevelBuildContext, body: WallBody): void {
  const { id: wallId, wall, frame, depth, height } = body
  const { length } = frame
  const beam = addStructurePart(model, wallId, 'Chaînage', 'beton', {
    type: 'ring-beam',
    length: round4(length),
    height: RING_BEAM_HEIGHT,
    width: round4(depth - 0.025),
  })
  const beamFoot = height - RING_BEAM_HEIGHT
  beam.build.box(vec3(COVER, COVER, beamFoot), vec3(length - COVER, depth - 0.005, height - 0.003))
  softenEdges(beam.build.mesh, () => true)

  const lintels = wallLintels(level, wall, height).map(({ a, b, z0, z1 }): LintelSpan => {
    const [x0, x1] = localSpan(frame, a, b)
    return { x0, x1, z0, z1 }
  })
  if (lintels.length === 0) return
  const part = addStructurePart(model, wallId, 'Linteaux', 'beton', lintelMeta(lintels))
  addLintels(part.build, lintels, { length, depth, height })
}

/** In the wall's frame. */
export type LintelSpan = Pick<WallCut, 'x0' | 'x1' | 'z0' | 'z1'>

export const lintelMeta = (lintels: readonly LintelSpan[]): PartMeta => ({
  type: 'lintel',
  count: lintels.length,
  length: round4(lintels.reduce((sum, { x0, x1 }) => sum + x1 - x0, 0)),
  height: LINTEL_HEIGHT,
})

export function addLintels(
  build: SolidBuilder,
  lintels: readonly LintelSpan[],
  { length, depth, height }: { length: number; depth: number; height: number },
): void {
  for (const lintel of lintels) {
    const x0 = Math.max(COVER, lintel.x0)
    const x1 = Math.min(length - COVER, lintel.x1)
    const top = Math.min(lintel.z1, height - RING_BEAM_HEIGHT - 0.002)
    if (top - lintel.z0 < 0.03 || x1 - x0 < 0.05) continue
    build.box(vec3(x0, 0.025, lintel.z0 + 0.002), vec3(x1, depth - 0.01, top))
  }
  softenEdges(build.mesh, () => true)
}
