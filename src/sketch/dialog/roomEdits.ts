/** What the panels and the keyboard do to the selected room. */
import {
  deleteSketchRoom,
  duplicateSketchRoom,
  moveSketchRoom,
  type RoomPatch,
  resizeSketchRoom,
  updateSketchRoom,
} from '../../arch/sketch/edits'
import {
  catalogueEntry,
  catalogueEntryOfRoom,
  isOutdoorUsage,
  type RoomKindKey,
} from '../../arch/sketch/roomKinds'
import { uniqueRoomName } from '../../arch/sketch/rooms'
import type { Sketch, SketchLevel, SketchRoom } from '../../arch/sketch/types'
import { round2 } from '../../geometry/plan/planGrid'
import type { SketchSession } from './session'

export function duplicateRoom(session: SketchSession, { id }: SketchRoom) {
  const copy = duplicateSketchRoom(session.sketch, id)
  if (copy) session.commit(copy.sketch, { select: copy.id })
}

export function deleteRoom(session: SketchSession, { id }: SketchRoom) {
  session.commit(deleteSketchRoom(session.sketch, id), { select: null })
}

export function nudgeRoom(session: SketchSession, { id }: SketchRoom, dx: number, dy: number) {
  session.commit(moveSketchRoom(session.sketch, id, dx, dy), { coalesce: `nudge:${id}` })
}

export function renameRoom(session: SketchSession, { id }: SketchRoom, name: string) {
  session.commit(updateSketchRoom(session.sketch, id, { name }), { coalesce: `name:${id}` })
}

/** The south-west corner stays, and walls right beside the room follow its new sides. Only for rooms of one part. */
export function resizeRoom(session: SketchSession, { id, rects }: SketchRoom, width: number, depth: number) {
  const [x0, y0] = rects[0]!
  const sized = [x0, y0, round2(x0 + width), round2(y0 + depth)] as const
  session.commit(resizeSketchRoom(session.sketch, id, sized), { coalesce: `size:${id}` })
}

export function setRoomLevel(session: SketchSession, { id }: SketchRoom, level: SketchLevel) {
  session.commit(updateSketchRoom(session.sketch, id, { level }), { select: id })
  session.showLevel(level)
}

export function setRoomUsage(session: SketchSession, room: SketchRoom, key: RoomKindKey) {
  session.commit(updateSketchRoom(session.sketch, room.id, usagePatch(session.sketch, room, key)))
}

/** A room that has the default name of its kind gets that of the new one. */
export function usagePatch(sketch: Sketch, room: SketchRoom, key: RoomKindKey): RoomPatch {
  const { usage, name } = catalogueEntry(key)
  const level = usage === 'stairs' || isOutdoorUsage(usage) ? 0 : room.level
  const hasDefaultName =
    room.name.replace(/\s+\d+$/, '') === catalogueEntryOfRoom(room).name || /^Chambre \d+$/.test(room.name)
  if (!hasDefaultName) return { usage, level }
  const others = { ...sketch, rooms: sketch.rooms.filter(({ id }) => id !== room.id) }
  return { usage, level, name: uniqueRoomName(others, name, usage, level) }
}
