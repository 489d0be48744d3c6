import { ceilToGrid, round4, snapToGrid } from '../../../geometry/plan/planGrid'
import type { ResolvedHouseBrief } from '../records'
import { livingRect, planDayWing } from './dayWing'
import { fillerFactory } from './extraRooms'
import { fitNightBands, roomSlotsOfBrief, suiteRooms } from './nightRooms'
import { addFillerRooms, cutStripRooms, type PlannedRoom, sumWidths } from './slots'
import {
  bandDepths,
  livingProtrusion,
  MIN_COURT_WIDTH,
  type PlanVariant,
  placeGarage,
  type StripPlan,
  shiftPlan,
} from './stripPlan'

/** Day rooms in the west, two bands of night rooms along a corridor in the east, the suite at the end. */
export function planSingleStorey(
  resolved: ResolvedHouseBrief,
  variant: PlanVariant,
  scale: number,
): StripPlan {
  const depths = bandDepths(resolved, variant)
  const { Rs, Dl, D } = depths
  const protrusion = livingProtrusion(resolved, variant, scale)
  const slots = roomSlotsOfBrief(resolved, false)
  const { north, south, suite } = slots
  const fitted = fitNightBands(slots, depths, scale, 0)
  const fillers = fillerFactory([...north, ...south])
  addFillerRooms(south, fitted, fillers.south)
  addFillerRooms(north, fitted, fillers.north)
  const length = ceilToGrid(Math.max(sumWidths(north), sumWidths(south), fitted))

  const day = planDayWing(resolved, variant, depths, { scale, protrusion })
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
    ...(suite ? suiteRooms(resolved, depths, { x0: x1, x1: end, dressing: 'west' }) : []),
    ...(resolved.garage ? [placeGarage(resolved, D, variant.garageFront)] : []),
  ]
  const living = livingRect(rooms)
  const last = rooms.find(({ rect }) => rect[1] === 0 && rect[2] === end)
  const hasCourt = variant.court && last && last.rect[0] - living[2] >= MIN_COURT_WIDTH
  if (hasCourt) last.rect[1] = living[1]
  const plan: StripPlan = {
    levels: [rooms],
    living,
    ...(hasCourt && { court: [living[2], living[1], last.rect[0], 0] }),
    wings: [[0, 0, end, D]],
  }
  return shiftPlan(plan, protrusion)
}

/** Takes the entry, first of the north band, over the corridor band; returns where the corridor starts. */
export function extendEntry(northRooms: readonly PlannedRoom[], south: number): number {
  const entry = northRooms[0]!
  entry.rect[1] = south
  return entry.rect[2]
}
