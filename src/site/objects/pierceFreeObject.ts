/** Turns a ready-made door or window that stands against a wall into an opening of that wall. */

import { refreshHouseServices } from '../../arch/edits/houseServices'
import { addStyledOpening, type MadeOpening } from '../../arch/edits/openings'
import { isHouseInstance } from '../../arch/house/readHouse'
import { type WallInfo, wallInfo } from '../../arch/walls/wallInfo'
import { cheapest } from '../../geometry/cheapest'
import { IDENTITY_MAT4, invertMat4, type Mat4, multiplyMat4, transformPoint } from '../../geometry/mat4'
import { vec3 } from '../../geometry/vec3'
import { deleteInstance } from '../../model/assembly/instances'
import { type Model, ROOT_ID } from '../../model/document/model'
import { readPartMetaOf } from '../../model/document/partMeta'
import { isShown } from '../../model/document/queries'
import type { FreeObjectMeta } from './insertFreeObject'

export interface FreeObjectWall {
  wallId: string
  houseId: string | null // a generated house
  center: number // along the wall, where the object stands
  length: number
}

const DEEPEST = 6
const FROM_END = 0.2
const ABOVE_OR_BELOW = 0.5
const FROM_FACE = 0.6

/** Null for anything but a ready-made object. */
export function freeObjectMeta(model: Model, instanceId: string): FreeObjectMeta | null {
  if (!model.hasInstance(instanceId)) return null
  const meta = readPartMetaOf(model, model.instance(instanceId).definitionId)
  return meta?.type === 'free-object' ? (meta as unknown as FreeObjectMeta) : null // only we write this type
}

/** The nearest wall behind, before or around a door or window that stands by itself. */
export function findWallForFreeObject(model: Model, instanceId: string): FreeObjectWall | null {
  const meta = freeObjectMeta(model, instanceId)
  if (!meta?.opening || meta.opening === 'velux' || model.instanceParent(instanceId) !== ROOT_ID) return null
  const middle = transformPoint(model.instance(instanceId).transform, vec3(0, 0, meta.height / 2))
  const walls = listWorldWalls(model).flatMap(({ id, root, wall, matrix }) => {
    const toWall = invertMat4(matrix)
    if (!toWall) return []
    const { length, thickness, height } = wall
    const { x, y, z } = transformPoint(toWall, middle)
    const away = Math.abs(y - thickness / 2)
    const isBeside =
      x >= FROM_END && x <= length - FROM_END && z >= -ABOVE_OR_BELOW && z <= height + ABOVE_OR_BELOW
    return isBeside && away <= thickness / 2 + FROM_FACE ? [{ id, root, center: x, length, away }] : []
  })
  const nearest = cheapest(walls, ({ away }) => away)
  if (!nearest) return null
  const { id, root, center, length } = nearest
  return { wallId: id, houseId: isHouseInstance(model, root) ? root : null, center, length }
}

/**
 * Cuts the opening, in the caller's transaction, and takes the object away. `note`: what became of the building
 * services. Throws where there is no place for it.
 */
export function pierceFreeObject(
  model: Model,
  instanceId: string,
  { wallId, houseId, center }: FreeObjectWall,
): MadeOpening & { note: string | null } {
  const { opening, width, height } = freeObjectMeta(model, instanceId) ?? {}
  if (!opening || opening === 'velux') throw new Error('Ni porte ni fenêtre')
  const isGlazed = opening === 'window' || opening === 'bay' || opening === 'french-window'
  const material = isGlazed ? null : model.instance(instanceId).material
  const result = addStyledOpening(model, wallId, { style: opening, width, height, center, material })
  deleteInstance(model, instanceId)
  return { ...result, note: refreshHouseServices(model, houseId) }
}

interface WorldWall {
  id: string
  root: string // the object at the root that holds it, or itself
  wall: WallInfo
  matrix: Mat4
}

/** Those that can be seen and changed. */
export function listWorldWalls(model: Model): WorldWall[] {
  const wallsIn = (definitionId: string, matrix: Mat4, root: string | null, depth: number): WorldWall[] =>
    [...model.def(definitionId).instances.values()].flatMap((instance) => {
      if (instance.locked || !isShown(model, instance)) return []
      const { id, transform } = instance
      const own = multiplyMat4(matrix, transform)
      const wall = wallInfo(model, id)
      if (wall) return [{ id, root: root ?? id, wall, matrix: own }]
      return depth < DEEPEST ? wallsIn(instance.definitionId, own, root ?? id, depth + 1) : []
    })
  return wallsIn(ROOT_ID, IDENTITY_MAT4, null, 1)
}
