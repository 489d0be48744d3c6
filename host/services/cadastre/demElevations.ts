import type { GeoBox, LonLat } from '../../../shared/geo'
import { readGeoTiff } from '../geo/geotiff/readGeoTiff'
import { sampleRaster } from '../geo/geotiff/sampleRaster'
import { metresPerDegree } from '../geo/projections'
import { fetchBuffer } from './http'
import type { DemSource } from './providers/types'

const MARGIN_PX = 2 // so that the outer nodes have neighbours on all sides

/**
 * Heights of the nodes of a grid, which come row after row from the south-west corner; NaN where the model has
 * none. Pixels half as wide as the grid's meshes lose nothing, and a large terrain stays one small picture.
 */
export async function demElevations(dem: DemSource, nodes: LonLat[]): Promise<number[]> {
  const [corner, next] = nodes
  const end = nodes.at(-1)
  if (!corner || !next || !end) return []
  const scale = metresPerDegree((corner[1] + end[1]) / 2)
  const pixel = Math.max(dem.resolution, ((next[0] - corner[0]) * scale.lon) / 2)
  const margin = { lon: (MARGIN_PX * pixel) / scale.lon, lat: (MARGIN_PX * pixel) / scale.lat }
  const box: GeoBox = {
    w: corner[0] - margin.lon,
    s: corner[1] - margin.lat,
    e: end[0] + margin.lon,
    n: end[1] + margin.lat,
  }
  const width = Math.ceil(((box.e - box.w) * scale.lon) / pixel)
  const height = Math.ceil(((box.n - box.s) * scale.lat) / pixel)
  const { buf } = await fetchBuffer(dem.url(box, width, height), { timeoutMs: 40_000 })
  const raster = readGeoTiff(buf)
  return nodes.map(([lon, lat]) => sampleRaster(raster, lon, lat))
}
