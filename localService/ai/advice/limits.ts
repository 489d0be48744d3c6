/** "Is it over 3 m?", "how far, in feet?": lengths and areas measured against the question, and in its unit. */
import { formatNumber, type Language } from '../../../shared/language'
import { type Token, textOf } from '../language/tokens'
import { fillIn } from '../texts'
import { ADVICE } from './texts'

const MORE =
  /\b(?:plus (?:de|que|d|\w+ qu?e?)|over|more|at least|au moins|above|exceed\w*|depass\w*|(?:wid|high|tall|long|deep|bigg|larg|furth|farth)er|enough|assez|through|fits?|pass\w*|rentr\w*)\b/
const LESS =
  /\b(?:moins|under|less|below|within|smaller|shorter|narrower|lower|closer|nearer|plus (?:petit|bas|court|pres|etroit)\w*)\b/
const ABOUT = 0.05

/** "Yes. " or "No. ", and nothing where the question has no such limit. */
export function sayWhetherSo(
  value: number,
  asked: readonly Token[],
  language: Language,
  measure: 'm' | 'm2' = 'm',
): string {
  const limit = asked.find(({ unit, by }) => unit === measure && by === undefined)?.value
  if (limit === undefined) return ''
  const text = textOf(asked)
  const isSo = LESS.test(text) ? value < limit : value >= limit - ABOUT
  const isMeant = LESS.test(text) || MORE.test(text) || Math.abs(value - limit) < ABOUT
  return `${fillIn(isSo && isMeant ? ADVICE.yes : ADVICE.no, language)} `
}

const LENGTHS = [
  { said: /^(?:feet|foot|ft|pieds?)$/, metres: 0.3048, unit: { fr: 'pieds', en: 'ft' } },
  { said: /^paces$/, metres: 0.75, unit: { fr: 'pas', en: 'paces' } },
  { said: /^(?:yards|yds?)$/, metres: 0.9144, unit: { fr: 'yards', en: 'yd' } },
] as const
const METRES = /(\d[\d.,]*)((?: × \d[\d.,]*)?) m(?![²³\p{L}])/gu

/** "28 ft (8.55 m)", where the question speaks of feet. */
export function inLengthAsked(answer: string, asked: readonly Token[], language: Language): string {
  const unit = LENGTHS.find(({ said, metres }) =>
    asked.some(({ text, factor, unit }) => said.test(text) || (unit === 'm' && factor === metres)),
  )
  if (!unit || /\b(?:square|sq|carres?)\b/.test(textOf(asked))) return answer
  const converted = (length: string) => {
    const value = Number(language === 'fr' ? length.replace(',', '.') : length.replace(',', '')) / unit.metres
    return formatNumber(value, value < 20 ? 1 : 0, language)
  }
  return answer.replace(METRES, (said, first: string, second: string) => {
    const sides = [first, second.replace(' × ', '')].filter(Boolean).map(converted)
    return `${sides.join(' × ')} ${unit.unit[language]} (${said})`
  })
}
