/**
 * "Leave two. And the garage door should be white": a second request may end with a wish that has nothing to do with the
 * last answer. It is answered by itself, and so is what comes before it.
 */
import type { Language } from '../../../../shared/language'
import { isQuestion } from '../../advice/isQuestion'
import { readRequest } from '../../language/vocabulary'
import { readWishes } from '../../language/wishes'
import type { Turn } from '../../turn'
import { inOrder } from '../actions'
import type { Reply } from '../draft'

const SENTENCES = /(?<=[.!?;])\s+/
const ALSO =
  /^(?:and |oh |et |puis )*(?:also|by the way|et puis|par ailleurs|au fait|plus|tant qu)(?!\p{L})|(?<!\p{L})(?:also|too|as well|aussi|également|by the way|au passage)(?!\p{L})/iu
const POINTING =
  /\b(?:it|them|there|ones?|that|this|those|these)\b|(?<=\p{L})-(?:l(?:es?|a|à)|en|y)(?!\p{L})|(?<!\p{L})(?:celui|celle|ceux|pareil|même|ça)(?!\p{L})/iu

/** Null for a request that is one. */
function partApart(prompt: string, language: Language): { first: string; rest: string } | null {
  const sentences = prompt.split(SENTENCES)
  const isNamed = (text: string) => {
    const wishes = readWishes(readRequest(text, language))
    return wishes.length > 0 && wishes.every(({ noun }) => noun !== null)
  }
  const standsAlone = (text: string) =>
    !POINTING.test(text) && isNamed(text) && !isQuestion(readRequest(text, language))
  const at = sentences.findLastIndex((sentence) => !standsAlone(sentence)) + 1
  const from = at === 0 ? 1 : at
  const [first, rest] = [sentences.slice(0, from).join(' '), sentences.slice(from).join(' ')]
  const isOfOther =
    ALSO.test(rest) || readWishes(readRequest(first, language)).every(({ noun }) => noun === null)
  return rest !== '' && isOfOther ? { first, rest } : null
}

/** Null where both ask for one thing, or a new house changes where the other may stand. */
export function answerApart({ request, typed, language, answer }: Turn): Reply | null {
  if (request.mode === 'ask' || request.history.length === 0) return null
  const parts = partApart(typed, language)
  const first = parts && answer({ ...request, prompt: parts.first }, language)
  if (!first || first.actions.length === 0 || first.actions.some(({ type }) => type === 'house')) return null
  const rest = answer({ ...request, prompt: parts.rest, history: [] }, language)
  const actions = inOrder([...first.actions, ...rest.actions])
  return rest.actions.length > 0 ? { ...rest, actions, message: `${first.message} ${rest.message}` } : null
}
