/** What covers the floor, the walls and the ceiling of every room, with the areas to buy and to paint. */

import { subtractIntervals } from '../../../geometry/plan/intervals'
import { round4 } from '../../../geometry/plan/planGrid'
import { distanceXy, dotXy, isSlantedXy, type PlanPoint, subXy } from '../../../geometry/plan/planVectors'
import { floorOutline } from '../../../geometry/plan/unionOutlines'
import { ringSides } from '../../../geometry/polygon'
import { PLAN_EPSILON, PLAN_ROUNDING } from '../../../geometry/tolerances'
import {
  FINISHED_USAGES,
  FLOOR_FINISH_BY_USAGE,
  type FloorFinish,
  type RoomUsage,
  WASHROOM_USAGES,
} from '../catalogue/usages'
import { stairVoids } from '../layout/levels'
import { roomSides, type SideOpening, sideOpening } from '../layout/sides'
import type { Interval, LevelPlan, PlanRoom, PlanWall, Side } from '../records'
import { SKIRTING_HEIGHT } from '../structure/buildUps'
import {
  cutAroundOpenings,
  type FinishStrip,
  FULL_TILING_HEIGHT,
  fixtureTilingZones,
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

/** Without those of the walls that are `gone`. */
export function levelRoomFinishes(
  level: LevelPlan,
  fixtures: readonly RoomFixture[] = [],
  gone?: ReadonlySet<PlanWall>,
): RoomFinishes[] {
  const own = fixtures.filter((fixture) => fixture.level === level.index)
  const voids = stairVoids(level)
  const feet = new Set(level.stairsUp.map((stair) => stair.lower))
  return level.rooms.map((room) =>
    roomFinishes(
      level,
      room,
      { stairVoid: voids.has(room.index), stairFoot: feet.has(room.index) },
      own,
      gone,
    ),
  )
}

function roomFinishes(
  level: LevelPlan,
  room: PlanRoom,
  { stairVoid, stairFoot }: { stairVoid: boolean; stairFoot: boolean },
  fixtures: readonly RoomFixture[],
  gone?: ReadonlySet<PlanWall>,
): RoomFinishes {
  const slants = slantedSides(level, room).filter(({ wall }) => !gone?.has(wall))
  const sides = [
    ...straightSides(level, room, fixtures, gone),
    ...slants.map((slant) => slantedSide(level, room, slant)),
  ]
  const total = (of: (side: CoveredSide) => number) => sides.reduce((sum, side) => sum + of(side), 0)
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

/** A stretch of a room's outline, with the coverings it gets in a finished room. */
interface CoveredSide {
  length: number
  area: number // without the openings
  lining: number // its part on an exterior wall
  tiles: FinishStrip[]
  plinths: FinishStrip[]
}

function straightSides(
  level: LevelPlan,
  room: PlanRoom,
  fixtures: readonly RoomFixture[],
  gone?: ReadonlySet<PlanWall>,
): CoveredSide[] {
  const sides = roomSides(level, room, gone)
  const rules = tilingRulesByUsage(room.usage, sides)
  const found = fixtureTilingZones(room, sides, fixtures)
  const zones = found && mergeTilingZones(found)
  return sides.map(({ side, line, span, openings }): CoveredSide => {
    const length = span[1] - span[0]
    const area = netArea(span, level.height, openings)
    const onFacade = room.facade
      .filter((piece) => piece.side === side)
      .reduce((sum, { a, b }) => sum + overlap(span, [a, b]), 0)
    const band = (stretch: Interval, z0: number, z1: number) =>
      cutAroundOpenings(side, line, stretch, z0, z1, openings)
    const tiled = zones
      ? zones.filter((zone) => zone.side === side).flatMap((zone) => clipZone(zone, span))
      : wholeSide(side, span, rules[side])
    const toFloor = tiled.filter((zone) => zone.z0 <= PLAN_EPSILON)
    return {
      length,
      area,
      lining: (area * Math.min(onFacade, length)) / length,
      tiles: tiled.flatMap(({ a, b, z0, z1 }) => band([a, b], z0, z1)),
      plinths: untiled(span, toFloor).flatMap((free) => band(free, 0, SKIRTING_HEIGHT)),
    }
  })
}

function slantedSide(level: LevelPlan, room: PlanRoom, { wall, range }: SlantedSide): CoveredSide {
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

const slantOpenings = ({ openings }: LevelPlan, { index: room }: PlanRoom, wall: PlanWall): SideOpening[] =>
  wall.openings
    .map((index) => sideOpening(openings[index]!))
    .filter(({ opening }) => opening.rooms.includes(room))

interface SlantedSide {
  wall: PlanWall
  range: Interval
}

const slantedSides = (level: LevelPlan, room: PlanRoom): SlantedSide[] =>
  floorOutline(room.floor, room.bevel ?? [])
    .flatMap(ringSides)
    .flatMap(([p, q]) => (isSlantedXy(p, q) && slantBeside(level, room, p, q)) || [])

function slantBeside({ walls }: LevelPlan, room: PlanRoom, p: PlanPoint, q: PlanPoint): SlantedSide | null {
  for (const index of room.slants ?? []) {
    const wall = walls[index]!
    if (!wall.slant) continue
    const { a, d, n } = wall.slant
    if (Math.abs(dotXy(subXy(p, a), n) + wall.thickness) > ALONG_SLANT) continue
    if (Math.abs(dotXy(subXy(q, p), n)) > ALONG_SLANT * distanceXy(q, p) + PLAN_ROUNDING) continue
    const ends = [dotXy(subXy(p, a), d), dotXy(subXy(q, a), d)]
    return { wall, range: [Math.min(...ends), Math.max(...ends)] }
  }
  return null
}
