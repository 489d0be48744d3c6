/** Rooms by their size: "la plus grande chambre", "how big is the kitchen?". */
import { formatNumber, type Language } from '../../../shared/language'
import { Lexicon, type Match } from '../language/lexicon'
import { type Token, textOf } from '../language/tokens'
import { capitalized, nameOf, sides, withCount } from '../names'
import type { Room, Scene } from '../scene/scene'
import { fillIn } from '../texts'
import { ROOMS } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'
import { ADVICE } from './texts'

export const ROOM = { fr: 'pièce', en: 'room' }
const ROOM_WORDS = new Lexicon(ROOMS)
const LARGEST = /^(?:grande?s?|big|biggest|large|largest|master|main|parentale?|principale?)$/
const SMALLEST = /^(?:petite?s?|smallest|small)$/
const SIDE = /^(?:larg(?:e|eur)s?|long(?:ue|ueur)?s?|dimensions?|wide|width|length|mesures?|measure)$/
const SUPERLATIVE = /^(?:biggest|largest|smallest|master|main|parentale?|principale?)$/

/** Null when no room is asked about, or no house tells of its rooms. */
export function sayRoomSizes(
  tokens: readonly Token[],
  { id, from, to }: Match<Noun>,
  { scene, language, isCounted }: { scene: Scene; language: Language; isCounted: boolean },
): string | null {
  const rooms = scene.objects.flatMap((object) => object.rooms)
  const kind = ROOM_WORDS.matchAt(tokens, from)?.id
  const isAny = id === 'usualRoom' && !kind
  const isMeant = ({ usage }: Room) => isAny || usage === kind || (kind === 'bathroom' && usage === 'shower')
  const ofKind = rooms.filter(isMeant)
  const numbered = ofKind.filter(({ name }) => name.endsWith(` ${tokens[to]?.value}`)) // "bedroom 2"
  const meant = numbered.length > 0 ? numbered : ofKind
  if (meant.length === 0)
    return kind && rooms.length > 0
      ? fillIn(ADVICE.count, language, { counted: ADVICE.none[language] })
      : null
  const isExtreme = tokens.some(({ text }, i) => SUPERLATIVE.test(text) || (text === 'plus' && i > 0))
  const isSmall = tokens.some(({ text }) => SMALLEST.test(text))
  const sorted = meant.toSorted((a, b) => b.area - a.area)
  const [first, second] = isSmall ? sorted.toReversed() : sorted
  if (isExtreme && first && second && asksDifference(tokens)) {
    const gap = `${formatNumber(Math.abs(first.area - second.area), 1, language)} m²`
    const both = [first, second].map((room) => sayRoom(room, language)).join(', ')
    return `${both}. ${fillIn(ADVICE.difference, language, { gap })}`
  }
  const told =
    isExtreme && isSmall
      ? sorted.slice(-1)
      : isExtreme && tokens.some(({ text }) => LARGEST.test(text))
        ? sorted.slice(0, 1)
        : sorted
  const counted = withCount(meant.length, kind ? ROOMS[kind] : ROOM, language)
  const count = isCounted && !isExtreme ? `${fillIn(ADVICE.count, language, { counted })} ` : ''
  const asksSides = tokens.some(({ text }) => SIDE.test(text))
  return `${count}${told.map((room) => sayRoom(room, language, asksSides)).join(', ')}.`
}

export function roomTitle({ name, usage }: Pick<Room, 'name' | 'usage'>, language: Language): string {
  const number = / \d+$/.exec(name)?.[0] ?? ''
  return language === 'fr'
    ? name
    : capitalized(isIn(ROOMS, usage) ? nameOf(ROOMS[usage], 'en') : usage) + number
}

export function sayRoom(
  { name, usage, area, sides: [long, short] = [] }: Room,
  language: Language,
  withSides = false,
): string {
  const title = roomTitle({ name, usage }, language)
  const size = withSides && long && short ? ` (${sides([long, short], language)})` : ''
  return `${title} : ${formatNumber(area, 1, language)} m²${size}`.replace(
    ' :',
    language === 'fr' ? ' :' : ':',
  )
}

/** "…, and by how much?" */
export const asksDifference = (tokens: readonly Token[]) =>
  /\b(?:de combien(?! de)|by how much|how much (?:bigger|larger|smaller|taller|higher))\b/.test(
    textOf(tokens),
  )

export const totalArea = (rooms: readonly Room[]) =>
  rooms.filter(({ usage }) => usage !== 'garage').reduce((sum, { area }) => sum + area, 0)

export const asksForFeet = (tokens: readonly Token[]) =>
  tokens.some(({ text }) => /^(?:feet|foot|footage|ft|sqft|pieds?)$/.test(text))

const SQUARE_FEET = 10.764 // of a square metre

export const squareFeet = (area: number, language: Language) =>
  `${formatNumber(area * SQUARE_FEET, 0, language)} ${language === 'fr' ? 'pieds carrés' : 'sq ft'}`
