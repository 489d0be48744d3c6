/** What was said, oldest first, and what can still be done about it. */
import { useEffect, useRef } from 'react'
import { useStore } from 'zustand'
import type { EditorController } from '../../editor/EditorController'
import { useEditorStore } from '../../editor/state/useEditorStore'
import { wandStore } from '../../editor/state/wandStore'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { joinClasses } from '../../kit/joinClasses'
import type { ExecutionReport } from '../actions/types'
import { AiProgress } from './AiProgress'
import type { AiConversation } from './conversation'
import type { AiExchange } from './records'
import { tAiBox as t } from './texts'

const ERRORS_SHOWN = 6

interface ConversationProps {
  conversation: AiConversation
}

export function ExchangeList({ editor, conversation }: ConversationProps & { editor: EditorController }) {
  const exchanges = useStore(conversation.store, (state) => state.exchanges)
  const hasTarget = useStore(wandStore(editor), ({ target }) => target !== null)
  const isPicking = useEditorStore(editor.store, ({ tool }) => tool === 'aiwand')
  useEditorStore(editor.store, () => editor.model) // whether an answer can be undone depends on both
  useEditorStore(editor.store, () => editor.model.revision)
  const list = useRef<HTMLOListElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the latest words stay in view
  useEffect(() => {
    list.current?.scrollTo?.({ top: list.current.scrollHeight, behavior: 'smooth' })
  }, [exchanges])
  return (
    <ol
      ref={list}
      className={joinClasses('ai-exchanges', (hasTarget || isPicking) && 'ai-exchanges--low')}
      aria-live="polite"
    >
      {exchanges.map((exchange) => (
        <li key={exchange.id} className="ai-exchange">
          <p className="ai-prompt selectable">{exchange.prompt}</p>
          {exchange.status === 'pending' ? (
            <AiProgress exchange={exchange} onCancel={() => conversation.cancelAiRequest(exchange.id)} />
          ) : (
            <Answer exchange={exchange} conversation={conversation} />
          )}
        </li>
      ))}
    </ol>
  )
}

function Answer({ exchange, conversation }: ConversationProps & { exchange: AiExchange }) {
  const { id, prompt, status, message, report, late } = exchange
  const isBusy = useStore(conversation.store, ({ exchanges }) =>
    exchanges.some((other) => other.status === 'pending'),
  )
  return (
    <div className={joinClasses('ai-answer', `ai-answer--${status}`)}>
      {message && <p className="ai-message selectable">{applyTypography(message)}</p>}
      {late && (
        <Button size="sm" disabled={isBusy} onClick={() => conversation.applyLateReply(id)}>
          {applyTypography(t('applyLate'))}
        </Button>
      )}
      {conversation.isUnanswered(exchange) && (
        <Button size="sm" disabled={isBusy} onClick={() => conversation.submitAiRequest(prompt, 'ask')}>
          {t('answerIt')}
        </Button>
      )}
      {report && report.errors.length > 0 && (
        <details className="ai-ignored">
          <summary>{t('ignored', { count: report.errors.length })}</summary>
          <ul>
            {report.errors.slice(0, ERRORS_SHOWN).map((error, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes, and may say a thing twice
              <li key={place}>{applyTypography(error)}</li>
            ))}
          </ul>
        </details>
      )}
      {report && (
        <p className="ai-report">
          <span>{reportText(report)}</span>
          {conversation.canUndoAi(exchange) && (
            <button type="button" className="link-button" onClick={() => conversation.undoAi(exchange)}>
              {applyTypography(t('undoAi'))}
            </button>
          )}
        </p>
      )}
    </div>
  )
}

const reportText = ({ applied, created, errors }: ExecutionReport) =>
  [
    t('actions', { count: applied }),
    t('created', { count: created }),
    ...(errors.length > 0 ? [t('ignoredCount', { count: errors.length })] : []),
  ].join(' · ')
