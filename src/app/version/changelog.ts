import { currentLanguage } from '../../i18n/language'
import { CHANGELOG_EN } from './changelogEn'
import { CHANGELOG_FR } from './changelogFr'

/** Release notes by version. The French table says which versions have any. */
export type Changelog = Readonly<Record<string, readonly string[]>>

const entriesOf = (table: Changelog, version: string) =>
  (Object.hasOwn(table, version) ? table[version] : undefined) ?? []

export function changelogFor(version: string): readonly string[] {
  const english = currentLanguage() === 'en' ? entriesOf(CHANGELOG_EN, version) : []
  return english.length > 0 ? english : entriesOf(CHANGELOG_FR, version)
}
