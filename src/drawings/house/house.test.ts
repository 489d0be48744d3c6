import { expect, test } from 'vitest'
import { habitableArea } from '../../arch/house/layout/habitableArea'
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import { planHouse } from '../../arch/house/planner/planHouse'
import { normalizeHouseProgram } from '../../arch/house/program/normalizeHouseProgram'
import type { HouseProgram } from '../../arch/house/records'
import { seededBrief } from '../../arch/house/testing/briefs'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { testPlanHouse } from '../testing/planHouses'
import { levelAreaSummary } from './levelAreas'
import { outdoorBlocks } from './outdoorBlocks'
import { outlineEdges, wallThicknessSpan } from './outline'
import { houseHeights } from './roofAndHeights'
import { sectionCuts } from './sectionCuts'

const oneRoom = (changes: Record<string, unknown> = {}): HouseProgram =>
  normalizeHouseProgram({
    levels: [{ height: 2.5, rooms: [{ name: 'Séjour', usage: 'living', rect: [0, 0, 8, 12] }] }],
    roof: { style: 'flat' },
    ...changes,
  })

test.each([
  { roof: 'a flat roof ends at its parapet', program: oneRoom(), eave: 3.3, ridge: 3.3, flat: true },
  {
    roof: 'the day rooms of a stepped house rise higher',
    program: { ...oneRoom(), design: { ...planHouse({ area: 90 }).design!, stepped: true } },
    eave: 3.3,
    ridge: 4,
    flat: true,
  },
])('$roof', ({ program, ...heights }) => {
  const found = houseHeights(testPlanHouse(program))
  expect(found.flat).toBe(heights.flat)
  expect([found.eave, found.ridge]).toEqual([heights.eave, heights.ridge].map((z) => expect.closeTo(z, 6)))
})

test('a pitched roof is measured from its eave to its ridge, and cut across it first', () => {
  const house = testPlanHouse(oneRoom({ roof: { style: 'gable', pitch: 45 } }))
  const { eave, ridge, flat } = houseHeights(house)
  expect(flat).toBe(false)
  expect(ridge - eave).toBeCloseTo(4.4, 6) // half the width and the overhang, at 45°
  expect(sectionCuts(house).map(({ name, axis }) => name + axis)).toEqual(['Ay', 'Bx']) // the ridge runs along y
})

test('whatever the house, sections run clear of walls and areas add up', () => {
  for (let seed = 0; seed < 40; seed++) {
    const house = testPlanHouse(planHouse(seededBrief(seed)))
    const cuts = sectionCuts(house)
    expect(cuts).toHaveLength(2)
    const alongACut = house.layout.levels
      .flatMap((level) => level.walls)
      .filter((wall) =>
        cuts.some(({ axis, c }) => {
          const [a, b] = wallThicknessSpan(wall)
          return !wall.slant && wall.axis !== axis && c > a && c < b
        }),
      )
    expect(alongACut.map((wall) => ({ seed, wall: wall.name }))).toEqual([])
    const habitable = house.layout.levels.reduce((sum, level) => sum + levelAreaSummary(level).habitable, 0)
    expect(habitable).toBeCloseTo(habitableArea(layoutHouse(house.program)), 3)
  }
})

test('rooms that form one space are one room, under the name of the first', () => {
  const program = oneRoom({
    levels: [
      {
        height: 2.5,
        rooms: [
          { name: 'Séjour', usage: 'living', rect: [0, 0, 6, 5] },
          { name: 'Séjour 2', usage: 'living', rect: [6, 0, 9, 3], joins: 'Séjour' },
          { name: 'Garage', usage: 'garage', rect: [0, 5, 6, 11] },
        ],
      },
    ],
  })
  const [level] = layoutHouse(program).levels
  const { rooms, habitable, annex } = levelAreaSummary(level!)
  expect(rooms.map(({ name, members }) => [name, members.length])).toEqual([
    ['Séjour', 2],
    ['Garage', 1],
  ])
  expect([habitable, annex]).toEqual(rooms.map(({ area }) => expect.closeTo(area, 4)))
})

test('a long terrace cover stands on more posts', () => {
  const design = { ...planHouse({ area: 90 }).design!, canopy: false, terraceCover: 'covered' as const }
  const boxes = (width: number) => {
    const program = oneRoom({ extras: { ground: false, terrace: [0, -4, width, 0] } })
    return outdoorBlocks(testPlanHouse({ ...program, design }))
  }
  const posts = (width: number) => boxes(width).filter(({ z0 }) => z0 === 0.05).length
  expect([posts(3), posts(10)]).toEqual([2, 4])
  expect(boxes(10)).toHaveLength(4 + 4 + 1)
})

const square = (x: number, y: number): PlanPoint[] => [
  [x, y],
  [x + 2, y],
  [x + 2, y + 2],
  [x, y + 2],
]

test.each([
  { what: 'overlapping squares', polygons: [square(0, 0), square(1, 1)], length: 12 },
  { what: 'a square drawn twice', polygons: [square(0, 0), square(0, 0)], length: 8 },
  { what: 'squares side by side', polygons: [square(0, 0), square(2, 0)], length: 12 },
])('the outline of $what runs around both together', ({ polygons, length }) => {
  const edges = outlineEdges(polygons)
  expect(edges.reduce((sum, [a, b]) => sum + Math.hypot(b[0] - a[0], b[1] - a[1]), 0)).toBeCloseTo(length, 6)
})
