/** "Shed: 50 cm higher, flat roof", "shed roof red, walls cream": the roof and the walls are the shed's, not the house's. */
import { mark, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { findNouns, HAVE_WALLS } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import type { Token } from '../../language/tokens'
import { hasDetail, unknownWords } from '../../language/vocabulary'
import { PRONOUNS, type Wish } from '../../language/wishes'
import { anyOf, nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { PAINTS } from '../../words/materials'
import { isIn, NOUNS, type Noun } from '../../words/nouns'
import { OBJECTS, OPENINGS } from '../../words/objects'
import { isResizing, type Verb } from '../../words/verbs'
import type { Draft } from '../draft'
import { isCalled, namesNothing, standsOutside } from '../find'

const PAINT_WORDS = new Lexicon(PAINTS)

const stands = (noun: Noun | null, { objects }: Scene) => isIn(OBJECTS, noun) && standsOutside(noun, objects)

/** A thing named only to say more of it: "cabanon : plus haut". */
export const isTopic = (wish: Wish, next: Wish | undefined, scene: Scene) =>
  isHeading(wish, next, scene) || isTakenUp(wish, next, scene)

/** "The olive tree by the pool, take it out": which one it is counts for "it". */
const isTakenUp = (
  { noun, verb, article, refused, tokens, word }: Wish,
  next: Wish | undefined,
  scene: Scene,
) =>
  verb === null &&
  !refused &&
  article === 'definite' &&
  unknownWords(tokens).every((token) => word.includes(token)) && // "the trees hide the sun" is a sentence
  scene.objects.some((one) => noun !== null && !one.isHouse && isCalled(one, noun)) &&
  next !== undefined &&
  namesNothing(next) &&
  next.verb !== null &&
  next.verb !== 'make' &&
  next.tokens.some(({ text }) => PRONOUNS.has(text))

const isHeading = ({ noun, verb, tokens, word, where }: Wish, next: Wish | undefined, scene: Scene) =>
  verb === null &&
  stands(noun, scene) &&
  tokens.length === word.length &&
  where.length === 0 &&
  next?.noun === null &&
  next.joint === 'mark' &&
  next.verb !== null

/** "The bench and the table should be on the terrace": both go there. */
export function withSharedPlace(wishes: readonly Wish[], scene: Scene): Wish[] {
  const shared: Wish[] = []
  for (const wish of wishes.toReversed()) {
    const [next] = shared
    const isOneOfThem =
      next?.joint === 'and' &&
      isPlaced(next.place) &&
      wish.where.length === 0 &&
      (wish.verb === null || wish.verb === next.verb) &&
      next.verb !== null &&
      MOVING.has(next.verb) &&
      [wish, next].every(({ noun, article }) => article === 'definite' && stands(noun, scene))
    shared.unshift(isOneOfThem ? { ...wish, verb: 'move', place: next.place, where: next.where } : wish)
  }
  return shared
}

/** "Shed, bench, table: all in dark green": each of them, and none is new. */
export function withSharedPaint(wishes: readonly Wish[], scene: Scene): Wish[] {
  const shared: Wish[] = []
  for (const wish of wishes.toReversed()) {
    const [next] = shared
    const isOneOfTwo = wish.joint === 'and' && wish.article === 'definite' // "the bench and the table in black"
    const isLast =
      (isOneOfTwo || wish.tokens.some(({ text }) => ALL.test(text))) && PAINT_WORDS.find(wish.tokens) !== null
    const isListed =
      next?.verb === 'paint' &&
      (next.joint === 'mark' || next.joint === 'and') &&
      !hasDetail(wish.tokens.filter((token) => !wish.word.includes(token)))
    const isMade = (wish.verb === 'make' || wish.verb === 'change') && wish.article === 'definite' // "make the bench and the table white"
    const isThere =
      stands(wish.noun, scene) || (wish.noun === 'fence' && standsOutside('fence', scene.objects))
    const isMeant = (wish.verb === null || isMade) && wish.article !== 'indefinite' && isThere
    if (isMeant && isLast) shared.unshift({ ...wish, verb: 'paint', article: 'definite' })
    else if (isMeant && isListed && wish.where.length === 0)
      shared.unshift({
        ...wish,
        verb: 'paint',
        article: 'definite',
        tokens: [...wish.tokens, ...next.tokens.filter((token) => !next.word.includes(token))],
      })
    else shared.unshift(wish)
  }
  return shared
}
const ALL = /^(?:all|both|everything|tous|toutes|tout)$/

/** "Lower the hedge and the fence to 1 m", "the terrace and the shed bigger": what is said last counts for both. */
export function withSharedSize(wishes: readonly Wish[], { objects }: Scene): Wish[] {
  const shared: Wish[] = []
  for (const wish of wishes.toReversed()) {
    const [next] = shared
    const isSized =
      next && (isResizing(next.verb) || next.tokens.some(({ unit }) => unit === 'm' || unit === 'm2'))
    const isOneOfThem =
      isSized &&
      next.joint === 'and' &&
      next.doing.length === 0 &&
      wish.where.length === 0 &&
      (wish.verb === next.verb || wish.verb === null || wish.verb === 'make') &&
      !hasDetail(wish.tokens.filter((token) => !wish.word.includes(token))) &&
      [wish, next].every(
        ({ noun, article }) =>
          article === 'definite' && objects.some((one) => noun && !one.isHouse && isCalled(one, noun)),
      )
    const said = isOneOfThem ? next.tokens.slice(next.tokens.indexOf(next.word.at(-1)!) + 1) : []
    shared.unshift(isOneOfThem ? { ...wish, verb: next.verb, tokens: [...wish.tokens, ...said] } : wish)
  }
  return shared
}

const MOVING = new Set<Verb>(['move', 'make', 'change'])

/** The same wish said of the thing itself, where that can be done; null where it was named as a limit; else as it was. */
export function ofItsThing(draft: Draft, wish: Wish, all: readonly Wish[], scene: Scene): Wish | null {
  if (all.some((part) => ownerBeside(part, all)?.word === wish.word)) {
    markAll(wish)
    return null
  }
  const [it] = scene.selection
  const isOfIt = wish.noun === 'roof' && wish.joint === 'with' && all[0] === wish // a carport, then "with a flat roof"
  if (isOfIt && it && !scene.target && stands(it.noun, scene)) {
    draft.lack(`${nameOf(NOUNS.roof, draft.language)} (${nameOf(NOUNS[it.noun!], draft.language)})`)
    markAll(wish)
    return null
  }
  const isGiven =
    isIn(OPENINGS, wish.noun) && wish.tokens.some(({ text }) => /^(?:it|them|lui|leur)$/.test(text)) // "give it a window"
  const own = ownerOf(wish) ?? ownerBeside(wish, all)?.noun ?? null
  const isPart =
    own !== null ||
    isGiven ||
    ((wish.noun === 'roof' || wish.noun === 'facade') && wish.article === null && wish.joint !== 'with')
  if (!isPart || scene.target) return wish
  const said = all
    .slice(0, all.indexOf(wish) + 1)
    .flatMap((one) => ownerOf(one) ?? findNouns(one.tokens).map(({ id }) => id))
  const named = said.find((noun) => noun !== 'roof' && noun !== 'facade' && noun !== wish.noun)
  const thing = own ?? named ?? (isGiven ? it?.noun : null) ?? null
  if (own && !stands(own, scene)) {
    draft.note('notFound', { what: anyOf(nameOf(NOUNS[own], draft.language), draft.language) }) // the house has none of it
    markAll(wish)
    return null
  }
  if (!thing || !stands(thing, scene)) return wish
  if (wish.noun === 'facade' && PAINT_WORDS.find(wish.tokens)) {
    if (own) mark(findNouns(wish.tokens).flatMap(({ from, to }) => wish.tokens.slice(from, to)))
    return { ...wish, noun: thing, article: 'definite', verb: 'paint' }
  }
  draft.lack(`${nameOf(NOUNS[wish.noun!], draft.language)} (${nameOf(NOUNS[thing], draft.language)})`)
  markAll(wish)
  return null
}

/** "The walls of the shed", "the shed roof": the house keeps its own. */
function ownerOf({ noun, article, tokens, word }: Wish): Noun | null {
  const isOfHouse = isIn(OPENINGS, noun) || noun === 'roof' || noun === 'facade' || noun === 'covering'
  if (!isOfHouse || article === 'indefinite') return null
  const others = findNouns([...word.slice(0, -1), COMMA, ...tokens.filter((token) => !word.includes(token))])
  return others.find(({ id }) => HAVE_WALLS.has(id))?.id ?? null
}

const COMMA: Token = { text: ',', source: ',', start: 0, end: 1 }

/** "The shed's door", "la porte du cabanon": the thing is a wish of its own, and only tells whose the door is. */
function ownerBeside({ noun, doing, joint, word }: Wish, all: readonly Wish[]): Wish | undefined {
  if (!isIn(OPENINGS, noun) && noun !== 'roof' && noun !== 'facade') return undefined
  const at = all.findIndex((wish) => wish.word[0] === word[0])
  const [before, next] = [all[at - 1], all[at + 1]]
  const isOwner = (one: Wish | undefined) =>
    one?.doing === doing && one.joint === joint && one.noun !== null && HAVE_WALLS.has(one.noun)
  if (isOwner(before) && before?.tokens.at(-1)?.text === 's') return before
  return isOwner(next) && /^(?:du|de|d|of)$/.test(next?.tokens[0]?.text ?? '') ? next : undefined
}
