import { expect, test } from 'vitest'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { isInsideRing } from '../../geometry/polygon'
import { hashLandscapeSeed } from '../../model/random'
import type { PlanRing } from '../../site/scene/records'
import { distanceOutsidePolygon } from '../../site/scene/ringDistance'
import { buildVirtualSite } from '../../site/scene/virtualSite'
import { generateFarTrees } from './farTrees'
import { generateLandscape } from './generateLandscape'
import type { LandscapeRequest } from './records'

const rect = (x0: number, y0: number, x1: number, y1: number): PlanRing => [
  [x0, y0],
  [x1, y0],
  [x1, y1],
  [x0, y1],
]
const HOUSE = rect(-6, -5, 6, 5)
const TERRACE = rect(-4, 5, 4, 9)
const SOUTH: PlanPoint = [0, -1]
const { parcel, street } = buildVirtualSite([HOUSE], [TERRACE], SOUTH)

const request = (changes: Partial<LandscapeRequest> = {}): LandscapeRequest => ({
  houses: [HOUSE],
  obstacles: [TERRACE],
  entrance: { point: [0, -5], outward: SOUTH },
  garage: { point: [4, -5], outward: SOUTH, width: 2.4 },
  parcel,
  garden: [-20, -19, 20, 23],
  extent: null,
  virtual: true,
  keepOut: [street],
  heroDir: [0, 1],
  views: [{ from: [-8, -20], to: [0, 0], halfAngle: 0.6 }],
  orbit: null,
  density: 'genereuse',
  seed: hashLandscapeSeed([-6, -5, 6, 5]),
  keepPaths: false,
  keepHedge: false,
  ...changes,
})

test('gardens of many seeds keep house, terrace, ways and street free', () => {
  for (let seed = 1; seed <= 40; seed++) {
    const { plants, hedges, paths } = generateLandscape(request({ seed }))
    expect(plants.length).toBeGreaterThan(15)
    expect(hedges.length).toBeGreaterThan(60)
    expect(paths.map(({ kind }) => kind)).toEqual(['entree', 'garage'])
    const built = [HOUSE, TERRACE, ...paths.map(({ poly }) => poly)]
    for (const { x, y, radius, height } of plants) {
      for (const area of built) expect(distanceOutsidePolygon(x, y, area)).toBeGreaterThan(radius)
      expect(distanceOutsidePolygon(x, y, street)).toBeGreaterThan(0)
      const besideView = Math.abs((x + 8) * 20 - (y + 20) * 8) / Math.hypot(8, 20)
      if (height > 2 && y > -20 && y < 0) expect(besideView).toBeGreaterThan(1)
    }
    for (const { x, y } of hedges) expect(isInsideRing(x, y, parcel)).toBe(true)
  }
})

test('the same request gives the same garden, a moved house another', () => {
  expect(generateLandscape(request())).toEqual(generateLandscape(request()))
  const moved = generateLandscape(request({ seed: hashLandscapeSeed([-5.99, -5, 6.01, 5]) }))
  expect(moved.plants).not.toEqual(generateLandscape(request()).plants)
})

test('what the model has of its own is not made again', () => {
  const none = generateLandscape(request({ density: 'aucune' }))
  expect([none.plants, none.hedges, none.paths.length]).toEqual([[], [], 2])
  const own = generateLandscape(request({ keepPaths: true, keepHedge: true }))
  expect([own.paths, own.hedges]).toEqual([[], []])
})

test('a way ends before what lies across it, and is left out when there is no room', () => {
  const pathOf = (changes: Partial<LandscapeRequest>) =>
    generateLandscape(request({ density: 'aucune', garage: null, ...changes })).paths[0]?.length
  expect(pathOf({})).toBeCloseTo(8.4)
  expect(pathOf({ obstacles: [rect(-2, -11, 2, -10)] })).toBeCloseTo(4.5)
  expect(pathOf({ obstacles: [rect(-2, -8, 2, -7)] })).toBeUndefined()
  expect(pathOf({ entrance: { point: [0, -30], outward: SOUTH } })).toBe(3)
})

test('a scene without houses and plot is an open landscape', () => {
  const { plants } = generateLandscape(
    request({
      houses: [],
      obstacles: [],
      entrance: null,
      garage: null,
      parcel: null,
      virtual: false,
      views: [],
    }),
  )
  expect(plants.some(({ x, y }) => Math.hypot(x, y - 2) > 25)).toBe(true)
})

test('trees among the fields keep away from the house and off the street', () => {
  const trees = generateFarTrees({ center: [0, 0], reach: 0, keepOut: [street], seed: 1 })
  expect(trees.length).toBeGreaterThan(100)
  for (const { x, y } of trees) {
    expect(Math.hypot(x, y)).toBeGreaterThan(70)
    expect(distanceOutsidePolygon(x, y, street)).toBeGreaterThan(4)
  }
})
