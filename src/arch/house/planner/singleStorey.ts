import { ceilToGrid, round4, snapToGrid } from '../../../geometry/plan/planGrid'
import { livingRect, planDayWing } from './dayWing'
import { fillBands } from './extraRooms'
import { fitNightBands, roomSlotsOfBrief, suiteRooms } from './nightRooms'
import { cutStripRooms, type PlannedRoom, sumWidths } from './slots'
import { type Draft, MIN_COURT_WIDTH, type StripPlan } from './stripPlan'

/** Day rooms in the west, two bands of night rooms along a corridor in the east, the suite at the end. */
export function planSingleStorey(draft: Draft): StripPlan {
  const { resolved, variant, Rs, Dl, D } = draft
  const slots = roomSlotsOfBrief(resolved, false)
  const { north, south, suite } = slots
  const fitted = fitNightBands(slots, draft)
  fillBands([
    { band: south, length: fitted, isSunny: true },
    { band: north, length: fitted },
  ])
  const length = ceilToGrid(Math.max(sumWidths(north), sumWidths(south), fitted))

  const day = planDayWing(draft)
  const x0 = day.width
  const x1 = round4(x0 + length)
  const end = suite ? round4(x1 + snapToGrid(suite.w)) : x1
  const northRooms = cutStripRooms(north, { x0, length, y0: Dl, y1: D, front: 'low' })
  const corridor = extendEntry(northRooms, Rs)
  const rooms: PlannedRoom[] = [
    ...day.rooms,
    ...northRooms,
    ...cutStripRooms(south, { x0, length, y0: 0, y1: Rs, front: 'high' }),
    { name: 'Dégagement', usage: 'corridor', rect: [corridor, Rs, x1, Dl] },
    ...(suite ? suiteRooms(draft, { x0: x1, x1: end, dressing: 'west' }) : []),
  ]
  const living = livingRect(rooms)
  const last = rooms.find(({ rect }) => rect[1] === 0 && rect[2] === end)
  const hasCourt = variant.court && last && last.rect[0] - living[2] >= MIN_COURT_WIDTH
  if (hasCourt) last.rect[1] = living[1]
  return {
    levels: [rooms],
    bars: [[0, 0, end, D]],
    ...(hasCourt && { court: [living[2], living[1], last.rect[0], 0] }),
  }
}

/** Takes the entry, first of the north band, over the corridor band; returns where the corridor starts. */
export function extendEntry(northRooms: readonly PlannedRoom[], south: number): number {
  const entry = northRooms[0]!
  entry.rect[1] = south
  return entry.rect[2]
}
