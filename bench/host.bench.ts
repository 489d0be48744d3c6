/**
 * The host against what it is made of: projects saved and read by the page against the disk alone, and the
 * start of the application against the same browser opening an empty application window.
 */
import { spawn } from 'node:child_process'
import { randomBytes } from 'node:crypto'
import { mkdtempSync } from 'node:fs'
import { open, readFile, stat } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { chromium, type Page } from 'playwright-core'
import { startApp } from '../tests/app'

const ROUNDS = 5
const MIB = 1024 ** 2

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  return [...(await compareFiles()), await compareStart()]
}

/** A large project is one with photographs: here 75 of 1 MB, and 25 MB of geometry. */
async function compareFiles() {
  const app = await startApp()
  const file = await app.page.evaluate(async () => {
    const answer = await window.tavelin?.projects.newPath('Banc')
    return answer?.ok ? answer.data : ''
  })
  const photo = randomBytes(0.75 * MIB).toString('base64')
  await app.page.evaluate(async (photo) => {
    const photos = Array.from({ length: 75 }, (_, i) => `data:image/jpeg;base64,${i}${photo}`)
    const vertices = Array.from({ length: 400_000 }, (_, i) => ({
      id: `v${i}`,
      x: i / 7,
      y: i / 3,
      z: i * 0.1,
    }))
    Object.assign(window, { project: JSON.parse(JSON.stringify({ name: 'Banc', photos, vertices })) })
  }, photo)

  const write = () =>
    app.page.evaluate(async (file) => {
      const answer = await window.tavelin?.projects.write(file, Reflect.get(window, 'project'))
      if (!answer?.ok) throw new Error(answer?.error)
    }, file)
  const read = () =>
    app.page.evaluate(async (file) => {
      const answer = await window.tavelin?.projects.read(file)
      if (!answer?.ok) throw new Error(answer?.error)
    }, file)

  await write()
  console.log(`  a project of ${Math.round((await stat(file)).size / MIB)} MB`)
  const bytes = await readFile(file)
  const copy = `${file}.copy`
  const writeAlone = async () => {
    const handle = await open(copy, 'w')
    await handle.writeFile(bytes)
    await handle.sync()
    await handle.close()
  }
  const rows = [
    { name: 'projects:write against write and fsync', ratio: await compare(write, writeAlone), aim: 4 },
    { name: 'projects:read against readFile', ratio: await compare(read, () => readFile(copy)), aim: 4 },
  ]
  await app.close()
  return rows
}

/** Both take turns, so that a busy moment of the machine meets both; the best time of each counts. */
async function compare(ours: () => Promise<unknown>, peer: () => Promise<unknown>): Promise<number> {
  let best = Number.POSITIVE_INFINITY
  let bestPeer = Number.POSITIVE_INFINITY
  for (let round = 0; round < ROUNDS; round++) {
    best = Math.min(best, await duration(ours))
    bestPeer = Math.min(bestPeer, await duration(peer))
  }
  console.log(`  ${Math.round(best)} ms against ${Math.round(bestPeer)} ms`)
  return best / bestPeer
}

async function duration(action: () => Promise<unknown>): Promise<number> {
  const start = performance.now()
  await action()
  return performance.now() - start
}

/** Second starts, with the profile that the first one has made. */
async function compareStart() {
  const userData = mkdtempSync(path.join(tmpdir(), 'tavelin-bench-'))
  const startOurs = async () => {
    const start = Date.now()
    const app = await startApp({ userData })
    const time = (await firstScript(app.page)) - start
    await app.close()
    return time
  }
  const empty = createServer((_request, response) => {
    response.writeHead(200, { 'Content-Type': 'text/html' }).end('<!doctype html><script>0</script>')
  })
  await new Promise<void>((done) => empty.listen(0, '127.0.0.1', done))
  const url = `http://127.0.0.1:${(empty.address() as AddressInfo).port}/`

  await startOurs()
  await startEmpty(url, userData)
  let best = Number.POSITIVE_INFINITY
  let bestPeer = Number.POSITIVE_INFINITY
  for (let round = 0; round < ROUNDS; round++) {
    best = Math.min(best, await startOurs())
    bestPeer = Math.min(bestPeer, await startEmpty(url, userData))
  }
  empty.close()
  console.log(`  ${best} ms against ${bestPeer} ms`)
  return { name: 'start to first script against an empty window', ratio: best / bestPeer, aim: 1.3 }
}

async function startEmpty(url: string, userData: string): Promise<number> {
  const profile = path.join(userData, 'empty')
  const args = [`--app=${url}`, `--user-data-dir=${profile}`, '--remote-debugging-port=0', '--headless=new']
  const start = Date.now()
  const browser = spawn(process.env.TAVELIN_BROWSER ?? 'chromium', [
    ...args,
    '--no-first-run',
    '--no-sandbox',
  ])
  const port = await new Promise<string>((done) => {
    browser.stderr.on('data', (text) => {
      const [, port] = /ws:\/\/127\.0\.0\.1:(\d+)/.exec(String(text)) ?? []
      if (port) done(port)
    })
  })
  const connection = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
  const page = connection.contexts()[0]?.pages()[0]
  if (!page) throw new Error('The empty window has no page.')
  await page.waitForFunction(() => document.readyState === 'complete')
  const time = (await firstScript(page)) - start
  const ended = new Promise((done) => browser.once('exit', done))
  browser.kill()
  await ended
  return time
}

/** Both pages are parsed, and run their first script, at this moment. */
const firstScript = (page: Page): Promise<number> =>
  page.evaluate(() => {
    const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    return performance.timeOrigin + (navigation?.domInteractive ?? 0)
  })
