import type { LevelPlan, PlanOpening, PlanWall } from '../../../arch/house/records'
import { roomsSweptByDoor } from '../../../arch/services/plan/keepClear'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { openingSpan, wallThicknessSpan } from '../../house/outline'

/** A leaf that stands open, square to its wall. */
interface DoorLeaf {
  hinge: PlanPoint
  open: PlanPoint // the free end of the leaf as drawn
  closed: PlanPoint // where that end comes to lie
}

const DOUBLE_DOOR_WIDTH = 1.4

/** Hung on the end nearer to a corner of the room; a wide door has a leaf at both ends. */
export function doorLeaves(level: LevelPlan, opening: PlanOpening, wall: PlanWall): DoorLeaf[] {
  const room = level.rooms[roomsSweptByDoor(level, opening).at(-1) ?? -1]
  if (!room || wall.slant) return []
  const [low, high] = wallThicknessSpan(wall)
  const across = wall.axis === 'x' ? 1 : 0
  const outward = wall.outward?.[across] ?? 0
  const roomCentre = (room.rect[across] + room.rect[across + 2]!) / 2
  const into = outward ? -Math.sign(outward) : Math.sign(roomCentre - (low + high) / 2)
  const face = into > 0 ? high : low
  const point = (s: number, t: number): PlanPoint => (wall.axis === 'x' ? [s, t] : [t, s])
  const leaf = (hinge: number, closed: number): DoorLeaf => ({
    hinge: point(hinge, face),
    open: point(hinge, face + into * Math.abs(closed - hinge)),
    closed: point(closed, face),
  })

  const [from, to] = openingSpan(opening)
  if (opening.width >= DOUBLE_DOOR_WIDTH - PLAN_EPSILON) {
    return [leaf(from, opening.center), leaf(to, opening.center)]
  }
  const along = 1 - across
  const isNearerToStart = from - room.interior[along]! <= room.interior[along + 2]! - to + PLAN_EPSILON
  return [isNearerToStart ? leaf(from, to) : leaf(to, from)]
}
