/** What comes with something else: the chairs of a table, the gate of a fence. */
import { PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import { ANCHORS } from '../../words/places'
import { mark } from '../details'
import { landmarkAt, type Place } from '../places'
import type { Wish } from './wish'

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

export function joinOwner(wishes: readonly Wish[], wish: Wish): boolean {
  const last = wishes.at(-1)
  const previous = last?.joint === 'insteadOf' && wish.noun === 'chair' ? wishes.at(-2) : last // "a round table instead of this one, with 6 chairs"
  const isMade = ({ verb }: Wish) => verb === null || verb === 'make'
  const isAlike =
    previous?.refused === wish.refused &&
    (previous.verb === wish.verb || (wish.noun === 'gate' && isMade(wish) && isMade(previous)))
  if (!isAlike || !previous.noun || !wish.noun) return false
  if (growsInHedge(previous, wish)) {
    if (previous.where.length === 0) Object.assign(previous, { place: wish.place, where: wish.where })
    previous.tokens.push(...wish.tokens)
    return true
  }
  if (growsInBed(previous, wish)) {
    previous.parts.push(wish)
    previous.tokens.push(...wish.tokens)
    const isItself = wish.place.thing === previous.noun // "along" what comes next
    Object.assign(previous, { place: isItself ? {} : wish.place, where: wish.where })
    return true
  }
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
  if (noun === 'chair' && wish.joint === 'and' && [previous, wish].every((one) => one.article === 'definite'))
    return false // "the table and the chairs in white"
  if (noun === 'car' && !wish.tokens.some(({ text }) => /^(?:for|pour)$/.test(text))) return false
  previous.parts.push({ ...wish, noun })
  const isOfBoth = noun === 'chair' || (noun === 'gate' && wish.joint === 'with') // "a fence with a gate along the street"
  if (isOfBoth && previous.where.length === 0)
    Object.assign(previous, { place: wish.place, where: wish.where })
  return true
}

/** "A mixed hedge: hazel, hornbeam and dogwood", "a hedge of holly, hawthorn and hazel along the back". */
const growsInHedge = ({ noun, tokens, mentions, where }: Wish, wish: Wish) =>
  noun === 'hedge' &&
  isIn(PLANTS, wish.noun) &&
  wish.article === null &&
  wish.count === null &&
  (wish.where.length === 0 || where.length === 0) &&
  (mentions.some((one) => isIn(PLANTS, one)) ||
    [...tokens, ...wish.tokens].some(({ text }) => MIXED.test(text)))

/** "A bed of lavender and rosemary along the wall". */
const growsInBed = ({ noun, mentions, word, where }: Wish, wish: Wish) =>
  noun === 'flowers' &&
  isIn(PLANTS, wish.noun) &&
  wish.joint === 'and' &&
  wish.article === null &&
  wish.count === null &&
  where.length === 0 &&
  (mentions.some((one) => isIn(PLANTS, one)) || word.some(({ text }) => text === 'of'))

const MIXED = /^(?:mixed|mixte|melangee?s?|variee?s?|champetres?|native|country)$/

/** "A path from the gate to the door". */
const isStart = ({ word: [first] }: Wish) =>
  first !== undefined &&
  /(?:\bdu|depuis l[ea]|from (?:the|my|our)) $/i.test(first.source.slice(0, first.start))

/** "Line the drive with lavender". */
export function edgesWith(previous: Wish | undefined, wish: Wish): boolean {
  if (wish.noun === 'path' && joinsTwo(previous, wish)) return true
  const isEdged = previous?.noun && wish.joint === 'with' && EDGING.test(previous.tokens[0]?.text ?? '')
  if (!isEdged) return false
  const anchor: Place = previous.noun === 'path' ? { near: 'path' } : { thing: previous.noun! }
  const place: Place = { ...anchor, inLine: true }
  mark(previous.tokens.slice(0, 1))
  Object.assign(previous, wish, { place, where: [{ place: { ...place }, tokens: previous.word }] })
  return true
}

/** "Connect the terrace to the pool with a path". */
function joinsTwo(previous: Wish | undefined, path: Wish): boolean {
  if (!previous?.noun || !JOINING.test(previous.tokens[0]?.text ?? '')) return false
  const { noun, tokens, where } = previous
  const link = tokens.findLastIndex(({ text }) => /^(?:a|au|aux|to|et|and)$/.test(text))
  const end = where.length > 0 ? previous.place : link < 0 ? undefined : landmarkAt(tokens, link + 1)?.place
  if (!end) return false
  mark(tokens)
  const from = isIn(ANCHORS, noun) ? { near: noun as 'pool' } : { thing: noun } // a noun that is an anchor
  Object.assign(previous, path, { place: { ...end, from }, where })
  return true
}

const JOINING = /^(?:connect|link|join|relie[rz]?)$/
const EDGING = /^(?:line|edge|border|borde[rz]?)$/
