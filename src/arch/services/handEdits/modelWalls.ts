/** The walls of a house as they stand in the model, where the user may have changed them. */

import { IDENTITY_MAT4, type Mat4, multiplyMat4, transformPoint } from '../../../geometry/mat4'
import { type PlanPoint, pointsBoundsXy } from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import { vec3 } from '../../../geometry/vec3'
import type { Model } from '../../../model/document/model'
import { type PartMeta, readPartMetaOf } from '../../../model/document/partMeta'
import type { Instance } from '../../../model/document/records'
import { leavesIn, type OpeningLeaf } from '../../walls/wallOpenings'

/** Its own frame has x along the wall, y through it from the front face, z up from its base. */
export interface ModelWall {
  name: string
  level: number
  defId: string
  m: Mat4 // into the house
  length: number
  thickness: number // with its lining
  height: number
  openings: { position: number; width: number }[] // as generated; the position is the middle
  leaves: OpeningLeaf[]
}

const DEEPEST = 4
const WITHOUT_WALLS = new Set(['mep', 'mep-shaft', 'mep-ventilation', 'fixture', 'network'])

export function collectModelWalls(
  model: Model,
  definitionId: string,
  toHouse: Mat4 = IDENTITY_MAT4,
  depth = 0,
): ModelWall[] {
  if (depth > DEEPEST) return []
  return [...model.def(definitionId).instances.values()].flatMap((instance) => {
    const m = multiplyMat4(toHouse, instance.transform)
    const meta = readPartMetaOf(model, instance.definitionId)
    const wall = meta?.type === 'wall' ? readWall(model, instance, m, meta) : null
    if (wall) return [wall]
    if (meta && WITHOUT_WALLS.has(meta.type)) return []
    return collectModelWalls(model, instance.definitionId, m, depth + 1)
  })
}

function readWall(model: Model, instance: Instance, m: Mat4, meta: PartMeta): ModelWall | null {
  const { level, length, openings } = meta
  if (typeof level !== 'number' || typeof length !== 'number') return null
  const { definitionId: defId, name } = instance
  const numberOr = (fallback: number, ...values: unknown[]) =>
    values.find((value) => typeof value === 'number') ?? fallback
  return {
    name: name || model.def(defId).name,
    level,
    defId,
    m,
    length,
    thickness: numberOr(0.2, meta.totalThickness, meta.thickness),
    height: numberOr(2.5, meta.height),
    openings: Array.isArray(openings) ? openings : [],
    leaves: leavesIn(model, defId),
  }
}

export function wallPlanRect({ m, length, thickness }: ModelWall): PlanRect {
  const corners = [0, length].flatMap((x) => [0, thickness].map((y) => transformPoint(m, vec3(x, y, 0))))
  return pointsBoundsXy(corners.map(({ x, y }): PlanPoint => [x, y]))
}
