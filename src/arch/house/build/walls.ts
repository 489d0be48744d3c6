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
  wallMasonry,
} from '../structure/buildUps'
import { buildAccentCladding } from './cladding'
import type { LevelBuildContext } from './context'
import { buildLeaves } from './leaves'
import { buildShutters } from './shutters'
import { buildCornerJoints, buildSlantedCladding } from './slantedWall'
import { GUARD_RAIL, startWall, type WallBody, type WallLook } from './wallBody'

export function buildLevelWalls(context: LevelBuildContext): void {
  const { model, program, level } = context
  for (const wall of level.walls) {
    const body = startWall(context, wall, lookOf(context, wall))
    const { accent, shutters } = program.design ?? {}
    if (wall.guard) buildGuardRail(context, body)
    if (wall.slant) {
      buildCornerJoints(context, wall.slant, body)
      buildSlantedCladding(context, wall.slant, body)
    } else if (wall.kind === 'exterior') {
      if (accent) buildAccentCladding(context, body)
      if (shutters) buildShutters(model, body.id, body.frame.length, body.cuts, shutters)
    }
    buildLeaves(context, body)
  }
}

function lookOf({ program, level }: LevelBuildContext, wall: PlanWall): WallLook {
  const { thickness } = wall
  if (wall.kind === 'exterior') {
    const buildUp = exteriorWallBuildUp(thickness, program)
    return { role: 'exterior', material: program.materials.walls, buildUp }
  }
  if (wall.masonry) {
    const buildUp = separatingWallBuildUp(thickness, program)
    return { role: 'masonry', material: wallMasonry(program).material, buildUp }
  }
  const buildUp = partitionBuildUp(thickness, isWetWall(level, wall))
  return { role: wall.guard ? 'guard' : 'partition', material: 'placo', buildUp }
}

export function isWetWall({ rooms }: LevelPlan, wall: PlanWall): boolean {
  return rooms.some((room) => WET_USAGES.has(room.usage) && wallSideOfRoom(room, wall) !== null)
}

function buildGuardRail({ model }: LevelBuildContext, { id, wall, frame, cuts, height }: WallBody): void {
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
