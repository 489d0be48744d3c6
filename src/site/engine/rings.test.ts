import { expect, test } from 'vitest'
import { lengthXy, type PlanPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import { signedAreaXy } from '../../geometry/polygon'
import { cleanRing, convexHull, offsetCorners, ringSelfCrosses, ringsOverlap } from './rings'

const ring = (...points: PlanPoint[]) => points
const SQUARE = ring([0, 0], [10, 0], [10, 10], [0, 10])

const DRAWN: { name: string; drawn: PlanPoint[]; corners: number }[] = [
  { name: 'clockwise', drawn: SQUARE.toReversed(), corners: 4 },
  { name: 'with its first point again, 5 mm off', drawn: [...SQUARE, [0, 0.005]], corners: 4 },
  { name: 'with a point 0.05 mm off a side', drawn: [...SQUARE, [5e-5, 5]], corners: 4 },
  {
    name: 'with a point 0.2 mm off a side',
    drawn: ring([0, 0], [5, -2e-4], [10, 0], [10, 10], [0, 10]),
    corners: 5,
  },
  { name: 'with a spike that returns', drawn: [...SQUARE, [-5, 10], [0, 10]], corners: 4 },
  { name: 'with a point that is no number', drawn: [[Number.NaN, 0], ...SQUARE], corners: 4 },
]
for (const { name, drawn, corners } of DRAWN) {
  test(`a square drawn ${name} is cleaned`, () => {
    const cleaned = cleanRing(drawn)
    expect(cleaned).toHaveLength(corners)
    expect(signedAreaXy(cleaned)).toBeCloseTo(100, 1)
  })
}

test('a hull has no point in the middle of a side', () => {
  expect(convexHull([[5, 0], [3, 3], ...SQUARE])).toEqual(SQUARE)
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
  expect(pointsBoundsXy(offsetCorners(SQUARE, 1))).toEqual([-1, -1, 11, 11])
  const tip = offsetCorners(ring([0, 0], [10, -0.87], [10, 0.87]), 1)[0]!
  expect(lengthXy(tip)).toBeCloseTo(4)
})
