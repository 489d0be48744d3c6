/** Checks what the application sends to be answered. */
import { type Fields, isRecord } from '../../shared/isRecord'
import { Failure } from '../failures'

export interface AiRequest {
  prompt: string
  mode: 'build' | 'ask'
  context: unknown // checked field by field when it is read
  history: string[] // what the user asked before, oldest first
  /**
   * readAiRequest puts an empty string here when no answer is remembered.
   */
  lastAnswer?: string
}

const LONGEST_PROMPT = 4000
const SCHEMA_VERSION = 2
const MOST_REMEMBERED = 4

/**
 * Length counts after trimming, so a prompt of blanks fails like one that is no string. A
 * malformed history is thinned out rather than refused.
 */
export function readAiRequest({ prompt, mode, schemaVersion, context, history }: Fields): AiRequest {
  const asked = typeof prompt === 'string' ? prompt.trim() : ''
  if (asked.length === 0 || asked.length > LONGEST_PROMPT) {
    throw new Failure('VALIDATION', {
      fr: `Demande : de 1 à ${LONGEST_PROMPT} caractères.`,
      en: `Request: 1 to ${LONGEST_PROMPT} characters.`,
    })
  }
  if (mode !== 'build' && mode !== 'ask') throw new Failure('VALIDATION')
  if (schemaVersion !== SCHEMA_VERSION) {
    throw new Failure('VALIDATION', {
      fr: 'Cette version de l’application parle une autre version du service : mettez-la à jour.',
      en: 'This version of the application speaks another version of the service: please update it.',
    })
  }
  return {
    prompt: asked,
    mode,
    context,
    history: saidBy('user', history),
    lastAnswer: saidBy('assistant', history).at(-1) ?? '',
  }
}

/**
 * Entries of another form are dropped before the last four are taken, so they use up no place: of
 * six user messages, one with a number as content, five remain and the newest four are kept in
 * order. Longer contents are cut, not refused.
 */
const saidBy = (speaker: 'user' | 'assistant', history: unknown): string[] =>
  (Array.isArray(history) ? history : [])
    .filter(isRecord)
    .flatMap(({ role, content }) =>
      role === speaker && typeof content === 'string' ? [content.slice(0, LONGEST_PROMPT)] : [],
    )
    .slice(-MOST_REMEMBERED)

/**
 * Takes 8 to 64 unaccented letters, digits, underscores or hyphens, and nothing around them.
 */
export function readRequestId({ requestId }: Fields): string {
  if (typeof requestId !== 'string' || !/^[\w-]{8,64}$/.test(requestId)) throw new Failure('VALIDATION')
  return requestId
}
