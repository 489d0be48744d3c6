/** Requests that go on from the one before: "encore 2", "non, plutôt un olivier", "en pierre plutôt". */
import type { Language } from '../../../shared/language'
import { mark } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { isPlainNumber } from '../language/nouns'
import type { Token } from '../language/tokens'
import { readRequest } from '../language/vocabulary'
import { readWishes, type Wish } from '../language/wishes'
import type { Scene, SceneObject } from '../scene/scene'
import { PLANTS } from '../words/garden'
import { isIn } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { SECOND_THOUGHTS } from '../words/verbs'
import { isCalled } from './find'
import { isOutdoors } from './outdoors'

const SECOND_THOUGHT_WORDS = new Lexicon(SECOND_THOUGHTS)
const MORE = new Set(['encore', 'more', 'another', 'autre', 'plus', 'again'])

export interface Continued {
  wishes: Wish[]
  replaced: SceneObject[] // what the last request made, and this one takes back
}

/** Null for a request that stands on its own. */
export function continueLast(
  tokens: readonly Token[],
  wishes: readonly Wish[],
  { history, scene, language }: { history: readonly string[]; scene: Scene; language: Language },
): Continued | null {
  const last = readWishes(readRequest(history.at(-1) ?? '', language)).findLast(
    ({ noun, refused, verb }) => isOutdoors(noun) && !refused && (verb === null || verb === 'make'),
  )
  const named = wishes.filter(({ noun, refused }) => noun !== null && !refused)
  const [wish] = named.length > 0 ? named : wishes
  const isNew = wish === undefined || wish.verb === null || wish.verb === 'make'
  if (!last || !isNew || named.length > 1) return null

  const thought = SECOND_THOUGHT_WORDS.find(tokens)
  if (thought) {
    const made = madeBy(last, scene)
    const isAlike = wish?.noun != null && (wish.noun === last.noun || kindOf(wish) === kindOf(last))
    if (made.length === 0 || (wish?.noun != null && !isAlike)) return null
    mark(tokens.slice(thought.from, thought.to))
    return { wishes: [wish?.noun != null ? wish : changed(last, tokens)], replaced: made }
  }
  const counted = tokens.find(isPlainNumber) ?? null
  const isMore = wish?.noun == null && tokens.some(({ text }) => MORE.has(text))
  if (!isMore) return null
  return {
    wishes: [
      {
        ...last,
        counted,
        count: counted?.value ?? null,
        article: 'indefinite',
        place: wish?.place ?? {},
        where: wish?.where ?? [],
      },
    ],
    replaced: [],
  }
}

const kindOf = ({ noun }: Wish) => (isIn(PLANTS, noun) ? 'plant' : isIn(OBJECTS, noun) ? 'object' : noun)

/** The new details come first, so that they count. */
const changed = (last: Wish, tokens: readonly Token[]): Wish => ({
  ...last,
  tokens: [...tokens, ...last.tokens],
})

/** The application selects what it has just made. */
function madeBy({ noun, count }: Wish, { selection, objects }: Scene): SceneObject[] {
  const alike = (object: SceneObject) => noun !== null && isCalled(object, noun)
  const selected = selection.filter(alike)
  return selected.length > 0 ? selected : objects.filter(alike).slice(-(count ?? 1))
}
