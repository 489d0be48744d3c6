/**
 * "Other side please", "1.5 m high", "et peins-le en vert": without a thing of its own, a request changes what the
 * last answer made or changed. The application keeps that selected.
 */

import { Lexicon } from '../language/lexicon'
import { isPlaced } from '../language/places'
import type { Wish } from '../language/wishes'
import type { Scene, SceneObject } from '../scene/scene'
import type { Site } from '../scene/site'
import { FENCE_STYLES, HEDGE_SPECIES } from '../words/garden'
import { PAINTS, PATH_MATERIALS, TERRACE_MATERIALS } from '../words/materials'
import type { Noun } from '../words/nouns'
import { isResizing } from '../words/verbs'
import { isRoundHouse } from './edits'
import { namesNothing } from './find'
import { isBetween } from './resize'
import { isStep } from './steps'

const PAINT_WORDS = new Lexicon(PAINTS)
const KINDS: { readonly [N in Noun]?: Lexicon<string> } = {
  fence: new Lexicon<string>(FENCE_STYLES),
  hedge: new Lexicon<string>(HEDGE_SPECIES),
  path: new Lexicon<string>(PATH_MATERIALS),
  terrace: new Lexicon<string>(TERRACE_MATERIALS),
}

/** Null where something is named, or what is said has to be made anew: another kind, another number. */
export function changesToIt(wishes: readonly Wish[], { selection, target, site }: Scene): Wish[] | null {
  const isThing =
    selection.length > 0 && selection.every(({ isHouse, noun }) => !isHouse || noun === 'garage')
  if (target || !isThing || !wishes.every(namesNothing)) return null
  const changes = wishes
    .filter(({ refused }) => !refused)
    .map((wish) => ({ ...wish, verb: verbFor(wish, selection[0]!, site) }))
  const between = changes.find(({ verb, tokens }) => isResizing(verb) && tokens.some(isBetween))
  if (between) return [between] // "too big, something in between"
  return changes.length > 0 && changes.every(({ verb }) => verb !== null) ? changes : null
}

function verbFor(wish: Wish, thing: SceneObject, site: Site): Wish['verb'] {
  const { verb, place, tokens } = wish
  if (verb !== null && verb !== 'make') return verb
  const isLine = thing.noun === 'hedge' || thing.noun === 'fence'
  const isBuiltAnew =
    thing.noun === 'terrace' || thing.noun === 'path' || (isLine && !isRoundHouse(thing, site))
  if (isPlaced(place) && isBuiltAnew) return null
  if (isPlaced(place) || isStep(wish)) return 'move'
  if (tokens.some(({ unit }) => unit === 'm' || unit === 'm2')) return 'change'
  if (thing.noun === 'path' && KINDS.path!.find(tokens)) return 'change' // it keeps its width
  const isOtherKind = thing.noun !== null && KINDS[thing.noun]?.find(tokens)
  return PAINT_WORDS.find(tokens) && !isOtherKind ? 'paint' : null
}
