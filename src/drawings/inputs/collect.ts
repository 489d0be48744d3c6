/** Reads the model once and hands the plans everything they draw. */
import { isHouseInstance } from '../../arch/house/readHouse'
import { IDENTITY_MAT4, type Mat4, multiplyMat4 } from '../../geometry/mat4'
import { type Model, ROOT_ID } from '../../model/document/model'
import { readPartMetaOf } from '../../model/document/partMeta'
import { isShown } from '../../model/document/queries'
import { findTerrain } from '../../site/terrain/lookup'
import type { PlanInputs } from '../records'
import { readDrawnWall } from './drawnWall'
import { readPlanHouse } from './house'
import { readPlanSite } from './site'

/** What is nested deeper is not drawn. */
const DEEPEST = 12

const NOT_DRAWN_TYPES: ReadonlySet<string> = new Set([
  'terrain',
  'mep',
  'mep-shaft',
  'mep-ventilation',
  'fixture',
  'network',
  'mep-report',
])

export function collectPlanInputs(model: Model): PlanInputs {
  const terrain = findTerrain(model)
  const inputs: PlanInputs = { houses: [], walls: [], site: terrain && readPlanSite(terrain) }
  const visit = (definitionId: string, toWorld: Mat4, depth: number) => {
    if (depth > DEEPEST) return
    for (const instance of model.def(definitionId).instances.values()) {
      if (!isShown(model, instance)) continue
      const world = multiplyMat4(toWorld, instance.transform)
      if (isHouseInstance(model, instance.id)) {
        const house = readPlanHouse(model, instance.id, world)
        if (house) inputs.houses.push(house)
        continue
      }
      if (NOT_DRAWN_TYPES.has(readPartMetaOf(model, instance.definitionId)?.type ?? '')) continue
      const wall = readDrawnWall(model, instance.id, world)
      if (wall) inputs.walls.push(wall)
      else visit(instance.definitionId, world, depth + 1)
    }
  }
  visit(ROOT_ID, IDENTITY_MAT4, 0)
  return inputs
}
