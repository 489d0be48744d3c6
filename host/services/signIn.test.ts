/*
 * Checks how typed codes and sign-in links are read, how a stored session is checked with the
 * service, and how a sign-in through the browser ends. The service's handlers often act in the
 * middle of a request, signing out, signing in as someone else or cancelling, to bring about the
 * races on purpose. Results are read from the returned answer, the stored session, the links the
 * fake shell opened and the requests the service received.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import type { FakeShell } from '../shell/fake'
import { normalizeOAuthCode, parseAuthDeepLink } from './oauth'
import { startTestHost } from './testHost'
import { refuse, send, startTestService } from './testService'

const service = await startTestService()
/**
 * Exactly 16 characters, which is accepted; the link test below shows 15 being refused.
 */
const STATE = 'state-of-16-char'
const user = { id: 'u1', email: 'a@b.fr', firstName: 'A', lastName: 'B', createdAt: '' }
const other = { ...user, id: 'u2' }

let shell: FakeShell
let signIn: typeof import('./signIn')
let session: typeof import('./session')

beforeEach(async () => {
  shell = await startTestHost()
  signIn = await import('./signIn')
  session = await import('./session')
  const { configureApi } = await import('./api')
  // These hooks use the same session module that the tests read, so a token refused by the service
  // ends the session checked below.
  configureApi({ token: session.sessionToken, unauthorized: () => void session.clearSession() })
  // The service is shared by the whole file, so its list of requests is emptied for the test that
  // looks at the claims.
  service.received.length = 0
})

/**
 * Stores a session directly, without going through a sign-in.
 */
const signedIn = (token: string, who = user) => session.saveSession({ token, user: who, savedAt: '' })

// Case, a space and a dash don't matter. Refused are the digit 1, the letter O, a text of seven
// letters, and a number even if it has eight digits.
test.each([
  ['abcd-efgh', 'ABCDEFGH'],
  ['ABCD EFGH', 'ABCDEFGH'],
  ['ABCDEFG1', null],
  ['ABCDEFGO', null],
  ['ABCDEFG', null],
  [12345678, null],
])('the typed code %j is read as %j', (typed, code) => {
  expect(normalizeOAuthCode(typed)).toBe(code)
})

// The state decides whether a link counts. One with a missing or malformed code is still
// recognised, with `code` null, while a short state, another scheme or another target gives null.
test.each([
  [`tavelin://auth?state=${STATE}&code=abcdefgh`, { state: STATE, code: 'ABCDEFGH' }],
  [`tavelin://auth/?state=${STATE}`, { state: STATE, code: null }],
  [`tavelin:auth?state=${STATE}&code=1`, { state: STATE, code: null }],
  ['tavelin://auth?state=fifteen-letters', null],
  [`https://auth?state=${STATE}`, null],
  [`tavelin://open?state=${STATE}`, null],
  ['no link', null],
])('the link %s', (url, parsed) => {
  expect(parseAuthDeepLink(url)).toEqual(parsed)
})

describe('the stored session', () => {
  test('is checked, with the user as the service knows them now', async () => {
    // Nobody being signed in is a successful check with no data, not an error.
    expect(await signIn.checkSession()).toEqual({ ok: true, data: null })
    await signedIn('t1')
    const account = { user: { ...user, firstName: 'Anne' }, passwordSet: true }
    service.on('GET /account', account)
    expect(await signIn.checkSession()).toEqual({
      ok: true,
      data: { user: account.user, account, offline: false },
    })
    // The fresh user is also written into the session, not only returned.
    expect((await session.loadSession())?.user.firstName).toBe('Anne')
  })

  // A fault of the service must not sign the user out. "[1]" is valid JSON but not a record, and
  // counts like a breakdown.
  test.each([
    ['breaks down', refuse(500)],
    ['answers nonsense', refuse(200, '[1]')],
  ])('goes on with the last known user when the service %s', async (_fault, answer) => {
    await signedIn('t1')
    service.on('GET /account', answer)
    expect(await signIn.checkSession()).toEqual({ ok: true, data: { user, account: null, offline: true } })
  })

  // Both end the session, but only the suspension is reported as an error with the service's text;
  // a refused token gives the same result as nobody being signed in.
  test('ends when the account is suspended or the token refused', async () => {
    await signedIn('t1')
    service.on('GET /account', refuse(403, { code: 'SUSPENDED', error: 'Compte suspendu' }))
    expect(await signIn.checkSession()).toMatchObject({ ok: false, error: 'Compte suspendu' })
    expect(await session.loadSession()).toBeNull()
    await signedIn('t2')
    service.on('GET /account', refuse(401))
    expect(await signIn.checkSession()).toEqual({ ok: true, data: null })
    expect(await session.loadSession()).toBeNull()
  })

  // The late answer belongs to the token t1 and must neither end nor overwrite the session of t2.
  test.each([
    ['a refusal', 401],
    ['a success', 200],
  ])('%s that comes after signing in as someone else leaves that session alone', async (_name, status) => {
    await signedIn('t1')
    service.on('GET /account', async (response, { headers }) => {
      // Comes first, so that a request with the new token is answered without signing in once
      // more. Only this branch returns the other user, which shows that the check was made again
      // with t2.
      if (headers.authorization === 'Bearer t2') return send(response, 200, { user: other })
      await signedIn('t2', other)
      send(response, status, { user })
    })
    expect(await signIn.checkSession()).toMatchObject({ data: { user: other, offline: false } })
    expect(await session.loadSession()).toMatchObject({ token: 't2', user: other })
  })

  // The answer is a success, yet saving its user would sign in again somebody who has just left.
  test('does not come back when the user signs out during the check', async () => {
    await signedIn('t1')
    service.on('GET /account', async (response) => {
      await session.clearSession()
      send(response, 200, { user })
    })
    expect(await signIn.checkSession()).toEqual({ ok: true, data: null })
    expect(await session.loadSession()).toBeNull()
  })
})

test('an answer without token or user signs nobody in', async () => {
  // In turn: no record at all, no token, no user, and a user that is only a text.
  for (const data of [null, { user }, { token: 't' }, { token: 't', user: 'x' }]) {
    expect(await signIn.storeAuth({ ok: true, data })).toEqual({
      ok: false,
      error: 'Réponse du serveur illisible',
    })
  }
  expect(await session.loadSession()).toBeNull()
})

describe('signing in through the browser', () => {
  const page = 'https://accounts.google.com/o?x=1'
  // The query is part of the route's name here, so a poll with another state would not get this
  // answer.
  const poll = `GET /auth/oauth/poll?state=${STATE}`

  // By default the poll stays pending, so a sign-in lasts until the test ends it by a link, a code
  // or a cancel. Tests replace single answers after this.
  beforeEach(() => {
    service.on('POST /auth/oauth/start', { url: page, state: STATE })
    service.on(poll, { status: 'pending' })
    service.on('POST /auth/oauth/claim', { token: 't1', user })
  })
  // Waits until the service has named the page and the shell has opened it. The list must hold
  // that page alone, so opening it twice would fail too.
  const browserOpened = () => expect.poll(() => shell.links).toEqual([page])

  // The allowed host name is not enough as the beginning of a longer host or as part of a path,
  // and the scheme must be https. A missing address is refused in the same way.
  test.each([
    ['http://accounts.google.com/'],
    ['https://accounts.google.com.evil.example/'],
    ['https://evil.example/https://accounts.google.com/'],
    [undefined],
  ])('never opens %s', async (url) => {
    service.on('POST /auth/oauth/start', { url, state: STATE })
    expect(await signIn.startOAuth('google', false)).toMatchObject({
      code: 'OAUTH',
      error: 'Adresse de connexion inattendue',
    })
    // A provider that isn't known is refused as invalid input, with another code than a bad
    // address.
    expect(await signIn.startOAuth('other', false)).toMatchObject({ code: 'VALIDATION' })
    expect(shell.links).toEqual([])
  })

  test('a link of this sign-in ends it, one of another does nothing', async () => {
    const waiting = signIn.startOAuth('google', true)
    await browserOpened()
    // True says that the link was one for signing in, not that it fitted: this one has a valid
    // state of 16 characters, but not the state being waited for.
    expect(signIn.handleAuthDeepLink('tavelin://auth?state=another-state-16&code=ABCDEFGH')).toBe(true)
    expect(signIn.handleAuthDeepLink(`tavelin://auth?state=${STATE}&code=ABCDEFGH`)).toBe(true)
    expect(await waiting).toEqual({ ok: true, data: { user } })
    expect(await session.sessionToken()).toBe('t1')
    expect(signIn.pendingOAuth).toBeNull()
    // The foreign link caused no claim; only the matching code reached the service, once.
    const claims = service.received.filter(({ route }) => route.endsWith('claim'))
    expect(claims.map(({ body }) => body)).toEqual([{ state: STATE, code: 'ABCDEFGH' }])
  })

  test('a wrong code can be typed again; a used-up request cannot', async () => {
    // No sign-in is under way yet, so even a well-formed code has nothing to belong to.
    expect(await signIn.submitOAuthCode('ABCDEFGH')).toMatchObject({ code: 'OAUTH' })
    const waiting = signIn.startOAuth('google', false)
    await browserOpened()
    expect(await signIn.submitOAuthCode('ABC')).toMatchObject({ code: 'VALIDATION' })
    service.on('POST /auth/oauth/claim', refuse(400, { error: 'Code incorrect.', code: 'BAD_CODE' }))
    expect(await signIn.submitOAuthCode('ABCDEFGH')).toMatchObject({ code: 'BAD_CODE' })
    // After the malformed code and the wrong one, the sign-in is still open for another try.
    expect(signIn.pendingOAuth).not.toBeNull()
    service.on('POST /auth/oauth/claim', refuse(410, { error: 'Trop tard.' }))
    expect(await signIn.submitOAuthCode('ABCDEFGH')).toMatchObject({ error: 'Trop tard.' })
    // The 410 ends the waiting call as well, with the service's text but the code `OAUTH`.
    expect(await waiting).toEqual({ ok: false, error: 'Trop tard.', code: 'OAUTH' })
  })

  test('a poll that says "expired" waits for the code being exchanged', async () => {
    // Replaced when the claim arrives, and looked up only when the timer fires, so the held answer
    // is sent 50 ms after the poll said "expired".
    let claimed = () => {}
    service.on('POST /auth/oauth/claim', (response) => {
      claimed = () => send(response, 200, { token: 't1', user })
    })
    const waiting = signIn.startOAuth('google', false)
    await browserOpened()
    // Not awaited here: the claim is only answered after the poll below, so waiting now would
    // never end.
    const typed = signIn.submitOAuthCode('ABCDEFGH')
    service.on(poll, (response) => {
      send(response, 200, { status: 'expired' })
      setTimeout(() => claimed(), 50)
    })
    // Brings on the next poll while the claim is still open.
    signIn.pendingOAuth?.wake()
    // The one who typed the code only learns that it was accepted; the user is given to the call
    // that started the sign-in.
    expect(await typed).toEqual({ ok: true, data: null })
    expect(await waiting).toEqual({ ok: true, data: { user } })
  })

  // The handler cancels before it answers, so a valid page arrives for a sign-in that is already
  // over.
  test('cancelled before the service has named the page, no browser opens', async () => {
    service.on('POST /auth/oauth/start', (response) => {
      signIn.cancelOAuth()
      send(response, 200, { url: page, state: STATE })
    })
    expect(await signIn.startOAuth('google', false)).toMatchObject({ code: 'CANCELLED' })
    expect(shell.links).toEqual([])
  })

  // The poll still says pending, so both calls can only end by being cancelled.
  test('cancelling answers at once, and a new sign-in cancels the one before', async () => {
    const first = signIn.startOAuth('google', false)
    await browserOpened()
    const second = signIn.startOAuth('apple', false)
    expect(await first).toMatchObject({ code: 'CANCELLED' })
    // By now this is the second sign-in, as the first has already been answered.
    signIn.pendingOAuth?.cancel()
    expect(await second).toMatchObject({ code: 'CANCELLED' })
    expect(await session.loadSession()).toBeNull()
  })
})
