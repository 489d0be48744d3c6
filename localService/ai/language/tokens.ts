/**
 * A request as a list of words, numbers and marks, the same however it was typed: "120m²", "120 m2" and
 * "120 mètres carrés" are one token, and so are "1m20" and "1,2 m".
 *
 * Each token remembers where it stood, so that an answer can quote what the user wrote.
 */

import type { Language } from '../../../shared/language'
import { readWrittenNumber } from '../../../shared/numberWords'

export type Unit = 'm' | 'm2' | '°' | '%'

export interface Token {
  text: string // in lower case, without accents; digits for a number
  value?: number
  unit?: Unit
  factor?: number // of its unit, in metres or square metres
  by?: number // the second number of a size such as 8 x 4
  isLeast?: boolean // "at least 3 m"
  source: string // the whole request
  start: number // where the token stands in it
  end: number
  isModest?: boolean // "on a tight budget": said of the whole request
  like?: { id: string; name: string } // the look for which it stands: that of another thing
  refs?: readonly string[] // of the objects for which it stands: "it" instead of "the left one"
  isUsed?: boolean // the answer does something with it, or names it
  isLeft?: boolean // it says where something should be, and is not kept to
  storey?: StoreySaid // the part of the house of which this is said
  limit?: Limit // what is built instead of a number beyond what can be built
}

export interface StoreySaid {
  id: 'ground' | 'upper'
  said: readonly Token[]
}

export interface Limit {
  built: number[]
  isMost: boolean
}

/** A word that nobody typed, put for what was said in another way. */
export const inserted = (text: string, { source, start }: Token): Token => ({
  text,
  source,
  start,
  end: start,
  isUsed: true,
})

/** The words as phrases are looked for in them: lower case, no accents. */
export const textOf = (tokens: readonly Token[]) => tokens.map(({ text }) => text).join(' ')

/** The words as they were written. */
export const written = (tokens: readonly Token[]) =>
  tokens.length > 0
    ? tokens[0]!.source.slice(tokens[0]!.start, tokens.at(-1)!.end).slice(0, 60).replace(/\s+/g, ' ')
    : ''

/**
 * "r+1" is one word; "m" with a 2 that begins no longer number is a unit; hyphens and apostrophes part words,
 * but after a digit a mark is for feet or inches. "#e8dfd0" is one word.
 */
const PIECES =
  /#[\da-f]{6}(?![\da-z])|\br\s?\+\s?\d|m[²2](?![\d.,]*\d)|\d{1,3}(?:[ \u00a0\u202f]\d{3})+(?!\d)|\d{1,3}(?:[.,]\d{3})+(?!\d)|\d+(?:[.,]\d+)?|(?<=\d)['’′"”″](?!\p{L})|\p{L}+|[,;:.!?…()&+°%×*€£$\n]/giu

const FOOT = 0.3048
const INCH = 0.0254
const YARD = 0.9144

interface UnitWords {
  words: readonly string[]
  unit: Unit
  factor: number
  below?: number // of the smaller unit that may follow unnamed: the 20 of "1 m 20"
}

const named = (names: string, unit: Unit, factor: number, below?: number): UnitWords[] =>
  names.split(', ').map((name) => ({ words: name.split(' '), unit, factor, ...(below && { below }) }))

/** What may follow a number, longest first. */
const UNITS: readonly UnitWords[] = [
  ...named(
    'metre carre, metre care, m carre, square metre, square meter, sq metre, sq meter, sq m, sqm, m2, m 2',
    'm2',
    1,
  ),
  ...named(
    'sq . ft ., sq . ft, sq ft, square foot, square feet, sqft, sq feet, sq foot, ft2',
    'm2',
    FOOT ** 2,
  ),
  ...named('pied carre, pi ca, pi2', 'm2', FOOT ** 2),
  ...named('square yard, sq yd', 'm2', YARD ** 2),
  ...named('m, metre, meter', 'm', 1, 0.01),
  ...named('cm, centimetre, centimeter', 'm', 0.01),
  ...named('mm, millimetre, millimeter', 'm', 0.001),
  ...named("ft, feet, foot, ', ’, ′", 'm', FOOT, INCH),
  ...named('pied', 'm', FOOT, INCH),
  ...named('inch, inche, pouce, ", ”, ″', 'm', INCH),
  ...named('yard, yd', 'm', YARD),
  ...named('°, degre, degree', '°', 1),
  ...named('%, percent, per cent, pour cent, pourcent', '%', 1),
]

const BETWEEN_SIDES = ['x', '×', '*', 'par', 'by', 'sur']

/** The language tells what "2,000" is. */
export function readTokens(source: string, language: Language = 'fr'): Token[] {
  const pieces = Array.from(source.matchAll(PIECES), ({ 0: piece, index }) =>
    toToken(source, piece, index, language),
  )
  return joinSizes(joinUnits(joinNumberWords(pieces)))
}

export const fold = (text: string) =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('œ', 'oe').replaceAll('²', '2')

function toToken(source: string, piece: string, start: number, language: Language): Token {
  const text = fold(piece).replace(/\s/g, '')
  const place = { source, start, end: start + piece.length }
  if (!/^\d/.test(text)) return { text, ...place }
  const isGrouped = (language === 'fr' ? /^[1-9]\d*(?:\.\d{3})+$/ : /^[1-9]\d*(?:,\d{3})+$/).test(text)
  return numberToken(Number(isGrouped ? text.replace(/[.,]/g, '') : text.replace(',', '.')), place)
}

const numberToken = (value: number, place: Pick<Token, 'source' | 'start' | 'end'>): Token => ({
  ...place,
  text: String(value),
  value,
})

function joinNumberWords(pieces: readonly Token[]): Token[] {
  const words = pieces.map(({ text }) => text)
  const tokens: Token[] = []
  for (let i = 0; i < pieces.length; i++) {
    const piece = pieces[i]!
    const number = readWrittenNumber(words, i)
    if (!number || words[number.to] === 'peu') {
      tokens.push(number ? { ...piece, text: '1' } : piece) // "un peu" counts nothing
      continue
    }
    tokens.push(numberToken(number.value, { ...piece, end: pieces[number.to - 1]!.end }))
    i = number.to - 1
  }
  return tokens
}

function joinUnits(pieces: readonly Token[]): Token[] {
  const tokens: Token[] = []
  for (let i = 0; i < pieces.length; i++) {
    const piece = pieces[i]!
    const amount = amountAt(pieces, i)
    const isOf = amount && pieces[amount.to]?.text === 'de' // "une trentaine de m²"
    if (isOf && unitAt(pieces, amount.to + 1)) amount.to++
    const unit = amount && unitAt(pieces, amount.to)
    if (!unit) {
      tokens.push(piece)
      continue
    }
    const after = amount.to + unit.words.length
    const more = smallerAfter(pieces, after, unit)
    const value = round((amount.value + more.value) * unit.factor, unit.unit === 'm2' ? 1 : 3)
    const { source, start } = piece
    const token = numberToken(value, { source, start, end: pieces[more.to - 1]!.end })
    tokens.push({ ...token, unit: unit.unit, factor: unit.factor })
    i = more.to - 1
  }
  return tokens
}

interface Amount {
  value: number
  to: number // after its last piece
}

/** A number, "half a metre", "un demi mètre", "a foot". */
function amountAt(pieces: readonly Token[], at: number): Amount | null {
  const { text, value } = pieces[at]!
  if (value !== undefined) {
    if (value === 1 && HALF.has(pieces[at + 1]?.text ?? '')) return { value: 0.5, to: at + 2 }
    const half = afterAndHalf(pieces, at + 1)
    return half ? { value: value + 0.5, to: half } : { value, to: at + 1 }
  }
  const isOne = text === 'a' || text === 'an'
  if (isOne && HALF.has(pieces[at + 1]?.text ?? '')) return { value: 0.5, to: at + 2 }
  if (isOne) return (pieces[at + 1]?.text.length ?? 0) > 2 ? { value: 1, to: at + 1 } : null
  if (!HALF.has(text)) return null
  return { value: 0.5, to: at + (/^an?$/.test(pieces[at + 1]?.text ?? '') ? 2 : 1) }
}

const HALF = new Set(['half', 'demi', 'demie'])

/** Where "et demi" or "and a half" ends that begins here. */
function afterAndHalf(pieces: readonly Token[], at: number): number | null {
  const [joint, ...rest] = pieces.slice(at, at + 3).map(({ text }) => text)
  if (joint !== 'et' && joint !== 'and') return null
  const half = rest.findIndex((text) => HALF.has(text))
  return half === 0 || (half === 1 && rest[0] === 'a') ? at + half + 2 : null
}

const unitAt = (pieces: readonly Token[], at: number) =>
  isGrown(pieces, at)
    ? undefined
    : UNITS.find(({ words }) =>
        words.every((word, k) => pieces[at + k]?.text.replace(/(?<=..)s$/, '') === word),
      )

/** "3 pieds de lavande" are plants; "24 pieds de large" and "10 pieds de la maison" are feet. */
const isGrown = (pieces: readonly Token[], at: number) =>
  /^pieds?$/.test(pieces[at]?.text ?? '') &&
  /^de?$/.test(pieces[at + 1]?.text ?? '') &&
  !/^(?:la|le|l|les|ma|mon|notre|cote|diametre|(?:long|large|haut|profond)\w*)$/.test(
    pieces[at + 2]?.text ?? '',
  )

/** The 20 of "1m20" and "1 m 20", the half of "2 mètres et demi"; not the 3 of "8 m 3 oliviers". */
function smallerAfter(pieces: readonly Token[], at: number, { below, factor }: UnitWords): Amount {
  const half = afterAndHalf(pieces, at)
  if (half) return { value: 0.5, to: half }
  const [next, second] = [pieces[at], pieces[at + 1]]
  if (!below || !next || !/^\d\d?$/.test(next.text)) return { value: 0, to: at }
  const isNamed =
    second && (unitAt(pieces, at + 1)?.factor === below || (below === INCH && second.text === 'in'))
  const isWritten = next.start === pieces[at - 1]!.end // "1m20"
  const endsThere = !second || !/^\p{L}/u.test(second.text) || MEASURING.has(second.text)
  if (!isNamed && !isWritten && !endsThere) return { value: 0, to: at }
  return { value: (next.value! * below) / factor, to: at + (isNamed ? 2 : 1) }
}

const MEASURING = new Set([
  ...[...BETWEEN_SIDES, 'de', 'et', 'and', 'high', 'tall', 'wide', 'long', 'deep'],
  ...[
    'partout',
    'devant',
    'derriere',
    'cote',
    'a',
    'au',
    'autour',
    'tout',
    'avec',
    'environ',
    'maximum',
    'max',
  ],
])

/** "20 x 10 ft" has one unit for both sides. */
function joinSizes(tokens: readonly Token[]): Token[] {
  const joined: Token[] = []
  const foot = tokens.find(({ factor }) => factor === FOOT)?.factor // who says feet once means them
  for (let i = 0; i < tokens.length; i++) {
    const [first, between, second] = [tokens[i]!, tokens[i + 1], tokens[i + 2]]
    const isSize =
      isLength(first) &&
      between &&
      BETWEEN_SIDES.includes(between.text) &&
      second &&
      isLength(second) &&
      !isArticle(second)
    if (!isSize) {
      joined.push(first)
      continue
    }
    const sides = [first, second].map(({ value = 0, factor }, side) =>
      round(factor ? value : value * ([first, second][1 - side]!.factor ?? foot ?? 1), 3),
    )
    joined.push({ ...first, unit: 'm', value: sides[0]!, by: sides[1]!, end: second.end })
    i += 2
  }
  return joined
}

/** "Bedroom 1 by a door" is no size. */
const isArticle = ({ value, unit, source, start }: Token) =>
  value === 1 && unit === undefined && /^\p{L}/u.test(source.slice(start, start + 1))

const isLength = ({ value, unit }: Token) => value !== undefined && (unit === undefined || unit === 'm')

const round = (value: number, decimals: number) => Math.round(value * 10 ** decimals) / 10 ** decimals
