/** Paints whole objects, and the parts of a house that have a colour of their own. */

import { paintWallStretch, wallSideMaterial } from '../../arch/edits/finishes'
import { joineryMaterial, setLeafMaterial } from '../../arch/edits/leafMaterial'
import { paintTarget } from '../../arch/edits/paintRequests'
import { wholeObjectTarget } from '../../arch/edits/resolveTarget'
import { wallsOfRooms } from '../../arch/edits/roomWalls'
import { isOnStorey, STOREYS } from '../../arch/edits/storey'
import type { PlanRoom } from '../../arch/house/records'
import { openingStyleOf } from '../../arch/walls/openingStyles'
import { wallInfo } from '../../arch/walls/wallInfo'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { normalizeVec3, vec3 } from '../../geometry/vec3'
import { tAiExec } from '../../i18n/texts/aiExec'
import { makeInstanceUnique } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf, readPartMetaOf } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { faceArea } from '../../model/faces/queries'
import { materialForColor } from '../../model/materials/colorRoles'
import { actionPoint2 } from './fields'

export const HOUSE_PARTS = [
  'facade',
  'roof',
  'shutters',
  'joinery',
  'windows',
  'entrance',
  'garage',
  'floor',
  'walls',
  'terrace',
] as const
export type HousePart = (typeof HOUSE_PARTS)[number]

export function paintHouse(
  model: Model,
  houseId: string,
  part: HousePart,
  wanted: string,
  { room, towards, which, storey: on }: Readonly<Record<string, unknown>> = {},
): void {
  const storey = STOREYS.find((known) => known === on)
  if (part === 'facade' || part === 'roof') {
    const house = wholeObjectTarget(model, [houseId], 'house')
    const way = actionPoint2(towards)
    const request = {
      material: wanted,
      both: false,
      ...(part === 'roof' && { part }),
      ...(way && { towards: normalizeVec3(vec3(way.x, way.y)) }),
      ...(storey && { storey }),
    }
    const { applied, message } = paintTarget(model, house, request)
    if (applied === 0) throw new Error(message)
    return
  }
  const parts = partsWithin(model, model.instance(houseId))
  let painted = 0
  if (part === 'floor') {
    for (const { id, definitionId, material: old } of parts) {
      const record = readPartMetaOf(model, definitionId)
      if (record?.type !== 'floor' || !isOnStorey(record.level, storey)) continue
      if (!isRoomMeant({ ...record, name: record.room }, room)) continue
      model.updateInstance(id, { material: materialForColor(model, wanted, 'roof', old) }) // tiles stay tiles
      painted++
    }
  } else if (part === 'walls') {
    const isMeant = (plan: PlanRoom, level: number) => isOnStorey(level, storey) && isRoomMeant(plan, room)
    for (const { id, side, span } of wallsOfRooms(model, houseId, isMeant, which)) {
      const material = materialForColor(model, wanted, 'interior', wallSideMaterial(model, id, side))
      painted += paintWallStretch(model, id, side, span, material)
    }
  } else if (part === 'shutters' || part === 'terrace') {
    for (const { id, definitionId, material: old } of parts) {
      if (definitionTypeOf(model, definitionId) !== part) continue
      const material =
        part === 'shutters' ? joineryMaterial(model, wanted) : materialForColor(model, wanted, 'roof', old)
      model.updateInstance(id, { material })
      painted++
    }
  } else {
    for (const { id } of parts) {
      const wall = wallInfo(model, id)
      if (wall?.role !== 'exterior' || !isOnStorey(wall.level, storey)) continue
      for (const opening of listWallOpenings(model, id)) {
        const style = openingStyleOf(opening, wall)
        const isMeant =
          part === 'joinery' || (part === 'windows' ? opening.kind === 'window' : style === part)
        if (!opening.leaf || !isMeant) continue
        setLeafMaterial(model, id, opening, joineryMaterial(model, wanted, opening.leafMaterial))
        painted++
      }
    }
  }
  if (painted === 0) throw new Error(tAiExec(MISSING[part] ?? 'errPaint'))
}

/** Named by its use or its own name. Without one all rooms to live in are meant. */
export function isRoomMeant({ usage, name }: { usage?: unknown; name?: unknown }, meant: unknown): boolean {
  if (meant === undefined) return usage !== 'garage'
  return usage === meant || name === meant || (meant === 'bathroom' && usage === 'shower')
}

const MISSING: {
  readonly [P in HousePart]?: 'errNoShutters' | 'errNoGarageDoor' | 'errNoRoom' | 'errNoSuchRoom'
} = {
  floor: 'errNoRoom',
  walls: 'errNoSuchRoom',
  shutters: 'errNoShutters',
  garage: 'errNoGarageDoor',
}

function partsWithin(model: Model, { definitionId }: Instance): Instance[] {
  const parts = [...model.def(definitionId).instances.values()]
  return parts.flatMap((part) => [part, ...partsWithin(model, part)])
}

/** What most of the object is made of is replaced. Water and glass stay what they are. */
export function paintObject(model: Model, id: string, material: string): void {
  const { definitionId } = model.instance(id)
  if (model.instancesOf(definitionId).length > 1) makeInstanceUnique(model, id)
  const instance = model.updateInstance(id, { material }) // for the faces without a material of their own
  const meshes = [instance, ...partsWithin(model, instance)].map((part) => model.def(part.definitionId).mesh)
  const areas = new Map<string | null, number>()
  for (const mesh of meshes) {
    for (const face of mesh.faces.values()) {
      if (NOT_PAINTED.test(face.material ?? '')) continue
      areas.set(face.material, (areas.get(face.material) ?? 0) + faceArea(mesh, face))
    }
  }
  const [main] = [...areas].toSorted((a, b) => b[1] - a[1])[0] ?? []
  if (main === undefined) throw new Error(tAiExec('errPaint'))
  if (main === null) return
  for (const mesh of meshes) {
    for (const face of mesh.faces.values()) if (face.material === main) mesh.setFace(face.id, { material })
  }
}

const NOT_PAINTED = /^(?:eau|verre)/
