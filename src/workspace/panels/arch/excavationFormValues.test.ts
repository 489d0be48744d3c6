import { expect, test } from 'vitest'
import { setLanguage } from '../../../i18n/language'
import type { Excavation } from '../../../site/terrain/records'
import { excavationFormValues, readExcavationForm } from './excavationFormValues'

const DUG = { bottom: { mode: 'level', z: 2 }, shape: { zb: 2 }, slope: 60, margin: 1 } as Excavation

test.each(['fr', 'en'] as const)('levels in the mountains stay what they are: %s', (language) => {
  setLanguage(language)
  const values = excavationFormValues(1253.4, DUG)
  expect(values.level).toBe(language === 'fr' ? '1255,40' : '1255.40')
  expect(readExcavationForm(values, true)).toEqual({
    levelNgf: 1255.4,
    slope: 60,
    basement: false,
    margin: 1,
  })
})

test.each([
  { typed: { depth: '0' }, read: { depth: 0.1 } },
  { typed: { depth: 'deep' }, read: { depth: 3 } },
  { typed: { depth: '2,5 m' }, read: { depth: 2.5 } },
  { typed: { bottom: 'level', level: '1,250.40' }, read: { levelNgf: 1250.4 } },
  { typed: { bottom: 'level', level: '?' }, read: {} },
  { typed: { sides: 'batter', slope: '10' }, read: { depth: 3, slope: 20 } },
  { typed: { sides: 'batter', slope: '89' }, read: { depth: 3, slope: 85 } },
  { typed: { margin: '7' }, read: { depth: 3, margin: 5 } },
] as const)('typed $typed, dug $read', ({ typed, read }) => {
  const values = { ...excavationFormValues(200, undefined, [{ id: 'a' }, { id: 'b' }]), ...typed }
  expect(readExcavationForm(values, true)).toEqual({
    slope: 90,
    basement: false,
    margin: 0.6,
    house: 'a',
    ...read,
  })
})
