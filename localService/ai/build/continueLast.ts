/** Requests that go on from the one before: "encore 2", "non, plutôt un olivier", "en pierre plutôt". */
import type { Language } from '../../../shared/language'
import { mark } from '../language/details'
import { Lexicon } from '../language/lexicon'
import { isPlainNumber } from '../language/nouns'
import { isPlaced } from '../language/places'
import { isComplaint, isSmallTalk } from '../language/takeVerb'
import type { Token } from '../language/tokens'
import { hasDetail, readRequest } from '../language/vocabulary'
import { readWishes, type Wish } from '../language/wishes'
import type { Scene, SceneObject } from '../scene/scene'
import { PLANTS } from '../words/garden'
import { isIn } from '../words/nouns'
import { OBJECTS } from '../words/objects'
import { SECOND_THOUGHTS } from '../words/verbs'
import { isCalled } from './find'
import { isOutdoors } from './outdoors'
import { SIZE_WORDS } from './sizeWords'

const SECOND_THOUGHT_WORDS = new Lexicon(SECOND_THOUGHTS)
const MORE = new Set(['encore', 'more', 'another', 'autre', 'plus', 'meme', 'same'])
const NOTHING = new Set(['rien', 'nothing'])
const SAME = new Set(['meme', 'same'])
const saysCars = (tokens: readonly Token[]) =>
  tokens.some(({ text }) => /^(?:double|simple|single)$/.test(text))
const ALSO = new Set(['aussi', 'also', 'too', 'well', 'encore', 'more', 'another'])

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
  const last = lastSaid(history, language)
  const isAlso = tokens.some(({ text }) => ALSO.has(text))
  if (isAlso && last.some(({ verb }) => verb === 'remove') && wishes.every(({ verb }) => verb === null))
    return { wishes: wishes.map((wish) => ({ ...wish, verb: 'remove' })), replaced: [] } // "and the fence too"
  const thought = secondThoughtIn(tokens)
  const painted = last.at(-1)
  if (thought && painted?.verb === 'paint' && wishes.every(({ noun }) => noun === null) && hasDetail(tokens))
    return { wishes: [{ ...painted, tokens: [...tokens, ...painted.word] }], replaced: [] } // "non, en rouge"
  const before = last.filter(isMade)
  const named = wishes.filter(({ noun, refused }) => noun !== null && !refused)
  const [wish] = named.length > 0 ? named : wishes
  const isNew = wishes.every(({ verb, refused }) => refused || verb === null || verb === 'make')
  if (before.length === 0 || !isNew || named.length > 1) return null

  const counted = tokens.find(isPlainNumber) ?? null
  const elsewhere = wishes.find(({ refused, place }) => !refused && isPlaced(place))
  const isMoved = named.length === 0 && wishes[0]?.refused && elsewhere !== undefined // "not there, under the oak"
  if (thought || isMoved) {
    const isNamed = wish?.noun != null
    if (isNamed && thought?.id === 'after' && wish.verb === 'make') return null // "finalement, ajoute un banc"
    if (
      !isNamed &&
      !elsewhere &&
      (!(hasDetail(tokens) || saysCars(tokens) || SIZE_WORDS.find(tokens)) || isComplaint(tokens))
    )
      return null // "l’autre forme plutôt"
    const [old, next] = isNamed
      ? thoughtAgain(before, wish)
      : [before.at(-1)!, changed(before.at(-1)!, tokens, elsewhere)]
    const made = old ? madeBy(old, scene) : []
    if (!next || made.length === 0) return null
    if (thought) mark(tokens.slice(thought.from, thought.to))
    return { wishes: [next], replaced: made }
  }
  const isMore =
    wish?.noun == null &&
    tokens.some(({ text }) => MORE.has(text)) &&
    !tokens.some(({ text }) => NOTHING.has(text))
  if (!isMore) return null
  const made = before.at(-1)!
  const isSame = tokens.some(({ text }) => SAME.has(text))
  return {
    wishes: [
      {
        ...made,
        ...(!isSame && { counted, count: counted?.value ?? null }),
        article: 'indefinite',
        place: wish?.place ?? {},
        where: wish?.where ?? [],
      },
    ],
    replaced: [],
  }
}

/** Thanks in between change nothing. */
function lastSaid(history: readonly string[], language: Language): Wish[] {
  for (const request of history.toReversed()) {
    const tokens = readRequest(request, language)
    if (!isSmallTalk(tokens)) return readWishes(tokens)
  }
  return []
}

const isMade = ({ noun, refused, verb }: Wish) =>
  (isOutdoors(noun) || noun === 'garage') && !refused && (verb === null || verb === 'make')

export function secondThoughtIn(tokens: readonly Token[]) {
  if (tokens.some(({ text }) => ALSO.has(text))) return null
  const thoughts = SECOND_THOUGHT_WORDS.findAll(tokens).filter(({ id, from }) => id !== 'no' || from === 0)
  return thoughts.find(({ id }) => id !== 'after') ?? thoughts[0] ?? null
}

/** What is taken back, and what comes instead: something alike, or anything when only one thing was made. */
function thoughtAgain(before: readonly Wish[], wish: Wish): [Wish, Wish] | [] {
  const owner = before.findLast(
    ({ noun, parts }) =>
      parts.some((part) => part.noun === wish.noun) || (noun === 'table' && wish.noun === 'chair'),
  )
  if (owner) return [owner, { ...owner, parts: [wish] }] // "make it four chairs"
  const alike = before.findLast((last) => last.noun === wish.noun || kindOf(last) === kindOf(wish))
  const last = alike ?? (before.length === 1 ? before[0] : undefined)
  return last ? [last, wish] : []
}

const kindOf = ({ noun }: Wish) => (isIn(PLANTS, noun) ? 'plant' : isIn(OBJECTS, noun) ? 'object' : noun)

/** The new details come first, so that they count. */
function changed(last: Wish, tokens: readonly Token[], elsewhere: Wish | undefined): Wish {
  const number = tokens.find(isPlainNumber)
  const unit = (last.count ?? 1) > 1 ? undefined : last.tokens.find((token) => token.unit)?.unit
  const counted = unit ? undefined : number
  if (number && unit) Object.assign(number, { unit }) // "30 plutôt" after a terrace of 20 m²
  return {
    ...last,
    tokens: [...(elsewhere?.tokens ?? tokens), ...last.tokens],
    ...(counted && { counted, count: counted.value! }),
    ...(elsewhere && { place: elsewhere.place, where: elsewhere.where }),
  }
}

/** The application selects what it has just made. */
function madeBy({ noun, count }: Wish, { selection, objects }: Scene): SceneObject[] {
  const alike = (object: SceneObject) => noun !== null && isCalled(object, noun)
  const selected = selection.filter(alike)
  return selected.length > 0 ? selected : objects.filter(alike).slice(-(count ?? 1))
}
