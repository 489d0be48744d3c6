/** A thing that a part of the request names: a wish of its own, or more about the one before. */
import { PLANTS } from '../../words/garden'
import { PATH_MATERIALS } from '../../words/materials'
import { isIn, isKindOf, type Noun } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import { mark } from '../details'
import { Lexicon } from '../lexicon'
import type { Named } from '../nouns'
import { isPlaced, type Place } from '../places'
import { fenceAround, joinFence, SURROUNDED } from './fences'
import { edgesWith, joinOwner } from './owners'
import { comesInstead, fromPart, isLine, nothingNamed, type Part, PRONOUNS, type Wish } from './wish'

export function addNamed(wishes: Wish[], part: Part, named: Named) {
  const previous = wishes.at(-1)
  if (countsBeds(previous, named)) return
  if (!part.said && turnsToNew(previous, named)) part.verb = 'make'
  if (isExampleOf(previous, part, named) || isItsPaving(previous, part, named)) return
  const isAnchor = part.place.isAny === true && part.place.thing === named.noun // the oak of "a bench under an oak"
  if (isAnchor && putsItThere(part)) {
    wishes.push({ ...nothingNamed(part.own.slice(0, 1)), ...fromPart(part) })
    mark(named.tokens)
    return
  }
  const wish: Wish = { ...named, ...fromPart(part), ...spotIn(part, isAnchor) }
  const owner = part.joint === 'with' ? wishes.findLast(({ noun }) => noun !== null) : previous // "the veg patch bigger, with a fence"
  wish.place = placeBy(owner?.noun ?? null, wish, part.place)
  if (!joinOwner(wishes, wish) && !joinFence(wishes, wish) && !edgesWith(previous, wish)) wishes.push(wish)
  const fenced = wish.tokens.find(({ text }) => text === 'fenced') // "a fenced vegetable garden"
  if (fenced && isIn(SURROUNDED, wish.noun)) wishes.push(fenceAround(wish, { ...wish, word: [fenced] }))
}

/** "A vegetable garden, 6 beds": nobody sleeps in them. */
function countsBeds(garden: Wish | undefined, { noun, word }: Named): boolean {
  const isBed = noun === 'bedroom' && word.some(({ text }) => /^beds?$/.test(text))
  const counted = word.find(({ value }) => value !== undefined)
  if (!isBed || !counted || (garden?.noun !== 'vegetables' && garden?.noun !== 'flowers')) return false
  mark(word)
  Object.assign(garden, { count: counted.value, counted })
  return true
}

/** "A tree in front, for example a cherry" is one. */
function isExampleOf(meant: Wish | undefined, { own }: Part, named: Named): boolean {
  const { noun, word, tokens, count, counted } = named
  if (!meant || !own.some(({ text }) => EXAMPLE.test(text)) || !isKindOf(noun, meant.noun)) return false
  mark(meant.word)
  Object.assign(meant, { noun, word, tokens: [...meant.tokens, ...tokens] })
  if (meant.count === null && count !== null) Object.assign(meant, { count, counted })
  return true
}

const EXAMPLE = /^(?:ex[ae]mple|instance)$/

/** "A path to the shed, stepping stones or something", "a terrace, big concrete slabs": one, and what it is made of. */
function isItsPaving(ground: Wish | undefined, part: Part, { noun, word, tokens, article }: Named) {
  const isSlabs = noun === 'terrace' && article === null && word.some(({ text }) => SLABS.test(text))
  const isMaterial = PAVING.matchAt(word, 0) !== null || isSlabs // "paving | stones"
  const isSame = ground?.noun === noun || (ground?.noun === 'patio' && isSlabs)
  if (!isSame || !isMaterial || ground.refused || (noun !== 'path' && noun !== 'terrace')) return false
  if (part.joint !== 'mark' || part.said || part.where.length > 0) return false
  return ground.tokens.push(...tokens) > 0
}
const SLABS = /^(?:dalles?|slabs?|paving|pavers?|flagstones?|decking)$/
const PAVING = new Lexicon(PATH_MATERIALS)

/** "Put it under a tree" plants none. */
const putsItThere = ({ said, nouns, own }: Part) =>
  said !== null && nouns.length === 1 && own.slice(0, 2).some(({ text }) => PRONOUNS.has(text))

/** "A bench under an oak in front of the house": the oak stands in front, the bench under it. */
function spotIn({ place, where, nouns }: Part, isAnchor: boolean): Pick<Wish, 'place' | 'where'> {
  if (!place.isAny || !nouns.some(({ noun }) => noun === place.thing)) return { place, where }
  const { thing, isAny, isUnder, ...rest } = place
  const beside = { ...(thing && { thing }), isAny, ...(isUnder && { isUnder }) }
  return {
    place: isAnchor ? rest : beside,
    where: where.filter((phrase) => isAnchor !== (phrase.place.isAny === true)),
  }
}

/** What stands around the thing before it, and where a line runs of which only the sides were said. */
function placeBy(previous: Noun | null, wish: Wish, said: Place): Place {
  if (isIn(OBJECTS, wish.noun) && isIn(PLANTS, previous) && said.side === 'around' && !said.ofHouse)
    return { thing: previous } // "an oak with benches round it"
  if (!isLine(wish) && !isIn(PLANTS, wish.noun)) return wish.place
  const isOfPlot = // "shed back left, hedge on both sides"
    isLine(wish) &&
    said.flanking !== undefined &&
    said.which === 'newest' &&
    isIn(OBJECTS, previous) &&
    !wish.where.some(({ tokens }) => tokens.some(({ text }) => PRONOUNS.has(text)))
  if (isOfPlot || isOnSidesAlone(said)) return { along: 'boundary', except: ['front', 'back'] }
  if (!isLine(wish)) return wish.place
  const isRoundIt = // "paint the shed and put a fence round it"
    said.side === 'around' &&
    isIn(OBJECTS, previous) &&
    (wish.joint === 'with' || wish.where.some(({ tokens }) => tokens.some(({ text }) => PRONOUNS.has(text))))
  return isRoundIt || (wish.joint === 'with' && !isPlaced(wish.place) && isIn(SURROUNDED, previous))
    ? { thing: previous, which: 'newest', isRound: true } // "a pool with a fence"
    : wish.place
}

/** "On both sides", and of nothing that was named. */
const isOnSidesAlone = ({ flanking, near, thing, side }: Place) =>
  flanking !== undefined && (near === undefined || near === 'house') && (thing ?? side) === undefined

/** "Remove the hedge, a terrace instead": what comes after is new. */
const turnsToNew = (previous: Wish | undefined, { article, tokens }: Named) =>
  previous !== undefined &&
  previous.verb !== null &&
  ((previous.verb === 'keep' && article !== 'definite' && tokens.some(({ unit }) => unit === 'm2')) || // "we keep bees, so: a 115 m² house"
    (article === 'indefinite'
      ? previous.article === 'definite' || previous.joint === 'noMore' || previous.verb === 'double'
      : article === null && tokens.some(comesInstead))) // "get rid of the hedge, white fence instead"
