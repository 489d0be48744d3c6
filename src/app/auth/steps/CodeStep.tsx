import { tAppAuth } from '../../texts/appAuth'
import { EmailedCodeField, ErrorAlert, InfoNotice, LinkButton, ResendLink, SubmitButton } from '../parts'
import type { StepProps } from '../SignInScreen'

export const CodeStep = ({ flow, state }: StepProps) => (
  <>
    <InfoNotice text={state.notice} />
    <EmailedCodeField flow={flow} state={state} label={tAppAuth('code6')} />
    <ErrorAlert error={state.error} />
    <SubmitButton busy={state.busy}>{tAppAuth('logIn')}</SubmitButton>
    <div className="sign-in-links">
      <LinkButton onClick={() => flow.goTo('start')}>{tAppAuth('changeEmail')}</LinkButton>
      <ResendLink flow={flow} state={state} />
    </div>
  </>
)
