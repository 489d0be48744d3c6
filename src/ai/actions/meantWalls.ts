/** The walls of a house that an answer means by their rooms, their storey or the side to which they look. */
import { type RoomWall, wallsOfRooms } from '../../arch/edits/roomWalls'
import { isOnStorey, STOREYS } from '../../arch/edits/storey'
import { transformNormal } from '../../geometry/mat4'
import { dotVec3, normalizeVec3, vec3 } from '../../geometry/vec3'
import type { Model } from '../../model/document/model'
import { actionPoint2 } from './fields'

export type Place = Readonly<Record<string, unknown>> // `room`, `which`, `storey` and `towards` of an action

/** Named by its use or its own name. Without one all rooms to live in are meant. */
export function isRoomMeant({ usage, name }: { usage?: unknown; name?: unknown }, meant: unknown): boolean {
  if (meant === undefined) return usage !== 'garage'
  return usage === meant || name === meant || (meant === 'bathroom' && usage === 'shower')
}

export function wallsMeant(
  model: Model,
  houseId: string,
  { room, which, storey, towards }: Place,
): RoomWall[] {
  const on = STOREYS.find((known) => known === storey)
  return wallsOfRooms(
    model,
    houseId,
    (plan, level) => isOnStorey(level, on) && (room === undefined || isRoomMeant(plan, room)),
    which,
  ).filter(looksTowards(model, towards))
}

const SAME_DIRECTION = 0.7

/** Away from its room. */
export const outwardsOf = (model: Model, { path, side }: RoomWall) =>
  transformNormal(model.pathMatrix(path), vec3(0, side === 'back' ? -1 : 1, 0))

export function looksTowards(model: Model, towards: unknown) {
  const way = actionPoint2(towards)
  const wanted = way && normalizeVec3(vec3(way.x, way.y))
  return (wall: RoomWall) => !wanted || dotVec3(outwardsOf(model, wall), wanted) > SAME_DIRECTION
}
