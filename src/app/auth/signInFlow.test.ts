import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { ApiResult } from '../../../shared/bridge/results'
import type { UserRecord } from '../../../shared/tavelin-api'
import {
  type BridgeMethods,
  createFakeHost,
  FAKE_ACCOUNT,
  FAKE_USER,
  type FakeHost,
  succeed,
} from '../../bridge/fake'
import { formatOAuthCode } from './browserSignIn'
import { createSignInFlow, type SignInFlow } from './signInFlow'

let host: FakeHost
let flow: SignInFlow
let signedIn: ReturnType<typeof vi.fn<(user: UserRecord, method: string, created?: boolean) => void>>
let clocks: Set<() => void>
const passSecond = () => {
  for (const tick of [...clocks]) tick()
}

const state = () => flow.store.getState()
const fail = async (error: string, code = 'BAD_CODE'): Promise<ApiResult<never>> => ({
  ok: false,
  error,
  code,
})
const nobody = { ...FAKE_USER, firstName: '' }

async function open(auth: BridgeMethods['auth'] = {}, account: BridgeMethods['account'] = {}) {
  host = createFakeHost({
    auth: { providers: () => succeed({ password: true, emailCode: true }), ...auth },
    account,
  })
  signedIn = vi.fn()
  clocks = new Set()
  flow = createSignInFlow({
    bridge: host.bridge,
    signedIn,
    online: true,
    everySecond(tick) {
      clocks.add(tick)
      return () => clocks.delete(tick)
    },
  })
  flow.show()
  await Promise.resolve()
  await Promise.resolve()
}

beforeEach(() => open())

describe('e-mailed code', () => {
  test('the address is sent trimmed and in lower case, and stays as it was typed', async () => {
    flow.change({ email: ' Ana@Exemple.FR ' })
    await flow.submit()
    expect(host.callsOf('auth.requestCode')).toEqual([['ana@exemple.fr']])
    expect(state()).toMatchObject({
      step: 'code',
      email: ' Ana@Exemple.FR ',
      busy: false,
      resendCountdown: 30,
    })
    expect(state().notice).toContain('ana@exemple.fr')
  })

  test('a pasted code is cleaned, cut and sent at once', async () => {
    await open({ verifyCode: () => succeed({ user: FAKE_USER, created: false }) })
    flow.change({ email: 'ana@exemple.fr', newsletter: true })
    flow.goTo('code')
    await flow.typeCode('12 34-5')
    expect(signedIn).not.toHaveBeenCalled()
    await flow.typeCode('12 34-56 7')
    expect(host.callsOf('auth.verifyCode')).toEqual([
      [{ email: 'ana@exemple.fr', code: '123456', newsletter: true }],
    ])
    expect(signedIn).toHaveBeenCalledExactlyOnceWith(FAKE_USER, 'code')
  })

  test.each([
    { name: 'a new account', answer: { user: FAKE_USER, created: true } },
    { name: 'an account without a first name', answer: { user: nobody, created: false } },
  ])('$name is asked for a name', async ({ answer }) => {
    await open({ verifyCode: () => succeed(answer) }, { update: () => succeed(FAKE_ACCOUNT) })
    flow.goTo('code')
    await flow.typeCode('123456')
    expect(state().step).toBe('name')

    flow.change({ lastName: 'Morel' })
    await flow.submit() // a last name alone is not worth a request
    expect(host.callsOf('account.update')).toEqual([])
    expect(signedIn).toHaveBeenLastCalledWith(answer.user, 'code', true)

    flow.change({ firstName: ' Ana ' })
    await flow.submit()
    expect(host.callsOf('account.update')).toEqual([[{ firstName: 'Ana', lastName: 'Morel' }]])
    expect(signedIn).toHaveBeenLastCalledWith(FAKE_ACCOUNT.user, 'code', true)
  })

  test.each([{ order: [0, 1] }, { order: [1, 0] }])(
    'a code sent twice signs in once, and the refused twin says nothing ($order)',
    async ({ order }) => {
      const answers: ((answer: ApiResult<{ user: UserRecord; created: boolean }>) => void)[] = []
      await open({ verifyCode: () => new Promise((done) => answers.push(done)) })
      flow.goTo('code')
      const both = [flow.typeCode('123456'), flow.submit()]
      const outcomes = [await succeed({ user: FAKE_USER, created: true }), await fail('Code incorrect.')]
      for (const index of order) {
        answers[index]!(outcomes[index]!)
        await both[index]
      }
      expect(state()).toMatchObject({ step: 'name', error: null, busy: false })
    },
  )

  test('an answer that comes late neither moves the user nor signs in twice', async () => {
    const answers: (() => void)[] = []
    const later =
      <T>(data: T) =>
      () =>
        new Promise<ApiResult<T>>((done) => answers.push(() => done({ ok: true, data })))
    await open(
      { requestCode: later(null), verifyCode: () => succeed({ user: nobody, created: true }) },
      { update: later(FAKE_ACCOUNT) },
    )
    flow.change({ email: 'ana@exemple.fr', firstName: 'Ana' })
    const asked = flow.submit()
    flow.goTo('password')
    answers[0]!()
    await asked
    expect(state()).toMatchObject({ step: 'password', busy: false })

    flow.goTo('code')
    await flow.typeCode('123456')
    const saving = flow.submit()
    flow.skipName()
    answers[1]!()
    await saving
    expect(signedIn).toHaveBeenCalledExactlyOnceWith(nobody, 'code', true)
  })

  test('a refused code costs no second attempt until another one is typed', async () => {
    await open({ verifyCode: () => fail('Code incorrect.') })
    flow.goTo('code')
    for (const text of ['123456', '1234567', '0123456', '123456x', '12345', '123456', '123457']) {
      await flow.typeCode(text)
    }
    expect(host.callsOf('auth.verifyCode')).toMatchObject([[{ code: '123456' }], [{ code: '123457' }]])
    expect(state()).toMatchObject({ code: '123457', refusedCode: '123457', error: 'Code incorrect.' })
  })

  test('it can be sent again after 30 seconds', async () => {
    flow.change({ email: 'ana@exemple.fr' })
    await flow.submit()
    for (let second = 0; second < 30; second++) passSecond()
    expect(state().resendCountdown).toBe(0)
    passSecond()
    expect(state().resendCountdown).toBe(0)
    await flow.resend()
    expect(host.callsOf('auth.requestCode')).toHaveLength(2)
    expect(state().resendCountdown).toBe(30)
  })
})

describe('refused without a request', () => {
  const person = { email: 'ana@exemple.fr', password: '12345678', firstName: 'Ana', lastName: 'Morel' }
  test.each([
    { step: 'start', fields: { email: 'ana@exemple.f' }, error: 'Adresse e-mail invalide.' },
    { step: 'forgot', fields: { email: 'ana morel@exemple.fr' }, error: 'Adresse e-mail invalide.' },
    { step: 'code', fields: {}, error: 'Le code contient 6 chiffres.' },
    {
      step: 'password',
      fields: { ...person, password: '1234567' },
      error: 'Le mot de passe doit contenir au moins 8 caractères.',
    },
    {
      step: 'register',
      fields: { ...person, lastName: ' ', password: '' },
      error: 'Indiquez votre prénom et votre nom.',
    },
    { step: 'reset', fields: person, error: 'Le code contient 6 chiffres.' },
    { step: 'oauth', fields: {}, error: 'Le code de connexion contient 8 lettres et chiffres.' },
  ] as const)('$step: $error', async ({ step, fields, error }) => {
    flow.goTo(step)
    flow.change(fields)
    await flow.submit()
    expect(state()).toMatchObject({ step, error })
    expect(host.calls.map(({ method }) => method)).toEqual(['auth.providers', 'auth.onOAuthReady'])
  })
})

test('password, registration and reset send what the form holds', async () => {
  const signIn = () => succeed({ user: FAKE_USER })
  await open({ login: signIn, register: signIn, resetPassword: signIn })
  flow.change({
    email: 'Ana@exemple.fr',
    password: ' secret ',
    firstName: ' Ana',
    lastName: 'Morel',
    newsletter: true,
  })
  flow.goTo('password')
  await flow.submit()
  flow.goTo('register')
  await flow.submit()
  flow.goTo('forgot')
  await flow.submit()
  expect(state()).toMatchObject({ step: 'reset', password: '', code: '' })
  await flow.typeCode('123456') // here the password is still to come
  flow.change({ password: 'tout neuf' })
  await flow.submit()
  const email = 'ana@exemple.fr'
  expect(host.calls.slice(2)).toEqual([
    { method: 'auth.login', args: [email, ' secret '] },
    {
      method: 'auth.register',
      args: [{ email, password: ' secret ', firstName: 'Ana', lastName: 'Morel', newsletter: true }],
    },
    { method: 'auth.forgotPassword', args: [email] },
    { method: 'auth.resetPassword', args: [{ email, code: '123456', password: 'tout neuf' }] },
  ])
  expect(signedIn.mock.calls.map(([, method, created]) => [method, created])).toEqual([
    ['password', undefined],
    ['register', true],
    ['reset', undefined],
  ])
})

describe('browser sign-in', () => {
  let answer: (result: ApiResult<{ user: UserRecord }>) => void
  let waiting: Promise<void>

  beforeEach(async () => {
    await open({
      oauth: () =>
        new Promise((done) => {
          answer = done
        }),
    })
    waiting = flow.startOAuth('google')
    host.emit('auth.onOAuthReady')
  })

  test('the typed code is sent once complete, and may be typed again', async () => {
    expect(state()).toMatchObject({ step: 'oauth', busy: true, oauthCodeReady: true })
    await flow.typeOAuthCode('abcd ef')
    await flow.typeOAuthCode('abcd efgh')
    expect(host.callsOf('auth.submitOAuthCode')).toEqual([['ABCD-EFGH']])
    expect(state().step).toBe('oauth')
    answer(await succeed({ user: FAKE_USER }))
    await waiting
    expect(signedIn).toHaveBeenCalledExactlyOnceWith(FAKE_USER, 'google')
  })

  test('a failure goes back to the start and says why', async () => {
    answer(await fail('Connexion expirée : recommencez.', 'OAUTH'))
    await waiting
    expect(state()).toMatchObject({ step: 'start', error: 'Connexion expirée : recommencez.', busy: false })
  })

  test('cancelling goes back at once, without a word', async () => {
    flow.cancelOAuth()
    expect(state()).toMatchObject({ step: 'start', busy: true })
    answer(await fail('Connexion annulée.', 'CANCELLED'))
    await waiting
    expect(state()).toMatchObject({ step: 'start', error: null, busy: false })
  })
})

test('the ways to sign in are asked for until the service tells them, and before the first step', async () => {
  let reachable = false
  const providers = () =>
    reachable ? succeed({ password: true, emailCode: true }) : fail('Hors ligne', 'OFFLINE')
  await open({ providers })
  expect(state().online).toBe(false)
  flow.change({ email: 'ana@exemple.fr' })
  await flow.submit()
  expect(state().step).toBe('password')
  const asked = () => host.callsOf('auth.providers').length
  const settle = () => new Promise((done) => setTimeout(done))
  flow.windowFocused()
  await settle()
  for (let second = 0; second < 10; second++) passSecond()
  await settle()
  expect(asked()).toBe(4)

  reachable = true
  flow.goTo('start')
  await flow.submit()
  expect(state().step).toBe('code')
  flow.windowFocused()
  expect(asked()).toBe(5)
})

test('one-time codes as they are shown', () => {
  expect(['abcd', 'abcde', 'ab-cd efgh9', 'é'].map(formatOAuthCode)).toEqual([
    'ABCD',
    'ABCD-E',
    'ABCD-EFGH',
    '',
  ])
})
