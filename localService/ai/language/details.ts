/**
 * Reads the details of one wish: a material, a colour, a size.
 *
 * Whoever makes something of a word marks it, and what nobody made anything of is named in the end: a wish may be
 * refused, but it never vanishes.
 */
import { MEASURES, STATING } from '../words/verbs'
import { Lexicon } from './lexicon'
import type { Token } from './tokens'
import type { Wish } from './wishes'

type Tokens = Pick<Wish, 'tokens'> & Partial<Pick<Wish, 'word'>>

/** An answer tells what became of these words. */
export function mark(tokens: readonly Token[]) {
  for (const token of tokens) token.isUsed = true
}

/** All that was said of this wish is answered, be it by a refusal. */
export const markAll = ({ tokens, where }: Pick<Wish, 'tokens' | 'where'>) =>
  mark([...tokens, ...where.flatMap((phrase) => phrase.tokens)])

export function pick<Id extends string>({ tokens }: Tokens, words: Lexicon<Id>): Id | undefined {
  const [first, ...others] = words.findAll(tokens)
  const alike = others.filter(({ id }) => id === first!.id) // "red tiles" say the same twice
  for (const { from, to } of first ? [first, ...alike] : []) mark(tokens.slice(from, to))
  return first?.id
}

/** Without the noun itself: "the oak" is not made of oak. */
export const describing = ({ tokens, word }: Pick<Wish, 'tokens' | 'word'>): Tokens => ({
  tokens: tokens.filter((token) => !word.includes(token)),
})

/** Square metres. */
export const areaIn = ({ tokens }: Tokens): Token | undefined => tokens.find(({ unit }) => unit === 'm2')

export interface Sides {
  sides: [number, number]
  said: Token[]
}

/** The two sides of "8 x 4 m". */
export function productIn({ tokens }: Tokens): Sides | undefined {
  const products = tokens.filter(({ by }) => by !== undefined)
  const isNow = (token: Token) => {
    const before = tokens[tokens.indexOf(token) - 1]?.text ?? ''
    return STATING.has(before) || /^(?:s|fait|mesure|measures)$/.test(before)
  }
  const product = products.find((one) => !isNow(one)) ?? products[0] // "it is 8 x 4, could it be 6 x 3"
  return product && { sides: [product.value!, product.by!], said: [product] }
}

/** The same, and of "8 m de long et 4 m de large". */
export function sizeIn(wish: Tokens): Sides | undefined {
  const length = saidLengthIn(wish, 'length')
  const width = saidLengthIn(wish, 'width') ?? otherDepthIn(wish, length)
  return (
    productIn(wish) ??
    (length && width
      ? {
          sides: isDepth(wish, length) ? [width.value!, length.value!] : [length.value!, width.value!],
          said: [length, width],
        }
      : undefined)
  )
}

/** "6 m long and 3.5 m deep". */
const otherDepthIn = (wish: Tokens, length: Token | undefined) =>
  length &&
  !isDepth(wish, length) &&
  wish.tokens.find((token) => token !== length && token.unit === 'm' && !token.by && isDepth(wish, token))

/** "5 m wide and 3 m deep": the width is the longer side. */
const isDepth = ({ tokens }: Tokens, length: Token) =>
  tokens.slice(tokens.indexOf(length), tokens.indexOf(length) + 3).some(({ text }) => DEPTH.test(text))

type Measured = keyof typeof MEASURES

const MEASURE_WORDS = new Lexicon(MEASURES)

/** "2 m", unless the words beside it say that it measures something else. */
export const lengthIn = (wish: Tokens, measured: Measured) =>
  saidLengthIn(wish, measured) ?? saidLengthIn(wish, null)

/** Only where the words beside it say so. */
export const saidLengthIn = (wish: Tokens, measured: Measured | null): Token | undefined =>
  wish.tokens.find(
    (token, i) =>
      token.unit === 'm' &&
      token.by === undefined &&
      !isOfNoun(wish, token) &&
      measuredAt(wish.tokens, i) === measured,
  )

/** "2 m of hedge". */
export function isOfNoun({ tokens, word }: Tokens, token: Token): boolean {
  const at = tokens.indexOf(token)
  return (
    token.unit === 'm' && LINKS.has(tokens[at + 1]?.text ?? '') && word?.includes(tokens[at + 2]!) === true
  )
}

/** How deep a pool is, the application decides. */
export const isAboutDepth = ({ doing, tokens }: Wish) => [...doing, ...tokens].some(isDepthWord)

export const isDepthWord = ({ text }: Token) => DEPTH.test(text)

const DEPTH = /^(?:profond|deep|depth|shallow)/

/** "2 m de haut", "2 m high"; "hauteur 2 m" where nothing of the kind comes after. */
function measuredAt(tokens: readonly Token[], at: number): Measured | null {
  const after = LINKS.has(tokens[at + 1]?.text ?? '') ? at + 2 : at + 1
  const before = LINKS.has(tokens[at - 1]?.text ?? '') ? at - 2 : at - 1
  const isNoun = MEASURE_NOUN.test(tokens[after]?.text ?? '')
  const isOfBefore = before === at - 2 && MEASURE_NOUN.test(tokens[before]?.text ?? '') // "une longueur de 3 m"
  const places = isOfBefore || (isNoun && after === at + 1) ? [before, after] : [after, before]
  if (tokens[before]?.text === 'les') return 'spacing' // "tous les 2 m"
  for (const place of places) {
    const match = place >= 0 ? MEASURE_WORDS.matchAt(tokens, place) : null
    if (match) return match.id
  }
  return null
}

const LINKS = new Set(['de', 'd', 'en', 'of', 'in'])
const MEASURE_NOUN = /(?:eur|th|height)$/

/** The nearest number that can be built; where that is another one, the answer names the limit. */
export function within(said: Token | undefined, min: number, max: number, value = said?.value) {
  return said && value !== undefined ? limited([value], [said], min, max)[0] : undefined
}

export const sidesWithin = (size: Sides | undefined, min: number, max: number) =>
  size && (limited(size.sides, size.said, min, max) as [number, number]) // as many as before

function limited(asked: readonly number[], said: readonly Token[], min: number, max: number): number[] {
  const built = asked.map((value) => Math.min(Math.max(value, min), max))
  mark(said)
  if (built.some((value, i) => value !== asked[i]))
    said[0]!.limit = { built, isMost: asked.some((value) => value > max) }
  return built
}

/** "3 oliviers"; null where no number is said. */
export function countWithin({ counted }: Pick<Wish, 'counted'>, most: number): number | null {
  return counted ? Math.round(within(counted, 1, most)!) : null
}
