/** "Grey like the roof", "vert, comme un sapin": the colour is said, and what has it already is no wish. */
import { COLOURS, FACADES, PAINTS, PLAIN_COLOURS } from '../words/materials'
import { mark } from './details'
import { Lexicon } from './lexicon'
import { isMark } from './segments/joints'
import type { Token } from './tokens'
import { isSentenceEnd } from './vocabulary'

const COLOUR_WORDS = new Lexicon<string>(COLOURS, PLAIN_COLOURS, PAINTS, FACADES)
const ALIKE = /^(?:same|exactly|just|meme|tout)$/
const LIKE = /^(?:like|as|comme|que)$/
const WHAT_HAS_IT = /^(?:1|an?|une?|des|the|our|my|its|la|le|les|l|notre|nos|mon|ma|mes|sur|dans|chez|on|in)$/
const AND = /^(?:et|and)$/

/**
 * Takes out one comparison and starts again on the shorter list, until none is left. The words
 * taken out are marked, as the colour before them already answers them.
 */
export function withoutLikeness(tokens: readonly Token[]): readonly Token[] {
  const like = tokens.findIndex(({ text }, i) => LIKE.test(text) && isCompared(tokens, i))
  if (like < 0) return tokens
  // There is a token before this one, since isCompared asks for a colour earlier in the sentence.
  const isAlike = ALIKE.test(tokens[like - 1]!.text)
  const end = endOf(tokens, like)
  const said = tokens.slice(isAlike ? like - 1 : like, end)
  mark(said)
  // Tokens are compared as objects, so the same word said elsewhere stays.
  return withoutLikeness(tokens.filter((token) => !said.includes(token)))
}

function isCompared(tokens: readonly Token[], like: number): boolean {
  const isOther = tokens[like]!.text === 'as' || tokens[like]!.text === 'que' // "as tall as the shed"
  if (isOther && !ALIKE.test(tokens[like - 1]?.text ?? '')) return false
  // Without a sentence end before, the index is -1 and the slice starts at 0. A colour from an
  // earlier sentence does not count.
  const sentence = tokens.slice(
    tokens.findLastIndex((token, i) => i < like && isSentenceEnd(token)) + 1,
    like,
  )
  return WHAT_HAS_IT.test(tokens[like + 1]?.text ?? '') && COLOUR_WORDS.find(sentence) !== null
}

/** "… and the shutters red" goes on with another wish. */
function endOf(tokens: readonly Token[], like: number): number {
  const stop = tokens.findIndex((token, i) => i > like && isMark(token))
  const end = stop < 0 ? tokens.length : stop
  const and = tokens.findIndex(({ text }, i) => i > like && i < end && AND.test(text))
  // In "grey like the roof and the shutters red" a colour follows "and", so only "like the roof"
  // goes; in "grey like the roof and the door" all after "grey" does.
  return and >= 0 && COLOUR_WORDS.find(tokens.slice(and, end)) ? and : end
}
