/** Where a part begins that says what is not wanted. */
import { REFUSALS } from '../../words/verbs'
import { Lexicon, type Match } from '../lexicon'
import { findNounAt } from '../nouns'
import type { Token } from '../tokens'

const REFUSAL_WORDS = new Lexicon(REFUSALS)

/** The "pas" of "pas japonais" refuses nothing, nor does "n’oublie pas". */
export function refusalAt(tokens: readonly Token[], at: number, joint: Match | null) {
  const refusal = REFUSAL_WORDS.matchAt(tokens, at)
  const isBut = /^(?:but|bar)$/.test(tokens[at]!.text)
  const isOne = tokens[at + 1]?.value !== undefined
  const all = isBut ? tokens.slice(0, at).findLastIndex(({ text }) => ALL.test(text)) : -1
  const isAllBut = isOne || !tokens.slice(all, at).some(({ text }) => text === ',' || CLAUSE.test(text))
  if (all >= 0 && isAllBut && (isOne || at - all < 4)) return { to: at + 1 } // "everything but the pool can go"
  if (tokens.slice(Math.max(at - 1, 0), at + 4).some(({ text }) => ENOUGH.test(text))) return null // "not big enough"
  const isClause = tokens.slice(at + 2, at + 5).some(({ text }) => CLAUSE.test(text))
  if (tokens[at]!.text === 'but' && isClause) return null // "but the third can be small"
  const isFirst = tokens.slice(0, at).every(({ text }) => /^(?:hm+|oh|ah|well|ok|,)$/.test(text))
  if (isFirst && tokens[at]!.text === 'no' && !findNounAt(tokens, at + 1)) return null // "no, make it a cherry tree"
  return refusal && refusal.to > (joint?.to ?? 0) && !findNounAt(tokens, at) ? refusal : null
}

const ALL = /^(?:all|every|everything)$/

const ENOUGH = /^(?:assez|enough|suffit|suffisent)$/

const CLAUSE = /^(?:can|could|should|must|needs?|is|are|has|have)$/
