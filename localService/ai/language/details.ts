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
export function sizeIn({ tokens }: Pick<Wish, 'tokens'>): [number, number] | undefined {
  const size = tokens.find(({ by }) => by !== undefined)
  return size && [size.value!, size.by!]
}

const MEASURED = {
  height: ['haut', 'haute', 'hauteur', 'high', 'tall', 'height'],
  width: ['large', 'largeur', 'wide', 'width'],
  length: ['long', 'longue', 'longueur', 'length'],
}

/** "2 m", unless the words beside it say that it measures something else. */
export function lengthIn(
  { tokens }: Pick<Wish, 'tokens'>,
  measured: keyof typeof MEASURED,
): number | undefined {
  const lengths = tokens.flatMap((token, i) =>
    token.unit === 'm' && token.by === undefined
      ? [{ value: token.value!, said: measuredAt(tokens, i) }]
      : [],
  )
  return (lengths.find(({ said }) => said === measured) ?? lengths.find(({ said }) => said === null))?.value
}

/** "2 m de haut", "hauteur 2 m", "2 m high". */
function measuredAt(tokens: readonly Token[], at: number): keyof typeof MEASURED | null {
  const beside = [1, 2, -1, -2].map((step) => tokens[at + step]?.text ?? '')
  for (const word of beside) {
    for (const [measured, words] of Object.entries(MEASURED)) {
      if (words.includes(word)) return measured as keyof typeof MEASURED // a key of the table
    }
  }
  return null
}
