/** One request of a conversation on its way to an answer. */
import type { Parted } from '../../shared/isQuestion'
import type { Language } from '../../shared/language'
import type { Reply } from './build/draft'
import type { Token } from './language/tokens'
import type { AiRequest } from './request'
import type { Scene } from './scene/scene'

export interface Turn {
  request: AiRequest
  typed: string // written out, in the user's own words
  scene: Scene
  language: Language
  answer: (request: AiRequest, language: Language) => Reply // for a part of it
}

/** Its request is in plain words. */
export interface PlainTurn extends Turn {
  tokens: readonly Token[]
  parted: Parted | null // where it both asks and wishes
}
