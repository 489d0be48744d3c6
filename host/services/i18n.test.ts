import { afterEach, expect, test, vi } from 'vitest'
import {
  applyLangSetting,
  catalogs,
  defineMessages,
  duplicateNamespaces,
  formatDate,
  langFromLocale,
  onLangChange,
  resolveLang,
  setLang,
} from './i18n'

const t = defineMessages(
  'test',
  {
    files: { one: '{count} autre fichier', other: '{count} autres fichiers' },
    size: '{size} Mo, {name}',
    onlyFrench: 'Seulement ici',
  },
  // @ts-expect-error: every text has its English
  { files: { one: '{count} other file', other: '{count} other files' }, size: '{size} MB, {name}' },
)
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

test('every dictionary of the host has a name of its own, and says all it says in English too', async () => {
  await import('../ipc')
  await import('../main/menu')
  expect(duplicateNamespaces).toEqual([])
  for (const { ns, fr, en } of catalogs.values()) {
    if (ns !== 'test') expect(Object.keys(en), ns).toEqual(Object.keys(fr))
  }
})

test('dates', () => {
  expect(formatDate('2024-03-05T12:00:00Z')).toBe('5 mars 2024')
  expect(formatDate('never')).toBe('')
})
