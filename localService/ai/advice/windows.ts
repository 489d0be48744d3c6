/** "How many windows upstairs?", "which rooms have none?", "does bedroom 3 have a window to the garden?" */
import { type StraightSide, sideTowards } from '../build/sides'
import { Lexicon } from '../language/lexicon'
import { findNouns, isPlainNumber } from '../language/nouns'
import type { Token } from '../language/tokens'
import { withCount } from '../names'
import type { Room } from '../scene/scene'
import { frontOf } from '../scene/site'
import { fillIn } from '../texts'
import { isIn } from '../words/nouns'
import { OPENINGS } from '../words/objects'
import { COMPASS } from '../words/places'
import { VIEWPOINTS } from '../words/views'
import type { RoomQuestion } from './aboutRooms'
import { ASKS_FOR_ANY } from './depending'
import { listRooms, roomTitle } from './rooms'
import { ADVICE } from './texts'

const VIEWPOINT_WORDS = new Lexicon(VIEWPOINTS)
const COMPASS_WORDS = new Lexicon(COMPASS)
/**
 * Words that ask how large the windows are, what colour they have or what they are made of. One
 * such token is enough to leave the question to others, as counting would not answer it.
 */
const OTHERWISE =
  /^(?:haute?s?|hauteur|high|height|tall|larg\w*|wide|big|grande?s?|taille|size|couleur|colou?r|made)$/
const COUNTS = /\b(?:how many|combien)\b/

/** Null for questions about something else, and for an application that doesn't tell. */
export function sayWindows(question: RoomQuestion): string | null {
  const { objects } = question.scene
  // Taken from the first object that has a look. Each entry is a tally with a room, a level, a
  // side and a count, so one room may have several.
  const windows = objects.find(({ look }) => look)?.look?.windows
  const side = sideAsked(question)
  // If a side is asked for but no tally names its side, the answer would wrongly be "none"; null
  // leaves the question open instead.
  if (!windows || !isAboutWindows(question.tokens) || (side && windows.every((own) => !own.side))) return null
  // Name and level together identify a room, as two storeys may use the same name. A room without
  // a level compares the tally's level with itself, so it takes the tallies of every level.
  const countIn = ({ name, level }: Room) =>
    windows
      .filter(
        (own) => own.room === name && own.level === (level ?? own.level) && (!side || own.side === side),
      )
      .reduce((sum, { count }) => sum + count, 0)
  // Questions that sort rooms are tried first; the rest get a total for the rooms that are meant.
  return sayRoomsWith(question, countIn) ?? sayCount(question, countIn)
}

function isAboutWindows(tokens: readonly Token[]): boolean {
  const openings = findNouns(tokens).filter(({ id }) => isIn(OPENINGS, id))
  // A question that also names another opening, such as a door, is not taken, because the answer
  // would cover only part of it.
  const isOfThem = openings.length > 0 && openings.every(({ id }) => id === 'window')
  return isOfThem && !tokens.some(({ text }) => OTHERWISE.test(text))
}

/** "To the garden", "au nord"; the entrance may also be the room that is meant. */
export function sideAsked({ tokens, kinds, scene: { site } }: RoomQuestion): StraightSide | null {
  // A direction of the wind goes before words for a side, and is translated into a side of the
  // house, since the tallies know only those.
  const wind = COMPASS_WORDS.find(tokens)?.id
  if (wind) return sideTowards(wind, frontOf(site), site)
  // A word that starts at the same token as a room kind is that room, not a side. "Face" and
  // "facing" only lead up to the side that is named, so they don't count as one.
  const seen = VIEWPOINT_WORDS.findAll(tokens).filter(
    ({ from }) => !kinds.some((kind) => kind.from === from) && !/^fac(?:e|es|ing)$/.test(tokens[from]!.text),
  )
  // The view from the top is no side of the house and is skipped; of the others the first one said
  // wins.
  return seen.flatMap(({ id }) => (id === 'top' ? [] : [id]))[0] ?? null
}

/**
 * Tells "how many bedrooms have no window" from "how many windows"; `\w*rooms` takes rooms,
 * bedrooms and bathrooms alike.
 */
const NUMBER_OF_ROOMS = /\b(?:how many|combien de) (?:\w*rooms|pieces|chambres)\b/
const WHICH = /\b(?:which|what|quel(?:le)?s?)\b/
const EACH = /\b(?:all|every|each|toutes?|tous|chaque)\b/
/**
 * "T have" is what remains of "don’t have" once the apostrophe has become a space, and "n en" of
 * the French "n’en".
 */
const WITHOUT = /\b(?:no|without|not|t have|any|none|sans|pas|aucune?|n en)\b/
const ONLY = /\b(?:only|just|que|qu|seule?)\b/

/** "Which rooms have only one window?", "do all rooms have a window?" */
function sayRoomsWith(
  { text, tokens, rooms: asked, language }: RoomQuestion,
  countIn: (room: Room) => number,
): string | null {
  const asksNumber = NUMBER_OF_ROOMS.test(text)
  const asksWhich = WHICH.test(text) || asksNumber
  // Declines a count of windows, a question that comes down to fewer than two rooms, and one that
  // asks neither which rooms nor about all of them. Null sends these on to sayCount.
  if ((COUNTS.test(text) && !asksNumber) || asked.length < 2 || !(asksWhich || EACH.test(text))) return null
  // Needs the number 1 as well, because ONLY includes the French "que", which turns up in many
  // sentences that limit nothing.
  const isOne = ONLY.test(text) && tokens.some((token) => isPlainNumber(token) && token.value === 1)
  // "Which rooms have a window" looks for a count above 0, "which have none" for 0. A question
  // about all rooms also looks for 0: it is answered by its exceptions.
  const isMeant = (count: number) =>
    isOne ? count === 1 : WITHOUT.test(text) || !asksWhich ? count === 0 : count > 0
  const found = asked.filter((room) => isMeant(countIn(room)))
  // Written with the French space before the colon; for English the replacement takes it out, so
  // "2 : …" becomes "2: …". Only the first colon is touched, not those in the list.
  if (asksNumber)
    return `${found.length} : ${listRooms(found, language)}`.replace(' :', language === 'fr' ? ' :' : ':')
  if (asksWhich) return listRooms(found, language)
  // For "do all rooms have a window?" `found` holds the rooms without one: an empty list means
  // yes, otherwise the no is followed by their names.
  if (found.length === 0) return fillIn(ADVICE.yes, language)
  const rooms = found.map((room) => roomTitle(room, language)).join(', ')
  return `${fillIn(ADVICE.no, language)} ${fillIn(ADVICE.windowless, language, { rooms })}`
}

function sayCount({ text, rooms, language }: RoomQuestion, countIn: (room: Room) => number): string {
  // Adds up the rooms that are meant, so a question that names no room covers the rooms of the
  // whole house.
  const count = rooms.reduce((sum, room) => sum + countIn(room), 0)
  const counted = count > 0 ? withCount(count, OPENINGS.window, language) : ADVICE.none[language]
  // "Does bedroom 3 have a window?" gets a yes or no before the number, while "how many" gets the
  // number alone. With a count of 0 the first reads "No. In the model: none."
  const asksWhether = ASKS_FOR_ANY.test(text) && !COUNTS.test(text)
  const yes = asksWhether ? `${fillIn(count > 0 ? ADVICE.yes : ADVICE.no, language)} ` : ''
  return yes + fillIn(ADVICE.count, language, { counted })
}
