/**
 * A request as a list of wishes: one thing each, with the words that belong to it.
 *
 * "Une maison de 120 m² avec une terrasse en bois" is a house with "120 m²" and a terrace with "en bois":
 * whoever builds the terrace reads nothing of the house.
 */

import { PLANTS } from '../words/garden'
import { BRIGHT, HOUSE_PARTS, HOUSES, LOOKS, PEOPLE } from '../words/houses'
import { FACADES } from '../words/materials'
import { isIn, isKindOf, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { COMPASS } from '../words/places'
import { isResizing, LINKS, SIZES, type Verb } from '../words/verbs'
import { giveColoursToHouse } from './agreement'
import { mark } from './details'
import { fenceAround, joinFence, SURROUNDED } from './joinFence'
import { Lexicon } from './lexicon'
import { articleBefore, findNouns, isPlainNumber, isPlural, type Named, ROOMS, readNouns } from './nouns'
import { isPlaced, type Place, type PlacePhrase, SIDE_OF_LINE, type Side, takePlace } from './places'
import { cutIntoSegments, type Joint } from './segments'
import { takeVerb } from './takeVerb'
import { type Token, written } from './tokens'
import { hasDetail, saysNothing, unknownWords } from './vocabulary'

export interface Wish extends Omit<Named, 'noun'> {
  noun: Noun | null // null for words that belong to nothing known
  place: Place
  where: PlacePhrase[] // the words that said so
  verb: Verb | null
  doing: Token[] // the words of the verb
  refused: boolean
  joint: Joint
  isLacking?: true // said to be missing where it is wanted
  countBelow?: number // of these bedrooms, on the ground floor
  parts: Wish[] // what it comes with: the deck of a pool, the chairs of a table
}

const linkWords = new Lexicon(LINKS)
const lookWords = new Lexicon(LOOKS)
const brightWords = new Lexicon(BRIGHT)
const sizeWords = new Lexicon(SIZES)
const compassWords = new Lexicon(COMPASS)
const facadeWords = new Lexicon(FACADES)
const peopleWords = new Lexicon(PEOPLE)

/** `selected`: what "around it" means where nothing was named before. */
export function readWishes(tokens: readonly Token[], selected: Noun | null = null): Wish[] {
  const wishes: Wish[] = []
  let verb: Verb | null = null // goes on until another one is said
  let isOfParts = false
  for (const { joint, refused, tokens: words, isFirst } of cutIntoSegments(tokens)) {
    isOfParts = joint === 'partOf' || (isOfParts && joint === 'and') // "4 bedrooms, of which 2 small and one large"
    const { place: told, rest, where } = takePlace(words)
    const before =
      (told.on || told.isUnder ? standingPlace(wishes, selected) : undefined) ??
      wishes.findLast(({ noun }) => noun !== null) ??
      wishes.at(-1) ??
      (selected ? { noun: selected, place: {} } : undefined)
    const place = besideIt(atEnd(where, wishes.at(-1)) ?? told, before)
    const taken = takeVerb(rest)
    const { own, doing } = taken
    const said = taken.said === 'remove' && goesThere([...doing, ...own], where) ? 'move' : taken.said
    mark(doing)
    if (isFirst && verb === 'keep') verb = null // "keep the trees. 3 bedrooms"
    verb = VERB_OF_JOINT[joint] ?? said ?? verb
    if (!said && verb === 'remove' && own.some(({ text }) => PREFERRING.test(text))) verb = 'make' // "…, I prefer a fence"
    const nouns = isOfUnknown(own) ? [] : readNouns(own)
    const isOrigin = !said && wishes.length > 0 && /^(?:from|depuis)$/.test(own[0]?.text ?? '')
    if (isOrigin) continue // "…, from the terrace to the pool" builds neither
    for (const named of nouns) {
      const noun = joint === 'and' || joint === 'mark' ? bedroomsOnFloor(named, wishes) : named
      if (!said && turnsToNew(wishes.at(-1), noun)) verb = 'make'
      const meant = wishes.at(-1)
      if (meant && own.some(({ text }) => EXAMPLE.test(text)) && isKindOf(noun.noun, meant.noun)) {
        mark(meant.word)
        Object.assign(meant, { noun: noun.noun, word: noun.word, tokens: [...meant.tokens, ...noun.tokens] })
        continue // "a tree in front, for example a cherry" is one
      }
      const isAnchor = place.isAny === true && place.thing === noun.noun // the oak of "a bench under an oak"
      if (isAnchor && said && nouns.length === 1 && own.slice(0, 2).some(({ text }) => PRONOUNS.has(text))) {
        wishes.push({
          ...nothingNamed(own.slice(0, 1)),
          place,
          where,
          doing,
          verb,
          refused,
          joint,
          parts: [],
        })
        mark(named.tokens)
        continue // "put it under a tree" plants none
      }
      const isBesideOne = place.isAny === true && nouns.some(({ noun }) => noun === place.thing)
      const spot = isBesideOne ? spotBeside({ place, where }, isAnchor) : { place, where }
      const wish: Wish = { ...noun, ...spot, doing, verb, refused, joint, parts: [] }
      const round = wishes.at(-1)?.noun ?? null
      if (isIn(OBJECTS, wish.noun) && isIn(PLANTS, round) && place.side === 'around' && !place.ofHouse)
        wish.place = { thing: round } // "an oak with benches round it"
      if (isLine(wish) && isOnSidesAlone(place)) wish.place = { along: 'boundary', except: ['front', 'back'] }
      const enclosed = wishes.at(-1)?.noun ?? null
      if (isLine(wish) && joint === 'with' && !isPlaced(wish.place) && isIn(SURROUNDED, enclosed))
        wish.place = { thing: enclosed, which: 'newest', isRound: true } // "a pool with a fence"
      if (!joinOwner(wishes, wish) && !joinFence(wishes, wish) && !edgesWith(wishes.at(-1), wish))
        wishes.push(wish)
      const fenced = wish.tokens.find(({ text }) => text === 'fenced') // "a fenced vegetable garden"
      if (fenced && isIn(SURROUNDED, wish.noun)) wishes.push(fenceAround(wish, { ...wish, word: [fenced] }))
    }
    if (nouns.length === 0) {
      if (isFirst && !said) verb = null // "Move the oak. Thanks, Jen."
      const side = place.near ? undefined : (place.side ?? sideAlone(own)) // "not in front of the garage" is no side
      const isNothing = own.length === 1 && /^(?:rien|nothing|none)$/.test(own[0]!.text) // "nothing at the front"
      if (
        side &&
        !said &&
        (isNothing || !isMeasured(own, wishes)) &&
        changesSides(wishes.at(-1), side, refused || isNothing)
      ) {
        if (isNothing) mark(own)
        wishes.at(-1)!.where.push(...where, { place: {}, tokens: own })
        continue
      }
      const open = own.some(({ text }) => OPEN.test(text)) ? (sideIn(own) ?? place.side) : undefined
      if (open && changesSides(wishes.at(-1), open, true)) {
        mark([...doing, ...own, ...where.flatMap(({ tokens }) => tokens)]) // "leave the front open"
        continue
      }
      const isOnSides = place.flanking && own.length === 0 && isLine(wishes.at(-1) ?? { noun: null })
      if (
        isOnSides &&
        changesSides(wishes.at(-1), 'left', refused) &&
        changesSides(wishes.at(-1), 'right', refused)
      ) {
        mark(where.flatMap(({ tokens }) => tokens)) // "a fence along the back and both sides"
        continue
      }
      if (place.flanking && own.length === 0 && joint === 'mark' && wishes.at(-1)?.noun === 'flowers') {
        wishes.at(-1)!.where.push(...where) // "a flower bed along the front, both sides of the door, lavender and roses"
        continue
      }
      if (refused && keepOff(wishes.at(-1), { place, where })) continue
      const previous = wishes.at(-1)
      if (said === 'make' && previous && isLine(previous) && /^(?:to|pour)$/.test(own[0]?.text ?? '')) {
        previous.tokens.push(...own) // "box hedging to make a square"
        continue
      }
      const isMeasure = own.some(({ unit }) => unit === 'm') && unknownWords(own).length === 0
      if (
        said === null &&
        !refused &&
        joint === 'mark' &&
        where.length === 0 &&
        previous &&
        isLine(previous) &&
        isMeasure
      ) {
        previous.tokens.push(...own) // "a fence, about a metre high"
        continue
      }
      const isOtherRoom =
        previous &&
        ((place.room !== undefined && (!previous.noun || ROOMS.has(previous.noun))) ||
          isOnOtherStorey(own, previous.tokens))
      if (joint === 'insteadOf' && previous && hasDetail(own) && unknownWords(own).length === 0) {
        previous.article = 'definite' // "tiles instead of wood" speaks of what is there
        if (place.room && !previous.place.room) Object.assign(previous, { place, where })
        mark(own)
        continue
      }
      const again = oneMore(wishes.at(-1), own, isPlaced(place) || said !== null)
      if (
        again &&
        !refused &&
        joint !== 'partOf' &&
        (again.noun !== 'bedroom' ||
          (!isOfParts && (joint === 'and' || own.some(({ text }) => ONE_MORE.has(text)))))
      ) {
        const told = wishes.at(-1)!
        const isTold =
          told.article === 'definite' && told.verb === null && again.count === 1 && !isPlaced(told.place)
        if (isTold) wishes.pop() // "my car is red, park one by the garage"
        wishes.push({
          ...again,
          ...(isTold && { tokens: [...told.tokens, ...again.tokens] }),
          place,
          where,
          doing,
          joint,
          verb,
        })
      } else if (
        refused ||
        (said && said !== 'make') ||
        (said && !saysNothing(own)) ||
        (said && !previous && own.some(({ unit }) => unit === 'm')) || // "add 50 cm"
        (isOtherRoom && hasDetail(own)) || // "parquet au salon et du carrelage dans la cuisine"
        (said &&
          (!previous || previous.article === 'definite') &&
          isPlaced(place) &&
          own.some(({ text }) => PRONOUNS.has(text) || text === 'en')) || // "mets-en 2 devant"
        (!addToEarlier(wishes, own, { place, where, isFirst }) && (!said || !previous)) // "make it 10 by 5 m" says more of the pool
      ) {
        wishes.push({ ...nothingNamed(own), place, where, doing, verb, refused, joint, parts: [] })
      }
    }
    // "don't remove the hedge, the pool": the pool is not to be removed either
    if (refused || joint === 'insteadOf') verb = null
  }
  for (const [i, wish] of wishes.entries()) {
    const before = wishes[i - 1]
    const isWall = before?.noun === 'facade' && before.word.some(({ text }) => WALL.test(text))
    if (isWall && wish.joint === 'insteadOf' && isLine(wish)) becomeFence(before, wish)
    if (before && becomes(before, wish)) {
      before.verb = 'replace'
      before.tokens = before.tokens.slice(0, before.tokens.indexOf(before.word.at(-1)!) + 1)
      Object.assign(wish, { verb: 'make', joint: 'by', article: null })
    }
    if (wish.joint === 'by' && (before?.verb === 'turn' || before?.verb === 'change')) before.verb = 'replace' // "into"
  }
  giveColoursToHouse(wishes)
  for (const [i, wish] of wishes.entries()) wish.place = settled(wish, wishes, i)
  return withoutTotals(withPlaceAhead(wishes))
}

/** What "the other sides" and "next to the first one" mean is known once the wishes are. */
function settled({ noun, place }: Wish, wishes: readonly Wish[], at: number): Place {
  const { isRest, isAlike, ...rest } = place
  if (isAlike && noun) return { ...rest, thing: noun }
  if (!isRest) return place
  const sides = wishes
    .slice(0, at)
    .flatMap((line) => (isLine(line) && line.place.side ? [line.place.side] : []))
  return sides.length > 0 ? { ...rest, except: sides } : place
}

/** "Cladding upstairs and stone downstairs". */
function isOnOtherStorey(tokens: readonly Token[], others: readonly Token[]): boolean {
  const storeyIn = (said: readonly Token[]) => said.find(({ storey }) => storey)?.storey?.id
  return storeyIn(tokens) !== undefined && storeyIn(tokens) !== storeyIn(others)
}

/** "The bench should go next to the pool". */
const goesThere = (words: readonly Token[], where: readonly PlacePhrase[]) => {
  const go = words.find(({ text }) => text === 'go')
  return go !== undefined && where.some(({ place, tokens }) => isPlaced(place) && tokens[0]!.start > go.start)
}

/** "Those trees should be pines". */
const becomes = (before: Wish, wish: Wish) =>
  ((isIn(PLANTS, before.noun) && isIn(PLANTS, wish.noun)) || (isLine(before) && isLine(wish))) &&
  before.article === 'definite' &&
  ([...before.doing, ...before.tokens].some(({ text }) => /^(?:be|etre|become|devenir)$/.test(text)) ||
    ((before.verb === null || before.verb === 'change' || isResizing(before.verb)) &&
      before.noun !== wish.noun &&
      wish.tokens.some(comesInstead)))

/** "The hedge feels like a prison. Can we have a fence instead?" */
export const comesInstead = ({ text }: Token, i: number, { length }: readonly Token[]) =>
  text === 'instead' || (text === 'place' && i === length - 1)

/** "In the backyard, a fence". */
function withPlaceAhead([ahead, ...wishes]: readonly Wish[]): Wish[] {
  if (!ahead) return []
  const next = wishes[0]
  const isAhead = ahead.noun === null && ahead.verb === null && !ahead.refused && saysNothing(ahead.tokens)
  const isItsPlace = // "in the bathroom, white tiles"
    isAhead && next?.where.length === 0 && (ahead.place.room ?? (isPlaced(ahead.place) && next.noun))
  if (!isItsPlace || next.joint !== 'mark') return [ahead, ...wishes]
  return [{ ...next, place: ahead.place, where: ahead.where }, ...wishes.slice(1)]
}

const SIDES = ['front', 'back', 'left', 'right'] as const
const EVERYWHERE = /^(?:partout|everywhere)$/

/** "A hedge all round, but not in front", "a fence on the left, right and back": one line, and where it has no part. */
function changesSides(previous: Wish | undefined, side: Side, isLeftOut: boolean): boolean {
  if (previous?.noun === 'lawn' && isLeftOut && (side === 'front' || side === 'back')) {
    mark(previous.tokens.filter(({ text }) => EVERYWHERE.test(text)))
    previous.place = { yard: side === 'front' ? 'back' : 'front' }
    return true
  }
  if (!previous || !isLine(previous) || previous.refused || side === 'around' || previous.place.isRound)
    return false
  const { side: first, except, ...place } = previous.place
  const isOneSide = first !== undefined && first !== 'around'
  if (!isLeftOut && !isOneSide && !except) {
    if (isPlaced(previous.place)) return false
    previous.place = { ...previous.place, side } // "a picket fence, white, front only"
    return true
  }
  const before = except ?? (isOneSide ? SIDES.filter((other) => other !== first) : [])
  const left = isLeftOut ? [...new Set([...before, side])] : before.filter((other) => other !== side)
  mark(previous.tokens.filter(({ text }) => EVERYWHERE.test(text)))
  previous.place = { ...place, along: 'boundary', except: left }
  return true
}

/** "A 2 m fence, only 1 m at the front". */
const isMeasured = (own: readonly Token[], wishes: readonly Wish[]) =>
  (own.some(({ unit }) => unit === 'm') && !isPlaced(wishes.at(-1)?.place ?? {})) ||
  (unknownWords(own).length > 0 && sideAlone(own) === undefined) // "a hedge on the left, a bamboo mat on the right"

const OPEN = /^(?:open|free|clear|ouverte?|libre|degagee?)$/
const sideIn = (tokens: readonly Token[]) =>
  tokens.map(({ text }) => SIDE_OF_LINE.get(text)).find((side) => side !== undefined)

const isLine = ({ noun }: Pick<Wish, 'noun'>) => noun === 'hedge' || noun === 'fence'

/** "A stone wall instead of the hedge in front, 1.2 m high" is no wall of the house, and runs where the hedge did. */
function becomeFence(wall: Wish, hedge: Wish) {
  const measures = hedge.tokens.filter(({ unit }) => unit === 'm')
  Object.assign(wall, { noun: 'fence', tokens: [...wall.tokens, ...measures] })
  hedge.tokens = hedge.tokens.filter((token) => !measures.includes(token))
  if (!isPlaced(wall.place)) Object.assign(wall, { place: { ...hedge.place }, where: hedge.where })
}

const WALL = /^(?:wall|mur)s?$/

/** "On both sides", and of nothing that was named. */
const isOnSidesAlone = ({ flanking, near, thing, side }: Place) =>
  flanking !== undefined && (near === undefined || near === 'house') && (thing ?? side) === undefined

/** "And the right", "and right only". */
function sideAlone(tokens: readonly Token[]): Side | undefined {
  const own = tokens.filter(({ text }) => !/^(?:only|seulement|uniquement)$/.test(text))
  return own.length <= 2 ? SIDE_OF_LINE.get(own.at(-1)?.text ?? '') : undefined
}

/** "A pool and palm trees around it", "a shed and a path to it". */
function besideIt(place: Place, previous: Pick<Wish, 'noun' | 'place'> | undefined): Place {
  const noun = previous?.noun === 'patio' ? 'terrace' : (previous?.noun ?? null)
  const { isIt, isAmidst, side, ...rest } = place
  if (isAmidst && noun)
    return { thing: noun, which: 'newest', isAmidst, between: [{ thing: noun }, { thing: noun }] }
  if (isIt && side && previous?.place.ofHouse) return { ...rest, side, ofHouse: true } // "in front of the house and behind it"
  const isAround =
    side === 'around' &&
    !place.ofHouse &&
    !place.along &&
    (isIn(SURROUNDED, noun) || isIn(UNKNOWN_GROUNDS, noun))
  if (isIt && rest.flanking && previous?.place.near) return { ...rest, near: previous.place.near } // "4 loungers by the pool, two on each side"
  if (isIt && isIn(HOUSES, noun)) return { ...rest, near: 'house', ...(side && { side }) }
  if (noun && (isIt || isAround))
    return {
      ...rest,
      thing: noun,
      which: 'newest',
      ...(side && !isAround && { side }),
      ...(isAround && { isRound: true }),
    }
  return isIt ? { ...rest, ...(side && { side }) } : place
}

/** "A terrace with a table and 4 chairs on it", "a pergola", then "a table and chairs underneath". */
function standingPlace(
  wishes: readonly Wish[],
  selected: Noun | null,
): Pick<Wish, 'noun' | 'place'> | undefined {
  const said = wishes.findLast(({ noun }) => isIn(HOLDING, noun))
  return said ?? (isIn(HOLDING, selected) ? { noun: selected, place: {} } : undefined)
}

const HOLDING = { terrace: 1, patio: 1, pergola: 1, carport: 1 }

/** Nobody here can draw them, yet a fence around one is none around the plot. */
const UNKNOWN_GROUNDS = { play: 1, greenhouse: 1, pond: 1, animals: 1, equipment: 1, outdoorKitchen: 1 }

/** "A drive with a carport at the end". */
function atEnd(where: PlacePhrase[], previous: Wish | undefined): Place | null {
  const end = where.find(({ tokens }) => /^(?:bout|end)$/.test(tokens.at(-1)!.text))
  if (!end || previous?.noun !== 'path') return null
  end.place = { isIt: true }
  return end.place
}

/** "A terrace, but not behind the house": it goes to another side. */
function keepOff(wish: Wish | undefined, { place: { side }, where }: Pick<Wish, 'place' | 'where'>): boolean {
  if (wish?.verb !== 'make' || isPlaced(wish.place) || !side || side === 'around') return false
  mark(where.flatMap(({ tokens }) => tokens))
  wish.place = { side: side === 'right' ? 'left' : 'right' }
  return true
}

/** "A bench under an oak in front of the house": the oak stands in front, the bench under it. */
function spotBeside({ place, where }: Pick<Wish, 'place' | 'where'>, isAnchor: boolean) {
  const { thing, isAny, isUnder, ...rest } = place
  const beside = { ...(thing && { thing }), ...(isAny && { isAny }), ...(isUnder && { isUnder }) }
  return {
    place: isAnchor ? rest : beside,
    where: where.filter((phrase) => isAnchor !== (phrase.place.isAny === true)),
  }
}

const EXAMPLE = /^(?:ex[ae]mple|instance)$/
const PREFERRING = /^(?:prefer|rather)/

const VERB_OF_JOINT: { readonly [J in Joint]?: Verb } = {
  by: 'make',
  insteadOf: 'replace',
  noMore: 'remove',
}

/** "Une chambre en bas et trois à l'étage" are four and no three storeys; of "5 chambres, 3 en haut" there are five. */
function bedroomsOnFloor(named: Named, wishes: readonly Wish[]): Named {
  const { noun, word, counted, article } = named
  const isPlace = article === 'definite' || /^(?:up|down)stairs$|^en$/.test(word[0]!.text)
  const at = wishes.findLastIndex((wish) => !isFloor(wish.noun))
  const rooms = wishes[at]
  if (!isFloor(noun) || !isPlace || !counted || rooms?.noun !== 'bedroom') return named
  mark([counted, ...word])
  const saidWith = [...rooms.parts, ...wishes.slice(at + 1)].some(({ where }) => where === rooms.where)
  const isOnOther = saidWith || rooms.mentions.length > 0
  if (isOnOther)
    return { ...named, noun: 'bedroom', word: [], tokens: [counted], article: 'indefinite', mentions: [noun] }
  if (noun === 'groundFloor') rooms.countBelow = counted.value!
  if (noun === 'groundFloor' && at < wishes.length - 1) rooms.mentions.push(noun) // otherwise it joins them
  return { ...named, tokens: word, count: null, counted: null }
}

const isFloor = (noun: Noun | null) => noun === 'groundFloor' || noun === 'storeys'

/** "The leaves of the tree" is not the tree, nor is "an awning above the door" a door. */
function isOfUnknown(tokens: readonly Token[]): boolean {
  const noun = findNouns(tokens)[0]
  if (!noun || articleBefore(tokens, noun.from) !== 'definite') return false
  const before = tokens.slice(0, noun.from)
  const link = before.findLastIndex((_, i) => linkWords.matchAt(tokens, i) !== null)
  return link > 0 && unknownWords(before.slice(0, link)).length > 0
}

export const PRONOUNS = new Set(['it', 'them', 'la', 'le', 'les'])

const nothingNamed = (tokens: Token[]) => ({
  noun: null,
  word: [],
  tokens,
  mentions: [],
  article: articleBefore(tokens, Math.min(1, tokens.length)) ?? articleBefore(tokens, tokens.length), // "a workshop on the ground floor"
  count: null,
  counted: null,
})

/** "Remove the hedge, a terrace instead": what comes after is new. */
const turnsToNew = (previous: Wish | undefined, { article, tokens }: Named) =>
  previous !== undefined &&
  previous.verb !== null &&
  (article === 'indefinite'
    ? previous.article === 'definite' || previous.joint === 'noMore'
    : article === null && tokens.some(comesInstead)) // "get rid of the hedge, white fence instead"

/** What comes with something else, and is no wish of its own after it. */
const OWNERS: { readonly [N in Noun]?: readonly Noun[] } = {
  poolDeck: ['pool', 'spa'],
  chair: ['table'],
  flowers: ['wallpaper'],
  fleuri: ['wallpaper', 'flowers'],
  lavande: ['flowers'],
  graminee: ['flowers'],
  gate: ['fence'],
  window: ['shutters'], // "shutters on all the windows"
  door: ['garage'], // "with a white door"
  garageDoor: ['garage'],
  car: ['garage', 'carport', 'path'], // "a garage, big enough for 2 cars"
  groundFloor: ['bedroom', 'suite', 'bathroom', 'office'],
}

function joinOwner(wishes: readonly Wish[], wish: Wish): boolean {
  const last = wishes.at(-1)
  const previous = last?.joint === 'insteadOf' && wish.noun === 'chair' ? wishes.at(-2) : last // "a round table instead of this one, with 6 chairs"
  const isMade = ({ verb }: Wish) => verb === null || verb === 'make'
  const isAlike =
    previous?.refused === wish.refused &&
    (previous.verb === wish.verb || (wish.noun === 'gate' && isMade(wish) && isMade(previous)))
  if (!isAlike || !previous.noun || !wish.noun) return false
  if (previous.noun === 'path' && wish.noun === 'gate' && isStart(wish)) {
    mark(wish.tokens)
    return true
  }
  const isDeck =
    (wish.joint === 'with' && wish.word.some(({ text }) => text === 'deck')) || // "a pool with a timber deck"
    (wish.noun === 'terrace' && wish.place.thing === 'pool' && wish.place.isRound === true)
  const noun = isDeck ? 'poolDeck' : wish.noun
  if (!OWNERS[noun]?.includes(previous.noun)) return false
  const isListedIn = // "a flower bed along the wall, roses and lavender"
    wish.article === null &&
    wish.count === null &&
    (wish.joint === 'mark' || (wish.joint === 'and' && previous.parts.length > 0))
  const isPlantedIn = (wish.joint === 'with' || isListedIn) && wish.where.length === 0
  if (isIn(PLANTS, noun) && previous.noun === 'flowers' && !isPlantedIn) return false
  if ((noun === 'door' || noun === 'garageDoor') && wish.joint !== 'with') return false
  if (noun === 'window' && wish.doing !== previous.doing) return false // "the shutters and the windows"
  if (noun === 'car' && !wish.tokens.some(({ text }) => /^(?:for|pour)$/.test(text))) return false
  previous.parts.push({ ...wish, noun })
  const isOfBoth = noun === 'chair' || (noun === 'gate' && wish.joint === 'with') // "a fence with a gate along the street"
  if (isOfBoth && previous.where.length === 0)
    Object.assign(previous, { place: wish.place, where: wish.where })
  return true
}

/** "A path from the gate to the door". */
const isStart = ({ word: [first] }: Wish) =>
  first !== undefined &&
  /(?:\bdu|depuis l[ea]|from (?:the|my|our)) $/i.test(first.source.slice(0, first.start))

/** "Line the drive with lavender". */
function edgesWith(previous: Wish | undefined, wish: Wish): boolean {
  const isEdged = previous?.noun && wish.joint === 'with' && EDGING.test(previous.tokens[0]?.text ?? '')
  if (!isEdged) return false
  const anchor: Place = previous.noun === 'path' ? { near: 'path' } : { thing: previous.noun! }
  const place: Place = { ...anchor, inLine: true }
  mark(previous.tokens.slice(0, 1))
  Object.assign(previous, wish, { place, where: [{ place: { ...place }, tokens: previous.word }] })
  return true
}

const EDGING = /^(?:line|edge|border|borde[rz]?)$/

/** "A terrace in front and another behind", "3 olive trees here and 2 there", "a house and one of 60 m²". */
function oneMore(previous: Wish | undefined, tokens: readonly Token[], isSaidWhere: boolean): Wish | null {
  const isRoom =
    previous?.noun === 'bedroom' &&
    (sizeWords.find(tokens) !== null || tokens.some(({ text }) => ONE_MORE.has(text))) // "2 large bedrooms and a small one"
  if (
    !previous?.noun ||
    previous.refused ||
    (isIn(HOUSE_PARTS, previous.noun) && !isRoom && previous.noun !== 'patio')
  )
    return null
  if (tokens.some(({ text }) => /^(?:tous|toutes|every|peu)$/.test(text))) return null // "one every 60 cm", "un peu à droite"
  const another = tokens.filter(
    ({ text }) => ONE_MORE.has(text) || (isSaidWhere && /^(?:meme|same)$/.test(text)),
  )
  const counted = tokens.find((token) => isPlainNumber(token)) ?? null
  const [first, second] = tokens
  const isPronoun =
    (first === counted &&
      (!second || (unknownWords(tokens.slice(1, 3)).length === 0 && !peopleWords.matchAt(tokens, 1)))) || // not "une glycine"
    (counted !== null && written([counted]) === 'one') // "a bigger one"
  if (another.length === 0 && !(counted && isPronoun && (second || isSaidWhere))) return null
  mark(another)
  const isAlike = saysNothing(tokens) && !tokens.some(({ unit }) => unit) && !sizeWords.find(tokens)
  return {
    ...previous,
    word: [],
    tokens: isAlike ? previous.tokens : inSameUnit(tokens, previous),
    mentions: [],
    article: 'indefinite',
    count: counted?.value ?? null,
    counted,
    parts: [],
  }
}

const ONE_MORE = new Set(['autre', 'another', 'other', 'spare', 'second', 'seconde', 'deuxieme'])

/** "A terrace of 20 m² and one of 10". */
function inSameUnit(tokens: readonly Token[], previous: Wish): Token[] {
  const unit = previous.tokens.find((token) => token.unit)?.unit
  return tokens.map((token, i) => {
    const isSize = i > 0 && unit && isPlainNumber(token) && /^(?:de|of)$/.test(tokens[i - 1]!.text)
    return isSize ? Object.assign(token, { unit }) : token
  })
}

/** "Two terraces, one in front and one behind", "3 trees: an oak and 2 birches": the total is no wish of its own. */
function withoutTotals(wishes: readonly Wish[]): Wish[] {
  const rest: Wish[] = []
  for (let i = 0; i < wishes.length; i++) {
    const total = wishes[i]!
    let left = total.count ?? 0
    let to = i + 1
    while (left > 0 && to < wishes.length && isOneOf(total, wishes[to]!)) left -= countOf(wishes[to++]!)
    const next = wishes[i + 1]
    const isCalledOut = // "flowers! flowers of all colours along the path"
      total.article === null &&
      total.count === null &&
      total.verb === next?.verb &&
      next !== undefined &&
      sameWord(total, next) &&
      total.where.length === 0 &&
      total.tokens.length === total.word.length &&
      next.word.length > 0
    if (isCalledOut) {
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
    for (const wish of wishes.slice(i + 1, to))
      if (wish.where.length === 0) Object.assign(wish, { place: total.place, where: total.where })
      else if (wish.place.flanking && !isPlaced(wish.place))
        // "4 loungers by the pool, two on each side"
        Object.assign(wish, {
          place: { ...total.place, ...wish.place },
          where: [...total.where, ...wish.where],
        })
  }
  return rest
}

const sameWord = (a: Wish, b: Wish) =>
  a.noun === b.noun && a.word.map(({ text }) => text).join(' ') === b.word.map(({ text }) => text).join(' ')

const countOf = ({ count, place }: Wish) => (count ?? 1) * (place.flanking === 'each' ? 2 : 1)

const isOneOf = (total: Wish, { noun, word, verb, refused, counted }: Wish) =>
  !refused &&
  verb === total.verb &&
  (noun === total.noun
    ? word.length === 0 || (counted !== null && total.word.every(({ text }) => OF_ANY_KIND.test(text)))
    : isKindOf(noun, total.noun))

/** "4 fruit trees: 3 apples and a pear", but not "3 apples, 2 cherries and a pear". */
const OF_ANY_KIND =
  /^(?:arbre|verger|orchard|fruitier|fruit|tree|fleur|flower|plante?|arbuste|shrub|maison|house|terrasse|terrace)s?$/

/** "I don't like the roof, can it be flat" */
const INSTEAD = /^(?:can|could|make|give|plutot|rather)$/

/** What is said of a material after them is said of the house. */
const WITHOUT_WALLS = {
  ...{ storeys: 1, attic: 1, bedroom: 1, bathroom: 1, suite: 1, office: 1, laundry: 1, pantry: 1 },
  ...{ garage: 1, usualRoom: 1, openKitchen: 1 },
}

const isSomewhere = (place: Place) => isPlaced(place) || place.room !== undefined

/** "Les gouttières en zinc" say nothing of the roof before them. */
const isOtherThing = (tokens: readonly Token[]) =>
  tokens.length > 2 &&
  !/^reste?$/.test(tokens[1]!.text) &&
  articleBefore(tokens, 1) === 'definite' &&
  unknownWords(tokens.slice(1, 2)).length > 0

/** "A 20 m² workshop": its size is not that of the house. */
const isSizedThing = (tokens: readonly Token[]) =>
  tokens.some(({ unit }) => unit === 'm2') &&
  articleBefore(tokens, 1) === 'indefinite' &&
  unknownWords(tokens).length > 0

/** "Un grand salon, 45 m²"; "cuisine, salon, 120 m²" is the whole house. */
function isAreaOfRoom({ noun, tokens }: Wish, said: readonly Token[]): boolean {
  const area = said.find(({ unit }) => unit === 'm2')?.value ?? 0
  const most = sizeWords.find(tokens)?.id === 'large' ? 80 : 50
  return (noun === 'usualRoom' || noun === 'openKitchen') && area > 0 && area <= most
}

/** Words without a noun say more about what came before; a look or a floor area about the house. */
function addToEarlier(
  wishes: readonly Wish[],
  tokens: readonly Token[],
  { place, where, isFirst }: Pick<Wish, 'place' | 'where'> & { isFirst: boolean | undefined },
): boolean {
  const previous = wishes.at(-1)
  if (!previous)
    return (
      !isPlaced(place) &&
      !place.room &&
      saysNothing(tokens) &&
      tokens.every(({ value }) => value === undefined)
    )
  const isFacing = compassWords.find(tokens) !== null && !isPlaced(previous.place) // "…, côté nord"
  const isAmount = /^(?:lots|loads|plenty|some) of (?:it|them)$/.test(
    tokens.map(({ text }) => text).join(' '),
  )
  if (isAmount) tokens = tokens.slice(0, 1) // "lavender, lots of it, by the door"
  if (!saysNothing(tokens) && !hasDetail(tokens) && !isFacing && !isAmount) return false
  const isMeasuredThere =
    isPlaced(place) && [tokens, previous.tokens].every((said) => said.some(({ unit }) => unit === 'm'))
  if (isMeasuredThere || isSizedThing(tokens) || isOtherThing(tokens)) return false // "a 2 m fence, only 1 m at the front"
  const isOther = tokens.some(({ text }) => /^(?:autre|another)$/.test(text)) // "not this roof, get another"
  const isContrary =
    isPlaced(place) || isFirst || isOther || previous.noun === null || INSTEAD.test(tokens[0]?.text ?? '')
  if (previous.refused && isContrary) return false // "not there, under the oak", "not in wood, in metal"
  const house = wishes.findLast(
    ({ noun, refused, verb }) => isIn(HOUSES, noun) && !refused && verb !== 'replace' && verb !== 'remove',
  )
  const isOfHouse =
    lookWords.find(tokens) ||
    brightWords.find(tokens) ||
    tokens.some((token, i) => isPlainNumber(token) && peopleWords.matchAt(tokens, i + 1)) ||
    (tokens.some(({ unit, value = 0, by }) => (unit === 'm2' ? value : value * (by ?? 0)) >= 40) &&
      !isAreaOfRoom(previous, tokens))
  const isOfWalls =
    isIn(WITHOUT_WALLS, previous.noun) &&
    facadeWords.find(tokens) !== null &&
    unknownWords(tokens).length === 0 // "2 bedrooms, brick"
  if ((isOfHouse || isOfWalls) && !house && isIn(HOUSE_PARTS, previous.noun)) return false // "4 chambres, 130 m²"
  const owner = house && (isOfHouse || isOfWalls) ? house : previous
  const isFiner = // "by the pool, on the south side", "by the pool, near the house"
    (owner.place.near === 'pool' || owner.place.near === 'terrace') &&
    owner.place.side === undefined &&
    (place.near === 'house' || (place.near ?? place.thing) === undefined) &&
    tokens.length === 0
  if (isSomewhere(owner.place) && isSomewhere(place) && !isFiner) return false // "parquet here, tiles there"
  owner.tokens.push(...tokens)
  Object.assign(owner.place, isFiner && place.near === 'house' ? {} : place)
  owner.where.push(...where)
  return true
}
