/** What a request changes in the brief of a house that was just built: "one more bedroom", "another floor". */
import { areaIn, mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, isPlainNumber } from '../../language/nouns'
import { written } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import type { Room, SceneObject } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES, ROOF_STYLES, ROOMS } from '../../words/houses'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING } from '../../words/objects'
import { isResizing, SIZES } from '../../words/verbs'
import { areaOf } from './asPlanned'
import { readArea, SMALLEST_HOUSE } from './brief/area'
import { type Brief, MOST_BATHROOMS, MOST_BEDROOMS } from './brief/brief'
import { MIRRORED_WORDS } from './brief/house'
import { readBrief } from './brief/readBrief'
import { readRoof } from './brief/roof'
import { levelsIn } from './brief/storeys'
import { isInCorner } from './innerCorner'
import { isOnGround } from './roomsBelow'

const SIZE_WORDS = new Lexicon(SIZES)
const ROOF_WORDS = new Lexicon(ROOF_STYLES)
const ROOM_WORDS = new Lexicon(ROOMS)

/** What stands of it, as far as the application tells. */
export interface Built {
  bedrooms: number
  bathrooms: number
  hasGarage: boolean
  hasStairs: boolean
  isKnown: boolean
}

/** As far as its own brief tells. */
export const builtAs = ({ bedrooms, bathrooms, garage, levels }: Brief): Built => ({
  bedrooms: bedrooms ?? USUAL_BEDROOMS,
  bathrooms: bathrooms ?? 1,
  hasGarage: garage === true,
  hasStairs: levels === 2,
  isKnown: false,
})

/** Of a house that nobody described in this conversation. */
export function briefOf({ rooms }: SceneObject): Brief {
  const { bedrooms, hasGarage, hasStairs } = builtOf(rooms)
  const area = rooms.reduce((sum, { usage, area }) => sum + (usage === 'garage' ? 0 : area), 0)
  return {
    style: 'maison',
    ...(area > 0 && { area: Math.round(area / 10) * 10 }),
    bedrooms,
    garage: hasGarage,
    levels: hasStairs ? 2 : 1,
  }
}

export function builtOf(rooms: readonly Room[]): Built {
  const count = (...usages: string[]) => rooms.filter(({ usage }) => usages.includes(usage)).length
  return {
    bedrooms: count('bedroom') || USUAL_BEDROOMS,
    bathrooms: count('bathroom', 'shower') || 1,
    hasGarage: count('garage') > 0,
    hasStairs: count('stairs') > 0,
    isKnown: rooms.length > 0,
  }
}

const USUAL_BEDROOMS = 3

/** Rooms, storeys and the garage go with a house that is built anew; what is outside is taken away by itself. */
export const TAKEN_OUT = new Set<Noun>([
  ...(['storeys', 'attic', 'bedroom', 'bathroom', 'suite', 'office', 'laundry', 'pantry', 'garage'] as const),
  ...(['carport', 'shutters', 'glazing'] as const),
])

/** Null for a wish that is none about the whole house: a pool is made beside it, and "the roof" is for the wand. */
export function changeOfHouse(wish: Wish, before: Brief, built: Built, isRethought: boolean): Brief | null {
  const { noun, refused } = wish
  if (noun === null && isOfRoom(wish)) return null
  const isBare = wish.tokens.length <= 2 && wish.article === 'definite' && wish.doing.length === 0
  const isLess = LESSENING.test(wordsOf(wish)) // "less bedrooms"
  if (noun && isBare && !isLess && !refused && wish.where.length === 0) return {} // "… and the garage", which stays
  if (refused && wish.doing.length > 0 && wish.verb !== 'make') return null // "don't change the garage"
  if (wish.verb === 'keep' && !refused && wish.article === 'definite') return kept(wish)
  const verb = wish.doing.length === 0 && isResizing(wish.verb) ? null : wish.verb // goes on from "larger, and …"
  if (noun === 'patio' && !isRethought && !refused) return null // beside a house that stands it is a terrace
  if (movesGarage(wish)) return withMirror(wish, before, readBrief(wish) ?? {})
  const isWinged = before.shape !== undefined && before.shape !== 'rectangle'
  if (isWinged && (noun === 'pool' || noun === 'terrace') && !refused && isInCorner(wish)) {
    mark([...wish.tokens, ...wish.doing, ...wish.where.flatMap(({ tokens }) => tokens)])
    return noun === 'pool' ? { pool: true, poolInCorner: true } : { terrace: true, terraceInCorner: true }
  }
  if (noun === 'window' && verb === 'larger') return { glazing: 'large' }
  if (verb === 'remove' && noun && TAKEN_OUT.has(noun)) return without(wish, built)
  if (refused && isIn(BESIDE_IT, noun) && before[noun]) return { [noun]: false } // "a garage, not a carport"
  const other = verb === 'change' && isIn(COUNTED, noun) && otherRoomIn(wish)
  if (other) return { ...without(wish, built), ...readBrief({ ...wish, noun: other }) } // "swap one bedroom for an office"
  if (refused && isIn(MISSING, noun)) return {} // "slate, not thatch"
  if (noun === null && verb === 'change' && wish.doing.some(({ text }) => /^(?:trop|too)$/.test(text)))
    return { ...readArea({ ...wish, noun: 'house' }), ...(before.bedrooms && bedroomsEnough(wish)) } // "too dark, …"
  if (noun === 'groundFloor' && wish.count === 1 && (before.bedrooms ?? 0) > 1)
    return { levels: 2, bedroomBelow: true } // "one of them downstairs"
  const isOfAll = noun === null || isIn(HOUSES, noun)
  const stretched = isOfAll && !refused ? stretchedBy(wish, before) : null
  if (stretched) return stretched
  const moved = noun === null && verb === 'move' ? readArea({ ...wish, noun: 'house' }) : {}
  if (moved.area) return { area: moved.area } // "bring it down to 140"
  if (verb === 'replace') return isOfAll ? described(wish, before) : null
  if (isResizing(verb)) return isOfAll ? sizedAnew(wish, before) : null
  if (verb !== null && verb !== 'make' && verb !== 'change') return null
  if (isIn(HOUSES, noun) && wish.article === 'definite' && verb === null) return {} // "the house is no good"
  const isFirstSized = !before.area && wish.article !== 'definite' && !ADDING.test(wordsOf(wish)) // "a house", then "a bungalow of 110 m²"
  if (isOfAll && (noun === null || refused || isRethought || (isFirstSized && readBrief(wish)?.area)))
    return described(wish, before)
  if (!isIn(HOUSE_PARTS, noun) && !(isRethought && verb === null)) return null
  const isWidened = noun === 'garage' && readBrief(wish)?.garageCars !== undefined
  const isOfWhole =
    isWidened ||
    noun === 'shutters' || // "one more bedroom, and the shutters grey"
    noun === 'shape' ||
    noun === 'openKitchen' ||
    isFloor(noun) ||
    (wish.count !== null && wish.article !== 'definite') ||
    isLess // "je la voudrais en L", "à l'étage"
  if (!isRethought && !refused && wish.article === 'definite' && !isOfWhole) return null
  return counted(wish, built) ?? withStorey(wish, before) ?? withMirror(wish, before, readBrief(wish) ?? {})
}

const BESIDE_IT = { pool: 1, terrace: 1, carport: 1 }

/** "Keep the pool": with all that was asked for, it comes again. */
function kept({ doing, tokens }: Wish): Brief {
  mark([...doing, ...tokens])
  return {}
}

/** "It should be 14 m²", "a bit off the kitchen": too small for a house, or said of a room by its name. */
const isOfRoom = (wish: Wish) => {
  const area = areaIn(wish)?.value ?? SMALLEST_HOUSE
  const isBy = isResizing(wish.verb) || ADDING.test(wordsOf(wish)) || LESSENING.test(wordsOf(wish))
  return ROOM_WORDS.find(wish.tokens) !== null || (area < SMALLEST_HOUSE && !isBy)
}

const otherRoomIn = ({ noun, tokens }: Wish) =>
  findNouns(tokens).find(({ id }) => id !== noun && TAKEN_OUT.has(id))?.id

/** "The garage on the other side". */
export const movesGarage = ({ noun, article, refused, place: { side, isOpposite } }: Wish) =>
  (noun === 'garage' || noun === 'carport') &&
  article !== 'indefinite' &&
  !refused &&
  (side === 'left' || side === 'right' || isOpposite === true)

function withMirror({ place, tokens }: Wish, before: Brief, brief: Brief): Brief {
  mark(tokens.filter(({ text }) => text === 'go'))
  const isFlipped = place.isOpposite || MIRRORED_WORDS.find(tokens)
  return { ...brief, ...(isFlipped && { mirrored: !before.mirrored }) }
}

const isFloor = (noun: Noun | null) => noun === 'storeys' || noun === 'groundFloor'

const wordsOf = ({ doing, tokens }: Wish) => [...doing, ...tokens].map(({ text }) => text).join(' ')
const ADDING =
  /\b(?:r?ajout\w*|add|another|extra|encore|(?:de|en) plus|more|additional|supplementaire|second|third|spare|(?:her|his|their) own)\b/
const LESSENING = /\b(?:(?:en|de) moins|fewer|less)\b/
const ALONE = /\b(?:seule?|only|just|single)\b/
const ENOUGH = /\b(?:enough|plenty|suffi\w*|will do|ira)\b/
const TOO_FEW = /\b(?:(?:pas|manque)\b.* assez|pas assez|(?:not|t|without|never)\b.* enough|suffi\w* pas)\b/ // "3 is enough" is a number
const TOO_MANY = /\btrop|too many\b/

const COUNTED = {
  bedroom: { field: 'bedrooms', most: MOST_BEDROOMS },
  bathroom: { field: 'bathrooms', most: MOST_BATHROOMS },
} as const

/** "Rajoute une chambre", "a bedroom for my sister", "one fewer", "3 is too many, 2 will do". */
function counted(wish: Wish, built: Built): Brief | null {
  const { noun, count } = wish
  if (!isIn(COUNTED, noun) || wish.refused) return null
  const { field, most } = COUNTED[noun]
  const numbers = wish.tokens.filter(isPlainNumber)
  const more = moreIn(wish)
  const isComplaint = [TOO_FEW, TOO_MANY, ALONE].some((words) => words.test(wordsOf(wish)))
  const wanted = isComplaint && numbers.length > 1 ? numbers.at(-1)!.value! : null // "only one? We need two"
  if (more === 0 && wanted === null) return null
  const step = isComplaint ? 1 : (count ?? 1)
  const isBelow = built.hasStairs && noun === 'bedroom' && isOnGround(wish)
  mark([...wish.tokens, ...wish.parts.flatMap((part) => part.word)])
  return {
    [field]: Math.min(Math.max(wanted ?? built[field] + more * step, 1), most),
    ...(isBelow && { bedroomBelow: true }),
  }
}

/** 1 for more of them, -1 for fewer, 0 for as many as are said. */
function moreIn(wish: Wish): -1 | 0 | 1 {
  const { article, count, counted } = wish
  const text = wordsOf(wish)
  if (LESSENING.test(text) || TOO_MANY.test(text)) return -1
  const isOne =
    article === 'indefinite' && (count === null || (count === 1 && /^\p{L}/u.test(written([counted!]))))
  return ADDING.test(text) || TOO_FEW.test(text) || (isOne && !ALONE.test(text) && !ENOUGH.test(text)) ? 1 : 0
}

/** Another floor makes a house larger. */
function withStorey(wish: Wish, before: Brief): Brief | null {
  if (wish.noun !== 'storeys' || wish.refused || !addsStorey(wish)) return null
  mark(wish.tokens)
  return { levels: 2, ...(before.area && { area: Math.round((before.area * 1.4) / 10) * 10 }) }
}

export const addsStorey = (wish: Wish) =>
  wish.noun === 'storeys' && !wish.refused && (ADDING.test(wordsOf(wish)) || levelsIn(wish) === 'more')

/** "Remove a bedroom" takes one, "remove the office" the office. */
function without(wish: Wish, built: Built): Brief {
  mark(wish.tokens)
  if (isIn(COUNTED, wish.noun)) {
    const { field } = COUNTED[wish.noun]
    return { [field]: Math.max(built[field] - (wish.count ?? 1), 1) }
  }
  return readBrief({ ...wish, refused: true }) ?? {}
}

const TALL = /^(?:tall|high|haute?)$/

/** "Bigger, like 120"; a house that is too tall loses its storey. */
function sizedAnew(wish: Wish, before: Brief): Brief {
  if (wish.verb === 'smaller' && wish.doing.some(({ text }) => TALL.test(text))) return { levels: 1 }
  return { ...resized(before, wish.verb === 'larger'), ...described(wish, before) }
}

/** "20 m² more", "half the size". */
function stretchedBy(wish: Wish, before: Brief): Brief | null {
  const { verb, tokens } = wish
  const area = areaOf(before)
  if (verb === 'double' || verb === 'halve')
    return { area: Math.round(verb === 'double' ? area * 2 : area / 2) }
  const said = areaIn(wish)
  const isLess = verb === 'smaller' || LESSENING.test(wordsOf(wish))
  const isBy = isLess || verb === 'larger' || ADDING.test(wordsOf(wish))
  const share = [...wish.doing, ...tokens].find(({ unit }) => unit === '%')
  if (share && isBy) {
    mark([share])
    return { area: Math.round((area * (1 + ((isLess ? -1 : 1) * share.value!) / 100)) / 5) * 5 }
  }
  if (!said || !isBy || said.value! >= area / 2) return null // "bigger, like 120 m²"
  mark(tokens)
  said.value = Math.round(area + (isLess ? -said.value! : said.value!)) // what the answer names
  return { area: said.value }
}

function resized(before: Brief, isLarger: boolean): Brief {
  const area = areaOf(before)
  return { area: Math.round((area * (isLarger ? 1.25 : 0.8)) / 10) * 10 }
}

function described(wish: Wish, before: Brief): Brief {
  const { noun, refused, tokens } = wish
  const size = refused && noun === null ? SIZE_WORDS.find(tokens) : null
  if (size) {
    mark(tokens)
    return resized(before, size.id === 'small') // "not so big"
  }
  const { style, ...brief } = readBrief({ ...wish, noun: noun ?? 'house' }) ?? {}
  const isSaid = noun !== null && noun !== 'house'
  if (noun === null && brief.look === 'bois') {
    delete brief.look // "I'd rather have wood" is said of the walls
    brief.facade = 'bois'
  }
  return withMirror(wish, before, {
    ...(!refused && (noun !== null || ROOF_WORDS.find(tokens)) && readRoof(wish)),
    ...brief,
    ...(isSaid && style && { style }),
    ...(before.bedrooms && bedroomsAlone(wish)),
  })
}

/** "That's too many, 4 is enough". */
function bedroomsEnough({ tokens }: Wish): Brief {
  const said = tokens.findLast((token) => isPlainNumber(token) && token.value! <= MOST_BEDROOMS)
  if (said) mark(tokens)
  return said ? { bedrooms: said.value! } : {}
}

/** "Actually 3". */
function bedroomsAlone({ noun, refused, tokens }: Wish): Brief {
  const numbers = tokens.filter(isPlainNumber)
  const isAlone = noun === null && !refused && numbers.length === 1 && unknownWords(tokens).length === 0
  const isNumber = isAlone && tokens.at(-1) === numbers[0] && written(numbers) !== 'one' // "a normal one"
  const bedrooms = isNumber ? numbers[0]!.value! : 0
  if (!Number.isInteger(bedrooms) || bedrooms < 1 || bedrooms > MOST_BEDROOMS) return {}
  mark(numbers)
  return { bedrooms }
}
