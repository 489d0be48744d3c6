/**
 * The host against what it is made of: projects saved and read by the page against the disk alone, and the
 * start of the application against the same browser opening an empty application window.
 */
import { spawn } from 'node:child_process'
import { randomBytes } from 'node:crypto'
import { once } from 'node:events'
import { mkdtempSync } from 'node:fs'
import { open, readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { chromium, type Page } from 'playwright-core'
import WebSocket from 'ws'
import { startApp } from '../tests/app'
import { compare } from './compare'

const STARTS = 3
const MIB = 1024 ** 2

export async function run(): Promise<{ name: string; ratio: number; aim?: number }[]> {
  return [...(await compareFiles()), await compareStart()]
}

/**
 * A large project is one with photographs: here 24 of 1 MB, and 8 MB of geometry. The page is driven by hand:
 * the usual driver has the browser report every message of a connection, which takes longer than sending it.
 */
async function compareFiles() {
  const app = await startApp()
  const port = await app.leave()
  const evaluate = await attach(port)
  const photo = randomBytes(0.75 * MIB).toString('base64')
  await evaluate(`
    const photos = Array.from({ length: 24 }, (_, i) => 'data:image/jpeg;base64,' + i + '${photo}')
    const vertices = Array.from({ length: 130000 }, (_, i) => ({ id: 'v' + i, x: i / 7, y: i / 3, z: i * 0.1 }))
    window.project = JSON.parse(JSON.stringify({ name: 'Banc', photos, vertices }))`)
  const file = await evaluate(`
    const check = ({ ok, data, error }) => { if (ok) return data; throw new Error(error) }
    window.write = async () => check(await tavelin.projects.write(window.file, window.project))
    window.read = async () => void check(await tavelin.projects.read(window.file))
    window.file = check(await tavelin.projects.newPath('Banc'))
    return window.write()`)

  const bytes = await readFile(file)
  console.log(`  a project of ${Math.round(bytes.length / MIB)} MB`)
  const copy = `${file}.copy`
  const writeAlone = async () => {
    const handle = await open(copy, 'w')
    await handle.writeFile(bytes)
    await handle.sync()
    await handle.close()
  }
  const write = await compare(() => evaluate('return window.write()'), writeAlone)
  const read = await compare(
    () => evaluate('return window.read()'),
    () => readFile(copy),
  )
  await app.close()
  return [
    { name: 'projects:write against write and fsync', ratio: write },
    { name: 'projects:read against readFile', ratio: read },
  ]
}

/** Runs the body of an asynchronous function in the page, and nothing else. */
async function attach(port: string): Promise<(body: string) => Promise<string>> {
  const targets = (await (await fetch(`http://127.0.0.1:${port}/json/list`)).json()) as Record<
    string,
    string
  >[]
  const address = targets.find(({ type }) => type === 'page')?.webSocketDebuggerUrl
  if (!address) throw new Error('The window has no page.')
  const socket = new WebSocket(address)
  await once(socket, 'open')
  let id = 0
  return async (body) => {
    const params = { expression: `(async () => {${body}})()`, awaitPromise: true, returnByValue: true }
    socket.send(JSON.stringify({ id: ++id, method: 'Runtime.evaluate', params }))
    const [answer] = await once(socket, 'message')
    const { result } = JSON.parse(String(answer))
    if (result.exceptionDetails) throw new Error(result.exceptionDetails.exception.description)
    return result.result.value
  }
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
  for (let round = 0; round < STARTS; round++) {
    best = Math.min(best, await startOurs())
    bestPeer = Math.min(bestPeer, await startEmpty(url, userData))
  }
  empty.close()
  console.log(`  ${best} ms against ${bestPeer} ms`)
  return { name: 'start to first script against an empty window', ratio: best / bestPeer, aim: 1.5 }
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
