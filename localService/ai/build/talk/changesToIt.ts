/**
 * "Other side please", "1.5 m high", "et peins-le en vert": without a thing of its own, a request changes what the
 * last answer made or changed. The application keeps that selected.
 */

import { saidLengthIn } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber } from '../../language/nouns'
import { isPlaced } from '../../language/places'
import { isInstead } from '../../language/preferring'
import { written } from '../../language/tokens'
import { PRONOUNS, type Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import type { Site } from '../../scene/site'
import { FENCE_STYLES, HEDGE_SPECIES, PLANTS } from '../../words/garden'
import { PATH_MATERIALS, TERRACE_MATERIALS } from '../../words/materials'
import { isIn, type Noun } from '../../words/nouns'
import { isResizing } from '../../words/verbs'
import { isRoundHouse } from '../changes/edits'
import { saysShade, THING_LOOKS } from '../changes/paintThing'
import { isBetween } from '../changes/resize'
import { isStep, isTooNear, textOf } from '../changes/steps'
import { namesNothing } from '../find'
import { countsPeople } from '../newHouse/household'

const KINDS: { readonly [N in Noun]?: Lexicon<string> } = {
  fence: new Lexicon<string>(FENCE_STYLES),
  hedge: new Lexicon<string>(HEDGE_SPECIES),
  path: new Lexicon<string>(PATH_MATERIALS),
  terrace: new Lexicon<string>(TERRACE_MATERIALS),
}

/** Said of them, a number is a length. */
const MEASURED = new Set<Noun | null>(['pool', 'terrace', 'hedge', 'fence'])

/** Null where something is named, or what is said has to be made anew: another kind, another number. */
export function changesToIt(wishes: readonly Wish[], { selection, target, site }: Scene): Wish[] | null {
  const isThing =
    selection.length > 0 && selection.every(({ isHouse, noun }) => !isHouse || noun === 'garage')
  const isSaidOfIt = (wish: Wish) => namesNothing(wish) || isItsSize(wish)
  if (target || !isThing || !wishes.every(isSaidOfIt) || wishes.some(asksForOther)) return null
  const all = wishes
    .filter(({ refused }) => !refused)
    .map((wish) => ({
      ...wish,
      verb: verbFor(wish, selection[0]!, site),
      tokens: isItsSize(wish) ? wish.tokens.filter(({ by }) => by !== undefined) : wish.tokens,
    }))
  const measured = all.filter(({ tokens }) => tokens.some(({ unit }) => unit === 'm' || unit === 'm2'))
  const isToldToo = (wish: Wish) => isResizing(wish.verb) || isTooNear(wish) || isStep(wish)
  // "too big, go for 10", "too close, move it back 2 m"
  const changes =
    measured.length > 0 ? all.filter((wish) => measured.includes(wish) || !isToldToo(wish)) : all
  const between = changes.find(({ verb, tokens }) => isResizing(verb) && tokens.some(isBetween))
  if (between) return [between] // "too big, something in between"
  return changes.length > 0 && changes.every(({ verb }) => verb !== null) ? changes : null
}

/** "It's a bit tight, make it 7 by 5", whatever the reason. */
const isItsSize = ({ noun, verb, tokens }: Wish) =>
  noun === null &&
  (verb === null || isResizing(verb)) &&
  tokens.some(({ by }, i) => by !== undefined && PRONOUNS.has(tokens[i - 1]?.text ?? ''))

/** "Plant something by the shed", "pose des dalles entre…": not to be understood is no reason to move what is selected. */
const asksForOther = ({ verb, article, tokens, place }: Wish) =>
  verb === 'make' &&
  isPlaced(place) &&
  !tokens.some(({ text }) => PRONOUNS.has(text)) &&
  (article === 'indefinite' || tokens.some(({ text }) => /^(?:something|chose|truc)$/.test(text)))

/** "Too big, go for 10", "plutôt 8": a mere number is a length then. */
function sayLength({ verb, tokens }: Wish, { noun }: SceneObject): boolean {
  const [number, ...others] = tokens.filter(isPlainNumber)
  const isBare = verb === null && !tokens.some((_, i) => countsPeople(tokens, i))
  const isRethought = isBare || isResizing(verb) || tokens.some(isInstead)
  const isFactor = tokens.some(({ text }) => /^(?:fois|times|%)$/.test(text))
  const isOne = /^(?:one|une?)$/i.test(number ? written([number]) : '') // "a smaller one"
  if (!number || isOne || others.length > 0 || !MEASURED.has(noun) || !isRethought || isFactor) return false
  number.unit = (noun === 'terrace' || noun === 'pool') && number.value! > LONGEST ? 'm2' : 'm'
  return true
}

const LONGEST = 15 // metres; "25 would be better" is an area

const OTHER_WAY = /\b(?:other way|autre sens|sens inverse)\b/

function verbFor(wish: Wish, thing: SceneObject, site: Site): Wish['verb'] {
  const { verb, place, tokens } = wish
  if (sayLength(wish, thing)) return 'change'
  const isTurned = OTHER_WAY.test(textOf(wish)) || tokens.some(({ unit }) => unit === '°')
  if ((verb === null || verb === 'make') && isTurned) return 'turn' // "facing the other way"
  if (verb !== null && verb !== 'make') return verb
  const isLine = thing.noun === 'hedge' || thing.noun === 'fence'
  const isBuiltAnew =
    thing.noun === 'terrace' || thing.noun === 'path' || (isLine && !isRoundHouse(thing, site))
  if (isPlaced(place) && isBuiltAnew) return null
  if (isPlaced(place) || isStep(wish)) return 'move'
  if (isIn(PLANTS, thing.noun) && saidLengthIn(wish, 'spacing')) return null // "2 m apart" makes none of them larger
  if (tokens.some(({ unit }) => unit === 'm' || unit === 'm2')) return 'change'
  const isPaved = thing.noun === 'path' || thing.noun === 'parking'
  if (isPaved && KINDS.path!.find(tokens)) return 'change' // it keeps its width
  if (thing.noun === 'terrace' && KINDS.terrace!.find(tokens)) return 'paint' // "wood, not tiles"
  if (saysShade(wish)) return 'paint'
  const isOtherKind = thing.noun !== null && KINDS[thing.noun]?.find(tokens)
  return THING_LOOKS.find(tokens) && !isOtherKind ? 'paint' : null
}
