/** What a wall is, and where its sides look. */

import { invertMat4, transformNormal, transformPoint } from '../../geometry/mat4'
import { type CompassDirection, nearestCompassDirection } from '../../geometry/plan/compass'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { tAiWand } from '../../i18n/texts/aiWand'
import type { Model } from '../../model/document/model'
import { FLOOR_FINISH_DEPTH } from '../house/structure/buildUps'
import { wallRecordOf } from './wallQueries'

export interface WallInfo {
  id: string
  length: number
  thickness: number
  height: number
  floor: number // height of the finished floor above the wall's base
  house: boolean // a wall of a generated house
  role: string | null // "exterior", "guard", "masonry" or "partition"
  level: number | null
}

/** Null for anything but a wall. */
export function wallInfo(model: Model, instanceId: string): WallInfo | null {
  const record = wallRecordOf(model, instanceId)
  if (!record) return null
  const { length, thickness, height, role } = record
  const level = typeof record.level === 'number' ? record.level : null
  const house = level !== null
  return {
    id: instanceId,
    length,
    thickness,
    height,
    floor: house ? FLOOR_FINISH_DEPTH : 0,
    house,
    role: typeof role === 'string' ? role : null,
    level,
  }
}

export function assertWall(model: Model, instanceId: string): WallInfo {
  const wall = wallInfo(model, instanceId)
  if (!wall) throw new Error(tAiWand('notWall'))
  return wall
}

/** The front of an exterior wall is its outside. "edge": the ends, the top, and what lies around openings. */
export type WallSide = 'front' | 'back' | 'edge'

/** By a normal in the wall's frame. */
export function sideOfNormal({ y }: Vec3): WallSide {
  if (y < -0.9) return 'front'
  return y > 0.9 ? 'back' : 'edge'
}

/** Null for what looks up or down. */
export function compassDirection({ x, y }: Vec3): CompassDirection | null {
  return Math.hypot(x, y) < 0.2 ? null : nearestCompassDirection(x, y)
}

/** Where a side of the wall at the end of the path looks in the world. */
export function sideFacing(model: Model, path: readonly string[], side: WallSide): CompassDirection | null {
  return compassDirection(transformNormal(model.pathMatrix(path), vec3(0, side === 'back' ? 1 : -1, 0)))
}

/** A point of the world with a unit normal, in the frame of the last instance; unchanged where that frame is flat. */
export function toPathLocal(
  model: Model,
  path: readonly string[],
  point: Vec3,
  normal: Vec3,
): { point: Vec3; normal: Vec3 } {
  const inverse = invertMat4(model.pathMatrix(path))
  if (!inverse) return { point, normal }
  return { point: transformPoint(inverse, point), normal: transformNormal(inverse, normal) }
}

export function instanceDisplayName(model: Model, instanceId: string): string {
  const { name, definitionId } = model.instance(instanceId)
  return name || model.def(definitionId).name
}
