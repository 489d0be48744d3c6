/** Data and television sockets, beside the mains sockets of the rooms where people sit. */

import { cheapest } from '../../../geometry/cheapest'
import type { RoomUsage } from '../../house/catalogue/usages'
import type { RoomContext } from '../builder/records'
import { ROOM_SERVICES } from '../catalogue/roomServices'
import { roomName } from '../names'
import { tArchMep } from '../texts/mep'
import type { DeviceList } from './DeviceList'
import { isRoom } from './lightsAndSwitches'
import { beside, NEXT_DEVICE, OUTLET_HEIGHT } from './outletSpots'

export function placeDataOutlets(list: DeviceList, rc: RoomContext): void {
  const z = rc.lv.zf + OUTLET_HEIGHT
  const sockets = list.devices.filter(
    (device) => device.rc === rc && device.kind === 'outlet' && !device.special && device.z === z,
  )
  for (let i = 0; i < ROOM_SERVICES[rc.room.usage].data; i++) {
    const socket = sockets[i % sockets.length]?.wall
    const wall = list.findSpot(rc, z, { preferred: socket ? beside(socket, NEXT_DEVICE, -NEXT_DEVICE) : [] })
    if (!wall) continue
    const device = { kind: 'outlet', special: 'rj45', equipment: 'rj45', network: 'communication' } as const
    list.addOnWall({ ...device, name: tArchMep('rj45Outlet', { room: roomName(rc) }), rc, wall, z })
  }
}

/** In the living room and the largest bedroom. */
export function placeTvSockets(list: DeviceList): void {
  const ofUsage = (usage: RoomUsage) =>
    list.builder.allRooms().filter((rc) => rc.room.usage === usage && rc.floor && isRoom(rc))
  const bedroom = cheapest(ofUsage('bedroom'), (rc) => -rc.room.area)
  for (const rc of [ofUsage('living')[0], bedroom]) {
    if (!rc) continue
    const z = rc.lv.zf + OUTLET_HEIGHT
    const data = list.devices.find((device) => device.rc === rc && device.special === 'rj45')?.wall
    const wall = list.findSpot(rc, z, { preferred: data ? beside(data, NEXT_DEVICE, -NEXT_DEVICE) : [] })
    if (!wall) continue
    const device = {
      kind: 'outlet',
      special: 'tv',
      equipment: 'tv-socket',
      network: 'communication',
    } as const
    list.addOnWall({ ...device, name: tArchMep('tvOutlet', { room: roomName(rc) }), rc, wall, z })
  }
}
