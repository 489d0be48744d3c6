/** Wishes that only sum up those after them. */
import { PLANTS } from '../../words/garden'
import { isIn, isKindOf, mayStandFor } from '../../words/nouns'
import { mark } from '../details'
import { isPlural } from '../nouns'
import { isPlaced, type Place } from '../places'
import { isAcross } from '../places/place'
import type { Token } from '../tokens'
import type { Wish } from './wish'

/** "Two terraces, one in front and one behind", "3 trees: an oak and 2 birches": the total is no wish of its own. */
export function withoutTotals(read: readonly Wish[]): Wish[] {
  const wishes = withKinds(read)
  const rest: Wish[] = []
  for (let i = 0; i < wishes.length; i++) {
    const total = wishes[i]!
    let left = total.count ?? 0
    let to = i + 1
    while (left > 0 && to < wishes.length && isOneOf(total, wishes[to]!))
      left -= countOf(wishes[to++]!, total)
    const next = wishes[i + 1]
    const isCalledOut = // "flowers! flowers of all colours along the path"
      total.article === null &&
      total.count === null &&
      next !== undefined &&
      (total.verb === next.verb || isIn(PLANTS, total.noun)) &&
      sameWord(total, next) &&
      total.where.length === 0 &&
      (total.tokens.length === total.word.length || isIn(PLANTS, total.noun)) &&
      next.word.length > 0
    if (isCalledOut || isNamedNext(total, next)) {
      mark(total.word)
      continue
    }
    const isOrchard = total.word.some(({ text }) => /^(?:verger|orchard)s?$/.test(text)) // "an orchard, 9 fruit trees"
    if (isOrchard || (total.count === null && isPlural(total.word)))
      while (to < wishes.length && isOneOf(total, wishes[to]!)) to++ // "fruit trees: 2 apples and a pear"
    const isTotal =
      (left === 0 && to > i + (total.count === null ? 2 : 1) && total.count !== 1) ||
      (isOrchard && to > i + 1)
    if (!isTotal) {
      rest.push(total)
      continue
    }
    mark([...total.word, ...(total.counted ? [total.counted] : [])])
    for (const wish of wishes.slice(i + 1, to)) {
      if (isOnEach(wish, total)) wish.place = { ...wish.place, flanking: 'each' }
      if (wish.where.length === 0) Object.assign(wish, { place: total.place, where: total.where })
      else {
        const place = placeWithin(total, wish)
        if (!place) continue
        mark(total.where.flatMap(({ tokens }) => tokens))
        wish.place = place
      }
    }
  }
  return rest
}

/** "Trees on the left, oaks and birches, five", "apples and pears, four in all": of all that was listed last. */
export function countAll(wishes: readonly Wish[], counted: Token, isInAll: boolean) {
  const from = wishes.findLastIndex(({ noun, count }) => !isIn(PLANTS, noun) || count !== null) + 1
  const listed = wishes.slice(from)
  const whole = listed.find(({ word }) => word.every(({ text }) => OF_ANY_KIND.test(text)))
  mark([counted])
  const meant = whole ? [whole] : isInAll ? listed : wishes.slice(-1)
  for (const [k, wish] of meant.entries()) {
    const value = Math.ceil((counted.value! - k) / meant.length)
    Object.assign(wish, { count: value, counted: { ...counted, value } })
  }
}

/** "Five or six fruit trees on the right, apples and pears", "some trees, say four maples": those are the trees. */
function withKinds(wishes: readonly Wish[]): Wish[] {
  const rest: Wish[] = []
  for (let i = 0; i < wishes.length; i++) {
    const whole = wishes[i]!
    let to = i + 1
    while (to < wishes.length && isKindAmong(whole, wishes[to]!, to === i + 1)) to++
    const kinds = wishes.slice(i + 1, to)
    const open = kinds.filter(({ count }) => count === null)
    const left = (whole.count ?? 0) - kinds.reduce((sum, { count }) => sum + (count ?? 0), 0)
    if (kinds.length === 0 || (whole.count !== null && (open.length > 0 ? left < open.length : left > 0))) {
      rest.push(whole)
      continue
    }
    mark([...whole.word, ...(whole.counted ? [whole.counted] : [])])
    const said = whole.tokens.filter(
      (token) => !whole.word.includes(token) && (token.value === undefined || token.unit),
    )
    for (const kind of kinds) {
      kind.tokens.push(...said) // "in a row"
      if (kind.where.length === 0) Object.assign(kind, { place: whole.place, where: whole.where })
    }
    for (const [k, kind] of open.entries()) {
      const value = whole.count === null ? FEW_OF_EACH : Math.ceil((left - k) / open.length)
      const isOne = isKindOf(kind.noun, 'feuillu') && !isPlural(kind.word)
      if (whole.count !== null || isOne)
        // "fruit trees, apple and cherry"
        Object.assign(kind, { count: value, counted: { ...kind.word[0]!, value } })
    }
    rest.push(...kinds)
    i = to - 1
  }
  return rest
}

const FEW_OF_EACH = 2

function isKindAmong(whole: Wish, kind: Wish, isFirst: boolean): boolean {
  const isOpen =
    isIn(PLANTS, whole.noun) &&
    !whole.refused &&
    whole.article !== 'definite' &&
    (isPlural(whole.word) || (whole.count ?? 0) > 1) &&
    whole.word.length > 0 &&
    whole.word.every(({ text }) => OF_ANY_KIND.test(text))
  const isMany = isPlural(kind.word) || (kind.count ?? 0) > 1 || kind.article === null
  return (
    isOpen &&
    isMany &&
    !kind.refused &&
    kind.verb === whole.verb &&
    (kind.joint === 'mark' || (kind.joint === 'and' && !isFirst)) &&
    (kind.where.length === 0 || whole.where.length === 0) &&
    kind.word.some(({ text }) => !OF_ANY_KIND.test(text)) &&
    mayStandFor(kind.noun, whole.noun)
  )
}

/** "A smaller tree, a Japanese maple": one of them. */
const isNamedNext = ({ noun, word, article, where }: Wish, next: Wish | undefined) =>
  isIn(PLANTS, noun) &&
  article === 'indefinite' &&
  where.length === 0 &&
  !isPlural(word) &&
  word.every(({ text }) => OF_ANY_KIND.test(text)) &&
  next?.joint === 'mark' &&
  next.article === 'indefinite' &&
  next.doing.length === 0 &&
  !next.refused &&
  next.word.some(({ text }) => !OF_ANY_KIND.test(text)) &&
  (next.noun === noun || isKindOf(next.noun, noun))

/** "4 loungers by the pool, two on each side", "2 trees in front, one on the left": null where it has its own place. */
function placeWithin({ place: all, noun }: Wish, { place }: Wish): Place | null {
  const { thing, which: _, ...own } = place
  if (place.flanking && (!isPlaced(place) || thing === noun))
    return { ...(all.side === 'front' && !all.near ? { near: 'entrance' } : all), ...own }
  const isOfSide = isAcross(all.side, place.side) && (place.near ?? thing ?? place.corner) === undefined
  return isOfSide && all.side && place.side ? { side: all.side, corner: place.side, ofHouse: true } : null
}

const sameWord = (a: Wish, b: Wish) =>
  a.noun === b.noun && a.word.map(({ text }) => text).join(' ') === b.word.map(({ text }) => text).join(' ')

const countOf = (one: Wish, total: Wish) => (one.count ?? 1) * (isOnEach(one, total) ? 2 : 1)

/** "Four olive trees, two either side of the door". */
const isOnEach = ({ count, place }: Wish, total: Wish) =>
  place.flanking === 'each' || (place.flanking !== undefined && count !== null && 2 * count === total.count)

const isOneOf = (total: Wish, { noun, word, verb, refused, counted }: Wish) =>
  !refused &&
  verb === total.verb &&
  (noun === total.noun
    ? word.length === 0 || (counted !== null && total.word.every(({ text }) => OF_ANY_KIND.test(text)))
    : isKindOf(noun, total.noun))

/** "4 fruit trees: 3 apples and a pear", but not "3 apples, 2 cherries and a pear". */
export const OF_ANY_KIND =
  /^(?:arbre|verger|orchard|fruitier|fruit|tree|fleur|flower|plante?|arbuste|buisson|shrub|bushe?|maison|house|terrasse|terrace)s?$/
