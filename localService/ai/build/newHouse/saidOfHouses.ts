/** What each wish says of the new houses: one more of them, a part of the last, or something else altogether. */
import { areaIn, countWithin, mark } from '../../language/details'
import { isFigure, isPlural } from '../../language/nouns'
import { type Token, textOf } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { markAlike, SIZE_WORDS } from '../sizeWords'
import { SMALLEST_HOUSE } from './brief/area'
import { type Brief, MOST_BATHROOMS } from './brief/brief'
import { LOOK_WORDS } from './brief/house'
import { readBrief } from './brief/readBrief'
import { coveringAt } from './brief/roof'
import { FACADE_WORDS } from './brief/walls'
import { countsPeople } from './household'
import { isInCorner } from './innerCorner'
import { joined } from './joinBriefs'
import type { NewHouse } from './newHouse'
import { isOfOneRoom } from './roomsBelow'

interface Said {
  houses: NewHouse[]
  rest: Wish[] // they speak of something else
  early: Brief // of "4 bedroom house", where the bedrooms come first
  lastTokens: readonly Token[] | null // of the last house
}

interface Heard {
  wish: Wish
  brief: Brief | null // what the wish says of a house
  house: NewHouse | undefined // the last before it
  all: readonly Wish[]
}

/** The first that knows what is meant ends the search. */
const MEANINGS: readonly ((said: Said, heard: Heard) => boolean)[] = [
  likensIt,
  tellsForWhom,
  namesItAgain,
  startsHouse,
  namesItsCorner,
  speaksOfOther,
  namesItsCourt,
  givesRoomItsBath,
  givesEachItsBath,
  givesArea,
  describesIt,
]

export function readHouses(all: readonly Wish[]): Pick<Said, 'houses' | 'rest'> {
  const said: Said = { houses: [], rest: [], early: {}, lastTokens: null }
  for (const wish of all) {
    const house = said.houses.at(-1)
    const brief = isWished(wish, house) ? (readBrief(wish) ?? saidOfHome(wish)) : null
    if (brief && !isLeft(wish, brief)) mark([...wish.word, ...wish.parts.flatMap(({ word }) => word)])
    const heard = { wish, brief, house, all }
    MEANINGS.some((isMeant) => isMeant(said, heard))
  }
  return said
}

export const isNewHouse = ({ noun, verb, refused, article, joint }: Wish) =>
  isIn(HOUSES, noun) &&
  !refused &&
  (verb === null || verb === 'make' || (verb === 'change' && article === 'indefinite')) &&
  (article !== 'definite' || joint === 'by')

const isWished = (wish: Wish, house: NewHouse | undefined) =>
  wish.verb === null ||
  wish.verb === 'make' ||
  wish.refused ||
  isNewHouse(wish) ||
  (house !== undefined && wish.verb === 'change' && isIn(HOUSE_PARTS, wish.noun)) // "the kitchen should be 15 m²"

/** "Red brick", "terracotta tiles": a part of the sentence that names nothing, and looks like a house. */
function saidOfHome(wish: Wish): Brief | null {
  const { doing, tokens } = wish
  const isSaying = doing.every(({ text }) => text === 'like') // "like really tiny, 30 m² tops"
  const isPlain = wish.noun === null && !wish.refused && wish.where.length === 0 && isSaying
  const size = SIZE_WORDS.find(tokens)
  const others = size ? tokens.toSpliced(size.from, size.to - size.from) : tokens
  const isOfFloor = tokens.some(({ text }) => /^(?:sols?|floors?)$/.test(text))
  if (!isPlain || isOfFloor || unknownWords(others).length > 0) return null // "soubassement en pierre"
  const area = areaIn(wish)?.value
  const isSized = area !== undefined && (size !== null || area >= SMALLEST_HOUSE)
  if (!isSized && !(FACADE_WORDS.find(tokens) ?? LOOK_WORDS.find(tokens) ?? coveringAt(tokens))) return null
  const { style: _, size: __, ...brief } = readBrief({ ...wish, noun: 'house' }) ?? {}
  return brief
}

/** "… style maison du Nord", "un peu maison de sorcière", "a house behind, normal one". */
function likensIt(_: Said, { wish, brief, house }: Heard): boolean {
  const at = wish.tokens.indexOf(wish.word[0]!)
  const isLikened =
    wish.tokens.slice(0, at).some(({ text }) => /^(?:peu|style|genre|type|look|like|comme)$/.test(text)) ||
    /^(?:feel|look|style|vibe)$/.test(wish.tokens[at + wish.word.length]?.text ?? '')
  if (!house || !brief || !isNewHouse(wish) || !(isLikened || isSameOne(wish, brief, house))) return false
  const { style: __, ...looks } = brief
  Object.assign(house.brief, looks)
  return true
}

/** Without an article of its own, unless it has another size. */
function isSameOne(
  { article, counted, word, joint, tokens }: Wish,
  { area }: Brief,
  house: NewHouse,
): boolean {
  if (house.count > 1 || (area !== undefined && house.brief.area !== undefined && area !== house.brief.area))
    return false
  const isOther = tokens.some(({ text }) => /^(?:other|another|autre|second|deuxieme)$/.test(text))
  const isPointed = joint === 'mark' && counted?.value === 1 && (word[0]?.start ?? 0) < counted.start // "…, normal one"
  return !isOther && (isPointed || (article === null && counted === null && !isPlural(word)))
}

/** "Two houses, one for us and one to let", "…, for holiday lets". */
function tellsForWhom({ lastTokens }: Said, { wish, house }: Heard): boolean {
  const isPurpose = wish.counted === null && /^(?:for|as|pour|comme)$/.test(wish.tokens[0]?.text ?? '')
  if (house && isPurpose && isNewHouse(wish) && isPlural(wish.word)) return true
  if (!house || house.count === 1 || wish.tokens !== lastTokens) return false
  mark([wish.counted!])
  return true
}

/** An extension can't be built, and what every house has can't be left out. */
const isLeft = ({ noun, refused }: Wish, brief: Brief) =>
  noun === 'extension' || (refused && isIn(ALWAYS_THERE, noun) && Object.keys(brief).length === 0)

const ALWAYS_THERE = {
  ...{ usualRoom: 1, bedroom: 1, bathroom: 1, roof: 1, facade: 1, joinery: 1, window: 1 },
  ...{ entranceDoor: 1, door: 1 },
}

/** "A wooden house, chalet style", "House behind. A normal one, 120 m²": one house, though it is named twice. */
function namesItAgain(_: Said, { wish, brief, house }: Heard): boolean {
  if (!house || !brief || !isNewHouse(wish) || isAnother(wish)) return false
  Object.assign(house.brief, joined(house.brief, brief, wish))
  return true
}

const isAnother = ({ joint, article, counted, tokens, word, where }: Wish) =>
  !AT_HOME.test(textOf([...tokens, ...where.flatMap((phrase) => phrase.tokens)])) &&
  (joint === 'and' ||
    joint === 'plus' ||
    (joint === 'with' && article === 'indefinite' && word.length > 0) || // and not “with a court”
    isFigure(counted) ||
    isPlural(word) || // of "two houses, one of 120 m² and the other of 60 m²"
    tokens.some(({ text }) => OTHER.test(text)))
const AT_HOME = /\b(?:at|from) home\b/ // "and I work from home"
const OTHER =
  /^(?:another|other|second|seconde|deuxieme|autre|separate|separee?|next|for|pour|mother|mum|mom|mere|parents|guests?|amis|invites?)$/

const MOST_HOUSES = 4

function startsHouse(said: Said, { wish, brief }: Heard): boolean {
  if (!brief || !isNewHouse(wish)) return false
  const { counted, tokens, word } = wish
  const isOfPeople = counted && tokens.includes(counted) && countsPeople(tokens, tokens.indexOf(counted)) // "my 3 kids need a house"
  const isAfter = counted && !isPlural(word) && counted.start > (word[0]?.start ?? Infinity) // "a house, 2 parents"
  markAlike(wish)
  said.houses.push({
    brief: { ...said.early, ...brief },
    count: (!isOfPeople && !isAfter && countWithin(wish, MOST_HOUSES)) || 1,
    apart: {},
  })
  said.early = {}
  said.lastTokens = tokens
  return true
}

/** Of an L: the terrace lies there. */
function namesItsCorner(_: Said, { wish, house }: Heard): boolean {
  return house !== undefined && wish.noun === 'patio' && isInCorner(wish)
}

function speaksOfOther({ rest }: Said, { wish, brief, house }: Heard): boolean {
  const shape = house?.brief.shape
  const isOtherShape = brief?.shape && shape && shape !== 'U' && brief.shape !== 'rectangle' // "en L avec patio"
  if (brief && !isOtherShape) return false
  rest.push(wish)
  return true
}

/** The U encloses it. */
function namesItsCourt(_: Said, { wish, house }: Heard): boolean {
  return house?.brief.shape === 'U' && wish.noun === 'patio'
}

function givesRoomItsBath(_: Said, { wish, house, all }: Heard): boolean {
  const before = all[all.indexOf(wish) - 1] ?? wish
  if (!house || wish.noun !== 'bathroom' || wish.joint === 'partOf' || !isOfOneRoom(wish, before))
    return false
  const isAnother = !all.some((other) => other !== wish && other.noun === 'bathroom') // "3 bathrooms" has it among them
  if (isAnother) house.brief.bathrooms = 2
  return true
}

/** "4 bedrooms, each with its own bathroom", "une salle de bain par étage". */
function givesEachItsBath(_: Said, { wish, house, all }: Heard): boolean {
  const at = all.indexOf(wish)
  const isBath = wish.noun === 'bathroom' || wish.noun === 'suite'
  const isOfOne = (wish.joint === 'with' && isOneOfThem(all[at - 1])) || isBesideOurs(wish)
  if (!house || !isBath || !(isOfOne || isForEach(wish, all[at - 1]))) return false
  if (wish.joint === 'partOf' || isOfOne) {
    house.brief.suite = true // "one of which has its own bathroom"
    return true
  }
  const next = all[at + 1]
  const isPerFloor = next?.noun === 'storeys' && next.joint !== 'mark' // and not "…, everything on one level"
  house.isEnSuite = !isPerFloor
  if (isPerFloor && house.brief.levels !== 1) house.brief.bathroomBelow = true
  house.brief.bathrooms = isPerFloor ? 2 : Math.min(house.brief.bedrooms ?? 1, MOST_BATHROOMS)
  return true
}

/** "3 bedrooms, one | with its own bathroom", "…, the main one | with a shower". */
const isOneOfThem = (before: Wish | undefined) =>
  before?.tokens.at(-1)?.value === 1 &&
  (before.noun === null || (before.noun === 'bedroom' && (before.count ?? 1) > 1))

/** "My own bathroom next to our bedroom". */
function isBesideOurs({ place, where, counted }: Wish): boolean {
  const beside = where.flatMap(({ tokens }) => tokens)
  const isOurs = place.room === 'bedroom' && !isFigure(counted) && OUR_BEDROOM.test(textOf(beside))
  if (isOurs) mark(beside)
  return isOurs
}
const OUR_BEDROOM = /\b(?:my|our|ma|notre) (?:chambre|(?:own )?(?:bed)?room)\b/

function isForEach({ tokens, counted }: Wish, before: Wish | undefined): boolean {
  if (isFigure(counted)) return false // "chacun sa chambre, 2 salles de bain"
  const each =
    before?.noun === 'bedroom'
      ? before.tokens
          .slice(before.tokens.indexOf(before.word[0]!) + 1) // and not "chacun doit avoir sa chambre"
          .filter(({ text }) => /^(?:each|chacune?)$/.test(text))
      : []
  const own = tokens.filter(({ text }) => /^(?:own|propre|each|par|per|every|chaque|chacune?)$/.test(text))
  mark([...own, ...each])
  return own.length + each.length > 0
}

function givesArea(_: Said, { wish, brief, house }: Heard): boolean {
  if (!house || wish.noun !== null || !brief?.area) return false
  house.brief.area ??= brief.area
  return true
}

function describesIt(said: Said, { wish, brief, house }: Heard): boolean {
  const isOfAll = wish.tokens.some(({ text }) => /^(?:both|2)$/.test(text)) && wish.noun === null // "both in dark wood"
  for (const one of isOfAll ? said.houses : house ? [house] : [])
    Object.assign(one.brief, joined(one.brief, brief!, wish))
  if (!house) said.early = joined(said.early, brief!, wish)
  return true
}
