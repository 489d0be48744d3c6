/** Parcels beyond France: under a point, in a view of the map, by their reference. */
import type { GeoBox, ParcelRecord } from '../../../shared/geo'
import { throwIfCancelled } from '../cancellation'
import { featuresOf } from '../geo/features'
import { metresPerDegree } from '../geo/projections'
import { PREFIX } from '../geo/xml'
import { tGeo } from '../locales/geo'
import { geoText } from '../locales/geoText'
import { fetchJson, fetchText, jsonError, ogcError } from './http'
import { providerById } from './providers'
import type { ParcelSource, ProviderRecord } from './providers/types'
import { parcelContains, parcelsNear } from './rings'

const POINT_REACH_M = 1.5
const MAX_VIEW_M = 800
const MAX_REFERENCE_HITS = 5
const WORLD: GeoBox = { w: -180, s: -90, e: 180, n: 90 }

export async function providerParcelAt(
  provider: ProviderRecord,
  lon: number,
  lat: number,
): Promise<ParcelRecord | null> {
  const source = provider.parcels
  const box = boxAround(lon, lat, POINT_REACH_M)
  const url = source?.pointUrl?.(lon, lat) ?? source?.boxUrl?.(box)
  if (!source || !url) return null
  const parcels = await fetchParcels(provider, source, url, box)
  const hit = parcels.find((parcel) => parcelContains(parcel, lon, lat))
  // What a service answers for the very point is the parcel, even where its outline is drawn roughly.
  const parcel = hit ?? (source.pointUrl && parcels[0])
  return parcel ? enrich(source, parcel) : null
}

/** None while the map shows more than a neighbourhood. */
export async function parcelsIn(providerId: string, box: GeoBox): Promise<ParcelRecord[]> {
  const provider = providerById(providerId)
  const source = provider?.parcels
  const scale = metresPerDegree((box.s + box.n) / 2)
  const span = Math.max((box.e - box.w) * scale.lon, (box.n - box.s) * scale.lat)
  if (!provider || !source?.boxUrl || !(span > 0 && span <= MAX_VIEW_M)) return []
  return fetchParcels(provider, source, source.boxUrl(box), box)
}

export async function parcelByProviderRef(providerId: string, reference: string): Promise<ParcelRecord[]> {
  const provider = providerById(providerId)
  const source = provider?.parcels
  if (!provider || !source?.ref) throw new Error(tGeo('refUnavailable'))
  const url = source.ref.url(reference.trim())
  if (!url) throw new Error(tGeo('refInvalid', { example: source.ref.placeholder }))
  const parcels = await fetchParcels(provider, source, url, WORLD)
  return Promise.all(parcels.slice(0, MAX_REFERENCE_HITS).map((parcel) => enrich(source, parcel)))
}

/** The end of a whole answer; a page about maintenance has none, nor has an answer that broke off. */
const COLLECTION_END = new RegExp(
  `</${PREFIX}FeatureCollection\\s*>|<${PREFIX}FeatureCollection(?:\\s[^<>]*)?/>`,
)

async function fetchParcels(
  provider: ProviderRecord,
  source: ParcelSource,
  url: string,
  box: GeoBox,
): Promise<ParcelRecord[]> {
  if (source.format === 'json') {
    const json = await fetchJson(url)
    const error = jsonError(json)
    if (error !== null) throw refusal(provider, error)
    featuresOf(json, tGeo('cadastreBadResponse'))
    return parcelsNear(box, source.parse(json, box))
  }
  const xml = await fetchText(url, { timeoutMs: 25_000 })
  const report = ogcError(xml)
  if (report === null) {
    if (!COLLECTION_END.test(xml)) throw new Error(tGeo('cadastreBadResponse'))
    return parcelsNear(box, source.parse(xml, box))
  }
  if (source.nothingFound?.test(report)) return []
  throw refusal(provider, report)
}

function refusal({ id, name }: ProviderRecord, report: string) {
  console.error('[cadastre]', id, ':', report.slice(0, 300))
  return new Error(tGeo('cadastreRefused', { region: geoText(name) }))
}

/** A parcel without its names is better than none. */
async function enrich(source: ParcelSource, parcel: ParcelRecord): Promise<ParcelRecord> {
  try {
    return (await source.enrich?.(parcel)) ?? parcel
  } catch {
    throwIfCancelled()
    return parcel
  }
}

function boxAround(lon: number, lat: number, reach: number): GeoBox {
  const scale = metresPerDegree(lat)
  const [dLon, dLat] = [reach / scale.lon, reach / scale.lat]
  return { w: lon - dLon, s: lat - dLat, e: lon + dLon, n: lat + dLat }
}
