/** The sign-in screen: the brand at the left, one form at the right whose step decides its fields. */
import { type ComponentType, useEffect, useRef, useState } from 'react'
import { useStore } from 'zustand'
import { findBridge } from '../../bridge/bridge'
import { applyTypography } from '../../i18n/typography'
import { LogoLockup } from '../../kit/Logo'
import { appStore } from '../../store/appStore'
import { tAppAuth } from '../texts/appAuth'
import { BrandPanel } from './BrandPanel'
import './SignInScreen.css'
import { createSignInFlow, type SignInFlow } from './signInFlow'
import type { SignInState, SignInStep } from './signInForm'
import { CodeStep } from './steps/CodeStep'
import { ForgotStep } from './steps/ForgotStep'
import { NameStep } from './steps/NameStep'
import { OAuthStep } from './steps/OAuthStep'
import { PasswordStep } from './steps/PasswordStep'
import { ResetStep } from './steps/ResetStep'
import { StartStep } from './steps/StartStep'
import { TelemetryConsentLine } from './TelemetryConsentLine'

export interface StepProps {
  flow: SignInFlow
  state: SignInState
}

const STEPS: Record<SignInStep, ComponentType<StepProps>> = {
  start: StartStep,
  code: CodeStep,
  name: NameStep,
  password: PasswordStep,
  register: PasswordStep,
  forgot: ForgotStep,
  reset: ResetStep,
  oauth: OAuthStep,
}

const STEP_TITLE_KEYS = {
  start: 'titleStart',
  code: 'titleCode',
  name: 'titleName',
  password: 'titlePassword',
  register: 'titleRegister',
  forgot: 'titleForgot',
  reset: 'titleReset',
  oauth: 'titleOauth',
} as const

const STEP_SUBTITLE_KEYS = {
  start: 'subStart',
  code: 'subCode',
  name: 'subName',
  password: 'subPassword',
  register: 'subRegister',
  forgot: 'subForgot',
  reset: 'subReset',
  oauth: 'subOauth',
} as const

export function SignInScreen() {
  const [flow] = useState(openFlow)
  const state = useStore(flow.store)
  const { step } = state
  const Step = STEPS[step]
  const form = useRef<HTMLFormElement>(null)

  useEffect(() => {
    const connected = () => flow.networkChanged(true)
    const disconnected = () => flow.networkChanged(false)
    const hide = flow.show()
    window.addEventListener('online', connected)
    window.addEventListener('offline', disconnected)
    window.addEventListener('focus', flow.windowFocused)
    return () => {
      hide()
      window.removeEventListener('focus', flow.windowFocused)
      window.removeEventListener('online', connected)
      window.removeEventListener('offline', disconnected)
    }
  }, [flow])

  // biome-ignore lint/correctness/useExhaustiveDependencies: each step begins in its first field, also one that appears later
  useEffect(() => {
    form.current?.querySelector<HTMLElement>('[data-first-field]')?.focus()
  }, [step, state.oauthCodeReady])

  return (
    <div className="screen">
      <BrandPanel />
      <main className="screen-column">
        <div className="screen-strip drag-region" />
        <div className="sign-in-scroll">
          <div className="sign-in-block">
            <div className="sign-in-logo">
              <LogoLockup size={30} withText />
            </div>
            <h1>{applyTypography(tAppAuth(STEP_TITLE_KEYS[step]))}</h1>
            <p className="sign-in-subtitle">{applyTypography(tAppAuth(STEP_SUBTITLE_KEYS[step]))}</p>
            <form
              ref={form}
              noValidate
              className="sign-in-form"
              onSubmit={(event) => {
                event.preventDefault()
                void flow.submit()
              }}
            >
              <Step flow={flow} state={state} />
            </form>
          </div>
        </div>
        <TelemetryConsentLine />
      </main>
    </div>
  )
}

const openFlow = () =>
  createSignInFlow({
    bridge: findBridge(),
    signedIn: (user, method, created) => void appStore.getState().signedIn(user, method, created),
    online: navigator.onLine ?? true,
    everySecond(tick) {
      const timer = setInterval(tick, 1000)
      return () => clearInterval(timer)
    },
  })
