/** "When you are in the pool and look at the house": the same as the house, from the pool. */
import { Lexicon } from '../language/lexicon'
import { articleBefore, findNouns } from '../language/nouns'
import { inserted, type Token } from '../language/tokens'
import { LOOKING, STANDING } from '../words/views'

const LOOK_WORDS = new Lexicon(LOOKING)
const STANDING_WORDS = new Lexicon(STANDING)
const PLACED = /^(?:in|on|at|by|beside|near|dans|sur|a|au|aux|devant|derriere|pres|contre)$/
const FARTHEST_NOUN = 4 // words from there

/** As they are where nobody stands anywhere. */
export function fromStandpoint(tokens: readonly Token[]): readonly Token[] {
  const stood = STANDING_WORDS.find(tokens)
  const place = stood && findNouns(tokens).find(({ from }) => from >= stood.to)
  const looks = LOOK_WORDS.findAll(tokens)
  const isPlace =
    place &&
    PLACED.test(tokens[stood.to]?.text ?? '') &&
    place.from - stood.to <= FARTHEST_NOUN &&
    articleBefore(tokens, place.from) !== 'indefinite'
  if (!isPlace || looks.length === 0) return tokens
  const look = looks.find(({ from }) => from >= place.to)
  const [first] = tokens as [Token]
  return [
    inserted('show', first),
    ...(look ? tokens.slice(look.to) : []),
    inserted('from', first),
    ...tokens.slice(stood.to + 1, look ? look.from : undefined), // "at the window of our bedroom"
  ]
}
