/** How French and English write numbers, dates and plurals. Host and page each keep their current language. */

import { entryOf } from './remember'

export type Language = 'fr' | 'en'

const localeTag = (language: Language) => (language === 'fr' ? 'fr-FR' : 'en-GB')

// Intl's objects are slow to make and quick to use.
const numberFormats = new Map<string, Intl.NumberFormat>()
const pluralRules = new Map<Language, Intl.PluralRules>()

/** A number as second argument is the largest number of decimals. */
export function formatNumber(
  value: number,
  digitsOrOptions: number | Intl.NumberFormatOptions,
  language: Language,
): string {
  const options =
    typeof digitsOrOptions === 'number' ? { maximumFractionDigits: digitsOrOptions } : digitsOrOptions
  const key = `${language}|${JSON.stringify(options)}`
  const noMinusZero = { signDisplay: 'negative' } as const
  const make = () => new Intl.NumberFormat(localeTag(language), { ...noMinusZero, ...options })
  return entryOf(numberFormats, key, make).format(value)
}

/** Empty for an invalid date. Written in the local time zone. */
export function formatDate(
  value: Date | string | number,
  options: Intl.DateTimeFormatOptions,
  language: Language,
): string {
  const date = new Date(value)
  return Number.isNaN(date.getTime()) ? '' : date.toLocaleString(localeTag(language), options)
}

/** French counts everything below two as one; English only one itself. */
export function pluralCategory(count: number, language: Language): 'one' | 'other' {
  const rules = entryOf(pluralRules, language, () => new Intl.PluralRules(localeTag(language)))
  return rules.select(count) === 'one' ? 'one' : 'other'
}
