import fs from 'node:fs/promises'
import path from 'node:path'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { FakeShell } from '../../shell/fake'
import { startTestHost } from '../testHost'
import { refuse, send, startTestService } from '../testService'

const service = await startTestService()
const realTimeout = setTimeout
const FIRST = '2024-05-01T10:00:00.000Z'
const SECOND = '2024-05-02T10:00:00.000Z'

let shell: FakeShell
let folder: string
let host: Awaited<ReturnType<typeof load>>

const load = async () => ({
  ...(await import('./links')),
  ...(await import('./state')),
  ...(await import('./transfer')),
  ...(await import('./sync')),
  ...(await import('./conflict')),
  ...(await import('../session')),
  ...(await import('../projects/store')),
})

async function start(before?: FakeShell) {
  shell = await startTestHost({}, before)
  host = await load()
  const { configureApi } = await import('../api')
  configureApi({ token: host.sessionToken, unauthorized: () => {} })
  folder = await (await import('../settings')).projectsFolder()
}

beforeEach(async () => {
  await start()
  await signIn('u1')
  service.on('PUT /cloud/projects', { uploadedAt: FIRST })
  service.received.length = 0
})
afterEach(() => {
  vi.useRealTimers()
})

const signIn = (id: string) =>
  host.saveSession({
    token: id,
    user: { id, email: '', firstName: '', lastName: '', createdAt: '' },
    savedAt: '',
  })
const inFolder = (name: string) => path.join(folder, `${name}.tavelin`)
const read = async (file: string) => JSON.parse(await fs.readFile(file, 'utf8'))
const sent = () =>
  service.received.splice(0).map(({ route, headers, body }) => ({
    id: route.split('/').at(-1),
    version: headers['if-match'],
    body,
  }))

async function linked(name: string, content: object = { name }) {
  const file = await host.writeProject(inFolder(name), content)
  await host.uploadProject(file)
  service.received.length = 0
  return file
}

test('the first upload makes the link, the next one names the version it knows', async () => {
  const file = await host.writeProject(inFolder('A'), { name: 'A' })
  await host.uploadProject(file)
  await host.uploadProject(file)
  const [first, second] = sent()
  expect(first).toEqual({
    id: expect.stringMatching(/^p_[\w-]{12}$/),
    version: undefined,
    body: { name: 'A' },
  })
  expect(second).toMatchObject({ id: first?.id, version: `"${FIRST}"` })
  await start(shell)
  expect(await host.cloudLinks()).toEqual({ [file]: first?.id })
})

test('a first upload whose answer cannot be read makes no link, and the next one no second copy', async () => {
  const file = await host.writeProject(inFolder('A'), { name: 'A' })
  service.on('PUT /cloud/projects', refuse(200, '<html>'))
  expect(await host.uploadProject(file)).toMatchObject({ ok: false, error: 'Réponse du serveur illisible' })
  expect(await host.cloudLinks()).toEqual({})
  await host.uploadProject(file)
  const [first, second] = sent()
  expect(second?.id).toBe(first?.id)
})

test('links of the former format go to the first account that signs in', async () => {
  await host.clearSession()
  await fs.writeFile(
    path.join(shell.folder('userData'), 'cloud-links.json'),
    JSON.stringify({ [path.resolve('/a.tavelin')]: 'p_1' }),
  )
  await start(shell)
  expect(await host.cloudLinks()).toEqual({})
  await signIn('__proto__')
  expect(await host.cloudLinks()).toEqual({ [path.resolve('/a.tavelin')]: 'p_1' })
  await signIn('u2')
  expect(await host.cloudLinks()).toEqual({})
  expect(Object.keys({})).toEqual([])
})

test.each([
  [`W/"${FIRST}"`, FIRST],
  [`"${FIRST}"`, FIRST],
  ['"abc"', undefined],
  [null, undefined],
])('the version in the ETag %s', (etag, version) => {
  expect(host.versionFromEtag(etag)).toBe(version)
})

describe('after a save', () => {
  const heard = vi.fn(async () => {})
  const save = async (file: string) => {
    await host.writeProject(file, { name: 'A', at: Math.random() })
    await host.scheduleSync(file, heard)
  }
  const pass = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    await new Promise((resolve) => setImmediate(resolve))
  }
  const settled = () => vi.waitFor(() => expect(heard).toHaveBeenCalled())
  /** Long enough for an upload that should not come. */
  const quiet = () => new Promise((resolve) => realTimeout(resolve, 80))

  beforeEach(() => {
    heard.mockClear()
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  })

  test('a burst gives one upload, 4 s after its last save', async () => {
    const file = await linked('A')
    for (let n = 0; n < 3; n++) {
      await save(file)
      await pass(2000)
    }
    expect(sent()).toEqual([])
    await pass(2000)
    await settled()
    expect(sent()).toHaveLength(1)
    expect(heard).toHaveBeenCalledWith(file, expect.objectContaining({ ok: true }))
  })

  const CHANGES: [string, (file: string) => Promise<unknown>][] = [
    ['the user has signed out', () => host.clearSession()],
    ['another account has signed in', () => signIn('u2')],
    [
      'the cloud copy was deleted',
      async (file) => host.removeCloudProject((await host.cloudIdOf(file)) ?? ''),
    ],
    ['the project went to the trash', async (file) => host.forgetLink(await host.trashProject(file))],
    ['the file is gone', (file) => fs.rm(file)],
  ]
  test.each(CHANGES)('nothing is sent or said when %s meanwhile', async (_name, change) => {
    service.on('DELETE /cloud/projects', {})
    const file = await linked('A')
    await save(file)
    await change(file)
    service.received.length = 0
    await pass(5000)
    await quiet()
    expect(sent()).toEqual([])
    expect(heard).not.toHaveBeenCalled()
  })

  test('a renamed project is sent under its new name', async () => {
    const file = await linked('A')
    await save(file)
    const renamed = await host.renameProject(file, 'B', host.moveLink)
    await pass(4000)
    await settled()
    expect(sent()).toMatchObject([{ body: { name: 'B' } }])
    expect(heard).toHaveBeenCalledWith(renamed, expect.objectContaining({ ok: true }))
  })

  test.each([
    ['the next start', () => start(shell)],
    ['the next sign-in', () => host.clearSession()],
  ])('one that the quit was too quick for is sent after %s', async (_name, between) => {
    const file = await linked('A')
    await save(file)
    host.forgetSyncRecord(file) // its timer ends with the application
    await between()
    await signIn('u1')
    await host.sendUnsent(heard)
    await pass(4000)
    await settled()
    expect(sent()).toMatchObject([{ body: await read(file) }])
  })

  test('one that broke off is sent once the line is back, and only its first failure is told', async () => {
    const file = await linked('A')
    service.on('PUT /cloud/projects', (response) => response.destroy())
    await save(file)
    for (const ms of [4000, 60_000]) {
      await pass(ms)
      await vi.waitFor(() => expect(vi.getTimerCount()).toBe(1))
    }
    expect(heard).toHaveBeenCalledOnce()
    service.on('PUT /cloud/projects', { uploadedAt: SECOND })
    await pass(60_000)
    await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(2))
    expect(heard).toHaveBeenLastCalledWith(file, expect.objectContaining({ ok: true }))
  })

  test('of a renamed project, a newer cloud copy takes the name alone, and the next save asks', async () => {
    const file = await linked('A')
    const theirs = { name: 'A', rooms: 5 }
    service.on('PUT /cloud/projects', (response, { headers }) =>
      headers['if-match'] === `"${SECOND}"`
        ? send(response, 200, { uploadedAt: '2024-05-03T10:00:00.000Z' })
        : send(response, 409, { code: 'CLOUD_CONFLICT' }),
    )
    service.on('GET /cloud/projects', (response) => send(response, 200, theirs, { etag: `"${SECOND}"` }))
    const renamed = await host.renameProject(file, 'B', host.moveLink)
    await host.scheduleSync(renamed, heard, 'name')
    await pass(4000)
    await settled()
    expect(heard).toHaveBeenCalledWith(renamed, expect.objectContaining({ ok: true }))
    expect(sent().at(-1)?.body).toEqual({ ...theirs, name: 'B' })
    await save(renamed)
    await pass(4000)
    await vi.waitFor(() => expect(host.hasCloudConflict(renamed)).toBe(true))
  })

  test('a conflict stops the automatic uploads until the user has chosen', async () => {
    const file = await linked('A')
    service.on('PUT /cloud/projects', refuse(409, { code: 'CLOUD_CONFLICT' }))
    await save(file)
    await pass(4000)
    await settled()
    expect(heard).toHaveBeenCalledWith(file, expect.objectContaining({ code: 'CLOUD_CONFLICT' }))
    expect(host.hasCloudConflict(file)).toBe(true)
    sent()
    await save(file)
    await pass(4000)
    await quiet()
    expect(sent()).toEqual([])
  })
})

describe('an upload whose answer got lost', () => {
  /** A cloud copy that keeps what arrives and refuses who doesn't know its version, as the service does. */
  function keepCopy() {
    const copy = { text: '', version: FIRST, answers: true }
    service.on('PUT /cloud/projects', (response, { headers, text }) => {
      if (headers['if-match'] && headers['if-match'] !== `"${copy.version}"`) {
        return send(response, 409, { code: 'CLOUD_CONFLICT' })
      }
      Object.assign(copy, { text, version: new Date(Date.parse(copy.version) + 1000).toISOString() })
      return copy.answers ? send(response, 200, { uploadedAt: copy.version }) : response.destroy()
    })
    service.on('GET /cloud/projects', (response) =>
      send(response, 200, copy.text, { etag: `"${copy.version}"` }),
    )
    return copy
  }

  const MEANWHILE: [string, () => unknown, object][] = [
    ['is no conflict', () => {}, { ok: true }],
    ['is none after a restart either', () => start(shell), { ok: true }],
    [
      'is one when another computer has changed the copy since',
      () => Object.assign(copy, { text: '{"name":"Theirs"}', version: SECOND }),
      { ok: false, code: 'CLOUD_CONFLICT' },
    ],
    [
      'says nothing while the copy cannot be read',
      () => service.on('GET /cloud/projects', (response) => response.destroy()),
      { ok: false, code: 'OFFLINE' },
    ],
  ]
  let copy: ReturnType<typeof keepCopy>
  test.each(MEANWHILE)('%s', async (_name, meanwhile, outcome) => {
    const file = await linked('A')
    copy = keepCopy()
    copy.answers = false
    for (const round of [1, 2]) {
      await host.writeProject(file, { name: 'A', round })
      expect(await host.uploadProject(file)).toMatchObject({ ok: false, code: 'OFFLINE' })
    }
    copy.answers = true
    await meanwhile()
    await host.writeProject(file, { name: 'A', round: 3 })
    expect(await host.uploadProject(file)).toMatchObject(outcome)
    expect(JSON.parse(copy.text).round === 3).toBe('ok' in outcome && outcome.ok)
    expect(host.hasCloudConflict(file)).toBe('code' in outcome && outcome.code === 'CLOUD_CONFLICT')
  })
})

test('a second upload waits for the version that the first one makes', async () => {
  const file = await host.writeProject(inFolder('A'), { name: 'A' })
  const versions = [FIRST, SECOND]
  service.on('PUT /cloud/projects', (response) =>
    setTimeout(() => send(response, 200, { uploadedAt: versions.shift() }), 30),
  )
  await Promise.all([host.uploadProject(file), host.uploadProject(file)])
  const [first, second] = sent()
  expect(second).toMatchObject({ id: first?.id, version: `"${FIRST}"` })
  expect(await host.cloudLinkOf(file)).toMatchObject({ version: SECOND })
})

test.each([
  ['renamed', async (file: string) => host.renameProject(file, 'B', host.moveLink), ['B']],
  ['trashed', async (file: string) => host.forgetLink(file), []],
] as const)('a project %s during its first upload', async (_what, change, names) => {
  const file = await host.writeProject(inFolder('A'), { name: 'A' })
  service.on('PUT /cloud/projects', async (response) => {
    await change(file)
    send(response, 200, { uploadedAt: FIRST })
  })
  await host.uploadProject(file)
  expect(Object.keys(await host.cloudLinks())).toEqual(names.map(inFolder))
})

test('deleting a cloud copy while it is being sent is no conflict', async () => {
  const file = await linked('A')
  const id = (await host.cloudIdOf(file)) ?? ''
  service.on('DELETE /cloud/projects', (response) => setTimeout(() => send(response, 200, {}), 50))
  service.on('PUT /cloud/projects', async (response) => {
    void host.removeCloudProject(id)
    send(response, 409, { code: 'CLOUD_CONFLICT' })
  })
  expect(await host.uploadProject(file)).toMatchObject({ ok: false, code: 'CANCELLED' })
  expect(host.hasCloudConflict(file)).toBe(false)
  await vi.waitFor(async () => expect(await host.cloudLinks()).toEqual({}))
})

describe('downloading', () => {
  const cloud = (document: object, etag = SECOND) =>
    service.on('GET /cloud/projects', (response) => send(response, 200, document, { etag: `"${etag}"` }))
  const OLD = { name: 'A', updatedAt: '2024-01-01' }
  const NEW = { name: 'A', updatedAt: '2024-02-01' }
  const idOf = async (file: string) => (await host.cloudIdOf(file)) ?? ''

  test('replaces the linked project when the cloud is newer', async () => {
    const file = await linked('A', OLD)
    cloud(NEW)
    expect(await host.downloadProject(await idOf(file))).toEqual({ ok: true, data: file })
    expect(await read(file)).toEqual(NEW)
    expect(await host.cloudLinkOf(file)).toMatchObject({ version: SECOND })
  })

  const LOCAL_WORK: [string, object, (file: string) => unknown][] = [
    ['the disk is newer', NEW, () => cloud(OLD)],
    [
      'its last save was never sent, since the application quit too soon',
      OLD,
      async (file) => {
        await host.scheduleSync(file, async () => {})
        host.forgetSyncRecord(file)
        await start(shell)
      },
    ],
    [
      'the user put the conflict off',
      OLD,
      async (file) => {
        service.on('PUT /cloud/projects', refuse(409, { code: 'CLOUD_CONFLICT' }))
        await host.uploadProject(file)
      },
    ],
  ]
  test.each(LOCAL_WORK)('leaves the project alone when %s', async (_name, local, arrange) => {
    const file = await linked('A', local)
    const id = await idOf(file)
    cloud(NEW)
    await arrange(file)
    const copy = inFolder('A (cloud)')
    expect(await host.downloadProject(id)).toEqual({ ok: true, data: copy })
    expect(await read(file)).toEqual(local)
    expect(await host.cloudLinks()).toEqual({ [copy]: id })
    host.forgetSyncRecord(file)
  })

  test.each([
    ['short-1', {}, 'Identifiant invalide'],
    ['../../../x', {}, 'Identifiant invalide'],
    ['p_123456789012', '<html>', 'Projet du cloud illisible'],
    ['p_123456789012', '[]', 'Projet du cloud illisible'],
  ])('%s answering %j is refused', async (id, body, error) => {
    service.on('GET /cloud/projects', refuse(200, body))
    expect(await host.downloadProject(id)).toEqual({ ok: false, error })
    expect(await fs.readdir(folder)).toEqual([])
  })

  test.each(['..', '../../x'])('a copy called %s stays in the projects folder', async (name) => {
    cloud({ name })
    const answer = await host.downloadProject('p_111111111111')
    expect(await fs.readdir(folder)).toEqual([path.basename((answer.ok && answer.data) || '')])
  })

  test('two copies of one name get a file each', async () => {
    cloud(NEW)
    const ids = ['p_111111111111', 'p_222222222222']
    await Promise.all(ids.map((id) => host.downloadProject(id)))
    expect(await host.cloudLinks()).toEqual({ [inFolder('A')]: ids[0], [inFolder('A 2')]: ids[1] })
  })
})

describe('the question about a conflict', () => {
  const item = async (file: string) => ({ items: [{ id: await host.cloudIdOf(file) }] })

  test.each([
    ['overwrites', 1, { ok: true, data: { uploadedAt: FIRST } }, 1],
    ['is put off', 2, { ok: false, code: 'CANCELLED' }, 0],
  ])('%s', async (_name, button, answer, uploads) => {
    const file = await linked('A')
    service.on('GET /cloud/projects', await item(file))
    shell.answers.message = button
    expect(await host.resolveCloudConflict(file)).toMatchObject(answer)
    expect(shell.messages[0]?.message).toBe('« A » a été modifié dans le cloud depuis un autre ordinateur.')
    const put = service.received.filter(({ route }) => route.startsWith('PUT'))
    expect(put.map(({ headers }) => headers['if-match'])).toEqual(Array(uploads).fill(undefined))
  })

  test('comes after the one before it was answered', async () => {
    const files = [await linked('A'), await linked('B')]
    service.on('GET /cloud/projects', { items: [] })
    let open = 0
    const most = vi.fn()
    vi.spyOn(shell, 'showMessage').mockImplementation(async () => {
      most(++open)
      await new Promise((resolve) => setTimeout(resolve, 20))
      open--
      return 2
    })
    await Promise.all(files.map(host.resolveCloudConflict))
    expect(most.mock.calls).toEqual([[1], [1]])
  })

  test('stops sending a project whose copy was deleted elsewhere', async () => {
    const file = await linked('A')
    service.on('GET /cloud/projects', { items: [] })
    shell.answers.message = 1
    expect(await host.resolveCloudConflict(file)).toMatchObject({ code: 'CANCELLED' })
    expect(shell.messages[0]?.buttons[0]).toBe('Le renvoyer dans le cloud')
    expect(await host.cloudLinks()).toEqual({})
  })
})
