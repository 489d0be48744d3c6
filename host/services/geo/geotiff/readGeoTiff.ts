/**
 * Elevation models as the coverage services send them: the first image of a classic TIFF with one sample a
 * pixel, in strips or tiles, plain, deflated or LZW.
 *
 * The messages stay French: the terrain build answers any failure here with another elevation model.
 */
import { blockReader } from './blocks'
import { openTiff, TAG, type TiffFile } from './tiffFile'

export interface GeoRaster {
  width: number
  height: number
  data: Float64Array // row after row from the north; NaN where there is no data
  dx: number // size of a pixel, in degrees for the services that are asked
  dy: number
  x0: number // centre of the first pixel
  y0: number
}

/** More than a hundred times what a terrain asks for; a damaged file may claim any size. */
const MAX_PIXELS = 10_000_000
const MAX_SAMPLE_SIZE = 8

/** Elevations on Earth, in metres; what lies beyond marks missing data. */
const LOWEST = -1000
const HIGHEST = 9000

export function readGeoTiff(bytes: Uint8Array): GeoRaster {
  const tiff = openTiff(bytes)
  const width = tiff.number(TAG.width, 0)
  const height = tiff.number(TAG.height, 0)
  if (tiff.number(TAG.samplesPerPixel, 1) !== 1 || !width || !height) {
    throw new Error('Relief : TIFF multibande non pris en charge')
  }
  return { width, height, data: readPixels(tiff, width, height), ...readPlace(tiff) }
}

function readPixels(tiff: TiffFile, width: number, height: number): Float64Array {
  const isTiled = tiff.has(TAG.tileWidth)
  const blockWidth = isTiled ? tiff.number(TAG.tileWidth, width) : width
  const blockHeight = isTiled
    ? tiff.number(TAG.tileHeight, height)
    : Math.min(tiff.number(TAG.rowsPerStrip, height), height)
  const blocksAcross = Math.ceil(width / blockWidth)
  const blocks = blocksAcross * Math.ceil(height / blockHeight)
  if (!(blocks * blockWidth * blockHeight <= MAX_PIXELS)) {
    throw new Error('Relief : TIFF trop grand ou endommagé')
  }
  const readBlock = blockReader(
    tiff,
    blockWidth,
    blockHeight,
    Math.floor((MAX_PIXELS * MAX_SAMPLE_SIZE) / blocks),
  )
  const offsets = tiff.numbers(isTiled ? TAG.tileOffsets : TAG.stripOffsets).slice(0, blocks)
  const byteCounts = tiff.numbers(isTiled ? TAG.tileByteCounts : TAG.stripByteCounts)

  const noData = Number(tiff.text(TAG.noData) || Number.NaN)
  const tolerance = Math.abs(noData) * 1e-6 + 1e-6
  const data = new Float64Array(width * height).fill(Number.NaN)
  for (const [b, offset] of offsets.entries()) {
    const samples = readBlock(tiff.bytes.subarray(offset, offset + (byteCounts[b] ?? 0)))
    const left = (b % blocksAcross) * blockWidth
    const top = Math.floor(b / blocksAcross) * blockHeight
    const columns = Math.min(blockWidth, width - left) // the last tiles of a row or column are padded
    const rows = Math.min(samples.length / blockWidth, height - top)
    for (let r = 0; r < rows; r++) {
      const from = r * blockWidth
      const to = (top + r) * width + left
      for (let c = 0; c < columns; c++) {
        const value = samples[from + c]!
        const isMissing = Math.abs(value - noData) <= tolerance
        if (value >= LOWEST && value <= HIGHEST && !isMissing) data[to + c] = value
      }
    }
  }
  return data
}

const RASTER_TYPE_KEY = 1025
const PIXEL_IS_POINT = 2

/** The tie point gives the corner of a pixel, or its centre when the file says that pixels are points. */
function readPlace(tiff: TiffFile): Pick<GeoRaster, 'dx' | 'dy' | 'x0' | 'y0'> {
  const tiepoint = tiff.numbers(TAG.tiepoint)
  const [dx = 0, dy = 0] = tiff.numbers(TAG.pixelScale)
  if (tiepoint.length < 6 || !(dx > 0 && dy > 0)) throw new Error('Relief : TIFF sans géoréférencement')
  const [i, j, , x, y] = tiepoint as [number, number, number, number, number]
  const keys = tiff.numbers(TAG.geoKeys).slice(4)
  const isPoint = keys.some(
    (key, k) => k % 4 === 0 && key === RASTER_TYPE_KEY && keys[k + 3] === PIXEL_IS_POINT,
  )
  const shift = isPoint ? 0 : 0.5
  return { dx, dy, x0: x + (shift - i) * dx, y0: y - (shift - j) * dy }
}
