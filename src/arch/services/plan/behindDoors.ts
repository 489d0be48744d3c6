import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { sideSpan } from '../../house/layout/sides'
import type { Interval, PlanOpening, Side } from '../../house/records'
import type { RoomContext } from '../builder/records'
import { roomsSweptByDoor } from './keepClear'
import { sideLine } from './sides'

/** Beside an open leaf, what is farther away can be reached. */
const HIDDEN_DEPTH = 0.35

/** The walls at the lower and the upper end of each side. */
const NEXT_SIDES: Readonly<Record<Side, readonly [Side, Side]>> = {
  N: ['W', 'E'],
  E: ['S', 'N'],
  S: ['W', 'E'],
  W: ['S', 'N'],
}

/**
 * The stretches of wall that are hidden while one comes in. Leaves are hung on the end of the door that is
 * nearer to a corner of the room, the lower one when the door is in the middle.
 */
export function stretchesBehindDoors(rc: RoomContext): { side: Side; span: Interval }[] {
  return (Object.keys(NEXT_SIDES) as Side[]).flatMap((side) => {
    const [lo, hi] = sideSpan(rc.interior, side)
    return rc.openings[side].flatMap(({ a, b, opening }) => {
      if (!opensIntoOwnRoom(rc, opening)) return []
      const atLowerEnd = a - lo <= hi - b + PLAN_EPSILON
      const besideHinge: Interval = atLowerEnd ? [a - HIDDEN_DEPTH, a] : [b, b + HIDDEN_DEPTH]
      const hidden = [{ side, span: besideHinge }]
      const cornerDistance = atLowerEnd ? a - lo : hi - b
      if (cornerDistance < HIDDEN_DEPTH) {
        const next = NEXT_SIDES[side][atLowerEnd ? 0 : 1]
        const line = sideLine(rc.interior, side)
        const into = side === 'N' || side === 'E' ? -1 : 1
        const tip = line + into * (b - a)
        hidden.push({ side: next, span: [Math.min(line, tip), Math.max(line, tip)] })
      }
      return hidden
    })
  })
}

/** Doors of toilets and cupboards also open into the corridor, but stay closed. */
function opensIntoOwnRoom({ lv: { plan }, room }: RoomContext, opening: PlanOpening): boolean {
  if (opening.kind !== 'door' || opening.role === 'garage') return false
  const index = plan.openings.indexOf(opening)
  const leadsElsewhere = opening.rooms.some(
    (other) => other !== room.index && plan.rooms[other]!.access === index,
  )
  return !leadsElsewhere && roomsSweptByDoor(plan, opening).includes(room.index)
}
