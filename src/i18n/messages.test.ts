import { afterEach, expect, test, vi } from 'vitest'
import { formatUiDate, formatUiNumber } from './format'
import { onLanguageChange, reloadLanguage, setLanguage } from './language'
import { registerTexts } from './messages'
import { websiteUrl } from './website'

const t = registerTexts('test.messages', {
  days: [
    { one: 'il y a {count} jour', other: 'il y a {count} jours' },
    { one: '{count} day ago', other: '{count} days ago' },
  ],
  // @ts-expect-error: every text has its English
  frenchOnly: ['Seulement en français', null],
  hello: ['Bonjour {name}', 'Hello {name}'],
})

afterEach(() => {
  setLanguage('fr')
  vi.unstubAllGlobals()
})

const TEXTS = [
  { language: 'en', key: 'days', params: { count: 0 }, text: '0 days ago' },
  { language: 'en', key: 'days', params: { count: '1' }, text: '1 day ago' },
  { language: 'en', key: 'days', params: { count: 1234.5 }, text: '1,234.5 days ago' },
  { language: 'fr', key: 'days', params: { count: 1.5 }, text: 'il y a 1,5 jour' },
  { language: 'fr', key: 'days', params: { count: 'many' }, text: 'il y a many jour' },
  { language: 'en', key: 'frenchOnly', params: {}, text: 'Seulement en français' },
  { language: 'en', key: 'hello', params: undefined, text: 'Hello {name}' },
  { language: 'en', key: 'hello', params: { other: 1 }, text: 'Hello {name}' },
  { language: 'en', key: 'hello', params: { name: null }, text: 'Hello ' },
  { language: 'en', key: 'hello', params: { name: '{name}' }, text: 'Hello {name}' },
] as const
for (const { language, key, params, text } of TEXTS) {
  test(`${language} ${key} with ${JSON.stringify(params)}`, () => {
    setLanguage(language)
    expect(t(key, params)).toBe(text)
  })
}

test('keys built at run time: only own keys of the dictionary count', () => {
  expect(t.dyn('hello', { name: 'Ana' })).toBe('Bonjour Ana')
  expect(t.dyn('constructor')).toBe('constructor')
  expect(t.dyn('missing', { name: 'Ana' }, 'as {name} is')).toBe('as {name} is')
})

test('a language change tells each listener once, also when one leaves meanwhile', () => {
  const calls: string[] = []
  const stopFirst = onLanguageChange(() => {
    calls.push('first')
    stopSecond()
  })
  const stopSecond = onLanguageChange(() => calls.push('second'))
  setLanguage('fr')
  setLanguage('de' as 'en')
  setLanguage('en')
  setLanguage('fr')
  stopFirst()
  expect(calls).toEqual(['first', 'second', 'first'])
})

test('the bridge gives the language; a broken one changes nothing', () => {
  vi.stubGlobal('tavelin', { i18n: { lang: () => 'en' } })
  expect(reloadLanguage()).toBe('en')
  vi.stubGlobal('tavelin', {
    i18n: {
      lang: () => {
        throw new Error('gone')
      },
    },
  })
  expect(reloadLanguage()).toBe('en')
})

test('numbers, dates and addresses follow the language', () => {
  expect(formatUiNumber(1234.567, 2, 'fr')).toBe('1\u202f234,57')
  expect(formatUiNumber(-0.001, 2, 'fr')).toBe('0')
  expect(formatUiDate('not a date')).toBe('')
  expect(formatUiDate(new Date(2026, 2, 5), 'short', 'fr')).toBe('05/03/2026')
  expect(websiteUrl('/legal/confidentialite/#statistiques-logiciel', 'en')).toMatch(
    /\/en\/legal\/privacy\/#software-statistics$/,
  )
  expect(websiteUrl('#top', 'fr')).toMatch(/[^/]\/#top$/)
  expect(websiteUrl('/unlisted/', 'en')).toMatch(/[^/]\/unlisted\/$/)
})
