/** Reads one part of a request: its verb, its place and the things that it names. */
import type { Noun } from '../../words/nouns'
import { isResizing, LINKS, type Verb } from '../../words/verbs'
import { mark } from '../details'
import { Lexicon } from '../lexicon'
import { articleBefore, findNouns, readNouns } from '../nouns'
import { isPlaced, type PlacePhrase, takePlace } from '../places'
import type { Joint, Segment } from '../segments'
import { takeVerb } from '../takeVerb'
import type { Token } from '../tokens'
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
    wishes.findLast(({ noun }) => noun !== null && !(told.isAmidst && noun === 'storeys')) ?? // "a path between them"
    wishes.at(-1) ??
    (selected ? { noun: selected, place: {} } : undefined)
  const place = besideIt(atEnd(where, wishes.at(-1)) ?? told, it)
  const { own, doing, said: typed } = takeVerb(rest)
  mark(doing)
  const said = typed === 'remove' && goesThere([...doing, ...own], where) ? 'move' : typed
  const lasting = isFirst && before.verb === 'keep' ? null : before.verb // "keep the trees. 3 bedrooms"
  const verb = VERB_OF_JOINT[joint] ?? said ?? lasting
  const isPreferred =
    !said && verb === 'remove' && (own.some(({ text }) => PREFERRING.test(text)) || isInstead(own))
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

/** "… just grass there", "juste de l'herbe": it takes the place of what goes. */
const isInstead = (own: readonly Token[]) =>
  /^(?:just|juste)$/.test(own[0]?.text ?? '') &&
  (/^(?:an?|some|de|du|des)$/.test(own[1]?.text ?? '') || /^(?:there|instead|place)$/.test(own.at(-1)!.text))
const PREFERRING = /^(?:prefer|rather)/

/** "The bench should go next to the pool". */
const goesThere = (words: readonly Token[], where: readonly PlacePhrase[]) => {
  const go = words.find(({ text }) => text === 'go')
  return go !== undefined && where.some(({ place, tokens }) => isPlaced(place) && tokens[0]!.start > go.start)
}

/** "The leaves of the tree" is not the tree, nor is "an awning above the door" a door. */
function isOfUnknown(tokens: readonly Token[]): boolean {
  const noun = findNouns(tokens)[0]
  if (!noun || articleBefore(tokens, noun.from) !== 'definite') return false
  const before = tokens.slice(0, noun.from)
  const link = before.findLastIndex((_, i) => linkWords.matchAt(tokens, i) !== null)
  return link > 0 && unknownWords(before.slice(0, link)).length > 0
}
