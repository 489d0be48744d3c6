/** A strip or a tile of a TIFF image: from its bytes in the file to its samples. */
import { inflateSync } from 'node:zlib'
import { lzwDecode } from './lzw'
import { TAG, type TiffFile } from './tiffFile'

const NONE = 1
const LZW = 5
const DEFLATE = [8, 32946]

const HORIZONTAL = 2
const FLOATING_POINT = 3

type Samples = Uint8Array | Uint16Array | Int16Array | Uint32Array | Int32Array | Float32Array | Float64Array
type SampleArrays = Record<number, new (buffer: ArrayBuffer) => Samples>

/** By sample format, then by bits. Bytes are unsigned whatever the format says. */
const UNSIGNED: SampleArrays = { 8: Uint8Array, 16: Uint16Array, 32: Uint32Array }
const SAMPLE_ARRAYS: Record<number, SampleArrays> = {
  2: { 8: Uint8Array, 16: Int16Array, 32: Int32Array },
  3: { 8: Uint8Array, 32: Float32Array, 64: Float64Array },
}

/**
 * A function from the bytes of a block to the samples of its whole rows. `maxBytes` is the most that a block
 * may unfold to.
 */
export function blockReader(tiff: TiffFile, width: number, height: number, maxBytes: number) {
  const bits = tiff.number(TAG.bitsPerSample, 16)
  const compression = tiff.number(TAG.compression, NONE)
  const predictor = tiff.number(TAG.predictor, 1)
  const SampleArray = (SAMPLE_ARRAYS[tiff.number(TAG.sampleFormat, 1)] ?? UNSIGNED)[bits]
  if (!SampleArray) throw new Error(`Relief : TIFF de ${bits} bits non pris en charge`)
  const sampleSize = bits / 8
  const rowSize = width * sampleSize

  const unpack = (bytes: Uint8Array): Uint8Array => {
    if (compression === NONE) return bytes
    if (compression === LZW) return lzwDecode(bytes, rowSize * height)
    if (DEFLATE.includes(compression)) return inflateSync(bytes, { maxOutputLength: maxBytes })
    throw new Error(`Relief : compression TIFF ${compression} non prise en charge`)
  }

  return (packed: Uint8Array): Samples => {
    const unpacked = unpack(packed)
    const rows = Math.min(height, Math.floor(unpacked.length / rowSize))
    const source = unpacked.subarray(0, rows * rowSize)
    if (predictor === FLOATING_POINT) return new SampleArray(joinPlanes(source, width, sampleSize))
    // Every machine that this runs on is little-endian.
    const bytes = new Uint8Array(source)
    if (!tiff.isLittleEndian) swapBytes(bytes, sampleSize)
    if (predictor === HORIZONTAL) addAlongRows(bytes.buffer, width, sampleSize)
    return new SampleArray(bytes.buffer)
  }
}

function swapBytes({ buffer }: Uint8Array<ArrayBuffer>, sampleSize: number) {
  if (sampleSize === 2) Buffer.from(buffer).swap16()
  if (sampleSize === 4) Buffer.from(buffer).swap32()
  if (sampleSize === 8) Buffer.from(buffer).swap64()
}

/**
 * Undoes the horizontal predictor: each sample was stored as its difference from the one before it. Writers
 * take the difference of the bits as a whole number, decimals included; the sum wraps as theirs did.
 */
function addAlongRows(buffer: ArrayBuffer, width: number, sampleSize: number) {
  if (sampleSize === 8) {
    const samples = new BigUint64Array(buffer)
    for (let i = 0; i < samples.length; i++) if (i % width) samples[i] = samples[i]! + samples[i - 1]!
    return
  }
  const samples = new UNSIGNED[sampleSize * 8]!(buffer)
  for (let row = 0; row < samples.length; row += width) {
    for (let i = row + 1; i < row + width; i++) samples[i] = samples[i]! + samples[i - 1]!
  }
}

/**
 * Undoes the floating-point predictor: a row holds first the highest byte of each sample, then the next ones,
 * each stored as its difference from the byte before it. The samples come back little-endian.
 */
function joinPlanes(source: Uint8Array, width: number, sampleSize: number): ArrayBuffer {
  const bytes = new Uint8Array(source.length)
  const rowSize = width * sampleSize
  for (let row = 0; row < source.length; row += rowSize) {
    let byte = 0
    let from = row
    for (let plane = sampleSize - 1; plane >= 0; plane--) {
      for (let to = row + plane; to < row + rowSize; to += sampleSize) {
        byte = (byte + source[from++]!) & 255
        bytes[to] = byte
      }
    }
  }
  return bytes.buffer
}
