/**
 * The old rules answer until the plain reader reads as much as they do. What it understands whole it takes already where
 * a language model would be asked; `NEW_READER=1 npm run talk` tries it on everything.
 */
import type { Language } from '../../shared/language'
import type { AiReply } from '../../shared/tavelin-api'
import { answer } from '../ai/answer'
import { readPlainly as readByGrammar } from './reader/readPlainly'
import type { AiRequest } from './request'

export function readPlainly(
  { history, ...request }: AiRequest,
  language: Language,
  { hasModel }: { hasModel: boolean },
): { isWhole: boolean; reply: AiReply } {
  const plain = readByGrammar({ history, ...request }, language)
  if (process.env.NEW_READER || (hasModel && plain.isWhole)) return plain
  const saidBy = (speaker: string) =>
    history.filter(({ role }) => role === speaker).map(({ content }) => content)
  const lastAnswer = saidBy('assistant').at(-1) ?? ''
  return { isWhole: false, reply: answer({ ...request, history: saidBy('user'), lastAnswer }, language) }
}
