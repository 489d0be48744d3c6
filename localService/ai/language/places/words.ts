/** The words that places are read by. */
import { NOUNS } from '../../words/nouns'
import { ANCHORS } from '../../words/places'
import { ARTICLES } from '../../words/verbs'
import { Lexicon } from '../lexicon'
import type { Token } from '../tokens'

export const anchorWords = new Lexicon(ANCHORS)
export const nounWords = new Lexicon(NOUNS)
export const articleWords = new Lexicon(ARTICLES)
export const SMALL_WORDS = new Set('de du des d of au aux'.split(' '))

/** Stands before what is meant: "of the", "over the whole". */
export function isSmallWord(tokens: readonly Token[], at: number, needsDefinite: boolean) {
  const article = articleWords.matchAt(tokens, at)?.id
  if (WHOLE.test(tokens[at]!.text) && at + 1 < tokens.length) return true // "over the whole terrace"
  return SMALL_WORDS.has(tokens[at]!.text) || (needsDefinite ? article === 'definite' : article !== undefined)
}

const WHOLE = /^(?:whole|entire|existing|toute?|entiere)$/
