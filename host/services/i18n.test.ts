import { afterEach, expect, test, vi } from 'vitest'
import {
  applyLangSetting,
  formatDate,
  langFromLocale,
  namespaces,
  onLangChange,
  registerTexts,
  resolveLang,
  setLang,
} from './i18n'

const t = registerTexts('test', {
  files: [
    { one: '{count} autre fichier', other: '{count} autres fichiers' },
    { one: '{count} other file', other: '{count} other files' },
  ],
  size: ['{size} Mo, {name}', '{size} MB, {name}'],
  // @ts-expect-error: every text has its English
  onlyFrench: ['Seulement ici'],
})
afterEach(() => setLang('fr'))

test('the language of the system', () => {
  expect(['fr-CA', 'FR', 'fr_BE.UTF-8', 'fr@euro', ' fr '].map(langFromLocale)).toEqual(Array(5).fill('fr'))
  expect(['fra', 'frisian', 'de-DE', ''].map(langFromLocale)).toEqual(Array(4).fill('en'))
  expect(resolveLang('auto')).toBe('fr') // no shell yet
  expect(resolveLang('en', 'fr-FR')).toBe('en')
})

test('texts are looked up when they are shown, with their numbers and plurals', () => {
  expect([0, 1, 1.5, 2].map((count) => t('files', { count }))).toEqual([
    '0 autre fichier',
    '1 autre fichier',
    '1,5 autre fichier',
    '2 autres fichiers',
  ])
  expect(t('size', { size: 1234.567, name: null })).toBe('1\u202f234,57 Mo, ')
  setLang('en')
  expect([0, 1, 1.5].map((count) => t('files', { count }))).toEqual([
    '0 other files',
    '1 other file',
    '1.5 other files',
  ])
  expect(t('size', { size: 1234.567 })).toBe('1,234.57 MB, {name}')
  expect(t('onlyFrench')).toBe('Seulement ici')
  expect([t.dyn('files', { count: 1 }), t.dyn('toString'), t.dyn('x', {}, 'y')]).toEqual([
    '1 other file',
    'toString',
    'y',
  ])
})

test('a change is told once, also to a listener that leaves meanwhile', () => {
  const heard = vi.fn()
  const stop = onLangChange((language) => {
    heard(language)
    stop()
  })
  applyLangSetting('auto')
  applyLangSetting('en')
  applyLangSetting('fr')
  expect(heard.mock.calls).toEqual([['en']])
})

test('every dictionary of the host has a name of its own', async () => {
  await import('../ipc')
  await import('../main/menu')
  expect(namespaces).toEqual([...new Set(namespaces)])
})

test('dates', () => {
  expect(formatDate('2024-03-05T12:00:00Z')).toBe('5 mars 2024')
  expect(formatDate('never')).toBe('')
})
