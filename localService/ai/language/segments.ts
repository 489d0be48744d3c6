import { COLOURS, PLAIN_COLOURS } from '../words/materials'
import { isIn } from '../words/nouns'
import { MISSING } from '../words/objects'
import { CONDITIONS, type JOINTS, POSTPONED, VERBS } from '../words/verbs'
import { mark } from './details'
import { Lexicon } from './lexicon'
import { findNounAt, findNouns } from './nouns'
import { takePlace } from './places'
import { isMark, jointAt } from './segments/joints'
import { refusalAt } from './segments/refusals'
import { inserted, type Token, textOf, written } from './tokens'
import { isSentenceEnd } from './vocabulary'

export type Joint = keyof typeof JOINTS | 'mark' | 'start'

export interface Segment {
  joint: Joint // how it is joined to the segment before
  refused: boolean // says what is not wanted
  tokens: Token[]
  isFirst?: boolean // of its sentence
}

const VERB_WORDS = new Lexicon(VERBS)

const CONDITION_WORDS = new Lexicon(CONDITIONS)

const POSTPONED_WORDS = new Lexicon(POSTPONED)

/** "A hedge all round but low in front, three birches": these are wanted. */
const isNewAt = (tokens: readonly Token[], at: number) =>
  /^(?:an?|some|des)$/.test(tokens[at]?.text ?? '') || (tokens[at]?.value ?? 0) > 1

const REPLACING = /^(?:remplac|replac|swap)/

const EXCEPTING = new Set(['sauf', 'excepte', 'hormis', 'except', 'but', 'apart'])

const BETWEEN = new Set(['entre', 'between'])

const NO = new Set(['non', 'no', 'nah', 'nope', 'aucun', 'aucune'])

const THANKS = new Set(['merci', 'thanks'])

const isOr = (token: Token) => /^(?:ou|or)$/i.test(written([token])) // not « où »

/** What only tells why is left out, and so is what is wanted only if the rest can't be had. */
export function cutIntoSegments(all: readonly Token[]): Segment[] {
  const tokens = withoutConditions(all)
  const segments: Segment[] = [{ joint: 'start', refused: false, tokens: [] }]
  let isReplacing = false // until "par" or "with" brings what comes instead
  let isBetween = false // "between the pool and the terrace" is one place
  let isExcepting = false // "all except the house and the hedge" spares both, until another verb

  for (let i = 0; i < tokens.length; i++) {
    const token = tokens[i]!
    const current = segments.at(-1)!
    isReplacing ||= REPLACING.test(token.text)
    isBetween = (isBetween && token.text !== ',') || BETWEEN.has(token.text)

    const joint = jointAt(tokens, i, isReplacing && current.joint !== 'reason') // "he has replaced his hedge with a wall"
    if (joint?.id === 'otherwise' && UNLESS.test(token.text) && isRemoving(tokens.slice(0, i))) {
      segments.push({ joint: 'mark', refused: true, tokens: [] }) // "the trees, unless they are fruit trees"
      i = joint.to - 1
      continue
    }
    if (isFallback(tokens, i)) {
      const end = tokens.findIndex((token, k) => k > i && isMark(token))
      const to = end < 0 ? tokens.length : end
      mark(tokens.slice(i, to))
      i = to - 1
      continue
    }
    if (joint?.id === 'otherwise' && i > 0 && !isSentenceEnd(tokens[i - 1]!)) {
      const end = tokens.findIndex((token, k) => k > i && isSentenceEnd(token))
      for (const left of tokens.slice(i, end < 0 ? undefined : end)) left.isLeft = true
      if (end < 0) break
      i = end - 1
      continue
    }
    const isReason = joint?.id === 'noMore' && (isDoing(tokens, joint.to) || isColour(tokens, joint.to))
    if (isReason) joint.id = 'reason' // “sick of mowing the lawn”, “sick of brown”
    const refusal = current.joint === 'reason' ? null : refusalAt(tokens, i, joint) // "so we don't get muddy feet"
    const isBare = current.tokens.length === 0
    if (
      isBare &&
      segments.length > 1 &&
      NO.has(token.text) &&
      tokens[i + 1]?.text !== '?' && // "ce serait mieux, non ?"
      isMark(tokens[THANKS.has(tokens[i + 1]?.text ?? '') ? i + 2 : i + 1])
    ) {
      segments.at(-2)!.refused = true // "Piscine : non."
    } else if (refusal) {
      isExcepting = EXCEPTING.has(token.text)
      if (!current.refused || !isBare) segments.push({ joint: 'mark', refused: true, tokens: [] })
      i = refusal.to - 1
    } else if (current.refused && isOr(token)) {
      segments.push({ joint: 'and', refused: true, tokens: [] })
    } else if (joint?.id === 'and' && isBetween) {
      isBetween = false
      current.tokens.push(token)
    } else if (token.text === ',' && isInCorner(tokens, i)) {
      // one place: "dans le coin, à droite"
    } else if (
      token.text === ':' &&
      !isBare &&
      !current.refused &&
      takePlace(current.tokens).rest.length === 0
    ) {
      current.tokens.push(token) // "devant : des rosiers"
    } else if (joint || isMark(token)) {
      const bringsNew = joint?.id === 'by' || (isReplacing && joint?.id === 'with')
      if (bringsNew) isReplacing = false
      const next = joint?.to ?? i + 1
      if (joint?.id === 'reason') mark(tokens.slice(i, next))
      isExcepting &&= VERB_WORDS.matchAt(tokens, next) === null
      const isFirst = isSentenceEnd(token)
      isExcepting &&= !isFirst && !(token.text === ',' && isNewAt(tokens, next))
      segments.push({
        joint: bringsNew ? 'by' : (joint?.id ?? 'mark'),
        refused: isExcepting && !bringsNew, // "all the olives except one with birches"
        tokens: joint?.id === 'insteadOf' && tokens[next - 1]!.text === 'des' ? [inserted('les', token)] : [], // of + the
        isFirst,
      })
      i = next - 1
    } else if (current.joint === 'insteadOf' && WISHING.test(token.text) && isNamed(current.tokens)) {
      segments.push({ joint: 'by', refused: false, tokens: [token] })
    } else if (isOneEach(current.tokens, token)) {
      segments.push({ joint: 'and', refused: current.refused, tokens: [token] })
    } else if (SPARING.test(token.text) && !isBare) {
      segments.push({ joint: 'and', refused: false, tokens: [token] })
    } else if (
      OTHER.has(token.text) &&
      !isBare &&
      !isCompared(tokens, i) &&
      !isOtherSide(tokens, i) &&
      !ALL.test(textOf(tokens.slice(i - 2, i)))
    ) {
      const article = OF_OTHER.has(current.tokens.at(-1)!.text) ? [current.tokens.pop()!] : []
      segments.push({ joint: 'and', refused: current.refused, tokens: [...article, token] })
    } else current.tokens.push(token)
  }
  spareUntouched(segments)
  giveBackVerbs(segments)
  for (const { joint, tokens } of segments) if (joint === 'reason') mark(tokens)
  const said = segments.filter((segment, i) => !isPlaceLeft(segment, segments[i - 1]))
  return withoutPostponed(said.filter(({ joint, tokens }) => joint !== 'reason' && tokens.length > 0))
}

/** "On the right instead of on the left", "on the lawn rather than the terrace": a place, and nothing that goes. */
function isPlaceLeft({ joint, tokens }: Segment, before: Segment | undefined): boolean {
  if (joint !== 'insteadOf' || !before || tokens.length === 0) return false
  const isLeft =
    takePlace(tokens).rest.length === 0 ||
    (/^(?:the|l[ae]) (?:terrace|terrasse|patio|deck)$/.test(textOf(tokens)) &&
      takePlace(before.tokens).where.at(-1)?.tokens.at(-1) === before.tokens.at(-1))
  if (isLeft) mark(tokens)
  return isLeft
}

/** "All the trees except the oak have to go": they do. */
function giveBackVerbs(segments: readonly Segment[]) {
  for (const [i, { tokens, refused }] of segments.entries()) {
    const meant = segments[i - 1]
    if (!refused || !meant || meant.refused || VERB_WORDS.find(meant.tokens)) continue
    const verb = VERB_WORDS.findAll(tokens).find(({ from }) =>
      tokens.some((_, at) => findNounAt(tokens, at)?.to === from),
    )
    if (verb) meant.tokens.push(...tokens.splice(verb.from))
  }
}

/** "The oak, don't touch it", "le chêne vous y touchez pas". */
function spareUntouched(segments: readonly Segment[]) {
  for (const [i, { tokens, refused }] of segments.entries()) {
    const touch = tokens.findIndex(({ text }) => /^touch/.test(text))
    const isNamed = tokens.some((_, at) => findNounAt(tokens, at))
    if (touch < 0) continue
    const before = segments[i - 1]
    if (refused && !isNamed && before && VERB_WORDS.find(before.tokens) === null) before.refused = true
    if (!refused && isNamed && segments[i + 1]?.refused) segments[i]!.refused = true
  }
}

const isDoing = (tokens: readonly Token[], at: number) =>
  /^\w{2,}(?:er|ir|re|ing)$/.test(tokens[at]?.text ?? '') && findNounAt(tokens, at) === null

const colours = new Lexicon<string>(COLOURS, PLAIN_COLOURS)

/** And not that of a thing: "tired of the brown fence". */
function isColour(tokens: readonly Token[], at: number): boolean {
  const colour = colours.find(tokens.slice(0, at + 2), at)
  return colour !== null && findNounAt(tokens, colour.to) === null
}

/** "A pool, but that can wait": it is not for now. */
function withoutPostponed(segments: readonly Segment[]): Segment[] {
  return segments.filter(({ tokens, isFirst }, i) => {
    const postponed = POSTPONED_WORDS.find(tokens)
    if (!postponed || tokens[postponed.to]?.text === 'for') return true // "so she can wait for the taxi"
    mark(tokens.slice(postponed.from, postponed.to))
    const isNamed = tokens.some((_, at) => findNounAt(tokens, at))
    const meant = isNamed || isFirst ? segments[i] : segments[i - 1]
    if (meant && (isNamed || !tokens.some(isOfDetails))) meant.refused = true
    return isNamed
  })
}

/** "A family home, we’ll change it later": what is to be changed then is wanted now. */
const isOfDetails = ({ text }: Token) =>
  /^(?:chang\w*|exten\w*|agrandi\w*|fiddl\w*|tweak\w*|adjust\w*|adapt\w*|ajust\w*|modifi\w*|affin\w*|bricol\w*|details?|rest|reste|suite|apres|ensuite)$/.test(
    text,
  )

function withoutConditions(tokens: readonly Token[]): readonly Token[] {
  const conditions = CONDITION_WORDS.findAll(tokens)
  for (const { from, to } of conditions) mark(tokens.slice(from, to))
  return tokens.filter((_, i) => !conditions.some(({ from, to }) => from <= i && i < to))
}

/** "An apple tree, or a cherry if you have none": what is known comes first. */
function isFallback(tokens: readonly Token[], at: number): boolean {
  if (!isOr(tokens[at]!)) return false
  const before = tokens.slice(0, isMark(tokens[at - 1]) ? at - 1 : at)
  const first = findNouns(before).at(-1)
  const end = tokens.findIndex((token, i) => i > at && isMark(token))
  return (
    first?.to === before.length &&
    !isIn(MISSING, first.id) &&
    IF_NONE.test(textOf(tokens.slice(at, end < 0 ? undefined : end)))
  )
}
const IF_NONE = /\b(?:if|si)\b.*\b(?:not?|t|none|pas|plus|aucune?s?)\b/

/** "The same as the other one" and "en face de l'autre" name no second thing. */
const isCompared = (tokens: readonly Token[], at: number) =>
  tokens
    .slice(Math.max(0, at - 2), at)
    .some(({ text }) => /^(?:each|as|like|than|comme|que|de|des|d|of|to|from|by|beside|near)$/.test(text))

const isOtherSide = (tokens: readonly Token[], at: number) =>
  tokens.slice(at + 1, at + 3).some(({ text }) => /^(?:cote|side|bout|end)s?$/.test(text))

/** "One red one black". */
const isOneEach = (before: readonly Token[], { value, unit }: Token) =>
  value === 1 &&
  !unit &&
  before.length > 1 &&
  before[0]!.value === 1 &&
  !before[0]!.unit &&
  !before.some((_, i) => findNounAt(before, i))

/** "Instead of this house I'd like a wooden one". */
const WISHING = /^(?:i|we|je|j|on|nous)$/
const isNamed = (tokens: readonly Token[]) => tokens.some((_, at) => findNounAt(tokens, at))

/** "One here, the other there" are two things. */
const OTHER = new Set(['autre', 'other', 'another'])

/** "All | the other trees" are not all things, and the others besides. */
const ALL = /^(?:all|tous|toutes)\b/

const OF_OTHER = new Set(['l', 'd', 'un', 'une', '1', 'the', 'an'])

const UNLESS = /^(?:unless|moins|a)$/

const isRemoving = (tokens: readonly Token[]) =>
  VERB_WORDS.findAll(tokens).some(({ id }) => id === 'remove' || id === 'cut')

function isInCorner(tokens: readonly Token[], at: number) {
  const before = tokens[at - 1]?.text ?? ''
  const after = tokens.slice(at + 1, at + 4).map(({ text }) => text)
  return CORNER.test(before)
    ? /^(?:a|au|on|at)$/.test(after[0] ?? '')
    : AT_SIDE.test(before) && /^(?:dans|in)$/.test(after[0] ?? '') && after.some((text) => CORNER.test(text))
}

const CORNER = /^(?:coin|angle|corner)$/

const AT_SIDE = /^(?:devant|derriere|fond|arriere|front|back|behind|terrasse|terrace|deck|patio)$/

/** "Replace the house, keeping the pool". */
const SPARING = /^(?:gardant|laissant|conservant|keeping|leaving)$/
