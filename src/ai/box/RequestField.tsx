import { ArrowUp } from 'lucide-react'
import type { RefObject } from 'react'
import { applyTypography } from '../../i18n/typography'
import { Spinner } from '../../kit/feedback'
import { tAiBox as t } from './texts'

const LONGEST_REQUEST = 4000
const MOST_ROWS = 4

interface RequestFieldProps {
  ref: RefObject<HTMLTextAreaElement | null>
  label: string
  placeholder: string
  text: string
  onChange: (text: string) => void
  isBusy: boolean
  onSend: () => void
}

/** Where the request is written. Enter sends it, Shift+Enter begins a new line. */
export function RequestField({ ref, label, placeholder, text, onChange, isBusy, onSend }: RequestFieldProps) {
  return (
    <>
      <div className="ai-field">
        <textarea
          ref={ref}
          rows={Math.min(MOST_ROWS, text.split('\n').length)}
          maxLength={LONGEST_REQUEST}
          aria-label={label}
          placeholder={applyTypography(placeholder)}
          value={text}
          onChange={(event) => onChange(event.target.value)}
          onKeyDown={(event) => {
            if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
            event.preventDefault()
            onSend()
          }}
        />
        <button
          type="button"
          className="ai-send"
          aria-label={t('send')}
          title={t('send')}
          disabled={isBusy || text.trim() === ''}
          onClick={onSend}
        >
          {isBusy ? <Spinner /> : <ArrowUp aria-hidden />}
        </button>
      </div>
      <p className="ai-hint">{t('enterHint')}</p>
    </>
  )
}
