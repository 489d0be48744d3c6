/*
 * Runs the session module against a fake shell and a local test service, looking both at what it
 * returns and at what lies in the user data folder. Each test begins with a new host; calling
 * `start` again with the shell in use plays a restart, where only the files can carry the session
 * over. The tests share one service, whose latest answer for a route replaces the one before.
 */
import fs from 'node:fs/promises'
import path from 'node:path'
import { beforeEach, expect, test, vi } from 'vitest'
import type { FakeShell } from '../shell/fake'
import type { Shell } from '../shell/types'
import { startTestHost } from './testHost'
import { refuse, send, startTestService, tokenFor } from './testService'

const DAY = 24 * 3600 * 1000
const service = await startTestService()

let shell: FakeShell
let session: typeof import('./session')

/**
 * `facts` replaces parts of the shell, such as its secret store. The api gets its token from the
 * session and calls `clearSession` on a refused one, which the test of a revoked token depends on.
 */
async function start(before?: FakeShell, facts: Partial<Shell> = {}) {
  shell = await startTestHost(facts, before)
  session = await import('./session')
  const { configureApi } = await import('./api')
  configureApi({ token: session.sessionToken, unauthorized: () => session.clearSession() })
}
beforeEach(() => start())

const user = { id: 'u1', email: 'a@b.fr', firstName: 'A', lastName: 'B', createdAt: '' }
/**
 * An empty `savedAt` is accepted, since a stored record is only checked for a text token and a
 * user with a text id.
 */
const record = (token: string) => ({ token, user, savedAt: '' })
const file = (name: string) => path.join(shell.folder('userData'), name)
/**
 * A file that is missing gives null, so `toBeNull` below means deleted or never written.
 */
const readRaw = (name: string) => fs.readFile(file(name), 'utf8').catch(() => null)
/**
 * Has no async methods and says it is unavailable, so the mode is `none`. `seal` is then not
 * called, and an `open` that gives no JSON makes a sealed file count as no session.
 */
const noSeal = { isAvailable: () => false, seal: () => Buffer.from('never'), open: () => '' }

test('a session lasts over a restart, sealed', async () => {
  await session.saveSession(record('t1'))
  expect(await readRaw('session.bin')).not.toContain('t1')
  await start(shell)
  expect(await session.loadSession()).toEqual(record('t1'))
})

// The second save finds clear bytes and deletes `session.bin` instead of writing it. That also
// removes the sealed "old" token, which a later start could otherwise bring back.
test('without a way to seal it, the token never reaches the disk', async () => {
  await session.saveSession(record('old'))
  await start(shell, { secrets: noSeal })
  await session.saveSession(record('t1'))
  expect(await session.sessionToken()).toBe('t1')
  expect(await readRaw('session.bin')).toBeNull()
})

test('a clear file is read, and sealed as soon as that is possible', async () => {
  await fs.mkdir(shell.folder('userData'), { recursive: true })
  await fs.writeFile(file('session.bin'), JSON.stringify(record('t1')))
  await start(shell, { secrets: noSeal })
  expect(await session.sessionToken()).toBe('t1')
  // With a store again, the clear file is reported as `reseal` and saved anew.
  await start(shell)
  expect(await session.sessionToken()).toBe('t1')
  // Resealing runs in the background after the token was given, so the file has to be waited for.
  await vi.waitFor(async () => expect(await readRaw('session.bin')).toMatch(/^sealed:/))
})

test('the session of the former launcher is taken over once', async () => {
  await fs.mkdir(shell.folder('userData'), { recursive: true })
  await fs.writeFile(
    file('tavelin-session.json'),
    JSON.stringify({ token: 't0', userId: 'u0', email: 'x@y.fr' }),
  )
  // Fields the old file lacks become empty texts. The load waits for the sealed save and the
  // deletion, so the next line can look at once.
  expect(await session.loadSession()).toMatchObject({ token: 't0', user: { id: 'u0', firstName: '' } })
  expect(await readRaw('tavelin-session.json')).toBeNull()
  await start(shell)
  expect(await session.sessionToken()).toBe('t0')
})

test('a file sealed by another account is no session', async () => {
  await fs.mkdir(shell.folder('userData'), { recursive: true })
  // The text doesn't begin with "{", so it goes to the store to be opened rather than being read
  // as clear JSON.
  await fs.writeFile(file('session.bin'), 'foreign')
  expect(await session.loadSession()).toBeNull()
})

test('signing out wins over a save under way', async () => {
  const saving = session.saveSession(record('t1'))
  // `clearSession` empties the memory before sealing ends. When the save's turn to write comes,
  // its record is no longer the current one and it writes nothing.
  await Promise.all([saving, session.clearSession()])
  expect([await session.loadSession(), await readRaw('session.bin')]).toEqual([null, null])
})

test('signing out holds even when the file cannot be deleted', async () => {
  await session.saveSession(record('t1'))
  // When removal fails, the file is emptied instead, and an empty file holds no session for the
  // next start.
  vi.spyOn(fs, 'rm').mockRejectedValueOnce(new Error('EPERM'))
  await session.clearSession()
  await start(shell)
  expect(await session.loadSession()).toBeNull()
})

// Renewal is due in the last 7 days: 6 days left is inside, 8 is too early, and a token that ended
// a second ago is not sent for renewal.
test.each([
  ['6 days', 6 * DAY, true],
  ['8 days', 8 * DAY, false],
  ['no time', -1000, false],
])('a token with %s left', (_left, ms, renewed) => {
  expect(session.shouldRefresh(tokenFor(ms))).toBe(renewed)
})

test('a token is renewed, unless the user signs out meanwhile', async () => {
  const renewed = tokenFor(30 * DAY)
  await session.saveSession(record(tokenFor(DAY)))
  // A token that isn't text is ignored and the session stays as it was, still due for the second
  // try.
  service.on('POST /auth/refresh', { token: 7 })
  expect(await session.refreshSessionIfNeeded()).toBe(false)
  service.on('POST /auth/refresh', { token: renewed })
  expect(await session.refreshSessionIfNeeded()).toBe(true)
  // The answer named no user, so the known one is kept.
  expect(await session.loadSession()).toMatchObject({ token: renewed, user })

  // The token just stored has 30 days left, so one with a day left is needed to make renewal due
  // again.
  await session.saveSession(record(tokenFor(DAY)))
  service.on('POST /auth/refresh', async (response) => {
    await session.clearSession()
    send(response, 200, { token: renewed })
  })
  // After the answer the current token is compared with the one sent; signed out, there is none,
  // and the renewed token is dropped.
  expect(await session.refreshSessionIfNeeded()).toBe(false)
  expect(await session.loadSession()).toBeNull()
})

test('a revoked token ends the session', async () => {
  await session.saveSession(record(tokenFor(DAY)))
  service.on('POST /auth/refresh', refuse(401))
  await session.refreshSessionIfNeeded()
  expect(await session.loadSession()).toBeNull()
})
