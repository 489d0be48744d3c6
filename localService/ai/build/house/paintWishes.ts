/** Wishes for paint that say only together what is to have which colour. */
import { describing, mark, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber, isRoom, ROOMS } from '../../language/nouns'
import { unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import { FACADE_SIDES, HOUSES, ROOF_STYLES, ROOMS as ROOM_NAMES } from '../../words/houses'
import { COLOURS, FACADES, FLOORINGS, PAINTS, PLAIN_COLOURS, ROOFINGS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import { isOutdoors } from '../outside/outdoors'
import { FLOOR } from './floors'
import { isFacadeOnly } from './housePaint'
import { PARTS } from './paintedParts'
import { isGlazed } from './rooms'

/**
 * Rewrites a list of wishes so that those for paint or flooring carry their own colour or
 * material, even where the sentence says it once for several things. withSharedColours goes
 * through the list twice: forwards, so that a colour passes on to what follows and a floor joins
 * its room, then backwards, so that a colour named last reaches the things before it. The helpers
 * that take two neighbours return a new wish, or null where their pattern does not fit, and the
 * first that fits wins. asSameColour and inOtherRoom can also be called on a single pair.
 */
const SIDE_WORDS = new Lexicon(FACADE_SIDES)
const FLOOR_WORDS = new Lexicon(FLOORINGS)
const ROOM_WORDS = new Lexicon(ROOM_NAMES)
const COLOUR_WORDS = new Lexicon<string>(COLOURS, PLAIN_COLOURS)
const ROOF_SHAPES = new Lexicon(ROOF_STYLES)
const PAINT_WORDS = new Lexicon<string>(FACADES, COLOURS, PAINTS, ROOFINGS)

export function withSharedColours(wishes: readonly Wish[]): Wish[] {
  const floored: Wish[] = []
  for (const wish of wishes) {
    const before = floored.at(-1)
    if (before && isColourOfNew(before, wish)) {
      // Pushed into the earlier wish's own array, so whoever else holds that wish sees the colour
      // too.
      before.tokens.push(...wish.tokens) // the wish itself is made later on
      continue
    }
    const inRoom = before && asFloorOfRoom(before, wish)
    if (inRoom) floored.pop()
    // Compared with the last wish already rewritten, so a colour can travel on: in "the door blue,
    // the shutters the same, the windows the same" the windows take blue from the shutters.
    floored.push(inRoom ?? (before && asSameColour(before, wish)) ?? wish)
  }
  const shared: Wish[] = []
  // Backwards, so that next already has its colour when the wish before it looks for one: in "the
  // shutters, the door and the windows blue" it goes from the windows to the door, then to the
  // shutters.
  for (const wish of floored.toReversed()) {
    const [next] = shared
    const joined = next && asNewPaint(wish, next)
    // Two wishes become one here, so next is overwritten; the other helpers leave it in place.
    if (joined) shared.splice(0, 1, joined)
    else shared.unshift((next && asAlike(wish, next)) ?? asNewCovering(wish, next) ?? wish)
  }
  return shared
}

/** "A pergola on the terrace, and paint it white". */
const isColourOfNew = (before: Wish, { noun, verb, refused, tokens }: Wish) =>
  noun === null &&
  verb === 'paint' &&
  !refused &&
  tokens.some(({ text }) => PRONOUNS.has(text)) &&
  PAINT_WORDS.find(tokens) !== null &&
  isOutdoors(before.noun) &&
  (before.verb === null || before.verb === 'make') &&
  before.article !== 'definite'

/**
 * Several nouns share one object in PARTS (door and entranceDoor, or facade and the houses), so
 * comparing the results with === tells whether two nouns mean the same painted part.
 */
const partOf = ({ noun }: Wish) => noun && PARTS[noun]

/** What stands can be painted as it is: no house has to be built anew for it. */
export const areOnlyPaint = (wishes: readonly Wish[]) =>
  wishes.length > 0 &&
  wishes.every(
    (wish) =>
      !wish.refused &&
      !isIn(HOUSES, wish.noun) &&
      (partOf(wish) || isFacadeOnly(wish)) &&
      PAINT_WORDS.find(wish.tokens),
  )

/** "Replace the front door with a red one". */
function asNewPaint(wish: Wish, next: Wish): Wish | null {
  const part = partOf(wish)
  const isSame = part && partOf(next) === part && wish.verb === 'replace' && next.joint === 'by'
  // A roof shape is enough as well, so a roof replaced by one of another shape also becomes a
  // single wish.
  if (!isSame || !(PAINT_WORDS.find(next.tokens) ?? ROOF_SHAPES.find(next.tokens))) return null
  markAll(wish)
  // Just the noun is marked: the words for the colour go on in tokens, for whoever reads the
  // paint.
  mark(next.word)
  return { ...wish, verb: 'paint', tokens: next.tokens }
}

/** "Wooden floors in every bedroom", "replace the kitchen tiles with wood". */
function asFloorOfRoom(wish: Wish, next: Wish): Wish | null {
  // Comparing doing with === asks for the very same array, that is, one verb said for both the
  // floor and the room.
  const isFloor = wish.noun === 'storeys' && next.noun !== null && next.doing === wish.doing && !next.refused
  const isNewFloor =
    ((wish.verb === 'replace' && next.joint === 'by') || (wish.verb === 'remove' && next.verb === 'make')) &&
    next.noun === null &&
    (FLOOR_WORDS.find(wish.tokens) !== null || wish.tokens.some(({ text }) => FLOOR.test(text)))
  if (!isFloor && !isNewFloor) return null
  // The roles swap: in "replace the kitchen tiles with wood" the room stands in the first wish and
  // the new floor in the second, while in "wooden floors in every bedroom" it is the other way
  // round.
  const [floor, there] = isNewFloor ? [next, wish] : [wish, next]
  // The old floor is left out of a replacement, or "tiles" would be found before "wood".
  const said = isNewFloor ? floor.tokens : [...floor.tokens, ...there.tokens] // "change the floor in all bedrooms to oak"
  const flooring = FLOOR_WORDS.find(said)
  const isRoom = there.noun !== null && ROOMS.has(there.noun)
  const room = there.place.room ?? (isRoom ? ROOM_WORDS.find(there.tokens)?.id : undefined)
  // Nothing has been marked up to here, so a pair that fails stays whole for the other helpers.
  if (!flooring || !room) return null
  markAll(wish)
  mark([...wish.word, ...there.word])
  // Cut down to the material and the numbers said with the room, so that "bedroom 2" keeps its 2;
  // the room itself goes into place.
  const tokens = [...said.slice(flooring.from, flooring.to), ...there.tokens.filter(isPlainNumber)]
  return { ...next, noun: there.noun, word: there.word, tokens, verb: 'make', place: { room } }
}

/** "Replace the roof with a slate one". */
function asNewCovering(wish: Wish, next: Wish | undefined): Wish | null {
  const { tokens } = describing(wish)
  // With a "by" after it, the wish names what is to go, and its material must not be taken for the
  // new one.
  const isCovering =
    wish.verb === 'replace' && partOf(wish) && next?.joint !== 'by' && PAINT_WORDS.find(tokens)
  return isCovering ? { ...wish, verb: 'paint', tokens } : null
}

const SAME = /^(?:too|also|aussi|egalement|same|match|matching|pareils?|pareilles?|meme|assortie?s?|idem)$/

/**
 * Tested on the raw source and not on token text, hence the accent that SAME does without. The
 * lookahead keeps "too" from matching in "tool", and "aussi" in "aussitôt".
 */
const ALSO_AFTER = /^\s+(?:aussi|également|also|too|as well)(?!\p{L})/iu

/** "The front door blue and the shutters the same". */
export function asSameColour(wish: Wish, next: Wish, { goesOn = false } = {}): Wish | null {
  const end = next.word.at(-1)
  const isAlso = end !== undefined && ALSO_AFTER.test(end.source.slice(end.end)) // which parts sentences
  // A part that names a colour of its own keeps it, whatever else is said.
  const isSame =
    partOf(wish) &&
    partOf(next) &&
    (isAlso || goesOn || next.tokens.some(({ text }) => SAME.test(text))) &&
    !COLOUR_WORDS.find(next.tokens)
  // A colour goes before a material, so where the first part has both, the colour is what gets
  // copied.
  const colour = COLOUR_WORDS.find(wish.tokens) ?? PAINT_WORDS.find(wish.tokens)
  if (!isSame || next.refused || !colour) return null
  markAll(next)
  return { ...next, tokens: [...next.word, ...wish.tokens.slice(colour.from, colour.to)] }
}

/** "Same in bedroom 2", "the living room too": what was done in one room, in another. */
export function inOtherRoom(before: Wish, wish: Wish): Wish | null {
  const isNewRoom = wish.article === 'indefinite' // "une chambre de plus"
  const isNamed = wish.noun === null || (isRoom(wish.noun) && wish.verb === null && !isNewRoom)
  const room = wish.place.room ?? ROOM_WORDS.find(wish.tokens)?.id
  const old = ROOM_WORDS.findAll(before.tokens)
  // The entrance can be given as a place without a room, and still counts as one.
  const isInEntrance = before.place.near === 'entrance' && before.place.on === true
  const hasRoom = isInEntrance || before.place.room !== undefined || old.length > 0
  // There must be something to repeat: a glazed opening, a flooring or a paint.
  const isDone =
    isGlazed(before.noun) || (FLOOR_WORDS.find(before.tokens) ?? PAINT_WORDS.find(before.tokens)) !== null
  const named = ROOM_WORDS.findAll(wish.tokens)
  // The words of the room's name are set aside first, so that they do not pass for a material;
  // anything left that names one makes this a wish of its own.
  const others = wish.tokens.filter((_, i) => !named.some(({ from, to }) => from <= i && i < to)) // a "living" roof
  const saysMore = PAINT_WORDS.find(others) ?? FLOOR_WORDS.find(others)
  if (!isNamed || !room || !hasRoom || !isDone || saysMore || wish.refused || wish.doing.length > 0)
    return null
  // Drops the name and number of the old room but keeps the count: "2 windows in bedroom 1", then
  // "same in bedroom 2", keeps the first 2, loses "bedroom 1" and gains the new 2.
  const isOld = (token: Wish['tokens'][number], i: number) =>
    (isPlainNumber(token) && token !== before.counted) || old.some(({ from, to }) => from <= i && i < to)
  mark(wish.tokens)
  mark(wish.where.flatMap(({ tokens }) => tokens))
  const tokens = [
    ...before.tokens.filter((token, i) => !isOld(token, i)),
    ...wish.tokens.filter(isPlainNumber),
  ]
  // Where the noun was the old room itself, noun and word are emptied, or the copy would still
  // name that room.
  const noun = isRoom(before.noun) ? null : before.noun
  return {
    ...before,
    noun,
    word: noun ? before.word : [],
    mentions: [],
    tokens,
    place: { room },
    where: wish.where,
  }
}

const isSide = ({ tokens }: Wish) =>
  unknownWords(tokens.filter((_, i) => !SIDE_WORDS.matchAt(tokens, i))).length === 0

/** "Paint the shutters and the door blue": both are blue. */
function asAlike(wish: Wish, next: Wish): Wish | null {
  // "Front" has no noun yet and borrows the facade from "back walls"; it may hold nothing but
  // words for a side.
  const isWall = wish.noun === null && next.noun === 'facade' && isSide(wish) // "the front and back walls"
  const isPainted = isWall || wish.verb === 'paint' || (partOf(wish) && wish.article === 'definite')
  const isJoined = (next.joint === 'and' || next.joint === 'mark') && next.verb === wish.verb && !next.refused
  // A wish that has a paint of its own does not take the neighbour's.
  const colour =
    isPainted && isJoined && !PAINT_WORDS.find(describing(wish).tokens) && PAINT_WORDS.find(next.tokens)
  if (!colour) return null
  const tokens = [...wish.tokens, ...next.tokens.slice(colour.from, colour.to)]
  return { ...wish, tokens, ...(isWall && { noun: next.noun }) }
}
