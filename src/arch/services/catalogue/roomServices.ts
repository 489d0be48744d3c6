/** What the services give a room, and what they take of it, by what it is used for. */
import type { RoomUsage } from '../../house/catalogue/usages'

interface RoomServices {
  sockets: number // besides those above a worktop; a large living room gets more
  data: number // outlets
  shaft: number // what it costs to lose a corner to a shaft that serves another level
  manifold: boolean // whether it can stand there
  /** Who takes the water heater, the ventilation unit and the garden tap: low numbers first, null never. */
  heater: number | null
  fan: number
  tap: number
}

export const ROOM_SERVICES: Readonly<Record<RoomUsage, RoomServices>> = {
  entry: { sockets: 1, data: 0, shaft: 2.5, manifold: false, heater: 8, fan: 8, tap: 6 },
  living: { sockets: 5, data: 2, shaft: 8, manifold: false, heater: 10, fan: 9, tap: 5 },
  kitchen: { sockets: 2, data: 1, shaft: 4, manifold: true, heater: 7, fan: 9, tap: 1 },
  dining: { sockets: 3, data: 1, shaft: 6, manifold: false, heater: 11, fan: 9, tap: 4 },
  bedroom: { sockets: 3, data: 1, shaft: 8, manifold: false, heater: null, fan: 9, tap: 6 },
  bathroom: { sockets: 1, data: 0, shaft: 1, manifold: true, heater: 5, fan: 7, tap: 6 },
  shower: { sockets: 1, data: 0, shaft: 1, manifold: true, heater: 6, fan: 6, tap: 6 },
  wc: { sockets: 0, data: 0, shaft: 0, manifold: false, heater: null, fan: 3, tap: 6 },
  office: { sockets: 4, data: 2, shaft: 6, manifold: false, heater: 12, fan: 9, tap: 6 },
  laundry: { sockets: 1, data: 0, shaft: 0.5, manifold: true, heater: 2, fan: 1, tap: 2 },
  garage: { sockets: 2, data: 0, shaft: 1.5, manifold: true, heater: 3, fan: 9, tap: 3 },
  corridor: { sockets: 1, data: 0, shaft: 2.5, manifold: false, heater: 9, fan: 4, tap: 6 },
  storage: { sockets: 0, data: 0, shaft: 0, manifold: true, heater: 4, fan: 2, tap: 6 },
  stairs: { sockets: 0, data: 0, shaft: 99, manifold: false, heater: null, fan: 9, tap: 6 },
  technical: { sockets: 1, data: 0, shaft: 0, manifold: true, heater: 1, fan: 5, tap: 6 },
}
