/** A request without its greeting, its signature, and what it only tells. */
import { POLITE_OPENINGS } from '../words/questions'
import { CLOSINGS } from '../words/verbs'
import { withCorrections } from './corrected'
import { mark } from './details'
import { Lexicon } from './lexicon'
import { findNouns } from './nouns'
import { takeVerb } from './takeVerb'
import { type Token, written } from './tokens'
import { withoutTold } from './told'
import { hasDetail, isSentenceEnd } from './vocabulary'

const closingWords = new Lexicon(CLOSINGS)
const politeWords = new Lexicon(POLITE_OPENINGS)

/**
 * The closing is cut first, so neither what is told nor what is corrected is looked for in the
 * signature. Corrections are applied before the text is split, so one may reach back over a
 * sentence end.
 */
export function withoutSmallTalk(tokens: readonly Token[]): Token[] {
  const body = withCorrections(withoutTold(tokens.slice(0, startOfClosing(tokens))))
  return sentencesOf(body)
    .filter(([first]) => !SUBJECT.test(first!.text))
    .flatMap(withoutPreamble)
}

const IS_NAME = /^\p{Lu}\p{Ll}/u
const SUBJECT = /^(?:objet|subject|sujet)$/

function startOfClosing(tokens: readonly Token[]): number {
  // Each match is tried in turn: a "thanks" with a noun or a verb still after it is passed over,
  // and so is one that opens the text.
  const closing = closingWords.findAll(tokens).find(({ from, to }) => {
    const isBegun = from > 0 && /^\W$/.test(tokens[from - 1]!.text)
    // Capitalised words are left out, or a signature that is also a plant would count as a noun
    // and keep the closing in.
    const rest = tokens.slice(to).filter((token) => !IS_NAME.test(written([token]))) // Rose, Olivier
    return isBegun && findNouns(rest).length === 0 && takeVerb(rest).said === null
  })
  return closing?.from ?? tokens.length
}

function sentencesOf(tokens: readonly Token[]): Token[][] {
  const sentences: Token[][] = [[]]
  for (const token of tokens) {
    sentences.at(-1)!.push(token)
    if (isSentenceEnd(token)) sentences.push([])
  }
  // A text that ends with a sentence end leaves an empty list behind it; without this filter,
  // reading the first token of each sentence would fail.
  return sentences.filter(({ length }) => length > 0)
}

/** "I am writing to ask whether it would be possible to …", "auriez-vous l’amabilité de …" */
function withoutPreamble(sentence: readonly Token[]): readonly Token[] {
  const polite = politeWords.find(sentence)
  const before = sentence.slice(0, polite?.from ?? 0)
  // Whatever stands before the polite phrase goes with it, so a noun, a verb or a detail there
  // keeps the sentence whole.
  if (polite?.id !== 'polite' || findNouns(before).length > 0 || takeVerb(before).said || hasDetail(before))
    return sentence
  mark(sentence.slice(0, polite.to))
  return sentence.slice(polite.to)
}
