/** Writes TIFF files of one strip, as far as the elevation services and the tests of their reader need them. */
import { deflateSync } from 'node:zlib'
import { TAG } from '../../host/services/geo/geotiff/tiffFile'
import type { GeoBox } from '../../shared/geo'

type Tags = Partial<Record<keyof typeof TAG, number[] | string>>

const ASCII = 2
const LONG = 4
const DOUBLE = 12
const HEADER_SIZE = 8
const ENTRY_SIZE = 12

export function writeTiff(strip: Uint8Array, tags: Tags): Buffer {
  const allTags: Tags = { stripOffsets: [HEADER_SIZE], stripByteCounts: [strip.length], ...tags }
  const entries = Object.entries(allTags)
    .map(([name, value]) => ({ tag: TAG[name as keyof typeof TAG], ...encode(value) }))
    .sort((a, b) => a.tag - b.tag)

  const header = Buffer.from('II*\0\0\0\0\0', 'latin1')
  header.writeUInt32LE(HEADER_SIZE + strip.length, 4)
  const directory = Buffer.alloc(2 + ENTRY_SIZE * entries.length + 4)
  directory.writeUInt16LE(entries.length)
  const values: Buffer[] = []
  let end = HEADER_SIZE + strip.length + directory.length
  for (const [i, { tag, type, count, bytes }] of entries.entries()) {
    const at = 2 + ENTRY_SIZE * i
    directory.writeUInt16LE(tag, at)
    directory.writeUInt16LE(type, at + 2)
    directory.writeUInt32LE(count, at + 4)
    if (bytes.length <= 4) {
      directory.set(bytes, at + 8)
    } else {
      directory.writeUInt32LE(end, at + 8)
      values.push(bytes)
      end += bytes.length
    }
  }
  return Buffer.concat([header, strip, directory, ...values])
}

function encode(value: number[] | string) {
  if (typeof value === 'string')
    return { type: ASCII, count: value.length, bytes: Buffer.from(value, 'latin1') }
  const isWhole = value.every((number) => Number.isInteger(number) && number >= 0)
  const bytes = isWhole ? new Uint32Array(value) : new Float64Array(value)
  return { type: isWhole ? LONG : DOUBLE, count: value.length, bytes: Buffer.from(bytes.buffer) }
}

/** A deflated height model over a box in degrees. */
export function heightTiff(
  { w, s, e, n }: GeoBox,
  width: number,
  height: number,
  heightAt: (lon: number, lat: number) => number,
): Buffer {
  const [dx, dy] = [(e - w) / width, (n - s) / height]
  const heights = Float32Array.from({ length: width * height }, (_, i) =>
    heightAt(w + ((i % width) + 0.5) * dx, n - (Math.floor(i / width) + 0.5) * dy),
  )
  return writeTiff(deflateSync(new Uint8Array(heights.buffer)), {
    width: [width],
    height: [height],
    bitsPerSample: [32],
    sampleFormat: [3],
    samplesPerPixel: [1],
    rowsPerStrip: [height],
    compression: [8],
    pixelScale: [dx, dy, 0],
    tiepoint: [0, 0, 0, w, n, 0],
  })
}
