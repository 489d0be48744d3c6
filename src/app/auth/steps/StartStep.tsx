import { WifiOff } from 'lucide-react'
import type { ReactNode } from 'react'
import { Notice } from '../../../kit/feedback'
import { tAppAuth } from '../../texts/appAuth'
import { AppleMark, GoogleMark } from '../marks'
import { EmailField, ErrorAlert, LegalLinks, LinkButton, NewsletterCheckbox, SubmitButton } from '../parts'
import type { StepProps } from '../SignInScreen'
import './StartStep.css'

export function StartStep({ flow, state }: StepProps) {
  const { providers, busy, online, error } = state
  return (
    <>
      {!online && (
        <Notice role="status" tone="warn" Icon={WifiOff}>
          <span>{tAppAuth('offline')}</span>
        </Notice>
      )}
      {(providers.apple || providers.google) && (
        <div className="column providers">
          {providers.apple && (
            <ProviderButton
              icon={<AppleMark />}
              disabled={busy}
              onClick={() => void flow.startOAuth('apple')}
            >
              {tAppAuth('continueApple')}
            </ProviderButton>
          )}
          {providers.google && (
            <ProviderButton
              icon={<GoogleMark />}
              disabled={busy}
              onClick={() => void flow.startOAuth('google')}
            >
              {tAppAuth('continueGoogle')}
            </ProviderButton>
          )}
          <div className="row or-divider label-caps">{tAppAuth('or')}</div>
        </div>
      )}
      <EmailField
        flow={flow}
        state={state}
        label={tAppAuth('email')}
        placeholder={tAppAuth('emailPlaceholder')}
      />
      <NewsletterCheckbox flow={flow} state={state} />
      <ErrorAlert error={error} />
      <SubmitButton busy={busy}>{tAppAuth(providers.emailCode ? 'getCode' : 'continue')}</SubmitButton>
      <p className="sign-in-aside">
        {providers.emailCode && `${tAppAuth('noPassword')} `}
        <LinkButton onClick={() => flow.goTo('password')}>{tAppAuth('usePassword')}</LinkButton>
      </p>
      <LegalLinks />
    </>
  )
}

interface ProviderButtonProps {
  icon: ReactNode
  disabled: boolean
  onClick: () => void
  children: ReactNode
}

const ProviderButton = ({ icon, children, ...button }: ProviderButtonProps) => (
  <button type="button" {...button} className="row provider-button">
    {icon}
    {children}
  </button>
)
