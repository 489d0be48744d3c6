import { Button } from '../../../kit/Button'
import { Field, Input } from '../../../kit/fields'
import { LogoLoader } from '../../../kit/Logo'
import { tAppAuth } from '../../texts/appAuth'
import { ErrorAlert, InfoNotice, SubmitButton } from '../parts'
import type { StepProps } from '../SignInScreen'
import './OAuthStep.css'

/** Waits for the browser; a code may be typed here when the browser cannot hand it over. */
export function OAuthStep({ flow, state }: StepProps) {
  const provider = state.oauthProvider === 'apple' ? 'Apple' : 'Google'
  return (
    <>
      <div className="row oauth-waiting card" role="status">
        <LogoLoader size={28} />
        <p>{tAppAuth('oauthWaiting', { provider })}</p>
      </div>
      {state.oauthCodeReady && (
        <>
          <InfoNotice text={tAppAuth('oauthCodeNotice')} />
          <Field label={tAppAuth('oauthCode')} hint={tAppAuth('oauthCodeHint')}>
            <Input
              className="oauth-code"
              autoComplete="one-time-code"
              autoCapitalize="characters"
              spellCheck={false}
              placeholder="ABCD-EFGH"
              data-first-field
              value={state.oauthCode}
              onChange={(event) => void flow.typeOAuthCode(event.target.value)}
            />
          </Field>
          <SubmitButton busy={state.oauthSubmitting}>{tAppAuth('validateCode')}</SubmitButton>
        </>
      )}
      <ErrorAlert error={state.error} />
      <Button size="lg" className="wide-button" onClick={flow.cancelOAuth}>
        {tAppAuth('cancel')}
      </Button>
    </>
  )
}
