/**
 * What a request says of each side of the plot: "the back hedge stays; wire fence on the left, 1.5 m; nothing in
 * front" are three statements. A part that names anything else inside the plot ends them, and is left to others.
 */

import { Lexicon } from '../../language/lexicon'
import { findNouns } from '../../language/nouns'
import { cutIntoSegments, type Segment } from '../../language/segments'
import type { Token } from '../../language/tokens'
import { hasDetail, saysNothing, unknownWords } from '../../language/vocabulary'
import { PRONOUNS } from '../../language/wishes'
import { FENCE_STYLES } from '../../words/garden'
import { PLAIN_COLOURS } from '../../words/materials'
import { isResizing, VERBS, type Verb } from '../../words/verbs'
import { IS_UGLY } from '../changes/otherLook'
import type { StraightSide } from '../sides'
import { type Clause, GATE, HEDGE_WORDS, type Line, readClause } from './clauses'
import { PLOT_SIDES, type Stretch, sidesBut } from './stretch'

export interface Statement {
  does: 'keep' | 'remove' | 'make' | 'alter' | 'open'
  line: Line | null // null for whatever stands there
  sides: StraightSide[] // none where none was said
  without?: readonly StraightSide[] // "2 m, but not in front"
  isOnly?: boolean // "keep only the back hedge"
  isBeside?: boolean // "a fence outside the hedge"
  isPreferred?: boolean // "I’d rather have a hedge at the back"
  hasGate?: boolean
  isMore?: boolean // what only this reads: "hedge on the other sides", "fence on the sides as well, but taller"
  gate?: { sides: StraightSide[]; tokens: Token[] } // "a wall with a black gate in front, hedge on the other sides"
  isLikeBefore?: boolean // "a fence at the back, and a lower one in front"
  isReplaced?: boolean // "a fence instead of the hedge, 2 m high": that is said of the fence
  verb?: Verb | null // "higher", "lower"
  tokens: Token[] // that tell of what it is to be
  said: Token[] // that are answered with it
}

export interface EdgeReading {
  statements: Statement[]
  heard: Token[] // that only name what is spoken of
  taken: Segment[]
}

const FENCE_WORDS = new Lexicon(FENCE_STYLES)
const VERB_WORDS = new Lexicon(VERBS)
const STAYING = /^(?:stays?|staying|remains?|restent|rester|conservee?s?|gardee?s?)$/
const NOTHING = /^(?:rien|nothing|none|open|ouverte?|libre|degagee?|bare|vide|empty)$/
const UNTOUCHED = /^(?:touch(?:e[sz]?|er|ed|ing)?)$/
const ONLY = /^(?:only|just|juste|seulement|uniquement|que)$/
const REST = /^reste?$/
const INSTEAD = /^(?:instead|place|plutot)$/
const PREFERRING =
  /(?<!\p{L})(?:rather have|prefer\p{L}*|préf[éè]r\p{L}+|aimer\p{L}+ mieux|sooner have)(?!\p{L})/iu
const ON_TOP = /^(?:top|dessus|surmontee?)$/

/** "A taller hedge, white fence": the fence gets that colour, and others see to it. */
const isToPaint = ({ line, sides, measure, verb, isNew, own }: Clause, stands: (line: Line) => boolean) =>
  line !== null &&
  !isNew &&
  sides.length === 0 &&
  !measure &&
  (verb === null || verb === 'paint') &&
  stands(line) &&
  COLOUR_WORDS.find(own) !== null &&
  !saysStyle(own)
const COLOUR_WORDS = new Lexicon(PLAIN_COLOURS)

/** `subject`: the line that was spoken of before, for "the one at the back". */
export function readEdges(
  tokens: readonly Token[],
  subject: Line | null,
  stands: (line: Line, on?: readonly StraightSide[]) => boolean,
): EdgeReading {
  const statements: Statement[] = []
  const taken: Segment[] = []
  const heard: Token[] = []
  let spokenOf = subject
  let ahead: Ahead = { sides: [], said: [] }
  let spoken = ahead // "the neighbour on the left complains: lower the hedge on his side"
  let isEdge = subject !== null
  let disliked: Clause | null = null // "don't like the fence in front, a low wall instead"
  let verbAlone: Clause | null = null // "enlève | pas la haie derrière"
  const segments = cutIntoSegments(tokens).flatMap(partedAtOnly)
  for (const [i, segment] of segments.entries()) {
    const clause = readClause(segment, spokenOf, stands)
    if (segments[i + 1]?.joint === 'insteadOf' && clause.line && !clause.verb) clause.isNew = true // "fence instead of the hedge"
    const isOfGarden = clause.has(REST) && !clause.line && statements.every(({ sides }) => sides.length === 0) // "keep the pool and the hedge, the rest can go"
    if (isToPaint(clause, stands)) continue
    if (clause.isForeign || isOfGarden) {
      if (segment.joint === 'by' && statements.length > 0) return NOTHING_MEANT // "replace the back hedge with olive trees"
      isEdge = isToldOfLine(clause)
      if (!isEdge) continue
      spokenOf = clause.line
      ahead = clause
      heard.push(...segment.tokens)
      taken.push(segment)
      continue
    }
    if (clause.beginsAnew) verbAlone = null
    if (!clause.line && clause.sides.length === 0 && isVerbAlone(clause)) verbAlone = clause
    if (clause.isThatSide) ahead = spoken
    if (clause.sides.length > 0) spoken = clause
    if (!isEdge && !clause.line) {
      if (clause.sides.length > 0 && saysNothing(clause.own)) ahead = clause
      continue
    }
    isEdge = true
    heard.push(...clause.own.filter(({ text }) => SMALL.test(text)))
    spokenOf = clause.line ?? spokenOf
    const before = statements.at(-1)
    if (verbAlone && segment.refused && clause.line && !clause.isDisliked) {
      statements.push({
        ...{ does: 'keep', line: clause.line, sides: clause.sides },
        tokens: [],
        said: clause.said,
      })
      taken.push(segment)
      continue
    }
    const isAlone =
      !clause.measure && (clause.own.every(({ text }) => PRONOUNS.has(text)) || saysNothing(clause.own))
    if (clause.sides.length > 0 && !clause.verb && !clause.line && isAlone && !clause.has(NOTHING)) {
      if (verbAlone?.verb === 'remove' && before?.does === 'keep' && !segment.refused)
        statements.push({ ...before, does: 'remove', sides: clause.sides, said: clause.said })
      else if (segment.refused && before) {
        leaveOut(before, clause.sides)
        if (clause.ownMeasure && before.does === 'alter')
          statements.push({
            ...before,
            without: [],
            sides: clause.sides,
            tokens: [clause.ownMeasure],
            said: [],
          })
      } else if (before && !clause.beginsAnew) {
        const instead = before.isReplaced && before.sides.length === 0 ? statements.at(-2) : undefined
        if (instead?.sides.length === 0) instead.sides = [...clause.sides] // "a fence instead of the hedge | on the left"
        before.sides = [...new Set([...before.sides, ...clause.sides])]
      } else ahead = clause
      before?.said.push(...clause.said)
      taken.push(segment)
      continue
    }
    if (clause.isDisliked && clause.line) disliked = clause
    else if (disliked && clause.isNew && tokens.some(({ text }) => INSTEAD.test(text))) {
      const { line, sides, said } = disliked
      statements.push({ does: 'remove', line, sides, tokens: [], said: [...said, ...disliked.own] })
      disliked = null
    }
    taken.push(segment) // where it says nothing that is understood, the answer names its words
    const statement = statementOf(clause, statements, ahead, spokenOf)
    if (!statement && segment.joint === 'by') return NOTHING_MEANT
    if (!statement && clause.sides.length > 0) ahead = clause // "the hedge on the street side: replace it"
    if (!statement) continue
    if (!statements.includes(statement)) statements.push(statement)
    ahead = { sides: [], said: [] }
  }
  return { statements: statements.map(asWayThrough), heard, taken }
}

function leaveOut(statement: Statement, without: readonly StraightSide[]) {
  const { sides } = statement
  Object.assign(statement, {
    without,
    sides: (sides.length > 0 ? sides : PLOT_SIDES).filter((side) => !without.includes(side)),
  })
}

/** "The left hedge shades the vegetables: cut it to 1.2 m". */
const isToldOfLine = ({ line, article, sides, verb, own }: Clause) =>
  line !== null &&
  article === 'definite' &&
  sides.length > 0 &&
  (verb === null || verb === 'change') &&
  findNouns(own)[0]?.id === line

const isVerbAlone = ({ verb, own }: Clause) =>
  own.length < 2 && ((verb !== null && verb !== 'make') || unknownWords(own).length > 0)

/** Of what is to come instead nothing is known here. */
const NOTHING_MEANT: EdgeReading = { statements: [], heard: [], taken: [] }

/** "At the front | no hedge". */
type Ahead = Pick<Stretch, 'sides' | 'said'> & Partial<Pick<Clause, 'verb'>>

/** "Remove 3 m of the hedge", "take it out where we drive in, 3 m": the rest of it stays. */
const asWayThrough = (statement: Statement): Statement =>
  statement.does === 'remove' && statement.line && statement.tokens.some(({ unit }) => unit === 'm')
    ? { ...statement, does: 'open' }
    : statement

/** "Not the whole hedge, just the one at the back". */
function partedAtOnly(segment: Segment): Segment[] {
  const at = segment.refused ? segment.tokens.findIndex(({ text }) => ONLY.test(text)) : -1
  if (at < 1) return [segment]
  return [
    { ...segment, tokens: segment.tokens.slice(0, at) },
    { ...segment, refused: false, isFirst: false, tokens: segment.tokens.slice(at) },
  ]
}

/** The one before where it only says more of that. */
function statementOf(
  clause: Clause,
  statements: readonly Statement[],
  ahead: Ahead,
  spokenOf: Line | null,
): Statement | null {
  const { segment, verb, own, doing, line, isNew, isWay, measure, has, said } = clause
  const before = statements.at(-1)
  if (clause.isOthers && before?.sides.length === 0) before.sides = before.gate?.sides ?? []
  const sides = clause.isOthers
    ? sidesBut(statements.flatMap((one) => one.sides))
    : clause.sides.length > 0
      ? clause.sides
      : ahead.sides.length > 0
        ? [...ahead.sides]
        : isIt(clause)
          ? [...(before?.sides ?? [])]
          : []
  const words = [...said, ...ahead.said, ...doing, ...own.filter(({ text }) => SMALL.test(text))] // the rest is for who makes it, or is named
  const make = (does: Statement['does'], more: Partial<Statement> = {}): Statement => ({
    ...{ does, line: line ?? spokenOf, sides, tokens: own, said: words },
    ...more,
  })
  const hasGate = has(GATE)
  const isElsewhere = clause.sides.length > 0 || clause.isOthers
  const isOtherLook = measure !== undefined || (before?.sides.length !== 0 && hasDetail(own)) // "white in front and grey at the back"
  if (before?.does === 'make' && isElsewhere && isOtherLook && !line && !verb && !hasGate) {
    const isDescribed = hasDetail(own.filter(({ unit }) => unit !== 'm'))
    const isShared =
      segment.joint === 'and' && !isDescribed && before.tokens.every(({ unit }) => unit !== 'm')
    if (isShared && before.sides.length > 0) {
      before.sides = [...new Set([...before.sides, ...sides])] // "panels on the sides and at the back, 1.8 m"
      return Object.assign(withMore(before, own, words), { isMore: true })
    }
    const look = isDescribed ? [] : before.tokens.filter(({ unit }) => unit !== 'm')
    if (before.sides.length === 0) before.sides = sidesBut(sides) // "a 2 m fence, but 1 m in front"
    return make('make', { line: before.line, tokens: [...look, ...own], isLikeBefore: true })
  }
  const isOff =
    verb === 'remove' ||
    verb === 'cut' ||
    verb === 'replace' ||
    (!isNew &&
      VERB_WORDS.findAll(segment.tokens).some(
        ({ id, from }) =>
          id === 'remove' && /^(?:l[ae]?|les|it|them)$/.test(segment.tokens[from - 1]?.text ?? ''),
      )) // "la haie, on l'enlève"
  if (has(ON_TOP)) return null
  if (hasGate && line && !isNew && !segment.refused && verb !== 'remove') return make('open', { hasGate }) // "a gate in the back hedge"
  const isOfGate = hasGate || (spokenOf === 'fence' && has(/^(?:larg|wid|etroit|narrow)/))
  if (isOfGate && !line && !before && (measure || isResizing(verb))) return null // "a wider gate"
  const isOfBefore = line === null && clause.sides.length === 0 && !clause.isOthers && !segment.refused
  if (before?.does === 'make' && isOfBefore && isResizing(verb))
    return Object.assign(withMore(before, own, [...words, ...doing]), { isMore: true, verb })
  if (before?.does === 'alter' && isOfBefore && (isResizing(verb) || (measure && (verb || isIt(clause))))) {
    const told = measure ? before.tokens.filter(({ unit }) => unit === 'm') : [] // "it is 2 m high, cut it to 1.2 m"
    before.tokens = before.tokens.filter((token) => !told.includes(token))
    if (isResizing(verb)) before.verb = verb
    return withMore(before, [...own, ...doing], [...words, ...told])
  }
  if (isWay) {
    const tokens = measure && !own.includes(measure) ? [...own, measure] : own
    const isRemoved = sides.length === 0 && before?.does === 'remove' && before.line !== null // "cut the hedge where we drive in, it takes a 4 m gap"
    return isRemoved
      ? Object.assign(withMore(before, tokens, words), { does: 'open', hasGate })
      : make('open', { hasGate, tokens })
  }
  if (has(UNTOUCHED)) return make('keep') // "on ne touche à rien"
  if (has(NOTHING) && !isNew) {
    const open = sides.length > 0 ? sides : (before?.sides ?? [])
    return open.length > 0 ? make('remove', { line: null, sides: open }) : null
  }
  const isWantedOnly =
    (verb === 'make' || verb === null) &&
    line !== null &&
    !isNew &&
    sides.length > 0 &&
    has(ONLY) &&
    !has(/^soi(?:t|ent)$/) // « je voudrais que la haie du fond soit en charme »
  if (verb === 'keep' || has(STAYING) || (isWantedOnly && !measure))
    return make('keep', { isOnly: has(ONLY) })
  if (clause.isDisliked) return null // "I don't like the back hedge, make it lower"
  if (segment.refused) {
    if (before && measure) return withMore(before, own, words)
    const isWanted =
      (verb === null || verb === 'make') && unknownWords(own).every(({ text }) => SMALL.test(text)) // not "don't touch the back hedge"
    const isSpared = ahead.verb === 'remove' // "remove everything in front except the fence"
    return line && sides.length > 0 ? make(isWanted && !isSpared ? 'remove' : 'keep') : null
  }
  if (segment.joint === 'insteadOf' && line) {
    if (before?.does === 'make' && before.sides.length === 0) before.sides = sides
    return make('remove', { isReplaced: true, sides: sides.length > 0 ? sides : (before?.sides ?? []) })
  }
  if (isOff && before?.does === 'alter' && isOfBefore && isIt(clause))
    return Object.assign(withMore(before, own, words), { does: 'remove' }) // "this fence in wood is ugly, take it down"
  if (isOff && !(isNew && verb !== 'replace')) return make('remove', { ...(verb === 'replace' && { verb }) })
  const species = HEDGE_WORDS.find(own)
  if (segment.joint === 'by' && !line && FENCE_WORDS.find(own))
    return make('make', { line: 'fence', hasGate, sides: before?.sides ?? [] })
  if (segment.joint === 'by' && !line && species && before?.line === 'hedge')
    return Object.assign(before, { does: 'alter', tokens: own }) // "replace the hedge with hornbeam"
  if (segment.joint === 'by' && clause.isPlanted && before)
    return make('make', { line: 'hedge', sides: before.sides }) // "swap the front hedge for lavender"
  const isMade = line !== null && (isNew || segment.joint === 'by') && !isResizing(verb) && verb !== 'change'
  const isSaidOfBefore =
    before?.does === 'make' &&
    before.line === line &&
    !verb &&
    clause.article === null &&
    clause.sides.length === 0
  if (isMade && isSaidOfBefore && segment.joint === 'mark') return withMore(before, own, words) // "a fence, chain link"
  if (isMade) {
    const after = statements.findLast(({ does }) => does === 'remove')
    const isThere = sides.length === 0 && after && !clause.isBeside
    const isMore = clause.isOthers && statements.length > 0
    return make('make', {
      hasGate,
      isMore,
      isBeside: clause.isBeside,
      isPreferred: PREFERRING.test(segment.tokens[0]!.source) && sides.length > 0,
      ...(isThere && { sides: after.sides }),
    })
  }
  if (hasGate && before?.does === 'make')
    return Object.assign(withMore(before, [], words), {
      hasGate,
      gate: { sides: clause.sides, tokens: own },
    })
  if (hasGate && before?.does === 'alter') return null // "higher, and a gate for the car"
  if (hasGate && before) return Object.assign(withMore(before, own, words), { hasGate })
  const isOtherStyle = line === 'fence' && !isResizing(verb) && saysStyle(own)
  const isAltered = measure !== undefined || species !== null || isResizing(verb) || isOtherStyle
  if (before && !verb && !line && sides.length === 0 && !clause.isOthers && (measure || hasDetail(own)))
    return withMore(
      (before.isReplaced && statements.findLast(({ does }) => does === 'make')) || before,
      own,
      words,
    )
  if (isAltered && (line ?? spokenOf)) return make('alter', { ...(isResizing(verb) && { verb }) })
  return null
}

/** "The fence in metal", and neither "the metal fence" nor « c’est moche, cette clôture en bois ». */
export const saysStyle = (tokens: readonly Token[]) =>
  !tokens.some(({ text }) => IS_UGLY.test(text)) &&
  FENCE_WORDS.findAll(tokens).some(({ from }) =>
    findNouns(tokens.slice(0, from)).some(({ id }) => id === 'fence'),
  )

/** "The hedge in front is too high, cut it to a metre". */
const isIt = ({ line, own, segment }: Clause) =>
  line === null && [...own, ...segment.tokens].some(({ text }) => PRONOUNS.has(text) || text === 'there')

const SMALL =
  /^(?:open|ouverte?|libre|free|restent|bare|vide|give|essence|species|sort|hedging|fencing|boundary|fence|cloture|behind|outside|side|portails?|portillons?|gate|gap|opening|ouverture|passage|privacy|there|instead|place|only|just|juste|seulement|uniquement|rien|nothing|all|it|la|le|les|them|hedge|haie|stay|stays|reste|restent|tout|toute|celle|one|off|out)s?$/

function withMore(statement: Statement, own: readonly Token[], said: readonly Token[]): Statement {
  statement.tokens = [...statement.tokens, ...own].toSorted((a, b) => a.start - b.start)
  statement.said.push(...said)
  return statement
}
