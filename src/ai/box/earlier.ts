/** What the exchanges before a request tell of it. */
import type { AiRequest } from '../../../shared/tavelin-api'
import { normalizeRequestText } from '../language/normalize'
import type { AiExchange } from './records'

const HISTORY_EXCHANGES = 4

export function historyOf(earlier: readonly AiExchange[]): AiRequest['history'] {
  return earlier
    .filter(({ status }) => status === 'done')
    .slice(-HISTORY_EXCHANGES)
    .flatMap(({ prompt, message = '' }) => [
      { role: 'user', content: prompt },
      { role: 'assistant', content: message },
    ])
}

const OFFER = /(?:si vous le voulez, dites|if you want it, say)\s*:\s*[«“]\s*(.+?)\s*[»”]/i
const YES = (() => {
  const yes =
    'oui|yes|yeah|yep|sure|d accord|volontiers|vas[ -]y|allez[ -]y|go ahead|fai(?:s|tes)[ -]le|do it'
  return new RegExp(`^(?:ok(?:ay)? )?(?:${yes})(?: (?:${yes}|please|merci|thanks|stp|svp))*$`)
})()

/** A yes, and nothing after it, stands for the sentence that the last answer offered. */
export function sentenceMeant(earlier: readonly AiExchange[], prompt: string): string {
  const offered = OFFER.exec(earlier.at(-1)?.message ?? '')?.[1]
  return offered && YES.test(normalizeRequestText(prompt)) ? offered : prompt
}

/** "The left one" goes on from "remove a bench", where the service had asked which. */
export function wordsSaid(earlier: readonly AiExchange[], prompt: string): string {
  const from = earlier.findLastIndex(
    ({ mode, message, report }) => mode === 'ask' || report !== undefined || !message?.includes('?'),
  )
  return [...earlier.slice(from + 1).map((exchange) => exchange.prompt), prompt].join('. ')
}

/** What the last answer made that did anything. */
export const justMade = (earlier: readonly AiExchange[]) =>
  earlier.findLast(({ report }) => report)?.report?.made
