import { afterEach, expect, test } from 'vitest'
import { setLanguage } from '../i18n/language'
import {
  formatAngleDeg,
  formatDimensionsInUnit,
  formatLengthInUnit,
  parseTypedAngle,
  parseTypedArrayCount,
  parseTypedLength,
  parseTypedLengths,
  parseTypedSideCount,
} from './units'

afterEach(() => setLanguage('fr'))

const LENGTHS: [string, number | null][] = [
  ['250', 2.5],
  ['2,5', 0.025],
  ['2.5 M', 2.5],
  ['2,400 mm', 2.4],
  ['1,250.5', 12.505],
  ['0,250', 0.0025],
  ['1,250 m', 1.25],
  ['2,5 mm', 0.0025],
  ['-30', -0.3],
  [' 1km ', 1000],
  [`${'9'.repeat(400)}`, null],
  ...['', '.5', '5.', '+5', '1e3', '1 234', '2 m 50', '5 cm cm', '5 in', '1/2'].map(
    (text): [string, null] => [text, null],
  ),
]
test.each(LENGTHS)('typed length %j, centimetres by default', (text, metres) => {
  const length = parseTypedLength(text, 'cm')
  if (metres === null) expect(length).toBeNull()
  else expect(length).toBeCloseTo(metres, 12)
})

const LISTS: [string, number[] | null][] = [
  ['4m x 3m', [4, 3]],
  ['4,5m;3', [4.5, 0.03]],
  [';400', [4]],
  ['x5', [0.05]],
  [';', null],
  ['4;abc', null],
  ['4,5,3', null],
]
test.each(LISTS)('typed lengths %j', (text, metres) => {
  expect(parseTypedLengths(text, 'cm')).toEqual(metres)
})

test('typed angles, counts and sides', () => {
  expect(['45', '-90°', '45 deg', '°45'].map(parseTypedAngle)).toEqual([
    Math.PI / 4,
    -Math.PI / 2,
    null,
    null,
  ])
  expect(parseTypedArrayCount('x5')).toEqual({ mode: 'multiply', count: 5 })
  expect(parseTypedArrayCount('/500')).toEqual({ mode: 'divide', count: 500 })
  expect(['x0', 'x501', 'x2.5', '5x', 'x'].map(parseTypedArrayCount)).toEqual(Array(5).fill(null))
  expect(['12s', '6 S', '2s', '257s', '12'].map(parseTypedSideCount)).toEqual([12, 6, null, null, null])
})

test('shown lengths follow unit and language', () => {
  expect(formatLengthInUnit(1 / 3, 'm')).toBe('0,333\u00a0m')
  expect(formatLengthInUnit(0.0004, 'mm')).toBe('0\u00a0mm')
  setLanguage('en')
  expect(formatLengthInUnit(1 / 3, 'cm')).toBe('33.3\u00a0cm')
  expect(formatDimensionsInUnit([12, 3], 'cm')).toBe('12\u00a0m × 3\u00a0m')
  expect(formatDimensionsInUnit([9.99, 2], 'mm')).toBe('9,990\u00a0mm × 2,000\u00a0mm')
  expect(formatAngleDeg(Math.PI / 8)).toBe('22.5°')
})
