/**
 * Walls between the rooms of a house that was built anew. One that the user moved, copied or took out is so again where
 * it parts no other rooms than it did, and meets walls as it did.
 */
import { transformPoint } from '../../geometry/mat4'
import { isInsideRect } from '../../geometry/plan/rects'
import { vec3 } from '../../geometry/vec3'
import type { LevelPlan, PlanRoom } from '../house/records'
import type { WallPlacement } from '../walls/wallPlan'
import { type SameRoom, wholeRoom } from './sameRooms'

export interface PlacedPartition extends WallPlacement {
  level: LevelPlan
}

const INTO_ROOM = 0.3
const STEP = 0.3
/** A partition ends at the wall that it meets, or on the far side of that. */
const AT_END = 0.03

const pointOf = ({ m }: WallPlacement, x: number, y: number) => {
  const point = transformPoint(m, vec3(x, y))
  return [point.x, point.y] as const
}

/** On both sides, so many metres along it; undefined for the outside. */
export const roomsBeside = (wall: PlacedPartition, along: number): (PlanRoom | undefined)[] =>
  [-INTO_ROOM, wall.thickness + INTO_ROOM].map((aside) =>
    wall.level.rooms.find(({ rect }) => isInsideRect(pointOf(wall, along, aside), rect)),
  )

/** How much of a wall parts rooms that the one `before` it parted in the old house. */
export function shareOfRooms(
  now: PlacedPartition,
  before: PlacedPartition,
  rooms: readonly SameRoom[],
): number {
  const pairs = (wall: PlacedPartition, wasOf: (room: PlanRoom) => PlanRoom | null) =>
    Array.from({ length: Math.ceil(wall.length / STEP) }, (_, k) =>
      roomsBeside(wall, Math.min((k + 0.5) * STEP, wall.length)).map(
        (room) => room && wasOf(wholeRoom(wall.level, room)),
      ),
    )
  const parted = pairs(before, (room) => room)
  const parts = pairs(now, (room) => rooms.find(({ is }) => is.room === room)?.was.room ?? null)
  const same = parts.filter(([a, b]) => parted.some(([c, d]) => (a === c && b === d) || (a === d && b === c)))
  return same.length / parts.length
}

export const isFromWallToWall = (wall: PlacedPartition): boolean =>
  [0, wall.length].every((end) =>
    [end - AT_END, end + AT_END].some((along) => {
      const point = pointOf(wall, along, wall.thickness / 2)
      return !wall.level.rooms.some(({ floor }) => floor.some((rect) => isInsideRect(point, rect)))
    }),
  )
