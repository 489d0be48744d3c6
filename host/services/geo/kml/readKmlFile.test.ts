import { strToU8, type Zippable, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { testDamaged } from '../testing/damage'
import { readKmlFile } from './readKmlFile'
import { unzip } from './zip'

const SQUARE = '2.35,48.85,0 2.36,48.85,0 2.36,48.86,0 2.35,48.85,0'
const ring = (coordinates = SQUARE) => `<LinearRing><coordinates>${coordinates}</coordinates></LinearRing>`
const polygon = (coordinates?: string) =>
  `<Polygon><outerBoundaryIs>${ring(coordinates)}</outerBoundaryIs></Polygon>`
const placemark = (content: string, name = '') =>
  `<Placemark id="a">${name && `<name>${name}</name>`}${content}</Placemark>`
const point = '<Point><coordinates>2.35,48.85,12</coordinates></Point>'
const kml = (content: string, name = 'Projet') =>
  `<?xml version="1.0"?><kml xmlns="http://www.opengis.net/kml/2.2"><Document><name>${name}</name>${content}</Document></kml>`

const read = (text: string, name = 'plan.kml') => readKmlFile(Buffer.from(text), name)
const prefixed = (text: string) => text.replace(/<(\/?)(?=[a-zA-Z])/g, '<$1kml:')

const DOCUMENTS: {
  name: string
  text: string
  parcels?: [id: string, label: string, points: number][]
  points?: string[]
}[] = [
  {
    name: 'an outline',
    text: kml(placemark(polygon(), 'Terrain &amp; maison')),
    parcels: [['kml-1', 'Terrain & maison', 4]],
  },
  {
    name: 'a name in CDATA',
    text: kml(placemark(polygon(), '<![CDATA[ <b> ]]>')),
    parcels: [['kml-1', '<b>', 4]],
  },
  {
    name: 'a point, then an outline with a point',
    text: kml(placemark(point) + placemark(polygon() + point)),
    parcels: [['kml-2', 'Projet 2', 4]],
    points: ['Projet 1'],
  },
  {
    name: 'a line around the plot',
    text: kml(placemark(`<LineString><coordinates>${SQUARE}</coordinates></LineString>`)),
    parcels: [['kml-1', 'Projet 1', 4]],
  },
  {
    name: 'tags with a prefix',
    text: prefixed(kml(placemark(polygon(), 'Pré'))),
    parcels: [['kml-1', 'Pré', 4]],
  },
  { name: 'a ring without polygon', text: kml(placemark(ring(), 'Pré')), parcels: [['kml-1', 'Pré', 4]] },
  {
    name: 'a ring beside a hole',
    text: kml(placemark(`<innerBoundaryIs>${ring('1,1 1,2 2,2')}</innerBoundaryIs>${ring()}`)),
    parcels: [['kml-1', 'Projet 1', 4]],
  },
  {
    name: 'a tuple that is no place',
    text: kml(placemark(polygon(`200,10 ${SQUARE}`))),
    parcels: [['kml-1', 'Projet 1', 4]],
  },
]
for (const { name, text, parcels = [], points = [] } of DOCUMENTS) {
  test(`KML: ${name}`, () => {
    const result = read(text)
    expect(result.name).toBe('Projet')
    expect(result.parcels.map(({ id, label, rings }) => [id, label, rings[0]?.length])).toEqual(parcels)
    expect(result.parcels[0]?.rings[0]?.[0] ?? [2.35, 48.85]).toEqual([2.35, 48.85])
    expect(result.points.map(({ label }) => label)).toEqual(points)
  })
}

const zip = (files: Zippable) => Buffer.from(zipSync(files))

const REFUSED: { name: string; bytes: Buffer; file?: string; message: string }[] = [
  { name: 'an empty file', bytes: Buffer.alloc(0), message: 'Fichier vide' },
  { name: 'blanks only', bytes: Buffer.from('\uFEFF \n'), message: 'Fichier vide' },
  {
    name: 'another document',
    bytes: Buffer.from('<html></html>'),
    message: 'n’est pas un document Google Earth',
  },
  { name: 'no shape', bytes: Buffer.from(kml(placemark(''))), message: 'Aucun polygone' },
  {
    name: 'blanks after the commas',
    bytes: Buffer.from(kml(placemark(polygon('2.35, 48.85, 0 2.36, 48.85, 0 2.36, 48.86, 0')))),
    message: 'Aucun polygone',
  },
  {
    name: 'text named KMZ',
    bytes: Buffer.from(kml(placemark(polygon()))),
    file: 'plan.KMZ',
    message: 'KMZ illisible',
  },
  {
    name: 'an archive of pictures',
    bytes: zip({ 'a.png': strToU8('x') }),
    message: 'ne contient pas de document KML',
  },
  {
    name: 'a cut archive',
    bytes: zip({ 'doc.kml': strToU8(kml(placemark(polygon()))) }).subarray(0, 200),
    message: 'KMZ illisible',
  },
]
for (const { name, bytes, file = 'plan.kml', message } of REFUSED) {
  test(`refused: ${name}`, () => expect(() => readKmlFile(bytes, file)).toThrow(message))
}

test('of several documents, doc.kml is the one', () => {
  const document = (name: string) => strToU8(kml(placemark(polygon()), name))
  const archive = zip({ 'files/plan.kml': [document('Plan'), { level: 0 }], 'doc.kml': document('Doc') })
  expect(readKmlFile(archive, 'plan.kml').name).toBe('Doc')
  expect(readKmlFile(zip({ 'files/plan.kml': document('Plan') }), 'plan.kmz').name).toBe('Plan')
})

test('an archive that lies about its size is stopped at the cap', () => {
  const archive = zip({ 'doc.kml': new Uint8Array(3 << 20) })
  expect(() => unzip(archive, undefined, 2 << 20)).toThrow('2 Mo au plus')
  const directory = archive.lastIndexOf(Buffer.from([0x50, 0x4b, 1, 2]))
  archive.writeUInt32LE(10, directory + 24)
  expect(() => unzip(archive, undefined, 2 << 20)).toThrow('2 Mo au plus')
  expect(unzip(archive, undefined, 4 << 20).get('doc.kml')).toHaveLength(3 << 20)
})

const DAMAGED = kml(placemark(polygon(), 'Pré') + placemark(point) + placemark(`${ring()}<LineString/>`))
const ARCHIVE = zip({ 'a.png': strToU8('picture'), 'doc.kml': strToU8(DAMAGED) })
for (const [file, bytes] of [
  ['plan.kml', Buffer.from(DAMAGED)],
  ['plan.kmz', ARCHIVE],
] as const) {
  const readSome = (damaged: Buffer) => {
    const { parcels, points } = readKmlFile(damaged, file)
    expect(parcels.length + points.length).toBeGreaterThan(0)
  }
  testDamaged(file, [{ bytes }], readSome, /^(Fichier|Le fichier KMZ|Ce fichier|Aucun polygone)/)
}

test('tags that never close cost no time', () => {
  const start = performance.now()
  for (const tag of ['<Placemark>', '<outerBoundaryIs>', '<name>', '<innerBoundaryIs>']) {
    expect(() => read(kml(`<Placemark>${tag.repeat(300_000)}</Placemark>`))).toThrow('Aucun polygone')
  }
  expect(performance.now() - start).toBeLessThan(10_000)
})
