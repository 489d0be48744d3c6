/**
 * A text as words, numbers and marks, the same however it was typed: "120m²", "120 m2" and "120 mètres carrés" are one
 * word, and so are "1m20" and "1,2 m", "8 x 4" and "eight by four". Each remembers where it stood.
 */
import type { Language } from '../../../../shared/language'
import { readWrittenNumber } from '../../../../shared/numberWords'

export type Unit = 'm' | 'm2' | '°' | '%'

export interface Amount {
  value: number // metres, or square metres
  unit?: Unit
  by?: number // the second side of a size
}

export interface Word {
  text: string // lower case, without accents; digits for a number
  amount?: Amount
  start: number // in the text
  end: number
}

export const fold = (text: string) =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('œ', 'oe').replaceAll('²', '2')

/** Apostrophes and hyphens part words, but after a digit a mark is for feet or inches. */
const PIECES =
  /#[\da-f]{6}(?![\da-z])|m[²2](?![\d.,]*\d)|\d{1,3}(?:[ \u00a0\u202f]\d{3})+(?!\d)|\d+(?:[.,]\d+)*|(?<=\d)['’′"”″](?!\p{L})|\p{L}+|[,;:.!?…°%×*\n]/giu

const FOOT = 0.3048

/** Longer names first. */
const UNITS = (
  [
    ['metres carres, metre carre, m carres, m carre, m2', 'm2', 1],
    ['square metres, square metre, square meters, square meter, sq m, sqm', 'm2', 1],
    ['square feet, square foot, sq ft, sqft', 'm2', FOOT ** 2],
    ['m, metres, metre, meters, meter', 'm', 1],
    ['cm, centimetres, centimetre, centimeters, centimeter', 'm', 0.01],
    ["ft, feet, foot, pieds, pied, ', ’, ′", 'm', FOOT],
    ['inches, inch, pouces, pouce, ", ”, ″', 'm', FOOT / 12],
    ['°, degres, degre, degrees, degree', '°', 1],
    ['%, percent, per cent, pour cent', '%', 1],
  ] as const
).flatMap(([names, unit, factor]) => names.split(', ').map((name) => ({ name, unit, factor })))

const BETWEEN_SIDES = new Set(['x', '×', '*', 'par', 'by', 'sur'])
/** They may follow "1 m 20"; any other word is counted by the 20. */
const MEASURING = new Set(['de', 'of', 'high', 'tall', 'wide', 'long', 'x', 'par', 'by'])

interface Found {
  amount: Amount
  to: number // after its last piece
}

export function wordsIn(text: string, language: Language): Word[] {
  const pieces = Array.from(text.matchAll(PIECES), ({ 0: piece, index }) => ({
    text: fold(piece).replace(/\s/g, ''),
    start: index,
    end: index + piece.length,
  }))
  const words: Word[] = []
  for (let at = 0; at < pieces.length; ) {
    const found = sizeAt(pieces, at, language)
    const { start, end, text } = pieces[at]!
    if (found) {
      const { amount, to } = found
      const text = amount.unit ? `${amount.value}${amount.unit}` : `${amount.value}` // "1 m" is no "one"
      words.push({ text, amount, start, end: pieces[to - 1]!.end })
    } else words.push({ text, start, end })
    at = found?.to ?? at + 1
  }
  return words
}

type Piece = Pick<Word, 'text' | 'start' | 'end'>

interface Measured extends Found {
  said: number // in its own unit
  factor?: number
}

/** "20 x 10 ft" has one unit for both sides. */
function sizeAt(pieces: readonly Piece[], at: number, language: Language): Found | null {
  const first = measureAt(pieces, at, language)
  if (!first || !BETWEEN_SIDES.has(pieces[first.to]?.text ?? '')) return first
  const second = /^\d/.test(pieces[first.to + 1]?.text ?? '') && measureAt(pieces, first.to + 1, language)
  if (!second || second.amount.unit === 'm2' || first.amount.unit === 'm2') return first
  const factors = [first.factor ?? second.factor ?? 1, second.factor ?? first.factor ?? 1] as const
  const sides = [first.said * factors[0], second.said * factors[1]].map(round)
  return { amount: { value: sides[0]!, unit: 'm', by: sides[1]! }, to: second.to }
}

function measureAt(pieces: readonly Piece[], at: number, language: Language): Measured | null {
  const number = numberAt(pieces, at, language)
  if (!number) return null
  const unit = UNITS.find(({ name }) =>
    name.split(' ').every((word, i) => pieces[number.to + i]?.text === word),
  )
  if (!unit) return { amount: { value: number.value }, said: number.value, to: number.to }
  const after = number.to + unit.name.split(' ').length
  const more = unit.unit === 'm' && unit.factor === 1 ? centimetresAt(pieces, after) : 0
  const said = number.value + more
  const amount = { value: round(said * unit.factor), unit: unit.unit }
  return { amount, said, factor: unit.factor, to: after + (more ? 1 : 0) }
}

function numberAt(pieces: readonly Piece[], at: number, language: Language) {
  const { text } = pieces[at]!
  if (!/^\d/.test(text))
    return readWrittenNumber(
      pieces.map((piece) => piece.text),
      at,
    )
  const isGrouped = (language === 'fr' ? /^[1-9]\d*(?:\.\d{3})+$/ : /^[1-9]\d*(?:,\d{3})+$/).test(text)
  return { value: Number(isGrouped ? text.replace(/[.,]/g, '') : text.replace(',', '.')), to: at + 1 }
}

/** The 20 of "1m20" and "1 m 20", the 5 of "2 m 5"; not the 3 of "8 m 3 oliviers". */
function centimetresAt(pieces: readonly Piece[], at: number): number {
  const [digits, next] = [pieces[at], pieces[at + 1]?.text ?? '']
  if (!digits || !/^\d\d?$/.test(digits.text)) return 0
  const isJoined = digits.start === pieces[at - 1]!.end
  return isJoined || !/^[a-z\d]/.test(next) || MEASURING.has(next) ? Number(digits.text) / 100 : 0
}

const round = (value: number) => Math.round(value * 1000) / 1000
