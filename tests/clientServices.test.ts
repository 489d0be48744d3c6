/**
 * The host's own client against the local service: everything that the application asks of it beside
 * signing in and cloud copies, from the renewal of the session to the last statistics at the end.
 */
import {
  chmodSync,
  cpSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type RunningService, startService } from '../localService/server'
import { GARDEN_BENCH } from './gardenBench'
import { type Faults, startFaults } from './serviceFaults'
import { type SignedInApp, startSignedIn } from './signedIn'

// Only there can a test say where an installed application keeps its data.
const testOnLinux = test.runIf(process.platform === 'linux')
// On Windows no program can be asked from outside to end in its own time.
const testEnd = test.skipIf(process.platform === 'win32')

const DAY_MS = 24 * 3600 * 1000

const folder = mkdtempSync(join(tmpdir(), 'tavelin-services-'))
let service: RunningService
let faults: Faults
let app: SignedInApp
let serviceLag = 0 // how far the service's clock is behind

beforeAll(async () => {
  service = await startService({ folder, now: () => Date.now() - serviceLag })
  faults = await startFaults(service.address)
  app = await startSignedIn({ serviceAddress: faults.address })
})
afterAll(async () => {
  await app?.end()
  await faults?.close()
  await service?.close()
})

test('a model goes to the gallery, is found, liked and taken by someone else, and leaves again', async () => {
  const picture = sharp({ create: { width: 512, height: 512, channels: 3, background: '#aa7744' } })
  const thumbnail = `data:image/png;base64,${(await picture.png().toBuffer()).toString('base64')}`
  const seen = await app.page.evaluate(
    async (publication) => {
      const { auth, workshop } = window.tavelin ?? (undefined as never)
      const published = await workshop.publish(publication)
      const own = await workshop.mine()
      await auth.logout()
      const reader = { firstName: 'Léo', lastName: 'Blanc', newsletter: false }
      await auth.register({ ...reader, email: 'leo@example.org', password: 'un autre mot de passe' })
      const found = await workshop.list({
        q: 'CHENE',
        category: 'mobilier',
        sort: 'new',
        page: 1,
        pageSize: 24,
      })
      const item = found.ok ? found.data.items[0] : undefined
      if (!item) return { published, found }
      const liked = await workshop.like(item.id, true)
      const taken = await workshop.model(item.id)
      const reported = await workshop.report(item.id, 'casse', 'Un pied manque.')
      const refused = await workshop.remove(item.id)
      const picture = await workshop.thumbnail(item.thumbnailUrl)
      const image = new Image()
      image.src = picture.ok ? picture.data : ''
      await image.decode()
      const read = await workshop.get(item.id)
      await auth.logout()
      await auth.login('ana@example.org', 'une maison au bord du lac')
      const changed = await workshop.update(item.id, { title: 'Banc de chêne' })
      const removed = await workshop.remove(item.id)
      const left = await workshop.list({})
      return {
        published,
        own,
        found,
        liked,
        taken,
        reported,
        refused,
        width: image.width,
        read,
        changed,
        removed,
        left,
      }
    },
    { ...GARDEN_BENCH, thumbnail },
  )
  const item = {
    title: GARDEN_BENCH.title,
    author: { name: 'Ana M.' },
    tags: GARDEN_BENCH.tags,
    likedByMe: false,
  }
  expect(seen).toMatchObject({
    published: { ok: true, data: { status: 'approved' } },
    own: { ok: true, data: { items: [{ ...item, status: 'approved', version: 1 }] } },
    found: { ok: true, data: { total: 1, items: [item] } },
    liked: { ok: true, data: { likedByMe: true, likes: 1 } },
    taken: { ok: true, data: GARDEN_BENCH.model },
    reported: { ok: true },
    refused: { ok: false, code: 'NOT_FOUND' },
    width: 512,
    read: { ok: true, data: { ...item, likedByMe: true, stats: { likes: 1, downloads: 1 } } },
    changed: { ok: true, data: { title: 'Banc de chêne' } },
    removed: { ok: true },
    left: { ok: true, data: { total: 0, items: [] } },
  })
})

test('a request for support is listed with its answers', async () => {
  const list = await app.page.evaluate(async () => {
    const { support } = window.tavelin ?? (undefined as never)
    const refused = await support.create('Toit', 'court', 'question')
    const created = await support.create('Toit en tuiles', 'Comment changer la couleur du toit ?', 'question')
    const id = created.ok ? (created.data as { id: string }).id : ''
    const replied = await support.reply(id, 'Je veux dire les tuiles.')
    return [refused, replied, await support.list()]
  })
  const messages = [{ from: 'user' }, { from: 'user', message: 'Je veux dire les tuiles.' }]
  expect(list).toMatchObject([
    { ok: false, code: 'VALIDATION', error: expect.any(String) },
    { ok: true },
    { ok: true, data: { items: [{ subject: 'Toit en tuiles', status: 'open', messages }] } },
  ])
})

test('announcements of the service are shown as written', async () => {
  const banner = {
    enabled: true,
    message: 'Nouveau : les toits en ardoise.',
    level: 'warn',
    link: 'https://example.org',
  }
  const maintenance = { enabled: true, message: 'Maintenance ce soir à 22 h.' }
  faults.next('GET /app/config', { status: 200, body: { banner, maintenance } })
  await app.reload()
  await app.page.getByText(banner.message).waitFor()
  await app.page.getByText(maintenance.message).waitFor()
  await app.page.locator('.splash').waitFor({ state: 'detached' })
  await app.screenshot('service-announcements')
  await app.reload()
  await app.page.getByRole('heading', { level: 1 }).waitFor()
  expect(await app.page.getByText(banner.message).count()).toBe(0)
})

test('a session that is about to end is renewed, once', async () => {
  const renewals = () => faults.requests.filter((line) => line === 'POST /auth/refresh').length
  const stillIn = async () => {
    await app.reload()
    await app.page.getByRole('heading', { name: /^Hello Ana/ }).waitFor()
  }
  expect(renewals()).toBe(0)
  serviceLag = 24 * DAY_MS // what it gives now ends in 6 days
  await app.page.evaluate(() => window.tavelin?.auth.login('ana@example.org', 'une maison au bord du lac'))
  serviceLag = 0
  await stillIn()
  await expect.poll(renewals).toBe(1)
  await stillIn()
  await app.page.waitForTimeout(500)
  expect(renewals()).toBe(1)
})

testOnLinux('an installed application looks for updates, and says what it found', async () => {
  const home = mkdtempSync(join(tmpdir(), 'tavelin-installed-'))
  const installed = await startSignedIn({
    serviceAddress: faults.address,
    userData: join(home, 'Tavelin'),
    program: install(home),
    env: { XDG_CONFIG_HOME: home, DISPLAY: '', WAYLAND_DISPLAY: '', TAVELIN_BROWSER: browserWithPort(home) },
  })
  try {
    const { page } = installed
    const check = () => page.getByRole('button', { name: /^(Check for updates|Try again)$/ }).click()
    const card = page.locator('.update-card')
    const checks = () => faults.requests.filter((request) => request.includes('/download/latest')).length
    await card.getByText('Tavelin is up to date').waitFor() // the first check comes by itself, 8 s after the start
    const before = checks()
    await check()
    await expect.poll(checks, { timeout: 20_000 }).toBe(before + 1)
    await card.getByText('Tavelin is up to date').waitFor()
    expect(faults.requests.join('\n')).toMatch(/^GET \/download\/latest\?platform=\w+&os=\S+$/m)
    faults.next('GET /download/latest', { status: 200, body: { version: 'v99.0', mac: {}, win: {} } })
    await check()
    await card.getByText('Update not available for this platform').waitFor()
    faults.next('GET /download/latest', { connection: 'refused' })
    await check()
    await card.getByText('Offline: updates will be checked when the connection returns').waitFor()
    await installed.screenshot('service-updates')
  } finally {
    await installed.end()
  }
})

testEnd('statistics and crash reports reach the service at the end, without anything personal', async () => {
  await app.page.evaluate(() => {
    setTimeout(() => {
      throw new Error('No file /home/ana/Villa.tavelin for ana@example.org')
    })
  })
  await app.page.waitForTimeout(200)
  await app.close()
  const kept = (name: string) => {
    const file = readdirSync(join(folder, 'statistics')).find((file) => file.startsWith(name)) ?? ''
    const lines = readFileSync(join(folder, 'statistics', file), 'utf8')
      .split('\n')
      .filter(Boolean)
    return lines.map((line) => JSON.parse(line))
  }
  const names = new Set(kept('events').map(({ name }) => name))
  expect([...names]).toEqual(expect.arrayContaining(['app_open', 'app_config', 'home_shown', 'app_quit']))
  const [report] = kept('crashes')
  expect(report).toMatchObject({ kind: 'js-error', process: 'renderer', screen: 'home', count: 1 })
  expect(JSON.stringify([report, ...kept('events')])).not.toMatch(/ana\b|Villa|example\.org/i)
})

/** The built application without its sources, as an installer leaves it. */
function install(home: string): string {
  const root = fileURLToPath(new URL('..', import.meta.url))
  const place = join(home, 'application')
  mkdirSync(place)
  cpSync(join(root, 'dist'), join(place, 'dist'), { recursive: true })
  symlinkSync(join(root, 'node_modules'), join(place, 'node_modules'))
  writeFileSync(join(place, 'package.json'), '{ "type": "module" }')
  return join(place, 'dist', 'host', 'main.js')
}

/** An installed application takes no arguments for its browser, so the browser brings the test's own. */
function browserWithPort(home: string): string {
  const script = join(home, 'browser')
  const browser = process.env.TAVELIN_BROWSER ?? '/usr/bin/chromium'
  writeFileSync(script, `#!/bin/sh\nexec '${browser}' --remote-debugging-port=0 "$@"\n`)
  chmodSync(script, 0o755)
  return script
}
