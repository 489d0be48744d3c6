import { expect, test } from 'vitest'
import { readGardenName, readGardenNumber, readGardenPoints, readGardenSide, readGardenSize } from './fields'

const POINT_LISTS = [
  {
    name: 'points, whatever else they hold',
    value: [
      [1, 2, 'x'],
      [3, 4],
    ],
    points: [
      [1, 2],
      [3, 4],
    ],
  },
  { name: 'too few', value: [[1, 2]], points: null },
  {
    name: 'one that is text',
    value: [
      [1, 2],
      [3, '4'],
    ],
    points: null,
  },
  {
    name: 'one far off',
    value: [
      [1, 2],
      [0, 1e5],
    ],
    points: null,
  },
  { name: 'no list', value: 'points', points: null },
]
test.each(POINT_LISTS)('a list of points: $name', ({ value, points }) => {
  expect(readGardenPoints(value, 2)).toEqual(points)
})

test('a bad value is as good as absent', () => {
  expect(readGardenSide('north', 'back')).toBe('back')
  expect(readGardenNumber('3', 0, 5)).toBeUndefined()
  expect(readGardenNumber(8, 0.4, 6)).toBeUndefined()
  expect(readGardenSize([4, 0.2], 0.4)).toBeUndefined()
  expect(readGardenName('   ')).toBeUndefined()
  expect(readGardenName(`  ${'a'.repeat(90)} `)).toBe('a'.repeat(80))
})
