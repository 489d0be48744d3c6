/** Answers questions about the rooms of a house: exactly what was asked, be it one number, a yes or a place. */
import { formatNumber, type Language } from '../../../shared/language'
import { Lexicon } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { unknownWords } from '../language/vocabulary'
import { capitalized, nameOf, withCount } from '../names'
import type { Room, Scene } from '../scene/scene'
import { fillIn } from '../texts'
import { HOUSE_PARTS, ROOMS, STOREY_PLACES } from '../words/houses'
import { BEDS } from '../words/questions'
import { ASKS_FOR_ANY } from './depending'
import { sayTotal } from './floorAreas'
import { sayWhetherSo } from './limits'
import { asksSize } from './questions'
import { sayPlaceOfRooms } from './roomPlaces'
import { asksDifference, ROOM, roomTitle, sayRoom } from './rooms'
import { besideRoom } from './roomsBeside'
import { isOfKind, isOnStorey, type RoomsMeant, roomsMeant } from './roomsMeant'
import { ADVICE } from './texts'
import { sayWindows } from './windows'

export interface RoomQuestion extends RoomsMeant {
  tokens: readonly Token[]
  text: string
  scene: Scene
  language: Language
}

/** The first that has an answer gives it. */
const ANSWERS: readonly ((question: RoomQuestion) => string | null)[] = [
  sayWindows,
  ofLimit,
  ofNeighbours,
  sayPlaceOfRooms,
  ofBed,
  ofDifference,
  ofNumber,
  ofAny,
  ofSizes,
]

export function sayOfRooms(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const meant = roomsMeant(tokens, scene)
  if (!meant) return null
  const question = { ...meant, tokens, text: textOf(tokens), scene, language }
  for (const answer of ANSWERS) {
    const said = answer(question)
    if (said) return said
  }
  return null
}

const answerYes = (isSo: boolean, language: Language) => fillIn(isSo ? ADVICE.yes : ADVICE.no, language)

const listOf = ({ tokens, language }: RoomQuestion, rooms: readonly Room[]) =>
  `${rooms.map((room) => sayRoom(room, language, tokens)).join(', ')}.`

/** "Which room is above the kitchen?", "is the toilet next to the entrance?" */
function ofNeighbours({ text, kinds, all, language }: RoomQuestion): string | null {
  const anchor = all.find((room) => isOfKind(room, kinds.at(-1)?.id))
  const found = anchor && besideRoom(text, anchor, all)
  if (!found) return null
  if (kinds.length > 1)
    return answerYes(
      found.rooms.some((room) => isOfKind(room, kinds[0]!.id)),
      language,
    )
  const names = found.rooms.map((room) => roomTitle(room, language)).join(', ')
  return fillIn(ADVICE[found.way], language, { rooms: names || ADVICE.noRoom[language] })
}

const FITS = /\b(?:fits?|rentre\w*|tient|tiendrait|passe\w*|loger|caser|place pour|room for|enough for)\b/
const BED_WORDS = new Lexicon(BEDS)
const BED_SIZES = { king: [1.8, 2], double: [1.6, 2], single: [0.9, 2] } as const
const AROUND_BED = 0.6 // metres to walk on both sides and at its foot

/** "Would a double bed fit in bedroom 2?" */
function ofBed({ tokens, text, rooms, language }: RoomQuestion): string | null {
  const bed = BED_WORDS.findAll(tokens).at(-1)?.id
  const [room] = rooms
  const [long = 0, short = 0] = room?.sides ?? []
  if (!bed || !room || !short || !FITS.test(text)) return null
  const [width, length] = BED_SIZES[bed]
  const [across, along] = [width + 2 * AROUND_BED, length + AROUND_BED]
  const fits = (across <= long && along <= short) || (across <= short && along <= long)
  const size = `${formatNumber(width, 1, language)} × ${formatNumber(length, 1, language)} m`
  return `${answerYes(fits, language)} ${sayRoom(room, language, tokens)}. ${fillIn(ADVICE.bed, language, { size })}`
}

/** "Is the living room over 30 m²?" */
function ofLimit({ tokens, rooms, language }: RoomQuestion): string | null {
  const [room] = rooms
  const yes = room && rooms.length === 1 && sayWhetherSo(room.area, tokens, language, 'm2')
  return yes ? `${yes}${sayRoom(room, language)}.` : null
}

/** "Which is the largest bedroom, and by how much?" */
function ofDifference(question: RoomQuestion): string | null {
  const { tokens, rooms, all, kinds, isExtreme, language } = question
  const [first] = rooms
  if (!isExtreme || !first || !asksDifference(tokens)) return null
  const gapTo = ({ area }: Room) => Math.abs(area - first.area)
  const alike = all.filter((room) => room !== first && kinds.some(({ id }) => isOfKind(room, id)))
  const [next] = alike.toSorted((a, b) => gapTo(a) - gapTo(b))
  if (!next) return null
  const gap = `${formatNumber(gapTo(next), 1, language)} m²`
  return `${listOf(question, [first, next])} ${fillIn(ADVICE.difference, language, { gap })}`
}

const COUNTS = /\b(?:combien (?:de|d|il|y|j)|how many|number of|nombre de?)\b/

/** "How many toilets are there?", "does it still have 4 bedrooms?" */
function ofNumber({ tokens, text, rooms, kinds, storey, language }: RoomQuestion): string | null {
  const [kind] = kinds
  const expected = kind && tokens[kind.from - 1]
  const isChecked = (expected?.value ?? 0) > 1 && !expected?.unit
  if (asksSize(tokens) || !(COUNTS.test(text) || (isChecked && ASKS_FOR_ANY.test(text)))) return null
  const isOfRooms = findNouns(tokens).some(({ id }) => id === 'usualRoom')
  if (!kind && !(storey && isOfRooms)) return null // the house tells of all its rooms
  const counted = withCount(rooms.length, kind ? ROOMS[kind.id] : ROOM, language)
  const bedrooms = rooms.filter(({ usage }) => usage === 'bedroom').length
  const ofThem = !kind && bedrooms > 0 ? ` (${withCount(bedrooms, HOUSE_PARTS.bedroom, language)})` : ''
  const where = storey
    ? `${capitalized(nameOf(STOREY_PLACES[storey], language))}${language === 'fr' ? ' :' : ':'} `
    : ''
  const yes = isChecked ? `${answerYes(expected?.value === rooms.length, language)} ` : ''
  return where ? `${yes}${where}${counted}${ofThem}.` : yes + fillIn(ADVICE.count, language, { counted })
}

const EACH = /\b(?:all|both|every|toutes?|tous)\b/
const ASKING = /^(?:there|is|are|s|have|has|got|a|ai|avons)$/

/** "Is there a toilet on the ground floor?" */
function ofAny(question: RoomQuestion): string | null {
  const { text, tokens, rooms, all, kinds, storey, language } = question
  const [kind] = kinds
  const asked = tokens.findLastIndex(({ text }, i) => i < (kind?.from ?? 0) && ASKING.test(text))
  const isOfRoom = kind && unknownWords(tokens.slice(asked + 1, kind.from)).length === 0 // not of a railing there
  if (!isOfRoom || asksSize(tokens)) return null
  if (storey && EACH.test(text)) {
    const isSo = all.every((room) => !isOfKind(room, kind.id) || isOnStorey(room, storey))
    return answerYes(isSo, language) // "are the bedrooms all upstairs?"
  }
  if (!ASKS_FOR_ANY.test(text)) return null
  return rooms.length > 0
    ? `${answerYes(true, language)} ${listOf(question, rooms)}`
    : answerYes(false, language)
}

const TOGETHER = /\b(?:total\w*|totaux|sum|somme|altogether|together|ensemble|en tout)\b/
const LISTS = /\b(?:which|what|whats|quel(?:le)?s?|quoi|qu est ce|list|liste|enumere)\b/

function ofSizes(question: RoomQuestion): string | null {
  const { tokens, text, rooms, kinds, storey, isExtreme, language } = question
  const isOfRooms = kinds.length > 0 || findNouns(tokens).some(({ id }) => id === 'usualRoom')
  const isListed = LISTS.test(text) && (isExtreme || storey !== null)
  if (!(asksSize(tokens) && isOfRooms) && !isListed) return null
  if (TOGETHER.test(text) && rooms.length > 1 && kinds.length > 0) {
    const area = rooms.reduce((sum, room) => sum + room.area, 0)
    return fillIn(ADVICE.floorArea, language, { area: `${formatNumber(area, 1, language)} m²` })
  }
  if (rooms.length === 0) return fillIn(ADVICE.count, language, { counted: ADVICE.none[language] })
  const bySize = rooms.toSorted((a, b) => b.area - a.area)
  const total = TOGETHER.test(text) ? ` ${sayTotal(rooms, tokens, language)}` : ''
  return listOf(question, bySize) + total
}
