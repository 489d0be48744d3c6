import { expect, test } from 'vitest'
import { ceilToGrid, clampValue, GRID_STEP, round4, snapToGrid } from './planGrid'
import { rectArea, rectCenter, snapRect } from './rects'

const ROUNDINGS: [name: string, round: (x: number) => number, x: number, result: number][] = [
  ['nearest line, half upwards', snapToGrid, 0.025, 0.05],
  ['half below zero goes up to plain zero', snapToGrid, -0.025, 0],
  ['just under a half stays', snapToGrid, 0.074999, 0.05],
  ['nearest line of a long fraction', snapToGrid, 1.234567, 1.25],
  ['nearest half metre', (x) => snapToGrid(x, 0.5), 7.25, 7.5],
  ['next line', ceilToGrid, 0.12, 0.15],
  ['a value on a line stays despite floating error', ceilToGrid, 1.1, 1.1],
  ['within the slack above a line', ceilToGrid, 0.10000004, 0.1],
  ['beyond the slack', ceilToGrid, 0.10000006, 0.15],
  ['no negative zero', round4, -0.00004, 0],
  ['four decimals', round4, 1.23456, 1.2346],
]
test.each(ROUNDINGS)('%s', (_name, round, x, result) => {
  expect(round(x)).toBe(result)
})

test('products of the grid step compare equal to their decimal text', () => {
  for (let i = -400; i <= 400; i++) {
    expect(snapToGrid(i * GRID_STEP)).toBe(i === 0 ? 0 : Number((i * 0.05).toFixed(2)))
  }
})

test('rectangles', () => {
  expect(rectArea([0, 0, 4, 2.5])).toBe(10)
  expect(rectCenter([0, 0, 4, 2.5])).toEqual([2, 1.25])
  expect(snapRect([0.01, 0.04, 3.99, 2.52])).toEqual([0, 0.05, 4, 2.5])
  expect(clampValue(5, 0, 3)).toBe(3)
  expect(clampValue(1, 4, 2)).toBe(4)
})
