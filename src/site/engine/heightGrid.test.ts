import { expect, test } from 'vitest'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { ringSides } from '../../geometry/polygon'
import { clearRingOfGrid, nearGridLine, nudgeOffGrid, passesNearNode } from './gridClearance'
import { HeightGrid } from './heightGrid'

const SPEC = { x0: 0, y0: 0, dx: 1, dy: 1, nx: 8, ny: 6 }
const hills = new HeightGrid(SPEC, (i, j) => ((i * 7 + j * 13) % 5) / 3)

test('cells are split along the flatter diagonal, flat ones along the rising one', () => {
  const step = (i: number, j: number) => (i === 0 && j === 0 ? 1 : 0)
  expect(new HeightGrid(SPEC, () => 2).tri(0, 0, 1)).toEqual([0, 9, 8])
  expect(new HeightGrid(SPEC, step).tri(0, 0, 1)).toEqual([1, 9, 8])
})

const PLACES = [
  { name: 'the far corner', x: 7, y: 5, known: true },
  { name: 'a rounding error beyond the border', x: 7 + 1e-10, y: 2, known: true },
  { name: 'beyond the border', x: 7 + 1e-8, y: 2, known: false },
  { name: 'no number', x: Number.NaN, y: 2, known: false },
]
for (const { name, x, y, known } of PLACES) {
  test(`height at ${name}`, () => expect(hills.height(x, y) !== null).toBe(known))
}

test('heights are those of the nodes, and run straight between the crossings of a segment', () => {
  expect(hills.height(3, 2)).toBeCloseTo(hills.z(3, 2))
  const p: PlanPoint = [0.31, 0.17]
  const q: PlanPoint = [6.73, 4.61]
  const crossings = hills.crossings(p, q)
  expect(crossings.length).toBeGreaterThan(10)
  expect(new Set(crossings.map(({ u, v }) => hills.edgeKey(u, v))).size).toBe(crossings.length)
  const at = (t: number) => hills.height(p[0] + t * (q[0] - p[0]), p[1] + t * (q[1] - p[1]))!
  const stops = [0, ...crossings.map(({ t }) => t), 1]
  stops.slice(1).forEach((t, k) => {
    expect(at((t + stops[k]!) / 2)).toBeCloseTo((at(t) + at(stops[k]!)) / 2, 9)
  })
  for (const { t, u, v, s } of crossings) expect(hills.crossingPoint('', u, v, s).z).toBeCloseTo(at(t), 9)
})

test('a segment along a row of nodes, or through one, crosses nothing there', () => {
  expect(hills.crossings([0.5, 2], [5.5, 2])).toEqual([])
  expect(hills.crossings([1.75, 1.5], [2.25, 2.5])).toEqual([])
})

test('points are moved off lines and diagonals, and otherwise stay', () => {
  expect(nudgeOffGrid(SPEC, [3, 2])).toEqual([3.0021, 2.0013])
  expect(nudgeOffGrid(SPEC, [3.5, 2.5])).toEqual([3.5021, 2.5013])
  expect(nudgeOffGrid(SPEC, [3.5, 2.25])).toEqual([3.5, 2.25])
})

test('a ring drawn on the grid ends clear of lines and nodes', () => {
  const drawn: PlanPoint[] = [
    [2, 1],
    [5, 1],
    [5, 4],
    [2, 4],
  ]
  const cleared = clearRingOfGrid(SPEC, drawn)
  expect(cleared.some((p) => nearGridLine(SPEC, ...p))).toBe(false)
  expect(ringSides(cleared).some(([a, b]) => passesNearNode(SPEC, a, b))).toBe(false)
})
