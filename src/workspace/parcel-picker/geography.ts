/**
 * Parcels on the map and their sizes in metres.
 *
 * Degrees become metres as on a flat sheet that touches the earth at one latitude. Over the 1.2 km of a terrain
 * this is off by a few centimetres.
 */
import type { GeoBox, LonLat, ParcelRecord } from '../../../shared/geo'
import { signedAreaXy } from '../../geometry/polygon'
import { formatUiNumber } from '../../i18n/format'

export interface MapPoint {
  lon: number
  lat: number
}

/** In metres. */
export interface MetreBox {
  minX: number
  minY: number
  maxX: number
  maxY: number
}

/** [[south, west], [north, east]] in degrees, as maps take it. */
export type LatLonBox = [[south: number, west: number], [north: number, east: number]]

const METRES_PER_DEGREE_LAT = 110_574
const METRES_PER_DEGREE_LON = 111_320 // at the equator
const LATITUDE_WITHOUT_PARCELS = 46

const lonScale = (lat: number) => METRES_PER_DEGREE_LON * Math.cos((lat * Math.PI) / 180)

export function lonLatRingArea(ring: readonly LonLat[]): number {
  if (ring.length < 3) return 0
  const scale = lonScale(ring.reduce((sum, [, lat]) => sum + lat, 0) / ring.length)
  const [first] = ring as [LonLat] // from the first corner: far from the origin, products would lose the digits
  return Math.abs(
    signedAreaXy(
      ring.map(([lon, lat]) => [(lon - first[0]) * scale, (lat - first[1]) * METRES_PER_DEGREE_LAT]),
    ),
  )
}

/** As the cadastre records it, measured on the map otherwise. */
export const parcelDisplayArea = ({ area, rings }: ParcelRecord): number =>
  area ?? rings.reduce((sum, ring) => sum + lonLatRingArea(ring), 0)

/** Null without points. */
export function parcelsBoxMetres(parcels: readonly ParcelRecord[], lat: number): MetreBox | null {
  const box = parcelsBox(parcels)
  if (!box) return null
  const scale = lonScale(lat)
  return {
    minX: box.w * scale,
    minY: box.s * METRES_PER_DEGREE_LAT,
    maxX: box.e * scale,
    maxY: box.n * METRES_PER_DEGREE_LAT,
  }
}

/** The larger side. */
export const boxSpan = ({ minX, minY, maxX, maxY }: MetreBox) => Math.max(maxX - minX, maxY - minY)

/** The distance between two boxes, 0 when they overlap. */
export const boxGap = (a: MetreBox, b: MetreBox) =>
  Math.hypot(Math.max(0, a.minX - b.maxX, b.minX - a.maxX), Math.max(0, a.minY - b.maxY, b.minY - a.maxY))

/** At which all parcels of one list are measured. */
export const referenceLatitude = (parcels: readonly ParcelRecord[]) =>
  parcels[0]?.rings[0]?.[0]?.[1] ?? LATITUDE_WITHOUT_PARCELS

/** What the terrain will cover: the parcels with `margin` around them, or a square around the point. */
export function zoneRectangle(
  parcels: readonly ParcelRecord[],
  centre: MapPoint | null,
  margin: number,
  size: number,
): LatLonBox | null {
  const box = parcelsBox(parcels)
  if (box) return growBox(box, margin)
  return centre && growBox({ w: centre.lon, s: centre.lat, e: centre.lon, n: centre.lat }, size / 2)
}

function growBox({ w, s, e, n }: GeoBox, metres: number): LatLonBox {
  const up = metres / METRES_PER_DEGREE_LAT
  const aside = metres / lonScale((s + n) / 2)
  return [
    [s - up, w - aside],
    [n + up, e + aside],
  ]
}

/** Null without points. */
export function parcelsBox(parcels: readonly ParcelRecord[]): GeoBox | null {
  const points = parcels.flatMap(({ rings }) => rings.flat())
  if (!points.length) return null
  const box: GeoBox = { w: Infinity, s: Infinity, e: -Infinity, n: -Infinity }
  for (const [lon, lat] of points) {
    box.w = Math.min(box.w, lon)
    box.s = Math.min(box.s, lat)
    box.e = Math.max(box.e, lon)
    box.n = Math.max(box.n, lat)
  }
  return box
}

export const formatSquareMetres = (area: number) => `${formatUiNumber(Math.round(area), 0)} m²`
export const formatKilometres = (metres: number) => `${formatUiNumber(metres / 1000, 1)} km`
