import { expect, test } from 'vitest'
import { APP_VERSION } from '../../bridge/appVersion'
import { CHANGELOG_EN } from './changelogEn'
import { CHANGELOG_FR } from './changelogFr'
import { compareVersionStrings } from './compare'

test('versions compare part by part as numbers', () => {
  expect(compareVersionStrings('0.10.0', '0.9.3')).toBeGreaterThan(0)
  expect(compareVersionStrings('0.9', '0.9.0')).toBe(0)
  expect(compareVersionStrings('0.9.3-beta', '0.9.0')).toBe(0)
  expect(compareVersionStrings('1', '1.0.1')).toBeLessThan(0)
})

test('this version has release notes, and both languages tell the same', () => {
  const counts = (table: typeof CHANGELOG_FR) =>
    Object.entries(table).map(([version, entries]) => [version, new Set(entries).size])
  expect(CHANGELOG_FR).toHaveProperty([APP_VERSION])
  expect(counts(CHANGELOG_EN)).toEqual(counts(CHANGELOG_FR))
})
