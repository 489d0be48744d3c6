/** What covers the floor, the walls and the ceiling of every room, with the areas to buy and to paint. */

import { subtractIntervals } from '../../../geometry/plan/intervals'
import { round4 } from '../../../geometry/plan/planGrid'
import {
  dotXy,
  isSlantedXy,
  lengthXy,
  type PlanPoint,
  pointsBoundsXy,
  subXy,
} from '../../../geometry/plan/planVectors'
import { floorOutline } from '../../../geometry/plan/unionOutlines'
import { PLAN_EPSILON, PLAN_ROUNDING, SAME_PLACE } from '../../../geometry/tolerances'
import {
  FINISHED_USAGES,
  FLOOR_FINISH_BY_USAGE,
  type FloorFinish,
  type RoomUsage,
  WASHROOM_USAGES,
} from '../catalogue/usages'
import { stairVoids } from '../layout/levels'
import { interiorExtent, roomOpeningsBySide, SIDES, type SideOpening } from '../layout/sides'
import type { Interval, LevelPlan, PlanRoom, PlanWall, Side } from '../records'
import { SKIRTING_HEIGHT } from '../structure/buildUps'
import {
  cutAroundOpenings,
  type FinishStrip,
  FULL_TILING_HEIGHT,
  fixtureTilingZones,
  interiorLine,
  mergeTilingZones,
  type RoomFixture,
  type TilingZone,
  tilingRulesByUsage,
  WET_ROOM_TILING_HEIGHT,
} from './tiling'

/** How far a room’s edge may lie from the inner face of its slanted wall, and turn away for each metre. */
const ALONG_SLANT = 0.01

export interface RoomFinishes {
  room: number
  usage: RoomUsage
  floorMaterial: FloorFinish
  floorArea: number // none over a staircase
  ceilingArea: number // none under one
  perimeter: number
  wallArea: number // without the openings; 0 in an unfinished room
  liningArea: number // its part on exterior walls, for every room
  tiles: FinishStrip[]
  tileArea: number
  plinths: FinishStrip[]
  plinthLength: number
  plinthKind: 'carrelage' | 'bois' | null
  paintArea: number
}

export function levelRoomFinishes(level: LevelPlan, fixtures: readonly RoomFixture[] = []): RoomFinishes[] {
  const own = fixtures.filter((fixture) => fixture.level === level.index)
  const voids = stairVoids(level)
  const feet = new Set(level.stairsUp.map((stair) => stair.lower))
  return level.rooms.map((room) =>
    roomFinishes(level, room, { stairVoid: voids.has(room.index), stairFoot: feet.has(room.index) }, own),
  )
}

export function roomFinishes(
  level: LevelPlan,
  planRoom: PlanRoom,
  { stairVoid, stairFoot }: { stairVoid: boolean; stairFoot: boolean },
  fixtures: readonly RoomFixture[],
): RoomFinishes {
  const shaped = planRoom.shape ? shapedRoomSides(level, planRoom) : null
  const room = shaped ? { ...planRoom, interior: shaped.interior } : planRoom
  const sides = [
    ...straightSides(level, room, shaped?.sides ?? null, fixtures),
    ...(shaped?.slants ?? []).map((slant) => slantedSide(level, room, slant)),
  ]
  const total = (of: (side: RoomSide) => number) => sides.reduce((sum, side) => sum + of(side), 0)
  const isFinished = FINISHED_USAGES.has(room.usage)
  const covered = isFinished && !stairVoid ? sides : []
  const tiles = covered.flatMap((side) => side.tiles)
  const plinths = covered.flatMap((side) => side.plinths)

  const floorMaterial = FLOOR_FINISH_BY_USAGE[room.usage]
  const tileArea = round4(tiles.reduce((sum, { a, b, z0, z1 }) => sum + (b - a) * (z1 - z0), 0))
  const wallArea = isFinished ? round4(total((side) => side.area)) : 0
  const plinthKind = floorMaterial === 'carrelage' ? 'carrelage' : 'bois'
  return {
    room: room.index,
    usage: room.usage,
    floorMaterial,
    floorArea: stairVoid ? 0 : round4(room.area),
    ceilingArea: stairFoot ? 0 : round4(room.area),
    perimeter: round4(total((side) => side.length)),
    wallArea,
    liningArea: round4(total((side) => side.lining)),
    tiles,
    tileArea,
    plinths,
    plinthLength: round4(plinths.reduce((sum, { a, b }) => sum + b - a, 0)),
    plinthKind: plinths.length > 0 ? plinthKind : null,
    paintArea: isFinished ? round4(Math.max(0, wallArea - tileArea)) : 0,
  }
}

/** One side of a room, with the coverings it gets in a finished room. */
interface RoomSide {
  length: number
  area: number // without the openings
  lining: number // its part on an exterior wall
  tiles: FinishStrip[]
  plinths: FinishStrip[]
}

/** `ranges` are what corner cuts leave of the sides. */
function straightSides(
  level: LevelPlan,
  room: PlanRoom,
  ranges: Partial<Record<Side, Interval>> | null,
  fixtures: readonly RoomFixture[],
): RoomSide[] {
  const openings = roomOpeningsBySide(level, room)
  const rules = tilingRulesByUsage(room, openings)
  const found = fixtureTilingZones(room, fixtures)
  const zones = found && mergeTilingZones(found)
  return SIDES.flatMap((side): RoomSide[] => {
    const range = ranges ? ranges[side] : interiorExtent(room, side)
    if (!range || range[1] <= range[0]) return []
    const length = range[1] - range[0]
    const area = netArea(range, level.height, openings[side])
    const onFacade = room.facade
      .filter((piece) => piece.side === side)
      .reduce((sum, { a, b }) => sum + overlap(range, [a, b]), 0)
    const band = ([a, b]: Interval, z0: number, z1: number) =>
      cutAroundOpenings(side, interiorLine(room, side), [a, b], z0, z1, openings[side])
    const tiled = zones
      ? zones.filter((zone) => zone.side === side).flatMap((zone) => clipZone(zone, range))
      : wholeSide(side, range, rules[side])
    const toFloor = tiled.filter((zone) => zone.z0 <= PLAN_EPSILON)
    return [
      {
        length,
        area,
        lining: (area * Math.min(onFacade, length)) / length,
        tiles: tiled.flatMap(({ a, b, z0, z1 }) => band([a, b], z0, z1)),
        plinths: untiled(range, toFloor).flatMap((free) => band(free, 0, SKIRTING_HEIGHT)),
      },
    ]
  })
}

function slantedSide(level: LevelPlan, room: PlanRoom, { wall, range }: SlantedSide): RoomSide {
  const openings = slantOpenings(level, room, wall)
  const area = netArea(range, level.height, openings)
  const { a, d, n } = wall.slant!
  const cover = (height: number) =>
    cutAroundOpenings('N', wall.thickness, range, 0, height, openings).map((strip) => ({
      ...strip,
      slant: { a, d, n },
    }))
  const isTiled = WASHROOM_USAGES.has(room.usage)
  const tileHeight = room.usage === 'shower' ? FULL_TILING_HEIGHT : WET_ROOM_TILING_HEIGHT
  return {
    length: range[1] - range[0],
    area,
    lining: area,
    tiles: isTiled ? cover(tileHeight) : [],
    plinths: isTiled ? [] : cover(SKIRTING_HEIGHT),
  }
}

function overlap([a0, a1]: Interval, [b0, b1]: Interval): number {
  return Math.max(0, Math.min(a1, b1) - Math.max(a0, b0))
}

function netArea(range: Interval, height: number, openings: readonly SideOpening[]): number {
  const open = openings.reduce((sum, { a, b, opening }) => sum + overlap(range, [a, b]) * opening.height, 0)
  return Math.max(0, (range[1] - range[0]) * height - open)
}

function clipZone(zone: TilingZone, [lo, hi]: Interval): TilingZone[] {
  const clipped = { ...zone, a: Math.max(zone.a, lo), b: Math.min(zone.b, hi) }
  return clipped.b - clipped.a > 0.02 ? [clipped] : []
}

function wholeSide(side: Side, [a, b]: Interval, [z0, z1]: Interval): TilingZone[] {
  return z1 > z0 ? [{ side, a, b, z0, z1 }] : []
}

function untiled(range: Interval, zones: readonly TilingZone[]): Interval[] {
  return subtractIntervals(
    range,
    zones.map(({ a, b }) => [a, b]),
  )
}

function slantOpenings({ openings }: LevelPlan, room: PlanRoom, wall: PlanWall): SideOpening[] {
  return wall.openings
    .map((index) => openings[index]!)
    .filter((opening) => opening.rooms.includes(room.index))
    .map((opening) => ({
      a: opening.center - opening.width / 2,
      b: opening.center + opening.width / 2,
      opening,
    }))
}

interface SlantedSide {
  wall: PlanWall
  range: Interval
}

interface ShapedSides {
  interior: PlanRoom['interior']
  sides: Partial<Record<Side, Interval>>
  slants: SlantedSide[]
}

/** The sides of a room with cut corners, read off the outline of its floor. */
export function shapedRoomSides(level: Pick<LevelPlan, 'walls'>, room: PlanRoom): ShapedSides {
  const loops = floorOutline(room.floor, room.bevel ?? [])
  const interior = pointsBoundsXy(loops.flat()).map(round4) as PlanRoom['interior']
  const sides: Partial<Record<Side, Interval>> = {}
  const slants: ShapedSides['slants'] = []
  for (const loop of loops) {
    loop.forEach((p, i) => {
      const q = loop[(i + 1) % loop.length]!
      if (isSlantedXy(p, q)) {
        const slant = slantBeside(level, room, p, q)
        if (slant) slants.push(slant)
        return
      }
      const side = sideOfEdge(interior, p, q)
      if (!side) return
      const along = side === 'N' || side === 'S' ? 0 : 1
      const [lo, hi] = sides[side] ?? [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY]
      sides[side] = [Math.min(lo, p[along], q[along]), Math.max(hi, p[along], q[along])]
    })
  }
  return { interior, sides, slants }
}

function sideOfEdge([x0, y0, x1, y1]: PlanRoom['interior'], p: PlanPoint, q: PlanPoint): Side | null {
  const isOn = (axis: 0 | 1, line: number) =>
    Math.abs(p[axis] - line) <= SAME_PLACE && Math.abs(q[axis] - line) <= SAME_PLACE
  if (isOn(1, y1)) return 'N'
  if (isOn(0, x1)) return 'E'
  if (isOn(1, y0)) return 'S'
  return isOn(0, x0) ? 'W' : null
}

function slantBeside(
  { walls }: Pick<LevelPlan, 'walls'>,
  room: PlanRoom,
  p: PlanPoint,
  q: PlanPoint,
): SlantedSide | null {
  for (const index of room.slants ?? []) {
    const wall = walls[index]!
    if (!wall.slant) continue
    const { a, d, n } = wall.slant
    if (Math.abs(dotXy(subXy(p, a), n) + wall.thickness) > ALONG_SLANT) continue
    if (Math.abs(dotXy(subXy(q, p), n)) > ALONG_SLANT * lengthXy(subXy(q, p)) + PLAN_ROUNDING) continue
    const ends = [dotXy(subXy(p, a), d), dotXy(subXy(q, a), d)]
    return { wall, range: [Math.min(...ends), Math.max(...ends)] }
  }
  return null
}
