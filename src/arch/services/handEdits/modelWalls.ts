/** The walls of a house as they stand in the model, where the user may have changed them. */

import { IDENTITY_MAT4, type Mat4, multiplyMat4 } from '../../../geometry/mat4'
import type { Model } from '../../../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../../../model/document/partMeta'
import type { Instance } from '../../../model/document/records'
import type { WallPlacement } from '../../walls/wallPlan'

export interface ModelWall extends WallPlacement {
  id: string // of its instance
  name: string
  level: number
  defId: string
  height: number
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
    const type = definitionTypeOf(model, instance.definitionId)
    const wall = type === 'wall' ? readWall(model, instance, m) : null
    if (wall) return [wall]
    if (type !== null && WITHOUT_WALLS.has(type)) return []
    return collectModelWalls(model, instance.definitionId, m, depth + 1)
  })
}

/**
 * The records and meshes that the walls consist of, with those of the groups around them. A change to a wall
 * puts others in their place, so that two lists tell whether anything happened in between.
 */
export function wallRecords(model: Model, definitionId: string, isInWall = false, depth = 0): unknown[] {
  if (depth > DEEPEST) return []
  return [...model.def(definitionId).instances.values()].flatMap((instance) => {
    const type = definitionTypeOf(model, instance.definitionId)
    if (type !== null && WITHOUT_WALLS.has(type)) return []
    const isPart = isInWall || type === 'wall'
    const inside = wallRecords(model, instance.definitionId, isPart, depth + 1)
    if (isPart) return [instance, model.def(instance.definitionId).mesh.pack(), ...inside]
    return inside.length > 0 ? [instance, ...inside] : []
  })
}

function readWall(model: Model, instance: Instance, m: Mat4): ModelWall | null {
  const meta = readPartMetaOf(model, instance.definitionId)!
  const { level, length } = meta
  if (typeof level !== 'number' || typeof length !== 'number') return null
  const { id, definitionId: defId, name } = instance
  const numberOr = (fallback: number, ...values: unknown[]) =>
    values.find((value) => typeof value === 'number') ?? fallback
  return {
    id,
    name: name || model.def(defId).name,
    level,
    defId,
    m,
    length,
    thickness: numberOr(0.2, meta.totalThickness, meta.thickness),
    height: numberOr(2.5, meta.height),
  }
}
