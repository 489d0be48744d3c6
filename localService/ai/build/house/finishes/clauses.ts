/** The parts of a request between its commas, stops and joining words, without what only tells why. */
import { Lexicon } from '../../../language/lexicon'
import { isPlainNumber } from '../../../language/nouns'
import { isMark } from '../../../language/segments/joints'
import type { Token } from '../../../language/tokens'
import { isSentenceEnd } from '../../../language/vocabulary'
import { PLAIN_COLOURS } from '../../../words/materials'
import { JOINTS } from '../../../words/verbs'
import { LOOK_WORDS } from './phrases'

export interface Clause {
  tokens: Token[]
  steering: Token[] // the word that joins it, and its reasons
  isFirst: boolean // of its sentence
  isOld: boolean // "swap the grey roof", and what comes instead is in the next one
  isRefused: boolean // "not lemon"
  isExcepted: boolean // "except the kitchen"
  isOr: boolean // joined by it to the one before
  isChoice: boolean // "white or cream?"
}

const JOINING = /^(?:et|and|puis|then|mais|but|avec|with|w|while|whereas|tandis|alors)$/
const REFUSING = /^(?:than|pas|not|no|non|nope|ni|nor|sans|without|hate|deteste)$/
const EXCEPTING = /^(?:sauf|except|excepte|hormis|apart)$/
const OR = /^(?:ou|or)$/
const PLAIN_WORDS = new Lexicon<string>(PLAIN_COLOURS)
const AFTER_COLOURS = /^(?:dans|in|on|sur|pour|for|a|au|aux|at|tiles?|tiling|stripes?)$/
const REPLACING = /^(?:replac|remplac|swap|chang|troqu|echang)/
const INSTEAD = /^(?:for|by|par|pour|contre|with|to|into|en)$/
const INSTEAD_OF = new Lexicon({ insteadOf: JOINTS.insteadOf })
const NEVER = /^(?:nowhere|never|jamais)$/
const REASONS = new Lexicon({ reason: JOINTS.reason })

export function clausesIn(tokens: readonly Token[]): Clause[] {
  const clauses: Clause[] = []
  const open = (isFirst: boolean, said: Partial<Clause> = {}) =>
    clauses.push({
      tokens: [],
      steering: [],
      isFirst,
      isOld: false,
      isRefused: false,
      isExcepted: false,
      isOr: false,
      isChoice: false,
      ...said,
    })
  open(true)
  for (let i = 0; i < tokens.length; i++) {
    const token = tokens[i]!
    const clause = clauses.at(-1)!
    if (REASONS.matchAt(tokens, i)) {
      const end = tokens.findIndex((later, k) => k > i && isMark(later))
      clause.steering.push(...tokens.slice(i, end < 0 ? undefined : end))
      if (end < 0) break
      i = end - 1
    } else if (isBetweenNumbers(tokens, i)) {
      clause.steering.push(token) // "bedrooms 1 and 3"
    } else if (isMark(token)) {
      if (token.text === '?') settleChoice(clauses)
      open(isSentenceEnd(token))
    } else if (OR.test(token.text)) {
      open(false, { isOr: true, steering: [token] })
    } else if (INSTEAD.test(token.text) && clause.tokens.some(({ text }) => REPLACING.test(text))) {
      clause.isOld = true
      open(false, { steering: [token] })
    } else if (oldLookAfter(tokens, i).to > i) {
      const { to } = oldLookAfter(tokens, i)
      clause.steering.push(...tokens.slice(i, to)) // "brick rather than render at the back"
      i = to - 1
    } else if (REFUSING.test(token.text) || isNoMore(tokens, i))
      open(false, { isRefused: true, steering: [token] })
    else if (EXCEPTING.test(token.text)) open(false, { isExcepted: true })
    else if (JOINING.test(token.text) && !isColourOfTwo(tokens, i)) open(false, { steering: [token] })
    else clause.tokens.push(token)
  }
  return withFirsts(clauses)
}

/** "Instead of white", "plutôt qu'en plastique": empty where another thing is replaced. */
function oldLookAfter(tokens: readonly Token[], from: number): { to: number } {
  const instead = INSTEAD_OF.matchAt(tokens, from)
  let to = instead?.to ?? from
  while (
    instead &&
    /^(?:en|in|l[ae]s?|l|du|the|that|those|this|ce|cet|cette|ces|plasti(?:c|que))$/.test(
      tokens[to]?.text ?? '',
    )
  )
    to++
  const looks = LOOK_WORDS.matchAt(tokens, to)
  return instead && (looks || PLASTIC.test(tokens[to - 1]!.text)) ? { to: looks?.to ?? to } : { to: from }
}
const PLASTIC = /^plasti(?:c|que)$/

/** "On n’aime plus le blanc". */
const isNoMore = (tokens: readonly Token[], at: number) =>
  tokens[at]!.text === 'plus' && tokens[at - 2]?.text === 'n'

const isBetweenNumbers = (tokens: readonly Token[], at: number) =>
  (tokens[at]!.text === ',' || /^(?:et|and)$/.test(tokens[at]!.text)) &&
  [tokens[at - 1], tokens[at + 1]].every((beside) => beside !== undefined && isPlainNumber(beside))

/** "Black and white tiles", "carrelage noir et blanc dans l'entrée". */
const isColourOfTwo = (tokens: readonly Token[], at: number) =>
  [at - 1, at + 1].every((beside) => beside >= 0 && PLAIN_WORDS.matchAt(tokens, beside)) &&
  (isMark(tokens[at + 2]) || AFTER_COLOURS.test(tokens[at + 2]!.text))

/** What a sentence leaves open is no wish yet. */
function settleChoice(clauses: readonly Clause[]) {
  const sentence = clauses.slice(clauses.findLastIndex(({ isFirst }) => isFirst))
  const isOpen = sentence.some(({ isOr }) => isOr)
  for (const clause of sentence) clause.isChoice = isOpen
}

/** An empty clause hands on that a sentence began with it. */
function withFirsts(clauses: readonly Clause[]): Clause[] {
  let isFirst = false
  return clauses.flatMap((clause) => {
    isFirst ||= clause.isFirst
    if (clause.tokens.length === 0) return []
    const isRefused = clause.isRefused || clause.tokens.some(({ text }) => NEVER.test(text)) // "and magnolia nowhere"
    const read = { ...clause, isFirst, isRefused }
    isFirst = false
    return [read]
  })
}

/** Parts a clause that is handed on from the next one. */
export const commaAfter = ({ source, end }: Token): Token => ({ text: ',', source, start: end, end })
