/** What the user is told of an answer that was carried out: the service speaks before it, the model knows better. */
import type { AiAction, AiReply } from '../../../shared/tavelin-api'
import type { ExecutionReport } from '../actions/types'
import type { Ending } from './records'
import { tAiBox } from './texts'

const SAME_NOTE = 40 // letters by which a note is recognised in the message
const KEPT = /conserv|kept/i // both say that nothing was demolished
const ACTION_TYPE = /^(?:\w+|\?) : / // before the reason of a failure
const REASONS_TOLD = 2

export type Answer = Pick<AiReply, 'actions' | 'message'>

export function replyEnding({ actions, message }: Answer, report: ExecutionReport): Ending {
  const notes = report.notes.filter(
    (note) => !message.includes(note.slice(0, SAME_NOTE)) && !(KEPT.test(note) && KEPT.test(message)),
  )
  const reasons = report.errors.map((error) => error.replace(ACTION_TYPE, ''))
  const views = actions.filter((action) => action?.type === 'camera').length
  const isSoAlready = report.errors.length === 0 && report.results.every(({ done }) => done)
  const wasBuilt = report.created > 0 || report.applied > views || actions.length === views || isSoAlready
  if (wasBuilt) {
    const untold = reasons.filter((reason) => !notes.some((note) => isSame(note, reason)))
    if (untold.length > 0) notes.push(tAiBox('notAll', { why: asWhy(untold) }))
    const told = { ...report, isExact: actions.some(isExact) }
    return { status: 'done', message: [message, ...notes].join(' '), report: told }
  }
  const why = notes.length > 0 ? notes.join(' ') : asWhy(reasons)
  return {
    status: 'error',
    message: why ? tAiBox('nothingBuiltWhy', { why: why.replace(/\.*$/, '.') }) : tAiBox('nothingBuilt'),
    report: { ...report, applied: 0 },
  }
}

const isExact = (action: AiAction) => EXACT.has(action?.type) && !action.by && !action.factor
const EXACT: ReadonlySet<string> = new Set(['resize', 'move', 'undo'])

const asWhy = (reasons: readonly string[]) => reasons.slice(0, REASONS_TOLD).join(' ; ').replace(/\.*$/, '')

/** A note is a reason with a capital letter and a full stop. */
const isSame = (note: string, reason: string) =>
  note.toLowerCase().startsWith(reason.toLowerCase().replace(/\.$/, ''))
