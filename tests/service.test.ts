/**
 * What the application relies on, whoever runs the service. It starts the local one by itself;
 * `TAVELIN_CONTRACT_URL` names another, and `TAVELIN_CONTRACT_OUTBOX` the folder of its e-mails.
 */
import { createHmac, randomUUID } from 'node:crypto'
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { request as plainRequest } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { type RunningService, startService } from '../localService/server'
import type { CloudProjectList, SupportTicket, WorkshopItem } from '../shared/tavelin-api'
import { GARDEN_BENCH } from './gardenBench'
import { startFaults } from './serviceFaults'

let address = process.env.TAVELIN_CONTRACT_URL?.replace(/\/$/, '') ?? ''
let outbox = process.env.TAVELIN_CONTRACT_OUTBOX ?? ''
const readsMail = !address || Boolean(outbox)
let service: RunningService | null = null
const folder = mkdtempSync(join(tmpdir(), 'tavelin-contract-'))

beforeAll(async () => {
  if (address) return
  service = await startService({ folder, passwordCost: 1024 })
  address = service.address
  outbox = join(folder, 'outbox')
})

afterAll(async () => {
  await service?.close()
  rmSync(folder, { recursive: true })
})

interface Call {
  token?: string | undefined
  body?: unknown // as JSON, unless it is a text
  headers?: Record<string, string>
  language?: 'fr' | 'en'
}

// biome-ignore lint/suspicious/noExplicitAny: answers are checked by the tests themselves
type Answer = { status: number; data: any; text: string; headers: Headers }

async function call(method: string, route: string, { token, body, headers, language = 'fr' }: Call = {}) {
  const answer = await fetch(address + route, {
    method,
    headers: {
      Accept: 'application/json',
      'Accept-Language': language,
      ...(body !== undefined && { 'Content-Type': 'application/json' }),
      ...(token && { Authorization: `Bearer ${token}` }),
      ...headers,
    },
    ...(body !== undefined && { body: typeof body === 'string' ? body : JSON.stringify(body) }),
  })
  const text = await answer.text()
  let data: unknown = null
  try {
    data = JSON.parse(text)
  } catch {} // read as null, as the application does
  return { status: answer.status, data, text, headers: answer.headers } as Answer
}

const PASSWORD = 'une phrase à retenir'
const anAddress = () => `ana.${randomUUID().slice(0, 8)}@exemple.fr`

async function register(email = anAddress()) {
  const person = {
    email,
    password: PASSWORD,
    firstName: 'Ana',
    lastName: 'Ruiz',
    newsletter: false,
    source: 'app',
  }
  const { data } = await call('POST', '/auth/register', { body: person })
  return { email, token: data.token as string, id: data.user.id as string }
}

/** Someone signed in, for requests that change nothing. */
let someone: ReturnType<typeof register> | undefined
const anyone = () => {
  someone ??= register()
  return someone
}

/** The code of the latest message to this address. */
function emailedCode(email: string) {
  const messages = readdirSync(outbox).map((name) => readFileSync(join(outbox, name), 'utf8'))
  return /\b\d{6}\b/.exec(messages.find((message) => message.includes(email)) ?? '')?.[0] ?? 'none'
}

const expectFailure = (answer: Answer, status: number, code: string, error?: string) => {
  expect({ status: answer.status, code: answer.data?.code }).toEqual({ status, code })
  if (error) expect(answer.data.error).toBe(error)
}

describe('sign-in', () => {
  test('an account is made once, and its password opens it', async () => {
    const { email, token } = await register(` ${anAddress().toUpperCase()} `)
    const stored = email.trim().toLowerCase()
    const account = await call('GET', '/account', { token })
    expect(account.data).toMatchObject({
      user: { email: stored, firstName: 'Ana', lastName: 'Ruiz' },
      passwordSet: true,
      newsletter: { asked: false, subscribed: false, consentAt: null },
    })
    const [, claims = ''] = token.split('.')
    const days =
      (JSON.parse(Buffer.from(claims, 'base64url').toString()).exp * 1000 - Date.now()) / 86_400_000
    expect(Math.round(days)).toBe(30)

    const again = { email: stored, password: PASSWORD, firstName: 'B', lastName: 'C' }
    expectFailure(await call('POST', '/auth/register', { body: again }), 409, 'EMAIL_TAKEN')
    expect((await call('POST', '/auth/login', { body: { email: stored, password: PASSWORD } })).status).toBe(
      200,
    )

    const wrong = await call('POST', '/auth/login', { body: { email: stored, password: `${PASSWORD} ` } })
    const unknown = await call('POST', '/auth/login', { body: { email: anAddress(), password: PASSWORD } })
    expectFailure(wrong, 401, 'BAD_CREDENTIALS', 'E-mail ou mot de passe incorrect.')
    expect(unknown.text).toBe(wrong.text)
  })

  test.each([
    { name: 'address without a domain', change: { email: 'ana@exemple' } },
    { name: 'short password', change: { password: '1234567' } },
    { name: 'blank last name', change: { lastName: '  ' } },
    { name: 'name that is no text', change: { firstName: { $ne: '' } } },
  ])('registration refused: $name', async ({ change }) => {
    const person = { email: anAddress(), password: PASSWORD, firstName: 'Ana', lastName: 'Ruiz', ...change }
    const [french, english] = await Promise.all([
      call('POST', '/auth/register', { body: person }),
      call('POST', '/auth/register', { body: person, language: 'en' }),
    ])
    expectFailure(french, 400, 'VALIDATION')
    expect(french.data.error).not.toBe(english.data.error)
  })

  test.runIf(readsMail)(
    'an e-mailed code makes the account, serves once, and is gone from the outbox',
    async () => {
      const email = anAddress()
      expect((await call('POST', '/auth/email-code', { body: { email } })).status).toBe(200)
      const tooSoon = await call('POST', '/auth/email-code', { body: { email } })
      expect([tooSoon.status, tooSoon.data.error]).toEqual([429, undefined])
      expect(Number(tooSoon.headers.get('retry-after'))).toBeGreaterThan(20)

      const body = { email, code: emailedCode(email), source: 'app', newsletter: true }
      const twice = await Promise.all([1, 2].map(() => call('POST', '/auth/email-code/verify', { body })))
      expect(twice.map((answer) => answer.status).sort()).toEqual([200, 400])
      const signedIn = twice.find((answer) => answer.status === 200)!
      expect(signedIn.data).toMatchObject({ created: true, user: { email, firstName: '' } })
      expect(emailedCode(email)).toBe('none')

      // an account without password gets its first one without being asked for another
      const { token } = signedIn.data
      expect((await call('GET', '/account', { token })).data).toMatchObject({
        passwordSet: false,
        newsletter: { asked: true, subscribed: true },
      })
      const first = { currentPassword: '', newPassword: PASSWORD }
      expect((await call('POST', '/account/password', { token, body: first })).status).toBe(200)
    },
  )

  test.runIf(readsMail)('five wrong codes, and the right one no longer counts', async () => {
    const email = anAddress()
    await call('POST', '/auth/email-code', { body: { email } })
    const code = emailedCode(email)
    const wrong = code === '000000' ? '111111' : '000000'
    const tries = await Promise.all(
      [1, 2, 3, 4, 5].map(() => call('POST', '/auth/email-code/verify', { body: { email, code: wrong } })),
    )
    for (const answer of tries) expectFailure(answer, 400, 'BAD_CODE')
    expectFailure(
      await call('POST', '/auth/email-code/verify', { body: { email, code } }),
      410,
      'CODE_EXPIRED',
    )
  })

  test.runIf(readsMail)(
    'a new password ends every earlier session; nobody learns who has an account',
    async () => {
      const { email, token } = await register()
      const known = await call('POST', '/auth/password/forgot', { body: { email } })
      const stranger = anAddress()
      const unknown = await call('POST', '/auth/password/forgot', { body: { email: stranger } })
      expect([unknown.status, unknown.text]).toEqual([known.status, known.text])
      const guess = { code: 'abcdef', password: PASSWORD }
      const guessed = await call('POST', '/auth/password/reset', { body: { email: stranger, ...guess } })
      expect(guessed.text).toBe(
        (await call('POST', '/auth/password/reset', { body: { email, ...guess } })).text,
      )

      const code = emailedCode(email)
      // a code for one purpose does not serve for another
      expect((await call('POST', '/auth/email-code/verify', { body: { email, code } })).status).toBe(410)
      const reset = await call('POST', '/auth/password/reset', {
        body: { email, code, password: 'tout neuf' },
      })
      expect(reset.status).toBe(200)
      expectFailure(await call('GET', '/account', { token }), 401, 'SESSION_EXPIRED')
      expect((await call('GET', '/account', { token: reset.data.token })).status).toBe(200)
    },
  )

  test('renewing keeps the former token; changing the password ends the other sessions only', async () => {
    const { email, token } = await register()
    const renewed = (await call('POST', '/auth/refresh', { token, body: {} })).data.token
    const other = (await call('POST', '/auth/login', { body: { email, password: PASSWORD } })).data.token
    const wrong = { currentPassword: 'autre chose', newPassword: 'tout neuf' }
    expectFailure(await call('POST', '/account/password', { token, body: wrong }), 403, 'WRONG_PASSWORD')
    const change = { currentPassword: PASSWORD, newPassword: 'tout neuf' }
    const changed = (await call('POST', '/account/password', { token: renewed, body: change })).data.token
    const statuses = [token, renewed, changed, other].map(
      async (each) => (await call('GET', '/account', { token: each })).status,
    )
    expect(await Promise.all(statuses)).toEqual([200, 200, 200, 401])
  })

  test('tokens that this service did not sign', async () => {
    const { token } = await anyone()
    const [header = '', payload = '', signature = ''] = token.split('.')
    const none = Buffer.from(JSON.stringify({ alg: 'none', typ: 'JWT' })).toString('base64url')
    const emptyKey = createHmac('sha256', '').update(`${header}.${payload}`).digest('base64url')
    const later = JSON.parse(Buffer.from(payload, 'base64url').toString())
    const longer = Buffer.from(JSON.stringify({ ...later, exp: later.exp + 1 })).toString('base64url')
    const forged = [
      `${none}.${payload}.`,
      `${none}.${payload}.${signature}`,
      `${header}.${payload}.${emptyKey}`,
      `${header}.${longer}.${signature}`,
      `${token}.${signature}`,
      'undefined',
    ]
    for (const each of forged) {
      expectFailure(await call('GET', '/account', { token: each }), 401, 'SESSION_EXPIRED')
    }
    expectFailure(await call('GET', '/account'), 401, 'SESSION_EXPIRED')
  })

  test('ten wrong passwords, then a pause for that address alone', async () => {
    const { email } = await register()
    const wrong = { email, password: 'au hasard' }
    const tries = await Promise.all(
      Array.from({ length: 11 }, () => call('POST', '/auth/login', { body: wrong })),
    )
    expect(tries.map((answer) => answer.status).sort()).toEqual([...Array(10).fill(401), 429])
    const other = await register()
    const right = { email: other.email, password: PASSWORD }
    expect((await call('POST', '/auth/login', { body: right })).status).toBe(200)
  })

  test('what the sign-in screen may offer', async () => {
    const { data } = await call('GET', '/auth/providers')
    for (const flag of ['password', 'emailCode', 'google', 'apple']) expect(data[flag]).toBeTypeOf('boolean')
    if (!data.google) {
      const body = { provider: 'google', client: 'app', flow: 'code' }
      expectFailure(await call('POST', '/auth/oauth/start', { body }), 501, 'NOT_OFFERED')
    }
  })
})

describe('account', () => {
  test('names and newsletter are changed; nothing else can be', async () => {
    const { token, email, id } = await register()
    const body = { firstName: ' Zoé ', email: 'autre@exemple.fr', id: 'x', passwordSet: false }
    const { data } = await call('PATCH', '/account', { token, body })
    expect(data).toMatchObject({ user: { id, email, firstName: 'Zoé', lastName: 'Ruiz' }, passwordSet: true })

    const choose = async (subscribed: unknown) =>
      (
        await call('PUT', '/account/newsletter', {
          token,
          body: { subscribed, source: 'app', via: 'prompt' },
        })
      ).data
    const subscribed = await choose(true)
    expect(Date.parse(subscribed.newsletter.consentAt)).toBeGreaterThan(0)
    expect((await choose(false)).newsletter).toEqual({ asked: true, subscribed: false, consentAt: null })
    expect((await choose('yes')).code).toBe('VALIDATION')
  })

  test('deleting it leaves nothing behind', async () => {
    const [leaving, staying] = await Promise.all([register(), register()])
    const own = await publish(leaving.token)
    const kept = await publish(staying.token)
    await call('POST', `/workshop/items/${kept}/like`, { token: leaving.token, body: {} })
    await call('PUT', '/cloud/projects/p_abcdefghijkl', { token: leaving.token, body: { name: 'Villa' } })

    const remove = (body: object) => call('POST', '/account/delete', { token: leaving.token, body })
    expectFailure(await remove({ confirm: 'DELETE', password: PASSWORD }), 400, 'VALIDATION')
    expectFailure(await remove({ confirm: 'SUPPRIMER' }), 403, 'WRONG_PASSWORD')
    expect((await remove({ confirm: 'SUPPRIMER', password: PASSWORD })).status).toBe(200)

    expectFailure(await call('GET', '/account', { token: leaving.token }), 401, 'SESSION_EXPIRED')
    expect((await call('GET', `/workshop/items/${own}`)).status).toBe(404)
    expect((await call('GET', `/workshop/items/${kept}`)).data.stats.likes).toBe(0)
    const back = await register(leaving.email)
    expect((await call('GET', '/cloud/projects', { token: back.token })).data.items).toEqual([])
  })
})

describe('cloud copies', () => {
  const route = '/cloud/projects/p_AbCdEfGhIjKl'
  const project = (name: string) =>
    `{ "name": "${name}", "thumbnail": "data:image/png;base64,AA==",\n "é": 1e2 }`

  test('a copy comes back byte for byte, and only its version can be replaced', async () => {
    const { token } = await register()
    const first = await call('PUT', route, { token, body: project('Villa') })
    const version = first.data.uploadedAt
    expect(new Date(version).toISOString()).toBe(version)
    const stored = await call('GET', route, { token })
    expect([stored.text, stored.headers.get('etag')]).toEqual([project('Villa'), `"${version}"`])
    const list: CloudProjectList = (await call('GET', '/cloud/projects', { token })).data
    expect(list.items).toEqual([
      {
        id: 'p_AbCdEfGhIjKl',
        name: 'Villa',
        thumbnail: 'data:image/png;base64,AA==',
        uploadedAt: version,
        sizeBytes: Buffer.byteLength(project('Villa')),
      },
    ])

    const headers = { 'If-Match': `"${version}"` }
    const rivals = await Promise.all(
      ['A', 'B', 'C'].map((name) => call('PUT', route, { token, body: project(name), headers })),
    )
    expect(rivals.map((answer) => answer.status).sort()).toEqual([200, 409, 409])
    const winner = rivals.find((answer) => answer.status === 200)!
    expect(winner.data.uploadedAt > version).toBe(true)
    expect((await call('GET', route, { token })).headers.get('etag')).toBe(`"${winner.data.uploadedAt}"`)

    expect((await call('DELETE', route, { token })).status).toBe(200)
    expect((await call('DELETE', route, { token })).status).toBe(200)
    expectFailure(await call('PUT', route, { token, body: project('D'), headers }), 409, 'CLOUD_CONFLICT')
    expect((await call('PUT', route, { token, body: project('D') })).status).toBe(200)
  })

  test('a broken upload leaves the former copy', async () => {
    const { token } = await register()
    await call('PUT', route, { token, body: project('Entier') })
    await new Promise<void>((done) => {
      const upload = plainRequest(address + route, {
        method: 'PUT',
        headers: {
          'Content-Type': 'application/json',
          'Content-Length': 5000,
          Authorization: `Bearer ${token}`,
        },
      })
      upload.on('error', () => done())
      upload.write('{"name": "Coupé"', () => setTimeout(() => upload.destroy(new Error('cut')), 50))
    })
    expect((await call('GET', route, { token })).text).toBe(project('Entier'))
  })

  test("one user's copies are no other's business, even under the same id", async () => {
    const [ana, ben] = await Promise.all([register(), register()])
    await call('PUT', route, { token: ana.token, body: project('Ana') })
    expectFailure(await call('GET', route, { token: ben.token }), 404, 'NOT_FOUND')
    await call('PUT', route, { token: ben.token, body: project('Ben') })
    await call('DELETE', route, { token: ben.token })
    expect((await call('GET', route, { token: ana.token })).text).toBe(project('Ana'))
  })

  test.each([
    { name: 'a list', body: '[1]', status: 400 },
    { name: 'half a project', body: '{"name": "Vil', status: 400 },
    { name: 'another type', body: '{}', headers: { 'Content-Type': 'text/plain' }, status: 400 },
    { name: 'an id of 7 characters', id: 'p_12345', body: '{}', status: 400 },
    { name: 'an id that leaves the folder', id: '..%2F..%2F..%2Faccounts%2Fx', body: '{}', status: 400 },
    { name: 'an id with a zero byte', id: 'p_abcdefg%00', body: '{}', status: 400 },
  ])('upload refused: $name', async ({ id = 'p_abcdefghijkl', body, headers = {}, status }) => {
    const { token } = await anyone()
    const answer = await call('PUT', `/cloud/projects/${id}`, { token, body, headers })
    expectFailure(answer, status, 'VALIDATION')
    expectFailure(await call('GET', `/cloud/projects/${id}`, { token }), 404, 'NOT_FOUND')
  })
})

const PNG = (() => {
  const header = Buffer.alloc(33)
  header.write('\x89PNG\r\n\x1a\n', 'latin1')
  header.writeUInt32BE(13, 8)
  header.write('IHDR', 12)
  header.writeUInt32BE(512, 16)
  header.writeUInt32BE(512, 20)
  return header
})()

const MODEL = GARDEN_BENCH.model

const publication = (change: object = {}) => ({
  ...GARDEN_BENCH,
  tags: [' Bois ', 'jardin'],
  thumbnail: `data:image/png;base64,${PNG.toString('base64')}`,
  ...change,
})

async function publish(token: string, change: object = {}): Promise<string> {
  return (await call('POST', '/workshop/items', { token, body: publication(change) })).data.id
}

describe('gallery', () => {
  test('publish, find, take, change and withdraw', async () => {
    const [ana, ben] = await Promise.all([register(), register()])
    const word = randomUUID().slice(0, 8)
    const id = await publish(ana.token, { title: `Évier ${word}` })
    const list = await call('GET', `/workshop/items?q=EVIER+${word}&sort=new&pageSize=12`, {
      token: ben.token,
    })
    expect(list.data.total).toBe(1)
    const [item]: WorkshopItem[] = list.data.items
    expect(item).toMatchObject({ id, author: { name: 'Ana R.' }, tags: ['bois', 'jardin'], likedByMe: false })
    expect(list.text).not.toContain(ana.email)

    const picture = await fetch(address + item!.thumbnailUrl, { headers: { Authorization: 'Bearer old' } })
    expect(picture.headers.get('content-type')).toBe('image/png')
    expect(Buffer.from(await picture.arrayBuffer()).equals(PNG)).toBe(true)
    expect((await call('GET', `/workshop/items/${id}/model`)).data).toEqual(MODEL)

    const like = (method: string) =>
      call(method, `/workshop/items/${id}/like`, { token: ben.token, ...(method === 'POST' && { body: {} }) })
    expect((await Promise.all([like('POST'), like('POST')])).map(({ data }) => data)).toEqual([
      { likedByMe: true, likes: 1 },
      { likedByMe: true, likes: 1 },
    ])
    const report = { reason: 'casse', message: '' }
    expect(
      (await call('POST', `/workshop/items/${id}/report`, { token: ben.token, body: report })).status,
    ).toBe(200)

    const wording = { title: 'Évier double', description: '', tags: [] }
    const route = `/workshop/items/${id}`
    expectFailure(await call('PUT', route, { token: ben.token, body: wording }), 404, 'NOT_FOUND')
    expectFailure(await call('DELETE', route, { token: ben.token }), 404, 'NOT_FOUND')
    expect((await call('PUT', route, { token: ana.token, body: wording })).data).toMatchObject(wording)
    const [own] = (await call('GET', '/workshop/me/items', { token: ana.token })).data.items
    expect(own).toMatchObject({ id, version: 2, stats: { likes: 1, downloads: 1 } })
    expect(own.thumbnailUrl).not.toBe(item!.thumbnailUrl)
    expect((await call('DELETE', route, { token: ana.token })).status).toBe(200)
    expectFailure(await call('GET', `${route}/model`), 404, 'NOT_FOUND')
  })

  test('pages hold every item once', async () => {
    const { token } = await register()
    const word = randomUUID().slice(0, 8)
    const ids = await Promise.all(Array.from({ length: 5 }, () => publish(token, { tags: [word] })))
    const found: string[] = []
    for (const page of [1, 2, 3]) {
      const { data } = await call(
        'GET',
        `/workshop/items?q=${word}&page=${page}&pageSize=2&category=mobilier`,
      )
      expect(data.total).toBe(5)
      found.push(...data.items.map((item: WorkshopItem) => item.id))
    }
    expect(found.sort()).toEqual(ids.sort())
  })

  test.each([
    { name: 'two letters for a title', change: { title: ' ab ' } },
    { name: 'unknown category', change: { category: 'constructor' } },
    { name: 'a model without face', change: { model: { ...MODEL, faces: [] } } },
    {
      name: 'a face whose corner is missing',
      change: { model: { ...MODEL, faces: [{ loops: [[0, 1, 3]] }] } },
    },
    { name: 'an edge to nowhere', change: { model: { ...MODEL, edges: [[0, -1]] } } },
    {
      name: 'a vertex at infinity',
      change: { model: { ...MODEL, vertices: [[0, 0, 'INFINITY'], ...MODEL.vertices] } },
    },
    { name: 'a picture that is none', change: { thumbnail: 'data:image/png;base64,PHN2Zz4=' } },
  ])('publication refused: $name', async ({ change }) => {
    const { token } = await anyone()
    const body = JSON.stringify(publication(change)).replace('"INFINITY"', '1e999')
    expectFailure(await call('POST', '/workshop/items', { token, body }), 400, 'VALIDATION')
  })
})

test('support requests are seen and answered by their owner only', async () => {
  const [ana, ben] = await Promise.all([register(), register()])
  const question = { subject: 'Toit', message: 'Comment changer la pente ?', category: 'recette' }
  const { id } = (await call('POST', '/support/tickets', { token: ana.token, body: question })).data
  const reply = { message: 'Trouvé, merci.' }
  const route = `/support/tickets/${id}/messages`
  expectFailure(await call('POST', route, { token: ben.token, body: reply }), 404, 'NOT_FOUND')
  expect((await call('POST', route, { token: ana.token, body: reply })).status).toBe(200)
  const [ticket]: SupportTicket[] = (await call('GET', '/support/tickets', { token: ana.token })).data.items
  expect(ticket).toMatchObject({ id, subject: 'Toit', category: 'other', status: 'open' })
  expect(ticket!.messages.map(({ from, message }) => [from, message])).toEqual([
    ['user', question.message],
    ['user', reply.message],
  ])
  expect((await call('GET', '/support/tickets', { token: ben.token })).data.items).toEqual([])
  const short = { ...question, message: '  trop court '.slice(0, 9) }
  expectFailure(await call('POST', '/support/tickets', { token: ana.token, body: short }), 400, 'VALIDATION')
})

test('announcements and updates are read without signing in', async () => {
  const config = await call('GET', '/app/config')
  expect(config.data.banner?.enabled ?? false).toBeTypeOf('boolean')
  const latest = await call('GET', '/download/latest?platform=darwin&os=13.6.1')
  expect(latest.data.version).toMatch(/^v?\d+(\.\d+)*$/)
})

describe('statistics', () => {
  const context = { version: '0.9.3', platform: 'linux', osRelease: '6.1', arch: 'x64', locale: 'fr-FR' }
  const sender = { installId: randomUUID(), sessionId: randomUUID(), context }
  const at = new Date().toISOString()

  test('one bad entry does not refuse the batch, nor does an old token', async () => {
    const events = [
      { name: 'app_open', at },
      { name: 'unheard_of', at },
      null,
      { name: 'app_quit', at: 'hier' },
    ]
    const answer = await call('POST', '/telemetry', { token: 'old', body: { ...sender, events } })
    expect(answer.status).toBe(200)
    const crash = { kind: 'js-error', process: 'renderer', message: 'x', count: 1, at, firstAt: at }
    const reports = [{ ...crash, kind: 'boredom' }, crash]
    expect((await call('POST', '/telemetry/crash', { body: { ...sender, reports } })).status).toBe(200)
  })

  test.each([
    { name: 'no sender', body: { events: [{ name: 'app_open', at }] } },
    { name: 'no events', body: { ...sender, events: [] } },
    { name: 'a text', body: '"app_open"' },
  ])('refused for good: $name', async ({ body }) => {
    expect((await call('POST', '/telemetry', { body })).status).toBe(400)
  })
})

describe('requests in general', () => {
  test('an upload whose answer was lost is a conflict when it is repeated, never a silent overwrite', async () => {
    const faults = await startFaults(address)
    const direct = address
    try {
      address = faults.address
      const { token } = await register()
      const route = '/cloud/projects/p_abcdefghijkl'
      const { uploadedAt } = (await call('PUT', route, { token, body: { version: 1 } })).data
      const second = { token, body: { version: 2 }, headers: { 'If-Match': `"${uploadedAt}"` } }
      faults.next(`PUT ${route}`, { connection: 'lost' })
      await expect(call('PUT', route, second)).rejects.toThrow()
      expectFailure(await call('PUT', route, second), 409, 'CLOUD_CONFLICT')
      expect((await call('GET', route, { token })).data).toEqual({ version: 2 })
    } finally {
      address = direct
      await faults.close()
    }
  })

  test('an unknown route and a body that is too large leave the wording to the application', async () => {
    const { token } = await anyone()
    expect((await call('GET', '/nowhere')).data?.error).toBeUndefined()
    const body = { firstName: 'a'.repeat(12 * 2 ** 20) }
    for (const { method, route, status } of [
      { method: 'PATCH', route: '/account', status: 413 },
      { method: 'POST', route: '/workshop/items', status: 413 },
    ]) {
      const large = await call(method, route, { token, body })
      expect([large.status, large.data?.error]).toEqual([status, undefined])
    }
    expectFailure(
      await call('PUT', '/cloud/projects/p_abcdefghijkl', { token: 'old', body }),
      401,
      'SESSION_EXPIRED',
    )
  })

  test('a web page cannot speak to it', async () => {
    const { token } = await anyone()
    const body = { email: anAddress() }
    const asText = { 'Content-Type': 'text/plain' } // which a page may send unasked
    expect((await call('POST', '/auth/email-code', { body, headers: asText })).status).toBe(400)
    const { headers } = await call('GET', '/account', { token, headers: { Origin: 'https://exemple.fr' } })
    expect(headers.has('access-control-allow-origin')).toBe(false)
  })

  test('fifty clients at once are never mixed up', async () => {
    const people = await Promise.all(Array.from({ length: 10 }, () => register()))
    const word = randomUUID().slice(0, 8)
    await Promise.all(
      Array.from({ length: 50 }, async (_, client) => {
        const { token, email, id: userId } = people[client % 10]!
        const route = `/cloud/projects/client_${client}`
        let version: string | null = null
        for (let round = 0; round < 4; round++) {
          const body = { name: `${client}/${round}`, owner: userId, filler: 'x'.repeat(20_000) }
          const headers: Record<string, string> = version ? { 'If-Match': `"${version}"` } : {}
          const sent = await call('PUT', route, { token, body, headers })
          expect(sent.status).toBe(200)
          version = sent.data.uploadedAt
          const [copy, list, account] = await Promise.all([
            call('GET', route, { token }),
            call('GET', '/cloud/projects', { token }),
            call('GET', '/account', { token }),
          ])
          expect(copy.data).toEqual(body)
          expect(copy.headers.get('etag')).toBe(`"${version}"`)
          const names = list.data.items.map((item: { name: string }) => item.name)
          expect(names).toContain(`${client}/${round}`)
          for (const name of names) expect(Number.parseInt(name, 10) % 10).toBe(client % 10)
          expect(account.data.user.email).toBe(email)
        }
        await publish(token, { title: `${word} ${client}` })
      }),
    )
    const { data } = await call('GET', `/workshop/items?q=${word}&pageSize=48`)
    expect(data.total).toBe(50)
    for (const { token } of people) {
      const own = (await call('GET', '/workshop/me/items', { token })).data.items as WorkshopItem[]
      expect(new Set(own.map((item) => Number(item.title.split(' ')[1]) % 10)).size).toBe(1)
      expect(own).toHaveLength(5)
    }
  })
})

describe('the AI architect', () => {
  const aRequest = () => ({
    prompt: 'une piscine',
    mode: 'build',
    schemaVersion: 2,
    requestId: randomUUID(),
    context: { units: 'm', objects: [], selection: [], features: ['object', 'garden'] },
    history: [],
  })

  test('a request that is sent again gets the same answer', async () => {
    const { token } = await anyone()
    const body = aRequest()
    const [first, second] = await Promise.all([1, 2].map(() => call('POST', '/ai/command', { token, body })))
    expect(first?.data).toEqual({
      actions: expect.any(Array),
      message: expect.any(String),
      model: expect.any(String),
    })
    expect(second?.data).toEqual(first?.data)
    expect((await call('POST', '/ai/command', { token, body: { ...body, prompt: 'un banc' } })).data).toEqual(
      first?.data,
    )
    expect((await call('POST', '/ai/cancel', { token, body })).data).toEqual({ state: 'done' })
    const { token: other } = await register()
    expect((await call('POST', '/ai/cancel', { token: other, body })).data).toEqual({ state: 'unknown' })
  })

  test('a cancel that comes first stops its request', async () => {
    const { token } = await anyone()
    const body = aRequest()
    expect((await call('POST', '/ai/cancel', { token, body })).data).toEqual({ state: 'unknown' })
    expectFailure(await call('POST', '/ai/command', { token, body }), 409, 'CANCELLED', 'Demande annulée.')
    expect((await call('POST', '/ai/cancel', { token, body })).data).toEqual({ state: 'cancelled' })
  })

  test.each([{ prompt: ' ' }, { prompt: 'a'.repeat(4001) }, { mode: 'draw' }, { schemaVersion: 1 }])(
    'no request: %o',
    async (fields) => {
      const { token } = await anyone()
      expectFailure(
        await call('POST', '/ai/command', { token, body: { ...aRequest(), ...fields } }),
        400,
        'VALIDATION',
      )
    },
  )
})
