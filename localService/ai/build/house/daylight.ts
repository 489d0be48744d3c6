/** "The living room is too dark", "more light in the kitchen": the windows there get larger. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { articleBefore, findNouns, isRoom } from '../../language/nouns'
import { takeVerb } from '../../language/takeVerb'
import type { Token } from '../../language/tokens'
import { readRequest } from '../../language/vocabulary'
import { nameOf } from '../../names'
import { onlyHome } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { HOUSES, STOREY_PLACES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { MISSING, OPENINGS } from '../../words/objects'
import { DAYLIGHT } from '../../words/openings'
import type { Draft } from '../draft'
import { type Clause, clausesIn, commaAfter } from './finishes/clauses'
import { type Phrase, readPhrases } from './finishes/phrases'
import { asWish } from './finishes/places'
import { hasPlace } from './finishes/subjects'
import { openingIn } from './namedOpenings'
import { roomMeant, WHICH } from './whichRoom'

/**
 * Besides finding the words, their ids matter: 'wanted' tells a wish for light from a mere
 * complaint.
 */
const LIGHT_WORDS = new Lexicon(DAYLIGHT)
/**
 * Clauses with these words are about lamps, not daylight. The singular "light" is not in the list,
 * so "more light" is still heard.
 */
const LAMPS = /^(?:lights|lumieres|lamp|lampe|eclairages?)s?$/
/**
 * Verbs that give a clause no wish of its own; null stands for no verb at all.
 */
const STEADY: ReadonlySet<string | null> = new Set([null, 'make', 'change', 'larger']) // "make it better"

interface Said extends ReturnType<typeof readPhrases> {
  clause: Clause
}

/** Nouns of a clause, besides rooms: "it's a cave in there" names none. */
const thingsIn = (tokens: readonly Token[]) =>
  findNouns(tokens).filter(
    ({ id }) =>
      !isRoom(id) &&
      !isIn(HOUSES, id) &&
      !isIn(MISSING, id) &&
      !['storeys', 'groundFloor', 'garage'].includes(id),
  )

/** "A bright house" is yet to be built. */
const placeIn = (clauses: readonly Said[]): Phrase | undefined => {
  // Phrases of all clauses are pooled, so a room or storey in a later clause comes before a mere
  // "inside" in an earlier one. The house as a whole is the last resort.
  const phrases = clauses.flatMap((one) => one.phrases)
  const isOwn = ({ phrases, clause: { tokens } }: Said) =>
    phrases.some(({ isHouse, sides }) => isHouse && sides.length === 0) && // "behind the house, where it is sunny"
    findNouns(tokens).some(({ id, from }) => isIn(HOUSES, id) && articleBefore(tokens, from) === 'definite')
  return (
    phrases.find(({ rooms, storey }) => rooms.length > 0 || storey !== null) ??
    phrases.find(({ parts }) => parts.includes('inside')) ??
    clauses.find(isOwn)?.phrases[0]
  )
}

/** "More light in the kitchen", then "still too dark". */
function placeBefore(before: string, language: Language): Phrase | undefined {
  // The earlier request lends its place only if it spoke of light too, and neither of painting nor
  // of other things.
  const tokens = readRequest(before, language)
  const isOfColour = takeVerb(tokens).said === 'paint' || thingsIn(tokens).length > 0
  return LIGHT_WORDS.find(tokens) && !isOfColour
    ? placeIn(clausesIn(tokens).map((clause) => ({ clause, ...readPhrases(clause.tokens) })))
    : undefined
}

/** "Above the front door". */
const isElsewhere = (phrase: Phrase) => hasPlace(phrase) || phrase.parts.some((part) => part !== 'windows')

/** "The back bedroom is dark, add a second window": the window goes there. Null where it has a place of its own. */
function withRoomOf(
  { rooms }: Phrase,
  meant: readonly Said[],
  others: readonly Said[],
): readonly Token[] | null {
  // Works for exactly one room and a clause that names an opening without a place; otherwise null,
  // and the caller returns the request unchanged.
  const [room, another] = rooms
  const first = others.find(({ clause }) => openingIn(clause.tokens))
  if (!room || another || !first || first.phrases.some(isElsewhere)) return null
  // Only the words that identify the room are carried over: its noun, tokens with a value, and
  // those telling which one. The complaint itself stays behind.
  const said = room.tokens.filter(
    (token) => room.word.includes(token) || token.value || WHICH.some(({ words }) => words.test(token.text)),
  )
  mark(meant.flatMap(({ clause }) => [...clause.steering, ...clause.tokens]))
  // The room's words go to the end of the clause with the opening, before its comma, so they are
  // read as part of it. The commas keep the clauses apart when the tokens are read again.
  return others.flatMap(({ clause }) => [
    ...clause.steering,
    ...clause.tokens,
    ...(clause === first.clause ? said : []),
    commaAfter(clause.tokens.at(-1)!),
  ])
}

/** What is left for others to read; all of it where windows or colours are named: they are the wish, and this its reason. */
export function letLightIn(
  draft: Draft,
  tokens: readonly Token[],
  { scene, language, history }: { scene: Scene; language: Language; history: readonly string[] },
): readonly Token[] {
  const home = onlyHome(scene)
  if (!home || !LIGHT_WORDS.find(tokens)) return tokens
  const clauses = clausesIn(tokens).map((clause) => ({ clause, ...readPhrases(clause.tokens) }))
  // Light words of a clause that really are about daylight; empty when it speaks of lamps, another
  // part, a thing or paint, or is excepted.
  const lightIn = ({ clause, phrases }: Said) => {
    const found = clause.tokens.some(({ text }) => LAMPS.test(text)) ? [] : LIGHT_WORDS.findAll(clause.tokens)
    // `to` is exclusive. A look made up entirely of light words, such as "dark", is thus not
    // mistaken for a colour.
    const isLight = (token: Token) =>
      found.some(({ from, to }) => clause.tokens.slice(from, to).includes(token))
    const isOfPart = phrases.some(
      ({ parts, look }) => parts.some((part) => part !== 'inside') || !look.every(isLight), // "the kitchen floor is too dark", "a dark green study"
    )
    const isOther = isOfPart || thingsIn(clause.tokens).length > 0 || takeVerb(clause.tokens).said === 'paint'
    return isOther || clause.isExcepted ? [] : found
  }
  const meant = clauses.filter((one) => lightIn(one).length > 0)
  if (meant.length === 0 || !scene.selection.every(({ isHouse }) => isHouse)) return tokens
  const others = clauses.filter((one) => !meant.includes(one))
  // A clause asks for something of its own if its verb is not a steady one or it names a thing.
  const asks = ({ clause }: { clause: Clause }) =>
    !STEADY.has(takeVerb(clause.tokens).said) || thingsIn(clause.tokens).length > 0
  const isAsked = meant.some((one) => lightIn(one).some(({ id }) => id === 'wanted'))
  // Darkness is only the reason when another clause makes the real wish. If light itself was
  // wanted, a further wish doesn't change that, but a named look or part still does.
  const isReason = others.some(
    (one) => (!isAsked && asks(one)) || one.phrases.some(({ look, parts }) => look.length + parts.length > 0),
  )
  // The light clauses are searched first, then the others, then the previous request.
  const place = placeIn(meant) ?? placeIn(others) ?? placeBefore(history.at(-1) ?? '', language)
  if (isReason && place) return withRoomOf(place, meant, others) ?? tokens
  if (!place) return tokens
  const { rooms, storey } = place
  // Shared by all rooms; the fields of each room are spread over it below.
  const action = {
    ...{ type: 'opening', target: home.ref, ...(storey && { storey }), style: 'window' },
    ...{ change: 'wider', all: true, ifNone: true },
  }
  const windows = `${language === 'fr' ? 'agrandir' : 'enlarge'} ${nameOf(OPENINGS.window, language, 2)}`
  const places = rooms.map((room) => roomMeant(room.kind, asWish(room), home, draft))
  for (const { fields, name } of places) draft.ask([{ ...action, ...fields }], `${windows} (${name})`)
  // No room was named, so one action covers the storey, or the whole house without one.
  if (places.length === 0)
    draft.ask([action], storey ? `${windows} (${nameOf(STOREY_PLACES[storey], language)})` : windows)
  // Clauses that ask for something are left for others. The rest, such as a passing remark, are
  // marked as read along with those about light.
  const rest = others.filter(asks)
  const told = clauses.filter((one) => !rest.includes(one))
  mark(told.flatMap(({ clause }) => [...clause.steering, ...clause.tokens]))
  return rest.flatMap(({ clause }) => [...clause.tokens, commaAfter(clause.tokens.at(-1)!)])
}
