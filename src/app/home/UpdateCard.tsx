import { CircleArrowUp, RefreshCw, Sparkles } from 'lucide-react'
import { useState } from 'react'
import type { UpdateStatus } from '../../../shared/updates'
import { formatVersionLabel } from '../../bridge/appVersion'
import { hasBridge } from '../../bridge/bridge'
import { applyTypography } from '../../i18n/typography'
import { Button } from '../../kit/Button'
import { joinClasses } from '../../kit/joinClasses'
import { useAppStore } from '../../store/appStore'
import { tAppHome } from '../texts/appHome'
import './UpdateCard.css'
import { checkForUpdates, downloadUpdate, installUpdate } from './updateActions'

interface CardState {
  line: string
  button?: { label: string; run: () => Promise<unknown>; blue?: true }
}

const check = (label: string) => ({ label, run: checkForUpdates })

function describe(update: UpdateStatus | null): CardState {
  const version = update?.latest ?? ''
  switch (update?.state) {
    case 'dev':
      return { line: tAppHome('devMode') }
    case 'checking':
      return { line: tAppHome('checking') }
    case 'available':
      return {
        line: tAppHome('available', { version }),
        button: { label: tAppHome('update'), run: downloadUpdate, blue: true },
      }
    case 'downloading':
      return { line: tAppHome('downloading', { percent: update.percent ?? 0 }) }
    case 'ready':
      return {
        line: tAppHome('ready', { version }),
        button: { label: tAppHome('restartInstall'), run: installUpdate, blue: true },
      }
    case 'installing':
      return { line: tAppHome('installing') }
    case 'error':
      return { line: update.message || tAppHome('checkFailed'), button: check(tAppHome('retry')) }
    case 'offline':
      return { line: tAppHome('offlineUpdates') }
    case 'none':
      return { line: update.message || tAppHome('upToDate'), button: check(tAppHome('checkUpdate')) }
    default:
      return { line: tAppHome('autoUpdates'), button: check(tAppHome('checkUpdate')) }
  }
}

export function UpdateCard({ onWhatsNew }: { onWhatsNew: () => void }) {
  const update = useAppStore((state) => state.update)
  const [busy, setBusy] = useState(false)
  if (!hasBridge()) return null
  const { line, button } = describe(update)

  const run = async (action: () => Promise<unknown>) => {
    setBusy(true)
    try {
      await action()
    } finally {
      setBusy(false)
    }
  }

  return (
    <section className="update-card card">
      <header>
        <CircleArrowUp aria-hidden />
        <span className="truncate"> Tavelin {formatVersionLabel()}</span>
        <button type="button" className="link-button" title={tAppHome('whatsNew')} onClick={onWhatsNew}>
          <Sparkles aria-hidden />
          <span>{tAppHome('whatsNew')}</span>
        </button>
      </header>
      <p aria-live="polite">{applyTypography(line)}</p>
      {update?.state === 'downloading' && (
        <div className="update-progress">
          <div style={{ width: `${update.percent ?? 0}%` }} />
        </div>
      )}
      {button && (
        <Button
          size="sm"
          variant={button.blue ? 'blue' : 'secondary'}
          icon={<RefreshCw aria-hidden className={joinClasses(busy && 'turning')} />}
          disabled={busy}
          onClick={() => run(button.run)}
        >
          {button.label}
        </Button>
      )}
    </section>
  )
}
