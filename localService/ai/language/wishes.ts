/**
 * A request as a list of wishes: one thing each, with the words that belong to it.
 *
 * "Une maison de 120 m² avec une terrasse en bois" is a house with "120 m²" and a terrace with "en bois":
 * whoever builds the terrace reads nothing of the house.
 */
import {
  FENCE_STYLES,
  GARDEN_STYLES,
  HEDGE_SPECIES,
  PLANTS,
  POOL_KINDS,
  POOL_SHAPES,
  TERRACE_COVERS,
} from '../words/garden'
import { HOUSE_PARTS, HOUSES, LEVELS, LOOKS, ROOF_STYLES, SHAPES } from '../words/houses'
import { COLOURS, FACADES, PAINTS, PATH_MATERIALS, ROOFINGS, TERRACE_MATERIALS } from '../words/materials'
import { isIn, NOUNS, type Noun } from '../words/nouns'
import { VIEWS } from '../words/objects'
import { ANCHORS, COMPASS, RELATIONS, TURNING } from '../words/places'
import {
  AMOUNTS,
  ARTICLES,
  JOINTS,
  LINKS,
  PLEASANTRIES,
  REFUSALS,
  SECOND_THOUGHTS,
  VERBS,
  type Verb,
} from '../words/verbs'
import { Lexicon, type Match } from './lexicon'
import { type Place, takePlace } from './places'
import { cutIntoSegments, type Joint } from './segments'
import { Speller } from './spelling'
import { readTokens, type Token } from './tokens'

export interface Wish {
  noun: Noun | null // null for words that belong to nothing known
  tokens: Token[]
  mentions: Noun[] // named only to say more: the garage of "a path to the garage"
  place: Place
  verb: Verb | null
  refused: boolean
  article: 'definite' | 'indefinite' | null // "the pool" speaks of one that is there
  count: number | null
  joint: Joint
  parts: Wish[] // what it comes with: the deck of a pool, the chairs of a table
}

const DETAILS = [
  ...[LOOKS, GARDEN_STYLES, ROOF_STYLES, SHAPES, LEVELS, POOL_SHAPES, POOL_KINDS, TERRACE_COVERS],
  ...[COLOURS, FACADES, PAINTS, ROOFINGS, TERRACE_MATERIALS, PATH_MATERIALS, HEDGE_SPECIES, FENCE_STYLES],
]
const SMALL_WORDS = [VERBS, JOINTS, REFUSALS, ARTICLES, LINKS, AMOUNTS, PLEASANTRIES, SECOND_THOUGHTS]
const PLACES = [RELATIONS, ANCHORS, COMPASS, TURNING, VIEWS]

const speller = new Speller([NOUNS, ...DETAILS, ...SMALL_WORDS, ...PLACES])
const nounWords = new Lexicon(NOUNS)
const verbWords = new Lexicon(VERBS)
const articleWords = new Lexicon(ARTICLES)
const linkWords = new Lexicon(LINKS)
const pleasantries = new Lexicon(PLEASANTRIES)
const detailWords = new Lexicon<string>(...DETAILS)
const lookWords = new Lexicon(LOOKS)
const amountWords = new Lexicon(AMOUNTS)
const placeWords = new Lexicon<string>(RELATIONS, COMPASS, TURNING)

export const readRequest = (text: string): Token[] => readTokens(text).map(speller.correct)

export function readWishes(tokens: readonly Token[]): Wish[] {
  const wishes: Wish[] = []
  let verb: Verb | null = null
  for (const segment of cutIntoSegments(tokens)) {
    const { place, rest } = takePlace(segment.tokens)
    const firstNoun = nounWords.find(rest)
    const said = verbIn(rest, firstNoun)
    if (segment.joint === 'by')
      verb = 'make' // what comes instead of the old
    else if (said) verb = said
    const own = withoutVerbs(rest, firstNoun)
    const { joint, refused } = segment
    const nouns = nounsOf(own)
    for (const noun of nouns) {
      if (!said && turnsToNew(wishes.at(-1), noun)) verb = 'make'
      const wish = { place, verb, refused, joint, parts: [], ...noun }
      if (!joinOwner(wishes, wish)) wishes.push(wish)
    }
    if (nouns.length === 0 && (said || !addToEarlier(wishes, own, place))) {
      const article = articleBefore(own, own.length)
      wishes.push({
        place,
        verb,
        refused,
        joint,
        parts: [],
        noun: null,
        tokens: own,
        mentions: [],
        article,
        count: null,
      })
    }
    if (refused) verb = null // "don't remove the hedge, the pool": the pool is not to be removed either
  }
  return wishes
}

/** "Remove the hedge, a terrace instead": what comes after is new. */
const turnsToNew = (previous: Wish | undefined, { article }: Named) =>
  previous?.article === 'definite' && previous.verb !== null && article === 'indefinite'

/** What comes with something else, and is no wish of its own after it. */
const OWNERS: { readonly [N in Noun]?: readonly Noun[] } = {
  poolDeck: ['pool', 'spa'],
  chair: ['table'],
  gate: ['fence'],
  groundFloor: ['bedroom', 'suite', 'bathroom', 'office'],
}

function joinOwner(wishes: readonly Wish[], wish: Wish): boolean {
  const previous = wishes.at(-1)
  if (!previous?.noun || !wish.noun || previous.refused !== wish.refused || previous.verb !== wish.verb)
    return false
  const isDeck = wish.joint === 'with' && wish.tokens.some(({ text }) => text === 'deck') // "a pool with a timber deck"
  const noun = isDeck ? 'poolDeck' : wish.noun
  if (!OWNERS[noun]?.includes(previous.noun)) return false
  previous.parts.push({ ...wish, noun })
  return true
}

/** "I want to remove": the verb that says more than to make counts. */
function verbIn(tokens: readonly Token[], noun: Match | null): Verb | null {
  const verbs = verbWords
    .findAll(tokens)
    .filter(({ id, from }) => id === 'change' || !noun || from < noun.from)
  return (verbs.find(({ id }) => id !== 'make') ?? verbs[0])?.id ?? null
}

function withoutVerbs(tokens: readonly Token[], noun: Match | null): Token[] {
  const end = noun?.from ?? tokens.length
  const verbs = verbWords.findAll(tokens).filter(({ to }) => to <= end)
  return tokens.filter((_, i) => !verbs.some(({ from, to }) => from <= i && i < to))
}

type Named = Pick<Wish, 'tokens' | 'mentions' | 'article' | 'count'> & { noun: Noun }

/** Each noun takes the words from its number or article up to the next noun's. */
function nounsOf(tokens: readonly Token[]): Named[] {
  const parts: (Named & { from: number })[] = []
  const matches = nounWords.findAll(tokens)
  for (const [i, match] of matches.entries()) {
    const from = startOf(tokens, match.from)
    const after = matches[i - 1]?.to ?? 0
    const previous = parts.at(-1)
    if (previous && isMentioned(previous.noun, match.id, tokens, from)) previous.mentions.push(match.id)
    else {
      const mentions: Noun[] = []
      const isOfNext = previous && isIn(PLANTS, previous.noun) && isGrownWith(match.id) // "a cypress hedge"
      if (isOfNext) mentions.push(parts.pop()!.noun)
      const start = isOfNext ? previous.from : parts.length > 0 ? from : 0
      const article = articleBefore(tokens, match.from)
      parts.push({
        noun: match.id,
        tokens: [],
        mentions,
        from: start,
        article,
        count: countBefore(tokens, match.from, after),
      })
    }
  }
  return parts.map(({ from, ...part }, i) => ({ ...part, tokens: tokens.slice(from, parts[i + 1]?.from) }))
}

const isGrownWith = (noun: Noun) => ['hedge', 'flowers', 'shrubs', 'garden'].includes(noun)

function isMentioned(previous: Noun, noun: Noun, tokens: readonly Token[], from: number): boolean {
  if (noun === 'car' && (previous === 'garage' || previous === 'carport')) return true
  const before = tokens[from - 1]
  if (!before || !linkWords.matchAt(tokens, from - 1)) return false
  return !(isIn(HOUSES, previous) && isIn(HOUSE_PARTS, noun)) // "une maison de 4 chambres"
}

/** Where the words before a noun begin that belong to it: "3 grands" of "3 grands oliviers". */
function startOf(tokens: readonly Token[], noun: number): number {
  let start = noun
  for (let i = noun - 1; i >= Math.max(0, noun - 3); i--) {
    const isCount = isPlainNumber(tokens[i]!)
    if (isCount || articleWords.matchAt(tokens, i)) start = i
    else if (!pleasantries.matchAt(tokens, i) || linkWords.matchAt(tokens, i)) break
  }
  return start
}

function articleBefore(tokens: readonly Token[], noun: number): Wish['article'] {
  for (let i = noun - 1; i >= Math.max(0, noun - 4); i--) {
    const article = articleWords.matchAt(tokens, i)
    if (article) return article.id
  }
  return null
}

function countBefore(tokens: readonly Token[], noun: number, after: number): number | null {
  for (let i = noun - 1; i >= Math.max(after, noun - 3); i--) {
    const token = tokens[i]!
    if (isPlainNumber(token)) return token.value!
    if (token.value !== undefined) return null
  }
  return null
}

export const isPlainNumber = ({ value, unit }: Token) => value !== undefined && unit === undefined

/** Words without a noun say more about what came before; a look or a floor area about the house. */
function addToEarlier(wishes: readonly Wish[], tokens: readonly Token[], place: Place): boolean {
  const previous = wishes.at(-1)
  if (!previous) return false
  if (saysNothing(tokens)) {
    Object.assign(previous.place, place)
    return true
  }
  if (!tokens.some(({ value }) => value !== undefined) && !detailWords.find(tokens)) return false
  const house = wishes.findLast(({ noun, refused }) => isIn(HOUSES, noun) && !refused)
  const isOfHouse =
    lookWords.find(tokens) || tokens.some(({ unit, value = 0 }) => unit === 'm2' && value >= 40)
  const owner = house && isOfHouse ? house : previous
  owner.tokens.push(...tokens)
  Object.assign(owner.place, place)
  return true
}

/** Only politeness, praise and numbers. */
export const saysNothing = (tokens: readonly Token[]) => leftOver(tokens, [pleasantries]).length === 0

/** The words that stand in no table of adjectives: what they ask for is not known. */
export const unknownWords = (tokens: readonly Token[]) =>
  leftOver(tokens, [pleasantries, detailWords, placeWords, amountWords])

function leftOver(tokens: readonly Token[], tables: readonly Lexicon<string>[]): Token[] {
  const known = tables.flatMap((table) => table.findAll(tokens))
  return tokens.filter(
    (token, i) => token.value === undefined && !known.some(({ from, to }) => from <= i && i < to),
  )
}
