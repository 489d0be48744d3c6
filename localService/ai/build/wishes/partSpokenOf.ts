/** "I hate this roof. Make it flat", "this façade is ugly, change it": a part of the house, named just before. */
import { markAll } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isReshaping, isSurface, whyNotPart } from '../changes/existing'
import type { Draft } from '../draft'
import { wishAsSaid } from '../find'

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
