import { afterEach, expect, test } from 'vitest'
import { PROVIDERS } from '../cadastre/providers'
import { setLang } from '../i18n'
import { tGeo } from './geo'
import { geoText } from './geoText'

afterEach(() => setLang('fr'))

const TEXTS = [
  ['Allemagne — Saxe', 'Germany — Saxony'],
  [
    'SPF Finances — AGDP, plan parcellaire (licence open data)',
    'FPS Finance — AGDP, parcel map (open data licence)',
  ],
  ['Allemagne — Bavière', 'Allemagne — Bavière'],
  ['', ''],
] as const
for (const [french, english] of TEXTS) {
  test(`provider text: ${french || 'none'}`, () => {
    expect(geoText(french)).toBe(french)
    setLang('en')
    expect(geoText(french)).toBe(english)
  })
}

test('every name, note and hint of a provider has its English text', () => {
  const isUntranslated = (text: string) =>
    geoText(text) === text && !['Berlin', 'Hesse', 'Luxembourg'].includes(text)
  setLang('en')
  const texts = PROVIDERS.flatMap(({ name, note, parcels }) => [name, note, parcels?.ref?.hint])
  expect(texts.filter((text) => text && isUntranslated(text))).toEqual([])
})

test('holes are counted in both grammars', () => {
  const holes = (count: number) => tGeo('holesIgn', { count })
  expect([holes(1.5), holes(2)]).toEqual([
    expect.stringMatching(/^Un point/),
    expect.stringMatching(/^2 points/),
  ])
  setLang('en')
  expect([holes(1), holes(0)]).toEqual([expect.stringMatching(/^One/), expect.stringMatching(/^0 /)])
})
