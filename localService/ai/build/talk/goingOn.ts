/*
 * Tells words that add to the last request from those that change one's mind about it; a single
 * adding word anywhere rules out a second thought.
 */
import { Lexicon } from '../../language/lexicon'
import type { Token } from '../../language/tokens'
import { SECOND_THOUGHTS } from '../../words/verbs'

export const ALSO = new Set(['aussi', 'also', 'too', 'well', 'encore', 'more', 'another'])
export const SAME = new Set(['meme', 'same', 'pareil', 'pareils', 'pareille', 'pareilles'])

/** "And the shed", after a bench that was removed or painted. */
export const GOING_ON = /^(?:and|et|then|puis)$/

const SECOND_THOUGHT_WORDS = new Lexicon(SECOND_THOUGHTS)

export function secondThoughtIn(tokens: readonly Token[]) {
  const isAlso = ({ text }: Token, i: number) =>
    ALSO.has(text) && !(text === 'too' && /^\p{L}/u.test(tokens[i + 1]?.text ?? '')) // "too tall"
  if (tokens.some(isAlso)) return null
  // "No" counts only as the first word, and "after" only when no other second thought is found.
  const thoughts = SECOND_THOUGHT_WORDS.findAll(tokens).filter(({ id, from }) => id !== 'no' || from === 0)
  return thoughts.find(({ id }) => id !== 'after') ?? thoughts[0] ?? null
}
