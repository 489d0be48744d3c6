/** Reads one part of a request: its verb, its place and the things that it names. */
import type { Noun } from '../../words/nouns'
import { isResizing, LINKS, type Verb } from '../../words/verbs'
import { mark } from '../details'
import { Lexicon } from '../lexicon'
import { articleBefore, findNouns, readNouns } from '../nouns'
import { isPlaced, type PlacePhrase, takePlace } from '../places'
import { isPreferring } from '../preferring'
import type { Joint, Segment } from '../segments'
import { takeVerb } from '../takeVerb'
import { type Token, textOf } from '../tokens'
import { unknownWords } from '../vocabulary'
import { atEnd, besideIt, standingPlace } from './beside'
import type { Part, Wish } from './wish'

const linkWords = new Lexicon(LINKS)

interface Before {
  wishes: readonly Wish[]
  selected: Noun | null
  verb: Verb | null
  isOfParts: boolean
}

export function readPart({ joint, refused, tokens, isFirst = false }: Segment, before: Before): Part {
  const { wishes, selected } = before
  const { place: told, rest, where } = withoutSizedThing(takePlace(tokens))
  const it =
    (told.on || told.isUnder ? standingPlace(wishes, selected) : undefined) ??
    (told.isHalfway ? wishes.findLast(({ noun }) => noun === 'path') : undefined) ??
    wishes.findLast(({ noun }) => noun !== null && !(told.isAmidst && noun === 'storeys')) ?? // "a path between them"
    wishes.at(-1) ??
    (selected ? { noun: selected, place: {} } : undefined)
  const place = besideIt(atEnd(where, wishes.at(-1)) ?? told, it)
  const { own, doing, said: typed } = takeVerb(rest)
  mark(doing)
  const goes = goesThere(typed, [...doing, ...own], where)
  const isFitted = typed === 'move' && doing.some(({ text }) => FITTING.test(text))
  const said = (goes || isFitted) && isNewOne(own) ? 'make' : goes ? 'move' : typed
  const isReason = joint === 'mark' && SUBJECT.test(own[0]?.text ?? '') // "a smaller terrace, it eats up the lawn"
  const lasting = isReason || (isFirst && before.verb === 'keep') ? null : before.verb // "keep the trees. 3 bedrooms"
  const verb = VERB_OF_JOINT[joint] ?? said ?? lasting
  const isPreferred = !said && verb === 'remove' && (own.some(isPreferring) || isInstead(tokens))
  return {
    ...{ joint, refused, isFirst, said, doing, own, place, where },
    isOfParts: joint === 'partOf' || (before.isOfParts && joint === 'and'), // "4 bedrooms, of which 2 small and one large"
    verb: isPreferred ? 'make' : verb, // "…, I prefer a fence"
    nouns: isOfUnknown(own) ? [] : readNouns(own),
  }
}

/** "Half the size for the pool, please": it is no place there. */
function withoutSizedThing(found: ReturnType<typeof takePlace>): ReturnType<typeof takePlace> {
  const [first, ...others] = found.where
  const isOfThing =
    first && /^(?:for|of|pour|de)$/.test(first.tokens[0]!.text) && findNouns(first.tokens).length > 0
  if (!isOfThing || others.length > 0 || findNouns(found.rest).length > 0) return found
  const { said } = takeVerb(found.rest)
  const isSized = isResizing(said) || said === 'double' || said === 'halve'
  return isSized ? { place: {}, where: [], rest: [...found.rest, ...first.tokens] } : found
}

const VERB_OF_JOINT: { readonly [J in Joint]?: Verb } = {
  by: 'make',
  insteadOf: 'replace',
  noMore: 'remove',
}

/** "… just grass there", "and grass it over": it takes the place of what goes. */
const isInstead = (own: readonly Token[]) =>
  !/^(?:the|l[ae]s?|my|our|m[ao]n|mes|nos|notre)$/.test(own[0]?.text ?? '') &&
  (/^juste? (?:an?|some|de|du|des)\b/.test(textOf(own)) || INSTEAD.test(textOf(own)))
const INSTEAD =
  /^(?:let|have|get|more|plus|seed|sow)\b|\b(?:(?<!over )there|instead|place|it over|over it|dessus|(?:grass|turf|pave|gravel) it)\b/
const SUBJECT = /^(?:it|they|we|il|elle|ils|elles|ca|c)$/

/** "The bench should go next to the pool", "could the table go in the shade": it is not to be taken away. */
export function goesThere(verb: Verb | null, words: readonly Token[], where: readonly PlacePhrase[]) {
  const go = words.findIndex(({ text }) => text === 'go')
  if (go < 0 || !(verb === 'remove' || (verb === null && words.some(({ text }) => MAY.test(text)))))
    return false
  const isThere = ({ place, tokens }: PlacePhrase) =>
    (isPlaced(place) || place.inGarden) && tokens[0]!.start > words[go]!.start
  const after = words.slice(go)
  const isStep = after.some(({ unit }) => unit === 'm') || STEP.test(textOf(after)) // "it needs to go back a bit"
  return where.some(isThere) || isStep || after.some(({ text }) => SHADE.test(text))
}

const STEP = /\b(?:back|forwards?|left|right(?! (?:away|now))|further|farther|closer|nearer)\b/

/** "Tuck a small table in next to the bench". */
const FITTING = /^(?:tuck|squeeze|line|cale[rz]?|fourre[rz]?|glisse[rz]?|aligne[rz]?)$/

/** "Could two olive trees go by the gate" asks for two more. */
const isNewOne = (own: readonly Token[]) =>
  readNouns(own).some(
    ({ article, count }) => article === 'indefinite' || (article === null && count !== null),
  )

const MAY = /^(?:can|could|should|must|might|ought|better)$/
const SHADE = /^(?:shade|shady|sun|sunny)$/

/** "The leaves of the tree" is not the tree, nor is "an awning above the door" a door. */
function isOfUnknown(tokens: readonly Token[]): boolean {
  const noun = findNouns(tokens)[0]
  if (!noun || articleBefore(tokens, noun.from) !== 'definite') return false
  const before = tokens.slice(0, noun.from)
  const link = before.findLastIndex((_, i) => linkWords.matchAt(tokens, i) !== null)
  return link > 0 && unknownWords(before.slice(0, link)).length > 0
}
