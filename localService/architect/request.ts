/** Checks what the application sends to be answered. */
import { type Fields, isRecord } from '../../shared/isRecord'
import type { ActionResult, AiAction, AiRequest as SentRequest } from '../../shared/tavelin-api'
import { Failure } from '../failures'
import { records } from './scene/readScene'

/** `context` is checked field by field when it is read. */
export type AiRequest = Omit<SentRequest, 'schemaVersion' | 'requestId'>

const LONGEST_TEXT = 4000
const SCHEMA_VERSION = 2
const MOST_MESSAGES = 8
const MODES = ['build', 'ask'] as const

export function readAiRequest(sent: Fields): AiRequest {
  const prompt = typeof sent.prompt === 'string' ? sent.prompt.trim() : ''
  if (prompt.length === 0 || prompt.length > LONGEST_TEXT) {
    throw new Failure('VALIDATION', {
      fr: `Demande : de 1 à ${LONGEST_TEXT} caractères.`,
      en: `Request: 1 to ${LONGEST_TEXT} characters.`,
    })
  }
  const mode = MODES.find((one) => one === sent.mode)
  if (!mode) throw new Failure('VALIDATION')
  if (sent.schemaVersion !== SCHEMA_VERSION) {
    throw new Failure('VALIDATION', {
      fr: 'Cette version de l’application parle une autre version du service : mettez-la à jour.',
      en: 'This version of the application speaks another version of the service: please update it.',
    })
  }
  return { prompt, mode, context: sent.context, history: readHistory(sent.history), ...readFirstRound(sent) }
}

const readHistory = (history: unknown): AiRequest['history'] =>
  records(history).filter(isMessage).slice(-MOST_MESSAGES)

function readFirstRound({ answered, results }: Fields): Pick<AiRequest, 'answered' | 'results'> {
  if (answered === undefined) return {}
  if (!isRecord(answered) || typeof answered.message !== 'string') throw new Failure('VALIDATION')
  const actions = records(answered.actions).filter(isAction)
  return { answered: { actions, message: answered.message }, results: records(results).filter(isResult) }
}

const isMessage = (entry: Fields): entry is Fields & AiRequest['history'][number] =>
  (entry.role === 'user' || entry.role === 'assistant') && typeof entry.content === 'string'

const isAction = (entry: Fields): entry is AiAction => typeof entry.type === 'string'

const isResult = (entry: Fields): entry is Fields & ActionResult =>
  typeof entry.action === 'string' && typeof entry.done === 'boolean' && typeof entry.note === 'string'

export function readRequestId({ requestId }: Fields): string {
  if (typeof requestId !== 'string' || !/^[\w-]{8,64}$/.test(requestId)) throw new Failure('VALIDATION')
  return requestId
}
