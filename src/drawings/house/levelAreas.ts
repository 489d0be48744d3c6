/** The rooms of a level as people count them: what forms one space is one room. */
import { HABITABLE_USAGES } from '../../arch/house/catalogue/usages'
import { stairVoids } from '../../arch/house/layout/levels'
import type { LevelPlan, PlanRoom } from '../../arch/house/records'
import { groupBy } from '../../geometry/groupBy'
import { round4 } from '../../geometry/plan/planGrid'
import { localizeName } from '../../i18n/names/localizeName'
import { tArchPlans } from '../texts'

export interface RoomGroup {
  name: string // as stored
  usage: PlanRoom['usage']
  area: number
  void: boolean // over a staircase, without a floor
  members: PlanRoom[]
}

interface LevelAreaSummary {
  habitable: number
  annex: number // garages
  rooms: RoomGroup[]
}

export function levelAreaSummary(level: LevelPlan): LevelAreaSummary {
  const voids = stairVoids(level)
  const groups = groupBy(level.rooms, (room) => rootRoom(level.rooms, room))
  const rooms = Array.from(groups, ([{ name, usage, index }, members]): RoomGroup => {
    const area = members.reduce((sum, room) => sum + room.area, 0)
    return { name, usage, area, void: voids.has(index), members }
  })
  const total = (isCounted: (group: RoomGroup) => boolean) =>
    round4(rooms.filter((group) => !group.void && isCounted(group)).reduce((sum, { area }) => sum + area, 0))
  return {
    habitable: total(({ usage }) => HABITABLE_USAGES.has(usage)),
    annex: total(({ usage }) => !HABITABLE_USAGES.has(usage)),
    rooms,
  }
}

function rootRoom(rooms: readonly PlanRoom[], room: PlanRoom): PlanRoom {
  let root = room
  for (let steps = 0; steps < rooms.length; steps++) {
    const next = root.part === null ? undefined : rooms[root.part]
    if (!next || next === root) break
    root = next
  }
  return root
}

/** The level's name within a sentence. */
export function levelNameInText({ index, name }: Pick<LevelPlan, 'index' | 'name'>): string {
  if (index === 0) return tArchPlans('levelGroundLower')
  const shown = localizeName(name)
  return shown === name ? shown.toLowerCase() : shown
}
