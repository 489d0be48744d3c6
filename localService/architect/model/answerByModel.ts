/** A request as the language model gets it, and its answer as the application does. */
import { isRecord } from '../../../shared/isRecord'
import type { Language } from '../../../shared/language'
import type { AiReply } from '../../../shared/tavelin-api'
import type { AiRequest } from '../request'
import { ModelFault } from './faults'
import { instructionsFor } from './instructions'
import type { LanguageModel } from './languageModel'
import { readReply } from './readReply'
import { REPLY_SCHEMA } from './schema'

const LIMIT_MS = 110_000 // the application waits for 120 s, and the plain reader may have to answer yet

const WITHOUT_MESSAGE = { fr: 'Voici.', en: 'Here it is.' }

export async function answerByModel(
  model: LanguageModel,
  { prompt, mode, history, context, answered, results }: AiRequest,
  language: Language,
  signal: AbortSignal,
): Promise<AiReply> {
  const asked = { history, model: describe(context), request: prompt, ...(answered && { answered, results }) }
  const said = await model.ask({
    messages: [
      { role: 'system', content: instructionsFor(mode) },
      { role: 'user', content: JSON.stringify(asked) },
    ],
    schema: REPLY_SCHEMA,
    limitMs: LIMIT_MS,
    signal,
  })
  const answer =
    readReply(said) ?? (mode === 'ask' && !said.includes('{') ? { actions: [], message: said } : null)
  if (!answer) throw new ModelFault('unreadable')
  return { ...answer, message: answer.message || WITHOUT_MESSAGE[language], model: model.name }
}

/** Without the plot's address, which stands in its name and description. */
function describe(context: unknown): unknown {
  if (!isRecord(context)) return {}
  const withoutAddress = (objects: unknown) =>
    (Array.isArray(objects) ? objects : []).map((object) =>
      `${object?.description}`.startsWith('Terrain réel')
        ? { ...object, name: 'Terrain', description: '' }
        : object,
    )
  return {
    ...context,
    objects: withoutAddress(context.objects),
    selection: withoutAddress(context.selection),
  }
}
