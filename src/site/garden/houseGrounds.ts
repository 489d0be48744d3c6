import { housePlace } from '../../arch/house/readHouse'
import { type Mat4, multiplyMat4 } from '../../geometry/mat4'
import type { Model } from '../../model/document/model'
import { partsOfType } from '../../model/document/partMeta'
import { definitionBounds } from '../../model/document/queries'
import type { Instance } from '../../model/document/records'
import type { PlanRing } from '../scene/records'
import { planRect, rectCornersWorld } from '../scene/worldPoints'
import type { GardenSite } from './records'

interface HouseGround {
  id: string
  ring: PlanRing
  place: Mat4 // of its plan in the model
}

/** The visible lawns that came with the houses, and where they lie. */
export function houseExtraGrounds({ model, houses }: GardenSite): HouseGround[] {
  return houses.flatMap(({ instId }) => {
    const house = model.instance(instId)
    return shownParts(model, house, 'house-extras').flatMap((extras) =>
      shownParts(model, extras, 'ground').flatMap(({ id, definitionId, transform }) => {
        const bounds = definitionBounds(model, definitionId, transform)
        const toWorld = multiplyMat4(housePlace(model, instId), extras.transform)
        const ring = bounds && rectCornersWorld(toWorld, planRect(bounds))
        return ring ? [{ id, ring, place: multiplyMat4(toWorld, transform) }] : []
      }),
    )
  })
}

const shownParts = (model: Model, { definitionId }: Instance, type: string) =>
  partsOfType(model, definitionId, type).filter(({ hidden }) => !hidden)
