/** "What is that next to the shed?", "which tree is nearest the house?" */
import type { Language } from '../../../shared/language'
import { GROUNDS, isCalled, titleOf } from '../build/find'
import { findNouns } from '../language/nouns'
import { type Token, textOf } from '../language/tokens'
import { metres } from '../names'
import { distance } from '../scene/plan'
import type { Scene } from '../scene/scene'
import { standing } from '../scene/standing'
import { fillIn } from '../texts'
import { isIn } from '../words/nouns'
import { coreOf } from './outside'
import { ADVICE } from './texts'

/**
 * Tells what stands beside a named thing, or which one is nearest to it. The last of at most two
 * nouns is the anchor; `coreOf` gives the rectangles between which gaps are measured, for the
 * anchor and the others alike. The gaps are sorted, cut down to those asked for and told with
 * their lengths.
 */
const ASKS_WHAT =
  /\b(?:what|whats|which|quoi|(?:quel|lequel|laquel)(?:le)?s?|qu est ce|comment s appellent?)\b/
const NEAREST = /\b(?:nearest|closest|plus (?:pres|proche))\b/
const BESIDE = /\b(?:next to|beside|right by|near|a cote|pres)\b/
const NEAR = 4 // metres

/** Null where no one thing is named by which others stand. */
export function sayNearest(tokens: readonly Token[], scene: Scene, language: Language): string | null {
  const text = textOf(tokens)
  const nouns = findNouns(tokens).filter(({ id }) => id !== 'garden')
  // In "which tree is nearest the house" the first noun is the kind sought and the second the
  // anchor. A single noun is the anchor, with anything beside it meant.
  const [kind, named] = nouns.length === 2 ? [nouns[0]!.id, nouns[1]] : [null, nouns[0]]
  const anchor = named && nouns.length < 3 ? standing(named.id, scene) : undefined
  const from = anchor && coreOf(anchor, scene.site)
  const isNearest = NEAREST.test(text)
  if (!from || !ASKS_WHAT.test(text) || !(isNearest || BESIDE.test(text))) return null
  const others = scene.objects.flatMap((object) => {
    const isOther = object.ref !== anchor.ref && !object.isHouse && object.noun !== 'land'
    // Without a kind, grounds are left out, as they would be beside almost anything.
    const isMeant = kind ? isCalled(object, kind) : !isIn(GROUNDS, object.noun)
    const core = isOther && isMeant ? coreOf(object, scene.site) : null
    // An object without a plan has no core and drops out.
    return core ? [{ object, gap: distance(core, from) }] : []
  })
  const sorted = others.toSorted((a, b) => a.gap - b.gap)
  // The nearest is told however far it is, while "beside" takes all below the limit: of gaps of
  // 1.5, 3.9 and 4 m the first two.
  const near = isNearest ? sorted.slice(0, 1) : sorted.filter(({ gap }) => gap < NEAR)
  const told = near.map(({ object, gap }) =>
    fillIn(ADVICE.distance, language, {
      one: titleOf(object, language),
      other: titleOf(anchor, language),
      length: metres(gap, language),
    }),
  )
  return told.join(' ') || fillIn(ADVICE.beside, language, { rooms: ADVICE.none[language] })
}
