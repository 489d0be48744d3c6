/** A wish about what stands there, where it is clear what is meant. */
import { markAll } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import type { Draft } from '../draft'
import { takesOff } from '../find'
import { changeExisting } from './existing'
import { isOfUnknown } from './takenAway'

/** False where what is to be replaced is not known: nothing may come in its place. */
export function changeStanding(draft: Draft, scene: Scene, wish: Wish, all: readonly Wish[]): boolean {
  if (draft.spokenOf === null && isOfUnknown(wish, all, scene)) draft.note('nothingNamed')
  else if (draft.spared === null && takesOff(wish)) draft.note('whichToKeep')
  else if (!changeExisting(draft, scene, wish, draft.spared ?? [])) {
    markAll(wish)
    if (wish.verb !== 'replace') return true
    if (!isIn(HOUSES, wish.noun) || hasHouse(scene)) return false
    draft.forgetNotes() // there is no house to replace: the new one is simply built
  }
  return true
}
