/**
 * Wall tiling and skirting of a room: how high which side is tiled, and the strips that are left
 * beside openings.
 *
 * Sides are always visited in the order N, E, S, W, which also settles ties.
 */

import { cheapest } from '../../../geometry/cheapest'
import { subtractIntervals, uniqueSorted } from '../../../geometry/plan/intervals'
import { round4 } from '../../../geometry/plan/planGrid'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { insetRect, isInsideRect, type PlanRect, rectCenter } from '../../../geometry/plan/rects'
import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { type RoomUsage, WASHROOM_USAGES } from '../catalogue/usages'
import { OPPOSITE_SIDE, type RoomSide, SIDES, type SideOpening, sideLine, sideSpan } from '../layout/sides'
import type { Interval, PlanRoom, Side } from '../records'

export const FULL_TILING_HEIGHT = 2.1
export const WET_ROOM_TILING_HEIGHT = 1.2
const SINK_BAND: Interval = [0.9, 1.5]
const NEAR_WALL = 0.15

interface TiledBehind {
  margin: number // to both sides
  band: Readonly<Interval> // down to the floor in a room that is tiled all around
  isAround?: true // also on other walls close to it
}

const SPLASHED: TiledBehind = { margin: 0.1, band: [0, FULL_TILING_HEIGHT], isAround: true }
const BEHIND_FIXTURES: ReadonlyMap<string, TiledBehind> = new Map([
  ['shower', SPLASHED],
  ['bathtub', SPLASHED],
  ['washbasin', { margin: 0.1, band: [0.85, 1.45] }],
  ['kitchen-sink', { margin: 0.6, band: SINK_BAND }],
])
const MIN_STRIP = 0.02
const MIN_STRIP_HEIGHT = 0.005
const MIN_PROFILE_STEP = 0.01

/** A sanitary fixture as placed by the building services. */
export interface RoomFixture {
  kind: string
  level: number
  room?: number | null | undefined
  side?: Side | null | undefined
  footprint: PlanRect
}

/** A rectangle of wall covering; heights count from the finished floor. */
export interface FinishStrip extends TilingZone {
  line: number // y of the wall's face for N and S, x for E and W
  /** On a slanted wall: `a` and `b` count from its start, and `line` is how far in its face lies. */
  slant?: { a: PlanPoint; d: PlanPoint; n: PlanPoint }
}

export interface TilingZone {
  side: Side
  a: number
  b: number
  z0: number
  z1: number
}

/** The covering in strips under, over and between the openings. */
export function cutAroundOpenings(whole: FinishStrip, openings: readonly SideOpening[]): FinishStrip[] {
  const { z0, z1 } = whole
  const strips: FinishStrip[] = []
  const cuts: Interval[] = []
  for (const { a, b, opening } of openings) {
    const bottom = opening.kind === 'window' ? opening.sill : 0
    const top = bottom + opening.height
    if (top <= z0 + PLAN_EPSILON || bottom >= z1 - PLAN_EPSILON) continue
    cuts.push([a, b])
    const span = { ...whole, a: Math.max(whole.a, a), b: Math.min(whole.b, b) }
    if (bottom > z0 + MIN_STRIP) strips.push({ ...span, z1: Math.min(z1, bottom) })
    if (top < z1 - MIN_STRIP) strips.push({ ...span, z0: Math.max(z0, top) })
  }
  for (const [a, b] of subtractIntervals([whole.a, whole.b], cuts)) {
    strips.push({ ...whole, a: round4(a), b: round4(b) })
  }
  return strips.filter((strip) => strip.b - strip.a > MIN_STRIP && strip.z1 - strip.z0 > MIN_STRIP_HEIGHT)
}

/** A band for every side of a room whose fixtures are unknown; empty bands where nothing is tiled. */
export function tilingRulesByUsage(usage: RoomUsage, sides: readonly RoomSide[]): Record<Side, Interval> {
  const bands: Record<Side, Interval> = { N: [0, 0], E: [0, 0], S: [0, 0], W: [0, 0] }
  if (WASHROOM_USAGES.has(usage)) {
    const height = usage === 'shower' ? FULL_TILING_HEIGHT : WET_ROOM_TILING_HEIGHT
    for (const side of SIDES) bands[side] = [0, height]
  }
  if (usage === 'bathroom') {
    for (const side of bathSides(sides)) bands[side] = [0, FULL_TILING_HEIGHT]
  }
  if (usage === 'kitchen') bands[splashbackSide(sides)] = [...SINK_BAND]
  return bands
}

const openingsOn = (sides: readonly RoomSide[], side: Side): SideOpening[] =>
  sides.flatMap((one) => (one.side === side ? one.openings : []))

const openingWidth = (openings: readonly SideOpening[]): number =>
  openings.reduce((sum, { a, b }) => sum + b - a, 0)

/** The bath is taken to stand in a corner opposite the door, where there are fewer openings. */
function bathSides(sides: readonly RoomSide[]): Side[] {
  const door =
    SIDES.find((side) => openingsOn(sides, side).some(({ opening }) => opening.kind !== 'window')) ?? 'S'
  const opposite = OPPOSITE_SIDE[door]
  const [first, second] = door === 'N' || door === 'S' ? (['E', 'W'] as const) : (['N', 'S'] as const)
  const open = (side: Side) => openingWidth(openingsOn(sides, side))
  return [opposite, open(second) < open(first) - PLAN_EPSILON ? second : first]
}

/** Under the window over the worktop, else along the freest wall. */
function splashbackSide(sides: readonly RoomSide[]): Side {
  const isOverWorktop = ({ opening }: SideOpening) =>
    opening.kind === 'window' && opening.sill >= SINK_BAND[0] - PLAN_EPSILON
  const free = (wanted: Side) =>
    sides
      .filter(({ side }) => side === wanted)
      .reduce((sum, { span: [lo, hi], openings }) => sum + hi - lo - openingWidth(openings), 0)
  return (
    SIDES.find((side) => openingsOn(sides, side).some(isOverWorktop)) ??
    cheapest(SIDES, (side) => -free(side))!
  )
}

/** Null for a room without fixtures, whose tiling the rules decide; a list may be empty. */
export function fixtureTilingZones(
  room: PlanRoom,
  sides: readonly RoomSide[],
  fixtures: readonly RoomFixture[],
): TilingZone[] | null {
  const own = fixtures.filter((fixture) => isInRoom(room, fixture))
  if (own.length === 0) return null
  const isTiled = WASHROOM_USAGES.has(room.usage)
  const zones: TilingZone[] = []
  const add = (
    { side, span: [lo, hi] }: RoomSide,
    [a, b]: Interval,
    margin: number,
    z0: number,
    z1: number,
  ) => {
    const zone = { side, a: Math.max(lo, a - margin), b: Math.min(hi, b + margin), z0, z1 }
    if (zone.b - zone.a > 0.05) zones.push(zone)
  }
  if (isTiled) for (const wall of sides) add(wall, wall.span, 0, 0, WET_ROOM_TILING_HEIGHT)
  for (const { kind, side: given, footprint } of own) {
    const tiled = BEHIND_FIXTURES.get(kind)
    if (!tiled) continue
    const { margin, band, isAround } = tiled
    const distance = ({ side, line }: RoomSide) => Math.abs(line - sideLine(footprint, side))
    const behind = given ?? cheapest(sides, distance)?.side
    for (const wall of sides) {
      if (wall.side !== behind && !(isAround && distance(wall) <= NEAR_WALL + PLAN_EPSILON)) continue
      add(wall, sideSpan(footprint, wall.side), margin, isTiled ? 0 : band[0], band[1])
    }
  }
  return zones
}

function isInRoom(room: PlanRoom, { room: index, footprint }: RoomFixture): boolean {
  if (index !== undefined && index !== null) return index === room.index
  return isInsideRect(rectCenter(footprint), insetRect(room.interior, -0.05))
}

/** Joins the zones that start at the floor into one profile of heights a side. */
export function mergeTilingZones(zones: readonly TilingZone[]): TilingZone[] {
  return SIDES.flatMap((side) => {
    const own = zones.filter((zone) => zone.side === side)
    const standing = own.filter((zone) => zone.z0 <= PLAN_EPSILON)
    const profile: TilingZone[] = []
    const stops = uniqueSorted(standing.flatMap(({ a, b }) => [a, b]))
    for (let i = 0; i + 1 < stops.length; i++) {
      const a = stops[i]!
      const b = stops[i + 1]!
      if (b - a < MIN_PROFILE_STEP) continue
      const middle = (a + b) / 2
      const z1 = Math.max(0, ...standing.filter((z) => z.a < middle && z.b > middle).map((z) => z.z1))
      if (z1 === 0) continue
      const last = profile.at(-1)
      if (last && Math.abs(last.z1 - z1) <= PLAN_EPSILON && a - last.b < MIN_PROFILE_STEP) last.b = b
      else profile.push({ side, a, b, z0: 0, z1 })
    }
    return [...own.filter((zone) => zone.z0 > PLAN_EPSILON), ...profile]
  })
}
