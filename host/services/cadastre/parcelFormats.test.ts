import { expect, test } from 'vitest'
import type { LonLat, ParcelRecord } from '../../../shared/geo'
import { testDamaged } from '../geo/testing/damage'
import { parseGeoJson } from './geojson'
import { gmlAttr, gmlField, gmlRings, guessLatLon, parseGml } from './gml'
import { closeRing, parcelContains, parcelLabel, positiveArea } from './rings'

const SQUARE: LonLat[] = [
  [0, 0],
  [2, 0],
  [2, 2],
  [0, 2],
]
const CLOSED: LonLat[] = [...SQUARE, [0, 0]]
const CORNER = SQUARE.slice(0, 3)

const RINGS: { name: string; ring: LonLat[]; closed: LonLat[] | null }[] = [
  { name: 'an open triangle', ring: CORNER, closed: [...CORNER, [0, 0]] },
  { name: 'a closed square', ring: CLOSED, closed: CLOSED },
  { name: 'two points', ring: SQUARE.slice(0, 2), closed: null },
  { name: 'repeated points', ring: CLOSED.flatMap((point) => [point, point]), closed: CLOSED },
  { name: 'a point that is none', ring: [[Number.NaN, 1], ...CLOSED], closed: CLOSED },
]
for (const { name, ring, closed } of RINGS) {
  test(`ring: ${name}`, () => expect(closeRing(ring)).toEqual(closed))
}

test('a parcel holds the points inside any of its rings, open or closed', () => {
  const far = SQUARE.map(([lon, lat]): LonLat => [lon + 5, lat])
  const parcel = { rings: [CLOSED, far] } as Partial<ParcelRecord> as ParcelRecord
  expect([1, 3, 6, 8].map((lon) => parcelContains(parcel, lon, 1))).toEqual([true, false, true, false])
})

test('areas and labels', () => {
  expect(['1234,567', '0', -5, 'abc', undefined].map(positiveArea)).toEqual([1234.57, null, null, null, null])
  expect(parcelLabel('', 'A', ' 12 ')).toBe('A 12')
  expect(parcelLabel('Gent', '', ' ')).toBe('Gent')
  expect(parcelLabel('Gent', 'A', '12')).toBe('Gent — A 12')
})

const fields = (id: string) => ({ id, label: id, commune: '', section: '', numero: id, area: null })

test('GeoJSON: outer rings alone, each parcel once, and nothing from what is no parcel', () => {
  const feature = (id: string, type: string, coordinates: unknown) => ({
    properties: { id },
    geometry: { type, coordinates },
  })
  const hole = CLOSED.map(([lon, lat]) => [lon / 4 + 0.5, lat / 4 + 0.5])
  const features = [
    feature('a', 'MultiPolygon', [
      [CLOSED, hole],
      [CLOSED, hole],
    ]),
    feature('a', 'Polygon', [CLOSED]),
    feature('line', 'LineString', CLOSED),
    feature('broken', 'Polygon', [null, 7]),
    { properties: null, geometry: null },
    null,
  ]
  const read = (json: unknown) => parseGeoJson(json, ({ id }) => fields(String(id)), 'NL', 'nl')
  expect(read({ features })).toEqual([
    { ...fields('a'), rings: [CLOSED, CLOSED], country: 'NL', provider: 'nl' },
  ])
  expect([null, [], { features: 3 }].flatMap(read)).toEqual([])
})

const exterior = (content: string) => `<gml:exterior><gml:Ring>${content}</gml:Ring></gml:exterior>`
const EXTERIORS = [
  { name: 'one list', gml: exterior('<gml:posList srsDimension="2">0 0 2 0\n 2 2 0 2 0 0</gml:posList>') },
  {
    name: 'a chain of curves',
    gml: exterior(
      '<gml:posList>0 0 2 0</gml:posList><gml:posList>2 0 2 2</gml:posList><gml:posList>2 2 0 2 0 0</gml:posList>',
    ),
  },
  {
    name: 'single positions',
    gml: exterior(CLOSED.map((point) => `<pos>${point.join(' ')}</pos>`).join('')),
  },
]
for (const { name, gml } of EXTERIORS) {
  test(`GML outline: ${name}`, () => {
    const hole = '<gml:interior><gml:posList>1 1 1 2 2 2 1 1</gml:posList></gml:interior>'
    expect(gmlRings(gml + hole, 'lonlat').map(closeRing)).toEqual([CLOSED])
  })
}

test('GML fields and attributes', () => {
  const xml =
    '<a:name/><name><part>x</part></name><b:name lang="fr"><![CDATA[A & B]]> &amp;lt; &#233;</b:name><unit x="1"/><c:unit xlink:title="L&apos;Aquila"/>'
  expect(gmlField(xml, 'name')).toBe('A & B &lt; é')
  expect(gmlField(xml, 'absent')).toBe('')
  expect(gmlAttr(xml, 'unit', 'xlink:title')).toBe("L'Aquila")
})

const PRAGUE = { w: 14.3, s: 50, e: 14.5, n: 50.2 }
const ORDERS = [
  { text: '50.1 14.4', box: PRAGUE, order: 'latlon' },
  { text: '14.4 50.1', box: PRAGUE, order: 'lonlat' },
  { text: '45.01 45.02', box: { w: 45, s: 45, e: 45.1, n: 45.1 }, order: 'latlon' },
  { text: '', box: PRAGUE, order: 'latlon' },
]
for (const { text, box, order } of ORDERS) {
  test(`order of "${text}": ${order}`, () =>
    expect(guessLatLon(`<gml:pos>${text}</gml:pos>`, box)).toBe(order))
}

const GML = `<wfs:FeatureCollection>${'<wfs:member><Parcel><id>a</id><name><![CDATA[x]]></name>'.repeat(3)}
  ${exterior('<gml:posList>0 0 2 0 2 2 0 2 0 0</gml:posList>')}</Parcel></wfs:member></wfs:FeatureCollection>`
const readGml = (xml: string) =>
  parseGml(
    xml,
    (member) => fields(gmlField(member, 'id') + gmlAttr(member, 'unit', 'title')),
    'CZ',
    'cz',
    'latlon',
  )

testDamaged('GML', [{ bytes: Buffer.from(GML) }], (bytes) => readGml(bytes.toString()))

test('GML whose tags never close is read in a moment', () => {
  const start = performance.now()
  for (const tag of [
    '<member>',
    '<member><id>',
    '<member><![CDATA[',
    '<member',
    '<unit title="',
    '<id ',
    '<pos> 1 ',
  ]) {
    readGml(tag.repeat(300_000))
    expect(() => readGml(`<member>${tag.repeat(300_000)}</member>`)).toThrow('illisible')
    guessLatLon(tag.repeat(300_000), PRAGUE)
  }
  expect(performance.now() - start).toBeLessThan(10_000)
})
