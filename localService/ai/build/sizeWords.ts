/** Sizes said without a number: "a small shed", "a tall hedge", "une allée étroite". */
import { mark, pick } from '../language/details'
import { Lexicon } from '../language/lexicon'
import type { Token } from '../language/tokens'
import type { Wish } from '../language/wishes'
import type { Species } from '../words/garden'
import { SHAPES } from '../words/houses'
import { BREADTHS, isResizing, SIZES, TALLNESSES } from '../words/verbs'

export const SIZE_WORDS = new Lexicon(SIZES)
export const TALL_WORDS = new Lexicon(SIZES, TALLNESSES)
export const WIDE_WORDS = new Lexicon(SIZES, BREADTHS)
const SHAPE_WORDS = new Lexicon(SHAPES)
const ALL_WORDS = new Lexicon(SIZES, TALLNESSES, BREADTHS)

/** In metres and square metres; the application knows the usual ones. */
export type BySize<T> = { large: T; small: T; usual?: undefined }
export const POOL_SIZES: BySize<[number, number]> = { large: [11, 5], small: [5, 3] }
export const TERRACE_AREAS: BySize<number> = { large: 40, small: 12 }

/** In metres, as the application grows them: up to three times as high, and down to a third. */
export const PLANT_HEIGHTS: Readonly<Record<Species, number>> = {
  ...{ feuillu: 7, chene: 9, olivier: 4.6, 'pin-parasol': 9.5, cypres: 8, palmier: 6.5, fruitier: 4.2 },
  ...{ bouleau: 8, arbuste: 1.2, lavande: 0.6, graminee: 0.9, fleuri: 0.9 },
}

const FACTORS = { large: 1.4, small: 0.7 }

/** Of a new thing, "bigger" is big. */
export function sizeOf(wish: Wish, words = SIZE_WORDS): keyof typeof SIZES | undefined {
  const isCompared = wish.doing.length > 0 && isResizing(wish.verb)
  return (
    pick({ tokens: wish.tokens.filter((_, i) => !isMeasure(wish.tokens, i)) }, words) ??
    (isCompared ? (wish.verb === 'larger' ? 'large' : 'small') : undefined)
  )
}

/** The last word of "50 cm de large", and of "as big" before what it is compared with. */
const isMeasure = (tokens: readonly Token[], at: number) =>
  tokens.slice(Math.max(0, at - 2), at).some(({ unit }) => unit === 'm') ||
  (/^(?:as|aussi)$/.test(tokens[at - 1]?.text ?? '') && tokens[at + 2]?.text !== 'possible')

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
  const sizes = ALL_WORDS.findAll(tokens).filter(({ to }) => !/^(?:side|cote)$/.test(tokens[to]?.text ?? '')) // "on the short side"
  const found = sizes.flatMap(({ from, to }) => tokens.slice(from, to))
  const isMeasured = tokens.some(({ unit }) => unit === 'm') // "2 m high"
  const isLost = !isMeasured && found.length > 0 && found.every(({ isUsed }) => !isUsed)
  mark(found)
  return isLost
}

/** "L-shaped is all the rage, but I'd rather have a rectangle". */
export function shapeIn({ tokens }: Wish): keyof typeof SHAPES | undefined {
  const plain = SHAPE_WORDS.findAll(tokens).find(({ id }) => id === 'rectangle')
  return pick({ tokens: tokens.slice(plain?.from ?? 0) }, SHAPE_WORDS)
}
