/** The old rules in the place of the plain reader, until that stands. They understand nothing whole. */
import type { Language } from '../../shared/language'
import type { AiReply } from '../../shared/tavelin-api'
import { answer } from '../ai/answer'
import type { AiRequest } from './request'

export function readPlainly(
  { history, ...request }: AiRequest,
  language: Language,
): { isWhole: boolean; reply: AiReply } {
  const saidBy = (speaker: string) =>
    history.filter(({ role }) => role === speaker).map(({ content }) => content)
  const lastAnswer = saidBy('assistant').at(-1) ?? ''
  return { isWhole: false, reply: answer({ ...request, history: saidBy('user'), lastAnswer }, language) }
}
