/** The sizes, places and counts in a request: each number is read once, by the most telling words first. */

import { readWrittenNumber } from '../../../shared/numberWords'
import type { OpeningPlacement } from '../../arch/edits/wandRequest'
import { words } from '../language/words'

export interface RequestNumbers {
  sill?: number // metres, as all lengths
  fromLeft?: number
  fromRight?: number
  width?: number
  height?: number
  count?: number
  amount?: number // a length that nothing names
}

type Measure = 'sill' | 'fromLeft' | 'fromRight' | 'width' | 'height' | 'amount'

const UNIT_NAMES = 'mm|cm|m|metres?|meters?|centimetres?|centimeters?|ft|feet|foot|inch|inches|pouces?'
const UNIT = `(${UNIT_NAMES})(?![a-z0-9])`
const LENGTH = `(\\d+(?:\\.\\d+)?)(?: ?${UNIT})?`
const START = '(?<![a-z0-9.])'
const END = '(?![a-z0-9])'

const patterns = (...sources: string[]) => sources.map((source) => new RegExp(START + source))

const SILL = patterns(
  `(?:allege|appui|sill)(?: (?:a|de|of|at))? ${LENGTH}`,
  `a ${LENGTH} (?:de haut )?du sol${END}`,
  `${LENGTH} (?:above|from|off) the (?:floor|ground)${END}`,
)
const fromSide = (french: string, english: string) =>
  patterns(
    `a ${LENGTH} (?:(?:du bord|du cote|de la|depuis la) )*${french}${END}`,
    `${LENGTH} from the ${english}${END}`,
  )
const FROM_LEFT = fromSide('gauche', 'left')
const FROM_RIGHT = fromSide('droite', 'right')
const DIMENSIONS = new RegExp(`${START}${LENGTH} (?:x|par|sur|by) ${LENGTH}`)
const sized = (nouns: string, adjectives: string, phrases: string) =>
  patterns(
    `(?:${nouns})(?: (?:de|of))? ${LENGTH}`,
    `${LENGTH} (?:de )?(?:${nouns}|${adjectives})${END}`,
    `(?:${phrases}) ${LENGTH}`,
  )
const WIDTH = sized('largeur|width', 'large|wide', 'larges? de')
const HEIGHT = sized('hauteur|height', 'haute?|high|tall', 'haute? de')
const AMOUNT = patterns(`(?:de|by|of) ${LENGTH}`)
const ANY_LENGTH = patterns(LENGTH)

const MEASURES: readonly [Measure, readonly RegExp[]][] = [
  ['sill', SILL],
  ['fromLeft', FROM_LEFT],
  ['fromRight', FROM_RIGHT],
]
const SIZES: readonly [Measure, readonly RegExp[]][] = [
  ['width', WIDTH],
  ['height', HEIGHT],
]

const COUNTED =
  'fenetres|portes|velux|baies|windows|doors|skylights|ouvertures|hublots|portes-fenetres|trous|openings'
const COUNT_WORDS = 'un|une|one|deux|two|trois|three|quatre|four|cinq|five|six'
const COUNT = new RegExp(`${START}(\\d|${COUNT_WORDS}) (?:[a-z0-9.-]+ ){0,2}(?:${COUNTED})${END}`)
const MOST = 6

/** Reads normalised text. */
export function parseRequestNumbers(text: string): RequestNumbers {
  const numbers: RequestNumbers = {}
  let rest = joinMetresAndCentimetres(text).replace(OTHER_COUNTS, ' ')
  const take = (pattern: RegExp): RegExpExecArray | null => {
    const match = pattern.exec(rest)
    if (match) rest = `${rest.slice(0, match.index)} ${rest.slice(match.index + match[0].length)}`
    return match
  }
  const read = (measure: Measure, sources: readonly RegExp[]) => {
    for (const pattern of sources) {
      const match = numbers[measure] === undefined && take(pattern)
      if (match) numbers[measure] = toMetres(match[1]!, match[2])
    }
  }

  for (const [measure, sources] of MEASURES) read(measure, sources)
  const both = take(DIMENSIONS)
  if (both) {
    const [, width, widthUnit, height, heightUnit] = both
    numbers.width = toMetres(width!, widthUnit ?? heightUnit)
    numbers.height = toMetres(height!, heightUnit ?? widthUnit)
  }
  for (const [measure, sources] of SIZES) read(measure, sources)
  const counted = take(COUNT)?.[1]
  const count = counted ? (readWrittenNumber([counted], 0)?.value ?? Number(counted)) : 0
  if (count >= 1 && count <= MOST) numbers.count = count
  read('amount', AMOUNT)
  read('amount', ANY_LENGTH)
  return numbers
}

/** 5'6" and 36": normalised text has no such marks. */
export const feetInMetres = (typed: string): string =>
  typed
    .replace(
      /(\d+) ?['’′] ?(?:(\d+) ?["”″]?)?(?!\p{L})/gu,
      (_, feet: string, inches = '0') =>
        ` ${(Number(feet) * 0.3048 + Number(inches) * 0.0254).toFixed(3)} m `,
    )
    .replace(/(\d+(?:[.,]\d+)?) ?["”″]/g, '$1 inch ')

const HALF_UNIT = new RegExp(`${START}(?:(?:une?|an?) )?(?:half|demie?)(?: an?)? (?=${UNIT})`, 'g')
const ONE_UNIT = new RegExp(`${START}an? (?=${UNIT})`, 'g')
const IS_UNIT = new RegExp(`^${UNIT}$`)

/** "Un mètre cinquante" as "1 metre 50", "half a metre" as "0.5 metre"; other numbers stay in words. */
export function lengthsInDigits(text: string): string {
  const words = text
    .replace(HALF_UNIT, '0.5 ')
    .replace(ONE_UNIT, '1 ')
    .split(' ')
    .flatMap((word) => (readWrittenNumber(word.split('-'), 0) ? word.split('-') : [word]))
  const read: string[] = []
  for (let i = 0; i < words.length; i++) {
    const number = readWrittenNumber(words, i)
    const isLength =
      number && (IS_UNIT.test(words[number.to] ?? '') || /^met(?:re|er)s?$/.test(read.at(-1) ?? ''))
    read.push(isLength ? String(number.value) : words[i]!)
    if (isLength) i = number.to - 1
  }
  return read.join(' ')
}

const JOINED = new RegExp(`${START}(\\d+)m(?!2${END})(\\d{1,2})(?![a-z0-9.])`, 'g')
const APART = new RegExp(
  `${START}(\\d+) ?m(?:etres?|eters?)? (\\d{1,2})(?![0-9.]| ?${UNIT}| (?:x|par|${COUNTED})${END})`,
  'g',
)

/** "1m20" and "2 m 5" are 1.20 m and 2.05 m; "150 m2" is an area. */
function joinMetresAndCentimetres(text: string): string {
  const join = (_all: string, metres: string, centimetres: string) =>
    `${(Number(metres) + Number(centimetres) / 100).toFixed(2)} m`
  return text.replace(JOINED, join).replace(APART, join)
}

/** "Pour 2 voitures", "3 vantaux": no lengths. */
const OTHER_COUNTS =
  /\d+ (?:voitures?|cars?|vantaux|battants?|carreaux|panneaux|panes?|panels?|etages?|cotes|sides)(?![a-z0-9])/g

/** Without a unit, 20 and more are centimetres. */
function toMetres(number: string, unit?: string): number {
  const value = Number(number)
  if (unit?.startsWith('f')) return Math.round(value * 304.8) / 1000
  if (unit?.startsWith('inch') || unit?.startsWith('p')) return Math.round(value * 25.4) / 1000
  if (unit?.startsWith('mm')) return value / 1000
  if (unit?.startsWith('c') || (!unit && value >= 20)) return value / 100
  return value
}

/** A number that can't be meant is left to the runner's own choice. */
export function within<Key extends string>(
  key: Key,
  value: number | undefined,
  min: number,
  max: number,
): { [K in Key]?: number } {
  const isMeant = value !== undefined && value >= min && value <= max
  return (isMeant ? { [key]: value } : {}) as { [K in Key]?: number }
}

const CENTER = words('centr…; au milieu|centre; center|centre|middle')
const LEFT = words('gauche|left')
const RIGHT = words('droite|right')

export function placementFromText(text: string, { fromLeft, fromRight }: RequestNumbers): OpeningPlacement {
  if (fromLeft !== undefined) return { kind: 'from-left', distance: fromLeft }
  if (fromRight !== undefined) return { kind: 'from-right', distance: fromRight }
  if (CENTER.test(text)) return { kind: 'center' }
  if (LEFT.test(text)) return { kind: 'left' }
  return { kind: RIGHT.test(text) ? 'right' : 'click' }
}
