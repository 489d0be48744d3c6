/** Which services answer for a place. */
import type { ParcelRecord, RegionInfo } from '../../../shared/geo'
import { PROVIDERS, providerById } from './providers'
import type { ProviderRecord } from './providers/types'

type Bounds = RegionInfo['bounds'][number]

/** Served by the French services first. */
export const FRANCE_BOUNDS: Bounds[] = [
  [-5.3, 41.3, 9.65, 51.15], // with Corsica
  [-61.9, 15.8, -60.95, 16.55], // Guadeloupe
  [-61.25, 14.35, -60.8, 14.9], // Martinique
  [-54.65, 2.05, -51.6, 5.8], // French Guiana
  [55.2, -21.4, 55.85, -20.85], // Réunion
  [44.95, -13.05, 45.35, -12.6], // Mayotte
]

const contains = ([w, s, e, n]: Bounds, lon: number, lat: number) =>
  lon >= w && lon <= e && lat >= s && lat <= n

export const inFrance = (lon: number, lat: number) =>
  FRANCE_BOUNDS.some((bounds) => contains(bounds, lon, lat))

/**
 * Providers whose territory may hold the point: those of the country first, if it is known, then the smallest
 * territory, since the boxes of neighbours overlap.
 */
export function providersAt(lon: number, lat: number, country?: string): ProviderRecord[] {
  const isAbroad = (provider: ProviderRecord) => Number(provider.country !== country?.toUpperCase())
  const size = ({ bounds }: ProviderRecord) =>
    Math.min(...bounds.filter((box) => contains(box, lon, lat)).map(([w, s, e, n]) => (e - w) * (n - s)))
  return PROVIDERS.filter((provider) => size(provider) < Infinity).sort(
    (a, b) => isAbroad(a) - isAbroad(b) || size(a) - size(b),
  )
}

/** Whose heights, photo and credits a terrain gets; null means the French services. */
export function terrainProvider(
  parcels: ParcelRecord[],
  lon: number,
  lat: number,
  country?: string,
): ProviderRecord | null {
  const named = parcels.find(({ provider }) => provider)?.provider
  if (named) return providerById(named) ?? null
  const isFrench = parcels.length > 0 || (country ? country.toUpperCase() === 'FR' : inFrance(lon, lat))
  return isFrench ? null : (providersAt(lon, lat, country)[0] ?? null)
}
