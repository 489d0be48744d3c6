/** Limits that only tell how exact a wish is: what is built comes as near to them as it can. */
import { BOUNDS, MODEST } from '../words/verbs'
import { Lexicon } from './lexicon'
import { type Token, textOf } from './tokens'

const boundsBefore = new Lexicon({ before: BOUNDS.before })
const boundsAfter = new Lexicon({ after: BOUNDS.after })
const modestWords = new Lexicon(MODEST)

const MEANT = { small: 'petit', plain: 'simple' } as const

const LEAST = /^(?:au .*m(?:oins|inimum)|pas .*moins de|.*minimum.*|min|at .*least|no less than|or more)$/

/** "No bigger than 100 m²" is 100 m², "not too big" is small, and "la plus grande possible" is large. */
export function settleBounds(tokens: readonly Token[]): Token[] {
  const isNumber = (at: number) => (tokens[at]?.value ?? 0) > 1 || tokens[at]?.unit !== undefined // no article
  const before = boundsBefore.findAll(tokens).filter(({ to }) => tokens[to]?.value !== undefined)
  const after = boundsAfter
    .findAll(tokens)
    .filter(({ from }) => [1, 2, 3].some((back) => isNumber(from - back)))
  const modest = modestWords.findAll(tokens)
  for (const { from, to } of [...before, ...after]) {
    const number = [tokens[to], ...tokens.slice(0, from).toReversed()].find((token) => token?.unit)
    if (number && LEAST.test(textOf(tokens.slice(from, to)))) number.isLeast = true
  }
  const isUtmost = tokens.some(({ text }) => text === 'possible')
  return tokens.flatMap((token, i) => {
    const small = modest.find(({ from, to }) => from <= i && i < to)
    if (small)
      return i === small.from
        ? [
            {
              ...token,
              text: MEANT[small.id],
              isModest: small.id === 'small',
              end: tokens[small.to - 1]!.end,
            },
          ]
        : []
    const isSuperlative =
      isUtmost &&
      token.text === 'plus' &&
      tokens[i + 1]?.text !== 'loin' &&
      /^l[ae]$/.test(tokens[i - 1]?.text ?? '')
    const isBound = [...before, ...after].some(({ from, to }) => from <= i && i < to)
    return isBound || isSuperlative ? [] : [token]
  })
}
