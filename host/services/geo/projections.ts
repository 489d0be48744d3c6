/**
 * Projections of the cadastre and map services: spherical Web Mercator, and UTM of the northern hemisphere on
 * the GRS 80 ellipsoid. ETRS89 and the national systems built on it are taken as equal to WGS 84.
 */
import type { LonLat } from '../../../shared/geo'

type Metres = [x: number, y: number]

const RADIANS = Math.PI / 180
const EARTH_RADIUS = 6_378_137

export const toMercator = (lon: number, lat: number): Metres => [
  EARTH_RADIUS * lon * RADIANS,
  EARTH_RADIUS * Math.log(Math.tan(Math.PI / 4 + (lat * RADIANS) / 2)),
]

export const fromMercator = (x: number, y: number): LonLat => [
  x / EARTH_RADIUS / RADIANS,
  (2 * Math.atan(Math.exp(y / EARTH_RADIUS)) - Math.PI / 2) / RADIANS,
]

// Krüger's series to the third power of the third flattening, exact to less than a millimetre in a zone.
const FLATTENING = 1 / 298.257222101
const N = FLATTENING / (2 - FLATTENING)
const RECTIFYING_RADIUS = (EARTH_RADIUS / (1 + N)) * (1 + N ** 2 / 4 + N ** 4 / 64)
const SCALED_RADIUS = 0.9996 * RECTIFYING_RADIUS
const FALSE_EASTING = 500_000
const ALPHA = [
  N / 2 - (2 * N ** 2) / 3 + (5 * N ** 3) / 16,
  (13 * N ** 2) / 48 - (3 * N ** 3) / 5,
  (61 * N ** 3) / 240,
]
const BETA = [
  N / 2 - (2 * N ** 2) / 3 + (37 * N ** 3) / 96,
  N ** 2 / 48 + N ** 3 / 15,
  (17 * N ** 3) / 480,
].map((coefficient) => -coefficient)
const DELTA = [2 * N - (2 * N ** 2) / 3 - 2 * N ** 3, (7 * N ** 2) / 3 - (8 * N ** 3) / 5, (56 * N ** 3) / 15]

const centralMeridian = (zone: number) => 6 * zone - 183

/** [easting, northing] */
export function toUtm(lon: number, lat: number, zone: number): Metres {
  const longitude = (lon - centralMeridian(zone)) * RADIANS
  const sine = Math.sin(lat * RADIANS)
  const eccentricity = (2 * Math.sqrt(N)) / (1 + N)
  const conformal = Math.sinh(Math.atanh(sine) - eccentricity * Math.atanh(eccentricity * sine))
  const [xi, eta] = addSeries(
    Math.atan2(conformal, Math.cos(longitude)),
    Math.atanh(Math.sin(longitude) / Math.hypot(1, conformal)),
    ALPHA,
  )
  return [FALSE_EASTING + SCALED_RADIUS * eta, SCALED_RADIUS * xi]
}

export function fromUtm(easting: number, northing: number, zone: number): LonLat {
  const [xi, eta] = addSeries(northing / SCALED_RADIUS, (easting - FALSE_EASTING) / SCALED_RADIUS, BETA)
  const conformal = Math.asin(Math.sin(xi) / Math.cosh(eta))
  const latitude = DELTA.reduce((sum, d, i) => sum + d * Math.sin(2 * (i + 1) * conformal), conformal)
  return [Math.atan2(Math.sinh(eta), Math.cos(xi)) / RADIANS + centralMeridian(zone), latitude / RADIANS]
}

function addSeries(xi: number, eta: number, coefficients: number[]): [xi: number, eta: number] {
  let [northward, eastward] = [xi, eta]
  for (const [i, c] of coefficients.entries()) {
    const j = 2 * (i + 1)
    northward += c * Math.sin(j * xi) * Math.cosh(j * eta)
    eastward += c * Math.cos(j * xi) * Math.sinh(j * eta)
  }
  return [northward, eastward]
}

/** How a service writes a position: degrees in either order, Web Mercator metres, or UTM metres of a zone. */
export type AxisOrder = 'lonlat' | 'latlon' | 'mercator' | { utm: number }

export function convert(axis: AxisOrder, a: number, b: number): LonLat {
  if (axis === 'lonlat') return [a, b]
  if (axis === 'latlon') return [b, a]
  if (axis === 'mercator') return fromMercator(a, b)
  return fromUtm(a, b, axis.utm)
}

/** Metres in a degree near a latitude, close enough to size a box or to measure a parcel. */
export const metresPerDegree = (lat: number) => ({
  lon: 111_320 * Math.cos(lat * RADIANS),
  lat: 110_574,
})
