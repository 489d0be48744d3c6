/**
 * Which room of a house that was built anew is which of the old one. Furniture and colours are in that one now, and are
 * lost with a room that is none any more.
 */
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { overlapArea, type PlanRect, rectArea } from '../../geometry/plan/rects'
import { SAME_PLACE } from '../../geometry/tolerances'
import { BATHING_USAGES } from '../house/catalogue/usages'
import type { HouseLayout, LevelPlan, PlanRoom } from '../house/records'

export interface RoomPlace {
  level: LevelPlan
  room: PlanRoom
}

export interface SameRoom {
  was: RoomPlace
  is: RoomPlace
}

/** Of a room that got another name, use or size. */
const SAME_AREA = 0.8

/**
 * No two are the same one. Those that are as they were come first, as a new plan may have given their names to others. The
 * rest goes by name, then by place or use. `shift` leads from the old plan to the new one for what hasn't moved.
 */
export function roomsAnew(before: HouseLayout, now: HouseLayout, [dx, dy]: PlanPoint): SameRoom[] {
  const [old, left] = [new Set(placesIn(before)), new Set(placesIn(now))]
  const isOnStorey: Test = (was, is) => was.level.index === is.level.index
  const isNamed: Test = ({ room: was }, { room: is }) => was.name === is.name && was.usage === is.usage
  const isThere: Test = (was, is) => {
    const [x0, y0, x1, y1] = was.room.rect
    const there: PlanRect = [x0 + dx, y0 + dy, x1 + dx, y1 + dy]
    return isOnStorey(was, is) && overlapArea(is.room.rect, there) > SAME_AREA * rectArea(there)
  }
  const isUnchanged: Test = ({ room: was }, { room: is }) => isAsItWas(is, was, [dx, dy])
  const isAlike: Test = ({ room: was }, { room: is }) =>
    is.usage === was.usage || (BATHING_USAGES.has(is.usage) && BATHING_USAGES.has(was.usage))
  const found: SameRoom[] = []
  for (const tests of [
    [isUnchanged, isOnStorey],
    [isNamed, isOnStorey],
    [isNamed],
    [isAlike, isThere],
    [isThere],
    [isAlike, isOnStorey],
    [isAlike],
  ])
    for (const was of old) {
      const is = [...left].find((one) => tests.every((test) => test(was, one)))
      if (!is) continue
      found.push({ was, is })
      old.delete(was)
      left.delete(is)
    }
  return found
}

type Test = (was: RoomPlace, is: RoomPlace) => boolean

type Usable = Pick<PlanRoom, 'usage' | 'rect'>

/** In its use, its place and its size. `shift` as above. */
export const isAsItWas = ({ usage, rect }: Usable, was: Usable, shift: PlanPoint): boolean =>
  usage === was.usage && rect.every((side, i) => Math.abs(side - was.rect[i]! - shift[i % 2]!) <= SAME_PLACE)

const placesIn = ({ levels }: HouseLayout): RoomPlace[] =>
  levels.flatMap((level) =>
    level.rooms.flatMap((room) => (wholeRoom(level, room) === room ? { level, room } : [])),
  )

/** An L-shaped room is planned as several, which belong to the first. An open kitchen is a room of its own. */
export function wholeRoom({ rooms }: LevelPlan, { part, index, usage }: PlanRoom): PlanRoom {
  const isJoined = (other: PlanRoom) => (other.part ?? other.index) === (part ?? index)
  return rooms.find((other) => isJoined(other) && other.usage === usage)!
}
