import { useState } from 'react'
import { getBridge } from '../../bridge/bridge'
import { useHostAnswer } from '../../bridge/useHostAnswer'
import { tAppAuth } from '../texts/appAuth'
import { LinkButton, openSitePage } from './parts'
import './TelemetryConsentLine.css'

/** Says whether usage statistics are sent, once the settings are known. */
export function TelemetryConsentLine() {
  const [sent, setSent] = useState<boolean | null>(null)
  useHostAnswer(
    ({ settings }) => settings.get(),
    ({ telemetry }) => setSent(telemetry !== false),
  )
  if (sent === null) return null

  const change = async () => {
    const answer = await getBridge().settings.update({ telemetry: !sent })
    if (answer.ok) setSent(answer.data.telemetry !== false)
  }

  return (
    <p className="telemetry-line">
      {tAppAuth(sent ? 'telemetryOn' : 'telemetryOff')}{' '}
      <LinkButton onClick={() => openSitePage('/legal/confidentialite/#statistiques-logiciel')}>
        {tAppAuth('learnMore')}
      </LinkButton>
      {' · '}
      <LinkButton onClick={() => void change()}>{tAppAuth(sent ? 'disable' : 'enable')}</LinkButton>
      <span className="telemetry-hint">{tAppAuth('inSettings')}</span>
    </p>
  )
}
