import { useEffect, useState } from 'react'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { AI_PROGRESS_STEPS, estimateAiProgress } from './progress'
import type { AiExchange } from './records'
import { tAiBox as t } from './texts'

const TICK_MS = 250

interface AiProgressProps {
  exchange: AiExchange
  onCancel: () => void
}

/** How long the answer has been coming, and how far it may be. */
export function AiProgress({ exchange, onCancel }: AiProgressProps) {
  const { startedAt, phase, mode, requestId } = exchange
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), TICK_MS)
    return () => clearInterval(timer)
  }, [])
  const seconds = Math.max(0, now - (startedAt ?? now)) / 1000
  const { step, text, progress } = estimateAiProgress(phase, seconds, mode)
  const count = Math.floor(seconds)
  const percent = Math.round(100 * progress)
  return (
    <div className="ai-progress">
      <p>
        <span>{applyTypography(text)}</span>
        <span role="timer" aria-live="off" aria-label={t('elapsed', { count })}>
          {applyTypography(`${count} s`)}
        </span>
      </p>
      <div
        className="ai-progress-bar"
        role="progressbar"
        aria-label={t('progress')}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={percent}
      >
        <span style={{ width: `${percent}%` }} />
      </div>
      <footer>
        <ol>
          {AI_PROGRESS_STEPS.slice(0, mode === 'ask' ? 2 : 3).map((name, place) => (
            <li key={name} data-state={place < step ? 'done' : place === step ? 'now' : 'next'}>
              {t(name)}
            </li>
          ))}
        </ol>
        {requestId && phase !== 'build' && (
          <Button size="sm" variant="ghost" title={t('cancelTitle')} onClick={onCancel}>
            {t('cancel')}
          </Button>
        )}
      </footer>
    </div>
  )
}
