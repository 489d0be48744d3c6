import { expect, test } from 'vitest'
import { setLanguage } from '../i18n/language'
import { aspectLabel, aspectPhrase } from './phrases'

test.each([
  { aspect: 'Ouest', fr: 'vers l’ouest', en: 'towards the west' },
  { aspect: 'Nord-ouest', fr: 'vers le nord-ouest', en: 'towards the north-west' },
])('ground that falls $fr', ({ aspect, fr, en }) => {
  setLanguage('fr')
  expect(aspectPhrase(aspect)).toBe(fr)
  setLanguage('en')
  expect(aspectPhrase(aspect)).toBe(en)
  expect(aspectLabel('ailleurs')).toBe('ailleurs')
})
