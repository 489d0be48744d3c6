import type { Model } from '../../../model/document/model'
import { readPartMetaOf } from '../../../model/document/partMeta'
import type { HouseAccessMeta } from './houseAccessMeta'

export function findHouseAccess(model: Model, houseDefinitionId: string): HouseAccessMeta | null {
  for (const { definitionId } of model.def(houseDefinitionId).instances.values()) {
    const meta = readPartMetaOf(model, definitionId)
    if (meta?.type === 'house-access') return meta as HouseAccessMeta
  }
  return null
}
