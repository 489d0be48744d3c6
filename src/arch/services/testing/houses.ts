/** Small houses for tests of the services. */

import { normalizeHouseProgram } from '../../house/program/normalizeHouseProgram'
import type { HouseProgram } from '../../house/records'

/** Rooms of 3 m depth along a corridor. */
export function flat(...rooms: [usage: string, width: number][]): HouseProgram {
  let x = 0
  const placed = rooms.map(([usage, width]) => {
    x += width
    return { name: usage, usage, rect: [x - width, 2, x, 5] }
  })
  const corridor = { name: 'Couloir', usage: 'corridor', rect: [0, 0, x, 2] }
  return normalizeHouseProgram({
    levels: [{ height: 2.5, rooms: [corridor, ...placed] }],
    roof: { style: 'flat' },
  })
}
