import { expect, test } from 'vitest'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { signedArea2d } from '../../geometry/polygon'
import { cleanRing, convexHull, offsetCorners, ringBounds, ringSelfCrosses, ringsOverlap } from './rings'

const ring = (...points: PlanPoint[]) => points.map(([x, y]) => ({ x, y }))
const SQUARE = ring([0, 0], [10, 0], [10, 10], [0, 10])

const DRAWN = [
  { name: 'clockwise', drawn: SQUARE.toReversed(), corners: 4 },
  { name: 'with its first point again, 5 mm off', drawn: [...SQUARE, { x: 0, y: 0.005 }], corners: 4 },
  { name: 'with a point 0.05 mm off a side', drawn: [...SQUARE, { x: 5e-5, y: 5 }], corners: 4 },
  {
    name: 'with a point 0.2 mm off a side',
    drawn: ring([0, 0], [5, -2e-4], [10, 0], [10, 10], [0, 10]),
    corners: 5,
  },
  { name: 'with a spike that returns', drawn: [...SQUARE, { x: -5, y: 10 }, { x: 0, y: 10 }], corners: 4 },
  { name: 'with a point that is no number', drawn: [{ x: Number.NaN, y: 0 }, ...SQUARE], corners: 4 },
]
for (const { name, drawn, corners } of DRAWN) {
  test(`a square drawn ${name} is cleaned`, () => {
    const cleaned = cleanRing(drawn)
    expect(cleaned).toHaveLength(corners)
    expect(signedArea2d(cleaned)).toBeCloseTo(100, 1)
  })
}

test('a hull has no point in the middle of a side', () => {
  expect(convexHull([{ x: 5, y: 0 }, { x: 3, y: 3 }, ...SQUARE])).toEqual(SQUARE)
})

test('rings cross themselves at a bow and where a corner touches a side', () => {
  expect(ringSelfCrosses(SQUARE)).toBe(false)
  expect(ringSelfCrosses(ring([0, 0], [10, 10], [10, 0], [0, 10]))).toBe(true)
  expect(ringSelfCrosses(ring([0, 0], [10, 0], [10, 10], [5, 0], [0, 10]))).toBe(true)
})

test('rings overlap when one holds the other, and when they share a side', () => {
  expect(ringsOverlap(SQUARE, ring([4, 4], [5, 4], [5, 5]))).toBe(true)
  expect(ringsOverlap(SQUARE, ring([10, 0], [20, 0], [20, 10], [10, 10]))).toBe(true)
  expect(ringsOverlap(SQUARE, ring([10.1, 0], [20, 0], [20, 10]))).toBe(false)
})

test('an offset moves every side, and sharp corners by no more than four times', () => {
  expect(ringBounds(offsetCorners(SQUARE, 1))).toEqual([-1, -1, 11, 11])
  const tip = offsetCorners(ring([0, 0], [10, -0.87], [10, 0.87]), 1)[0]!
  expect(Math.hypot(tip.x, tip.y)).toBeCloseTo(4)
})
