import { beforeEach, expect, test, vi } from 'vitest'
import { startTestHost } from '../services/testHost'
import { createBridge } from './bridgeScript'

const calls: [channel: string, ...args: unknown[]][] = []
const listeners = new Map<string, (...payload: unknown[]) => void>()
const bridge = () =>
  createBridge({
    platform: 'linux',
    lang: () => 'en',
    async invoke<Answer>(...call: [channel: string, ...args: unknown[]]) {
      calls.push(call)
      const data = [new TextEncoder().encode('{"cut')]
      return { ok: true, data, ifDamaged: { ok: false } } as Answer
    },
    on(event, callback) {
      listeners.set(event, callback as () => void)
      return () => listeners.delete(event)
    },
    pathOf: async (file) => `/dropped/${file.name}`,
  })
beforeEach(() => {
  calls.length = 0
  vi.useRealTimers()
})

test('every channel of the host has its method, and every method its channel', async () => {
  const shell = await startTestHost()
  const { registerIpc } = await import('../ipc')
  registerIpc({ isTrustedUrl: () => true })
  const { platform: _, i18n: __, ...groups } = bridge()
  for (const methods of Object.values(groups)) {
    for (const [name, method] of Object.entries(methods)) {
      if (!/^on[A-Z]/.test(name)) await (method as (file: unknown) => unknown)({ name: 'a.tavelin' })
    }
  }
  expect(new Set(calls.map(([channel]) => channel))).toEqual(
    new Set(shell.channels().filter((name) => name !== 'i18n:lang')),
  )
  expect(shell.channels().length).toBeGreaterThan(80)
})

test('arguments that the host receives as one record, with their defaults', () => {
  const { app, account, geo, auth } = bridge()
  app.askSave('Villa')
  account.setNewsletter(true)
  geo.search('Lyon')
  auth.oauth('google')
  expect(calls).toEqual([
    ['app:ask-save', { name: 'Villa', failed: false }],
    ['account:newsletter', { subscribed: true, via: 'account' }],
    ['geo:search', 'Lyon', false],
    ['auth:oauth', 'google', {}],
  ])
})

test('files opened before the page listens reach it in order; an old listener’s leave changes nothing', () => {
  const { app } = bridge()
  const open = (path: string) => listeners.get('app:open-file')?.(path)
  const first = vi.fn()
  const second = vi.fn()
  open('/a.tavelin')
  open('/b.tavelin')
  const leave = app.onOpenFile(first)
  expect(first.mock.calls).toEqual([['/a.tavelin'], ['/b.tavelin']])
  app.onOpenFile(second)
  leave()
  open('/c.tavelin')
  expect([first.mock.calls.length, second.mock.calls]).toEqual([2, [['/c.tavelin']]])
})

test('a dropped project may be opened, any other file only tells its path', async () => {
  const { importer } = bridge()
  expect(await importer.pathOf(new File([], 'photo.png'))).toBe('/dropped/photo.png')
  expect(calls).toEqual([])
  await importer.pathOf(new File([], 'Villa.TAVELIN'))
  expect(calls).toEqual([['projects:allow-dropped', '/dropped/Villa.TAVELIN']])
})
