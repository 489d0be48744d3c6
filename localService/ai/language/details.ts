/** Reads the details of one wish: a material, a colour, a size. */
import type { Lexicon } from './lexicon'
import type { Token } from './tokens'
import type { Wish } from './wishes'

export const pick = <Id extends string>(
  { tokens }: Pick<Wish, 'tokens'>,
  words: Lexicon<Id>,
): Id | undefined => words.find(tokens)?.id

/** Square metres. */
export const areaIn = ({ tokens }: Pick<Wish, 'tokens'>): number | undefined =>
  tokens.find(({ unit }) => unit === 'm2')?.value

/** The two sides of "8 x 4 m". */
export function productIn({ tokens }: Pick<Wish, 'tokens'>): [number, number] | undefined {
  const product = tokens.find(({ by }) => by !== undefined)
  return product && [product.value!, product.by!]
}

/** The same, and of "8 m de long et 4 m de large". */
export function sizeIn(wish: Pick<Wish, 'tokens'>): [number, number] | undefined {
  const [length, width] = [saidLengthIn(wish, 'length'), saidLengthIn(wish, 'width')]
  return productIn(wish) ?? (length && width ? [length, width] : undefined)
}

const MEASURED = {
  height: ['haut', 'haute', 'hauteur', 'high', 'tall', 'height'],
  width: ['large', 'largeur', 'wide', 'width'],
  length: ['long', 'longue', 'longueur', 'profondeur', 'length', 'deep', 'depth'],
}

type Measured = keyof typeof MEASURED

/** "2 m", unless the words beside it say that it measures something else. */
export const lengthIn = (wish: Pick<Wish, 'tokens'>, measured: Measured) =>
  saidLengthIn(wish, measured) ?? saidLengthIn(wish, null)

/** Only where the words beside it say so. */
export const saidLengthIn = ({ tokens }: Pick<Wish, 'tokens'>, measured: Measured | null) =>
  tokens.find(
    (token, i) => token.unit === 'm' && token.by === undefined && measuredAt(tokens, i) === measured,
  )?.value

/** "2 m de haut", "hauteur 2 m", "2 m high". */
function measuredAt(tokens: readonly Token[], at: number): Measured | null {
  const beside = [1, 2, -1, -2].map((step) => tokens[at + step]?.text ?? '')
  for (const word of beside) {
    for (const [measured, words] of Object.entries(MEASURED)) {
      if (words.includes(word)) return measured as Measured // a key of the table
    }
  }
  return null
}

/** What the application would refuse is left to its default. */
export const within = (value: number | undefined, min: number, max: number) =>
  value !== undefined && value >= min && value <= max ? value : undefined

export const sidesWithin = (size: [number, number] | undefined, min: number, max: number) =>
  size?.every((side) => side >= min && side <= max) ? size : undefined
