/** One part of a request, as far as it speaks of things that stand in the garden. */

import { describing, saidLengthIn } from '../../language/details'
import { Lexicon, type Match } from '../../language/lexicon'
import { articleBefore, findNouns, isPlainNumber, ROOMS } from '../../language/nouns'
import { isPlaced, type Place, type PlacePhrase, takePlace } from '../../language/places'
import type { Segment } from '../../language/segments'
import { takeVerb } from '../../language/takeVerb'
import { type Token, textOf } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import { goesThere } from '../../language/wishes/readPart'
import { laysSurface } from '../../language/wishes/unnamed'
import type { Scene, SceneObject } from '../../scene/scene'
import { POOL_SHAPES } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import { OPENINGS } from '../../words/objects'
import { COMPASS } from '../../words/places'
import { isResizing, type Verb } from '../../words/verbs'
import { isOldColour, THING_LOOKS } from '../changes/paintThing'
import { isCalled } from '../find'
import { isLook } from './motion'
import { DISTANT, ELSEWHERE, ELSEWHERE_WORD, HEDGING, NEVER, OUGHT, SUBJECT, TURNING } from './steering'
import { thingsCalled, thingsMeant } from './things'

export interface Saying {
  things: readonly SceneObject[] // none where it goes on about those before
  isBare: boolean // "shed by the pool": perhaps a new one
  word: Token[]
  own: Token[] // besides the verb and the place
  doing: Token[]
  verb: Verb | null
  place: Place
  where: PlacePhrase[]
  refused: boolean
  joint: Segment['joint']
  colour: Token[]
  isOfSize: boolean
  turns: boolean
  asks: boolean // whether it wishes for something
  isTold: boolean // in a sentence of its own: why, or what is wrong
  isOneOfThem: boolean // "one of the olive trees by the shed, one by the bench"
  part?: Token[] // of the thing, and nothing that could be changed alone: "with a window"
  isNow: boolean // "it is right against the hedge"
  edge?: boolean // "keep the edge nearest the house where it is"
  isOfOther: boolean // speaks of something else: "the bedroom windows are tiny"
}

const COMPASS_WORDS = new Lexicon(COMPASS)
const SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const OTHERWISE = new Set<Verb | null>(['remove', 'cut', 'replace', 'copy'])
const ADDING = /^(?:r?ajout\w*|add|plant\w*|sem\w*|sow|grow)$/
const ANOTHER = /^(?:another|second|autre|deuxieme|extra|new|nouve\w+)$/

/** Null where it asks for something else than to rearrange what stands there. */
export function readSaying(
  { tokens, refused: isRefused, joint }: Segment,
  scene: Scene,
  spokenOf: readonly SceneObject[],
): Saying | null {
  const { rest, where, ...found } = takePlace(tokens)
  const looks = where.filter(isLook).flatMap((phrase) => phrase.tokens)
  const isOnlyLook = where.every(isLook)
  const { place } = isOnlyLook ? found : takePlace(tokens.filter((token) => !looks.includes(token)))
  const { own, doing, said } = takeVerb(rest)
  const verb = goesThere(said, [...doing, ...own], where) ? 'move' : said
  const isLikened = /^(?:like|comme)$/.test(tokens[0]?.text ?? '') // "like a barn"
  const nouns = isLikened ? [] : findNouns(own).filter((noun) => !isVerbBefore(noun, own))
  const named = nouns.find(({ id }) => thingsCalled(id, scene).length > 0)
  const others = nouns.filter((noun) => noun !== named && !(where.length > 0 && isOfRoom(noun, own)))
  const word = named ? own.slice(named.from, named.to) : []
  const isIt = named && !own[named.to - 1]!.refs && spokenOf.some((thing) => isCalled(thing, named.id)) // "the oak …, it's the one tree that …"
  const things = isIt ? spokenOf : named ? thingsMeant(named, own, place, scene) : []
  const article = named ? articleBefore(own, named.from) : null
  const isShaped = named?.id === 'pool' && SHAPE_WORDS.find(own) !== null
  if (isShaped) return null // "make the pool round, 5 m across"
  const isDescribing = ({ start }: Token) => article === 'definite' && start < word[0]!.start // "the wooden fence is too low"
  const colour = isRefused
    ? [] // "in brick, not wood"
    : colourIn({ tokens: own, word }, verb).filter((token) => !isDescribing(token))
  const isNamed = (token: Token) =>
    nouns.some(({ from, to }) => own.indexOf(token) >= from && own.indexOf(token) < to)
  const text = textOf(own)
  const isElsewhere = ELSEWHERE.test(text)
  const left = unknownWords(own).filter(
    (token) =>
      !isNamed(token) &&
      !colour.includes(token) &&
      !(isElsewhere && ELSEWHERE_WORD.test(token.text)) &&
      ![OUGHT, DISTANT, TURNING, HEDGING].some((steering) => steering.test(token.text)),
  )
  const isSeen = verb === null && SUBJECT.test(own[0]?.text ?? '') && own.some(isTurning) // "it faces the hedge"
  const isNow =
    (own.some(isMeasure) ||
      (verb === null && where.length > 0 && !own.some(({ text: one }) => OUGHT.test(one)))) &&
    /\b(?:is|est|fait|mesure)\b/.test(text) &&
    !/\b(?:trop|too|mieux|better)\b/.test(text) // "it is 3 m wide", "it is right against the hedge"
  const isDenied = verb === null && NEVER.test(text)
  const isTold = isDenied || isSeen || isNow || (left.length > 0 && (verb === null || isRefused || isLikened))
  const isOneOfThem = own[0]?.value === 1 && /^(?:of|des|de)$/.test(own[1]?.text ?? 'of')
  const isOfIt = joint === 'with' || place.isIt === true || own.some((token) => token.text === 'it')
  const isPart =
    !named &&
    others.length > 0 &&
    spokenOf.length === 1 &&
    isOfIt &&
    others.every(({ id }) => isPartOfThing(id))
  const isEdge = (verb === 'keep' || isRefused) && own.some((token) => EDGE.test(token.text))
  if (things === null || OTHERWISE.has(verb)) return null
  if (named && article !== 'definite' && doing.some(({ text }) => ADDING.test(text))) return null // "add vegetables under the oak"
  const isOfSet = place.thing === 'table' || things.some(({ noun }) => noun === 'table')
  if (named?.id === 'chair' && isOfSet) return null // they are part of it
  if (!named && laysSurface({ place, own })) return null // "paint the shed and put light tiles on the terrace"
  if (named && !isOneOfThem && (isNumbered(own, named) || isAnother(own, named))) return null
  const isLying =
    where.length > 0 && own.some(({ text: one }) => MEASURE.test(one)) && !own.some(({ value }) => value) // "the length towards the back"
  const isSentence = own.some((token) => SUBJECT.test(token.text)) && !/\b(?:manque|missing)\b/.test(text)
  const isNew =
    article === 'indefinite' || others.some(({ from }) => articleBefore(own, from) === 'indefinite')
  if (isNew && !isSentence && !isOneOfThem && !isPart) return null // "some adirondack chairs round it", "a low fence"
  if (!isTold && !isPart && (article === 'indefinite' || others.length > 0 || isOfNewThing(own, left)))
    return null
  const turns = verb === 'turn' || own.some(isTurning)
  const isOfSize =
    isResizing(verb) ||
    verb === 'double' ||
    verb === 'halve' ||
    own.some(({ unit, by }) => unit === 'm2' || by !== undefined) ||
    own.some((token) => MEASURE.test(token.text)) ||
    ((named?.id ?? spokenOf[0]?.noun) === 'pool' &&
      verb !== 'move' &&
      where.length === 0 &&
      own.some(({ unit }) => unit === 'm') &&
      !own.some((token) => DISTANT.test(token.text))) || // "the pool: 10 m"
    MEASURED.some((measure) => saidLengthIn({ tokens: own }, measure) !== undefined)
  const saysHow =
    isPlaced(place) ||
    place.to !== undefined ||
    place.isMiddle === true ||
    place.inGarden === true ||
    (place.distance ?? place.room) !== undefined ||
    colour.length > 0 ||
    turns ||
    isOfSize ||
    isElsewhere ||
    COMPASS_WORDS.find(own) !== null ||
    own.some(({ unit, text: one }) => unit !== undefined || DISTANT.test(one))
  const isWished = (verb !== null && verb !== 'keep') || own.some((token) => OUGHT.test(token.text))
  const isLeft = isOfSize && (isRefused || verb === 'keep') // "leave the width as it is"
  const isActing = isUnknownVerb(own, left, word)
  const isDoing = left.length > 0 || own.some(({ text: one }) => DOING.test(one))
  const isOfPeople = !named && verb === 'make' && isDoing && !own.some(isPronoun) // "we want to read under the oak"
  const asks =
    saysHow &&
    !isOfPeople &&
    !isLikened &&
    !isSeen &&
    !isNow &&
    !isLeft &&
    !isPart &&
    !isEdge &&
    !isLying &&
    (isWished || left.length === 0 || isActing)
  const isListed = joint === 'and' && own.length <= 2 // "it has to hold the bikes | and the mower"
  return {
    ...{ things, isBare: named !== undefined && article === null && (verb === null || verb === 'make') },
    ...{
      word,
      own,
      doing: isActing ? [...doing, ...left] : doing,
      verb,
      place,
      where,
      refused: isRefused || NEVER.test(text),
      joint,
      colour,
      isOfSize,
    },
    ...{ isNow, turns, asks, isTold: !asks && (isTold || left.length > 0), isOneOfThem },
    ...(isPart && { part: own.slice(others[0]!.from, others[0]!.to) }),
    ...(isEdge && { edge: true }),
    isOfOther:
      !isPart &&
      !isEdge &&
      !named &&
      !isRefused &&
      left.length + others.length > 0 &&
      !asks &&
      !isSentence &&
      !isListed,
  }
}

const MEASURE = /^(?:longueur|largeur|hauteur|length|width|height)$/
const EDGE = /^(?:edge|side|end|bord|cote)$/
const PARTS = { ...OPENINGS, roof: 1, facade: 1, joinery: 1, shutters: 1 }
const isPartOfThing = (id: Noun) => isIn(PARTS, id)

const MEASURED = ['length', 'width', 'height'] as const

/** "Swing the table round". */
const isVerbBefore = ({ from, to }: Match<Noun>, own: readonly Token[]) =>
  from === 0 && /^(?:the|my|our|it|them)$/.test(own[to]?.text ?? '')

const DOING = /^(?:lire|manger|jouer|dormir|boire|diner|dejeuner|eat|play)$/ // that is known, and asks for nothing
const isPronoun = ({ text }: Token) => /^(?:it|them|that|this|l|l[ae]s?)$/.test(text)
const isTurning = ({ text }: Token) => TURNING.test(text)
const isMeasure = ({ unit, by }: Token) => unit === 'm' && by === undefined

/** "In front of the window | of the lounge". */
const isOfRoom = ({ id, from }: Match<Noun>, own: readonly Token[]) =>
  (id === 'usualRoom' || ROOMS.has(id)) && /^(?:du|de|la|of|the)$/.test(own[from - 1]?.text ?? '')

/** "3 olive trees" are new, or some of those that stand. */
const isNumbered = (own: readonly Token[], { from }: Match<Noun>) =>
  own.slice(Math.max(0, from - 2), from).some((token) => isPlainNumber(token) && (token.value ?? 0) > 1)

const isAnother = (own: readonly Token[], { from }: Match<Noun>) =>
  own.slice(Math.max(0, from - 2), from).some(({ text }) => ANOTHER.test(text))

/** "In green", "painted green", "green": no tree that is called so, and no wood for the stove. */
function colourIn(wish: { tokens: Token[]; word: Token[] }, verb: Verb | null): Token[] {
  const { tokens } = describing(wish)
  const found = THING_LOOKS.findAll(tokens)
    .filter(({ from }) => !isOldColour(tokens[from]!))
    .filter(
      ({ from }) =>
        verb === 'paint' ||
        /^(?:en|in)$/.test(tokens[from - 1]?.text ?? '') ||
        unknownWords(tokens).every(({ text }) => OUGHT.test(text)),
    )
  const last = found.at(-1)
  return last ? tokens.slice(last.from, last.to) : []
}

/** "A zeppelin by the pool", "another one behind". */
const isOfNewThing = (own: readonly Token[], left: readonly Token[]) =>
  !ELSEWHERE.test(textOf(own)) &&
  (own.some(({ text }, i) => ANOTHER.test(text) && !/^(?:l|the)$/.test(own[i - 1]?.text ?? '')) ||
    left.some((token) => articleBefore(own, own.indexOf(token)) === 'indefinite'))

/** "Scoot the shed to the left", "tuck it against the hedge": whatever it is called, it is to be done. */
function isUnknownVerb(
  own: readonly Token[],
  [first, ...others]: readonly Token[],
  word: readonly Token[],
): boolean {
  const isDescribing = articleBefore(own, own.indexOf(first!)) === 'indefinite' // "some comfy chairs"
  if (!first || others.length > 0 || isDescribing) return false
  const next = own.slice(own.indexOf(first) + 1, own.indexOf(first) + 4)
  return next.some((token) => word.includes(token) || /^(?:it|them|l[ae]s?)$/.test(token.text))
}
