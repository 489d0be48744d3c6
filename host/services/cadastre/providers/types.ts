import type { GeoBox, MapLayer, ParcelRecord, RegionInfo, TileLayer, WmsLayer } from '../../../../shared/geo'
import type { OUTLINES } from '../outlines'

/**
 * A territory beyond France and its public services. Texts that the user sees are French here, and translated
 * by `geoText` when they are handed out.
 */
export interface ProviderRow {
  id: keyof typeof OUTLINES // `es` for a country, `de-be` for a German state
  name: string
  cadastre: string | null // credit of the cadastre; null when there is none
  note?: string // what is not covered
  parcels: ParcelSource | null
  photo?: WmsLayer // for the map and for the ground of a terrain
  basemap?: TileLayer // photographs for the map alone
  plan?: MapLayer
  overlay?: MapLayer // drawn over the map, transparent
  dem?: DemSource
  sample: { lon: number; lat: number; place: string } // a town inside
}

export interface ProviderRecord extends Omit<ProviderRow, 'id'> {
  id: string
  country: string // two capital letters
  outline: RegionInfo['outline']
}

interface ParcelRequests {
  boxUrl?(box: GeoBox): string // parcels that touch a box: the map can draw outlines
  pointUrl?(lon: number, lat: number): string // the parcel under a point
  ref?: ReferenceSearch
  enrich?(parcel: ParcelRecord): Promise<ParcelRecord> // adds names that the answer lacks
  /** Begins an exception report that only says that there are no parcels. */
  nothingFound?: RegExp
}

/** `box` is the one that was asked for. */
export type ParcelSource = ParcelRequests &
  (
    | { format: 'json'; parse(json: unknown, box: GeoBox): ParcelRecord[] }
    | { format: 'xml'; parse(xml: string, box: GeoBox): ParcelRecord[] }
  )

interface ReferenceSearch {
  placeholder: string // an example
  hint: string
  url(reference: string): string | null // null for what is no reference
}

export interface DemSource {
  label: string
  attribution: string
  resolution: number // metres a pixel
  url(box: GeoBox, width: number, height: number): string // of a GeoTIFF with so many pixels
}
