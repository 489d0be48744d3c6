/**
 * A request as a list of words, numbers and marks, the same however it was typed: "120m²", "120 m2" and
 * "120 mètres carrés" are one token, and so are "1m20" and "1,2 m".
 *
 * Each token remembers where it stood, so that an answer can quote what the user wrote.
 */

export type Unit = 'm' | 'm2' | '°'

export interface Token {
  text: string // in lower case, without accents; digits for a number
  value?: number
  unit?: Unit
  by?: number // the second number of a size such as 8 x 4
  source: string // the whole request
  start: number // where the token stands in it
  end: number
}

/** The words as they were written. */
export const written = (tokens: readonly Token[]) =>
  tokens.length > 0 ? tokens[0]!.source.slice(tokens[0]!.start, tokens.at(-1)!.end).slice(0, 60) : ''

/** "r+1" is one word; "m" with a 2 that begins no longer number is a unit; hyphens and apostrophes part words. */
const PIECES =
  /\br\s?\+\s?\d|m[²2](?![\d.,]*\d)|\d{1,3}(?:[ \u00a0\u202f]\d{3})+(?!\d)|\d+(?:[.,]\d+)?|\p{L}+|[,;:.!?…()&+°×*€£$\n]/giu

const NUMBER_WORDS: Readonly<Record<string, number>> = {
  ...{ un: 1, une: 1, deux: 2, trois: 3, quatre: 4, cinq: 5, six: 6, sept: 7, huit: 8, neuf: 9, dix: 10 },
  ...{ one: 1, two: 2, three: 3, four: 4, five: 5, seven: 7, eight: 8, nine: 9, ten: 10 },
  ...{
    douze: 12,
    quinze: 15,
    vingt: 20,
    dizaine: 10,
    douzaine: 12,
    vingtaine: 20,
    dozen: 12,
    twelve: 12,
    fifteen: 15,
    twenty: 20,
  },
}

/** What may follow a number, longest first. */
const UNITS: readonly { words: readonly string[]; unit: Unit; factor: number }[] = [
  { words: ['metre', 'carre'], unit: 'm2', factor: 1 },
  { words: ['m', 'carre'], unit: 'm2', factor: 1 },
  { words: ['square', 'metre'], unit: 'm2', factor: 1 },
  { words: ['square', 'meter'], unit: 'm2', factor: 1 },
  { words: ['sq', 'm'], unit: 'm2', factor: 1 },
  { words: ['sq', 'ft'], unit: 'm2', factor: 1 / 10.764 },
  { words: ['square', 'foot'], unit: 'm2', factor: 1 / 10.764 },
  { words: ['square', 'feet'], unit: 'm2', factor: 1 / 10.764 },
  { words: ['sqft'], unit: 'm2', factor: 1 / 10.764 },
  { words: ['sqm'], unit: 'm2', factor: 1 },
  { words: ['m2'], unit: 'm2', factor: 1 },
  { words: ['m', '2'], unit: 'm2', factor: 1 },
  { words: ['m'], unit: 'm', factor: 1 },
  { words: ['metre'], unit: 'm', factor: 1 },
  { words: ['meter'], unit: 'm', factor: 1 },
  { words: ['cm'], unit: 'm', factor: 0.01 },
  { words: ['centimetre'], unit: 'm', factor: 0.01 },
  { words: ['centimeter'], unit: 'm', factor: 0.01 },
  { words: ['mm'], unit: 'm', factor: 0.001 },
  { words: ['ft'], unit: 'm', factor: 0.3048 },
  { words: ['feet'], unit: 'm', factor: 0.3048 },
  { words: ['foot'], unit: 'm', factor: 0.3048 },
  { words: ['°'], unit: '°', factor: 1 },
  { words: ['degre'], unit: '°', factor: 1 },
  { words: ['degree'], unit: '°', factor: 1 },
]

const BETWEEN_SIDES = ['x', '×', '*', 'par', 'by', 'sur']

export function readTokens(source: string): Token[] {
  const pieces = Array.from(source.matchAll(PIECES), ({ 0: piece, index }) => toToken(source, piece, index))
  return joinSizes(joinUnits(pieces))
}

export const fold = (text: string) =>
  text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '').replaceAll('œ', 'oe').replaceAll('²', '2')

function toToken(source: string, piece: string, start: number): Token {
  const text = fold(piece).replace(/\s/g, '')
  const place = { source, start, end: start + piece.length }
  if (/^\d/.test(text)) return numberToken(Number(text.replace(',', '.')), place)
  if (Object.hasOwn(NUMBER_WORDS, text)) return numberToken(NUMBER_WORDS[text]!, place)
  return { text, ...place }
}

const numberToken = (value: number, place: Pick<Token, 'source' | 'start' | 'end'>): Token => ({
  ...place,
  text: String(value),
  value,
})

function joinUnits(pieces: readonly Token[]): Token[] {
  const tokens: Token[] = []
  for (let i = 0; i < pieces.length; i++) {
    const piece = pieces[i]!
    const unit = piece.value === undefined ? undefined : unitAt(pieces, i + 1)
    if (!unit) {
      tokens.push(piece)
      continue
    }
    const last = pieces[i + unit.words.length]!
    const centimetres = unit.words[0] === 'm' && unit.unit === 'm' ? centimetresAfter(pieces, i + 1) : null
    const said = piece.value! * unit.factor + (centimetres?.value ?? 0) / 100
    const value = round(said, unit.unit === 'm2' ? 1 : 3)
    tokens.push({ ...piece, value, unit: unit.unit, end: (centimetres ?? last).end })
    i += unit.words.length + (centimetres ? 1 : 0)
  }
  return tokens
}

const unitAt = (pieces: readonly Token[], at: number) =>
  UNITS.find(({ words }) => words.every((word, k) => pieces[at + k]?.text.replace(/(?<=..)s$/, '') === word))

/** The 20 of "1m20" and "1 m 20"; not the 3 of "8 m 3 oliviers". */
function centimetresAfter(pieces: readonly Token[], unitAt: number): Token | null {
  const unit = pieces[unitAt]!
  const number = pieces[unitAt + 1]
  if (!number || !/^\d\d?$/.test(number.text)) return null
  const after = pieces[unitAt + 2]
  const isWritten = number.start === unit.end // "1m20"
  const endsThere = !after || !/^\p{L}/u.test(after.text) || BETWEEN_SIDES.includes(after.text)
  return isWritten || endsThere || after.text === 'de' ? number : null
}

function joinSizes(tokens: readonly Token[]): Token[] {
  const joined: Token[] = []
  for (let i = 0; i < tokens.length; i++) {
    const [first, between, second] = [tokens[i]!, tokens[i + 1], tokens[i + 2]]
    const isSize =
      isLength(first) && between && BETWEEN_SIDES.includes(between.text) && second && isLength(second)
    if (!isSize) {
      joined.push(first)
      continue
    }
    joined.push({ ...first, unit: 'm', by: second.value!, end: second.end })
    i += 2
  }
  return joined
}

const isLength = ({ value, unit }: Token) => value !== undefined && (unit === undefined || unit === 'm')

const round = (value: number, decimals: number) => Math.round(value * 10 ** decimals) / 10 ** decimals
