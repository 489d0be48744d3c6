/** "I hate this roof. Make it flat", "this façade is ugly, change it": a part of the house, named just before. */
import { markAll } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'
import { isReshaping, isSurface, SURFACE_WORDS, whyNotPart } from '../changes/existing'
import type { Draft } from '../draft'
import { wishAsSaid } from '../find'
import { isOfSlope, reshapeRoof } from '../house/roofShape'

/** False where a colour or a covering is left to be seen to. */
export function reshapeRoofMeant(draft: Draft, home: SceneObject, wish: Wish, all: readonly Wish[]): boolean {
  const isRoof =
    wish.noun === 'roof' || (wish.noun === null && (draft.partSpokenOf === 'roof' || isOfSlope(wish)))
  if (!isRoof || !reshapeRoof(draft, home, wish, all)) return false
  return !SURFACE_WORDS.find(wish.tokens.filter(({ isUsed }) => !isUsed))
}

/** Where it is not clear which house it is, or none stands there. */
export function refuseRoofShape(draft: Draft, scene: Scene, wish: Wish): boolean {
  if (wish.noun !== null || draft.partSpokenOf !== 'roof' || !isReshaping(wish)) return false
  draft.note(whyNotPart({ ...wish, noun: 'roof' }, scene), { what: wishAsSaid(wish, draft.language) })
  markAll(wish)
  return true
}

export function askWhichPaint(draft: Draft, _scene: Scene, wish: Wish): boolean {
  const isOfSurface = draft.spokenOf === null && isSurface(draft.partSpokenOf)
  if (wish.noun !== null || wish.verb !== 'change' || !isOfSurface) return false
  draft.note('whichPaint')
  markAll(wish)
  return true
}
