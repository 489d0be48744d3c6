/** Wishes for something that differs from what is there: it is changed, and no second one is made. */
import { UGLY } from '../../../../shared/dislikes'
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlural } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { isInstead } from '../../language/preferring'
import { type Token, textOf } from '../../language/tokens'
import { saysNothing, unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS, POOL_SHAPES } from '../../words/garden'
import { HOUSES } from '../../words/houses'
import {
  COLOURS,
  FACADES,
  PAINTS,
  PATH_MATERIALS,
  PLAIN_COLOURS,
  TERRACE_MATERIALS,
} from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import { isResizing } from '../../words/verbs'
import { chairsAt, standsOutside } from '../find'
import { saysShade, THING_LOOKS } from './paintThing'

const SHAPE_WORDS = new Lexicon(POOL_SHAPES)
const PAVING_WORDS = new Lexicon(TERRACE_MATERIALS)
const GROUND_WORDS = new Lexicon(PATH_MATERIALS)
const COLOUR_WORDS = new Lexicon(PLAIN_COLOURS)
const FACADE_WORDS = new Lexicon<string>(FACADES, COLOURS)
const LOOK_WORDS = new Lexicon<string>(POOL_SHAPES, PAINTS, TERRACE_MATERIALS)

/** "Une piscine ronde à la place", "I’d prefer a tiled terrace", "white fence please" are said of the one that is there. */
export function asSameThing(wish: Wish, { objects }: Scene): Wish {
  const { noun, word, verb, tokens, article, count, place } = wish
  const isOfSet = noun === 'chair' && objects.some((one) => chairsAt(one) > 0)
  const isMade =
    (verb === null || verb === 'make') && (isOfSet || objects.some((one) => noun && one.noun === noun))
  const isBare = article === null && count === null && verb === null
  const isOnItsLine =
    noun === 'fence' &&
    article !== 'definite' &&
    saysHow(tokens) &&
    objects.some(({ noun: other, sides }) => other === noun && sides?.length === 1 && sides[0] === place.side) // a second one has no room there
  if (isMade && isOnItsLine) {
    mark(wish.where.flatMap((phrase) => phrase.tokens))
    return { ...wish, article: 'definite', count: null, counted: null, place: {}, where: [] }
  }
  const isOneThingOutside =
    (isOfSet || !isPlural(word)) && !isPlaced(place) && !isIn(PLANTS, noun) && !isIn(HOUSES, noun)
  const isOther =
    isMade &&
    ((noun === 'pool' && (isBare || tokens.some(isInstead)) && SHAPE_WORDS.find(tokens) !== null) ||
      (noun === 'terrace' && tokens.some(isInstead) && PAVING_WORDS.find(tokens) !== null) ||
      (isOneThingOutside && tokens.some(isInstead) && (noun === 'fence' || isOtherOne(wish))) ||
      (isBare && isOneThingOutside && saysHow(tokens)) ||
      (isOneThingOutside && (count ?? 1) === 1 && saysShade(wish)) || // "a darker terrace"
      (isOneThingOutside && !isOfSet && isEnough(wish)) ||
      (isBare && isIn(OBJECTS, noun) && !isPlural(word) && isPlaced(place)) || // "table under the oak"
      (isIn(HOUSES, noun) && isBare && isOnlyFacade(wish)))
  return isOther ? { ...wish, article: 'definite', count: null, counted: null } : wish
}

/** "A terrace of 20 m² is plenty". */
const isEnough = ({ tokens, doing, article }: Wish) =>
  article === 'indefinite' &&
  tokens.some(({ unit }) => unit === 'm' || unit === 'm2') &&
  /\b(?:suffi\w*|enough|plenty)\b/.test(textOf([...doing, ...tokens]))

/** "I’d prefer a round table with 6 chairs", and not "take the pool out, I’d prefer a bench". */
const isOtherOne = ({ noun, tokens, parts }: Wish) =>
  isIn(OBJECTS, noun) && (saysHow(tokens) || parts.length > 0 || LOOK_WORDS.find(tokens) !== null)

/** "White for the bench", "brick for the terrace instead of wood": said of the thing itself. */
export function asLookOfThing(wish: Wish, { objects }: Scene): Wish {
  const { noun, verb, refused, tokens, place, where } = wish
  const [phrase, ...others] = where
  const thing = (place.thing ?? place.near ?? null) as Noun | null // an anchor that is no noun stands nowhere
  const isForIt = /^(?:for|pour)$/.test(phrase?.tokens[0]?.text ?? '') && standsOutside(thing, objects)
  const isLook =
    (THING_LOOKS.find(tokens) ?? GROUND_WORDS.find(tokens)) !== null && unknownWords(tokens).length === 0
  if (!isForIt || !isLook || noun !== null || refused || others.length > 0 || (verb ?? 'make') !== 'make')
    return wish
  const word = phrase!.tokens.slice(-1)
  return {
    ...wish,
    noun: thing,
    word,
    tokens: [...tokens, ...word],
    article: 'definite',
    verb: null,
    place: {},
    where: [],
  }
}

/** "Brick house please", where one stands; "brick house with 3 bedrooms" would be another. */
const isOnlyFacade = ({ tokens, word }: Wish) =>
  FACADE_WORDS.find(tokens) !== null &&
  !tokens.some(({ text }) => /^(?:same|meme)$/.test(text)) && // "same house but in brick" is another
  saysNothing(tokens.filter((token, i) => !word.includes(token) && !isFacadeWord(tokens, i)))

const isFacadeWord = (tokens: Wish['tokens'], at: number) =>
  FACADE_WORDS.findAll(tokens).some(({ from, to }) => from <= at && at < to)

/** "Pool 9 x 4", "bench white", "path in gravel". */
const saysHow = (tokens: readonly Token[]) =>
  tokens.some(({ unit }) => unit === 'm' || unit === 'm2') ||
  COLOUR_WORDS.find(tokens) !== null ||
  GROUND_WORDS.find(tokens) !== null

/**
 * What is to be larger and to look otherwise is changed twice: "plus grande et ronde", "replace the terrace with a
 * bigger stone one".
 */
export function withLooks(wishes: readonly Wish[], { selection }: Scene): Wish[] {
  return wishes.flatMap((wish, i) => {
    const [before, next] = [wishes[i - 1], wishes[i + 1]]
    if (next && isLargerOne(wish, next)) return []
    const old = before && isLargerOne(before, wish) ? before : null
    const isOfThing = wish.noun === null || wish.noun === 'fence' || isIn(OBJECTS, wish.noun) // "the shed 1 m longer and black"
    const isIt = isOfThing && isResizing(wish.verb) && !wish.refused
    const own = old ? wish.tokens : saidAnew(wish)
    const look = old || isIt ? LOOK_WORDS.find(own) : null
    if (!old && !look) return [wish]
    const said = look ? own.slice(look.from, look.to) : []
    const sized: Wish = {
      ...wish,
      ...(old && { joint: 'start', verb: verbOf(wish), noun: old.noun, word: old.word }),
      article: 'definite',
      count: null,
      counted: null,
      tokens: wish.tokens.filter((token) => !said.includes(token)),
    }
    if (!look) return [sized]
    const noun = sized.noun ?? selection[0]?.noun ?? null
    const verb = look.id in POOL_SHAPES ? 'change' : 'paint'
    return [sized, { ...sized, noun, verb, doing: [], tokens: [...said, ...sized.word] }]
  })
}

/** Without what it is already: "the wooden fence is too low", « la clôture en bois est trop basse ». */
export function saidAnew({ article, verb, tokens, word }: Wish): readonly Token[] {
  const noun = word[0]?.start
  if (article !== 'definite' || noun === undefined) return tokens
  const isComplaint = tokens.some(({ text, start }) => start < noun && IS_UGLY.test(text)) // « c’est moche, cette clôture en bois »
  const found = tokens.find(({ text, start }) => start > noun && FINDING.test(text))?.start
  const end = isComplaint ? Infinity : (found ?? (verb === null ? 0 : noun)) // "white fence please"
  return tokens.filter((token) => token.start >= end || word.includes(token))
}
export const IS_UGLY = new RegExp(`^(?:${UGLY}|triste)$`)
const FINDING = /^(?:is|are|looks?|seems?|est|sont|fait|parait|semble)$/

/** More than its size and look has to be built anew. */
const isLargerOne = (old: Wish, { noun, joint, doing, tokens, where }: Wish) =>
  old.verb === 'replace' &&
  joint === 'by' &&
  (old.noun === 'pool' || old.noun === 'terrace') &&
  noun === old.noun &&
  /^(?:plus|bigger|larger|longer|wider|smaller|shorter|narrower)/.test(doing[0]?.text ?? '') &&
  where.length === 0 &&
  !tokens.some(({ unit }) => unit)

const verbOf = ({ doing }: Wish) =>
  doing.some(({ text }) => /^(?:petite?|smaller|shorter|narrower|courte?|etroite?)$/.test(text))
    ? 'smaller'
    : 'larger'
