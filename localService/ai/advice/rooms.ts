/** Rooms as answers name them, with their size. */
import { formatNumber, type Language } from '../../../shared/language'
import { type Token, textOf } from '../language/tokens'
import { capitalized, nameOf, sides } from '../names'
import type { Room } from '../scene/scene'
import { ROOMS } from '../words/houses'
import { isIn } from '../words/nouns'
import { ADVICE } from './texts'

/**
 * Puts rooms into words for other answers: a title in the right language, a line with the area and
 * perhaps the sides, a list, and a total. The lines and lists take their titles from roomTitle.
 */
export const ROOM = { fr: 'pièce', en: 'room' }

export function roomTitle({ name, usage }: Pick<Room, 'name' | 'usage'>, language: Language): string {
  // English titles are built from the usage, so the number is carried over from the French name: "
  // 2" from "Chambre 2".
  const number = / \d+$/.exec(name)?.[0] ?? ''
  return language === 'fr'
    ? name
    : capitalized(isIn(ROOMS, usage) ? nameOf(ROOMS[usage], 'en') : usage) + number
}

const SIDE =
  /^(?:larg(?:e|eur)s?|long(?:ue|ueur)?s?|dimensions?|wide|width|length|mesures?|measure|fits?|rentre)$/

/** With its sides, where the question asks for that. */
export function sayRoom(room: Room, language: Language, asked: readonly Token[] = []): string {
  // A room without known sides is told by its area alone, even when they are asked for.
  const [long, short] = room.sides ?? []
  const isOfSides = long && short && asked.some(({ text }) => SIDE.test(text))
  const colon = language === 'fr' ? ' :' : ':'
  const area = `${formatNumber(room.area, 1, language)} m²${isOfSides ? ` (${sides([long, short], language)})` : ''}`
  return `${roomTitle(room, language)}${colon} ${area}`
}

/**
 * An empty list gives the text for no room.
 */
export const listRooms = (rooms: readonly Room[], language: Language) =>
  `${rooms.map((room) => roomTitle(room, language)).join(', ') || capitalized(ADVICE.noRoom[language])}.`

/** "…, and by how much?" */
export const asksDifference = (tokens: readonly Token[]) =>
  /\b(?:de combien(?! de)|by how much|how much (?:bigger|larger|smaller|taller|higher))\b/.test(
    textOf(tokens),
  )

/**
 * Garages don't count: 20 and 30 m² with a garage of 15 make 50.
 */
export const totalArea = (rooms: readonly Room[]) =>
  rooms.filter(({ usage }) => usage !== 'garage').reduce((sum, { area }) => sum + area, 0)
