import { afterEach, expect, test, vi } from 'vitest'
import { formatDateOrDash, formatRelativeTime } from './dates'
import { setLanguage } from './language'
import { applyTypography, applyTypographyIfText } from './typography'

afterEach(() => {
  setLanguage('fr')
  vi.useRealTimers()
})

const visible = (text: string) => text.replaceAll('\u00a0', '~').replaceAll('\u202f', '^')

// ~ is a no-break space, ^ a narrow one
const TEXTS = [
  { text: 'Hors ligne : réessayez', fr: 'Hors ligne~: réessayez' },
  { text: 'Une question ? Écrivez-nous !', fr: 'Une question^? Écrivez-nous^!' },
  { text: '« Que voulez-vous faire ? »', fr: '«^Que voulez-vous faire^?^»' },
  { text: 'Deux  ?', fr: 'Deux ^?' },
  { text: 'Surface 120 m²', fr: 'Surface 120~m²', en: 'Surface 120~m²' },
  { text: '5 m, 5 m/s, 3 ans, 50 %', fr: '5~m, 5~m/s, 3~ans, 50~%', en: '5~m, 5~m/s, 3~ans, 50%' },
  { text: 'Porte 90 × 215', fr: 'Porte 90~×~215', en: 'Porte 90~×~215' },
  { text: '5 minutes, 5 m2, 3 années, 10 A4, 5  m' },
  { text: '20 °C, 3 min, 10 A.', fr: '20~°C, 3~min, 10~A.', en: '20~°C, 3~min, 10~A.' },
]
for (const { text, fr = text, en = text } of TEXTS) {
  test(`typography of "${text}"`, () => {
    expect(visible(applyTypography(text))).toBe(fr)
    setLanguage('en')
    expect(visible(applyTypography(text))).toBe(en)
  })
}

test('only texts are typeset', () => expect(applyTypographyIfText(5)).toBe(5))

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const AGES = [
  { age: -5000, en: 'just now' },
  { age: MINUTE - 1, en: 'just now' },
  { age: MINUTE, en: '1 min ago' },
  { age: 60 * MINUTE - 1000, en: '59 min ago' },
  { age: 60 * MINUTE, en: '1 h ago' },
  { age: DAY, en: '1 day ago', fr: 'il y a 1 j' },
  { age: 29 * DAY, en: '29 days ago' },
  { age: 30 * DAY, en: '1 Apr 2026', fr: '1 avr. 2026' },
]
test('how long ago, up to a month', () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 1, 12) })
  for (const { age, en, fr } of AGES) {
    setLanguage('en')
    expect(formatRelativeTime(Date.now() - age)).toBe(applyTypography(en))
    setLanguage('fr')
    if (fr) expect(formatRelativeTime(Date.now() - age)).toBe(applyTypography(fr))
  }
})

test('no date, and no readable date', () => {
  expect([formatRelativeTime(null), formatRelativeTime('soon')]).toEqual(['', '—'])
  expect([formatDateOrDash(0), formatDateOrDash(''), formatDateOrDash('soon')]).toEqual(['—', '—', '—'])
  expect(formatDateOrDash(new Date(2026, 1, 3, 9, 5), true)).toMatch(/^3 févr\. 2026.*09:05$/)
})
