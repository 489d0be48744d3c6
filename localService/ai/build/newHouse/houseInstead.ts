/** A house that takes the place of the one that stands: "a bigger one" is measured by that. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { nothingNamed, type Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { HOUSE_PARTS, HOUSES, STARTING_AGAIN } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { isResizing } from '../../words/verbs'
import type { Draft } from '../draft'
import { takesOff } from '../find'
import { USUAL_AREA } from './asPlanned'
import { SMALLEST_HOUSE } from './brief/area'
import { levelsIn } from './brief/storeys'
import { isMentionedHouse } from './mentionedHouses'

const INSTEAD = /\b(?:instead|a la place|(?<!comme )celle (?:la|ci))\b/ // "à la place de celle-là"

/** "Swap the present house for a stone one": the stone is for the new one. */
export const replacesHouse = (tokens: readonly Token[]) =>
  REPLACING.test(tokens.map(({ text }) => text).join(' '))
const REPLACING =
  /\b(?:replac\w*|remplac\w*|swap\w*|exchange|trade|instead of|(?:a la place|au lieu) de) (?:(?:the|my|our|this|that|la|ma|notre|cette|old|present|existing|current|vieille|ancienne) )+(?:house|home|maison)(?: actuelle)? (?:for|with|by|par|contre|i|we|je|on|nous|,)/

/** "Turn the garage into a studio": the room changes, and no house is built for it. */
export const withoutConversions = (wishes: readonly Wish[], { objects }: Scene): Wish[] =>
  wishes.flatMap((wish, i) => {
    const [before, next] = [wishes[i - 1], wishes[i + 1]]
    const becomes = (part: Wish | undefined, other: Wish | undefined) =>
      objects.some(({ isHouse }) => isHouse) &&
      isIn(HOUSE_PARTS, part?.noun ?? null) &&
      part?.refused === false &&
      part.joint !== 'by' &&
      other?.joint === 'by' &&
      (isIn(HOUSES, other.noun) || isIn(HOUSE_PARTS, other.noun)) &&
      part.noun !== other.noun
    if (becomes(before, wish)) return []
    if (!becomes(wish, next)) return [wish]
    const tokens = [...wish.tokens, ...next!.tokens]
    return [{ ...wish, verb: 'change', article: 'definite', tokens }]
  })

/** "I want a bigger house instead": the old one goes. */
export function withOldHouse(asked: readonly Wish[], scene: Scene, tokens: readonly Token[]): Wish[] {
  const houses = scene.objects.filter(({ isHouse }) => isHouse)
  const wishes = houses.length === 1 && !scene.target ? startingAgain(asked, tokens) : asked
  const isBuilt = wishes.some(({ noun, verb }) => isIn(HOUSES, noun) && verb === 'make')
  const isIt = (wish: Wish) =>
    isBuilt && wish.noun === null && takesOff(wish) && scene.selection.every(({ isHouse }) => isHouse)
  const named = wishes.map((wish): Wish => (isIt(wish) ? { ...wish, noun: 'house' } : wish)) // "tear it down and build …"
  const isReplaced = named.some((wish) => isIn(HOUSES, wish.noun) && takesOff(wish))
  let resized: Wish['verb'] = null
  return named.flatMap((wish) => {
    const isOn = wish.verb === 'make' || (wish.verb === 'remove' && wish.doing.length === 0)
    const isNewOne = wish.noun === null && !wish.refused && isOn && saysOne(wish)
    if (isReplaced && isNewOne) return [{ ...wish, noun: 'house', verb: 'make', joint: 'by', article: null }]
    if (resized && wish.verb === resized && wish.joint !== 'start') return [{ ...wish, verb: 'make' }] // "… with 5 bedrooms"
    const { noun, article, verb, refused } = wish
    const isNew = isIn(HOUSES, noun) && article === 'indefinite' && !refused && !takesOff(wish)
    const isOther =
      isResizing(verb) || verb === 'double' || verb === 'halve' || verb === 'make' || verb === null
    if (houses.length !== 1 || !isNew || !isOther) return [wish]
    if (!isReplaced && !INSTEAD.test(textOf(wish)))
      return [SECOND.test(textOf(wish)) ? besideOld(wish, named[named.indexOf(wish) + 1]) : wish]
    resized = verb
    const made: Wish = { ...wish, verb: 'make', joint: 'by' }
    if (isReplaced) return [made]
    return [{ ...wish, word: [], tokens: [], doing: [], verb: 'replace', article: 'definite' }, made]
  })
}

/** "Scrap the house and start again with a modern one". */
const saysOne = ({ tokens }: Wish) => tokens.some((token) => token.value === 1 && isPlainNumber(token))

const STARTING_WORDS = new Lexicon(STARTING_AGAIN)

/** "Start again: 2 storeys, 140 m²": whoever describes a whole house then means a new one. */
function startingAgain(wishes: readonly Wish[], tokens: readonly Token[]): readonly Wish[] {
  const again = STARTING_WORDS.find(tokens)
  if (!again || !describesWhole(wishes) || wishes.some(takesOff)) return wishes
  const said = tokens.slice(again.from, again.to)
  mark(said)
  const old: Wish = { ...nothingNamed([]), noun: 'house', article: 'definite', verb: 'remove', ...PLAIN }
  const isNamed = wishes.some(({ noun, article }) => isIn(HOUSES, noun) && article !== 'definite')
  const meant = wishes.map((wish): Wish => {
    if (isKeptPart(wish)) return { ...wish, verb: 'make', article: null }
    if (isNamed || wish.noun !== null || !wish.tokens.some((token) => said.includes(token))) return wish
    const left = wish.tokens.filter((token) => !said.includes(token))
    return { ...wish, noun: 'house', verb: 'make', joint: 'by', article: null, tokens: left } // "start again, same size, 130"
  })
  return [old, ...meant]
}

/** A new house is named, or told by two of its size, storeys and bedrooms: "redo it in the 2 bedrooms" is no such thing. */
function describesWhole(wishes: readonly Wish[]): boolean {
  const isNew = ({ refused, article, verb }: Wish) =>
    !refused && article !== 'definite' && (verb === null || verb === 'make')
  const said = wishes.filter(isNew)
  const isSize = ({ value = 0, unit }: Token) => value >= SMALLEST_HOUSE && (!unit || unit === 'm2')
  const facts = [
    said.some(({ noun, tokens }) => (noun === null || isIn(HOUSE_PARTS, noun)) && tokens.some(isSize)), // no terrace's
    said.some((wish) => wish.noun === 'storeys' && (wish.counted !== null || levelsIn(wish) === 'one')),
    said.some(({ noun, counted }) => noun === 'bedroom' && counted !== null),
  ]
  const isNamed = said.some(
    (wish) => isIn(HOUSES, wish.noun) && !isMentionedHouse(wish, wishes.slice(0, wishes.indexOf(wish))),
  )
  return isNamed || facts.filter(Boolean).length > 1
}

const PLAIN = { place: {}, where: [], doing: [], refused: false, joint: 'start' as const, parts: [] }

/** "…, and keep the terrace": the new house has one too. */
const isKeptPart = ({ noun, verb }: Wish) =>
  verb === 'keep' && (noun === 'terrace' || isIn(HOUSE_PARTS, noun))

const SECOND = /\b(?:second|seconde|deuxieme|another|autre)\b/
const ALIKE = /\b(?:identi(?:que|cal)|pareille?|meme|same)\b/

/** "A second smaller house", "une deuxième maison identique": the old one stays. */
function besideOld(wish: Wish, next: Wish | undefined): Wish {
  const isOther = next?.joint === 'with' && isIn(HOUSE_PARTS, next.noun) // "…, same size, with a flat roof"
  if (isOther || !ALIKE.test(textOf(wish)))
    return { ...wish, verb: 'make', tokens: [...wish.doing, ...wish.tokens] }
  mark([...wish.tokens, ...wish.where.flatMap(({ tokens }) => tokens)])
  return { ...wish, verb: 'copy', article: 'definite', count: null, counted: null, place: {}, where: [] }
}

const SIZES: readonly [RegExp, number][] = [
  [/\b(?:twice|double|2 fois plus)\b/, 2],
  [/\b(?:half|2 fois moins|2 fois plus petite?)\b/, 0.5],
  [/\b(?:bigger|larger|plus grande?)\b/, 1.3],
  [/\b(?:smaller|plus petite?)\b/, 0.75],
  [/\b(?:same|meme|identique|identical)\b/, 1],
]

/** In square metres; undefined where no one house is meant, or nothing was said of its size. */
export function areaInstead(draft: Draft, { objects }: Scene, wishes: readonly Wish[]): number | undefined {
  const said = wishes
    .filter(({ noun }) => isIn(HOUSES, noun) || noun === 'shape' || noun === 'storeys')
    .map(textOf)
  const [, factor] = SIZES.find(([words]) => said.some((text) => words.test(text))) ?? []
  const houses = objects.filter(({ isHouse }) => isHouse)
  const only = factor === 1 && houses.length === 1 ? houses[0] : undefined // "another one of the same size"
  const old = houses.find(({ ref }) => draft.removes(ref)) ?? only
  if (!old || !factor) return undefined
  for (const { tokens } of wishes) mark(tokens.filter(({ text }) => /^(?:same|meme)$/.test(text)))
  const rooms = old.rooms.filter(({ usage }) => usage !== 'garage')
  const area = rooms.reduce((sum, room) => sum + room.area, 0) || USUAL_AREA
  return Math.round((area * factor) / 10) * 10
}

const textOf = ({ doing, tokens }: Wish) => [...doing, ...tokens].map(({ text }) => text).join(' ')
