import type { LevelPlan } from '../../house/records'
import type { SketchUsage } from '../types'

const BATHING: readonly SketchUsage[] = ['shower', 'bathroom', 'wc']

/** Rooms that one should not have to cross another's private room for. */
const PASS_THROUGH_USAGES: readonly SketchUsage[] = [
  ...BATHING,
  'bedroom',
  'office',
  'living',
  'dining',
  'kitchen',
]

const PRIVATE_USAGES: readonly SketchUsage[] = [
  ...BATHING,
  'bedroom',
  'office',
  'laundry',
  'storage',
  'technical',
  'garage',
]

/** Rooms of a level that are reached through a private room, each with that room. An en-suite may be. */
export function passThroughRooms({ rooms }: Pick<LevelPlan, 'rooms'>): [room: number, through: number][] {
  return rooms.flatMap(({ index, usage, parent, via, part }): [number, number][] => {
    if (parent === null || via !== null || part !== null || !PASS_THROUGH_USAGES.includes(usage)) return []
    const through = rooms[parent]!.usage
    const isEnSuite = through === 'bedroom' && BATHING.includes(usage)
    return PRIVATE_USAGES.includes(through) && !isEnSuite ? [[index, parent]] : []
  })
}
