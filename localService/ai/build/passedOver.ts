/**
 * What a request wishes for and its answer passes over: no action holds it, and no sentence names it.
 *
 * Readers mark the words that they take, and one may take more than it uses. This looks at the finished answer alone
 * and knows nothing of them, so it holds for every kind of request.
 */

import { GARDEN_STYLES } from '../../../shared/gardenStyles'
import { Lexicon, type Match, stemOf } from '../language/lexicon'
import { findNouns } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import type { Scene } from '../scene/scene'
import { FENCE_STYLES, GARDEN, HEDGE_SPECIES, PLANTS } from '../words/garden'
import { COLOURS, FACADES, PAINTS, PATH_MATERIALS, ROOFINGS, TERRACE_MATERIALS } from '../words/materials'
import { isIn, isKindOf, mayStandFor, type Noun } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { JOINTS, REFUSALS, VERBS } from '../words/verbs'
import type { Action } from './actions'

interface Answer {
  actions: readonly Action[]
  told: readonly Token[] // its sentences
}

/** A word may stand in several of them: it is enough that the answer keeps to one. */
const LOOKS = [
  ...[PATH_MATERIALS, TERRACE_MATERIALS, FACADES, ROOFINGS, COLOURS, PAINTS],
  ...[HEDGE_SPECIES, FENCE_STYLES, GARDEN_STYLES],
].map((table) => new Lexicon<string>(table))

/** What comes after them is not to be made: "no gravel", "too dark". */
const sparing = new Lexicon<string>(REFUSALS, {
  keep: VERBS.keep,
  insteadOf: JOINTS.insteadOf,
  tooMuch: { fr: 'trop', en: 'too' },
})
const REACH = 3 // in words: "no more gravel"
export const isSpared = (tokens: readonly Token[], at: number) =>
  sparing.find(tokens.slice(Math.max(at - REACH, 0), at)) !== null

/** Feet, and "about", are rounded before they are sent. */
const ROUNDING = 0.03

export function passedOver(tokens: readonly Token[], answer: Answer, scene: Scene): Token[] {
  const held = heldBy(answer)
  const nouns = new Map(findNouns(tokens).map((noun) => [noun.from, noun]))
  const passed: Token[] = []
  for (let i = 0, next = 1; i < tokens.length; i = next, next = i + 1) {
    const noun = nouns.get(i)
    const wishes = noun
      ? [noun].filter(({ id }) => isNewThing(id, scene))
      : isOfStanding(tokens, i, [...nouns.values()], scene)
        ? []
        : looksAt(tokens, i)
    next = Math.max(next, noun?.to ?? 0, ...wishes.map(({ to }) => to))
    const words = tokens.slice(i, next)
    const isHeld =
      wishes.length > 0
        ? held.hasWish(wishes, words)
        : held.hasMeasure(tokens[i]!) || isStep(answer, tokens, i)
    if (!isHeld && !isSpared(tokens, i)) passed.push(...words)
  }
  return passed
}

/** "50 cm higher", "baisse-la de 30 cm": the action holds what comes of it. */
const isStep = ({ actions }: Answer, tokens: readonly Token[], at: number) =>
  tokens[at]!.unit === 'm' &&
  actions.some(({ type, height }) => type === 'resize' && height !== undefined) &&
  (/^(?:higher|lower|taller|shorter|more|less|plus|moins|de plus|off)$/.test(tokens[at + 1]?.text ?? '') ||
    /^(?:by|de)$/.test(tokens[at - 1]?.text ?? ''))

/** What can be found in an answer again, by the words or the numbers of a request. */
function heldBy({ actions, told }: Answer) {
  const values = actions.flatMap((action) => [...valuesIn(action)])
  const ids = [...findNouns(told), ...LOOKS.flatMap((words) => words.findAll(told))].map(({ id }) => id)
  const brought = actions.flatMap(({ type, deckMaterial, hedge }) => [
    ...(type === 'garden' ? OF_A_GARDEN : deckMaterial ? OF_A_DECK : []),
    ...(type === 'garden' && hedge === false ? ['mediterraneen'] : []), // "low maintenance": nothing to clip
  ])
  const said = new Set([...values.map(String), ...told.map(({ text }) => stemOf(text)), ...ids, ...brought])
  const kinds = actions.flatMap(({ species }) => (isIn(PLANTS, species as string) ? [species as Noun] : []))
  const products = actions.flatMap(({ size, count, spacing }) => [
    ...(Array.isArray(size) ? [Number(size[0]) * Number(size[1])] : []),
    ...(spacing ? [(Number(count) - 1) * Number(spacing)] : []), // how long the row is
  ])
  const numbers = [...values, ...products, ...told.flatMap(({ value, by }) => [value, by])].map(
    (one) => Math.abs(Number(one)), // it may go left or back
  )
  const isNear = (value: number) => numbers.some((number) => Math.abs(number - value) <= ROUNDING * value)
  return {
    hasWish: (wishes: readonly Match[], words: readonly Token[]) =>
      wishes.some(({ id }) => said.has(id) || kinds.some((own) => mayStandFor(own, id as Noun))) ||
      words.some(({ text }) => said.has(stemOf(text))),
    hasMeasure: ({ unit, value = 0, by = value }: Token) =>
      !unit || unit === '%' || [value, by].every((side) => isNear(side) || isNear(2 * side)), // "two storeys of 60 m²"
  }
}

const looksAt = (tokens: readonly Token[], at: number): Match[] =>
  LOOKS.flatMap((words) => words.matchAt(tokens, at) ?? [])

/** "Along the wooden fence", "le long de la clôture en bois": which one is meant. */
const isOfStanding = (tokens: readonly Token[], at: number, nouns: readonly Match<Noun>[], scene: Scene) =>
  nouns.some(({ id, from, to }) => {
    const isBefore = from === at + 1 && /^(?:the|my|our)$/.test(tokens[at - 1]?.text ?? '')
    const isAfter = to === at - 1 && tokens[to]!.text === 'en' && OF_THE.test(textOf(tokens.slice(0, from)))
    return (isBefore || isAfter) && !isNewThing(id, scene)
  })
const OF_THE = /(?:^| )(?:de la|du|des)$/

/** What stands there already may be named for any reason. */
function isNewThing(noun: Noun, { objects, site }: Scene): boolean {
  const ofHouse = { terrace: site.terraces, pool: site.pools }
  const isThere = isIn(ofHouse, noun) && ofHouse[noun].length > 0
  return (
    isForGarden(noun) &&
    !isThere &&
    !(noun === 'gate' && objects.some(({ gates }) => gates)) &&
    !objects.some((object) => object.noun === noun || isKindOf(object.noun, noun))
  )
}

const isForGarden = (noun: Noun) =>
  isIn(PLANTS, noun) || ((isIn(OBJECTS, noun) || isIn(GARDEN, noun)) && !OFTEN_TOLD.includes(noun))

/** Named for other reasons: "so that I can get the car in", "in the garden", chairs that belong to a table. */
const OFTEN_TOLD: readonly Noun[] = ['car', 'chair', 'garden']

/** A whole garden brings them unasked. */
const OF_A_GARDEN: readonly Noun[] = ['lawn', 'path', 'hedge', 'flowers', 'shrubs', 'fleuri', 'feuillu']

/** "A pool with a terrace around it". */
const OF_A_DECK: readonly Noun[] = ['terrace']

function* valuesIn(value: unknown): Generator<unknown> {
  if (typeof value !== 'object' || value === null) yield value
  else for (const [key, inner] of Object.entries(value)) yield* [key, ...valuesIn(inner)]
}
