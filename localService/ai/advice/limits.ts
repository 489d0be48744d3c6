/** "Is it over 3 m?", "how far, in feet?": what was measured against what was asked, and in its unit. */
import { formatNumber, type Language } from '../../../shared/language'
import { type Token, textOf } from '../language/tokens'
import { fillIn } from '../texts'
import { ADVICE } from './texts'

/**
 * Sets a measured value against the limit in a question and repeats figures in the unit it was
 * asked in. `sayWhetherSo` gives the "Yes" or "No" that goes before an answer. `inUnitAsked` makes
 * the bracket for values at hand, and `withUnitAsked` finds the metres in a finished sentence and
 * adds that bracket behind them.
 */
const MORE =
  /\b(?:plus (?:de|que|d|\w+ qu?e?)|over|more|at least|au moins|above|exceed\w*|depass\w*|(?:wid|high|tall|long|deep|bigg|larg|furth|farth)er|enough|assez)\b/
const LESS =
  /\b(?:moins|under|less|below|within|smaller|shorter|narrower|lower|closer|nearer|plus (?:petit|bas|court|pres|etroit)\w*)\b/
const ABOUT = 0.05

/** "Yes. " or "No. ", and nothing where the question has no such limit. */
export function sayWhetherSo(value: number, asked: readonly Token[], language: Language, measure = 'm') {
  const limit = asked.find(({ unit, by }) => unit === measure && by === undefined)?.value
  if (limit === undefined) return ''
  const [text, isSame] = [textOf(asked), Math.abs(value - limit) < ABOUT]
  // `LESS` goes first because "plus petit que" matches `MORE` too. Without a word of comparison
  // only about the same length is a yes: for 3 m, 3.04 passes and 3.4 does not. For square metres
  // a larger value is enough.
  const isSo = LESS.test(text)
    ? value < limit
    : isSame || ((measure === 'm2' || MORE.test(text)) && value > limit)
  return `${fillIn(isSo ? ADVICE.yes : ADVICE.no, language)} `
}

const FEET = /^(?:feet|foot|footage|ft|sqft|pieds?)$/
/**
 * `size` is how many metres or square metres one unit holds. Feet stand twice, and `of` tells
 * which row applies.
 */
const UNITS = [
  { said: FEET, of: 'm', size: 0.3048, decimals: 0, fr: 'pieds', en: 'ft' },
  { said: FEET, of: 'm²', size: 0.0929, decimals: 0, fr: 'pieds carrés', en: 'sq ft' },
  { said: /^(?:yards|yds?)$/, of: 'm', size: 0.9144, decimals: 0, fr: 'yards', en: 'yd' },
  { said: /^paces$/, of: 'm', size: 0.75, decimals: 0, fr: 'pas', en: 'paces' },
  { said: /^acres?$/, of: 'm²', size: 4046.9, decimals: 2, fr: 'acre', en: 'acres' },
  { said: /^(?:hectares?|ha)$/, of: 'm²', size: 10_000, decimals: 2, fr: 'hectare', en: 'hectares' },
  { said: /^ares?$/, of: 'm²', size: 100, decimals: 1, fr: 'ares', en: 'ares' },
] as const
const MEASURED = /(\d[\d.,\u202f]*)(?: × (\d[\d.,]*))? (m²|m)(?![³\p{L}]| \()/gu

/** " (28 ft)", where the question speaks of feet; nothing where metres will do. */
export function inUnitAsked(
  values: readonly number[],
  measure: string,
  asked: readonly Token[],
  language: Language,
) {
  // A question in square feet must not turn lengths into feet.
  const isSquare = /\b(?:square|sq|sqft|carres?)\b/.test(textOf(asked))
  const unit = UNITS.find(
    ({ said, of, size }) =>
      of === measure &&
      !(isSquare && of === 'm') &&
      asked.some((one) => said.test(one.text) || one.factor === size),
  )
  if (!unit) return ''
  const told = values.map((value) => {
    // Below 20 units a whole number would be too coarse: 3 m become 9.8 ft, while 8.5 m become 28
    // ft.
    const decimals = value / unit.size < 20 ? Math.max(1, unit.decimals) : unit.decimals
    return formatNumber(value / unit.size, decimals, language)
  })
  return ` (${told.join(' × ')} ${unit[language]})`
}

export const withUnitAsked = (answer: string, asked: readonly Token[], language: Language) =>
  answer.replace(MEASURED, (said: string, first: string, second: string | undefined, measure: string) => {
    // Narrow spaces and a comma before three digits separate thousands, any other comma is a
    // decimal one: "1,250" is read as 1250 and "2,5" as 2.5.
    const plain = [first, second ?? ''].filter(Boolean).map((one) => one.replace(/\u202f|,(?=\d{3})/g, ''))
    return (
      said +
      inUnitAsked(
        plain.map((one) => Number(one.replace(',', '.'))),
        measure,
        asked,
        language,
      )
    )
  })
