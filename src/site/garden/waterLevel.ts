/** Ponds: the ground below their water was dug out, and reeds grow at its surface. */
import { isInsideRing } from '../../geometry/polygon'
import type { Model } from '../../model/document/model'
import { readGardenRecord } from './elements'

export function waterLevelAt(model: Model, x: number, y: number): number | null {
  for (const instance of model.root.instances.values()) {
    const pool = readGardenRecord(model, instance, 'garden-pool')
    if (pool && isInsideRing(x, y, pool.basin)) return instance.transform[14] + pool.waterZ
  }
  return null
}

/** They go along with their pond. */
export function plantsInWater(model: Model, poolId: string): string[] {
  const pool = readGardenRecord(model, model.instance(poolId), 'garden-pool')
  const plants = pool ? [...model.root.instances.values()] : []
  return plants.flatMap((one) => {
    const isPlant = readGardenRecord(model, one, 'garden-plant') !== null
    return isPlant && isInsideRing(one.transform[12], one.transform[13], pool!.basin) ? [one.id] : []
  })
}
