/** Reads the model once and hands the plans everything they draw. */
import { isHouseInstance } from '../../arch/house/readHouse'
import { wallRecordOf } from '../../arch/walls/wallQueries'
import { IDENTITY_MAT4, type Mat4, multiplyMat4 } from '../../geometry/mat4'
import { type Model, ROOT_ID } from '../../model/document/model'
import { findTerrain } from '../../site/terrain/lookup'
import type { PlanInputs } from '../records'
import { isDrawn, readDrawnWall } from './drawnWall'
import { readPlanHouse } from './house'
import { readPlanSite } from './site'

/** What is nested deeper is not drawn. */
const DEEPEST = 12

export function collectPlanInputs(model: Model): PlanInputs {
  const terrain = findTerrain(model)
  const inputs: PlanInputs = { houses: [], walls: [], site: terrain && readPlanSite(terrain) }
  const visit = (definitionId: string, toWorld: Mat4, depth: number) => {
    if (depth > DEEPEST) return
    for (const instance of model.def(definitionId).instances.values()) {
      if (!isDrawn(model, instance)) continue
      const world = multiplyMat4(toWorld, instance.transform)
      if (isHouseInstance(model, instance.id)) {
        const house = readPlanHouse(model, instance.id, world)
        if (house) inputs.houses.push(house)
        continue
      }
      const isGenerated = typeof wallRecordOf(model, instance.id)?.level === 'number'
      const wall = isGenerated ? null : readDrawnWall(model, instance.id, world)
      if (wall) inputs.walls.push(wall)
      else visit(instance.definitionId, world, depth + 1)
    }
  }
  visit(ROOT_ID, IDENTITY_MAT4, 0)
  return inputs
}
