import { describe, expect, test } from 'vitest'
import { clipHalfPlaneXy } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { signedAreaXy } from '../../geometry/polygon'
import {
  defaultShedRiseSide,
  findChamferEdges,
  type PlanLoop,
  roofEaveDistance,
  roofHeightFnKey,
  roofLineLengths,
  roofPlanArea,
  roofPointInLoops,
  roofPointsOnSegment,
} from './planMath'

const rectangle = (x0: number, y0: number, x1: number, y1: number): PlanLoop => [
  [x0, y0],
  [x1, y0],
  [x1, y1],
  [x0, y1],
]
const HOLE = rectangle(4, 4, 6, 6).reverse()

describe('clipping by a line', () => {
  test('through the middle keeps the near half', () => {
    expect(clipHalfPlaneXy(rectangle(0, 0, 1, 1), 1, 0, -0.5)).toEqual(rectangle(0, 0, 0.5, 1))
  })
  test('that touches one corner keeps that corner only', () => {
    expect(clipHalfPlaneXy(rectangle(0, 0, 1, 1), 1, 1, 0)).toEqual([[0, 0]])
  })
})

test('holes count against area and containment', () => {
  expect(signedAreaXy(HOLE)).toBe(-4)
  expect(roofPlanArea({ loops: [rectangle(0, 0, 10, 10), HOLE] })).toBe(96)
  expect(roofPointInLoops([5, 5], [rectangle(0, 0, 10, 10), HOLE])).toBe(false)
  expect(roofPointInLoops([1, 5], [rectangle(0, 0, 10, 10), HOLE])).toBe(true)
})

const EAVE = { a: [0, 0] as PlanPoint, b: [4, 0] as PlanPoint }
test.each<[string, PlanPoint, number]>([
  ['beside the edge', [2, -1.5], 1.5],
  ['past its end', [6, 1], 2],
  ['before its start', [-3, 1], 3],
])('eave distance %s', (_name, point, distance) => {
  expect(roofEaveDistance(EAVE, point)).toBeCloseTo(distance, 12)
  const slanted = { ...EAVE, slant: { u: [1, 0] as PlanPoint, n: [0, -1] as PlanPoint, L: 4 } }
  expect(roofEaveDistance(slanted, point)).toBeCloseTo(distance, 12)
})

test('points on a segment come in order, without its ends and without near misses', () => {
  const list: PlanPoint[] = [
    [3, 0],
    [0, 0],
    [1, 0],
    [2, 1e-5],
    [4, 0],
    [2, 1e-7],
  ]
  expect(roofPointsOnSegment([0, 0], [4, 0], list.keys(), { list })).toEqual([2, 5, 0])
  expect(roofPointsOnSegment([1, 0], [1, 0], list.keys(), { list })).toEqual([])
})

test('a cut corner is found with the corner it replaces, on every side of the house', () => {
  const octagon: PlanLoop = [
    [1, 0],
    [9, 0],
    [10, 1],
    [10, 9],
    [9, 10],
    [1, 10],
    [0, 9],
    [0, 1],
  ]
  const found = findChamferEdges([octagon])
  expect(found.map((edge) => edge.corner)).toEqual([
    [10, 0],
    [10, 10],
    [0, 10],
    [0, 0],
  ])
  for (const { a, n, corner } of found) {
    expect((corner[0] - a[0]) * n[0] + (corner[1] - a[1]) * n[1]).toBeGreaterThan(0)
  }
})

test('a shed roof slopes across the shorter extent', () => {
  expect(defaultShedRiseSide([rectangle(0, 0, 12, 8)])).toBe('N')
  expect(defaultShedRiseSide([rectangle(0, 0, 8, 12)])).toBe('E')
  expect(defaultShedRiseSide([rectangle(0, 0, 8, 8)])).toBe('N')
})

test('line lengths add up without floating dust', () => {
  const lines = Array.from({ length: 10 }, () => ({ kind: 'ridge' as const, length: 0.1 }))
  expect(roofLineLengths({ lines })).toMatchObject({ ridge: 1, valley: 0 })
})

test('height functions a hair apart share a key', () => {
  expect(roofHeightFnKey([0.5, -1e-9, 2])).toBe(roofHeightFnKey([0.5, 0, 2.0000001]))
})
