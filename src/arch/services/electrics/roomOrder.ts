/** How the rooms lie on the cables' way from the panel. */

import type { MepBuilder } from '../builder/MepBuilder'
import type { LevelContext, RoomContext } from '../builder/records'
import { findRoomPath, roomsCrossed } from '../routing/roomPath'

const LEVEL_ORDER = 1000
const UNREACHED = 500

/** A number for every room: lower for those that cables reach first. */
export function roomOrder({ levels, gtl, risers }: MepBuilder): (rc: RoomContext) => number {
  const startOf = ({ index, rooms }: LevelContext) =>
    (index === 0 ? gtl?.rc : risers[index - 1]?.upper) ?? rooms[0]!
  const orders = new Map(
    levels.flatMap((lv) =>
      lv.rooms.map((rc) => {
        const path = findRoomPath(lv, 'plenum', startOf(lv).room.index, rc.room.index)
        const distance = path ? path.rooms.length * 10 : UNREACHED
        return [rc, lv.index * LEVEL_ORDER + distance + rc.room.index * 0.01] as const
      }),
    ),
  )
  return (rc) => orders.get(rc)!
}

/** Keys of the rooms that a cable passes, across levels through the risers. */
export function roomsCrossedToDevice(
  { risers }: MepBuilder,
  from: RoomContext,
  to: RoomContext,
): Set<string> {
  const crossed = new Set<string>()
  let here = from
  while (here.lv !== to.lv) {
    const goesUp = to.lv.index > here.lv.index
    const riser = risers[goesUp ? here.lv.index : here.lv.index - 1]
    if (!riser) return crossed
    const [exit, entry] = goesUp ? [riser.lower, riser.upper] : [riser.upper, riser.lower]
    for (const key of roomsCrossed('plenum', here, exit)) crossed.add(key)
    here = entry
  }
  for (const key of roomsCrossed('plenum', here, to)) crossed.add(key)
  return crossed
}
