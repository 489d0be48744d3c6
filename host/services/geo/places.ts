/**
 * Search for addresses and places: typed coordinates, the French national addresses, and on demand the places
 * of the whole world.
 */
import type { PlaceResult } from '../../../shared/geo'
import { GEODATA } from '../../../shared/geodataHosts'
import { isRecord } from '../../../shared/isRecord'
import { tGeo } from '../locales/geo'
import { parseCoordinates } from './coordinates'
import { assertList, featuresOf, readEach } from './features'
import { getJson } from './getJson'
import { now, pause } from './network'

const MAX_PLACES = 8
const MIN_SCORE = 0.35
const SAME_PLACE_DEG = 1e-4 // about 10 m

/** `world` searches beyond France too, when France has fewer than two answers. */
export async function searchPlaces(query: string, { world }: { world: boolean }): Promise<PlaceResult[]> {
  const text = query.trim().slice(0, 200)
  if (text.length < 3) return []
  const point = parseCoordinates(text)
  if (point) {
    const label = `${point.lat.toFixed(6)}, ${point.lon.toFixed(6)}`
    return [{ label, ...point, kind: 'coordinates' }]
  }

  const french = await frenchAddresses(text).catch(() => null)
  const places = french ?? []
  if (world && places.length < 2) {
    const found = await worldPlaces(text).catch(() => null)
    for (const place of found ?? []) {
      if (!places.some((known) => isSamePlace(known, place))) places.push(place)
    }
    if (!places.length && !(french && found)) throw new Error(tGeo('addressUnavailable'))
  } else if (!french) {
    throw new Error(tGeo('addressUnavailable'))
  }
  return places.slice(0, MAX_PLACES)
}

const isSamePlace = (a: PlaceResult, b: PlaceResult) =>
  Math.abs(a.lon - b.lon) < SAME_PLACE_DEG && Math.abs(a.lat - b.lat) < SAME_PLACE_DEG

async function frenchAddresses(text: string): Promise<PlaceResult[]> {
  const query = new URLSearchParams({ q: text, limit: '6', autocomplete: '1' })
  const answer = await getJson(`${GEODATA.fr.addresses}/search/?${query}`)
  return readEach(featuresOf(answer), (feature) => {
    if (!isRecord(feature) || !isRecord(feature.geometry) || !isRecord(feature.properties)) return null
    const { label, score = 1, type, citycode } = feature.properties
    const { coordinates } = feature.geometry
    const point = Array.isArray(coordinates) && pointOf(coordinates[0], coordinates[1])
    if (!point) return null
    if (!(Number(score) >= MIN_SCORE)) return []
    return {
      label: String(label ?? ''),
      ...point,
      kind: String(type ?? ''),
      ...(citycode ? { citycode: String(citycode) } : {}),
      country: 'FR',
    }
  })
}

/** From numbers or texts; null when they are no place on Earth. */
function pointOf(lon: unknown, lat: unknown) {
  const point = { lon: Number.parseFloat(String(lon)), lat: Number.parseFloat(String(lat)) }
  return Math.abs(point.lon) <= 180 && Math.abs(point.lat) <= 90 ? point : null
}

/** The public service takes one search a second from all users of this application together. */
const WORLD_SEARCH_INTERVAL_MS = 1100
let nextWorldSearchAt = 0

async function worldPlaces(text: string): Promise<PlaceResult[]> {
  const startsAt = Math.max(now(), nextWorldSearchAt)
  nextWorldSearchAt = startsAt + WORLD_SEARCH_INTERVAL_MS // reserved before the wait, for whoever asks meanwhile
  if (startsAt > now()) await pause(startsAt - now())

  const query = new URLSearchParams({
    format: 'jsonv2',
    addressdetails: '1',
    limit: '5',
    'accept-language': 'fr',
    q: text,
  })
  const answer = await getJson(`${GEODATA.world.places}/search?${query}`)
  return readEach(assertList(answer), (found) => {
    const point = isRecord(found) && pointOf(found.lon, found.lat)
    if (!point) return null
    const country = isRecord(found.address) ? found.address.country_code : undefined
    return {
      label: String(found.display_name ?? ''),
      ...point,
      kind: String(found.type ?? ''),
      ...(country ? { country: String(country).toUpperCase() } : {}),
      osm: true as const,
    }
  })
}
