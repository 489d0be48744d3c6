import { DAYLIGHT_USAGES, PIPES_BY_USAGE, type RoomUsage, usagesWith } from '../../house/catalogue/usages'
import type { LevelPlan } from '../../house/records'

const isBathing = (usage: RoomUsage) => ['bathing', 'toilet'].includes(PIPES_BY_USAGE[usage])

/** Rooms that one should not have to cross another's private room for. Stairs lead to a whole floor. */
const isSoughtOut = (usage: RoomUsage) => isBathing(usage) || DAYLIGHT_USAGES.has(usage) || usage === 'stairs'

const PRIVATE_USAGES = usagesWith(({ crossed }) => crossed === 'never')

/**
 * Rooms of a level that are reached through a private room, each with that room. An en-suite may be; a landing may
 * not, when other rooms lie behind it.
 */
export function passThroughRooms({ rooms }: Pick<LevelPlan, 'rooms'>): [room: number, through: number][] {
  return rooms.flatMap(({ index, usage, parent, via, part }): [number, number][] => {
    const isWayOn = rooms.some((other) => other.parent === index && DAYLIGHT_USAGES.has(other.usage))
    if (parent === null || via !== null || part !== null || !(isSoughtOut(usage) || isWayOn)) return []
    const through = rooms[parent]!.usage
    const isEnSuite = through === 'bedroom' && isBathing(usage)
    return PRIVATE_USAGES.has(through) && !isEnSuite ? [[index, parent]] : []
  })
}
