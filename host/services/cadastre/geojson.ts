/** Parcels of services that answer in GeoJSON. */
import type { LonLat, ParcelRecord } from '../../../shared/geo'
import { type Fields, isRecord } from '../../../shared/isRecord'
import { readEach } from '../geo/features'
import { type AxisOrder, convert } from '../geo/projections'
import { tGeo } from '../locales/geo'
import { makeParcel, type ParcelFields, uniqueParcels } from './rings'

/** Reads the properties of one feature; null when they are not those of a parcel. */
type PropertiesMapper = (properties: Fields) => ParcelFields | null

const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** Outer rings of a polygon or of several; any other geometry has none. */
export function geoJsonRings(geometry: unknown, axis: AxisOrder = 'lonlat'): LonLat[][] {
  if (!isRecord(geometry)) return []
  const { type, coordinates } = geometry
  const polygons = type === 'Polygon' ? [coordinates] : type === 'MultiPolygon' ? list(coordinates) : []
  return polygons.map((polygon) =>
    list(list(polygon)[0]).map((position) => {
      const [a, b] = list(position)
      return convert(axis, numberOf(a), numberOf(b))
    }),
  )
}

const numberOf = (value: unknown) => (typeof value === 'number' ? value : Number.NaN)

export function parseGeoJson(
  json: unknown,
  map: PropertiesMapper,
  country: string,
  provider: string,
  axis?: AxisOrder,
): ParcelRecord[] {
  const read = (feature: unknown) => {
    const { properties, geometry }: Fields = isRecord(feature) ? feature : {}
    const fields = map(isRecord(properties) ? properties : {})
    return fields && makeParcel(fields, geoJsonRings(geometry, axis), country, provider)
  }
  const features = isRecord(json) ? list(json.features) : []
  return uniqueParcels(readEach(features, read, tGeo('cadastreBadResponse')))
}
