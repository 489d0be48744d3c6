// @vitest-environment jsdom

import { beforeEach, expect, test } from 'vitest'
import type { ParcelRecord } from '../../../shared/geo'
import { setLanguage } from '../../i18n/language'
import { applyTypography } from '../../i18n/typography'
import { lonLatRingArea, parcelDisplayArea, zoneRectangle } from './geography'
import { addParcels, checkSize } from './landRules'
import { readMapView, storeMapView, TERRAIN_VIEW_KEY } from './mapView'
import { squareParcel } from './testing/parcels'

beforeEach(() => setLanguage('en'))

test('areas and the land around a point are in metres', () => {
  const [ring] = squareParcel('a', { side: 100 }).rings
  expect(lonLatRingArea(ring!)).toBeCloseTo(10_000, 0)
  expect(lonLatRingArea(ring!.slice(0, 2))).toBe(0)
  expect(parcelDisplayArea(squareParcel('a', { side: 100, area: 9_870 }))).toBe(9_870)
  const [[south, west], [north, east]] = zoneRectangle([], { lat: 45, lon: 3 }, 20, 60)!
  expect((north - south) / 2).toBeCloseTo(30 / 111_132, 8) // a degree at 45° north
  expect((east - west) / 2).toBeCloseTo(30 / 78_847, 8)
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
    expect(fault?.message ?? '').toContain(applyTypography(says))
    expect([...(fault?.parcelIds ?? [])]).toEqual(marks)
  })
}

test('a parcel far from the others begins a new terrain, and 40 are enough', () => {
  const near = squareParcel('near', { side: 20, east: 300 })
  const far = squareParcel('far', { side: 20, east: 480 })
  expect(addParcels(row(1, 0), [near])).toMatchObject({ selection: [{ id: 'p0' }, near], info: null })
  expect(addParcels(row(1, 0), [far])).toEqual({
    selection: [far],
    info: applyTypography('Plot 0.5 km from the previous selection: new terrain.'),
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
