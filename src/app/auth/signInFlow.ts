/**
 * The ways to sign in, as steps of one form. The host keeps the session; the flow learns only who the
 * user is and hands them on. Codes and passwords live here and nowhere else, and go with the screen.
 */
import { createStore } from 'zustand/vanilla'
import type { ApiResult } from '../../../shared/bridge/results'
import type { SignInProviders, UserRecord } from '../../../shared/tavelin-api'
import type { TavelinBridge } from '../../bridge/types'
import { tAppAuth } from '../texts/appAuth'
import { browserSignIn } from './browserSignIn'

export type SignInStep = 'start' | 'code' | 'name' | 'password' | 'register' | 'forgot' | 'reset' | 'oauth'
export type OAuthProvider = 'apple' | 'google'

export interface SignInState {
  step: SignInStep
  providers: SignInProviders
  email: string // as typed
  password: string
  code: string // digits only, sent by e-mail
  refusedCode: string | null // the last one that the service did not take
  firstName: string
  lastName: string
  newsletter: boolean
  error: string | null
  notice: string | null
  busy: boolean
  oauthProvider: OAuthProvider | null
  oauthCodeReady: boolean // the browser shows a code to type
  oauthCode: string // as shown: ABCD-EFGH
  oauthSubmitting: boolean
  resendCountdown: number // seconds
  online: boolean
}

export type SignInRequest = <T>(
  send: (host: NonNullable<SignInWorld['bridge']>) => Promise<ApiResult<T>>,
  succeed: (data: T, stayed: boolean) => void,
) => Promise<void>

export interface SignInWorld {
  bridge: Pick<TavelinBridge, 'auth' | 'account'> | null // null: not in the desktop application
  signedIn: (user: UserRecord, method: string, created?: boolean) => void
  online: boolean
  /** Calls `tick` each second until the result is called. */
  everySecond: (tick: () => void) => () => void
}

type Field = 'email' | 'password' | 'firstName' | 'lastName' | 'newsletter'

const RESEND_SECONDS = 30
const ASK_AGAIN_SECONDS = 10
const CODE_LENGTH = 6
const CODE_REFUSALS = ['BAD_CODE', 'CODE_EXPIRED']
const MIN_PASSWORD = 8
const EMAIL_PATTERN = /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/

export type SignInFlow = ReturnType<typeof createSignInFlow>

export function createSignInFlow({ bridge, signedIn, online, everySecond }: SignInWorld) {
  const store = createStore<SignInState>(() => ({
    step: 'start',
    providers: { password: true },
    email: '',
    password: '',
    code: '',
    refusedCode: null,
    firstName: '',
    lastName: '',
    newsletter: false,
    error: null,
    notice: null,
    busy: false,
    oauthProvider: null,
    oauthCodeReady: false,
    oauthCode: '',
    oauthSubmitting: false,
    resendCountdown: 0,
    online,
  }))
  const { getState: get, setState: set } = store
  let pendingUser: UserRecord | null = null // signed in by code, and asked for a name
  let stopCountdown = () => {}
  let latestRequest = 0
  let successes = 0
  let askingProviders: Promise<void> | null = null
  let knowsProviders = false // the last answer was one

  const goTo = (step: SignInStep, notice: string | null = null) => set({ step, notice, error: null })
  const refuse = (error: string) => set({ error })
  const address = () => get().email.trim().toLowerCase()

  /**
   * One service request of the form. A typed code is sent even while another request runs, so two
   * answers may come: a failure counts for the latest request only, and the first success ends both.
   * Whoever has gone to another step meanwhile is not told of a failure; `stayed` is for the successes.
   */
  const request: SignInRequest = async (send, succeed) => {
    if (!bridge) return refuse(tAppAuth('needsDesktop'))
    latestRequest += 1
    const own = { request: latestRequest, successes, step: get().step }
    set({ error: null, refusedCode: null, busy: true })
    const { code } = get()
    let ended = false
    try {
      const answer = await send(bridge)
      if (own.successes !== successes) return
      ended = answer.ok || own.request === latestRequest
      const stayed = own.step === get().step
      if (answer.ok) {
        successes += 1
        succeed(answer.data, stayed)
      } else if (ended && stayed && answer.code !== 'CANCELLED') {
        refuse(answer.error)
        if (CODE_REFUSALS.includes(answer.code ?? '')) set({ refusedCode: code })
      }
    } finally {
      if (ended || own.request === latestRequest) set({ busy: false })
    }
  }

  function hasEmail() {
    const valid = EMAIL_PATTERN.test(address())
    if (!valid) refuse(tAppAuth('invalidEmail'))
    return valid
  }

  function waitBeforeResending() {
    stopCountdown()
    set({ resendCountdown: RESEND_SECONDS })
    stopCountdown = everySecond(() => {
      const left = get().resendCountdown - 1
      set({ resendCountdown: left })
      if (left <= 0) stopCountdown()
    })
  }

  async function requestCode() {
    if (!hasEmail()) return
    const email = address()
    await request(
      ({ auth }) => auth.requestCode(email),
      (_, stayed) => {
        if (!stayed) return
        set({ code: '' })
        waitBeforeResending()
        goTo('code', tAppAuth('codeSent', { email }))
      },
    )
  }

  async function verifyCode() {
    const { code, newsletter } = get()
    if (code.length !== CODE_LENGTH) return refuse(tAppAuth('codeDigits'))
    await request(
      ({ auth }) => auth.verifyCode({ email: address(), code, newsletter }),
      ({ user, created }) => {
        if (!created && user.firstName) return signedIn(user, 'code')
        pendingUser = user
        goTo('name')
      },
    )
  }

  async function saveName() {
    const firstName = get().firstName.trim()
    if (!firstName) return skipName()
    if (!pendingUser) return
    await request(
      ({ account }) => account.update({ firstName, lastName: get().lastName.trim() }),
      ({ user }) => signedIn(user, 'code', true),
    )
  }

  function skipName() {
    if (!pendingUser) return
    successes += 1 // a name being saved must not sign in a second time
    signedIn(pendingUser, 'code', true)
  }

  async function logIn() {
    const { password } = get()
    if (!hasEmail()) return
    if (password.length < MIN_PASSWORD) return refuse(tAppAuth('passwordLength'))
    await request(
      ({ auth }) => auth.login(address(), password),
      ({ user }) => signedIn(user, 'password'),
    )
  }

  async function register() {
    const { password, newsletter } = get()
    if (!hasEmail()) return
    const firstName = get().firstName.trim()
    const lastName = get().lastName.trim()
    if (!firstName || !lastName) return refuse(tAppAuth('nameRequired'))
    if (password.length < MIN_PASSWORD) return refuse(tAppAuth('passwordLength'))
    await request(
      ({ auth }) => auth.register({ email: address(), password, firstName, lastName, newsletter }),
      ({ user }) => signedIn(user, 'register', true),
    )
  }

  async function requestReset() {
    if (!hasEmail()) return
    const email = address()
    await request(
      ({ auth }) => auth.forgotPassword(email),
      (_, stayed) => {
        if (!stayed) return
        set({ code: '', password: '' })
        waitBeforeResending()
        goTo('reset', tAppAuth('resetSent', { email }))
      },
    )
  }

  async function resetPassword() {
    const { code, password } = get()
    if (code.length !== CODE_LENGTH) return refuse(tAppAuth('codeDigits'))
    if (password.length < MIN_PASSWORD) return refuse(tAppAuth('newPasswordLength'))
    await request(
      ({ auth }) => auth.resetPassword({ email: address(), code, password }),
      ({ user }) => signedIn(user, 'reset'),
    )
  }

  function askProviders() {
    askingProviders ??= readProviders().finally(() => {
      askingProviders = null
    })
    return askingProviders
  }

  async function readProviders() {
    const answer = await bridge?.auth.providers()
    knowsProviders = answer?.ok === true
    if (answer?.ok) set({ providers: answer.data, online: true })
    else if (answer?.code === 'OFFLINE') set({ online: false })
  }

  async function askProvidersAgain() {
    if (!knowsProviders) await askProviders()
  }

  /** The e-mailed code may be on offer although the service did not answer when the screen was opened. */
  async function begin() {
    if (!hasEmail()) return
    if (!knowsProviders) {
      set({ error: null, busy: true })
      await askProviders()
      set({ busy: false })
      if (get().step !== 'start') return
    }
    if (get().providers.emailCode) await requestCode()
    else goTo('password')
  }

  const browser = browserSignIn({ store, bridge, request, goTo, refuse, signedIn })

  const SUBMIT: Record<SignInStep, () => Promise<void>> = {
    start: begin,
    code: verifyCode,
    name: saveName,
    password: logIn,
    register,
    forgot: requestReset,
    reset: resetPassword,
    oauth: browser.submitCode,
  }

  return {
    store,
    goTo: (step: SignInStep) => goTo(step),
    change: (fields: Partial<Pick<SignInState, Field>>) => set(fields),

    /**
     * Takes what is typed or pasted; in the step that asks for nothing else, six digits are sent at once.
     * The service allows few attempts: none goes to a full code that gets one digit more, nor to a refused one.
     */
    async typeCode(text: string) {
      const digits = text.replace(/\D/g, '')
      const { code: before, refusedCode, step } = get()
      const code = digits.slice(0, CODE_LENGTH)
      if (code === before || (before.length === CODE_LENGTH && digits.length > CODE_LENGTH)) return
      set({ code })
      if (step === 'code' && code.length === CODE_LENGTH && code !== refusedCode) await verifyCode()
    },

    submit: () => SUBMIT[get().step](),
    resend: () => (get().step === 'reset' ? requestReset() : requestCode()),
    skipName,
    startOAuth: browser.start,
    typeOAuthCode: browser.typeCode,
    cancelOAuth: browser.cancel,

    /** Follows host and network while the screen is shown; the result ends it. */
    show() {
      if (!bridge) return () => {}
      void askProviders()
      const stopListening = bridge.auth.onOAuthReady(() => set({ oauthCodeReady: true }))
      let seconds = 0
      const stopAsking = everySecond(() => {
        seconds += 1
        if (seconds % ASK_AGAIN_SECONDS === 0) void askProvidersAgain()
      })
      return () => {
        stopListening()
        stopAsking()
        stopCountdown()
      }
    },

    windowFocused: () => void askProvidersAgain(),

    networkChanged(connected: boolean) {
      if (!bridge) return
      set({ online: connected })
      if (connected) void askProviders()
    },
  }
}
