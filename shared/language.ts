/** How French and English write numbers, dates and plurals. Host and page each keep their current language. */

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
  let format = numberFormats.get(key)
  if (!format) {
    format = new Intl.NumberFormat(localeTag(language), { signDisplay: 'negative', ...options }) // no "-0"
    numberFormats.set(key, format)
  }
  return format.format(value)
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
  let rules = pluralRules.get(language)
  if (!rules) {
    rules = new Intl.PluralRules(localeTag(language))
    pluralRules.set(language, rules)
  }
  return rules.select(count) === 'one' ? 'one' : 'other'
}
