/** "Paint the shed green, and the bench too", "… Same for the fence": the second thing is read beside the first. */
import { mark } from '../../language/details'
import { articleBefore, findNouns } from '../../language/nouns'
import { isMark } from '../../language/segments/joints'
import { inserted, type Token } from '../../language/tokens'
import type { Scene } from '../../scene/scene'
import { standsOutside } from '../find'
import { clauseBefore } from './replacedBy'

const ALSO = /^(?:too|also|well|likewise|same|aussi|egalement|idem|pareil\w*|meme)$/
const BESIDE_IT =
  /^(?:as|for|with|thing|goes|do|and|et|pour|avec|de|chose|fai[st]|faites|l[ae]s?|l|the|my|our|m[ao]n|mes|notre|nos|please)$/
const REASON = /^(?:so|because|since|car|comme|pour)$/

/**
 * "Paint the shed green, and the bench too" becomes "paint the shed and the bench green". Without
 * such a second thing the tokens come back as they were.
 */
export function withOnesToo(tokens: readonly Token[], scene: Scene): readonly Token[] {
  if (scene.target) return tokens
  const there = findNouns(tokens).filter(
    ({ id, from }) => standsOutside(id, scene.objects) && articleBefore(tokens, from) !== 'indefinite',
  )
  for (const noun of there) {
    const start = clauseBefore(tokens, noun.from, 0) - 1
    // "Pour" is in both lists: before the noun it is filler, after it the clause ends there and
    // the reason is kept.
    const next = tokens.findIndex((token, i) => i >= noun.to && (isMark(token) || REASON.test(token.text)))
    const end = next < 0 ? tokens.length : next
    const words = [...tokens.slice(start + 1, noun.from), ...tokens.slice(noun.to, end)]
    // One word outside both lists is enough to refuse: "and move the bench too" has a verb of its
    // own.
    const isToo =
      words.some(({ text }) => ALSO.test(text)) &&
      words.every(({ text }) => ALSO.test(text) || BESIDE_IT.test(text))
    // A mark right before `start` is passed over, so two in a row still lead back to the earlier
    // clause; -1 searches from the beginning.
    const clause = tokens
      .slice(0, Math.max(start, 0))
      .findLastIndex((token, i) => isMark(token) && i < start - 1)
    const first = isToo && there.find(({ from, to }) => from > clause && to <= start)
    if (!first) continue
    mark(words)
    const word = tokens.slice(noun.from, noun.to)
    // The second noun goes right behind the first, so what followed the first now holds for both.
    return [
      ...tokens.slice(0, first.to),
      ...['and', 'the'].map((text) => inserted(text, word[0]!)),
      ...word,
      ...tokens.slice(first.to, start),
      ...tokens.slice(end),
    ]
  }
  return tokens
}
