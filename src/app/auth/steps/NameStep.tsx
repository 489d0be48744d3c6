import { tAppAuth } from '../../texts/appAuth'
import { ErrorAlert, LegalLinks, LinkButton, NameFields, SubmitButton } from '../parts'
import type { StepProps } from '../SignInScreen'

export const NameStep = ({ flow, state }: StepProps) => (
  <>
    <NameFields flow={flow} state={state} first />
    <ErrorAlert error={state.error} />
    <SubmitButton busy={state.busy}>{tAppAuth('letsGo')}</SubmitButton>
    <div className="sign-in-links">
      <LinkButton onClick={flow.skipName}>{tAppAuth('later')}</LinkButton>
    </div>
    <LegalLinks />
  </>
)
