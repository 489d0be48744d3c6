/** A part of the request that names no thing: it says more of one before, or asks for one more, or stands alone. */
import { PLANTS } from '../../words/garden'
import { TERRACE_MATERIALS } from '../../words/materials'
import { isIn } from '../../words/nouns'
import type { Verb } from '../../words/verbs'
import { mark } from '../details'
import { Lexicon } from '../lexicon'
import { isPlainNumber, isPlural, ROOMS } from '../nouns'
import { isPlaced, type Landmark } from '../places'
import type { Token } from '../tokens'
import { hasDetail, saysNothing, unknownWords } from '../vocabulary'
import { describesLine, leavesOpen, namesItsSides, runsOnBothSides } from './lines'
import { addOneMore } from './oneMore'
import { addToEarlier } from './sayMore'
import { countAll } from './totals'
import { fromPart, nothingNamed, type Part, PRONOUNS, type Wish } from './wish'

/** What such a part may mean. The first that does something with it ends the search. */
const MEANINGS: readonly ((wishes: Wish[], part: Part) => boolean)[] = [
  namesItsSides,
  leavesOpen,
  runsOnBothSides,
  saysMoreOfPlace,
  keepsOff,
  keepsAway,
  describesLine,
  tellsWhatIsThere,
  tellsHowMany,
  addOneMore,
]

export function addUnnamed(wishes: Wish[], part: Part) {
  if (part.isFirst && !part.said) part.verb = null // "Move the oak. Thanks, Jen."
  const isSurface = laysSurface(part)
  if (!isSurface && MEANINGS.some((isMeant) => isMeant(wishes, part))) return
  if (
    isSurface ||
    standsAlone(wishes.at(-1), part) ||
    !(addToEarlier(wishes, part) || (part.said && wishes.length > 0))
  )
    wishes.push({ ...nothingNamed(part.own), ...fromPart(part) })
}

/** "Tiles on the terrace" are said of no thing before. */
export const laysSurface = ({ place, own }: Pick<Part, 'place' | 'own'>) =>
  place.on === true &&
  (place.near ?? place.thing) === 'terrace' &&
  PAVING.find(own) !== null &&
  !own.some(({ text }) => PRONOUNS.has(text))
const PAVING = new Lexicon(TERRACE_MATERIALS)

/** "A flower bed along the front, both sides of the door", "a path to the shed, passing to the left of the pool". */
function saysMoreOfPlace(wishes: readonly Wish[], { joint, place, where, own }: Part): boolean {
  const wish = wishes.at(-1)
  const flanks = wish?.noun === 'flowers' && place.flanking && own.length === 0 && joint === 'mark'
  const passes = wish?.noun === 'path' && place.near === 'pool' && own.every(({ text }) => PASSING.test(text))
  if (!flanks && !passes) return false
  mark(own)
  wish.where.push(...where)
  return true
}
const PASSING = /^(?:en|passant|passing|going|goes|qui|passe|that|which|and|et)$/

/** "A terrace, but not behind the house": it goes to another side. */
function keepsOff(wishes: readonly Wish[], { refused, place: { side }, where, own }: Part): boolean {
  const wish = wishes.at(-1)
  const isOneOfThem = own.some(({ text, value }) => /^(?:celui|celle|ceux|ones?)$/.test(text) || value === 1) // "…, except the one on the left"
  if (!refused || isOneOfThem || wish?.verb !== 'make' || isPlaced(wish.place)) return false
  if (!side || side === 'around') return false
  mark(where.flatMap(({ tokens }) => tokens))
  wish.place = { side: side === 'right' ? 'left' : 'right' }
  return true
}

/** "A barbecue by the terrace, but not right next to the house". */
function keepsAway(wishes: readonly Wish[], { refused, place, where, own }: Part): boolean {
  const wish = wishes.at(-1)
  const near = place.near ?? (place.to === 'house' ? place.to : undefined)
  const landmark: Landmark | null = place.thing ? { thing: place.thing } : near ? { near } : null
  if (!refused || !landmark || !wish?.noun || wish.refused || !own.every(({ text }) => TOO.test(text)))
    return false
  mark([...own, ...where.flatMap(({ tokens }) => tokens)])
  wish.place = { ...wish.place, apart: [...(wish.place.apart ?? []), landmark] }
  return true
}
const TOO = /^(?:too|trop|right|just|juste|tout|directly|directement|close|pres|either|plus|non)$/

/** "Tiles instead of wood" speaks of what is there. */
function tellsWhatIsThere(wishes: readonly Wish[], { joint, own, place, where }: Part): boolean {
  const previous = wishes.at(-1)
  if (joint !== 'insteadOf' || !previous || !hasDetail(own) || unknownWords(own).length > 0) return false
  previous.article = 'definite'
  if (place.room && !previous.place.room) Object.assign(previous, { place, where })
  mark(own)
  return true
}

/** "Rose bushes instead. Three.", "…, two are enough", "I love lavender. Can we have ten of them in front?" */
function tellsHowMany(wishes: readonly Wish[], { own, place, where, said, refused, doing }: Part): boolean {
  const previous = wishes.at(-1)
  const [number, ...more] = own.filter(({ text }) => !COUNTING.test(text))
  const isOfThose =
    own.some(({ text }, i) => text === 'them' || (text === 'en' && own[i + 1]?.text !== 'tout')) &&
    isIn(PLANTS, previous?.noun ?? null)
  const isBare = number !== undefined && isPlainNumber(number) && more.length === 0
  const isMade = (verb: Verb | null) => verb === null || verb === 'make'
  if (!isBare || refused || !previous || previous.refused || previous.count !== null) return false
  if (!isMade(said) || !isMade(previous.verb) || (previous.where.length > 0 && where.length > 0)) return false
  const isInAll = own.some(({ text }) => IN_ALL.test(text)) // "plums and cherries, four in all"
  if (
    !isOfThose &&
    (said || !(isInAll || isPlural(previous.word) || previous.tokens.some(({ text }) => text === 'some')))
  )
    return false
  countAll(wishes, number, isInAll)
  if (isOfThose) Object.assign(previous, { article: 'indefinite', verb: 'make', doing })
  if (where.length > 0) Object.assign(previous, { place, where })
  previous.tokens.push(number)
  return true
}

const IN_ALL = /^(?:total|tout|all|altogether)$/

/** Said beside a number that counts what was named before. */
const COUNTING =
  /^(?:suffi\w*|enough|plenty|is|are|will|do|en|y|of|them|a|une?|good|bonne?|i|we|j|je|il|on|nous|m|me|d|have|get|say|maybe|perhaps|about|roughly|around|environ|disons|mettons|peut|etre|just|only|juste|seulement|in|au|total|tout|all|altogether|or|so|please|ideally|alors|donc)$/

/** It is no more about the thing before, though nothing else is named. */
function standsAlone(previous: Wish | undefined, { refused, said, own, place, doing }: Part): boolean {
  const isUsed = doing.length > 0 && doing.every(({ text }) => /^(?:use|utilise[rz]?)$/.test(text))
  if (isUsed && previous?.noun && hasDetail(own)) return false // "a wider path, and use brick pavers"
  if (refused || own.some(({ refs }) => refs)) return true // "the left one green, the other one white"
  if (previous && isElsewhere(previous, own, place) && hasDetail(own)) return true
  if (!said) return false
  const isOfOneThere = !previous || previous.noun === null || previous.article === 'definite'
  return (
    said !== 'make' ||
    !saysNothing(own) ||
    (!previous && own.some(({ unit }) => unit === 'm')) || // "add 50 cm"
    ((previous?.verb === 'remove' || previous?.refused) && own.some(({ unit }) => unit === 'm2')) || // "tear it down and build 70 m²", "no garage. I need 80 m²"
    (isOfOneThere && isPlaced(place) && own.some(({ text }) => PRONOUNS.has(text) || text === 'en')) // "mets-en 2 devant"
  )
}

/** "Parquet au salon et du carrelage dans la cuisine", "cladding upstairs and stone downstairs". */
function isElsewhere({ noun, tokens }: Wish, own: readonly Token[], { room }: Part['place']): boolean {
  const storeyIn = (said: readonly Token[]) => said.find(({ storey }) => storey)?.storey?.id
  const isOtherRoom = room !== undefined && (!noun || ROOMS.has(noun))
  return isOtherRoom || (storeyIn(own) !== undefined && storeyIn(own) !== storeyIn(tokens))
}
