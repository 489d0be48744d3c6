/** Where a thing is to go, as all that is said of it tells: to a place, that far away from another thing, or some steps aside. */
import { Lexicon } from '../../language/lexicon'
import { isPlaced, type Place, type PlacePhrase, SIDE_OF_LINE, type Side } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import type { SceneObject } from '../../scene/scene'
import { isIn } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import { COMPASS } from '../../words/places'
import type { Saying } from './saying'
import { DISTANT, ELSEWHERE } from './steering'

export interface Motion {
  place: Place
  where: PlacePhrase[]
  goes: 'there' | 'away' | 'closer' | 'elsewhere'
  way?: { side: Side } | { compass: Token[] } // of a step
  length?: Token
  words: Token[] // "a bit further"
  isMore?: boolean // than now
  isLeast?: boolean
  isMost?: boolean // as far as there is room
  isWrong?: boolean // "it is too close to the hedge"
  isNow?: boolean // where it stands, and not where it is to stand
}

const COMPASS_WORDS = new Lexicon(COMPASS)
const AWAY =
  /\b(?:loin|eloign\w*|ecart\w*|far|further|farther|away|trop (?:pres|proche|colle\w*)|too (?:near|close))\b/
const CLOSER = /\b(?:closer|nearer|rapproch\w*|plus (?:pres|proche)|too far|trop (?:loin|eloigne\w*))\b/
const PUSHING = /\b(?:push|shift|slide|nudge|decal\w*|pouss\w*|avanc\w*|gliss\w*)\b/ // and not "mets-le vers la piscine"
const COMPLAINS = /\b(?:too|trop)$/
const NEAR = /^(?:near|close|pres|tout|proche|a|colle\w*|contre|against|next|by|beside)$/
const MORE = /\b(?:more|further|farther|plus|encore|another)\b/
const STEPPING = /^(?:bit|little|peu|plus|more)$/
const LEAST = /\b(?:at least|au moins|minimum|min|or more|ou plus)\b/i
const MOST = /\b(?:far .*possible|loin possible)\b/
const BACK = /^(?:back|backwards?|recul\w*|arriere)$/
const FORWARD = /^(?:forwards?|avanc\w*)$/

export const saysWhere = (place: Place) =>
  isPlaced(place) ||
  place.isMiddle ||
  place.inGarden ||
  (place.to ?? place.distance ?? place.room) !== undefined

/** Null where nothing of the kind is said. */
export function motionIn(saying: Saying): Motion | null {
  const { own, doing, place, where, refused, verb, isOfSize } = saying
  const words = [...doing, ...own].filter(({ text }) => text !== '').toSorted((a, b) => a.start - b.start)
  const text = textOf(words)
  const length = isOfSize ? undefined : own.find(({ unit, by }) => unit === 'm' && by === undefined)
  const isTooNear = COMPLAINS.test(text) && NEAR.test(where[0]?.tokens[0]?.text ?? '')
  const isTowards =
    /^(?:towards?|vers)$/.test(where[0]?.tokens[0]?.text ?? '') &&
    (place.near ?? place.to ?? place.thing) !== undefined &&
    (length !== undefined || PUSHING.test(text))
  const isCloser = isTowards || CLOSER.test(`${text} ${textOf(where.flatMap(({ tokens }) => tokens))}`)
  const isAway = !isCloser && (isTooNear || AWAY.test(text))
  const way = wayIn(saying, length !== undefined || MORE.test(text) || /\b(?:bit|peu)\b/.test(text))
  const isElsewhere = ELSEWHERE.test(text)
  if (!(saysWhere(place) || isAway || isCloser || way || length || isElsewhere)) return null
  const isKeptOff = refused && isPlaced(place) && !place.side // "I didn't want it near the house"
  return {
    ...{ place, where },
    goes: isElsewhere ? 'elsewhere' : isCloser ? 'closer' : isAway !== isKeptOff ? 'away' : 'there',
    ...(way && { way }),
    ...(length && { length }),
    words: words.filter((token) => DISTANT.test(token.text) || STEPPING.test(token.text)),
    isMore: length === undefined || MORE.test(text) || isDifference(length),
    isLeast: saysLeast(length ?? where[0]?.tokens[0]) || verb === 'keep',
    isMost: MOST.test(text),
    isNow: saying.isNow,
    isWrong: /\b(?:too|trop)\b/.test(text) && !length,
  }
}

/** "By 2 m", "de 2 m", "2 m wider". */
export const isDifference = ({ source, start, end }: Token) =>
  /(?:\bby|\bde|\bd[’'])\s*$/i.test(source.slice(0, start)) ||
  /^\s*(?:wider|narrower|(?:de|en) plus|plus large|de moins)\b/i.test(source.slice(end))

/** "At least" is taken out before anything is read. */
const saysLeast = (token: Token | undefined) =>
  token !== undefined && LEAST.test(token.source.slice(Math.max(0, token.start - 18), token.end + 30))

/** "2 m to the left", "a bit further back"; without a length a side is a place. */
function wayIn({ own, doing, place }: Saying, isStep: boolean): Motion['way'] {
  const isSide =
    place.side &&
    place.side !== 'around' &&
    !place.corner &&
    !place.isOpposite &&
    (place.near ?? place.thing ?? place.along ?? place.distance) === undefined
  const compass = COMPASS_WORDS.find(own)
  if (compass && !saysWhere(place)) return { compass: own.slice(compass.from, compass.to) }
  if (!isStep) return undefined
  if (isSide) return { side: place.side! }
  const words = [...doing, ...own]
  if (words.some(({ text }) => BACK.test(text))) return { side: 'back' }
  if (words.some(({ text }) => FORWARD.test(text))) return { side: 'front' }
  const side = own.find(({ text }) => text === 'left' || text === 'right')
  return side && { side: SIDE_OF_LINE.get(side.text)! }
}

/** "Facing the pool", "en face du chêne": besides another place it only says where a seat looks. */
export const isLook = ({ tokens }: PlacePhrase) =>
  tokens.some(({ text }) => /^(?:face|facing|opposite|overlooking|vue)$/.test(text))

/** What is said later counts, and a mere length says how far. */
export function together(before: Motion | null, said: Motion): Motion {
  if (!before) return said
  const where = [...before.where, ...said.where]
  if (saysWhere(before.place) && said.where.length > 0 && said.where.every(isLook))
    return { ...before, where }
  const isBack = said.way && 'side' in said.way && said.way.side === 'back' && !said.place.isFar
  const isAtWall = /^(?:window|door)$/.test(before.place.thing ?? '') || before.place.near === 'house'
  if ((before.goes === 'away' || isAtWall) && isBack && said.length)
    return { ...said, place: isAtWall ? { near: 'house' } : before.place, where, goes: 'away', isMore: true } // "too near the house, shift it back 2 m"
  if (!saysWhere(said.place) && !said.way) {
    if (said.goes === 'away') return { ...said, place: before.place, where }
    if (said.length && before.isNow)
      return { ...said, place: before.place, where, goes: 'away', isMore: true } // "it touches the hedge, shift it 1 m"
    if (said.length && said.goes === 'there')
      return { ...before, where, length: said.length, isMore: false, isLeast: said.isLeast === true }
  }
  const isFiner = before.place.corner && said.place.side && !(said.place.near ?? said.place.thing)
  return {
    ...said,
    where: isFiner ? where : said.where,
    ...(isFiner && { place: inCorner(before.place, said.place) }),
  }
}

/** "In the corner, at the back on the right". */
function inCorner(before: Place, { side, corner }: Place): Place {
  if (corner) return { ...before, side: side!, corner }
  return side === 'left' || side === 'right' ? { ...before, corner: side } : { ...before, side: side! }
}

/** A spot of its own, and no mere "near it". */
export const isOnSpot = ({ place, goes }: Motion, { noun }: SceneObject) =>
  (place.to === 'terrace' && isIn(OBJECTS, noun) && noun !== 'shed') ||
  place.on === true ||
  place.isUnder === true ||
  place.isMiddle === true ||
  place.isFormer === true ||
  (place.beyond ?? place.between ?? place.corner) !== undefined ||
  (goes === 'there' &&
    ((place.side !== undefined && !isAtEdge(place) && place.thing === undefined) ||
      place.near === 'garage' ||
      place.near === 'entrance'))

const isAtEdge = ({ along, thing }: Place) => along === 'boundary' || thing === 'hedge' || thing === 'fence'
