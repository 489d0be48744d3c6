/** Places that are told once for several things: "a terrace with a table and a parasol", "loungers by the pool and a parasol". */
import { isPlaced, type Place } from '../../language/places'
import { textOf } from '../../language/tokens'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Site } from '../../scene/site'
import { PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import { MISSING, OBJECTS } from '../../words/objects'
import { OPPOSITE } from '../sides'
import { objectCalled } from './landmarks'
import { isDining } from './things/tables'

const FURNITURE = new Set<Noun | null>(['table', 'chair', 'lounger', 'parasol', 'bench', 'bbq', 'pergola'])
const ON_NEW_TERRACE = new Set<Noun | null>(['table', 'bench', 'chair'])
const ON_TERRACE: Place = { near: 'terrace', on: true }

/** `made`: what the same request builds, as the pool of "a pool and two loungers". */
export function withSharedPlaces(all: readonly Wish[], site: Site, made: readonly Wish[]): Wish[] {
  const isNew = (...nouns: Noun[]) => made.some(({ noun }) => noun && nouns.includes(noun))
  const hasNewPool = isNew('pool')
  const hasNewTerrace = isNew('terrace', 'patio')
  const wishes = [...all]
  for (let i = all.length - 2; i >= 0; i--)
    wishes[i] = placedLike(all[i]!, wishes[i + 1]!, wishes[i + 2], all[i - 1])
  for (let i = 1; i < all.length; i++) {
    const before = wishes[i - 1]!
    const placed = wishes.slice(0, i).findLast(({ place }) => isPlaced(place)) // "planters by the entrance, different heights, an olive"
    wishes[i] = oneForEach(
      besideTheOthers(
        inItsCorner(beforeIt(listedAfter(wishes[i]!, before, placed), before, site), before),
        before,
      ),
      before,
    )
  }
  let isOnTerrace = false
  return wishes.map((wish, i) => {
    const asked = all[i]!
    const before = all.slice(0, i).findLast(({ noun }) => noun !== null)
    isOnTerrace = standsOn(asked, before, isOnTerrace)
    const isFree = !isPlaced(wish.place) && !wish.place.isMiddle
    const isPoolside = isFree && asked.noun === 'lounger' && hasNewPool
    const isForMeals =
      isFree && (hasNewTerrace ? ON_NEW_TERRACE.has(asked.noun) : site.terraces.length > 0 && isDining(asked))
    const place: Place | null = isShadeFor(asked, all[i - 1])
      ? { isAmidst: true }
      : isOnTerrace || isForMeals
        ? ON_TERRACE
        : isPoolside
          ? { near: 'pool' }
          : null
    const kinds = wishes.filter((one) => one.place === wish.place && kindOf(one.noun) === 'plant').length
    const shared = kinds > 1 ? { ...wish, place: { ...wish.place, kinds } } : wish
    return besidePoolSpokenOf(place ? { ...asked, place } : shared, all.slice(0, i))
  })
}

export const kindOf = (noun: Noun | null) =>
  isIn(PLANTS, noun) ? 'plant' : isIn(OBJECTS, noun) ? 'object' : null

const saysNoPlace = ({ place }: Wish) => Object.keys(place).length === 0

/** "A table and a parasol on the terrace", "a lime tree and a bench on the right": both stand there. */
function placedLike(wish: Wish, next: Wish, after?: Wish, before?: Wish): Wish {
  const isListed = next.joint === 'and' || (next.joint === 'mark' && next.place === after?.place)
  const kind = kindOf(wish.noun)
  const isBesideIt = next.place.thing !== undefined && next.place.thing === wish.noun // "a shed and a bench next to it"
  const isTooLarge = next.place.on && kind === 'object' && !FURNITURE.has(wish.noun) // "a shed, 2 loungers on the terrace"
  const isAlike =
    kind === kindOf(next.noun) ||
    (grows(wish.noun) && grows(next.noun)) ||
    (isListed &&
      !next.place.on &&
      next.place.distance === undefined &&
      (kindOf(next.noun) !== null || grows(next.noun) || isIn(MISSING, next.noun)))
  return kind &&
    isAlike &&
    !isBesideIt &&
    !isTooLarge &&
    saysNoPlace(wish) &&
    !(kind === 'plant' && wish.joint === 'with' && before?.noun !== 'garden') &&
    !isSaidFirst(next)
    ? { ...wish, place: next.place }
    : wish
}

/** "Behind the house a shed, a vegetable patch and a pear tree": said first, a place holds until another one is. */
function listedAfter(wish: Wish, last: Wish, placed = last): Wish {
  const isListed =
    standsSomewhere(wish) &&
    (isPartSpokenOf(placed) || (isSaidFirst(placed) && isInSameSentence(placed, wish)))
  const before = isListed ? placed : last
  const isWithIt = wish.joint === 'with' && kindOf(wish.noun) === 'plant' && kindOf(before.noun) === 'object' // "a bench by the pool with lavender"
  return saysNoPlace(wish) && (isListed || isWithIt || isOrchard(wish, before))
    ? { ...wish, place: before.place, where: before.where }
    : wish
}

/** "Nothing to look at in front. Three roses and a birch", "planters by the entrance, an olive": there. */
const isPartSpokenOf = ({ noun, verb, refused, place, tokens }: Wish) =>
  (noun === null || noun === 'garden' || isIn(MISSING, noun)) &&
  (verb ?? 'make') === 'make' &&
  !refused &&
  isPlaced(place) &&
  !tokens.some(({ text }) => PRONOUNS.has(text))

const isOrchard = ({ noun, doing }: Wish, before: Wish) =>
  grows(noun) && grows(before.noun) && before.place.side !== undefined && doing.length === 0

const isSaidFirst = ({ place, where: [first], word: [word] }: Wish) =>
  isPlaced(place) && first !== undefined && word !== undefined && first.tokens[0]!.start < word.start

const isInSameSentence = ({ word: [before] }: Wish, { word: [after] }: Wish) =>
  before !== undefined &&
  after !== undefined &&
  !/[.!?\n]\s/.test(after.source.slice(before.end, after.start))

const standsSomewhere = ({ noun, joint }: Wish) =>
  (grows(noun) && noun !== 'lawn') ||
  kindOf(noun) === 'object' ||
  noun === 'vegetables' ||
  isIn(MISSING, noun) ||
  (noun === 'spa' && joint !== 'with')

const grows = (noun: Noun | null) => /^(?:flowers|shrubs|lawn)$/.test(noun ?? '') || kindOf(noun) === 'plant'

/** "In the corner", and not which. */
export const saysMereCorner = ({ where }: Pick<Wish, 'where'>) =>
  /^(?:in|into|at|dans|a|au) (?:(?:the|th[ai][st]|an?|1|le|l|cet?|un) )?(?:corner|coin|angle)$/.test(
    textOf(where.flatMap(({ tokens }) => tokens)),
  )

/** "Lavender along the terrace and a lemon tree in the corner": that of the terrace. */
function inItsCorner(wish: Wish, before: Wish): Wish {
  const isOnIt = before.place.on && (before.place.near ?? before.place.thing) === 'terrace' // "…, with a pergola on it"
  const isOfTerrace = isOnIt || (before.noun === 'terrace' && wish.joint === 'with') // "a terrace with a hot tub in one corner"
  if (isOfTerrace && saysMereCorner(wish)) {
    const place: Place = { near: 'terrace', on: true, atCorner: true }
    for (const phrase of wish.where) phrase.place = place
    return { ...wish, place }
  }
  const { near } = before.place
  if (!(near === 'terrace' || near === 'pool') || !saysMereCorner(wish)) return wish
  for (const phrase of wish.where) phrase.place = { near }
  return { ...wish, place: { near } }
}

/** "Hide the shed with bushes": they grow before it. */
function beforeIt(wish: Wish, { noun }: Wish, site: Site): Wish {
  const isHiding =
    wish.joint === 'with' && !isPlaced(wish.place) && wish.tokens.some(({ text }) => HIDDEN.test(text))
  if (!isHiding || !noun || kindOf(noun) !== 'object' || !objectCalled(noun, site)) return wish
  const there: Place = { thing: noun, beyond: 'front' }
  return { ...wish, place: there, where: wish.where.map((phrase) => ({ ...phrase, place: there })) }
}
const HIDDEN = /^(?:hid|cach|masqu|screen|disguis|camoufl)/

/** "Loungers by the pool and a parasol". */
const besideTheOthers = (wish: Wish, { noun, place }: Wish): Wish =>
  isIn(OBJECTS, noun) &&
  (wish.joint === 'and' || wish.joint === 'with') &&
  FURNITURE.has(wish.noun) &&
  (place.near === 'pool' || place.near === 'terrace') &&
  saysNoPlace(wish)
    ? { ...wish, place }
    : wish

/** "Two loungers and a parasol for each". */
function oneForEach(wish: Wish, { noun, count, counted }: Wish): Wish {
  const isEach = wish.tokens.some(({ text }) => /^(?:each|chacune?)$/.test(text))
  const isOne = (wish.count ?? 1) === 1 && isIn(OBJECTS, wish.noun) && isIn(OBJECTS, noun)
  return isEach && isOne && !wish.place.flanking ? { ...wish, count, counted } : wish
}

/** "A terrace with a table and a parasol": both stand on it. */
function standsOn({ noun, joint, place }: Wish, before: Wish | undefined, doesThat: boolean): boolean {
  if (!FURNITURE.has(noun) || isPlaced(place)) return false
  return joint === 'with' ? before?.noun === 'terrace' || before?.noun === 'patio' : doesThat
}

/** "A table with a parasol": over it. */
const isShadeFor = ({ noun, joint, place }: Wish, seat: Wish | undefined) =>
  noun === 'parasol' &&
  joint === 'with' &&
  !isPlaced(place) &&
  (seat?.noun === 'table' || seat?.noun === 'lounger' || seat?.noun === 'bench')

/** "A wooden deck round the pool, two loungers on the south side": that of the pool. */
function besidePoolSpokenOf(wish: Wish, before: readonly Wish[]): Wish {
  const { side, near, thing, corner, ofHouse } = wish.place
  const isBySide = side && side !== 'around' && !(near ?? thing ?? corner ?? ofHouse)
  const isByHouse = near === 'house' && !side // "a pool behind the house, two loungers on the house side"
  const isOfPool = ({ noun, place, mentions }: Wish) =>
    noun === 'pool' ||
    noun === 'poolDeck' ||
    place.near === 'pool' ||
    place.thing === 'pool' ||
    mentions.includes('pool')
  const isPoolside = wish.noun === 'lounger' || wish.noun === 'parasol'
  const last = before.findLast(({ noun }) => noun !== null)
  if (!isPoolside || !(isBySide || isByHouse) || !last || !isOfPool(last)) return wish
  const out = last.noun === 'pool' && last.place.side !== 'around' ? last.place.side : undefined
  const place: Place = isByHouse
    ? { near: 'pool', side: OPPOSITE[out ?? 'back'] }
    : { ...wish.place, near: 'pool' }
  return { ...wish, place, where: wish.where.map((phrase) => ({ ...phrase, place })) }
}
