/**
 * A level as the services see it: the inner rectangles of its rooms, the walls that stand along their
 * sides, and the partitions that runs can cross from one room to the next.
 */
import { subtractIntervals } from '../../../geometry/plan/intervals'
import type { PlanRect } from '../../../geometry/plan/rects'
import { shapedRoomSides } from '../../house/finishes/roomFinishes'
import { OPPOSITE_SIDE, roomOpeningsBySide, SIDES } from '../../house/layout/sides'
import type { HouseLayout, Interval, LevelPlan, PlanWall, Side } from '../../house/records'
import type { LevelContext, RoomContext, RoomLink, WallFace } from '../builder/records'
import { doorKeepClearZones } from './keepClear'

/** A wall bounds a room when its face is this close to the room's interior. */
const FACE_CONTACT = 0.011
const MIN_FACE = 0.05
/** Runs stay this far from the corners of a room when they cross a partition. */
const LINK_END_MARGIN = 0.2
/** And this far from its openings. */
const OPENING_MARGIN = 0.15
const MIN_CROSSING = 0.02

/** `removed` walls are gone: nothing is fixed to them. */
export function buildLevelContexts(
  layout: HouseLayout,
  removed: ReadonlySet<PlanWall> = new Set(),
): LevelContext[] {
  return layout.levels.map((plan) => {
    const lv: LevelContext = {
      plan,
      index: plan.index,
      zf: plan.z,
      zc: plan.z + plan.height,
      rooms: [],
      links: [],
    }
    const voids = new Set(plan.stairsDown.map((stair) => stair.upper))
    const feet = new Set(plan.stairsUp.map((stair) => stair.lower))
    const faces = plan.rooms.map((room) => wallFacesBySide(plan, room.interior))
    lv.rooms = plan.rooms.map((room, i): RoomContext => {
      const whole = room.shape ? { ...room, interior: shapedRoomSides(plan, room).interior } : room
      return {
        lv,
        room,
        interior: room.interior,
        faces: bySide((side) => faces[i]![side].filter(({ wall }) => !removed.has(wall))),
        openings: roomOpeningsBySide(plan, room),
        floor: !voids.has(room.index),
        plenum: !feet.has(room.index),
        keepClear: doorKeepClearZones(plan, whole, roomOpeningsBySide(plan, whole)),
        busy: bySide(() => []),
        foot: [],
        avoid: [],
      }
    })
    lv.links = plan.walls.flatMap((wall) => linksAcross(plan, wall, faces))
    return lv
  })
}

function bySide<T>(value: (side: Side) => T): Record<Side, T> {
  return { N: value('N'), E: value('E'), S: value('S'), W: value('W') }
}

/** Slanted walls and those along a stair void carry nothing. */
export function wallFacesBySide(plan: LevelPlan, [x0, y0, x1, y1]: Readonly<PlanRect>) {
  const faces = bySide((): WallFace[] => [])
  for (const wall of plan.walls) {
    if (wall.guard || wall.slant) continue
    const [wx0, wy0, wx1, wy1] = wall.rect
    const alongX = wall.axis === 'x'
    const a = alongX ? Math.max(wx0, x0) : Math.max(wy0, y0)
    const b = alongX ? Math.min(wx1, x1) : Math.min(wy1, y1)
    if (b - a < MIN_FACE) continue
    const [near, far] = alongX ? [wy0 - y1, wy1 - y0] : [wx0 - x1, wx1 - x0]
    if (Math.abs(near) <= FACE_CONTACT) faces[alongX ? 'N' : 'E'].push({ a, b, wall })
    if (Math.abs(far) <= FACE_CONTACT) faces[alongX ? 'S' : 'W'].push({ a, b, wall })
  }
  for (const side of SIDES) faces[side].sort((p, q) => p.a - q.a)
  return faces
}

function linksAcross(plan: LevelPlan, wall: PlanWall, faces: Record<Side, WallFace[]>[]): RoomLink[] {
  if (wall.kind !== 'partition' || wall.guard) return []
  const sa = wall.axis === 'x' ? 'N' : 'E'
  const sb = OPPOSITE_SIDE[sa]
  const roomsBeside = (side: Side) =>
    faces.flatMap((own, room) =>
      own[side].filter((face) => face.wall === wall).map((face) => ({ room, ...face })),
    )
  const openings = wall.openings.map((index): Interval => {
    const { center, width } = plan.openings[index]!
    return [center - width / 2 - OPENING_MARGIN, center + width / 2 + OPENING_MARGIN]
  })
  const isWide = ([a, b]: Interval) => b - a > MIN_CROSSING
  return roomsBeside(sa).flatMap((first) =>
    roomsBeside(sb).flatMap((second): RoomLink[] => {
      const span: Interval = [Math.max(first.a, second.a), Math.min(first.b, second.b)]
      const common: Interval = [span[0] + LINK_END_MARGIN, span[1] - LINK_END_MARGIN]
      if (common[1] - common[0] < MIN_CROSSING) return []
      const free = subtractIntervals(common, openings).filter(isWide)
      const under = subtractIntervals(common, free).filter(isWide)
      return [{ a: first.room, b: second.room, sa, sb, free, under, span, places: {} }]
    }),
  )
}
