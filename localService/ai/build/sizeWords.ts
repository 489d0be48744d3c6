/** Sizes said without a number: "a small shed", "a tall hedge", "une allée étroite". */
import { mark, pick } from '../language/details'
import { Lexicon } from '../language/lexicon'
import type { Wish } from '../language/wishes'
import { BREADTHS, SIZES, TALLNESSES } from '../words/verbs'

export const SIZE_WORDS = new Lexicon(SIZES)
export const TALL_WORDS = new Lexicon(SIZES, TALLNESSES)
export const WIDE_WORDS = new Lexicon(SIZES, BREADTHS)
const ALL_WORDS = new Lexicon(SIZES, TALLNESSES, BREADTHS)

const FACTORS = { large: 1.4, small: 0.7 }

/** Of a new thing, "bigger" is big. */
export const sizeOf = (wish: Wish, words = SIZE_WORDS) =>
  pick(wish, words) ?? (wish.verb === 'larger' ? 'large' : wish.verb === 'smaller' ? 'small' : undefined)

/** In metres, where the usual size is known. */
export function sizedAs(wish: Wish, usual: number, words = SIZE_WORDS): number | undefined {
  const size = sizeOf(wish, words)
  return size && Math.round(usual * FACTORS[size] * 10) / 10
}

/** "Two identical houses": several of one wish always are. */
export function markAlike({ tokens, count }: Wish) {
  if (count && count > 1) mark(tokens.filter(({ text }) => ALIKE.test(text)))
}

const ALIKE = /^(?:identi(?:que|cal)|pareil(?:le)?|same|meme)s?$/

/** Whether a size was said of which nothing came: the thing has its usual one. */
export function hasLostSize({ tokens }: Wish): boolean {
  const found = ALL_WORDS.findAll(tokens).flatMap(({ from, to }) => tokens.slice(from, to))
  const isMeasured = tokens.some(({ unit, isUsed }) => unit && isUsed) // "2 m high"
  const isLost = !isMeasured && found.length > 0 && found.every(({ isUsed }) => !isUsed)
  mark(found)
  return isLost
}
