import { createGroups } from '../../../geometry/plan/groups'

/**
 * For every room the first room of the space it belongs to: rooms that `joins` ties together form one
 * space, without walls between them. The representative is the room that the others join.
 */
export function roomJoinGroups(rooms: readonly { name: string; joins?: string }[]): number[] {
  const groups = createGroups(rooms.length)
  if (rooms.some((room) => room.joins)) {
    const byName = new Map(rooms.map((room, i) => [room.name, i]))
    rooms.forEach((room, i) => {
      const target = room.joins === undefined ? undefined : byName.get(room.joins)
      if (target !== undefined && !groups.same(i, target)) groups.join(i, target)
    })
  }
  return rooms.map((_, i) => groups.find(i))
}
