/** Houses and pools stand in ground that was made for them: it comes, moves and goes with them. */
import { buildHouseAccess } from '../../arch/house/access/buildHouseAccess'
import { findHouseAccess } from '../../arch/house/access/findHouseAccess'
import { doorPlaces } from '../../arch/house/access/houseAccessMeta'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { isHouseInstance, readHouseProgram } from '../../arch/house/readHouse'
import { standingLayout } from '../../arch/services/handEdits/standingHouse'
import type { Mat4 } from '../../geometry/mat4'
import { deleteInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { holdsDrawnWalls } from '../scene/drawnHouses'
import type { Implantation } from '../terrain/records'
import { closingPlatforms, type SeatResult, seatHouse } from '../terrain/seating'
import { gardenPoolRings, openLawns } from './lawns'
import { closePoolGround, openPoolGround } from './poolGround'

/** Sets a house that came, moved or turned on the ground there, and opens the lawns for its pool. */
export function settleHouse(model: Model, houseId: string, mode?: Implantation): SeatResult | null {
  const seat = seatHouse(model, houseId, { mode })
  followDoors(model, houseId)
  openLawns(model)
  return seat
}

/** Leads the ways into a house to its doors, when these are no longer where they were. Nothing but a house has any. */
export function followDoors(model: Model, houseId: string | undefined): void {
  if (houseId === undefined || !model.hasInstance(houseId)) return
  const program = readHouseProgram(model, houseId)
  if (!program) return
  const { definitionId } = model.instance(houseId)
  const generated = layoutHouse(program)
  const layout = standingLayout(model, definitionId, generated)
  const led = findHouseAccess(model, definitionId)?.doors ?? doorPlaces(generated)
  if (String(led) === String(doorPlaces(layout)) || seatHouse(model, houseId)) return
  buildHouseAccess(model, definitionId, program, layout, () => 0)
}

/** Deletes objects, with the holes and platforms that were made for them. */
export function deleteWithGround(model: Model, instanceIds: readonly string[]): void {
  givingGroundBack(model, instanceIds, () => {
    for (const id of instanceIds) deleteInstance(model, id)
  })
}

/** Does work that may delete these objects: the ground closes where they were. */
export function givingGroundBack<T>(model: Model, instanceIds: readonly string[], work: () => T): T {
  const objects = instanceIds.map((id) => {
    return { id, pool: gardenPoolRings(model, id), isHouse: isHouse(model, id) }
  })
  const gone = () => objects.filter(({ id }) => !model.hasInstance(id))
  const result = closingPlatforms(model, () => {
    const done = work()
    for (const { pool } of gone()) if (pool) closePoolGround(model, pool)
    return done
  })
  if (gone().some(({ pool, isHouse }) => pool || isHouse)) openLawns(model)
  return result
}

/** Gives an object that may be a house or a pool its new transform. Answers what the user has to do, if anything. */
export function moveWithGround(model: Model, instanceId: string, transform: Mat4): string | null {
  const pool = gardenPoolRings(model, instanceId)
  model.updateInstance(instanceId, { transform })
  if (pool) closePoolGround(model, pool)
  return makeGround(model, instanceId)
}

/** For an object that came to stand somewhere, as a copy does. Answers what the user has to do, if anything. */
export function makeGround(model: Model, instanceId: string): string | null {
  if (model.root.instances.has(instanceId) && isHouseInstance(model, instanceId)) {
    settleHouse(model, instanceId)
  } else if (isHouse(model, instanceId)) openLawns(model)
  if (!gardenPoolRings(model, instanceId)) return null
  const advice = openPoolGround(model, instanceId)
  openLawns(model)
  return advice
}

/** Generated, or drawn by hand. */
const isHouse = (model: Model, id: string) =>
  isHouseInstance(model, id) || (model.hasInstance(id) && holdsDrawnWalls(model, model.instance(id)))
