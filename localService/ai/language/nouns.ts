/** The things that a part of a sentence names, each with the words that belong to it. */

import { FINE_COLOURS } from '../words/finishes'
import { PLANTS } from '../words/garden'
import { FACADE_SIDES, HOUSE_PARTS, HOUSES } from '../words/houses'
import { COLOURS, PLAIN_COLOURS } from '../words/materials'
import { isIn, NO_THINGS, NOUNS, type Noun } from '../words/nouns'
import { OPENINGS, SERVICES } from '../words/objects'
import { AMOUNTS, ARTICLES, LINKS, PLEASANTRIES, QUALIFIERS } from '../words/verbs'
import { isOnlyDescribing } from './describingNouns'
import { mark } from './details'
import { Lexicon, type Match } from './lexicon'
import { type Token, textOf, written } from './tokens'

export type Article = keyof typeof ARTICLES

export interface Named {
  noun: Noun
  word: Token[] // the noun as it was written
  tokens: Token[] // with its number, its article and what describes it
  mentions: Noun[] // named only to say more: the garage of "a path to the garage"
  article: Article | null // "the pool" speaks of one that is there
  count: number | null
  counted: Token | null // the token of that number
}

const nounWords = new Lexicon(NOUNS)
const colourWords = new Lexicon<string>(COLOURS, PLAIN_COLOURS, FINE_COLOURS)
const noThings = new Lexicon(NO_THINGS)
const articleWords = new Lexicon(ARTICLES)
const linkWords = new Lexicon(LINKS)
const amountWords = new Lexicon(AMOUNTS)
const pleasantries = new Lexicon<string>(PLEASANTRIES, QUALIFIERS)
const sideWords = new Lexicon(FACADE_SIDES)

export const findNounAt = (tokens: readonly Token[], at: number) => nounWords.matchAt(tokens, at)

/** The olive of "olive green" and the light of "light grey" are no things. */
export function findNouns(tokens: readonly Token[]): Match<Noun>[] {
  const colours = colourWords.findAll(tokens).filter(({ from, to }) => to - from > 1)
  const others = [...colours, ...noThings.findAll(tokens)]
  return nounWords
    .findAll(tokens)
    .filter((noun) => !others.some(({ from, to }) => from <= noun.from && noun.to <= to))
    .filter((noun, i, all) => !isColourOf(all[i - 1], noun, tokens))
    .filter((noun) => {
      const isBeforeThing = nounWords.matchAt(tokens, noun.to) !== null
      return !isOnlyDescribing(noun, { tokens, isBeforeThing })
    })
}

/** "Paint the fence lilac", and not "the hedge lavender". */
const isColourOf = (before: Match<Noun> | undefined, { id, from }: Match<Noun>, tokens: readonly Token[]) =>
  before?.to === from &&
  isIn(PLANTS, id) &&
  !isIn(PLANTS, before.id) &&
  colourWords.matchAt(tokens, from) !== null &&
  articleBefore(tokens, before.from) === 'definite'

/** Each noun takes the words from its number or article up to the next noun's. */
export function readNouns(tokens: readonly Token[]): Named[] {
  const read: Reading[] = []
  let after = 0
  for (const match of findNouns(tokens)) {
    const previous = read.at(-1)
    if (previous && isNumberOfRoom(previous.match, match, tokens)) after = previous.match.to + 1
    const start = startOf(tokens, match.from, after)
    if (previous && isSameThing(previous.match, match, tokens))
      previous.match = { ...previous.match, to: match.to }
    else if (
      previous &&
      (isMentioned(previous.match, match, tokens, start) ||
        (previous.mentions.at(-1) === match.id && match.from === after)) // "à fleurs roses"
    ) {
      previous.mentions.push(match.id)
      const counted = countBefore(tokens, match.from, after)
      const isPlanted = isIn(PLANTS, match.id) && isIn(PLANTS, previous.match.id)
      if (counted && (isPlanted || match.id === 'vegetables')) {
        previous.counted = counted // "un verger de 6 arbres", "un potager de 4 carrés"
        mark(tokens.slice(match.from, match.to))
      }
    } else if (previous && isAdjective(previous.match, match, tokens)) {
      Object.assign(previous, { match, mentions: [previous.match.id] })
    } else read.push({ match, start, after, mentions: [] })
    after = match.to
  }
  return read.map(({ match, start, after, mentions, counted: ofMention }, i) => {
    const counted = ofMention ?? countBefore(tokens, match.from, after)
    return {
      noun: match.id,
      word: tokens.slice(match.from, match.to),
      tokens: tokens.slice(isDescribedBefore(read.slice(0, i), match) ? 0 : start, read[i + 1]?.start),
      mentions,
      article: articleBefore(tokens, match.from),
      count: counted?.value ?? null,
      counted,
    }
  })
}

/** "Lavender bushes" are lavender, and a "banc de jardin" is a bench. */
const isSameThing = (before: Match<Noun>, { id, from }: Match<Noun>, tokens: readonly Token[]) =>
  id === 'garden'
    ? before.to === from - 1 && tokens[before.to]!.text === 'de'
    : isIn(PLANTS, before.id) &&
      before.to === from &&
      (id === 'arbuste' || id === 'feuillu' || id === 'fleuri')

/** "Bedroom 2 walls" are those of the second bedroom, and no two walls. */
const isNumberOfRoom = ({ id, to }: Match<Noun>, next: Match<Noun>, tokens: readonly Token[]) =>
  ROOMS.has(id) &&
  OF_ROOM.includes(next.id) &&
  next.from > to &&
  isPlainNumber(tokens[to]!) &&
  !isPlural(tokens.slice(to - 1, to))

const OF_ROOM: readonly Noun[] = ['facade', 'window', 'door', 'joinery', 'storeys']

interface Reading {
  match: Match<Noun>
  start: number // of the words that belong to it
  after: number // the end of the noun before
  mentions: Noun[]
  counted?: Token | null // said of what is mentioned
}

/** "A modern two-storey house": what stands before the storeys is said of the house. */
const isDescribedBefore = (before: readonly Reading[], { id }: Match<Noun>) =>
  before.length === 0 || (isIn(HOUSES, id) && before.every(({ match }) => isIn(HOUSE_PARTS, match.id)))

/** "A cypress hedge", "lavender shutters", "an oak table", "the kitchen walls". */
function isAdjective(before: Match<Noun>, { id, from }: Match<Noun>, tokens: readonly Token[]): boolean {
  const isBeside = before.to === from && !isPlural(tokens.slice(before.from, before.to))
  if (before.id === 'garden') return isBeside && tokens[before.from]!.text === 'garden' // "a garden pond"
  if (isIn(PLANTS, before.id)) return !isIn(PLANTS, id) && (GROWN_WITH.has(id) || isBeside)
  if (id === 'lighting' || id === 'heating') return isBeside // "pool lights"
  if (before.id === 'car') return isBeside && (id === 'garage' || id === 'carport' || isIn(OPENINGS, id)) // "a 3 car garage", "the car door"
  if (id === 'gate' || FURNISHING.test(tokens[from]!.text))
    return isBeside && /^(?:pool|terrace|patio|garage)$/.test(tokens[before.from]!.text) // "the garage gate", "pool loungers"
  if (before.id === 'shape') return isBeside && (id === 'pool' || id === 'terrace') // "an L shaped pool"
  const isFloor = id === 'storeys' && tokens[from]!.text === 'floor'
  const isPart = (isIn(OPENINGS, id) || PARTS_OF_ROOMS.has(id)) && !FRENCH_PARTS.test(tokens[from]!.text)
  if (HAVE_WALLS.has(before.id)) return isBeside && isPart // "the shed walls"
  return isBeside && ROOMS.has(before.id) && (isFloor || isPart)
}

const FURNISHING = /^(?:bench(?:es)?|loungers?|chairs?|parasols?|umbrellas?|tables?)$/

/** They come first: "garage toit ardoise" is a list. */
const FRENCH_PARTS = /^(?:toit|mur|facade|enduit|crepi|bardage|fenetre|porte|baie)/

export const ROOMS = new Set<Noun>([
  ...(['bedroom', 'bathroom', 'suite', 'office', 'laundry', 'pantry', 'usualRoom', 'garage'] as const),
])
/** The garage is none to live in. */
export const isRoom = (noun: Noun | null) => noun !== null && noun !== 'garage' && ROOMS.has(noun)
const PARTS_OF_ROOMS = new Set<Noun>(['facade', 'covering', 'roof'])
/** Outside the house, with a roof or walls of their own. */
export const HAVE_WALLS: ReadonlySet<Noun> = new Set<Noun>([
  'shed',
  'pergola',
  'carport',
  'greenhouse',
  'barn',
])

const GROWN_WITH = new Set<Noun>(['hedge', 'flowers', 'shrubs', 'garden'])

/** Their colour may be called after a plant: "volets lavande", "maison rose". */
const COLOURED = new Set<Noun>(['shutters', 'joinery', 'facade', 'covering', 'window'])

function isMentioned(
  before: Match<Noun>,
  { id, from: at }: Match<Noun>,
  tokens: readonly Token[],
  from: number,
) {
  const isParked = id === 'car' && ['garage', 'carport', 'parking'].includes(before.id)
  const isColour = isIn(PLANTS, id) && (COLOURED.has(before.id) || isIn(HOUSES, before.id)) && at === from
  const isClad = id === 'covering' && before.id === 'fence'
  const isShaped = id === 'shape' && (before.id === 'pool' || before.id === 'terrace') // "une piscine en L"
  const isInBloom = id === 'fleuri' && isIn(PLANTS, before.id) && tokens[at - 1]?.text === 'a' // "un arbre à fleurs"
  const isPartOf = // "le toit du cabanon"
    from === before.to &&
    tokens[from]!.text === 'du' &&
    (HAVE_WALLS.has(id) || id === 'garage') &&
    (isIn(OPENINGS, before.id) || PARTS_OF_ROOMS.has(before.id))
  const isStart = // "une allée en pavés du garage à la rue"
    before.id === 'path' && /(?:^| )(?:du|de la|de l)$/.test(textOf(tokens.slice(Math.max(0, at - 2), at)))
  if (isInBloom || isPartOf || isStart) return true
  if (isParked || isColour || isClad || isShaped || id === before.id) return true
  if (isIn(SERVICES, id) || id === 'price' || (id === 'covering' && before.id === 'roof')) return false
  if (from === 0 || !linkWords.matchAt(tokens, from - 1)) return false
  if (id === 'storeys' && isIn(HOUSE_PARTS, before.id)) return false // "3 bedrooms and a garage on a single level"
  const isOfHouse = isIn(HOUSES, before.id) || before.id === 'storeys' || before.id === 'shape'
  return !(isOfHouse && (isIn(HOUSE_PARTS, id) || MISSING_PARTS.has(id))) // "une maison de plain-pied de 4 chambres"
}

const MISSING_PARTS = new Set<Noun>(['basement', 'stilts', 'balcony', 'veranda', 'roofTerrace', 'mezzanine'])

/** English words that describe what comes after them: "white house black roof", "2 bedroom flat roof house". */
const DESCRIBES_NEXT =
  /^(?:white|black|gr[ae]y|blue|green|red|yellow|brown|pink|cream|flat|pitched|slate|stone|brick|wooden|timber|metal|steel|tiled|glass)$/

const isSaidOfNext = (tokens: readonly Token[], at: number) =>
  DESCRIBES_NEXT.test(tokens[at]!.text) && !/^(?:in|of)$/.test(tokens[at - 1]?.text ?? '')

/** Where the words before a noun begin that belong to it: "3 grands" of "3 grands oliviers". */
function startOf(tokens: readonly Token[], noun: number, after: number): number {
  let start = noun
  for (let i = noun - 1; i >= Math.max(after, noun - 3); i--) {
    if (isPlainNumber(tokens[i]!) || articleWords.matchAt(tokens, i) || isSaidOfNext(tokens, i)) start = i
    else if (
      linkWords.matchAt(tokens, i) ||
      !(pleasantries.matchAt(tokens, i) ?? sideWords.matchAt(tokens, i))
    )
      break
  }
  return start
}

export function articleBefore(tokens: readonly Token[], noun: number): Article | null {
  for (let i = noun - 1; i >= Math.max(0, noun - 4); i--) {
    const article = articleWords.matchAt(tokens, i)
    const isOfTheOne =
      /^(?:du|des)$/.test(tokens[i]!.text) &&
      tokens
        .slice(tokens.slice(0, i).findLastIndex(({ text }) => text === ',') + 1, i)
        .some((token) => articleWords.matchAt(tokens, tokens.indexOf(token)))
    if (isOfTheOne) return 'definite' // "la couleur du banc"
    if (isSomeOf(tokens, i)) return 'indefinite' // "mets de la pelouse"
    if (article) return article.id
    if (linkWords.matchAt(tokens, i)) return null // "make it into a window"
  }
  return null
}

const isSomeOf = (tokens: readonly Token[], at: number) =>
  /^la?$/.test(tokens[at]!.text) &&
  tokens[at - 1]?.text === 'de' &&
  (at === 1 ||
    /^(?:met|mets|mettre|mettez|plante[rz]?|ajoute[rz]?|veux|voudrais|avec|pose[rz]?|seme[rz]?)$/.test(
      tokens[at - 2]!.text,
    ))

function countBefore(tokens: readonly Token[], noun: number, after: number): Token | null {
  for (let i = noun - 1; i >= Math.max(after, noun - 4); i--) {
    const token = tokens[i]!
    if (isPlainNumber(token)) return token
    if (/^l[ae]$/.test(token.text)) return null // "2 places le carport"
    if (/^an?$/.test(token.text) && !/^l[ae]?$/.test(tokens[i + 1]!.text)) return null // "for ten under a pergola", not "trois à l’étage"
    if (token.unit) continue // "two 80 m² houses", "two 6 ft long benches"
    if (token.value !== undefined || amountWords.matchAt(tokens, i)?.id === 'many') return null
  }
  return null
}

/** "Oliviers", "olive trees". */
export function isPlural(word: readonly Token[]): boolean {
  const link = word.findIndex(({ text }, i) => i > 0 && /^(?:a|d|de|du|pour|of|for)$/.test(text)) // one "abri à vélos"
  return (link < 0 ? word : word.slice(0, link)).some(
    ({ text }) => /(?:[^s]s|eaux)$/.test(text) && !SINGULAR_S.has(text),
  )
}

const SINGULAR_S = new Set('cypres cypress cactus iris hibiscus crocus sports'.split(' '))

export const isPlainNumber = ({ value, unit }: Token) => value !== undefined && unit === undefined

/** "2 bedrooms", "deux chambres", and no "une chambre pour elle". */
export const isFigure = (counted: Token | null) =>
  counted !== null && (counted.value !== 1 || /^\d/.test(written([counted])))
