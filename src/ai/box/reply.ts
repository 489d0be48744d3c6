/** What the user is told of an answer that was carried out: the service speaks before it, the model knows better. */
import type { AiReply } from '../../../shared/tavelin-api'
import type { ExecutionReport } from '../actions/types'
import type { Ending } from './records'
import { tAiBox } from './texts'

const SAME_NOTE = 40 // letters by which a note is recognised in the message
const KEPT = /conserv|kept/i // both say that nothing was demolished
const ACTION_TYPE = /^[a-z]+ : / // before the reason of a failure
const REASONS_TOLD = 2

export function replyEnding({ actions, message }: AiReply, report: ExecutionReport): Ending {
  const notes = report.notes.filter(
    (note) => !message.includes(note.slice(0, SAME_NOTE)) && !(KEPT.test(note) && KEPT.test(message)),
  )
  const views = actions.filter((action) => action?.type === 'camera').length
  const wasBuilt = report.created > 0 || report.applied > views || actions.length === views
  if (wasBuilt) return { status: 'done', message: [message, ...notes].join(' '), report }

  const reasons = report.errors.slice(0, REASONS_TOLD).map((error) => error.replace(ACTION_TYPE, ''))
  const why = (notes.length > 0 ? notes.join(' ') : reasons.join(' ; ')).replace(/\.*$/, '.')
  return {
    status: 'error',
    message: why === '.' ? tAiBox('nothingBuilt') : tAiBox('nothingBuiltWhy', { why }),
    report: { ...report, applied: 0 },
  }
}
