/** Elevation models as the terrain build reads them, against the usual reader of the same files. */
import { fromArrayBuffer } from 'geotiff'
import { readGeoTiff } from '../host/services/geo/geotiff/readGeoTiff'
import { heightAt } from '../tests/geodata/landscape'
import { heightTiff } from '../tests/geodata/tiff'
import { compare } from './compare'

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  const file = heightTiff({ w: 5, s: 52, e: 5.01, n: 52.006 }, 1000, 1000, heightAt)
  const { buffer } = new Uint8Array(file)
  const ratio = await compare(
    () => readGeoTiff(file),
    async () => (await (await fromArrayBuffer(buffer)).getImage()).readRasters(),
  )
  return [{ name: 'a compressed height model of 1,000 × 1,000', ratio, aim: 1 }]
}
