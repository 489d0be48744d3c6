import { tAppAuth } from '../../texts/appAuth'
import { EmailField, ErrorAlert, LinkButton, SubmitButton } from '../parts'
import type { StepProps } from '../SignInScreen'

export const ForgotStep = ({ flow, state }: StepProps) => (
  <>
    <EmailField flow={flow} state={state} label={tAppAuth('accountEmail')} />
    <ErrorAlert error={state.error} />
    <SubmitButton busy={state.busy}>{tAppAuth('getCodeShort')}</SubmitButton>
    <div className="sign-in-links">
      <LinkButton onClick={() => flow.goTo('password')}>{tAppAuth('back')}</LinkButton>
    </div>
  </>
)
