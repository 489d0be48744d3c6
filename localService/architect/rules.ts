/**
 * The old rules in the place of the plain reader, until that stands. They understand nothing whole. `NEW_READER=1 npm run
 * talk` tries the plain reader instead.
 */
import type { Language } from '../../shared/language'
import type { AiReply } from '../../shared/tavelin-api'
import { answer } from '../ai/answer'
import { readPlainly as readByGrammar } from './reader/readPlainly'
import type { AiRequest } from './request'

export function readPlainly(
  { history, ...request }: AiRequest,
  language: Language,
): { isWhole: boolean; reply: AiReply } {
  if (process.env.NEW_READER) return readByGrammar({ history, ...request }, language)
  const saidBy = (speaker: string) =>
    history.filter(({ role }) => role === speaker).map(({ content }) => content)
  const lastAnswer = saidBy('assistant').at(-1) ?? ''
  return { isWhole: false, reply: answer({ ...request, history: saidBy('user'), lastAnswer }, language) }
}
