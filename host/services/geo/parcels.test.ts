import { expect, test } from 'vitest'
import { parcelByRef, toParcels } from './frenchCadastre'
import { type Network, withNetwork } from './network'
import { parcelAt } from './parcelAt'

const square = (lon: number, lat: number, size = 0.0001) => [
  [lon, lat],
  [lon + size, lat],
  [lon + size, lat + size],
  [lon, lat + size],
  [lon, lat],
]

/** A parcel as the French cadastre sends it. */
const french = (numero: string, polygons = [[square(1.4442, 43.6045)]], more = {}) => ({
  type: 'Feature',
  geometry: { type: 'MultiPolygon', coordinates: polygons },
  properties: {
    numero,
    section: 'AB',
    code_dep: '31',
    code_com: '555',
    nom_com: 'Toulouse',
    com_abs: '000',
    idu: `31555000AB${numero}`,
    contenance: 673,
    ...more,
  },
})

test('French parcels: several outlines, former municipalities, repeated ones, those without outline', () => {
  const parcels = toParcels({
    features: [
      french('0166', [[square(1, 43)], [square(1.1, 43), square(1.101, 43, 0.00001)]]),
      french('0166'),
      french('0167', undefined, { com_abs: '123', contenance: 0 }),
      { ...french('0168'), geometry: null },
      french('0169', [[square(1, 43).slice(0, 3)]]),
    ],
  })
  expect(parcels.map(({ label, area, rings }) => [label, area, rings.length])).toEqual([
    ['Toulouse — AB 0166', 673, 2],
    ['Toulouse (ancienne commune 31123) — AB 0167', null, 1],
  ])
  expect(parcels[0]).not.toHaveProperty('provider')
})

const REFERENCES: { typed: [string, string, string]; sent?: Record<string, string> }[] = [
  { typed: [' 31555', 'ab ', '166'], sent: { code_insee: '31555', section: 'AB', numero: '0166' } },
  { typed: ['2A004', 'B', 'n° 12'], sent: { code_insee: '2A004', section: '0B', numero: '0012' } },
  { typed: ['75107', 'AB', '1'], sent: { code_insee: '75056', code_arr: '107' } },
  { typed: ['69382', 'AB', '1'], sent: { code_insee: '69123', code_arr: '382' } },
  { typed: ['13201', 'AB', '1'], sent: { code_insee: '13055', code_arr: '201' } },
  { typed: ['2a004', 'AB', '1'] },
  { typed: ['31555', 'ABC', '1'] },
  { typed: ['31555', 'AB', '12345'] },
]
for (const { typed, sent } of REFERENCES) {
  test(`French reference: ${typed.join(' ')}`, async () => {
    let asked = new URLSearchParams()
    const fetch: Network['fetch'] = async (url) => {
      asked = new URL(url).searchParams
      return Response.json({ features: [french('0001')] })
    }
    const found = withNetwork({ fetch }, () => parcelByRef(...typed))
    if (!sent) return expect(found).rejects.toThrow('Référence cadastrale invalide')
    expect(await found).toHaveLength(1)
    expect(Object.fromEntries(asked)).toMatchObject(sent)
    expect(asked.has('code_arr')).toBe('code_arr' in sent)
  })
}

const FRANCE = 'apicarto.ign.fr'
const BELGIUM = 'ccff02.minfin.fgov.be'
const SPAIN = 'ovc.catastro.meh.es'

/** Mouscron lies 1 km from France. `down` are the hosts that fail; the others know no parcel, but for one. */
const MOUSCRON: [number, number] = [3.21, 50.74]
const QUESTIONS: {
  name: string
  at: [number, number]
  country?: string
  asked: string[]
  down?: string
  parcelIn?: string
  ends?: string
}[] = [
  { name: 'Toulouse', at: [1.4442, 43.6045], country: 'FR', asked: [FRANCE] },
  { name: 'Brussels', at: [4.35, 50.85], asked: [BELGIUM] },
  { name: 'Madrid after a place in France', at: [-3.70435, 40.41713], country: 'FR', asked: [SPAIN] },
  { name: 'London', at: [-0.1278, 51.5074], asked: [] },
  { name: 'at a border', at: MOUSCRON, asked: [BELGIUM, FRANCE] },
  { name: 'at a border, the country known', at: MOUSCRON, country: 'FR', asked: [FRANCE, BELGIUM] },
  { name: 'at a border, its own down', at: MOUSCRON, asked: [BELGIUM, FRANCE], down: BELGIUM, ends: '(500)' },
  { name: 'at a border, the other down', at: MOUSCRON, asked: [BELGIUM, FRANCE], down: FRANCE },
  {
    name: 'beyond the border, its own down',
    at: MOUSCRON,
    asked: [BELGIUM, FRANCE],
    down: BELGIUM,
    parcelIn: FRANCE,
    ends: 'Toulouse',
  },
]
for (const { name, at, country, asked, down, parcelIn, ends = 'nothing' } of QUESTIONS) {
  test(`parcel under a point: ${name}`, async () => {
    const hosts = new Set<string>()
    const fetch: Network['fetch'] = async (url) => {
      const { host } = new URL(url)
      hosts.add(host)
      if (host === down) return new Response('', { status: 500 })
      if (host === SPAIN) return new Response('<gml:FeatureCollection/>')
      return Response.json({ features: host === parcelIn ? [french('0001', [[square(...at)]])] : [] })
    }
    const found = await withNetwork({ fetch }, () => parcelAt(...at, { country })).then(
      (parcel) => parcel?.label ?? 'nothing',
      (error: Error) => error.message,
    )
    expect(found).toContain(ends)
    expect([...hosts]).toEqual(asked)
  })
}

test('an address at the edge of the street gets the closest parcel, a click on the street gets none', async () => {
  const beside = french('0012', [[square(1.44421, 43.6045)]])
  const across = french('0099', [[square(1.4441, 43.6045, 0.00005)]])
  const fetch: Network['fetch'] = async (url) => {
    const isPoint = url.includes('Point')
    return Response.json({ features: isPoint ? [] : [across, beside] })
  }
  const ask = (atAddress: boolean) =>
    withNetwork({ fetch }, () => parcelAt(1.4442, 43.60455, { country: 'FR', atAddress }))
  expect(await ask(false)).toBeNull()
  expect(await ask(true)).toMatchObject({ numero: '0012' })
})
