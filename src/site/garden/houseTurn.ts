import { housePlace } from '../../arch/house/readHouse'
import { slantOf } from '../../geometry/mat4'
import type { Model } from '../../model/document/model'
import { analyzeGardenSite } from './site'

/** By how much the walls of the main house are turned from the nearest axis of the model, counter-clockwise. */
export function mainHouseTurn(model: Model): number {
  const { house } = analyzeGardenSite(model)
  return house ? slantOf(housePlace(model, house.instId)) : 0
}
