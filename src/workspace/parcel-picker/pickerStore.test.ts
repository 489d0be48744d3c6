// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import type { ApiResult } from '../../../shared/bridge/results'
import type { ParcelRecord, PlaceResult, TerrainResult } from '../../../shared/geo'
import { createFakeHost, succeed } from '../../bridge/fake'
import { setLanguage } from '../../i18n/language'
import { createParcelPicker } from './pickerStore'
import { squareParcel } from './testing/parcels'

/** A picker whose host answers when the test says so. */
function setUp() {
  const questions: Record<string, ((answer: ApiResult<never>) => void)[]> = {}
  const later =
    (name: string) =>
    <T>() =>
      new Promise<ApiResult<T>>((done) => {
        questions[name] = [...(questions[name] ?? []), done as never]
      })
  const host = createFakeHost({
    geo: {
      search: later('search'),
      parcelAt: later('parcelAt'),
      parcelByRef: later('parcelByRef'),
      terrain: later('terrain'),
      regions: () => succeed([]),
    },
  })
  const timers = new Map<number, () => void>()
  const drawTerrain = vi.fn(() => true)
  const tell = vi.fn()
  const picker = createParcelPicker({
    bridge: host.bridge,
    clock: {
      now: () => 35,
      after(_ms, run) {
        const id = timers.size
        timers.set(id, run)
        return () => timers.delete(id)
      },
    },
    drawTerrain,
    tell,
  })
  const map = { show: vi.fn(), fit: vi.fn() }
  picker.attachMap(map)
  return {
    picker,
    host,
    map,
    drawTerrain,
    tell,
    /** Answers the oldest open question, or the one after `skipped` others. */
    async answer(name: string, data: unknown, skipped = 0) {
      const [done] = questions[name]?.splice(skipped, 1) ?? []
      done?.((data instanceof Error ? { ok: false, error: data.message } : { ok: true, data }) as never)
      await settle()
    },
    async passTime() {
      for (const [id, run] of [...timers]) {
        timers.delete(id)
        run()
      }
      await settle()
    },
    chosen: () => picker.getState().selection.map(({ id }) => id),
  }
}
const settle = () => new Promise((done) => setTimeout(done))

const place = (label: string, more: Partial<PlaceResult> = {}): PlaceResult => ({
  label,
  lon: 3,
  lat: 45,
  kind: 'housenumber',
  citycode: '31555',
  country: 'FR',
  ...more,
})
const [A, B] = [squareParcel('a', {}), squareParcel('b', { east: 20 })] as [ParcelRecord, ParcelRecord]

beforeEach(() => {
  setLanguage('en')
  localStorage.clear()
})

test('typing searches French addresses, Enter takes the first or looks further', async () => {
  const t = setUp()
  const asked = () => t.host.callsOf('geo.search')
  t.picker.typeSearch('12')
  t.picker.typeSearch('12 r')
  t.picker.typeSearch('12 rue')
  await t.passTime()
  expect(asked()).toEqual([['12 rue', false]])
  await t.answer('search', [])
  t.picker.submitSearch()
  expect(asked().at(-1)).toEqual(['12 rue', true])
  await t.answer('search', [])
  t.picker.submitSearch()
  expect(asked()).toHaveLength(2)

  t.picker.typeSearch('12 rue X')
  t.picker.submitSearch() // before the pause is over, which then asks no more
  await t.passTime()
  expect(asked()).toHaveLength(3)
  await t.answer('search', [place('12 rue X, Y')])
  t.picker.submitSearch()
  expect(t.picker.getState()).toMatchObject({ searchText: '12 rue X, Y', results: [], lastSearch: null })
  t.picker.typeSearch('12 rue X, Y')
  await t.passTime()
  expect(asked()).toHaveLength(3)
})

test('an address brings the map, the town’s code and its parcel', async () => {
  const t = setUp()
  t.picker.choosePlace(place('12 rue X'))
  expect(t.map.show).toHaveBeenCalledWith({ lon: 3, lat: 45 }, 19)
  expect(t.host.callsOf('geo.parcelAt')).toEqual([[3, 45, 'FR', true]])
  await t.answer('parcelAt', A)
  expect(t.chosen()).toEqual(['a'])
  expect(t.picker.getState()).toMatchObject({
    address: '12 rue X',
    reference: { insee: '31555' },
    lookUps: 0,
  })
  t.picker.choosePlace(place('Toulouse', { kind: 'municipality' }))
  expect(t.map.show).toHaveBeenCalledWith({ lon: 3, lat: 45 }, 16)
  expect(t.chosen()).toEqual([])
})

test('a slow answer for the place before does not replace the newer choice', async () => {
  const t = setUp()
  t.picker.choosePlace(place('first'))
  t.picker.choosePlace(place('second'))
  await t.answer('parcelAt', B, 1)
  await t.answer('parcelAt', A)
  expect(t.chosen()).toEqual(['b'])
  expect(t.picker.getState().lookUps).toBe(0)
})

test('clicks add parcels and give them back; without a parcel a zone remains', async () => {
  const t = setUp()
  void t.picker.pickAt({ lon: 3, lat: 45 })
  void t.picker.pickAt({ lon: 3.1, lat: 45 }) // quicker than the answers
  expect(t.picker.getState().lookUps).toBe(2)
  await t.answer('parcelAt', B, 1)
  await t.answer('parcelAt', A)
  expect(t.chosen()).toEqual(['b', 'a'])
  void t.picker.pickAt({ lon: 3, lat: 45 })
  await t.answer('parcelAt', A)
  expect(t.chosen()).toEqual(['b'])
  t.picker.remove('b')
  for (const nothing of [null, new Error('The service does not answer')]) {
    void t.picker.pickAt({ lon: 4, lat: 46 })
    await t.answer('parcelAt', nothing)
    expect(t.picker.getState().zoneCentre).toEqual({ lon: 4, lat: 46 })
  }
  expect(t.picker.getState().error).toBe('The service does not answer')
})

const FAR = squareParcel('far', { east: 500 })
const LATE: {
  name: string
  newer: ParcelRecord | null
  late: ParcelRecord | Error | null
  chosen: string[]
}[] = [
  { name: 'a parcel far from the newer one', newer: B, late: FAR, chosen: ['b'] },
  { name: 'a parcel, after a newer zone', newer: null, late: A, chosen: [] },
  { name: 'no parcel', newer: B, late: null, chosen: ['b'] },
  { name: 'a failure, after a newer zone', newer: null, late: new Error('slow'), chosen: [] },
]
for (const { name, newer, late, chosen } of LATE) {
  test(`the late answer to an earlier click changes nothing: ${name}`, async () => {
    const t = setUp()
    void t.picker.pickAt({ lon: 3, lat: 45 })
    void t.picker.pickAt({ lon: 4, lat: 46 })
    await t.answer('parcelAt', newer, 1)
    await t.answer('parcelAt', late)
    expect(t.chosen()).toEqual(chosen)
    expect(t.picker.getState()).toMatchObject({
      zoneCentre: newer ? null : { lon: 4, lat: 46 },
      error: null,
      info: null,
      lookUps: 0,
    })
  })
}

test('a reference that several former towns have is chosen from a list', async () => {
  const t = setUp()
  t.picker.typeReference('section', 'ab')
  t.picker.typeReference('numero', 'n° 12')
  void t.picker.findReference()
  expect(t.host.callsOf('geo.parcelByRef')).toEqual([[{ insee: '', section: 'AB', numero: '12' }]])
  await t.answer('parcelByRef', [A, B])
  expect(t.picker.getState().candidates).toEqual([A, B])
  expect(t.chosen()).toEqual([])
  t.picker.chooseCandidate(B)
  expect([t.chosen(), t.picker.getState().candidates]).toEqual([['b'], []])
  void t.picker.findReference()
  await t.answer('parcelByRef', [])
  expect(t.picker.getState().error).toBe('No plot has this reference in this town.')
})

const RESULT = { warnings: ['No aerial photo'] } as unknown as TerrainResult

test('the terrain is built with what was chosen, and warnings are told', async () => {
  const t = setUp()
  expect(await t.picker.build()).toBe(false) // nothing is chosen
  t.picker.choosePlace(place('12 rue X'))
  await t.answer('parcelAt', A)
  t.picker.setState({ photo: false, surroundings: '40' })
  const built = t.picker.build()
  expect(t.host.callsOf('geo.terrain')[0]).toEqual([
    expect.objectContaining({
      buildId: 'tz1',
      parcels: [A],
      marginM: 40,
      sizeM: 60,
      photo: true,
      address: '12 rue X',
      country: 'FR',
    }),
  ])
  t.host.emit('geo.onProgress', { step: 'Elevation', fraction: 0.4, buildId: 'tz1' })
  expect(t.picker.getState().progress).toEqual({ step: 'Elevation', fraction: 0.4 })
  t.host.emit('geo.onProgress', { step: 'Photo', fraction: 0.6, buildId: 'another' })
  expect(t.picker.getState().progress?.step).toBe('Elevation')
  expect(await t.picker.build()).toBe(false) // one at a time
  await t.answer('terrain', RESULT)
  await t.passTime()
  expect(await built).toBe(true)
  const addressPoint = { lon: 3, lat: 45 } // of the one parcel that it found
  expect(t.drawTerrain).toHaveBeenCalledWith({ ...RESULT, addressPoint, surface: 'herbe' })
  expect(t.tell).toHaveBeenCalledWith('No aerial photo')
  expect(t.picker.getState().progress).toBeNull()
})

test('a cancelled build adds nothing, even when its answer comes', async () => {
  const t = setUp()
  t.picker.setState({ selection: [A] })
  for (const isAnswered of [false, true]) {
    const built = t.picker.build()
    if (isAnswered) await t.answer('terrain', RESULT)
    t.picker.cancelBuild()
    expect(t.picker.getState()).toMatchObject({
      progress: null,
      info: 'Build cancelled: nothing was added to the project.',
    })
    await t.answer('terrain', RESULT)
    await t.passTime()
    expect(await built).toBe(false)
  }
  expect(t.host.callsOf('geo.cancelTerrain')).toEqual([['tz1'], ['tz3']])
  expect(t.drawTerrain).not.toHaveBeenCalled()
})

test('a KML file gives its outlines, or the place of its first point', async () => {
  const outlines = Array.from({ length: 45 }, (_, i) => squareParcel(`kml-${i}`, { east: i }))
  const importing = async (data: unknown) => {
    const host = createFakeHost({
      geo: { importKml: () => succeed(data as never), parcelAt: () => succeed(A) },
    })
    const picker = createParcelPicker({
      bridge: host.bridge,
      clock: { now: Date.now, after: () => () => {} },
      drawTerrain: () => true,
      tell: () => {},
    })
    await picker.importKml()
    await settle()
    return picker.getState()
  }
  const drawn = await importing({ name: 'land.kml', parcels: outlines, points: [] })
  expect([drawn.selection.length, drawn.address]).toEqual([40, 'land.kml'])
  expect(drawn.info).toContain('45 outlines')
  const marked = await importing({ name: 'x.kml', parcels: [], points: [place('My land', { kind: 'kml' })] })
  expect([marked.address, marked.selection]).toEqual(['My land', [A]])
})
