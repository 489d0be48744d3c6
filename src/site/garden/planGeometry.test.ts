import { expect, test } from 'vitest'
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { offsetRing, polylineBand, resamplePolyline } from './planGeometry'

const square = (x: number, y: number, size: number): PlanPoint[] => [
  [x, y],
  [x + size, y],
  [x + size, y + size],
  [x, y + size],
]

const rounded = (points: readonly PlanPoint[]) =>
  points.map(([x, y]) => [+x.toFixed(6) + 0, +y.toFixed(6) + 0])

test('rings grow and shrink by a distance, whatever way they run', () => {
  expect(rounded(offsetRing(square(0, 0, 4), 1))).toEqual(square(-1, -1, 6))
  expect(rounded(offsetRing(square(0, 0, 4), -1))).toEqual(square(1, 1, 2))
  const clockwise = square(0, 0, 4).reverse()
  expect(new Set(rounded(offsetRing(clockwise, 1)).map(String))).toEqual(
    new Set(square(-1, -1, 6).map(String)),
  )
})

test('bands keep their width in bends, and sharp corners are cut short', () => {
  const straight: PlanPoint[] = [
    [0, 0],
    [10, 0],
  ]
  expect(rounded(polylineBand(straight, 2))).toEqual([
    [0, 1],
    [10, 1],
    [10, -1],
    [0, -1],
  ])
  const bend = polylineBand([...straight, [10, 10]], 2)
  expect(rounded([bend[1]!, bend[4]!])).toEqual([
    [9, 1],
    [11, -1],
  ])
  const angle = (170 * Math.PI) / 180
  const hairpin = polylineBand([...straight, [10 + 10 * Math.cos(angle), 10 * Math.sin(angle)]], 2)
  expect(Math.hypot(hairpin[1]![0] - 10, hairpin[1]![1])).toBeCloseTo(3)
})

test('lines get a point at least every step, and rings their closing edge', () => {
  const line: PlanPoint[] = [
    [0, 0],
    [1.2, 0],
  ]
  const xs = (closed: boolean) => resamplePolyline(line, 0.5, closed).map(([x]) => +x.toFixed(6))
  expect(xs(false)).toEqual([0, 0.4, 0.8, 1.2])
  expect(xs(true)).toEqual([0, 0.4, 0.8, 1.2, 0.8, 0.4])
})

const OVERLAPS: { name: string; a: PlanPoint[]; b: PlanPoint[]; overlap: boolean }[] = [
  { name: 'squares side by side', a: square(0, 0, 1), b: square(1, 0, 1), overlap: true },
  { name: 'squares a metre apart', a: square(0, 0, 1), b: square(2, 0, 1), overlap: false },
  { name: 'one inside the other', a: square(0, 0, 9), b: square(2, 2, 1), overlap: true },
  {
    name: 'strips that cross',
    a: polylineBand(
      [
        [-5, 0],
        [5, 0],
      ],
      1,
    ),
    b: polylineBand(
      [
        [0, -5],
        [0, 5],
      ],
      1,
    ),
    overlap: true,
  },
]
for (const { name, a, b, overlap } of OVERLAPS) {
  test(`outlines overlap: ${name}`, () => {
    expect(planPolygonsOverlap(a, b)).toBe(overlap)
    expect(planPolygonsOverlap(b, a)).toBe(overlap)
  })
}
