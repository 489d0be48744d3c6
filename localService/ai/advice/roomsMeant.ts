/** The rooms of which a question speaks: "bedroom 2", "the rooms upstairs", "la plus petite chambre". */
import { isWithin, Lexicon, type Match } from '../language/lexicon'
import { findNouns, ROOMS as ROOM_NOUNS } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import type { Room, Scene } from '../scene/scene'
import { HOUSES, ROOMS, type RoomKind, STOREY_PLACES } from '../words/houses'
import { isIn, type Noun } from '../words/nouns'

/**
 * Finds the words that name a kind of room; each match carries its token range, which later serves
 * to read a number standing behind the word.
 */
const ROOM_WORDS = new Lexicon(ROOMS)
const STOREY_WORDS = new Lexicon(STOREY_PLACES)

/**
 * What roomsMeant hands on to the code that answers. `rooms` is a part of `all` and may be empty,
 * as when the question names a kind of room that the house lacks; `kinds` and `storey` keep what
 * was asked, so that an answer can still speak of it.
 */
export interface RoomsMeant {
  rooms: readonly Room[]
  all: readonly Room[] // of the house
  kinds: readonly Match<RoomKind>[] // none where rooms of any kind are meant
  storey: keyof typeof STOREY_PLACES | null
  /**
   * True only where a superlative picked a room; `rooms` then holds exactly that one.
   */
  isExtreme: boolean
}

/**
 * "Grande" or "big" alone is no superlative, so it counts only between an article and the word for
 * a bedroom. "Master", "main" and "parentale" go by area too: the master bedroom is whichever of
 * the meant rooms is largest, whatever it is called.
 */
const LARGEST =
  /\b(?:plus (?:grande?s?|vastes?|spacieuses?)|(?:la|the) (?:grande|big) (?:chambre|bedroom)|biggest|largest|master|main|parentale?s?|principale?)\b/
const SMALLEST = /\b(?:plus petite?s?|smallest|tiniest)\b/
/**
 * Nouns that may stand in a question without turning it away from rooms. A noun that is neither
 * here nor in HOUSES makes roomsMeant return null, so adding one widens the questions that are
 * taken for rooms.
 */
const SAID_WITH_ROOMS = new Set<Noun>([
  ...ROOM_NOUNS,
  'storeys',
  'groundFloor',
  'window',
  'furniture',
  'garden',
])

/**
 * Goes one way only: whoever asks for bathrooms also gets shower rooms, but whoever asks for a
 * shower room does not get the bathrooms.
 */
export const isOfKind = ({ usage }: Pick<Room, 'usage'>, kind: string | undefined) =>
  usage === kind || (kind === 'bathroom' && usage === 'shower')

/**
 * Compares two yes-or-no answers: level 0 is the ground floor, and every other level, a missing
 * one included, falls to the other storey. Callers must therefore rule out a house that tells no
 * levels before they rely on this.
 */
export const isOnStorey = ({ level }: { level?: number }, storey: keyof typeof STOREY_PLACES) =>
  (level === 0) === (storey === 'ground')

/** Null where the question is about something else, and where no house tells of its rooms. */
export function roomsMeant(tokens: readonly Token[], { objects }: Scene): RoomsMeant | null {
  const all = objects.flatMap(({ rooms }) => rooms)
  const nouns = findNouns(tokens)
  // One foreign noun is enough to drop the question, even when rooms are named beside it.
  const isOther = nouns.some(({ id }) => !SAID_WITH_ROOMS.has(id) && !isIn(HOUSES, id))
  // A room word inside a longer noun that is not itself a room belongs to that noun and must not
  // narrow the rooms.
  const kinds = ROOM_WORDS.findAll(tokens).filter(
    (room) => !nouns.some((noun) => isWithin(room, noun) && !ROOM_NOUNS.has(noun.id)),
  )
  const storey = STOREY_WORDS.find(tokens)?.id ?? null
  // The other nouns of SAID_WITH_ROOMS, such as furniture or garden, are tolerated but don't make
  // a question one about rooms; a room, a window or a storey has to be named.
  const isOfRooms = nouns.some(({ id }) => ROOM_NOUNS.has(id) || id === 'window') || storey !== null
  if (isOther || !isOfRooms || all.length === 0) return null
  // Without levels, isOnStorey would find no room on the ground floor and put the whole house on
  // the other storey.
  if (storey && all.every(({ level }) => level === undefined)) return null
  // No kind named lets every kind through, and no storey named lets every storey through; when
  // both are given, a room must fit both.
  const ofKind = all.filter(
    (room) =>
      (kinds.length === 0 || kinds.some(({ id }) => isOfKind(room, id))) &&
      (!storey || isOnStorey(room, storey)),
  )
  // `to` is the index just behind the match. In "bedroom 2" the token there has the value 2, so
  // the name must end with " 2"; the space in front keeps "Bedroom 12" from matching.
  const numbered = ofKind.filter(({ name }) =>
    kinds.some(({ to }) => tokens[to]?.value !== undefined && name.endsWith(` ${tokens[to].value}`)),
  )
  // A number that fits no name is ignored: asking for bedroom 9 in a house with three bedrooms
  // means all three.
  const [text, meant] = [textOf(tokens), numbered.length > 0 ? numbered : ofKind]
  // Sorted as a copy, largest first, so that `meant` keeps the order of the house when no
  // superlative is used.
  const bySize = meant.toSorted((a, b) => b.area - a.area)
  // Smallest is tried first and wins if both patterns match. With no room to choose from, both
  // ends of the list are undefined, so the result stays an empty list with `isExtreme` false.
  const extreme = SMALLEST.test(text) ? bySize.at(-1) : LARGEST.test(text) ? bySize[0] : undefined
  return { rooms: extreme ? [extreme] : meant, all, kinds, storey, isExtreme: extreme !== undefined }
}
