import { once } from 'node:events'
import { mkdtemp, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { get } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type RunningService, startService } from './server'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE

let folder: string
let service: RunningService
let now: number

const start = async () => {
  service = await startService({ folder, now: () => now })
}

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  folder = await mkdtemp(join(tmpdir(), 'tavelin-service-'))
  now = Date.UTC(2026, 2, 5)
  await start()
})

afterEach(async () => {
  await service.close()
  await rm(folder, { recursive: true })
  vi.restoreAllMocks()
})

async function call(method: string, route: string, token = '', body?: unknown) {
  const answer = await fetch(service.address + route, {
    method,
    headers: {
      ...(token && { Authorization: `Bearer ${token}` }),
      ...(body !== undefined && { 'Content-Type': 'application/json' }),
    },
    ...(body !== undefined && { body: JSON.stringify(body) }),
  })
  return { status: answer.status, data: JSON.parse(await answer.text()) }
}

const emailedCode = async () => {
  const [message = ''] = await readdir(join(folder, 'outbox'))
  return /\d{6}/.exec(await readFile(join(folder, 'outbox', message), 'utf8'))?.[0]
}

async function signIn(email = 'ana@exemple.fr'): Promise<string> {
  await call('POST', '/auth/email-code', '', { email })
  const answer = await call('POST', '/auth/email-code/verify', '', { email, code: await emailedCode() })
  return answer.data.token
}

/** Changes the only record of a kind by hand, as the person who runs the service can. */
async function edit(kind: string, change: object) {
  await service.close()
  const [name = ''] = await readdir(join(folder, kind))
  const path = join(folder, kind, name)
  const [head = '', ...content] = (await readFile(path, 'utf8')).split('\n')
  await writeFile(path, [JSON.stringify({ ...JSON.parse(head), ...change }), ...content].join('\n'))
  await start()
}

test('a token ends after 30 days; the one it was renewed into goes on', async () => {
  const token = await signIn()
  now += 25 * DAY
  const renewed = (await call('POST', '/auth/refresh', token, {})).data.token
  expect((await call('GET', '/account', token)).status).toBe(200)
  now += 6 * DAY
  expect((await call('GET', '/account', token)).data.code).toBe('SESSION_EXPIRED')
  expect((await call('GET', '/account', renewed)).status).toBe(200)
})

test('a code survives a restart, and ends after 10 minutes together with its message', async () => {
  const email = 'ana@exemple.fr'
  await call('POST', '/auth/email-code', '', { email })
  const code = await emailedCode()
  now += 10 * MINUTE
  await service.close()
  await start()
  expect(await readdir(join(folder, 'outbox'))).toEqual([])
  expect((await call('POST', '/auth/email-code/verify', '', { email, code })).data.code).toBe('CODE_EXPIRED')
})

test('six codes an hour for one address', async () => {
  const statuses: number[] = []
  for (let i = 0; i < 7; i++) {
    statuses.push((await call('POST', '/auth/email-code', '', { email: 'ana@exemple.fr' })).status)
    now += 30_000
  }
  expect(statuses).toEqual([200, 200, 200, 200, 200, 200, 429])
  now += 60 * MINUTE
  expect((await call('POST', '/auth/email-code', '', { email: 'ana@exemple.fr' })).status).toBe(200)
})

test('a clock that was ahead locks nobody out once it is right again', async () => {
  const person = {
    email: 'ana@exemple.fr',
    password: 'une maison au bord du lac',
    firstName: 'Ana',
    lastName: 'M',
  }
  await call('POST', '/auth/register', '', person)
  const ask = () => call('POST', '/auth/email-code', '', person)
  const logIn = (password: string) => call('POST', '/auth/login', '', { email: person.email, password })
  now += DAY
  await ask()
  await Promise.all(Array.from({ length: 10 }, () => logIn('une cabane')))
  expect([(await ask()).status, (await logIn(person.password)).status]).toEqual([429, 429])
  now -= DAY
  expect([(await ask()).status, (await logIn(person.password)).status]).toEqual([200, 200])
})

test('a suspended account is told so, with or without a session', async () => {
  const token = await signIn()
  await edit('accounts', { suspended: true })
  now += MINUTE
  expect(await call('GET', '/account', token)).toMatchObject({ status: 403, data: { code: 'SUSPENDED' } })
  expect(await signIn()).toBeUndefined()
})

test('a closed support request takes no reply', async () => {
  const token = await signIn()
  const question = { subject: 'Toit', message: 'Comment changer la pente ?' }
  const { id } = (await call('POST', '/support/tickets', token, question)).data
  await edit('tickets', { status: 'closed' })
  const answer = await call('POST', `/support/tickets/${id}/messages`, token, { message: 'Encore' })
  expect(answer).toMatchObject({ status: 409, data: { code: 'TICKET_CLOSED' } })
})

test('a full cloud takes no more, but lets a project shrink', async () => {
  const token = await signIn()
  await call('PUT', '/cloud/projects/p_premier', token, { name: 'Villa' })
  await edit('copies', { sizeBytes: 5 * 2 ** 30 })
  expect((await call('PUT', '/cloud/projects/p_deuxieme', token, {})).data.code).toBe('QUOTA')
  expect((await call('PUT', '/cloud/projects/p_premier', token, {})).status).toBe(200)
})

test('a disk that refuses is a failure, and shows nothing of the inside', async () => {
  const token = await signIn()
  await rename(join(folder, 'tickets'), join(folder, 'elsewhere'))
  const question = { subject: 'Toit', message: 'Comment changer la pente ?' }
  expect(await call('POST', '/support/tickets', token, question)).toEqual({ status: 500, data: {} })
  await rename(join(folder, 'elsewhere'), join(folder, 'tickets'))
  expect((await call('GET', '/support/tickets', token)).data.items).toEqual([])
})

test('one damaged record leaves the others readable', async () => {
  const token = await signIn()
  await call('PUT', '/cloud/projects/p_premier', token, { name: 'Villa' })
  await service.close()
  await writeFile(join(folder, 'copies', 'damaged'), '{"id":')
  await start()
  expect((await call('GET', '/cloud/projects', token)).data.items).toHaveLength(1)
})

test('statistics are kept without the account, and cleaned again', async () => {
  const token = await signIn()
  const id = '0b5cf9ae-7a6e-4c7e-9d0e-3f6a5f0c1d2e'
  const context = { version: '0.9.3', platform: 'linux', osRelease: '6.1', arch: 'x64', locale: 'fr-FR' }
  const at = new Date(now).toISOString()
  const message = 'Cannot read /home/ana/Documents/Villa.tavelin, tell ana@exemple.fr'
  const report = { kind: 'js-error', process: 'renderer', message, count: 1, at, firstAt: at }
  const old = { name: 'app_open', at: new Date(now - 46 * DAY).toISOString() }
  const sender = { installId: id, sessionId: id, context }
  await call('POST', '/telemetry', token, { ...sender, events: [old, { name: 'app_quit', at }] })
  await call('POST', '/telemetry/crash', token, { ...sender, reports: [report] })
  const read = async (name: string) => readFile(join(folder, 'statistics', name), 'utf8')
  expect((await read('events-2026-03.jsonl')).trim().split('\n')).toEqual([
    JSON.stringify({ ...sender, name: 'app_quit', at }),
  ])
  const crashes = await read('crashes-2026-03.jsonl')
  expect(crashes).toContain('js-error')
  expect(crashes).not.toMatch(/ana|Villa/)
})

test('of several starts on one folder, one service runs', async () => {
  await service.close()
  for (const number of [10, 20, 30]) {
    const killed = '{"name":"killed","pid":999999999,"address":"http://127.0.0.1:9"}'
    await writeFile(join(folder, 'running', String(number)), killed)
    const started = await Promise.all(Array.from({ length: 8 }, () => startService({ folder })))
    expect(new Set(started.map(({ address }) => address)).size).toBe(1)
    for (const each of started) await each.close()
  }
  await start()
})

test('no web page is answered, under whatever name it comes', async () => {
  const ask = async (headers: Record<string, string>) => {
    const request = get(service.address, { headers })
    const [answer] = await once(request, 'response')
    answer.resume()
    return answer.statusCode
  }
  expect(await ask({})).toBe(200)
  expect(await ask({ host: `rebound.example:${new URL(service.address).port}` })).toBe(403)
  expect(await ask({ origin: 'http://example.org' })).toBe(403)
})
