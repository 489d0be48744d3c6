import { afterEach, expect, test } from 'vitest'
import { setLanguage } from '../i18n/language'
import { formatUnitNumber, readUnitNumber, stepUnitNumber } from './unitNumber'

afterEach(() => setLanguage('fr'))

test.each([
  ['25', 'cm', 0.25],
  ['150', 'cm', 1],
  ['2,8 m', 'm', 1],
  ['0,2 m', 'cm', 0.2],
  ['1,000', 'mm', 1],
  ['abc', 'cm', null],
] as const)('typed %j in %s', (text, unit, metres) => {
  expect(readUnitNumber(text, unit, 0.03, 1)).toBe(metres)
})

test('steps stay on the grid of the unit and within the bounds', () => {
  expect(stepUnitNumber(2.5, 'm', 1, 0.3, 12)).toBe(2.55)
  expect(stepUnitNumber(12, 'm', 1, 0.3, 12)).toBe(12)
  expect(formatUnitNumber(stepUnitNumber(0.02, 'mm', 1, 0.004, 0.5), 'mm')).toBe('21')
})

test('shown in the decimals of the unit', () => {
  expect(formatUnitNumber(2.5, 'm')).toBe('2,50')
  expect(formatUnitNumber(0.2, 'cm')).toBe('20')
  setLanguage('en')
  expect(formatUnitNumber(2.5, 'm')).toBe('2.50')
})
