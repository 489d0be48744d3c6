/** "Keep the oak", "everything except the house", "no olive trees": what stands there and stays as it is. */
import { mark, markAll } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { isPlainNumber } from '../../language/nouns'
import type { Token } from '../../language/tokens'
import { unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { capitalized } from '../../names'
import type { Scene, SceneObject } from '../../scene/scene'
import { SIZES } from '../../words/verbs'
import { wordsOf } from '../changes/steps'
import type { Draft } from '../draft'
import {
  EVERYTHING,
  extremeOf,
  findObjects,
  OTHERS,
  objectsCalled,
  onThatSide,
  takesOff,
  whatIsMeant,
} from '../find'
import { leavePlace } from '../outside/settlePlace'

/** "Remove the pool and the hedge, except the hedge". */
export function spareAfterAll(draft: Draft, scene: Scene, wish: Wish, all: readonly Wish[]): boolean {
  const isSpared =
    takesOff(wish) &&
    all
      .slice(all.findIndex(({ verb, refused }) => verb === wish.verb && !refused))
      .some(({ refused, noun }) => refused && noun !== null && noun === wish.noun) &&
    objectsCalled(wish, scene).every(({ ref }) => draft.spared?.includes(ref))
  if (isSpared) markAll(wish)
  return isSpared
}

export function leaveAlone(draft: Draft, scene: Scene, wish: Wish): boolean {
  if (!wish.refused && wish.verb !== 'keep') return false
  rememberSpokenOf(draft, scene, wish)
  if (wish.noun === 'gate')
    for (const token of wish.word) token.isLeft = true // one with its fence
  else if (wish.noun !== null) markAll(wish)
  else leavePlace(wish)
  if (isBareRefusal(wish) && objectsCalled(wish, scene).length > 0)
    draft.note('stillThere', { what: capitalized(whatIsMeant(wish, draft.language)) })
  return true
}

/** "I don't like the hedge, remove it". */
function rememberSpokenOf(draft: Draft, scene: Scene, wish: Wish) {
  if (wish.article !== 'definite') return
  const found = findObjects(wish, { scene, language: draft.language })
  if ('refs' in found) draft.spokenOf = found
  if (wish.noun) draft.partSpokenOf = wish.noun
}

/** "…, no olive trees": those that stand stay, and the answer says so. */
const isBareRefusal = ({ refused, doing, verb, tokens, word }: Wish) =>
  refused && verb === null && doing.length === 0 && tokens.length === word.length

/** What the request says to leave alone; null when that is not clear: "sauf celui du fond". */
export function sparedObjects(wishes: readonly Wish[], scene: Scene): string[] | null {
  const spared: string[] = []
  for (const [i, wish] of wishes.entries()) {
    if (!wish.refused && wish.verb !== 'keep') continue
    const [first] = wish.word
    if (first && wish.refused && HATING.test(first.source.slice(0, first.start))) continue
    if (wish.tokens.every(({ text }) => /^touch/.test(text))) continue // "ne touche pas | aux oliviers"
    const before = wishes.slice(0, i).findLast(({ joint }) => joint !== 'by') // "replace the olives with birches except …"
    const isTaken = before && (takesOff(before) || wishes.slice(i).some(takesThem)) // "all but one, remove them"
    const removed = isTaken && !before.refused ? before : null
    const others = removed ? objectsCalled(removed, scene) : []
    const extreme =
      extremeOf(wish.noun === null ? others : objectsCalled(wish, scene), wordsOf(wish), scene) ??
      largeOrSmall(wish.noun === null ? others : objectsCalled(wish, scene), wish.tokens) ??
      (wish.noun === null ? onThatSide(others, wish, scene) : null)
    const number = wish.noun === null && !extreme ? wish.tokens.find(isPlainNumber) : undefined
    const isCounted = number !== undefined && unknownWords(wish.tokens).length === 0
    if (isCounted) mark([number])
    const called = extreme
      ? [extreme]
      : isCounted
        ? others.slice(0, number.value) // whoever says how many leaves it to us which
        : objectsCalled(wish, scene)
    if (wish.noun === null && !extreme && tellsWhy(wish)) continue
    const isRest = wish.noun === null && wish.tokens.some(({ text }) => OTHERS.test(text)) // "leave the rest"
    if (isRest) mark(wish.tokens)
    else if (called.length === 0 && removed && (wish.noun === null || removed.tokens.some(isAll))) return null
    spared.push(...called.map(({ ref }) => ref))
  }
  return spared
}

/** "My wife hates olives" is no reason to keep them. */
const HATING =
  /\b(?:hates?|dislikes?|d[ée]teste\p{L}*|horreur)(?: (?:the|d|des?|les?|la|these|those|ces))?[ ’']*$/iu

const sizeWords = new Lexicon(SIZES)

/** "Not the big one", "pas le petit". */
export function largeOrSmall(
  objects: readonly SceneObject[],
  tokens: readonly Token[],
): SceneObject | undefined {
  const size = sizeWords.find(tokens)
  if (!size || objects.length < 2) return undefined
  mark(tokens)
  const bySize = objects.toSorted((a, b) => (b.size?.[2] ?? 0) - (a.size?.[2] ?? 0))
  return bySize.at(size.id === 'large' ? 0 : -1)
}

const isAll = ({ text }: Token) => EVERYTHING.has(text)

/** "Remove the bench, nobody sits on it": spares nothing. */
const tellsWhy = (wish: Wish) => {
  const [first] = wordsOf(wish)
  const before = first && wish.refused ? first.source.slice(0, first.start) : ''
  return /\b(?:ne|n['’]|not|n['’]t|never|jamais|(?:ai|as?|ont|est|sont) (?:pas|plus))\s*$/i.test(before)
}

const takesThem = (wish: Wish) => takesOff(wish) && !wish.refused && wish.noun === null
