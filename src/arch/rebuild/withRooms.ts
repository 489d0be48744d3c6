/**
 * What was put into a house goes with its room when the house is built anew: to the same wall, as far from the corner or
 * the door beside it, or to the middle of the room where it stood there.
 */
import { type Mat4, multiplyMat4, rotationMat4, translationXYZ } from '../../geometry/mat4'
import { subtractIntervals } from '../../geometry/plan/intervals'
import { clampValue, round4 } from '../../geometry/plan/planGrid'
import { dotXy, type PlanPoint } from '../../geometry/plan/planVectors'
import { isInsideRect, overlapArea, rectArea } from '../../geometry/plan/rects'
import { AXIS_Z } from '../../geometry/vec3'
import type { Bounds3 } from '../../model/mesh/records'
import { BATHING_USAGES } from '../house/catalogue/usages'
import { roomSides, type SideOpening, wallSideOfRoom } from '../house/layout/sides'
import type { HouseLayout, Interval, LevelPlan, PlanOpening, PlanRoom } from '../house/records'

/** A stretch of a wall, seen from where things hang or stand before it. */
interface Face {
  away: PlanPoint // from the wall
  line: number // x or y of the wall's face
  span: Interval
  openings: SideOpening[]
  room: string | null // behind the wall, for a face outside
}

export interface Spot {
  level: LevelPlan
  room: PlanRoom | null // null on a façade
  box: Bounds3 // in the plan of the house
  face: Face | null // null where it stands free, or hangs from the ceiling
}

const AWAY = { N: [0, -1], E: [-1, 0], S: [0, 1], W: [1, 0] } as const
const ON_FLOOR = 0.3
const AT_WALL = 0.15
const AT_CEILING = 0.3
const OFF_OPENING = 0.1
/** As near to a corner or a door, it belongs there. */
const BESIDE = 1
/** Of a room that got another name and use, and is where it was. */
const SAME_AREA = 0.8

/** Null for what is neither in the house nor on it. */
export function findSpot({ levels }: HouseLayout, box: Bounds3): Spot | null {
  const level = levels.findLast(({ z }) => z <= box.min.z + ON_FLOOR)
  if (!level || box.min.z > level.z + level.height) return null
  const room = level.rooms.find(({ rect }) => isInsideRect(middleOf(box), rect)) ?? null
  const face = facesOf(level, room).find((one) => isAt(one, box)) ?? null
  return room || face ? { level, room, box, face } : null
}

/** From there to the place in a house that was built anew. Null where the room is gone. */
export function wayToSpot({ level, room, box, face }: Spot, { levels }: HouseLayout): Mat4 | null {
  const storeys = [levels[level.index], ...levels].filter((one) => one !== undefined)
  const found = room ? findRoom(storeys, room) : { level: storeys[0]!, room: null }
  if (!found) return null
  const { z, height } = found.level
  const hangs = box.max.z > level.z + level.height - AT_CEILING && box.min.z > level.z + ON_FLOOR
  const rise = z - level.z + (hangs ? height - level.height : 0)
  const there = face && placeAtWall(face, box, facesOf(found.level, found.room), level)
  if (there) return wayBetween(box, there.middle, rise, turnBetween(face.away, there.away))
  if (!room || !found.room) return null
  const [x0, y0, x1, y1] = room.interior
  const [u0, v0, u1, v1] = found.room.interior
  const x = alike([x0, x1], [u0, u1], [box.min.x, box.max.x])
  const y = alike([y0, y1], [v0, v1], [box.min.y, box.max.y])
  return wayBetween(box, [x, y], rise, 0)
}

function findRoom(levels: readonly LevelPlan[], { name, usage, rect }: PlanRoom) {
  const rooms = levels.flatMap((level) => level.rooms.map((room) => ({ level, room })))
  return (
    rooms.find(({ room }) => room.name === name && room.usage === usage) ??
    rooms.find(
      ({ level, room }) => level === levels[0] && overlapArea(room.rect, rect) > SAME_AREA * rectArea(rect),
    ) ??
    rooms.find(({ room }) => room.usage === usage) ??
    rooms.find(({ room }) => BATHING_USAGES.has(room.usage) && BATHING_USAGES.has(usage))
  )
}

function facesOf(level: LevelPlan, room: PlanRoom | null): Face[] {
  if (room)
    return roomSides(level, room).map(({ side, ...face }) => ({ ...face, away: [...AWAY[side]], room: null }))
  return level.walls.flatMap((wall): Face[] => {
    const { outward, slant, axis, rect, s0, s1 } = wall
    if (!outward || slant) return []
    const line = dotXy(outward, [1, 1]) > 0 ? rect[axis === 'x' ? 3 : 2] : rect[axis === 'x' ? 1 : 0]
    const openings = wall.openings.map((index) => {
      const opening = level.openings[index]!
      const { center, width } = opening
      return { a: center - width / 2, b: center + width / 2, opening }
    })
    const behind = level.rooms.find((one) => wallSideOfRoom(one, wall))
    return [{ away: outward, line, span: [s0, s1], openings, room: behind?.name ?? null }]
  })
}

const middleOf = ({ min, max }: Bounds3): PlanPoint => [(min.x + max.x) / 2, (min.y + max.y) / 2]

const isAlongX = ({ away }: Face) => away[0] === 0
const extentAlong = (face: Face, { min, max }: Bounds3): Interval =>
  isAlongX(face) ? [min.x, max.x] : [min.y, max.y]

/** From the face to the middle of what is before it. */
const depthAt = (face: Face, box: Bounds3) =>
  (middleOf(box)[isAlongX(face) ? 1 : 0] - face.line) * dotXy(face.away, [1, 1])

function isAt(face: Face, box: Bounds3): boolean {
  const [a, b] = extentAlong(face, box)
  const thick = isAlongX(face) ? box.max.y - box.min.y : box.max.x - box.min.x
  const middle = (a + b) / 2
  const isBefore = middle > face.span[0] && middle < face.span[1]
  return isBefore && Math.abs(depthAt(face, box) - thick / 2) < AT_WALL
}

/** On the wall that looks the same way or has the same door, where no opening is. */
function placeAtWall(old: Face, box: Bounds3, faces: readonly Face[], { z }: LevelPlan) {
  const extent = extentAlong(old, box)
  const half = (extent[1] - extent[0]) / 2
  const beside = old.openings.find(
    ({ a, b, opening }) => isDoor(opening) && extent[0] < b + BESIDE && extent[1] > a - BESIDE,
  )
  const doorOf = (face: Face) =>
    beside && face.openings.find(({ opening }) => opening.role === beside.opening.role)
  const likeness = (face: Face) =>
    (doorOf(face) ? 4 : 0) +
    (String(face.away) === String(old.away) ? 2 : 0) +
    (face.room === old.room ? 1 : 0)
  for (const face of faces.toSorted((a, b) => likeness(b) - likeness(a))) {
    const door = doorOf(face)
    const middle = (extent[0] + extent[1]) / 2
    const wanted = !door
      ? alike(old.span, face.span, extent)
      : middle > (beside!.a + beside!.b) / 2
        ? door.b + middle - beside!.b
        : door.a + middle - beside!.a
    const taken = face.openings
      .filter(({ opening: { sill, height } }) => box.min.z < z + sill + height && box.max.z > z + sill)
      .map(({ a, b }): Interval => [a - OFF_OPENING, b + OFF_OPENING])
    const free = subtractIntervals(face.span, taken).flatMap(([a, b]) =>
      b - a >= 2 * half ? [clampValue(wanted, a + half, b - half)] : [],
    )
    const [place] = free.toSorted((a, b) => Math.abs(a - wanted) - Math.abs(b - wanted))
    if (place === undefined) continue
    const across = face.line + depthAt(old, box) * dotXy(face.away, [1, 1])
    return { away: face.away, middle: (isAlongX(face) ? [place, across] : [across, place]) as PlanPoint }
  }
  return null
}

const isDoor = ({ role }: PlanOpening) => role === 'entrance' || role === 'garage' || role === 'door'

/** The middle of an extent in another room: as far from the end beside it, else as far along. */
function alike(from: Interval, to: Interval, [a, b]: Interval): number {
  const half = (b - a) / 2
  const [before, behind] = [a - from[0], from[1] - b]
  const share = (a + half - from[0]) / (from[1] - from[0])
  const place =
    Math.min(before, behind) > BESIDE
      ? to[0] + share * (to[1] - to[0])
      : before < behind
        ? to[0] + before + half
        : to[1] - behind - half
  const least = Math.min(half, (to[1] - to[0]) / 2)
  return clampValue(place, to[0] + least, to[1] - least)
}

const turnBetween = (from: PlanPoint, to: PlanPoint) =>
  Math.atan2(to[1], to[0]) - Math.atan2(from[1], from[0])

function wayBetween(box: Bounds3, [x, y]: PlanPoint, rise: number, turn: number): Mat4 {
  const [fromX, fromY] = middleOf(box)
  if (turn === 0) return translationXYZ(round4(x - fromX), round4(y - fromY), round4(rise)) // exactly, in an unchanged room
  const turned = multiplyMat4(rotationMat4(AXIS_Z, turn), translationXYZ(-fromX, -fromY, 0))
  return multiplyMat4(translationXYZ(x, y, rise), turned)
}
