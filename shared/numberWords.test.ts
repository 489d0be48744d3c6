import { expect, test } from 'vitest'
import { readWrittenNumber } from './numberWords'

const NUMBERS: Record<string, [value: number, words: number] | null> = {
  'cent quinze m': [115, 2],
  'quatre vingt dix sept': [97, 4],
  'soixante et onze': [71, 3],
  'dix huit': [18, 2],
  'vingt et une': [21, 3],
  'mille deux cents': [1200, 3],
  'two hundred and ten': [210, 4],
  'twenty five': [25, 2],
  'deux douzaines': [24, 2],
  'cinq et deux': [5, 1],
  'cent et une piscine': [100, 1],
  'a hundred and a pool': null,
  banc: null,
}
test('a number in words is read whole, and ends where another thing begins', () => {
  const read = Object.keys(NUMBERS).map((text) => {
    const number = readWrittenNumber(text.split(' '), 0)
    return [text, number && [number.value, number.to]]
  })
  expect(Object.fromEntries(read)).toEqual(NUMBERS)
})
