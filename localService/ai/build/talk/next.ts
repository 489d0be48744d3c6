/** A request that may go on from the one before, and what comes of it. */
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene, SceneObject } from '../../scene/scene'

export interface Next {
  tokens: readonly Token[]
  wishes: readonly Wish[]
  last: readonly Wish[] // those of the request before, with what was said of them since
  before: readonly Wish[] // those of the request before alone
  scene: Scene
  isChosen: boolean // "the left one": the things that are selected
}

export interface Continued {
  wishes: Wish[]
  replaced: SceneObject[] // what the last request made, and this one takes back
}

export const only = (wish: Wish | null): Continued | null => wish && { wishes: [wish], replaced: [] }
