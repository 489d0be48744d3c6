/** Numbers, dates and plural forms as the interface's language writes them. */
import { currentLanguage, type Language, localeTag } from './language'

export const DATE_PRESETS = {
  date: { day: 'numeric', month: 'short', year: 'numeric' },
  short: { day: '2-digit', month: '2-digit', year: 'numeric' },
  long: { day: 'numeric', month: 'long', year: 'numeric' },
  datetime: { day: 'numeric', month: 'short', year: 'numeric', hour: '2-digit', minute: '2-digit' },
  time: { hour: '2-digit', minute: '2-digit' },
  month: { month: 'long', year: 'numeric' },
} satisfies Record<string, Intl.DateTimeFormatOptions>

export type DatePreset = keyof typeof DATE_PRESETS

const numberFormats = new Map<string, Intl.NumberFormat>()
const pluralRules = new Map<Language, Intl.PluralRules>()

/** A number as second argument is the largest number of decimals. */
export function formatUiNumber(
  value: number,
  digitsOrOptions: number | Intl.NumberFormatOptions = 2,
  language = currentLanguage(),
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
export function formatUiDate(
  value: Date | string | number,
  presetOrOptions: DatePreset | Intl.DateTimeFormatOptions = 'date',
  language = currentLanguage(),
): string {
  const date = value instanceof Date ? value : new Date(value)
  if (Number.isNaN(date.getTime())) return ''
  if (typeof presetOrOptions !== 'string') return date.toLocaleString(localeTag(language), presetOrOptions)
  const preset = Object.hasOwn(DATE_PRESETS, presetOrOptions) ? DATE_PRESETS[presetOrOptions] : undefined
  return date.toLocaleString(localeTag(language), preset)
}

export function pluralCategory(language: Language, count: number): 'one' | 'other' {
  let rules = pluralRules.get(language)
  if (!rules) {
    rules = new Intl.PluralRules(localeTag(language))
    pluralRules.set(language, rules)
  }
  return rules.select(count) === 'one' ? 'one' : 'other'
}
