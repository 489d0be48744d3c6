import { describe, expect, test } from 'vitest'
import type { PlanRect } from '../../../geometry/plan/rects'
import type { RoomUsage } from '../catalogue/usages'
import { roomSides } from '../layout/sides'
import type { LevelPlan, PlanOpening, PlanRoom, PlanWall, Side } from '../records'
import { levelRoomFinishes } from './roomFinishes'
import { cutAroundOpenings, fixtureTilingZones, mergeTilingZones, type RoomFixture } from './tiling'

const HEIGHT = 2.5

interface TestOpening {
  side: Side
  kind: 'door' | 'window'
  center: number
  width: number
  height: number
  sill?: number
}

/** One room between four walls. */
function levelOf(usage: RoomUsage, interior: PlanRect, openings: readonly TestOpening[] = []): LevelPlan {
  const [x0, y0, x1, y1] = interior
  const sides = { S: ['x', y0 - 0.1], E: ['y', x1 + 0.1], N: ['x', y1 + 0.1], W: ['y', x0 - 0.1] } as const
  const names = ['S', 'E', 'N', 'W'] as const
  const walls = names.map((side, index) => {
    const [axis, coord] = sides[side]
    const [s0, s1] = axis === 'x' ? [x0, x1] : [y0, y1]
    const [c0, c1] = [coord - 0.1, coord + 0.1]
    const rect = axis === 'x' ? [s0, c0, s1, c1] : [c0, s0, c1, s1]
    return { index, axis, coord, s0, s1, thickness: 0.2, kind: 'exterior', rect } as PlanWall
  })
  const room = {
    index: 0,
    usage,
    interior,
    floor: [interior],
    area: (x1 - x0) * (y1 - y0),
    facade: [{ side: 'N', line: y1, a: x0, b: x1, wall: 2 }],
  } as unknown as PlanRoom
  const placed = openings.map(
    ({ side, sill = 0, ...opening }) =>
      ({ ...opening, sill, wall: names.indexOf(side), rooms: [0] }) as unknown as PlanOpening,
  )
  const level = {
    index: 0,
    height: HEIGHT,
    rooms: [room],
    walls,
    openings: placed,
    stairsUp: [],
    stairsDown: [],
  }
  return level as unknown as LevelPlan
}

const finishesOf = (level: LevelPlan, fixtures?: RoomFixture[]) => levelRoomFinishes(level, fixtures)[0]!

describe('without fixtures the usage decides', () => {
  test('a shower room is tiled to 2.1 m around its door, without skirting', () => {
    const door = { side: 'W', kind: 'door', center: 1, width: 0.8, height: 2.15 } as const
    const room = finishesOf(levelOf('shower', [0, 0, 2, 2.5], [door]))
    expect(room.tileArea).toBeCloseTo((9 - 0.8) * 2.1, 4)
    expect(room).toMatchObject({ plinths: [], plinthKind: null, perimeter: 9 })
    expect(room.paintArea).toBeCloseTo(9 * HEIGHT - 0.8 * 2.15 - room.tileArea, 4)
  })

  test('a bathroom is tiled high opposite its door and on the freer side', () => {
    const openings = [
      { side: 'W', kind: 'door', center: 1, width: 0.8, height: 2.1 },
      { side: 'N', kind: 'window', center: 1, width: 0.8, height: 0.8, sill: 1.35 },
    ] as const
    const { tiles } = finishesOf(levelOf('bathroom', [0, 0, 3, 2], openings))
    const tops = Object.fromEntries(tiles.map((strip) => [strip.side, strip.z1]))
    expect(tops).toEqual({ N: 1.2, E: 2.1, S: 2.1, W: 1.2 })
  })

  test('a kitchen has its splashback under the window over the worktop', () => {
    const window = { side: 'N', kind: 'window', center: 2, width: 1.2, height: 1.1, sill: 1.05 } as const
    const { tiles, plinthLength } = finishesOf(levelOf('kitchen', [0, 0, 4, 3], [window]))
    expect(tiles.map(({ side, a, b, z0, z1 }) => [side, a, b, z0, z1])).toEqual([
      ['N', 1.4, 2.6, 0.9, 1.05],
      ['N', 0, 1.4, 0.9, 1.5],
      ['N', 2.6, 4, 0.9, 1.5],
    ])
    expect(plinthLength).toBe(14)
  })

  test('a garage is lined outside, but neither painted nor tiled', () => {
    const room = finishesOf(levelOf('garage', [0, 0, 4, 6]))
    expect(room).toMatchObject({ liningArea: 10, wallArea: 0, paintArea: 0, tiles: [], plinths: [] })
  })
})

describe('fixtures decide where they stand', () => {
  const fixture = (kind: string, footprint: PlanRect): RoomFixture => ({ kind, level: 0, footprint })

  test('the tiles rise behind a washbasin', () => {
    const level = levelOf('bathroom', [0, 0, 3, 2])
    const room = level.rooms[0]!
    const zones = fixtureTilingZones(room, roomSides(level, room), [fixture('washbasin', [1, 1.5, 1.6, 2])])!
    const north = mergeTilingZones(zones).filter((zone) => zone.side === 'N')
    expect(north.map(({ a, b, z1 }) => [a, b, z1])).toEqual([
      [0, 0.9, 1.2],
      [0.9, 1.7000000000000002, 1.45],
      [1.7000000000000002, 3, 1.2],
    ])
  })

  test('a kitchen with a dishwasher only has no splashback; a fixture elsewhere changes nothing', () => {
    const level = levelOf('kitchen', [0, 0, 4, 3])
    expect(finishesOf(level, [fixture('dishwasher', [0, 0, 0.6, 0.6])]).tiles).toEqual([])
    expect(finishesOf(level, [fixture('dishwasher', [9, 0, 9.6, 0.6])]).tiles).toHaveLength(1)
  })
})

test('a band passes over and under openings, but leaves out slivers', () => {
  const opening = (bottom: number, height: number) => ({
    a: 1,
    b: 2,
    opening: { kind: 'window', sill: bottom, height } as PlanOpening,
  })
  const count = (bottom: number, height: number, top: number) =>
    cutAroundOpenings({ side: 'N', line: 0, a: 0, b: 3, z0: 0, z1: top }, [opening(bottom, height)]).length
  expect(count(1.1, 1, 1.2)).toBe(3) // below it, left and right
  expect(count(0, 2.15, 2.1)).toBe(2)
  expect(count(0, 2.09, 2.1)).toBe(2)
  expect(count(1.5, 1, 1.2)).toBe(1) // wholly above the band
})
