import { Field } from '../../../kit/fields'
import { tAppAuth } from '../../texts/appAuth'
import {
  EmailedCodeField,
  ErrorAlert,
  InfoNotice,
  LinkButton,
  PasswordInput,
  ResendLink,
  SubmitButton,
} from '../parts'
import type { StepProps } from '../SignInScreen'

export const ResetStep = ({ flow, state }: StepProps) => (
  <>
    <InfoNotice text={state.notice} />
    <EmailedCodeField flow={flow} state={state} label={tAppAuth('codeByEmail')} />
    <Field label={tAppAuth('newPassword')} hint={tAppAuth('minChars')}>
      <PasswordInput
        value={state.password}
        onChange={(password) => flow.change({ password })}
        autoComplete="new-password"
      />
    </Field>
    <ErrorAlert error={state.error} />
    <SubmitButton busy={state.busy}>{tAppAuth('resetAndLogin')}</SubmitButton>
    <div className="sign-in-links">
      <LinkButton onClick={() => flow.goTo('forgot')}>{tAppAuth('changeEmail')}</LinkButton>
      <ResendLink flow={flow} state={state} />
    </div>
  </>
)
