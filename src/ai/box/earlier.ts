/** What the exchanges before a request tell of it. */
import type { AiRequest } from '../../../shared/tavelin-api'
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
