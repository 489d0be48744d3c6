/** Living room, kitchen and the rooms that serve them. */

import { ceilToGrid, clampValue, GRID_STEP, round4, snapToGrid } from '../../../geometry/plan/planGrid'
import type { PlanRect } from '../../../geometry/plan/rects'
import { ROUNDING_SLACK } from '../../../geometry/tolerances'
import { isPantry } from '../program/planRooms'
import type { ResolvedHouseBrief } from '../records'
import {
  applySlotScale,
  cutStripRooms,
  distributeStripWidths,
  type PlannedRoom,
  type RoomSlot,
  roomSlot,
  sumWidths,
} from './slots'
import type { Draft } from './stripPlan'

const pantrySlot = (): RoomSlot => ({
  ...roomSlot('Cellier', 'storage', [1.3, 1.6, 0.2, 2.4]),
  role: 'pantry',
})

export const hasDining = ({ others }: ResolvedHouseBrief) => others.some(({ usage }) => usage === 'dining')

/** A day wing longer than this has room for a dining room beside the living room. */
const DINING_LENGTH = 9.2

function livingSlot({ area }: ResolvedHouseBrief, depth: number, open: boolean): RoomSlot {
  const inside = Math.max(2.5, depth - 0.4)
  const least = Math.max(3.6, ceilToGrid(clampValue(area * 0.2, open ? 17 : 20, 48) / inside + 0.4))
  const most = ceilToGrid(clampValue(area * 0.22, 30, 75) / inside + 0.4)
  return roomSlot('Séjour', 'living', [least, least + 1.2, 1.4, most])
}

function kitchenSlot({ villa, area }: ResolvedHouseBrief): RoomSlot {
  return roomSlot('Cuisine', 'kitchen', [3.2, villa ? 4.2 : area < 85 ? 3.4 : 3.8, 0.7, 5.4])
}

/** Kitchen and living room at their scale, with the column north of them. */
export function daySlots({ resolved, variant, scale, Dl, protrusion }: Draft) {
  const kitchen = kitchenSlot(resolved)
  const hasPantry = (resolved.cellar && variant.cellar) || resolved.others.some(isPantry)
  const column = [
    ...(hasPantry ? [pantrySlot()] : []),
    ...(resolved.laundry ? [roomSlot('Buanderie', 'laundry', [1.8, 2.2, 0.2, 2.8])] : []),
    ...(variant.kitchenSouth ? [] : [kitchen]),
  ]
  const living = livingSlot(resolved, Dl + protrusion, variant.kitchenSouth || resolved.openKitchen)
  applySlotScale([kitchen, living, ...column], scale)
  const least = Math.max(3.4, DINING_LENGTH + GRID_STEP - living.w)
  const dining = roomSlot('Salle à manger', 'dining', [least, 0, 0])
  const beside = variant.kitchenSouth ? [kitchen] : hasDining(resolved) ? [dining] : []
  return { kitchen, living, column, southRow: [...beside, living] }
}

/** `courtSide` metres beside the living room, towards the court, belong to a dining room. */
export function planDayWing(draft: Draft, courtSide = 0): { rooms: PlannedRoom[]; width: number } {
  const { Dl, D } = draft
  const slots = daySlots(draft)
  const { column, southRow } = slots
  if (column.length === 0) column.push(roomSlot('Rangement', 'storage', [1.4, 1.8, 0.4, 2.6]))
  const wingWidth = () => ceilToGrid(Math.max(sumWidths(column), sumWidths(southRow) + courtSide))
  let width = wingWidth()
  const spare = width - sumWidths(column)
  if (spare > 1.6 && !column.some((slot) => slot.role === 'pantry')) {
    const pantry = pantrySlot()
    pantry.w = clampValue(spare, pantry.min, pantry.max)
    column.unshift(pantry)
    width = wingWidth()
  }
  const north = cutStripRooms(column, { x0: 0, length: width, y0: Dl, y1: D, front: 'low' })
  const livingEast = round4(width - courtSide)
  const south = daySouthRow(draft, slots, north, livingEast)
  if (courtSide > 0) south.push({ name: 'Salle à manger', usage: 'dining', rect: [livingEast, 0, width, Dl] })
  return { rooms: [...north, ...south], width }
}

/** The day rooms south of the `north` ones, from west to east: the living room comes last. */
export function daySouthRow(
  { variant, Dl, protrusion }: Draft,
  slots: Pick<ReturnType<typeof daySlots>, 'kitchen' | 'living'>,
  north: readonly PlannedRoom[],
  width: number,
): PlannedRoom[] {
  const living = (x0: number): PlannedRoom => ({
    name: 'Séjour',
    usage: 'living',
    rect: [x0, 0 - protrusion, width, Dl],
  })
  if (variant.kitchenSouth) {
    const [east] = distributeStripWidths([slots.kitchen, slots.living], width)
    return [{ name: 'Cuisine', usage: 'kitchen', rect: [0, 0, east!, Dl] }, living(east!)]
  }
  const kitchen = north.find((room) => room.usage === 'kitchen')
  if (!kitchen || width <= DINING_LENGTH + ROUNDING_SLACK) return [living(0)]
  const east = snapToGrid(clampValue(kitchen.rect[2], 3.4, 4.6))
  return [{ name: 'Salle à manger', usage: 'dining', rect: [0, 0, east, Dl] }, living(east)]
}

export function livingRect(rooms: readonly PlannedRoom[]): PlanRect {
  return rooms.find((room) => room.usage === 'living')!.rect
}
