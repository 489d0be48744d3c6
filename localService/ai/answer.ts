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

const THANKS = new Set(
  'merci beaucoup bien super parfait genial bravo thanks thank you great perfect'.split(' '),
)

export function answer(request: AiRequest, language: Language): Reply {
  const scene = readScene(request.context)
  const tokens = readRequest(request.prompt, language)
  if (request.mode === 'ask' || isQuestion(tokens)) {
    return { actions: [], message: advise(tokens, scene, language), model: MODEL }
  }
  const said = tokens.filter(({ text }) => /\w/.test(text))
  if (said.length > 0 && said.every(({ text }) => THANKS.has(text))) {
    return { actions: [], message: say('thanks', language), model: MODEL }
  }
  const name = findChosenName(request.prompt, request.lastAnswer ?? '')
  if (name) return { actions: [], message: say('wholeRequest', language, { name }), model: MODEL }
  return answerRequest(request, scene, language)
}
