/** "A pool if there is room, otherwise a hot tub": the second is made only where the first isn’t. */
import { partConditions } from '../../../shared/conditions'
import { say } from '../texts'
import type { Turn } from '../turn'
import type { Reply } from './draft'

export function answerConditional({ request, typed, language, answer }: Turn): Reply | null {
  const conditional = request.mode === 'build' ? partConditions(typed) : null
  if (!conditional) return null
  const { wish, otherwise, unchecked } = conditional
  const build = (prompt: string) => answer({ ...request, prompt }, language)
  const first = build(wish)
  const isDone = first.actions.length > 0
  const second = otherwise && !isDone ? build(otherwise.replace(/ (?:if|si|s['’]) ?.*$/iu, '')) : null
  if (second && second.actions.length > 0) return { ...second, message: `${first.message} ${second.message}` }
  const notes = [
    isDone && otherwise && say('oneIsEnough', language, { what: otherwise.trim() }),
    isDone && unchecked && say('unchecked', language, { what: unchecked.trim() }),
  ]
  return { ...first, message: [first.message, ...notes.filter(Boolean)].join(' ') }
}
