import { writeFileSync } from 'node:fs'
import path from 'node:path'
import { beforeEach, expect, test } from 'vitest'
import type { RequestChannel } from '../../shared/bridge/channels'
import { fetchGeodata } from '../../tests/geodata/server'
import { startTestHost } from '../services/testHost'
import type { FakeShell } from '../shell/fake'

let shell: FakeShell
let withNetwork: typeof import('../services/geo/network').withNetwork
let recorded: () => unknown[]

beforeEach(async () => {
  shell = await startTestHost()
  ;({ withNetwork } = await import('../services/geo/network'))
  const { configureChannels } = await import('./channel')
  configureChannels({ isTrustedUrl: () => true })
  ;(await import('./geo')).registerGeoChannels()
  const { telemetry } = await import('../services/telemetry/state')
  recorded = () => telemetry.queue.map(({ name, props }) => ({ name, ...props }))
})

/** Asks as the page does, on the made-up landscape. */
const call = (channel: RequestChannel, ...args: unknown[]) =>
  withNetwork({ fetch: fetchGeodata, wait: async () => {} }, () => shell.call(channel, ...args))

const site = (more: object = {}) => ({
  parcels: [],
  center: { lon: 1.4442, lat: 43.6045 },
  photo: false,
  ...more,
})
const parcels = (count: number) => Array.from({ length: count }, () => ({ id: 'a', rings: [] }))

const REFUSED: { channel: RequestChannel; args: unknown[]; error: string }[] = [
  { channel: 'geo:parcel', args: ['2.35', 48], error: 'Position invalide' },
  { channel: 'geo:parcels-in', args: ['be', { w: 4, s: 50, e: 4, n: 51 }], error: 'Emprise invalide' },
  { channel: 'geo:parcels-in', args: ['be'], error: 'Emprise invalide' },
  { channel: 'geo:parcel-ref', args: [], error: 'Référence cadastrale invalide' },
  { channel: 'geo:parcel-ref-region', args: ['it', 'A 1'], error: 'Recherche par référence indisponible' },
  { channel: 'geo:terrain', args: [], error: 'Sélection invalide' },
  { channel: 'geo:terrain', args: [{ parcels: {} }], error: 'Sélection invalide' },
  { channel: 'geo:terrain', args: [site({ parcels: parcels(41) })], error: 'Sélection invalide' },
]
for (const { channel, args, error } of REFUSED) {
  test(`refused: ${channel} ${JSON.stringify(args).slice(0, 60)}`, async () => {
    expect(await call(channel, ...args)).toEqual({ ok: false, error: expect.stringContaining(error) })
    expect(recorded()).toEqual([])
  })
}

test('a build tells its steps under its own id, and is recorded without its place', async () => {
  expect(await call('geo:terrain', site({ buildId: 'b-1', country: 'fr' }))).toMatchObject({ ok: true })
  const steps = shell.sent.map(({ event, payload: [progress] }) => ({ event, ...(progress as object) }))
  expect(steps[0]).toEqual({
    event: 'geo:progress',
    step: 'Relief du terrain',
    fraction: 0.05,
    buildId: 'b-1',
  })
  expect(steps.at(-1)).toMatchObject({ fraction: 0.95 })
  expect(recorded()).toEqual([
    { name: 'terrain_built', ok: true, ms: expect.any(Number), parcels: 0, country: 'FR' },
  ])

  shell.sent.length = 0
  await call('geo:terrain', site({ buildId: 'not an id' }))
  expect(shell.sent[0]?.payload[0]).toMatchObject({ buildId: expect.stringMatching(/^t[\da-z]+$/) })
})

test('a new build takes the place of the one in progress', async () => {
  const cancelled = { ok: false, error: expect.stringContaining('annulée'), code: 'CANCELLED' }
  const first = call('geo:terrain', site({ buildId: 'b1' }))
  const second = call('geo:terrain', site({ buildId: 'b2' }))
  expect(await first).toEqual(cancelled)
  expect(await second).toMatchObject({ ok: true })

  const third = call('geo:terrain', site({ buildId: 'b3' }))
  expect(await call('geo:terrain-cancel', 'b2')).toEqual({ ok: true, data: { cancelled: false } })
  expect(await call('geo:terrain-cancel', 'b3')).toEqual({ ok: true, data: { cancelled: true } })
  expect(await third).toEqual(cancelled)
  expect(await call('geo:terrain-cancel', 'b3')).toEqual({ ok: true, data: { cancelled: false } })
  expect(recorded()).toMatchObject([{ code: 'CANCELLED' }, { ok: true }, { code: 'CANCELLED' }])
})

test('an outline is imported from a file that is not too large', async () => {
  const file = path.join(shell.root, 'terrain.kml')
  const importKml = () => call('geo:import-kml')
  expect(await importKml()).toEqual({ ok: true, data: null })
  shell.answers.file = file
  const outline =
    '<kml><Placemark><LineString><coordinates>1,2 1,3 2,3</coordinates></LineString></Placemark></kml>'
  const limit = 30 * 1024 ** 2
  writeFileSync(file, outline.padEnd(limit))
  expect(await importKml()).toMatchObject({ ok: true, data: { parcels: [{ id: 'kml-1' }] } })
  writeFileSync(file, outline.padEnd(limit + 1))
  expect(await importKml()).toEqual({ ok: false, error: 'Fichier trop volumineux (30 Mo au plus)' })
})
