/**
 * Shows texture sets as users see them: `node scripts/textures/preview.mjs folder [id…]` draws each on
 * a wall of 6 by 3 m under raking light, from 1 m and from 4 m, four sets a sheet. Flat pictures hide
 * every fault.
 */

import { readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import { extname, join, normalize } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium } from 'playwright-core'
import { ROOT } from '../setup.mjs'

/** @type {Record<string, string>} */
const TYPES = { '.html': 'text/html', '.js': 'text/javascript', '.jpg': 'image/jpeg' }
const WIDTH = 760
const HEIGHT = 400
const A_SHEET = 4
const VIEWS = [
  { name: '1 m', from: [-0.45, 0.1, 0.9], to: [0, -0.03, 0] },
  { name: '4 m', from: [-1.6, 0.2, 3.2], to: [-0.45, -0.05, 0] },
]

/** @type {typeof import('./paint')} */
const { NAMES, previewOf } = await import(pathToFileURL(join(ROOT, '.cache', 'textures', 'paint.mjs')).href)
const [folder = join(ROOT, '.cache', 'previews'), ...asked] = process.argv.slice(2)
const sets = (asked.length ? asked : NAMES).flatMap((name) => previewOf(name) ?? [])

const server = createServer(async (request, response) => {
  const path = normalize(new URL(request.url ?? '/', 'http://localhost').pathname)
  try {
    const body = await readFile(join(ROOT, path))
    response.writeHead(200, { 'content-type': TYPES[extname(path)] ?? 'application/octet-stream' }).end(body)
  } catch {
    response.writeHead(404).end()
  }
})
await new Promise((resolve) => server.listen(0, '127.0.0.1', () => resolve(null)))
const address = server.address()
const port = typeof address === 'object' && address ? address.port : 0

const browser = await chromium.launch({
  executablePath: process.env.CHROMIUM ?? '/usr/bin/chromium',
  args: ['--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader'],
})
try {
  const page = await browser.newPage({ viewport: { width: WIDTH * 2, height: HEIGHT * A_SHEET } })
  page.on('pageerror', (error) => console.error(error))
  for (let first = 0; first < sets.length; first += A_SHEET) {
    const shown = sets.slice(first, first + A_SHEET)
    const hash = encodeURIComponent(
      JSON.stringify({ width: WIDTH, height: HEIGHT, views: VIEWS, sets: shown }),
    )
    await page.goto('about:blank')
    await page.goto(`http://127.0.0.1:${port}/scripts/textures/preview.html#${hash}`, { waitUntil: 'commit' })
    await page.waitForFunction(() => document.title === 'done', undefined, { timeout: 300_000 })
    const path = join(folder, `${shown[0]?.id}.png`)
    await page.screenshot({ path })
    console.log(path, shown.map((set) => set.id).join(' '))
  }
} finally {
  await browser.close()
  server.close()
}
