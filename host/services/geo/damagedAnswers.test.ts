import { beforeEach, expect, test, vi } from 'vitest'
import type { GeoBox, LonLat } from '../../../shared/geo'
import { localFrame } from '../../../shared/localFrame'
import { plotOfAddress } from '../../../tests/geodata/landscape'
import { fetchGeodata } from '../../../tests/geodata/server'
import { PROVIDERS } from '../cadastre/providers'
import { providerParcelAt } from '../cadastre/queries'
import { ignElevations, worldElevations } from './elevation'
import { existingBuildings } from './frenchBuildings'
import { franceParcelAt } from './frenchCadastre'
import { withNetwork } from './network'
import { osmBuildings } from './osmBuildings'
import { searchPlaces } from './places'

const middleNear = (lon: number, lat: number): LonLat => {
  const [a, , c] = plotOfAddress(lon, lat, '', 1).ring as [LonLat, LonLat, LonLat]
  return [(a[0] + c[0]) / 2, (a[1] + c[1]) / 2]
}
const TOULOUSE = middleNear(1.4442, 43.6045)
const [LON, LAT] = TOULOUSE
const frame = localFrame(LON, LAT)
const around: GeoBox = { w: LON, s: LAT, e: LON + 0.001, n: LAT + 0.001 }

const READERS: Record<string, () => Promise<unknown>> = {
  'French addresses': () => searchPlaces('12 rue des Lilas Toulouse', { world: false }),
  'places of the world': () => searchPlaces('Madrid', { world: true }),
  'the French cadastre': () => franceParcelAt(LON, LAT),
  'French heights': () => ignElevations([TOULOUSE], () => {}),
  'heights of the world': () => worldElevations([TOULOUSE], () => {}),
  'French buildings': () => existingBuildings(frame, -50, -50, 100, 100),
  'buildings of the world': () =>
    osmBuildings(around.w, around.s, around.e, around.n, (lon, lat) => [
      (lon - LON) * frame.mx,
      (lat - LAT) * frame.my,
    ]),
  ...Object.fromEntries(
    PROVIDERS.filter(({ parcels }) => parcels).map((provider) => [
      `the cadastre of ${provider.id}`,
      () => providerParcelAt(provider, ...middleNear(provider.sample.lon, provider.sample.lat)),
    ]),
  ),
}

const DECIMALS = /-?\d+\.\d+/g
const COORDINATES = /-?\d+\.\d{3,}/g // heights have two decimals
const MEMBERS = /(<[\w:]*member>)[\s\S]*(<\/[\w:]*member>)/i

function withoutContent(sound: string) {
  if (sound.startsWith('<')) return sound.replace(MEMBERS, '$1$2')
  const answer: unknown = JSON.parse(sound)
  return JSON.stringify(answer, (key, value) => (key && Array.isArray(value) ? [null] : value))
}

const DAMAGES: Record<string, (sound: string) => string> = {
  'a page about maintenance': () => '<!DOCTYPE html><html><body>Maintenance</body></html>',
  'an empty record': () => '{}',
  'a fault that is called a success': () => '{"error":{"code":500,"message":"Unable to complete"}}',
  'no text at all': () => '',
  'half an answer': (sound) => sound.slice(0, sound.length / 2),
  'a list that holds nothing': withoutContent,
  'numbers written as texts': (sound) => sound.replace(DECIMALS, sound.startsWith('<') ? 'x' : '"$&"'),
  'another place': (sound) => sound.replace(COORDINATES, (number) => String(Number(number) * 2 + 50)),
}

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

for (const [name, ask] of Object.entries(READERS)) {
  test(`a damaged answer never reads as "nothing there": ${name}`, async () => {
    const answered = (damage = (sound: string) => sound) =>
      withNetwork(
        {
          wait: async () => {},
          fetch: async (url, init) => new Response(damage(await (await fetchGeodata(url, init)).text())),
        },
        ask,
      )
    const sound = await answered()
    expect(JSON.stringify(sound)).toMatch(/\d\d/)
    for (const [fault, damage] of Object.entries(DAMAGES)) {
      const outcome = await answered(damage).catch((error: Error) => error.message)
      if (typeof outcome === 'string') expect(outcome, fault).toMatch(/illisible|indisponible|a refusé/)
      else expect(outcome, fault).toEqual(sound)
    }
  })
}
