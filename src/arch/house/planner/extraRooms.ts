/** Rooms that nobody asked for: they give a large house its area, and fill what a band has to spare. */

import { clampValue } from '../../../geometry/plan/planGrid'
import type { ResolvedHouseBrief } from '../records'
import { type RoomSlot, roomSlot } from './slots'

type ExtraRoom = Pick<RoomSlot, 'name' | 'usage' | 'role'>

const STUDY: ExtraRoom = { name: 'Bureau', usage: 'office', role: 'study' }

/** In the order in which they are added. */
const EXTRA_ROOMS: readonly ExtraRoom[] = [
  STUDY,
  { name: 'Salle de jeux', usage: 'office' },
  { name: 'Dressing', usage: 'storage', role: 'dressing' },
  { name: 'Bibliothèque', usage: 'office' },
  { name: 'Atelier', usage: 'office' },
  { name: 'Salle de sport', usage: 'office' },
  { name: 'Salon TV', usage: 'office' },
  { name: 'Bureau 2', usage: 'office' },
  { name: 'Salle de musique', usage: 'office' },
  { name: 'Lingerie', usage: 'storage' },
]

export function extraRooms(resolved: ResolvedHouseBrief): ExtraRoom[] {
  const { office, others, area, bedrooms, levels, extraBoost } = resolved
  const usual = 50 + 24 * bedrooms + (levels === 2 ? 25 : 0)
  const more = clampValue(Math.trunc((area - usual) / 30), 0, 3)
  const count = Math.max(0, more - others.length) + extraBoost
  const asked = office ? [STUDY] : []
  return [...asked, ...EXTRA_ROOMS.filter((room) => !asked.includes(room)).slice(0, count)]
}

/** `known` holds the plan's rooms, so that names stay apart. */
export function fillerFactory(known: RoomSlot[]) {
  const has = (name: string) => known.some((slot) => slot.name === name)
  const add = (filler: RoomSlot) => {
    known.push(filler)
    return filler
  }
  const office = ({ name, role }: ExtraRoom) =>
    add({ ...roomSlot(name, 'office', [2.4, 2.8, 0.6, 3.6]), role })
  const storage = () =>
    add(roomSlot(has('Rangement') ? `Rangement ${known.length}` : 'Rangement', 'storage', [1.4, 2, 0.3, 2.6]))
  return {
    /** An office first, then storage rooms. */
    north: () => (known.some(({ role }) => role === 'study') ? storage() : office(STUDY)),
    /** Storage would waste the sun. */
    south() {
      const extra = EXTRA_ROOMS.find(({ name, usage }) => usage === 'office' && !has(name))
      return extra ? office(extra) : storage()
    },
  }
}
