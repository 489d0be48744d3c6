/** The service as the program that `npm start` runs, killed while its clients are writing. */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readdir, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { build } from '../scripts/build.mjs'
import { startService } from '../scripts/localService.mjs'

const PATIENCE = { timeout: 30_000, interval: 100 }

let folder: string
let child: ChildProcess
let address: string

async function start() {
  child = spawn(process.execPath, ['dist/localService/main.js'], {
    stdio: ['ignore', 'pipe', 'inherit'],
    env: { ...process.env, TAVELIN_SERVICE_DATA: folder },
  })
  for await (const line of createInterface({ input: child.stdout! })) {
    address = /http:\S+/.exec(line)?.[0] ?? ''
    if (address) return
  }
  throw new Error('The service ended without an address')
}

beforeAll(async () => {
  await build(['localService'])
  folder = await mkdtemp(join(tmpdir(), 'tavelin-stop-'))
  await start()
})

afterAll(async () => {
  child.kill()
  await once(child, 'exit')
  await rm(folder, { recursive: true })
})

async function call(method: string, route: string, token: string, body?: unknown) {
  const headers = {
    Authorization: `Bearer ${token}`,
    ...(body !== undefined && { 'Content-Type': 'application/json' }),
  }
  const answer = await fetch(address + route, {
    method,
    headers,
    ...(body !== undefined && { body: JSON.stringify(body) }),
  })
  if (!answer.ok) throw new Error(`${route}: ${answer.status}`)
  // biome-ignore lint/suspicious/noExplicitAny: checked by the test
  return (await answer.json()) as any
}

test('what was answered is there after a kill at any moment', async () => {
  const person = { email: 'ana@exemple.fr', password: 'une phrase', firstName: 'Ana', lastName: 'Ruiz' }
  const { token } = await call('POST', '/auth/register', '', person)
  const answered = new Map<string, number>()
  let subjects = 0

  for (let round = 0; round < 8; round++) {
    let alive = true
    const writers = Array.from({ length: 6 }, async (_, writer) => {
      const route = `/cloud/projects/writer_${writer}`
      for (let value = (answered.get(route) ?? 0) + 1; alive; value++) {
        try {
          await call('PUT', route, token, { value, filler: 'x'.repeat(50_000) })
          answered.set(route, value)
          await call('POST', '/support/tickets', token, { subject: 'Toit', message: 'Comment faire ?' })
          subjects++
        } catch {
          return // killed
        }
      }
    })
    await new Promise((done) => setTimeout(done, 100 + 60 * round))
    child.kill('SIGKILL')
    await once(child, 'exit')
    alive = false
    await Promise.all(writers)
    await start()

    for (const [route, value] of answered) {
      const stored = await call('GET', route, token)
      expect(stored.filler).toHaveLength(50_000)
      expect(stored.value).toBeGreaterThanOrEqual(value) // the write under way may have gone through
    }
    const { items } = await call('GET', '/support/tickets', token)
    expect(items.length).toBeGreaterThanOrEqual(subjects)
    subjects = items.length
  }
  expect(answered.size).toBe(6)
  const left = await Promise.all(['copies', 'tickets'].map((name) => readdir(join(folder, name))))
  expect(left.flat().filter((name) => name.endsWith('.tmp'))).toEqual([])
})

test('started for the application, the service comes back at its address when it has died', async () => {
  const data = await mkdtemp(join(tmpdir(), 'tavelin-again-'))
  const service = await startService({ ...process.env, TAVELIN_SERVICE_DATA: data })
  const running = async () => {
    const [number = ''] = await readdir(join(data, 'running'))
    return JSON.parse(await readFile(join(data, 'running', number), 'utf8')).pid
  }
  const first = await running()
  process.kill(first)
  await expect
    .poll(async () => (await fetch(service.address)).ok && (await running()) !== first, PATIENCE)
    .toBe(true)
  service.stop()
  await expect.poll(() => fetch(service.address).catch(() => null), PATIENCE).toBeNull()
  await rm(data, { recursive: true })
})
