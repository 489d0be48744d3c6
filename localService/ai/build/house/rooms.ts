/** What is asked of the rooms of a house that stands: which one is meant, and the colour of its walls. */

import { sayRoom } from '../../advice/rooms'
import { mark, markAll } from '../../language/details'
import { Lexicon, type WordTable } from '../../language/lexicon'
import { isPlainNumber, isPlural, isRoom } from '../../language/nouns'
import { storeyOf } from '../../language/storeys'
import { type Token, written } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import { nameOf, quote } from '../../names'
import type { SceneObject } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { FACADE_SIDES, ROOMS as ROOM_NAMES } from '../../words/houses'
import { COLOURS, PAINTS } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING } from '../../words/objects'
import type { Draft } from '../draft'
import { exceptFor, FLOOR, FLOOR_WORDS, isSpared, onStorey, sparedRooms } from './floors'
import { roomIn, roomMeant, WHICH } from './whichRoom'

/**
 * Links walls, windows and floors to the room they belong to, then turns wishes for wall paint
 * into actions. inTheirRooms runs over the list of wishes and remembers the last room, or the
 * walls inside, as the owner of what follows; parts that name no room get the owner's words and
 * place. paintRooms takes one such wish and asks for paint room by room, or for the whole inside
 * where none is named. It returns true once it has dealt with the wish, even if that was just a
 * note, and false where no colour was found.
 */
const ROOM_WORDS = new Lexicon(ROOM_NAMES)
const WALL_PAINTS = new Lexicon<string>(PAINTS, COLOURS)
const SIDE_WORDS = new Lexicon(FACADE_SIDES)
/**
 * Where both tables have an id, the later PAINTS wins, in keeping with the material chosen in
 * paintRooms.
 */
const TINTS: WordTable<string> = { ...COLOURS, ...PAINTS }
const WALL = /^(?:murs?|cloisons?|walls?|partitions?)$/
const INSIDE = /^(?:interieure?s?|inside|interior|dedans)$/
/** One wall of the room: which, only a click tells. */
const ONLY = /^(?:seul|seulement|uniquement|only|just|1|accent|celui|opposite|behind|derriere)$/
/** "Le mur du fond", "the back wall". */
const isWallOfSide = (tokens: readonly Token[], [wall]: readonly Token[]) => {
  // Looks right before the wall ("back wall"), and two words after it if "de" or "du" stands
  // between ("mur du fond"). A side named further off does not count.
  const at = tokens.indexOf(wall!)
  const [before, link, after] = [tokens[at - 1], tokens[at + 1], tokens[at + 2]]
  return [before, /^(?:de|du)$/.test(link?.text ?? '') ? after : undefined].some((token) =>
    /^(?:back|far|end|left|right|side|fond|gauche|droite)$/.test(token?.text ?? ''),
  )
}
const STAYING = /^(?:restent?|stays?|remains?)$/

const GLAZED: readonly (Noun | null)[] = ['window', 'glazing', 'bay', 'frenchWindow']
export const isGlazed = (noun: Noun | null) => GLAZED.includes(noun)

/**
 * Facade is also the noun for the outside of the house, so the word itself must say wall.
 */
const isWall = ({ noun, word }: Wish) => noun === 'facade' && word.some(({ text }) => WALL.test(text))
const isInside = ({ tokens }: Wish) => tokens.some(({ text }) => INSIDE.test(text))

/**
 * "Master bedroom: dark blue walls, oak floor": what comes after a room is in that room, until another thing is named.
 * So is "make them white" after the walls inside.
 */
export function inTheirRooms(wishes: readonly Wish[]): Wish[] {
  const read: Wish[] = []
  let last: Wish | null = null // the room, or the walls inside
  for (const wish of wishes) {
    const before: Wish | undefined = read.at(-1)
    const owner: Wish | null = last
    // The room comes after the thing here: "enlarge the windows of the living room" gives the
    // windows first, still without a room.
    const hasRoom =
      before &&
      (isRoom(wish.noun) || wish.noun === 'garage') &&
      !roomIn(before) &&
      (isWall(before) || isGlazed(before.noun))
    // A paint with no noun and no unknown word beside it; anything more would make it a wish of
    // its own.
    const isOnlyColour =
      wish.noun === null && unknownWords(wish.tokens).length === 0 && WALL_PAINTS.find(wish.tokens) !== null
    const isIt = isOnlyColour && wish.tokens.some(({ text }) => PRONOUNS.has(text))
    // Without a pronoun, a bare colour belongs to the walls just before it, as long as they have
    // none yet.
    const isItsColour =
      isOnlyColour &&
      !isIt &&
      before === owner &&
      before &&
      isWall(before) &&
      !WALL_PAINTS.find(before.tokens)
    // A room joins the thing before it only under the same verb and joint. A late colour needs
    // neither.
    if ((hasRoom && wish.doing === before.doing && wish.joint === before.joint) || isItsColour) {
      mark(wish.word) // "agrandis les fenêtres du salon", "change the colour of these walls, I'd like blue"
      // What the later wish says of the place overrides the earlier.
      const place: Wish['place'] = { ...before!.place, ...wish.place }
      const mentions: Noun[] = [...before!.mentions, ...(wish.noun ? [wish.noun] : [])]
      // The owner must be the merged copy that goes into the list, since later steps compare
      // before === owner.
      last = { ...before!, tokens: [...before!.tokens, ...wish.tokens], place, mentions }
      read.splice(-1, 1, last)
      continue
    }
    // The second room gets a wall wish of its own, with the word for the walls borrowed from the
    // first, so that each room can be painted by itself.
    const isNextRoom = before && isWall(before) && roomIn(before) && isRoom(wish.noun) && wish.joint === 'and'
    if (isNextRoom && wish.doing.length === 0 && /^(?:de|du|of)$/.test(wish.tokens[0]?.text ?? '')) {
      const { word }: Wish = before // "les murs du séjour et de l'entrée"
      const mentions = [...wish.mentions, wish.noun!]
      last = {
        ...wish,
        noun: 'facade',
        article: 'definite',
        word,
        mentions,
        tokens: [...word, ...wish.tokens],
      }
      read.push(last)
      continue
    }
    const floored = before && roomIn(before)
    const isBareFloor =
      floored && before.tokens.some(({ text }) => FLOOR.test(text)) && !FLOOR_WORDS.find(before.tokens)
    // Oak can be read as a plant, so that noun does not rule out a flooring.
    const isMaterial = wish.noun === null || isIn(PLANTS, wish.noun)
    const flooring = isBareFloor && isMaterial && !wish.refused ? FLOOR_WORDS.find(wish.tokens) : null
    if (floored && flooring) {
      markAll(before!) // "the living room floor is ugly, put oak down"
      mark(wish.tokens)
      const tokens = wish.tokens.slice(flooring.from, flooring.to)
      // The complaint gives way to one wish that holds just the flooring and the room.
      read.splice(-1, 1, { ...wish, noun: null, word: [], verb: 'make', tokens, place: { room: floored } })
      continue
    }
    const isFloor = wish.tokens.some(({ text }) => FLOOR.test(text))
    // What can belong to a room: its walls, its glazing, its floor, or "it" with a colour.
    const isPart =
      isWall(wish) ||
      isGlazed(wish.noun) ||
      (wish.noun === null && isIt) ||
      (isFloor && (wish.noun === null || wish.noun === 'storeys'))
    const isElsewhere = isGlazed(wish.noun) && SIDE_WORDS.find(wish.tokens) !== null // "one on the street side"
    if (
      owner &&
      isPart &&
      !isElsewhere &&
      !wish.refused &&
      !roomIn(wish) &&
      !isInside(wish) &&
      wish.joint !== 'by'
    ) {
      const room = roomIn(owner)
      // "Master bedroom:" alone asks for nothing, so it leaves the list once its first part has
      // taken over its words. It stays the owner, and the oak floor after the blue walls gets the
      // bedroom too.
      if (before === owner && isRoom(owner.noun) && isBare(owner)) {
        markAll(owner)
        read.pop()
      }
      // The room's words are copied along with its place, so that the number in "bedroom 2" is not
      // lost.
      read.push({
        ...wish,
        ...(isIt && { noun: 'facade' as const }),
        tokens: [...wish.tokens, ...owner.tokens.filter((token) => isOfRoom(owner, token))],
        place: { ...wish.place, ...(room && { room }) },
      })
      continue
    }
    read.push(wish)
    // A new room becomes the owner, unless it is refused: then the earlier one stays. Another
    // thing with a noun ends the ownership, while a wish without a noun leaves it as it is.
    if (isRoom(wish.noun) || roomIn(wish) || (isWall(wish) && isInside(wish)))
      last = wish.refused && isRoom(wish.noun) ? last : wish
    else if (wish.noun !== null && !isPart) last = null
  }
  return read
}

/**
 * A number belongs to the room only right after its name; elsewhere it may count something else.
 */
const isOfRoom = ({ tokens }: Wish, token: (typeof tokens)[number]) =>
  INSIDE.test(token.text) ||
  WHICH.some(({ words }) => words.test(token.text)) ||
  ROOM_WORDS.findAll(tokens).some(
    ({ from, to }) =>
      tokens.slice(from, to).includes(token) || (tokens[to] === token && isPlainNumber(token)), // "bedroom 2"
  )

/** A room that is only named, for what comes after it. */
const isBare = ({ tokens, verb }: Wish) =>
  verb === null && !WALL_PAINTS.find(tokens) && !FLOOR_WORDS.find(tokens) && unknownWords(tokens).length <= 2

/** "Paint the bedroom walls blue", "the walls inside white except the kitchen". False where no colour is named. */
export function paintRooms(draft: Draft, house: SceneObject, wish: Wish, all: readonly Wish[]): boolean {
  const { language } = draft
  const { tokens } = wish
  const paint = WALL_PAINTS.find(tokens)
  const isOfWalls =
    wish.noun === null || isRoom(wish.noun) || wish.noun === 'facade' || wish.noun === 'covering'
  // Paint on anything but walls cannot be done here: it is answered with a note and counts as
  // dealt with.
  if (!isOfWalls) {
    if (isIn(MISSING, wish.noun)) draft.lack(nameOf(MISSING[wish.noun], draft.language))
    else draft.note('pickOpening') // "the kitchen window in white"
    markAll(wish)
    return true
  }
  if (!paint) return false
  // A single wall cannot be told from words. It is meant where a side stands next to it, or where
  // any of the wishes has a word such as "only" or "accent".
  const isOne = isWall(wish) && !isPlural(wish.word)
  const isOnlyThat = isOne && isWallOfSide(tokens, wish.word)
  if (isOnlyThat || (isOne && all.some((one) => one.tokens.some(({ text }) => ONLY.test(text))))) {
    draft.note('paintOneWall')
    for (const one of all) markAll(one)
    return true
  }
  const { id } = paint
  // Ids from PAINTS are materials as they stand; the others are colours of render and need the
  // prefix.
  const material = id in PAINTS ? id : `enduit-${id}`
  const colour = nameOf(TINTS[id]!, language)
  draft.forgetNotes('whichPaint') // "the wall is too dark, make it white"
  // The room in place outranks those in the words. Otherwise names are gathered without repeats,
  // and flat() drops the empty array that stands for no room.
  const kinds = wish.place.room
    ? [wish.place.room]
    : [...new Set([...ROOM_WORDS.findAll(tokens).map((match) => match.id), roomIn(wish) ?? []].flat())]
  // One room is meant but has no known name. Without this stop the wish would fall through to the
  // last case and paint the whole inside.
  if (kinds.length === 0 && isRoom(wish.noun) && !isPlural(wish.word) && !isInside(wish)) {
    draft.lack(quote(written(wish.word), language)) // "the hobby room in yellow"
    markAll(wish)
    return true
  }
  const storey = storeyOf(wish)
  const action = { type: 'paint', target: house.ref, part: 'walls', material, ...storey }
  const walls = language === 'fr' ? 'murs' : 'walls'
  const others = tokens.findIndex(({ text }) => STAYING.test(text))
  for (const kind of kinds) {
    // An unclear room only gets a question, with the names of those alike; the other rooms in the
    // wish are still painted.
    const { fields, name, isUnclear } = roomMeant(kind, wish, house, draft)
    if (isUnclear) {
      const alike = house.rooms.filter(({ usage }) => usage === kind)
      draft.note('whichRoom', { names: alike.map((room) => sayRoom(room, language)).join(', ') })
      continue
    }
    draft.ask([{ ...action, ...fields }], `${walls} (${name}, ${colour})`)
  }
  if (kinds.length === 0) {
    const spared = sparedRooms(all)
    // With exceptions, there is one action for each remaining usage and not for each room: two
    // bedrooms and a spared kitchen give a single action, for bedrooms. Without any, one action
    // with no room covers the inside.
    const usages = [...new Set(house.rooms.map(({ usage }) => usage))].filter(
      (usage) => !isSpared(usage, spared),
    )
    const inside = language === 'fr' ? 'murs intérieurs' : 'inside walls'
    draft.ask(
      spared.length > 0 ? usages.map((room) => ({ ...action, room })) : [action],
      `${inside} (${colour}${exceptFor(spared, language)}${onStorey(storey, language)})`,
    )
  }
  // Where something "stays" as it is, the words after the colour are marked too, since they ask
  // for nothing.
  mark([...wish.word, ...tokens.slice(paint.from, paint.to), ...(others < 0 ? [] : tokens.slice(paint.to))])
  mark(tokens.filter((token) => isOfRoom(wish, token)))
  mark(wish.where.flatMap((phrase) => phrase.tokens))
  return true
}
