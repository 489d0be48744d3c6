/** The local architect: reads a request by rules and answers it, without a language model or a network. */
import type { Language } from '../../shared/language'
import { answerRequest } from './build/answerRequest'
import type { Reply } from './build/draft'
import { readRequest } from './language/wishes'
import type { AiRequest } from './request'
import { readScene } from './scene'

export function answer({ prompt, context }: AiRequest, language: Language): Reply {
  const tokens = readRequest(prompt)
  return answerRequest(tokens, prompt, readScene(context), language)
}
