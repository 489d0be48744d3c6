/**
 * The walls of a level. A wall part is its masonry, or the whole of a partition, with its openings
 * cut out; lining, concrete, cladding, shutters and leaves are its children.
 */

import { subtractIntervals } from '../../../geometry/plan/intervals'
import { vec3 } from '../../../geometry/vec3'
import { createPart } from '../../../model/solids/createPart'
import { WET_USAGES } from '../catalogue/usages'
import { GUARD_HEIGHT } from '../layout/levels'
import { wallSideOfRoom } from '../layout/sides'
import type { LevelPlan, PlanWall } from '../records'
import {
  exteriorWallBuildUp,
  partitionBuildUp,
  separatingWallBuildUp,
  type WallBuildUp,
  wallMasonry,
} from '../structure/buildUps'
import { buildAccentCladding } from './cladding'
import type { LevelBuildContext } from './context'
import { buildLeaves } from './leaves'
import { buildShutters } from './shutters'
import { buildSlantedWall } from './slantedWall'
import { GUARD_RAIL, startWall, type WallBody } from './wallBody'

export function buildLevelWalls(context: LevelBuildContext): void {
  for (const wall of context.level.walls) {
    if (wall.slant) buildSlantedWall(context, wall, wall.slant)
    else buildStraightWall(context, wall)
  }
}

function buildStraightWall(context: LevelBuildContext, wall: PlanWall): void {
  const { model, program } = context
  const { design } = program
  const body = startWall(context, wall, {
    buildUp: buildUpOf(context, wall),
    role:
      wall.kind === 'exterior' ? 'exterior' : wall.guard ? 'guard' : wall.masonry ? 'masonry' : 'partition',
    material: materialOf(context, wall),
  })
  if (wall.guard) buildGuardRail(context, wall, body)
  if (wall.kind === 'exterior') {
    if (design?.accent) buildAccentCladding(context, wall, body)
    if (design?.shutters) buildShutters(model, body.id, body.frame.length, body.cuts, design.shutters)
  }
  buildLeaves(context, body)
}

function buildUpOf({ program, level }: LevelBuildContext, wall: PlanWall): WallBuildUp {
  if (wall.kind === 'exterior') return exteriorWallBuildUp(wall.thickness, program)
  if (wall.masonry) return separatingWallBuildUp(wall.thickness, program)
  return partitionBuildUp(wall.thickness, isWetWall(level, wall))
}

export function isWetWall({ rooms }: LevelPlan, wall: PlanWall): boolean {
  return rooms.some((room) => WET_USAGES.has(room.usage) && wallSideOfRoom(room, wall) !== null)
}

function materialOf({ program }: LevelBuildContext, wall: PlanWall): string {
  if (wall.kind === 'exterior') return program.materials.walls
  return wall.masonry ? wallMasonry(program).material : 'placo'
}

function buildGuardRail(
  { model }: LevelBuildContext,
  wall: PlanWall,
  { id, frame, cuts, height }: WallBody,
): void {
  const { build } = createPart(model, id, {
    name: 'Lisse',
    material: 'bois-chene',
    meta: { type: 'railing', height: GUARD_HEIGHT },
  })
  const gaps = cuts.map(({ x0, x1 }): [number, number] => [x0, x1])
  for (const [x0, x1] of subtractIntervals([0, frame.length], gaps)) {
    build.box(vec3(x0, 0, height), vec3(x1, wall.thickness, height + GUARD_RAIL))
  }
}
