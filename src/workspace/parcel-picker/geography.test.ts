// @vitest-environment jsdom
import { beforeEach, expect, test } from 'vitest'
import type { ParcelRecord, RegionInfo } from '../../../shared/geo'
import { setLanguage } from '../../i18n/language'
import { lonLatRingArea, parcelDisplayArea, regionAt, zoneRectangle } from './geography'
import { addParcels, checkSize } from './landRules'
import { readMapView, storeMapView, TERRAIN_VIEW_KEY } from './mapView'
import { squareParcel } from './testing/parcels'

beforeEach(() => setLanguage('en'))

const region = (id: string, country: string, ...bounds: RegionInfo['bounds']) =>
  ({ id, country, bounds }) as RegionInfo
const REGIONS = [
  region('fr', 'FR', [-5, 42, 8, 51], [8, 41, 10, 43]),
  region('es', 'ES', [-10, 36, 4, 43]),
  region('de-a', 'DE', [6, 50, 10, 53]),
  region('de-b', 'DE', [9, 50, 12, 52], [5, 47, 16, 55]),
]
const POINTS = [
  { name: 'France before its neighbours', at: [2, 42.5], expected: 'fr' },
  { name: 'the neighbour when the place is known to be there', at: [2, 42.5], hint: 'es', expected: 'es' },
  { name: 'the smaller of two regions of one country', at: [9.5, 51], hint: 'DE', expected: 'de-b' },
  { name: 'a hint that does not apply there', at: [-8, 38], hint: 'DE', expected: 'es' },
  { name: 'on a border', at: [-10, 36], expected: 'es' },
  { name: 'outside all', at: [30, 30], expected: undefined },
] as const
for (const { name, at, expected, ...more } of POINTS) {
  test(`region at a point: ${name}`, () => {
    const hint = 'hint' in more ? more.hint : null
    expect(regionAt(REGIONS, at[0], at[1], hint)?.id).toBe(expected)
  })
}

test('areas and the land around a point are in metres', () => {
  const [ring] = squareParcel('a', { side: 100 }).rings
  expect(lonLatRingArea(ring!)).toBeCloseTo(10_000, 0)
  expect(lonLatRingArea(ring!.slice(0, 2))).toBe(0)
  expect(parcelDisplayArea(squareParcel('a', { side: 100, area: 9_870 }))).toBe(9_870)
  const [[south, west], [north, east]] = zoneRectangle([], { lat: 45, lon: 3 }, 20, 60)!
  expect((north - south) / 2).toBeCloseTo(30 / 110_574, 9)
  expect((east - west) / 2).toBeCloseTo(30 / (111_320 * Math.SQRT1_2), 9)
  expect(zoneRectangle([], null, 20, 60)).toBeNull()
})

const row = (count: number, step: number) =>
  Array.from({ length: count }, (_, i) => squareParcel(`p${i}`, { side: 20, east: i * step }))
const SIZES: { name: string; parcels: ParcelRecord[]; margin: number; says?: string; marks?: string[] }[] = [
  { name: 'two neighbours', parcels: row(2, 20), margin: 40 },
  { name: 'a large one with little around it', parcels: [squareParcel('big', { side: 1170 })], margin: 0 },
  {
    name: 'the same with its surroundings',
    parcels: [squareParcel('big', { side: 1170 })],
    margin: 20,
    says: 'Plot big is 1.2 km across',
    marks: ['big'],
  },
  {
    name: 'a row that grew too long',
    parcels: row(6, 280),
    margin: 0,
    says: 'Plots too far apart (1.4 km)',
    marks: ['p2', 'p3', 'p4', 'p5'],
  },
  {
    name: 'large neighbours',
    parcels: [squareParcel('a', { side: 700 }), squareParcel('b', { side: 700, east: 700 })],
    margin: 0,
    says: 'Plots too far apart (1.4 km)',
    marks: ['b'],
  },
]
for (const { name, parcels, margin, says = '', marks = [] } of SIZES) {
  test(`size of the terrain: ${name}`, () => {
    const fault = checkSize(parcels, margin)
    expect(fault?.message ?? '').toContain(says)
    expect([...(fault?.parcelIds ?? [])]).toEqual(marks)
  })
}

test('a parcel far from the others begins a new terrain, and 40 are enough', () => {
  const near = squareParcel('near', { side: 20, east: 300 })
  const far = squareParcel('far', { side: 20, east: 480 })
  expect(addParcels(row(1, 0), [near])).toMatchObject({ selection: [{ id: 'p0' }, near], info: null })
  expect(addParcels(row(1, 0), [far])).toEqual({
    selection: [far],
    info: 'Plot 0.5 km from the previous selection: new terrain.',
  })
  expect(addParcels(row(40, 20), [squareParcel('one more', {})])).toEqual({ error: '40 plots at most.' })
  expect(addParcels(row(3, 20), row(2, 20))).toBeNull()
})

test('the map opens where it was looked at last', () => {
  const view = { lat: 43.6, lon: 1.44, zoom: 18 }
  storeMapView(view)
  expect(readMapView()).toEqual(view)
  for (const damaged of ['{"lat":43.6,"lon":1.44}', 'not JSON', 'null']) {
    localStorage.setItem(TERRAIN_VIEW_KEY, damaged)
    expect(readMapView()).toEqual({ lat: 46.6, lon: 2.4, zoom: 6 })
  }
})
