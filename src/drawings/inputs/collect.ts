/** Reads the model once and hands the plans everything they draw. */
import { isHouseInstance } from '../../arch/house/readHouse'
import { wallInfo } from '../../arch/walls/wallInfo'
import { IDENTITY_MAT4, type Mat4, multiplyMat4 } from '../../geometry/mat4'
import { type Model, ROOT_ID } from '../../model/document/model'
import { readGardenRecord } from '../../site/garden/elements'
import { findTerrain } from '../../site/terrain/lookup'
import type { PlanInputs } from '../records'
import { isDrawn, readDrawnWall } from './drawnWall'
import { readPlanHouse } from './house'
import { outdoorsOfHouse, type Placed, poolOfGarden } from './outdoors'
import { readPlanSite } from './site'

/** What is nested deeper is not drawn. */
const DEEPEST = 12

export function collectPlanInputs(model: Model): PlanInputs {
  const terrain = findTerrain(model)
  const inputs: PlanInputs = {
    houses: [],
    walls: [],
    terraces: [],
    pools: [],
    site: terrain && readPlanSite(model, terrain),
  }
  const houses: Placed[] = []
  const terraces: Placed[] = []
  const visit = (definitionId: string, toWorld: Mat4, depth: number) => {
    if (depth > DEEPEST) return
    for (const instance of model.def(definitionId).instances.values()) {
      if (!isDrawn(model, instance)) continue
      const world = multiplyMat4(toWorld, instance.transform)
      const placed = { ...instance, transform: world }
      if (isHouseInstance(model, instance.id)) {
        houses.push(placed)
        continue
      }
      const terrace = readGardenRecord(model, placed, 'garden-terrace')
      if (terrace) {
        terraces.push(placed)
        inputs.terraces.push(terrace.outline)
      }
      const pool = readGardenRecord(model, placed, 'garden-pool')
      if (pool && !pool.spa) inputs.pools.push(poolOfGarden(pool))
      const isGenerated = wallInfo(model, instance.id)?.house
      const wall = isGenerated ? null : readDrawnWall(model, instance.id, world)
      if (wall) inputs.walls.push(wall)
      else visit(instance.definitionId, world, depth + 1)
    }
  }
  visit(ROOT_ID, IDENTITY_MAT4, 0)
  for (const placed of houses) {
    const house = readPlanHouse(model, placed, terraces)
    if (!house) continue
    const own = outdoorsOfHouse(house)
    inputs.houses.push(house)
    inputs.terraces.push(...own.terraces)
    inputs.pools.push(...own.pools)
  }
  return inputs
}
