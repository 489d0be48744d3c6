/** Rooms that nobody asked for: they give a large house its area, and fill what a band has to spare. */

import { clampValue } from '../../../geometry/plan/planGrid'
import type { ResolvedHouseBrief } from '../records'
import { type RoomSlot, roomSlot } from './slots'

/** In the order in which they are added. */
const EXTRA_ROOM_NAMES = [
  'Bureau',
  'Salle de jeux',
  'Dressing',
  'Bibliothèque',
  'Atelier',
  'Salle de sport',
  'Salon TV',
  'Bureau 2',
  'Salle de musique',
  'Lingerie',
]

export const isStorageRoom = (name: string) => name === 'Dressing' || name === 'Lingerie'

export function extraRoomNames({ office, area, bedrooms, levels, extraBoost }: ResolvedHouseBrief): string[] {
  const usual = 50 + 24 * bedrooms + (levels === 2 ? 25 : 0)
  const count = clampValue(Math.trunc((area - usual) / 30), 0, 3) + extraBoost
  const asked = office ? ['Bureau'] : []
  return [...asked, ...EXTRA_ROOM_NAMES.filter((name) => !asked.includes(name)).slice(0, count)]
}

/** `known` holds the plan's rooms, so that names stay apart. */
export function fillerFactory(known: RoomSlot[]) {
  const has = (name: string) => known.some((slot) => slot.name === name)
  const add = (filler: RoomSlot) => {
    known.push(filler)
    return filler
  }
  const office = (name: string) => add(roomSlot(name, 'office', [2.4, 2.8, 0.6, 3.6]))
  const storage = () =>
    add(roomSlot(has('Rangement') ? `Rangement ${known.length}` : 'Rangement', 'storage', [1.4, 2, 0.3, 2.6]))
  return {
    /** An office first, then storage rooms. */
    north: () => (has('Bureau') ? storage() : office('Bureau')),
    /** Storage would waste the sun. */
    south() {
      const name = EXTRA_ROOM_NAMES.find((extra) => !isStorageRoom(extra) && !has(extra))
      return name ? office(name) : storage()
    },
  }
}
