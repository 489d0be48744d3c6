import { applyTypography } from '../../../i18n/typography'
import { Field, Segmented } from '../../../kit/fields'
import { tAppAuth } from '../../texts/appAuth'
import {
  EmailField,
  ErrorAlert,
  LegalLinks,
  LinkButton,
  NameFields,
  NewsletterCheckbox,
  PasswordInput,
  SubmitButton,
} from '../parts'
import type { StepProps } from '../SignInScreen'

/** Signing in with a password, and making an account with one. */
export function PasswordStep({ flow, state }: StepProps) {
  const registering = state.step === 'register'
  return (
    <>
      <Segmented
        className="sign-in-tabs"
        value={registering ? 'register' : 'password'}
        onChange={flow.goTo}
        options={[
          { value: 'password', label: tAppAuth('tabLogin') },
          { value: 'register', label: tAppAuth('tabRegister') },
        ]}
      />
      {registering && <NameFields flow={flow} state={state} />}
      <EmailField flow={flow} state={state} label={tAppAuth('email')} />
      <Field label={tAppAuth('password')} hint={registering ? tAppAuth('minChars') : null}>
        <PasswordInput
          value={state.password}
          onChange={(password) => flow.change({ password })}
          autoComplete={registering ? 'new-password' : 'current-password'}
        />
      </Field>
      {registering && <NewsletterCheckbox flow={flow} state={state} />}
      <ErrorAlert error={state.error} />
      <SubmitButton busy={state.busy}>{tAppAuth(registering ? 'createAccount' : 'logIn')}</SubmitButton>
      <div className="sign-in-links">
        <LinkButton onClick={() => flow.goTo('start')}>{tAppAuth('otherMethods')}</LinkButton>
        {!registering && (
          <LinkButton onClick={() => flow.goTo('forgot')}>
            {applyTypography(tAppAuth('forgotPassword'))}
          </LinkButton>
        )}
      </div>
      {registering && <LegalLinks />}
    </>
  )
}
