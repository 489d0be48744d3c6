/**
 * The notation of all word tables: for each meaning its French and English phrases, parted by commas, as people write
 * them. Plurals, accents, inner articles and slips of the finger are the code's business. The first phrase of a row is
 * the name that answers use.
 */
import type { Language } from '../../../../shared/language'

export interface Words {
  fr: string
  en: string
}

export type Table<Id extends string = string> = Readonly<Record<Id, Words>>

/** A table with one meaning. */
export const single = (words: Words): Table<'said'> => ({ said: words })

export const nameIn = (words: Words, language: Language) => words[language].split(', ')[0]!

/** The same rows without phrases that the other table has too. */
export const withoutWordsOf = <Id extends string>(other: Table, table: Table<Id>): Table<Id> => {
  const left = (words: Words, language: Language) => {
    const taken = Object.values(other).flatMap((row) => row[language].split(', '))
    return words[language]
      .split(', ')
      .filter((phrase) => !taken.includes(phrase))
      .join(', ')
  }
  const rows = Object.entries<Words>(table).map(([id, words]) => [
    id,
    { fr: left(words, 'fr'), en: left(words, 'en') },
  ])
  return Object.fromEntries(rows) as Table<Id> // of the same rows
}

/** One form for singular and plural, and for most masculine and feminine words. */
export function stemOf(word: string, language: Language): string {
  if (word.length < 4) return word
  if (language === 'en') return word.replace(/ies$/, 'y').replace(/(?<=ch|sh|ss|x)es$|(?<!s)s$/, '')
  const singular = word.replace(/[sx]$/, '')
  if (singular === 'entree') return singular // no "entre"
  return singular.length > 4 ? singular.replace(/e$/, '') : singular
}
