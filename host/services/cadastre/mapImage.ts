/** Pictures of the map services beyond France. */
import type { WmsLayer } from '../../../shared/geo'
import { fetchPhoto } from '../geo/fetchPhoto'
import { toMercator } from '../geo/projections'
import { metres } from './providers/requests'

/** The box from its south-west corner A to its north-east corner B, in Web Mercator, which all services know. */
function wmsUrl(
  { url, version, layers, format }: WmsLayer,
  lonA: number,
  latA: number,
  lonB: number,
  latB: number,
  width: number,
  height: number,
): string {
  const box = metres(...toMercator(lonA, latA), ...toMercator(lonB, latB))
  return `${url}SERVICE=WMS&VERSION=${version}&REQUEST=GetMap&LAYERS=${encodeURIComponent(layers)}&STYLES=&CRS=EPSG:3857&BBOX=${box}&WIDTH=${width}&HEIGHT=${height}&FORMAT=${encodeURIComponent(format)}`
}

/** A data URL, or null where the service has no photograph. */
export const wmsPhoto = (...request: Parameters<typeof wmsUrl>) => fetchPhoto(wmsUrl(...request))
