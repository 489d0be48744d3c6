/** "Two houses, one with 3 bedrooms and one of 50 m²": each has what is said of both, and what is said of it alone. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, isPlainNumber } from '../../language/nouns'
import { type Token, written } from '../../language/tokens'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

const HOUSE_WORDS = new Lexicon(HOUSES)
const OTHER = /^(?:other|second|autre|seconde|deuxieme)$/
const INTRODUCING = /^(?:for|with|of|at|in|is|should|on|pour|avec|de|d|en|a|au|sur|doit|sera)$/
const BEFORE = /^(?:[,;:.(]|and|et|the|l|la)$/

export function withEachHouse(tokens: readonly Token[]): readonly Token[] {
  const house = HOUSE_WORDS.findAll(tokens).find(({ from }) => countAt(tokens, from) >= 0)
  if (!house) return tokens
  const counted = countAt(tokens, house.from)
  const ones = tokens.flatMap((_, i) => (i >= house.to && isOneOfThem(tokens, i) ? [i] : []))
  if (ones.length !== tokens[counted]!.value) return tokens
  const ofAll = tokens.slice(counted + 1, startOf(tokens, ones[0]!))
  const each = ones
    .map((one, k) => tokens.slice(one + 1, ones[k + 1] && startOf(tokens, ones[k + 1]!)))
    .map((own, k, all) => withRoomsNamed(own, all[k - 1] ?? []))
  if (!each.some(describesHouse)) return withoutPurposes(tokens, ones)
  mark([tokens[counted]!])
  for (const own of each) endSource(own) // "2 bedrooms and one for us" is no third bedroom
  return [...tokens.slice(0, counted), ...each.flatMap((own) => [...ofAll, ...own])]
}

/** "One with 2 bedrooms and one with 4". */
function withRoomsNamed(own: readonly Token[], before: readonly Token[]): readonly Token[] {
  const last = own.at(-1)
  const rooms = findNouns(before).find(({ id }) => id === 'bedroom')
  return last && rooms && isPlainNumber(last) ? [...own, ...before.slice(rooms.from, rooms.to)] : own
}

/** Nothing that is said of the next house counts for this one. */
function endSource(own: readonly Token[]) {
  const end = own.at(-1)?.end
  for (const token of own) Object.assign(token, { source: token.source.slice(0, end) })
}

/** The 2 of "2 wee houses". */
const countAt = (tokens: readonly Token[], house: number) =>
  tokens.findIndex((token, i) => i < house && i >= house - 3 && isPlainNumber(token) && token.value! > 1)

function isOneOfThem(tokens: readonly Token[], at: number): boolean {
  const [before, token, next] = [tokens[at - 1], tokens[at]!, tokens[at + 1]]
  const isOne = (token.value === 1 && !/^\d/.test(written([token]))) || OTHER.test(token.text)
  return (
    isOne &&
    BEFORE.test(before?.text ?? '') &&
    next !== undefined &&
    (INTRODUCING.test(next.text) || next.value !== undefined)
  )
}

/** Of "the other". */
const startOf = (tokens: readonly Token[], one: number) =>
  /^(?:the|l|la)$/.test(tokens[one - 1]!.text) ? one - 1 : one

const describesHouse = (tokens: readonly Token[]) =>
  tokens.some(({ unit }) => unit === 'm2') || findNouns(tokens).some(({ id }) => isIn(HOUSE_PARTS, id))

/** "…, one for us and the other for the tenants". */
function withoutPurposes(tokens: readonly Token[], ones: readonly number[]): readonly Token[] {
  const [first, last] = [ones[0]!, ones.at(-1)!]
  if (!/^(?:for|pour|to|a)$/.test(tokens[last + 1]!.text)) return tokens
  const end = tokens.findIndex(({ text }, i) => i > last && /^[,;:.]$/.test(text))
  const told = tokens.slice(startOf(tokens, first), end < 0 ? undefined : end)
  mark(told)
  return tokens.filter((token) => !told.includes(token))
}
