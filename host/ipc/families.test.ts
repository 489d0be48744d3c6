import path from 'node:path'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { startTestHost } from '../services/testHost'
import { refuse, startTestService } from '../services/testService'
import type { FakeShell } from '../shell/fake'

const service = await startTestService()
const user = { id: 'u1', email: 'a@b.fr', firstName: 'A', lastName: 'B', createdAt: '' }

let shell: FakeShell
let session: typeof import('../services/session')
let queue: () => { name: string; props?: Record<string, unknown> }[]

beforeEach(async () => {
  shell = await startTestHost()
  const { configureChannels } = await import('./channel')
  configureChannels({ isTrustedUrl: () => true })
  session = await import('../services/session')
  const { configureApi } = await import('../services/api')
  configureApi({ token: session.sessionToken, unauthorized: () => void session.clearSession() })
  ;(await import('./account')).registerAccountChannels()
  ;(await import('./ai')).registerAiChannels()
  ;(await import('./auth')).registerAuthChannels()
  ;(await import('./projects')).registerProjectsChannels()
  ;(await import('./settings')).registerSettingsChannels()
  ;(await import('./support')).registerSupportChannels()
  ;(await import('./telemetry')).registerTelemetryChannels()
  ;(await import('./workshop')).registerWorkshopChannels()
  const { telemetry } = await import('../services/telemetry/state')
  queue = () => telemetry.queue
  service.received.length = 0
})

describe('the AI architect', () => {
  const request = { requestId: 'request-1', prompt: 'une maison' }

  test('a cancelled request answers at once, and the service is told', async () => {
    service.on('POST /ai/command', () => {})
    service.on('POST /ai/cancel', { state: 'cancelled' })
    const command = shell.call('ai:command', request)
    await expect.poll(() => service.received).toHaveLength(1)
    expect(await shell.call('ai:cancel', 'request-1')).toEqual({ ok: true, data: { state: 'cancelled' } })
    expect(await command).toMatchObject({ code: 'CANCELLED' })
    expect(queue()).toMatchObject([{ props: { kind: 'command', ok: false, code: 'CANCELLED' } }])
  })

  test.each([
    [503, 2],
    [404, 1],
  ])('a cancel answered %i is sent %i times', async (status, times) => {
    service.on('POST /ai/cancel', refuse(status))
    await shell.call('ai:cancel', 'request-1')
    expect(service.received).toHaveLength(times)
  })

  test('an id of no request is refused', async () => {
    expect(await shell.call('ai:cancel', 'abc')).toEqual({
      ok: false,
      error: 'Demande inconnue',
      code: 'VALIDATION',
    })
    expect(service.received).toEqual([])
  })

  test.each([
    ['House-Planner-2', 'planner'],
    ['claude-x', 'claude'],
    ['my-qwen', 'sorvel'],
    [undefined, 'llm'],
  ])('the model %s is counted as %s, without a word of the request', async (model, kind) => {
    service.on('POST /ai/command', { model, message: 'secret' })
    await shell.call('ai:command', request)
    expect(queue()).toMatchObject([{ props: { kind, ok: true, ms: expect.any(Number) } }])
    expect(JSON.stringify(queue())).not.toMatch(/secret|maison/)
  })
})

test('requests reach the routes of the service', async () => {
  await shell.call('workshop:list', { q: 'villa bois', page: 0, tag: '' })
  await shell.call('workshop:list')
  await shell.call('workshop:get', 'a/../b c')
  await shell.call('workshop:like', 'a', true)
  await shell.call('workshop:like', 'a', false)
  await shell.call('support:reply', 't1', 'merci')
  expect(service.routes()).toEqual([
    'GET /workshop/items?q=villa+bois&page=0',
    'GET /workshop/items',
    'GET /workshop/items/a%2F..%2Fb%20c',
    'POST /workshop/items/a/like',
    'DELETE /workshop/items/a/like',
    'POST /support/tickets/t1/messages',
  ])
})

describe('the account', () => {
  const signedIn = (token = 't1') => session.saveSession({ token, user, savedAt: '' })

  test('a new password brings a new token, unless the user has signed out meanwhile', async () => {
    service.on('POST /account/password', { token: 't2' })
    await signedIn()
    await shell.call('account:password', { currentPassword: 'a', newPassword: 'b' })
    expect(await session.loadSession()).toMatchObject({ token: 't2', user })
    service.on('POST /account/password', async (response) => {
      await session.clearSession()
      response.end('{"token":"t3"}')
    })
    await shell.call('account:password', { currentPassword: 'a', newPassword: 'b' })
    expect(await session.loadSession()).toBeNull()
  })

  test('newsletter choices are yes or no', async () => {
    expect(await shell.call('account:newsletter', { subscribed: 'yes' })).toEqual({
      ok: false,
      error: 'Choix invalide',
      code: 'VALIDATION',
    })
    await shell.call('account:newsletter', { subscribed: true, via: 'elsewhere' })
    expect(service.received.map(({ body }) => body)).toEqual([
      { subscribed: true, source: 'app', via: 'account' },
    ])
  })

  test('deleting it signs out only when the service has done it', async () => {
    await signedIn()
    service.on('POST /account/delete', refuse(403))
    await shell.call('account:delete', { confirm: 'SUPPRIMER', password: 'x' })
    expect(await session.loadSession()).not.toBeNull()
    service.on('POST /account/delete', {})
    await shell.call('account:delete', { confirm: 'SUPPRIMER' })
    expect(await session.loadSession()).toBeNull()
  })

  test('a code that made the account says so; a wrong password signs nobody out', async () => {
    service.on('POST /auth/email-code/verify', { token: 't1', user, created: true })
    expect(await shell.call('auth:email-verify', { email: 'a@b.fr', code: '123456', newsletter: 1 })).toEqual(
      {
        ok: true,
        data: { user, created: true },
      },
    )
    expect(service.received[0]?.body).toEqual({
      email: 'a@b.fr',
      code: '123456',
      source: 'app',
      newsletter: false,
    })
    service.on('POST /auth/login', refuse(401, { error: 'E-mail ou mot de passe incorrect.' }))
    expect(await shell.call('auth:login', { email: '', password: '' })).toMatchObject({ status: 401 })
    expect(await session.sessionToken()).toBe('t1')
  })
})

test('the page changes its own settings, never which files it can reach', async () => {
  const patch = {
    units: 'mm',
    language: 'en',
    projectsFolder: '/',
    recent: ['/etc/a.tavelin'],
    lastOpenedPath: '/x',
  }
  expect(await shell.call('settings:update', patch)).toMatchObject({
    data: { units: 'mm', projectsFolder: null, recent: [], lastOpenedPath: null },
  })
  const { getLang } = await import('../services/i18n')
  expect(getLang()).toBe('en')
  await shell.call('telemetry:track', 'home_shown')
  expect(queue()).toHaveLength(1)
  await shell.call('settings:update', { telemetry: false })
  expect(queue()).toHaveLength(0)
})

test('crash reports of the page are cut, and only of known kinds', async () => {
  const { telemetry } = await import('../services/telemetry/state')
  await shell.call('telemetry:crash', { kind: 'made-up', message: 'x' })
  await shell.call('telemetry:crash', null)
  await shell.call('telemetry:crash', { kind: 'js-error', message: 'x', screen: 'cellar' })
  const reports = [...telemetry.crashes.values()]
  expect(reports).toMatchObject([{ kind: 'js-error', process: 'renderer', message: 'x' }])
  expect(reports[0]).not.toHaveProperty('screen')
})

test('the window waits while the user chooses where to save', async () => {
  const { closeGuard } = await import('../services/closeGuard')
  const proceed = vi.fn()
  closeGuard.configure({ ask: () => {}, proceed })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  let choose = (_file: string) => {}
  const dialog = vi.spyOn(shell, 'pickSaveFile')
  dialog.mockReturnValue(new Promise((resolve) => (choose = resolve)))
  closeGuard.edited = true
  closeGuard.shouldBlockClose()
  const picking = shell.call('projects:pick-save')
  await vi.waitFor(() => expect(dialog).toHaveBeenCalled())
  vi.advanceTimersByTime(60_000)
  expect(proceed).not.toHaveBeenCalled()
  choose(path.join(shell.folder('documents'), 'A'))
  await picking
  vi.advanceTimersByTime(10_000)
  expect(proceed).toHaveBeenCalled()
  vi.useRealTimers()
})

test('a save that never returns holds the window for some minutes only', async () => {
  const { closeGuard, whileSaving } = await import('../services/closeGuard')
  const proceed = vi.fn()
  closeGuard.configure({ ask: () => {}, proceed })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  void whileSaving(() => new Promise(() => {}))
  closeGuard.edited = true
  closeGuard.shouldBlockClose()
  vi.advanceTimersByTime(4 * 60_000)
  expect(proceed).not.toHaveBeenCalled()
  vi.advanceTimersByTime(2 * 60_000)
  expect(proceed).toHaveBeenCalled()
  vi.useRealTimers()
})
