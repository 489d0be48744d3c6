import { expect, test } from 'vitest'
import type { BuildingRecord, LonLat } from '../../../shared/geo'
import { localFrame } from '../../../shared/localFrame'
import { existingBuildings } from './frenchBuildings'
import { type Network, withNetwork } from './network'
import { osmBuildings, overpassQuery, parseOverpass } from './osmBuildings'
import { wfsAllPages } from './wfsPages'

const RING: LonLat[] = [
  [0, 0],
  [10, 0],
  [10, 8],
  [0, 8],
  [0, 0],
]
const asDrawn = (x: number, y: number): [number, number] => [x, y]

// --- the pages of a feature service

const PAGES = [
  {
    name: 'two more pages',
    total: 1234,
    says: 1234,
    asked: ['0+500', '500+500', '1000+234'],
    got: 1234,
    truncated: false,
  },
  { name: 'more than are kept', total: 9000, says: 9000, asked: 8, got: 4000, truncated: true },
  {
    name: 'a service that does not count',
    total: 1100,
    says: 'unknown',
    asked: ['0+500', '500+500', '1000+500'],
    got: 1100,
    truncated: false,
  },
  { name: 'nothing there', total: 0, says: 0, asked: ['0+500'], got: 0, truncated: false },
]
for (const { name, total, says, asked, got, truncated } of PAGES) {
  test(`pages: ${name}`, async () => {
    const questions: string[] = []
    const found = await wfsAllPages(async (start, count) => {
      questions.push(`${start}+${count}`)
      const length = Math.max(0, Math.min(count, total - start))
      return { numberMatched: says, features: Array.from({ length }, (_, i) => ({ id: start + i })) }
    })
    expect(typeof asked === 'number' ? questions.length : questions).toEqual(asked)
    expect(found.features).toEqual(Array.from({ length: got }, (_, id) => ({ id })))
    expect(found).toMatchObject({ matched: total, truncated })
  })
}

// --- the French database

const frame = localFrame(1.4442, 43.6045)
const around: LonLat[] = RING.map(([x, y]) => [frame.lon0 + x / frame.mx, frame.lat0 + y / frame.my])

async function french(properties: object, polygons = [[around]]) {
  const feature = { id: 'batiment.1', geometry: { type: 'MultiPolygon', coordinates: polygons }, properties }
  const fetch: Network['fetch'] = async () => Response.json({ numberMatched: 1, features: [feature] })
  return (await withNetwork({ fetch }, () => existingBuildings(frame, -50, -50, 100, 100))).buildings
}

const FRENCH: { name: string; properties: object; building: Partial<BuildingRecord> }[] = [
  {
    name: 'a house',
    properties: {
      hauteur: 5.4,
      usage_1: 'Résidentiel',
      nombre_d_etages: 2,
      materiaux_des_murs: '21',
      materiaux_de_la_toiture: '10',
    },
    building: {
      height: 5.4,
      roofRise: 0,
      usage: 'Résidentiel',
      floors: 2,
      walls: 'meulière',
      roof: 'tuiles',
    },
  },
  {
    name: 'altitudes in place of a height',
    properties: { altitude_minimale_sol: 104, altitude_minimale_toit: 112.4, altitude_maximale_toit: 118.9 },
    building: { height: 8.4, roofRise: 6.5, groundZ: 104 },
  },
  {
    name: 'a shed that is known by its height alone',
    properties: { hauteur: 1.5, nature: 'Serre', materiaux_des_murs: '0' },
    building: { height: 2.2, usage: 'Serre', walls: null, floors: null },
  },
  { name: 'nothing known', properties: {}, building: { height: 3, usage: 'Indifférencié', groundZ: null } },
]
for (const { name, properties, building } of FRENCH) {
  test(`French building: ${name}`, async () => {
    const [found] = await french(properties)
    expect(found).toMatchObject({ id: 'batiment.1', ...building })
    expect(found?.ring).toHaveLength(4)
  })
}

test('the parts of a building are numbered', async () => {
  expect((await french({}, [[around], [around]])).map(({ id }) => id)).toEqual([
    'batiment.1-1',
    'batiment.1-2',
  ])
})

test('where too many buildings stand, those around the middle are asked for', async () => {
  const widths: number[] = []
  const fetch: Network['fetch'] = async (url) => {
    const [, west = 0, , east = 0] = (new URL(url).searchParams.get('BBOX') ?? '').split(',').map(Number)
    widths.push(Math.round((east - west) * frame.mx))
    const [width = 0] = widths.slice(-1)
    return Response.json({ numberMatched: width > 600 ? 16_000 : 3900, features: [] })
  }
  const found = await withNetwork({ fetch }, () => existingBuildings(frame, -500, -500, 1000, 1000))
  expect([...new Set(widths)]).toEqual([1000, 500])
  expect(found).toMatchObject({ matched: 16_000, truncated: true })
})

// --- OpenStreetMap

const way = (tags: object, more = {}) => ({
  type: 'way',
  id: 7,
  tags,
  geometry: RING.map(([lon, lat]) => ({ lat, lon })),
  ...more,
})

const TAGS: { tags: Record<string, string>; building: Partial<BuildingRecord> | null }[] = [
  { tags: { building: 'house', height: '12', 'roof:height': '4' }, building: { height: 8, roofRise: 4 } },
  { tags: { building: 'yes', height: '20', 'roof:height': '10' }, building: { height: 10, roofRise: 8 } },
  { tags: { building: 'yes', height: '30 ft' }, building: { height: 9.14 } },
  { tags: { building: 'yes', height: '1' }, building: { height: 2.2 } },
  { tags: { building: 'yes', height: '250' }, building: { height: 60 } },
  {
    tags: { building: 'apartments', 'building:levels': '2', 'roof:shape': 'gabled', 'building:flats': '3;4' },
    building: { height: 6, roofRise: 2.5, floors: 2, dwellings: 3, usage: 'Résidentiel' },
  },
  { tags: { building: 'yes', 'roof:levels': '1', 'roof:shape': 'flat' }, building: { roofRise: 2.5 } },
  {
    tags: { building: 'garage', 'building:material': 'timber_framing' },
    building: { height: 2.6, usage: 'Annexe', walls: 'bois' },
  },
  {
    tags: { building: 'yes' },
    building: { height: 6, roofRise: 0, usage: 'Indifférencié', floors: null, walls: null },
  },
  { tags: { building: 'no' }, building: null },
  { tags: { building: 'yes', 'building:part': 'yes' }, building: null },
]
for (const { tags, building } of TAGS) {
  test(`OpenStreetMap: ${new URLSearchParams(tags)}`, () => {
    const found = parseOverpass({ elements: [way(tags)] }, asDrawn)
    if (!building) return expect(found).toEqual([])
    expect(found).toMatchObject([{ id: 'osm-w7', ring: RING.slice(0, 4), ...building }])
  })
}

test('a relation gives one building for each outer way', () => {
  const outer = { type: 'way', role: 'outer', geometry: way({}).geometry }
  const relation = { type: 'relation', id: 9, tags: { building: 'yes' } }
  const ids = (members: object[]) =>
    parseOverpass({ elements: [{ ...relation, members }] }, asDrawn).map(({ id }) => id)
  expect(ids([outer, { ...outer, role: 'inner' }])).toEqual(['osm-r9'])
  expect(ids([outer, outer])).toEqual(['osm-r9-1', 'osm-r9-2'])
})

test('the query asks for members and coordinates too', () => {
  expect(overpassQuery(43, 1, 43.01, 1.02)).toBe(
    '[out:json][timeout:20];(way["building"](43.0000000,1.0000000,43.0100000,1.0200000);relation["building"]["type"="multipolygon"](43.0000000,1.0000000,43.0100000,1.0200000););out geom;',
  )
})

test('the second server answers for the first', async () => {
  const fetch: Network['fetch'] = async (url) =>
    url.includes('overpass-api')
      ? Response.json({ elements: [], remark: 'runtime error: Query timed out in "query" at line 1' })
      : Response.json({ elements: [way({ building: 'yes' })] })
  expect(await withNetwork({ fetch }, () => osmBuildings(1, 43, 2, 44, asDrawn))).toHaveLength(1)
})
