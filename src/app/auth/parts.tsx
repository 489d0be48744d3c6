/** What several steps of the sign-in form share. */
import { Eye, EyeOff, Info } from 'lucide-react'
import { type ComponentProps, type ReactNode, useEffect, useRef, useState } from 'react'
import { findBridge } from '../../bridge/bridge'
import { applyTypography } from '../../i18n/typography'
import { websiteUrl } from '../../i18n/website'
import { Button } from '../../kit/Button'
import { ErrorBanner, Notice } from '../../kit/feedback'
import { Field, Input } from '../../kit/fields'
import { tAppAuth } from '../texts/appAuth'
import './parts.css'
import type { StepProps } from './SignInScreen'

export const ErrorAlert = ({ error }: { error: string | null }) => error && <ErrorBanner message={error} />

export const InfoNotice = ({ text }: { text: string | null }) =>
  text && (
    <Notice role="status" tone="blue" Icon={Info}>
      <span className="selectable">{applyTypography(text)}</span>
    </Notice>
  )

export const SubmitButton = ({ busy, children }: { busy: boolean; children: ReactNode }) => (
  <Button type="submit" variant="primary" size="lg" loading={busy} className="wide-button">
    {children}
  </Button>
)

export const LinkButton = (props: ComponentProps<'button'>) => (
  <button type="button" {...props} className="link-button" />
)

/** Opens a page of the web site in the browser; nothing more is said when that fails. */
export const openSitePage = (path: string) => void findBridge()?.app.openExternal(websiteUrl(path))

export const EmailField = ({
  flow,
  state,
  label,
  ...input
}: StepProps & ComponentProps<'input'> & { label: string }) => (
  <Field label={label}>
    <Input
      type="email"
      autoComplete="email"
      spellCheck={false}
      maxLength={160}
      data-first-field
      {...input}
      value={state.email}
      onChange={(event) => flow.change({ email: event.target.value })}
    />
  </Field>
)

export function EmailedCodeField({ flow, state, label }: StepProps & { label: string }) {
  const input = useRef<HTMLInputElement>(null)
  const isRefused = state.code !== '' && state.code === state.refusedCode
  useEffect(() => {
    if (!isRefused) return
    input.current?.focus()
    input.current?.select() // what is typed next replaces the refused code
  }, [isRefused])
  return (
    <Field label={label}>
      <Input
        ref={input}
        className="emailed-code"
        inputMode="numeric"
        autoComplete="one-time-code"
        placeholder="••••••"
        data-first-field
        value={state.code}
        onChange={(event) => void flow.typeCode(event.target.value)}
      />
    </Field>
  )
}

export const NameFields = ({ flow, state, first = false }: StepProps & { first?: boolean }) => (
  <div className="name-fields">
    <Field label={tAppAuth('firstName')}>
      <Input
        autoComplete="given-name"
        maxLength={60}
        data-first-field={first || undefined}
        value={state.firstName}
        onChange={(event) => flow.change({ firstName: event.target.value })}
      />
    </Field>
    <Field label={tAppAuth('lastName')}>
      <Input
        autoComplete="family-name"
        maxLength={60}
        value={state.lastName}
        onChange={(event) => flow.change({ lastName: event.target.value })}
      />
    </Field>
  </div>
)

interface PasswordInputProps {
  value: string
  onChange: (password: string) => void
  autoComplete: 'current-password' | 'new-password'
}

export function PasswordInput({ value, onChange, autoComplete }: PasswordInputProps) {
  const [shown, setShown] = useState(false)
  const label = tAppAuth(shown ? 'hidePassword' : 'showPassword')
  return (
    <span className="password-input">
      <Input
        type={shown ? 'text' : 'password'}
        autoComplete={autoComplete}
        spellCheck={false}
        autoCapitalize="none"
        maxLength={200}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
      <button
        type="button"
        className="quiet icon-button"
        aria-label={label}
        title={label}
        onClick={() => setShown(!shown)}
      >
        {shown ? <EyeOff aria-hidden /> : <Eye aria-hidden />}
      </button>
    </span>
  )
}

export const NewsletterCheckbox = ({ flow, state }: StepProps) => (
  <label className="newsletter-checkbox">
    <input
      type="checkbox"
      className="checkbox"
      checked={state.newsletter}
      onChange={(event) => flow.change({ newsletter: event.target.checked })}
    />
    <span>{tAppAuth('newsletter')}</span>
  </label>
)

export const ResendLink = ({ flow, state: { resendCountdown, busy } }: StepProps) => (
  <LinkButton disabled={resendCountdown > 0 || busy} onClick={() => void flow.resend()}>
    {resendCountdown > 0 ? tAppAuth('resendIn', { n: resendCountdown }) : tAppAuth('resend')}
  </LinkButton>
)

export const LegalLinks = () => (
  <p className="legal-links">
    {tAppAuth('legalBefore')}{' '}
    <LinkButton onClick={() => openSitePage('/legal/cgu/')}>{tAppAuth('terms')}</LinkButton>{' '}
    {tAppAuth('legalAnd')}{' '}
    <LinkButton onClick={() => openSitePage('/legal/confidentialite/')}>{tAppAuth('privacy')}</LinkButton>
    {tAppAuth('legalAfter')}
  </p>
)
