import { beforeEach, expect, test, vi } from 'vitest'
import type { Network } from './network'

beforeEach(() => void vi.resetModules()) // the pace of worldwide searches is kept in the module

/** An address as the national service sends it. */
const address = (label: string, score: number, [lon, lat] = [1.4442, 43.6045]) => ({
  type: 'Feature',
  geometry: { type: 'Point', coordinates: [lon, lat] },
  properties: { label, score, type: 'housenumber', citycode: '31555', postcode: '31000' },
})

const worldPlace = (name: string, lon: string, lat: string) => ({
  lat,
  lon,
  display_name: name,
  type: 'administrative',
  address: { country_code: 'es' },
})

async function search(query: string, world: boolean, answers: { french?: unknown; world?: unknown }) {
  const { searchPlaces } = await import('./places')
  const { withNetwork } = await import('./network')
  const asked: URL[] = []
  const fetch: Network['fetch'] = async (url) => {
    asked.push(new URL(url))
    const answer = url.includes('geocodage') ? answers.french : answers.world
    return answer ? Response.json(answer) : new Response('', { status: 500 })
  }
  const places = await withNetwork({ fetch }, () => searchPlaces(query, { world })).catch(
    (error: Error) => error.message,
  )
  return { places, asked: asked.map(({ host }) => host) }
}

const french = { features: [address('12 rue des Lilas 31000 Toulouse', 0.9), address('Lille', 0.2)] }
const FRENCH = 'data.geopf.fr'
const WORLD = 'nominatim.openstreetmap.org'

test('two letters and coordinates ask nobody', async () => {
  expect(await search(' ab ', true, {})).toEqual({ places: [], asked: [] })
  expect(await search('48,8566; 2,3522', true, {})).toEqual({
    places: [{ label: '48.856600, 2.352200', lat: 48.8566, lon: 2.3522, kind: 'coordinates' }],
    asked: [],
  })
})

test('while the user types, only France is searched, and weak answers are left out', async () => {
  const { places, asked } = await search('12 rue des Lilas', false, { french })
  expect(asked).toEqual([FRENCH])
  expect(places).toEqual([
    {
      label: '12 rue des Lilas 31000 Toulouse',
      lon: 1.4442,
      lat: 43.6045,
      kind: 'housenumber',
      citycode: '31555',
      country: 'FR',
    },
  ])
})

test('the world adds what France does not have yet', async () => {
  const world = [worldPlace('Lilas, Toulouse', '1.44425', '43.60445'), worldPlace('Madrid', '-3.7', '40.4')]
  const { places, asked } = await search('Lilas', true, { french, world })
  expect(asked).toEqual([FRENCH, WORLD])
  expect(places).toMatchObject([{ country: 'FR' }, { label: 'Madrid', country: 'ES', osm: true, lon: -3.7 }])
})

const FAILURES = [
  { name: 'France down, typing', world: false, answers: {}, result: 'Recherche d’adresse indisponible' },
  { name: 'all down', world: true, answers: {}, result: 'Recherche d’adresse indisponible' },
  { name: 'the world down, France has one', world: true, answers: { french }, result: 'Lilas' },
  {
    name: 'France down, the world has one',
    world: true,
    answers: { world: [worldPlace('Madrid', '1', '2')] },
    result: 'Madrid',
  },
]
for (const { name, world, answers, result } of FAILURES) {
  test(`search with failures: ${name}`, async () => {
    expect(JSON.stringify((await search('Madrid', world, answers)).places)).toContain(result)
  })
}

test('worldwide searches start 1.1 s apart, whoever asks', async () => {
  const { searchPlaces } = await import('./places')
  const { withNetwork } = await import('./network')
  const waits: number[] = []
  const network: Partial<Network> = {
    fetch: async (url) => Response.json(url.includes(FRENCH) ? { features: [] } : []),
    wait: async (ms) => void waits.push(ms),
    now: () => 5000,
  }
  await withNetwork(network, () => Promise.all([1, 2, 3].map(() => searchPlaces('Madrid', { world: true }))))
  expect(waits).toEqual([1100, 2200])
})
