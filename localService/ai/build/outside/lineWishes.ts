/** What is said beside a fence, a hedge or a gate, and is no wish of its own: the gap for the car, the door it faces. */
import { mark, markAll } from '../../language/details'
import { isPlaced, type Place, SIDE_OF_LINE } from '../../language/places'
import { type Token, textOf } from '../../language/tokens'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { isResizing } from '../../words/verbs'
import { GROUNDS } from '../find'
import { paintIn } from './things/maker'

export const isLine = ({ noun }: Wish) => noun === 'fence' || noun === 'hedge'

/** « Les voisins nous voient, à gauche. Une haie ? » */
const SEEN_FROM =
  /\b(?:voisine?s?|neighbou?rs?|expose\w*)\b[^.;]{0,40} (gauche|droite|left|right|rue|route|street|road)\b/

/** "A fence so that the dog doesn't fall into the pool", "a hedge in front of the shed". */
export function placedByReason(wish: Wish, tokens: readonly Token[], { site, selection }: Scene): Wish {
  if (!(isLine(wish) || isIn(PLANTS, wish.noun)) || !isMade(wish) || wish.article === 'definite') return wish
  const [, side] = isPlaced(wish.place) ? [] : (SEEN_FROM.exec(textOf(tokens)) ?? [])
  if (side) return { ...wish, place: { side: SIDE_OF_LINE.get(side) ?? 'front' } }
  if (!isLine(wish)) return wish
  const it = roundWhat(wish)
  const [enclosed, ...others] = selection
  const isEnclosed = enclosed && others.length === 0 && !enclosed.isHouse && !isIn(GROUNDS, enclosed.noun)
  if (it && isEnclosed) {
    mark([it])
    return { ...wish, place: { ref: enclosed.ref, isRound: true }, where: [] }
  }
  const { thing, beyond, isRound, near, isIt } = wish.place
  if (isIt && isRound && !enclosed && !site.home) return { ...wish, place: { along: 'boundary' } } // on an empty plot
  if (thing && beyond === 'front' && !isRound) {
    const place: Place = { between: [{ thing }, { near: 'house' }] }
    return { ...wish, place, where: wish.where.map((phrase) => ({ ...phrase, place })) }
  }
  const isForPool =
    tokens.some(({ text }) => text === 'piscine' || text === 'pool') &&
    tokens.some(({ text }) => SOMEBODY.test(text)) // and not "white fence, and the bench by the pool"
  const isAllAround = /^autour$|^a?round$/.test(textOf(wish.where.flatMap((phrase) => phrase.tokens))) // "…, a barrier around"
  if (!isForPool || site.pools.length === 0 || (isPlaced(wish.place) && !isAllAround) || near) return wish
  return { ...wish, place: { near: 'pool', isRound: true } }
}

/** Who might fall in, and why it is fenced. */
const SOMEBODY =
  /^(?:so|because|round|around|autour|off|kids?|child(?:ren)?|toddlers?|bab(?:y|ies)|grand\w+|boys?|girls?|son|daughter|dogs?|cats?|pets?|safe\w*|secur\w*|fall|swim\w*|nage\w*|niece|nephew|neveu|drown|tomb\w*|noi\w*|enfants?|petite?s?|bebes?|fils|fille|chiens?|chats?|pour|for|law|loi|legal)$/

/** The "it" of "fence it" and of "a fence round it". */
const roundWhat = ({ place, where, tokens }: Wish) =>
  (place.side === 'around' ? where.flatMap((phrase) => phrase.tokens) : isPlaced(place) ? [] : tokens).find(
    ({ text }) => PRONOUNS.has(text),
  )

/** `rest`: the wishes before it, of which one may take it up. `all`: those of the whole request. */
export function saysMoreOfLine(rest: Wish[], wish: Wish, all: readonly Wish[], scene: Scene): boolean {
  const owner = rest.at(-1)
  const isThere =
    wish.noun !== null && wish.article !== 'indefinite' && scene.objects.some(({ gates }) => gates)
  if (isThere && paintIn(wish)) return false // "the gate green and the fence black"
  const isTold = wish.noun === 'lawn' && isCrossed(wish) && all.some(({ noun }) => noun === 'path')
  if (isTold || (isLine(wish) && isOpenedFor(wish, rest))) {
    markAll(wish)
    return true
  }
  if (owner?.noun === 'gate' && isMade(owner) && isLine(wish) && wish.article === 'definite') {
    owner.tokens.push(...wish.tokens.filter(({ unit }) => unit)) // "a 1 m gate in the hedge"
    mark(wish.tokens.filter(({ unit }) => !unit))
    mark(wish.where.flatMap(({ tokens }) => tokens))
    return true
  }
  const gate = rest.findLast((one) => one.noun === 'gate' && isMade(one))
  if (gate && wish.noun === 'fence' && isMade(wish)) {
    rest[rest.indexOf(gate)] = { ...wish, parts: [...wish.parts, gate] } // "a 3 m gate and a fence along the road"
    return true
  }
  if (
    owner?.noun === 'lawn' &&
    owner.verb === 'replace' &&
    wish.joint === 'by' &&
    !isIn(GROUND_COVERS, wish.noun)
  ) {
    mark(owner.tokens) // "turn the front lawn into parking": the rest of it stays
    rest[rest.length - 1] = { ...wish, joint: 'start' }
    return true
  }
  if (
    wish.noun === null &&
    wish.verb === 'change' &&
    wish.tokens.some(({ text }) => /^(?:gap|trou)s?$/.test(text))
  ) {
    for (const token of wish.tokens) token.isLeft = true // "close the gaps in the hedge"
    return true
  }
  const isBeforeDoor = wish.noun === 'door' || wish.noun === 'entranceDoor' || wish.noun === 'garageDoor'
  if (isBeforeDoor && wish.joint === 'with' && owner?.parts.at(-1)?.noun === 'gate') {
    markAll(wish) // "a gate in line with the door": that is where the path crosses
    mark(owner.parts.flatMap(({ tokens }) => tokens))
    return true
  }
  const isMore = isNewGate(wish) || (isGateToo(wish) && (owner?.parts.at(-1) ?? owner)?.noun === 'gate')
  if (isMore && owner?.noun === 'gate' && isMade(owner))
    return owner.parts.push({ ...wish, noun: 'gate' }) > 0 // "a gate for the car and one for people"
  const fence = isMore ? rest.findLast((line) => line.noun === 'fence' && isMade(line)) : undefined
  if (fence) {
    const isOfBoth = wish.joint === 'with' && fence.where.length === 0 // "a fence with a gate along the street"
    if (isOfBoth) Object.assign(fence, { place: wish.place, where: wish.where })
    fence.parts.push({ ...wish, noun: 'gate' })
    return true
  }
  if (owner && isLine(owner) && isMade(owner) && wish.joint !== 'start' && wish.tokens.some(isWayThrough)) {
    if (scene.site.home && !wish.tokens.some(({ unit }) => unit)) markAll(wish) // lines open for paths and doors by themselves
    return true
  }
  return false
}

const GROUND_COVERS = { garden: 1, lawn: 1 }
export const isMade = ({ refused, verb }: Wish) => !refused && (verb === null || verb === 'make')
const isNewGate = (wish: Wish) =>
  wish.noun === 'gate' && (isMade(wish) || isResizing(wish.verb)) && wish.article !== 'definite' // "a smaller one for us"
/** "A gate for the car, and a little door next to it", "a gate for us and one for the car". */
const isGateToo = (wish: Wish) =>
  isMade(wish) &&
  ((wish.noun === 'door' && wish.article === 'indefinite' && !wish.place.room) ||
    (wish.noun === 'car' && /^(?:1|une?|one) (?:for|pour)\b/.test(textOf(wish.tokens))))

/** "We all walk across the lawn to the shed: lay a path". */
const isCrossed = ({ word: [first] }: Wish) =>
  first !== undefined &&
  /\b(?:over|across|through|on|par|sur|traverse\w*) \S+ $/i.test(first.source.slice(0, first.start))
/** The hedge of "a drive to the garage, cut the hedge for it" opens by itself. */
const isOpenedFor = ({ verb, refused }: Wish, before: readonly Wish[]) =>
  verb === 'cut' && !refused && before.some((other) => other.noun === 'path' && isMade(other))
const isWayThrough = ({ text }: Token, at: number, all: readonly Token[]) =>
  /^(?:gap|opening|ouverture|passage|trouee)s?$/.test(text) &&
  !all.slice(0, at).some((before) => /^(?:close|fill|ferme|bouche|comble)/.test(before.text))
