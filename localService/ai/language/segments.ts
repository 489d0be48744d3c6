/** Cuts a request into the parts that each say one thing: "a house | with a pool | and a garden | without hedge". */
import { isIn } from '../words/nouns'
import { CONDITIONS, JOINTS, POSTPONED, REFUSALS, VERBS } from '../words/verbs'
import { mark } from './details'
import { Lexicon, type Match } from './lexicon'
import { findNounAt, isPlural } from './nouns'
import { HIDING } from './places'
import type { Token } from './tokens'
import { isSentenceEnd } from './vocabulary'

export type Joint = keyof typeof JOINTS | 'mark' | 'start'

export interface Segment {
  joint: Joint // how it is joined to the segment before
  refused: boolean // says what is not wanted
  tokens: Token[]
  isFirst?: boolean // of its sentence
}

const MARKS = new Set([',', ';', ':', '.', '!', '?', '…', '(', ')', '&', '+', '\n'])
const JOINT_WORDS = new Lexicon(JOINTS)
const REFUSAL_WORDS = new Lexicon(REFUSALS)
const VERB_WORDS = new Lexicon(VERBS)
const CONDITION_WORDS = new Lexicon(CONDITIONS)
const POSTPONED_WORDS = new Lexicon(POSTPONED)

const REPLACING = /^(?:remplac|replac|swap)/
const EXCEPTING = new Set(['sauf', 'excepte', 'hormis', 'except', 'but', 'apart'])
const BETWEEN = new Set(['entre', 'between'])
const NO = new Set(['non', 'no', 'aucun', 'aucune'])
const THANKS = new Set(['merci', 'thanks'])
const OR = new Set(['ou', 'or'])

/** After "plus", these words compare: nothing is added. */
const COMPARED =
  /^(?:grand|petit|haut|bas|large|long|clair|fonce|loin|eloigne|recule|ensoleille|pres|proche|profond|moderne|tard|que|de|d|au?$|vers$)/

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
    isBetween ||= BETWEEN.has(token.text)

    const joint =
      noMoreAt(tokens, i) ??
      intoAt(tokens, i) ??
      thanAt(tokens, i) ??
      jointAt(tokens, i, isReplacing) ??
      purposeAt(tokens, i) ??
      ownedAt(tokens, i) ??
      enclosedAt(tokens, i)
    if (joint?.id === 'otherwise' && UNLESS.test(token.text) && isRemoving(tokens.slice(0, i))) {
      segments.push({ joint: 'mark', refused: true, tokens: [] }) // "the trees, unless they are fruit trees"
      i = joint.to - 1
      continue
    }
    if (joint?.id === 'otherwise' && i > 0 && !isSentenceEnd(tokens[i - 1]!)) {
      const end = tokens.findIndex((token, k) => k > i && isSentenceEnd(token))
      for (const left of tokens.slice(i, end < 0 ? undefined : end)) left.isLeft = true
      if (end < 0) break
      i = end - 1
      continue
    }
    if (joint?.id === 'noMore' && isDoing(tokens, joint.to)) joint.id = 'reason' // “sick of mowing the lawn”
    const refusal = current.joint === 'reason' ? null : refusalAt(tokens, i, joint) // "so we don't get muddy feet"
    const isBare = current.tokens.length === 0
    if (
      isBare &&
      segments.length > 1 &&
      NO.has(token.text) &&
      isMark(tokens[THANKS.has(tokens[i + 1]?.text ?? '') ? i + 2 : i + 1])
    ) {
      segments.at(-2)!.refused = true // "Piscine : non."
    } else if (refusal) {
      isExcepting = EXCEPTING.has(token.text)
      if (!current.refused || !isBare) segments.push({ joint: 'mark', refused: true, tokens: [] })
      i = refusal.to - 1
    } else if (current.refused && OR.has(token.text)) {
      segments.push({ joint: 'and', refused: true, tokens: [] })
    } else if (joint?.id === 'and' && isBetween) {
      isBetween = false
      current.tokens.push(token)
    } else if (token.text === ',' && isInCorner(tokens, i)) {
      // one place: "dans le coin, à droite"
    } else if (joint || isMark(token)) {
      const bringsNew = joint?.id === 'by' || (isReplacing && joint?.id === 'with')
      if (bringsNew) isReplacing = false
      const next = joint?.to ?? i + 1
      if (joint?.id === 'reason') mark(tokens.slice(i, next))
      isExcepting &&= VERB_WORDS.matchAt(tokens, next) === null
      const isFirst = isSentenceEnd(token)
      segments.push({
        joint: bringsNew ? 'by' : (joint?.id ?? 'mark'),
        refused: isExcepting,
        tokens: [],
        isFirst,
      })
      i = next - 1
    } else if (isOneEach(current.tokens, token)) {
      segments.push({ joint: 'and', refused: current.refused, tokens: [token] })
    } else if (SPARING.test(token.text) && !isBare) {
      segments.push({ joint: 'and', refused: false, tokens: [token] })
    } else if (OTHER.has(token.text) && !isBare && !isCompared(tokens, i) && !isOtherSide(tokens, i)) {
      const article = OF_OTHER.has(current.tokens.at(-1)!.text) ? [current.tokens.pop()!] : []
      segments.push({ joint: 'and', refused: current.refused, tokens: [...article, token] })
    } else current.tokens.push(token)
  }
  for (const { joint, tokens } of segments) if (joint === 'reason') mark(tokens)
  return withoutPostponed(segments.filter(({ joint, tokens }) => joint !== 'reason' && tokens.length > 0))
}

const isDoing = (tokens: readonly Token[], at: number) =>
  /^\w{2,}(?:er|ir|re|ing)$/.test(tokens[at]?.text ?? '') && findNounAt(tokens, at) === null

/** "A pool, but that can wait": it is not for now. */
function withoutPostponed(segments: readonly Segment[]): Segment[] {
  return segments.filter(({ tokens, isFirst }, i) => {
    const postponed = POSTPONED_WORDS.find(tokens)
    if (!postponed) return true
    mark(tokens.slice(postponed.from, postponed.to))
    const isNamed = tokens.some((_, at) => findNounAt(tokens, at))
    const meant = isNamed || isFirst ? segments[i] : segments[i - 1]
    if (meant) meant.refused = true
    return isNamed
  })
}

function withoutConditions(tokens: readonly Token[]): readonly Token[] {
  const conditions = CONDITION_WORDS.findAll(tokens)
  for (const { from, to } of conditions) mark(tokens.slice(from, to))
  return tokens.filter((_, i) => !conditions.some(({ from, to }) => from <= i && i < to))
}

/** "The same as the other one" and "en face de l'autre" name no second thing. */
const isCompared = (tokens: readonly Token[], at: number) =>
  tokens
    .slice(Math.max(0, at - 2), at)
    .some(({ text }) => /^(?:each|as|like|than|comme|que|de|des|d|of|to|from|by|beside|near)$/.test(text))

const isOtherSide = (tokens: readonly Token[], at: number) =>
  tokens.slice(at + 1, at + 3).some(({ text }) => /^(?:cote|side)s?$/.test(text))

/** "One red one black". */
const isOneEach = (before: readonly Token[], { value, unit }: Token) =>
  value === 1 &&
  !unit &&
  before.length > 1 &&
  before[0]!.value === 1 &&
  !before[0]!.unit &&
  !before.some((_, i) => findNounAt(before, i))

/** "One here, the other there" are two things. */
const OTHER = new Set(['autre', 'other', 'another'])
const OF_OTHER = new Set(['l', 'd', 'un', 'une', '1', 'the', 'an'])

/** "Turn the terrace into a vegetable patch", "transforme la terrasse en potager": the new comes instead. */
function intoAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const { text } = tokens[at]!
  if (!/^(?:into|en|par|pour|for|contre)$/.test(text)) return null
  const isTurned = tokens.slice(0, at).some((token) => TURNING_INTO.test(token.text))
  const next = text === 'into' ? [at + 1, at + 2, at + 3] : [at + 1, at + 2]
  const noun = next.find((next) => findNounAt(tokens, next))
  const isThing =
    noun !== undefined && (text === 'into' || noun === at + 1 || /^(?:1|an?)$/.test(tokens[at + 1]!.text))
  return isTurned && isThing ? { id: 'by', from: at, to: at + 1 } : null
}

/** "Rather a hedge than a fence", "plutôt une haie qu’une clôture". */
function thanAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  if (!/^(?:than|qu|que)$/.test(tokens[at]!.text)) return null
  const isRather = tokens
    .slice(0, at)
    .some(({ text }) => text === 'rather' || text === 'plutot' || text === 'prefere')
  const isThan = [at + 1, at + 2].some((next) => findNounAt(tokens, next))
  return isRather && isThan ? { id: 'insteadOf', from: at, to: at + 1 } : null
}

const TURNING_INTO = /^(?:turn|transform|convert|change)/

/** "Plus de piscine" and "I don't want the hedge any more" remove it; "plus d'arbres" are more trees. */
function noMoreAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [plus, of] = tokens.slice(at, at + 2).map(({ text }) => text)
  const noun = plus === 'plus' && /^d[eu]?$/.test(of ?? '') ? findNounAt(tokens, at + 2) : null
  const isStart = at === 0 || isMark(tokens[at - 1])
  if (isStart && noun && !isPlural(tokens.slice(noun.from, noun.to)) && !isIn(UNCOUNTED, noun.id))
    return { id: 'noMore', from: at, to: at + 2 }
  const refusal = WANT_NO.matchAt(tokens, at)
  if (!refusal) return null
  const end = tokens.findIndex((token, i) => i >= at && isMark(token))
  const clause = tokens.slice(at, end < 0 ? undefined : end)
  const isAlone = at === 0 && (end < 0 || end === tokens.length - 1) // "I don't want any trees"
  const isOver = clause.some(
    ({ text }, i) =>
      text === 'anymore' ||
      (text === 'any' && isAlone) ||
      (text === 'any' && /^(?:more|longer)$/.test(clause[i + 1]?.text ?? '')),
  )
  return isOver ? { ...refusal, id: 'noMore' } : null
}

const WANT_NO = new Lexicon({
  no: {
    fr: 'n’en veux',
    en: 'i don’t want, don’t want, doesn’t want, we don’t want, don’t need, i don’t need',
  },
})
const UNCOUNTED = {
  lawn: true,
  flowers: true,
  vegetables: true,
  electricity: true,
  water: true,
  land: true,
  privacy: true,
}

/** "Pour manger dehors", "for reading", "to eat outside": no thing is wished for. */
function purposeAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [link, next = ''] = tokens.slice(at, at + 2).map(({ text }) => text)
  if (HIDING.test(next) && [at + 2, at + 3].some((i) => findNounAt(tokens, i))) return null // that is where it stands
  const isKnown =
    findNounAt(tokens, at + 1) !== null ||
    [1, 2].some((back) => (findNounAt(tokens, at - back)?.to ?? 0) > at) || // "somewhere to park"
    VERB_WORDS.matchAt(tokens, at + 1) !== null
  const isPurpose =
    (link === 'pour' && /..(?:er|ir|re)$/.test(next)) ||
    (link === 'for' && /..ing$/.test(next)) ||
    (link === 'to' &&
      tokens.slice(0, at).some((_, i) => findNounAt(tokens, i)) &&
      /^(?:eat|sit|relax|enjoy|play|read|live|keep|store|have|park|hide|be|go|see|let|cook|watch|welcome)$/.test(
        next,
      ))
  const isNeeded = /^(?:need|ha[sv]e?|ought|want|supposed)/.test(tokens[at - 1]?.text ?? '') // "the hedge needs to be 2 m"
  return isPurpose && !isKnown && !isNeeded ? { id: 'reason', from: at, to: at + 1 } : null
}

/** "My neighbour has a pool" tells of it. */
function ownedAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [article, owner, has, next] = tokens.slice(Math.max(at - 2, 0), at + 2).map(({ text }) => text)
  const isOwner =
    at > 1 &&
    /^(?:my|our|the|his|her|mon|ma|mes|notre|nos|le|la|les)$/.test(article!) &&
    /^(?:has|have|had|a|ont|avait)$/.test(has!) &&
    /^(?:1|an?|des|some|the|\d+)$/.test(next ?? '')
  if (/^(?:can|could|may|peut|pourrait)$/.test(tokens[at - 3]?.text ?? '')) return null // "can the hall have a window"
  const isDone = has === 'a' && /..(?:er|ir)$/.test(owner!) // "tu peux la baisser à 1 m"
  return isOwner && !isDone && !findNounAt(tokens, at - 1) && !PRONOUNS.has(owner!)
    ? { id: 'reason', from: at, to: at + 1 }
    : null
}

/** "A pool surrounded by a fence". */
function enclosedAt(tokens: readonly Token[], at: number): Match<Joint> | null {
  const [said, by] = tokens.slice(at, at + 2).map(({ text }) => text)
  if (!/^(?:entouree?s?|surrounded|enclosed)$/.test(said!) || !/^(?:de?|by|with)$/.test(by ?? '')) return null
  const isLine = [2, 3, 4].some((next) => /^(?:fence|hedge)$/.test(findNounAt(tokens, at + next)?.id ?? ''))
  if (!isLine) return null
  mark(tokens.slice(at, at + 2))
  return { id: 'with', from: at, to: at + 2 }
}

const ALL = /^(?:all|every|everything)$/
const PRONOUNS = new Set(['i', 'we', 'you', 'it', 'to'])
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
const AT_SIDE = /^(?:devant|derriere|fond|arriere|front|back|behind)$/

const isMark = (token: Token | undefined) => !token || MARKS.has(token.text)

/** "Replace the house, keeping the pool". */
const SPARING = /^(?:gardant|laissant|conservant|keeping|leaving)$/

const ENOUGH = /^(?:assez|enough|suffit|suffisent)$/

const CLAUSE = /^(?:can|could|should|must|needs?|is|are|has|have)$/

/** The "pas" of "pas japonais" refuses nothing, nor does "n’oublie pas". */
function refusalAt(tokens: readonly Token[], at: number, joint: Match | null) {
  const refusal = REFUSAL_WORDS.matchAt(tokens, at)
  const isAllBut = /^(?:but|bar)$/.test(tokens[at]!.text) && tokens[at + 1]?.value !== undefined
  if (isAllBut && tokens.slice(0, at).some(({ text }) => ALL.test(text))) return { to: at + 1 }
  if (tokens.slice(Math.max(at - 1, 0), at + 4).some(({ text }) => ENOUGH.test(text))) return null // "not big enough"
  const isClause = tokens.slice(at + 2, at + 5).some(({ text }) => CLAUSE.test(text))
  if (tokens[at]!.text === 'but' && isClause) return null // "but the third can be small"
  const isFirst = tokens.slice(0, at).every(({ text }) => /^(?:hm+|oh|ah|well|ok|,)$/.test(text))
  if (isFirst && tokens[at]!.text === 'no' && !findNounAt(tokens, at + 1)) return null // "no, make it a cherry tree"
  return refusal && refusal.to > (joint?.to ?? 0) && !findNounAt(tokens, at) ? refusal : null
}

function jointAt(tokens: readonly Token[], at: number, isReplacing: boolean) {
  const joint = JOINT_WORDS.matchAt(tokens, at)
  if (joint?.id === 'by' && !isReplacing) return null
  const before = tokens[at - 1]
  if (tokens[at]!.text === 'car' && (before?.value !== undefined || /^(?:an?|the)$/.test(before?.text ?? '')))
    return null // "for one car on the left"
  if (tokens[at]!.text === 'et' && tokens[at - 1]?.text === 'part') return null // "de part et d’autre"
  if (tokens[at]!.text === 'cars') return null // "for two cars on the right" gives no reason
  if (tokens[at]!.text === 'aussi' && /^que?$/.test(tokens[at + 2]?.text ?? '')) return null // "aussi grand que"
  if (joint?.id === 'plus' && /^l[ae]s?$/.test(before?.text ?? '')) return null // "le plus vieux chêne"
  if (joint?.id === 'plus' && COMPARED.test(tokens[joint.to]?.text ?? 'de')) return null
  return joint
}
