import { ceilToGrid, round4, snapToGrid } from '../../../geometry/plan/planGrid'
import { rectArea } from '../../../geometry/plan/rects'
import { daySlots, daySouthRow } from './dayWing'
import { fillBands } from './extraRooms'
import { fitNightBands, otherSlots, roomSlotsOfBrief, suiteRooms } from './nightRooms'
import {
  applySlotScale,
  cutStripRooms,
  type PlannedRoom,
  raiseBedroomMinima,
  roomSlot,
  sumWidths,
  wcSlot,
} from './slots'
import type { Draft, StripPlan } from './stripPlan'

const STAIR_WIDTH = 2.4
const MAX_LIVING_AREA = 80

/** Day rooms below, night rooms above, the stairs at the east end of the north side. */
export function planTwoStoreys(draft: Draft): StripPlan {
  const { resolved, scale, Rs, Rn, Dl, D } = draft
  const slots = roomSlotsOfBrief(resolved, true)
  const { north, south, suite } = slots
  const office = slots.free.find((slot) => slot.role === 'study') // is better placed downstairs
  slots.free = slots.free.filter((slot) => slot !== office)
  const fitted = fitNightBands(slots, draft, STAIR_WIDTH)
  const suiteWidth = suite ? snapToGrid(suite.w) : 0

  const day = daySlots(draft)
  const { column, southRow } = day
  const hall = [
    ...(office ? [office] : []),
    ...resolved.others.toReversed().flatMap((other) => (other.level === 0 ? otherSlots(other) : [])),
    roomSlot('Entrée', 'entry', [1.9, 2.3, 0.3, 3]),
    wcSlot('WC', 'Placard'),
  ]
  applySlotScale(hall, scale)
  raiseBedroomMinima(hall, Rn)
  const hallWidth = sumWidths(hall) + STAIR_WIDTH

  const length = ceilToGrid(Math.max(fitted + suiteWidth, sumWidths(column) + hallWidth, sumWidths(southRow)))
  // Under a long upper floor the entry would otherwise grow into a ballroom.
  fillBands([
    { band: column, length: length - hallWidth },
    { band: hall, length: 0 },
  ])
  column.push(...hall)
  const nightLength = round4(length - suiteWidth)
  const stairsWest = round4(length - STAIR_WIDTH)
  fillBands([
    { band: south, length: nightLength, isSunny: true },
    { band: north, length: nightLength - STAIR_WIDTH },
  ])

  const stairs = (): PlannedRoom => ({ name: 'Escalier', usage: 'stairs', rect: [stairsWest, Dl, length, D] })
  const groundNorth = cutStripRooms(column, { x0: 0, length: stairsWest, y0: Dl, y1: D, front: 'low' })
  const ground = [...groundNorth, stairs(), ...splitLongLiving(daySouthRow(draft, day, groundNorth, length))]
  const x0 = suiteWidth
  const northLength = round4(stairsWest - x0)
  const upper: PlannedRoom[] = [
    ...(suite ? suiteRooms(draft, { x0: 0, x1: x0, dressing: 'east' }) : []),
    ...cutStripRooms(south, { x0, length: nightLength, y0: 0, y1: Rs, front: 'high' }),
    { name: 'Palier', usage: 'corridor', rect: [x0, Rs, length, Dl] },
    ...cutStripRooms([...north].reverse(), { x0, length: northLength, y0: Dl, y1: D, front: 'low' }),
    stairs(),
  ]
  return { levels: [ground, upper], bars: [[0, 0, length, D]] }
}

/** Below a long upper floor the living room would grow into a ballroom: a second one takes its east half. */
function splitLongLiving(southRow: readonly PlannedRoom[]): PlannedRoom[] {
  return southRow.flatMap((room) => {
    const [x0, y0, x1, y1] = room.rect
    if (room.usage !== 'living' || rectArea(room.rect) <= MAX_LIVING_AREA) return [room]
    const middle = snapToGrid((x0 + x1) / 2)
    return [
      { ...room, rect: [x0, y0, middle, y1] },
      { ...room, name: 'Salon', rect: [middle, y0, x1, y1] },
    ]
  })
}
