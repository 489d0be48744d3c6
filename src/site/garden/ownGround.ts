/** Houses and pools stand in ground that was made for them: it goes with them when they are moved. */
import { isHouseInstance } from '../../arch/house/readHouse'
import type { Mat4 } from '../../geometry/mat4'
import type { Model } from '../../model/document/model'
import { closingPlatforms, type SeatResult, seatHouse } from '../terrain/seating'
import { openLawnsForHouse } from './lawns'
import { closePoolGround, deleteWithPoolGround, gardenPoolRings, openPoolGround } from './poolGround'

/** Sets a house that came, moved or turned on the ground there, and opens the lawns for its pool. */
export function settleHouse(model: Model, houseId: string): SeatResult | null {
  const seat = seatHouse(model, houseId)
  openLawnsForHouse(model, houseId)
  return seat
}

/** Deletes objects, with the holes and platforms that were made for them. */
export function deleteWithGround(model: Model, instanceIds: readonly string[]): void {
  closingPlatforms(model, () => {
    for (const id of instanceIds) deleteWithPoolGround(model, id)
  })
}

/** Gives an object that may be a house or a pool its new transform. Answers what the user has to do, if anything. */
export function moveWithGround(model: Model, instanceId: string, transform: Mat4): string | null {
  const pool = gardenPoolRings(model, instanceId)
  model.updateInstance(instanceId, { transform })
  if (model.root.instances.has(instanceId) && isHouseInstance(model, instanceId)) {
    settleHouse(model, instanceId)
  }
  if (!pool) return null
  closePoolGround(model, pool)
  return openPoolGround(model, instanceId)
}
