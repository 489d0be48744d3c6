import { ceilToGrid, clampValue, round4, snapToGrid } from '../../../geometry/plan/planGrid'
import { applySlotScale, cutStripRooms, minBedroomWidth, type PlannedRoom, roomSlot, wcSlot } from './slots'
import type { Draft, StripPlan } from './stripPlan'

const NORTH_DEPTH = 3.2

/** One bedroom and no corridor: living room and bedroom in the south meet behind the entry. */
export function planStudio({ resolved: { area, showerOnly }, scale }: Draft): StripPlan {
  const southDepth = area < 55 ? 3.8 : 4.2
  const kitchen = roomSlot('Cuisine', 'kitchen', [3.3, 3.6, 0.6, 5])
  const wc = wcSlot('WC', 'Placard')
  const entry = roomSlot('Entrée', 'entry', [1.8, 2.2, 0.3, 2.8])
  const bathroom = showerOnly
    ? roomSlot("Salle d'eau", 'shower', [1.9, 2.2, 0.2, 2.8])
    : roomSlot('Salle de bain', 'bathroom', [2.3, 2.6, 0.2, 3.2])
  const least = ceilToGrid(clampValue(area * 0.3, 14, 30) / (southDepth - 0.4) + 0.4)
  const living = roomSlot('Séjour', 'living', [least, least + 1, 1.4, 30])
  const bedroom = roomSlot('Chambre 1', 'bedroom', [
    Math.max(3.2, minBedroomWidth(southDepth)),
    3.6,
    0.6,
    4.6,
  ])
  const row = [kitchen, wc, entry, bathroom]
  applySlotScale([...row, living, bedroom], scale)
  kitchen.w = Math.max(kitchen.w, living.w - wc.w - entry.w / 2)
  bathroom.w = Math.max(bathroom.w, bedroom.w - entry.w / 2)

  const length = ceilToGrid(row.reduce((sum, slot) => sum + slot.w, 0))
  const depth = round4(southDepth + NORTH_DEPTH)
  const north = cutStripRooms(row, { x0: 0, length, y0: southDepth, y1: depth, front: 'high' })
  const entryRect = north.find((room) => room.usage === 'entry')!.rect
  const middle = snapToGrid((entryRect[0] + entryRect[2]) / 2)
  const rooms: PlannedRoom[] = [
    ...north,
    { name: 'Séjour', usage: 'living', rect: [0, 0, middle, southDepth] },
    { name: 'Chambre 1', usage: 'bedroom', rect: [middle, 0, length, southDepth] },
  ]
  return { levels: [rooms], bars: [[0, 0, length, depth]] }
}
