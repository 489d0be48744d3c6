/** The local architect: reads a request by rules and answers it, without a language model or a network. */
import type { Language } from '../../shared/language'
import { advise, isQuestion } from './advice/advise'
import { answerRequest } from './build/answerRequest'
import { findChosenName } from './build/chosenName'
import { MODEL, type Reply } from './build/draft'
import { readRequest } from './language/vocabulary'
import type { AiRequest } from './request'
import { readScene } from './scene/scene'
import { say } from './texts'

export function answer(request: AiRequest, language: Language): Reply {
  const scene = readScene(request.context)
  const tokens = readRequest(request.prompt)
  if (request.mode === 'ask' || isQuestion(tokens)) {
    return { actions: [], message: advise(tokens, scene, language), model: MODEL }
  }
  const name = findChosenName(request.prompt, request.lastAnswer ?? '')
  if (name) return { actions: [], message: say('wholeRequest', language, { name }), model: MODEL }
  return answerRequest(request, scene, language)
}
