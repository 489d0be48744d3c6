import { GEODATA } from '../../../shared/geodataHosts'
import { type LocalFrame, toLonLat } from '../../../shared/localFrame'
import { fetchPhoto } from './fetchPhoto'

const PIXEL = 0.15 // metres, as flown
const MAX_PIXELS = 2048
const MIN_PIXELS = 64

/** Pixels of a photo of a rectangle in metres. */
export function photoSize(w: number, h: number): { width: number; height: number } {
  const pixel = Math.max(PIXEL, Math.max(w, h) / MAX_PIXELS)
  const pixels = (metres: number) => Math.max(MIN_PIXELS, Math.round(metres / pixel))
  return { width: pixels(w), height: pixels(h) }
}

/** French aerial photo of a rectangle of the frame, as a data URL; null where there is none. */
export function orthoPhoto(frame: LocalFrame, x0: number, y0: number, w: number, h: number) {
  const [west, south] = toLonLat(frame, x0, y0)
  const [east, north] = toLonLat(frame, x0 + w, y0 + h)
  const { width, height } = photoSize(w, h)
  const query = new URLSearchParams({
    SERVICE: 'WMS',
    VERSION: '1.3.0',
    REQUEST: 'GetMap',
    LAYERS: 'ORTHOIMAGERY.ORTHOPHOTOS',
    STYLES: '',
    CRS: 'EPSG:4326',
    BBOX: [south, west, north, east].map((degrees) => degrees.toFixed(8)).join(','),
    WIDTH: String(width),
    HEIGHT: String(height),
    FORMAT: 'image/jpeg',
  })
  return fetchPhoto(`${GEODATA.fr.photo}/wms-r?${query}`)
}
