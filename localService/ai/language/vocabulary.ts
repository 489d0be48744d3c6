/** All words that are known, in one place: for mending slips of the finger, and for telling what is not known. */

import { GARDEN_STYLES } from '../../../shared/gardenStyles'
import type { Language } from '../../../shared/language'
import { CLADDING_WOODS, FINE_COLOURS, FINISHED_PARTS, LIKENED, STEPS, TEXTURES } from '../words/finishes'
import { FENCE_STYLES, HEDGE_SPECIES, POOL_KINDS, POOL_SHAPES, TERRACE_COVERS } from '../words/garden'
import { LEVELS, LOOKS, MIRRORED, PITCHES, ROOF_STYLES, ROOMS, SHAPES } from '../words/houses'
import {
  COLOURS,
  FACADES,
  FLOORINGS,
  PAINTS,
  PATH_MATERIALS,
  ROOFINGS,
  TERRACE_MATERIALS,
} from '../words/materials'
import { NOUNS } from '../words/nouns'
import { VIEWS } from '../words/objects'
import { OPENING_CHANGES } from '../words/openings'
import { ANCHORS, COMPASS, RELATIONS, TURNING } from '../words/places'
import {
  HOW_TO,
  MEASURES as MEASURES_ASKED,
  POLITE_OPENINGS,
  QUESTION_WORDS,
  UNSAFE,
} from '../words/questions'
import { expandShorthand } from '../words/shorthand'
import {
  AMOUNTS,
  ARTICLES,
  BREADTHS,
  JOINTS,
  LINKS,
  MEASURES,
  PLEASANTRIES,
  QUALIFIERS,
  REFUSALS,
  SECOND_THOUGHTS,
  SIZES,
  TALLNESSES,
  VERBS,
} from '../words/verbs'
import { LOOKING, VIEWPOINTS } from '../words/views'
import { settleBounds } from './bounds'
import { Lexicon } from './lexicon'
import { Speller } from './spelling'
import { fold, readTokens, type Token, written } from './tokens'

const DETAILS = [
  ...[LOOKS, MIRRORED, GARDEN_STYLES, ROOF_STYLES, SHAPES, LEVELS, POOL_SHAPES, POOL_KINDS, TERRACE_COVERS],
  ...[COLOURS, FACADES, PAINTS, ROOFINGS, TERRACE_MATERIALS, PATH_MATERIALS, HEDGE_SPECIES, FENCE_STYLES],
  LIKENED,
]
const SMALL_WORDS = [
  ...[VERBS, JOINTS, REFUSALS, ARTICLES, LINKS, AMOUNTS, MEASURES, SIZES],
  ...[PLEASANTRIES, SECOND_THOUGHTS],
]
const PLACES = [RELATIONS, ANCHORS, COMPASS, TURNING, VIEWS]

const speller = new Speller([
  ...[NOUNS, ...DETAILS, ...PLACES, ROOMS, PITCHES, OPENING_CHANGES],
  ...[FINISHED_PARTS, FINE_COLOURS, FLOORINGS, TEXTURES, CLADDING_WOODS],
  ...[...SMALL_WORDS, QUALIFIERS, TALLNESSES, BREADTHS],
  ...[QUESTION_WORDS, POLITE_OPENINGS, UNSAFE, HOW_TO, MEASURES_ASKED, LOOKING, VIEWPOINTS],
])
const pleasantries = new Lexicon<string>(PLEASANTRIES, QUALIFIERS)
const details = new Lexicon<string>(...DETAILS)
const wishWords = new Lexicon<string>(...DETAILS, NOUNS)
const steeringWords = new Lexicon<string>(...SMALL_WORDS, POLITE_OPENINGS)
const joints = new Lexicon<string>(JOINTS, LINKS)
const fillers = [
  pleasantries,
  details,
  new Lexicon<string>(AMOUNTS, ARTICLES, MEASURES, SECOND_THOUGHTS, RELATIONS, COMPASS, TURNING, ...STEPS),
]

/** Slips in long words, before any phrase is looked for: "antoher", "vegtable". */
export const withoutSlips = (text: string, language: Language) =>
  text.replace(/(?<!\p{L})\p{Ll}{6,}(?<!ies)(?!\p{L})/gu, (typed) => {
    const word = fold(typed)
    const { text: meant } = speller.correct(
      { text: word, source: word, start: 0, end: word.length },
      language,
    )
    return meant === word ? typed : meant
  })

/** For one answer the same few texts are read again and again. */
const lately = new Map<string, readonly Token[]>()
const MOST_LATELY = 16

/** Tokens of its own for every reader: they are marked as they are used. */
export function readRequest(text: string, language: Language): Token[] {
  const key = `${language} ${text}`
  let tokens = lately.get(key)
  if (!tokens) {
    const read = readTokens(expandShorthand(text, language), language)
    tokens = settleBounds(withoutBrackets(read).map((token) => speller.correct(token, language)))
    if (lately.size >= MOST_LATELY) lately.clear()
    lately.set(key, tokens)
  }
  return tokens.map((token) => ({ ...token }))
}

/** "A green (planted) roof": a word in brackets that more follows belongs to its neighbours; "(2) move the bench" counts none. */
const withoutBrackets = (tokens: readonly Token[]) =>
  tokens.filter(({ text, value }, i) => {
    const open = text === '(' ? i : text === ')' ? i - 2 : i - 1
    const isOneWord = tokens[open]?.text === '(' && tokens[open + 2]?.text === ')'
    const isItem = value !== undefined && /^(?:[,;:.]|\n)$/.test(tokens[open - 1]?.text ?? '.')
    return !isOneWord || !/^[a-z]/.test(tokens[open + 3]?.text ?? '') || (open === i - 1 && !isItem)
  })

export const hasDetail = (tokens: readonly Token[]) =>
  tokens.some((token) => token.value !== undefined && !isArticle(token)) || details.find(tokens) !== null

/** Only politeness, praise and numbers. */
export const saysNothing = (tokens: readonly Token[]) => leftOver(tokens, [pleasantries]).length === 0

/** The words that stand in no table of adjectives: what they ask for is not known. */
export const unknownWords = (tokens: readonly Token[]) => leftOver(tokens, fillers)

/** "The tall trees", "the trees of the neighbours": some of them, and who knows which. */
export const tellsWhich = (tokens: readonly Token[]) =>
  details.find(tokens) !== null ||
  tokens.some(({ text }) => SIZES_AND_AGES.has(text)) ||
  leftOver(tokens, [...fillers, ownGarden]).length > 0

export const isSentenceEnd = ({ text }: Token) => /^[.!?\n]$/.test(text)

/** Three sentences or more; "Two storeys. 150 m². Slate roof." is a list. */
export function isLetter(tokens: readonly Token[]): boolean {
  const ends = tokens.slice(0, -1).filter(isSentenceEnd).length
  return ends > 1 && tokens.length > WORDS_OF_ITEM * (ends + 1)
}
const WORDS_OF_ITEM = 8

/** What nobody used, as it was written: numbers, and words that do more than steer a sentence. */
export const leftAside = (tokens: readonly Token[]) => partsLeft(tokens).map(written)

export function partsLeft(tokens: readonly Token[]): Token[][] {
  const steering = steeringWords.findAll(tokens)
  const isSteering = tokens.map(
    (token, i) => !DESCRIBING.test(written([token])) && steering.some(({ from, to }) => from <= i && i < to),
  )
  const wishful = wishWords.findAll(tokens)
  const isTold = isLetter(tokens) ? toldIn(tokens) : null // who tells much doesn't wish with every word
  const isLeft = tokens.map((token, i) => {
    if (token.isUsed || token.isLeft) return !token.isUsed
    if (isTold?.[i]) return token.unit !== undefined || wishful.some(({ from, to }) => from <= i && i < to)
    return token.value === undefined ? /^[a-z€$£]/.test(token.text) && !isSteering[i] : !isArticle(token)
  })
  const parts: Token[][] = []
  for (const [i, token] of tokens.entries()) {
    if (!isLeft[i]) continue
    const before = isLeft.lastIndexOf(true, i - 1)
    const isLink = (token: Token, k: number) => isSteering[before + 1 + k] && !/^(?:et|and)$/.test(token.text)
    const isOnePhrase = i > 0 && before >= 0 && tokens.slice(before + 1, i).every(isLink)
    const from = isOnePhrase && i - before <= LONGEST_LINK ? before + 1 : null
    const to = token.unit === undefined && token.value !== undefined ? endOfCounted(tokens, i) : i + 1
    if (from === null) parts.push(tokens.slice(i, to))
    else parts.at(-1)!.push(...tokens.slice(from, to))
  }
  return parts
}

/** The sentences with somebody in them: "We moved here in May", and not "Georgian front, very symmetrical". */
function toldIn(tokens: readonly Token[]): boolean[] {
  let from = 0
  return tokens.flatMap((token, i) => {
    if (!isSentenceEnd(token) && i < tokens.length - 1) return []
    const sentence = tokens.slice(from, i + 1)
    from = i + 1
    return sentence.map(() => sentence.some(({ text }) => SOMEBODY.test(text)))
  })
}

const SOMEBODY =
  /^(?:i|we|he|she|they|you|my|our|his|her|their|us|me|it|that|this|there|je|j|nous|on|il|elle|ils|elles|tu|vous|mon|ma|mes|notre|nos|son|sa|ses|moi|c|ca|qui)$/

/** They look like verbs, and say how a thing is to be. */
const DESCRIBING = /^(?:surélev|ferm|color|agrandi)ée?s?$/i

/** In words: "identical to the one on the terrace". */
const LONGEST_LINK = 5

/** The numbers beyond what can be built, with what is counted. */
export const limitsIn = (tokens: readonly Token[]) =>
  tokens.flatMap(({ limit, unit }, i) =>
    limit ? [{ ...limit, unit, said: written(tokens.slice(i, unit ? i + 1 : endOfCounted(tokens, i))) }] : [],
  )

/** "6 personnes", not "6". */
const endOfCounted = (tokens: readonly Token[], at: number) =>
  /^\p{L}/u.test(tokens[at + 1]?.text ?? '') && !joints.matchAt(tokens, at + 1) ? at + 2 : at + 1

/** "Un", "une", "one". */
const isArticle = (token: Token) => token.value === 1 && /^\p{L}/u.test(written([token]))

const ownGarden = new Lexicon({ garden: ANCHORS.garden })
const SIZES_AND_AGES = new Set(
  'grand grands grande grandes petit petits petite petites gros vieux premier dernier autres big small large little tall old new first last other'.split(
    ' ',
  ),
)

function leftOver(tokens: readonly Token[], tables: readonly Lexicon<string>[]): Token[] {
  const known = tables.flatMap((table) => table.findAll(tokens))
  return tokens.filter(
    ({ text }, i) => /^[a-z]/.test(text) && !known.some(({ from, to }) => from <= i && i < to),
  )
}
