/** The header and the first directory of a TIFF file. Whatever lies outside the file is left out. */

export const TAG = {
  width: 256,
  height: 257,
  bitsPerSample: 258,
  compression: 259,
  stripOffsets: 273,
  samplesPerPixel: 277,
  rowsPerStrip: 278,
  stripByteCounts: 279,
  predictor: 317,
  tileWidth: 322,
  tileHeight: 323,
  tileOffsets: 324,
  tileByteCounts: 325,
  sampleFormat: 339,
  pixelScale: 33550,
  tiepoint: 33922,
  geoKeys: 34735,
  noData: 42113,
} as const

type Tag = (typeof TAG)[keyof typeof TAG]

export interface TiffFile {
  bytes: Uint8Array
  isLittleEndian: boolean
  has(tag: Tag): boolean
  numbers(tag: Tag): number[] // none for a tag that is absent or holds no numbers
  number(tag: Tag, fallback: number): number // the first one
  text(tag: Tag): string
}

const BYTE = 1
const SHORT = 3
const LONG = 4
const DOUBLE = 12
const TYPE_SIZE: Record<number, number> = {
  [BYTE]: 1,
  2: 1, // ASCII
  [SHORT]: 2,
  [LONG]: 4,
  5: 8, // RATIONAL
  6: 1, // SBYTE
  7: 1, // UNDEFINED
  8: 2, // SSHORT
  9: 4, // SLONG
  10: 8, // SRATIONAL
  11: 4, // FLOAT
  [DOUBLE]: 8,
  16: 8, // LONG8
}
const ENTRY_SIZE = 12

export function openTiff(bytes: Uint8Array): TiffFile {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  const order = String.fromCharCode(...bytes.subarray(0, 2))
  if (bytes.length < 8 || (order !== 'II' && order !== 'MM')) throw new Error('Relief : réponse non TIFF')
  const isLittleEndian = order === 'II'
  const short = (at: number) => view.getUint16(at, isLittleEndian)
  const long = (at: number) => view.getUint32(at, isLittleEndian)
  if (short(2) !== 42) throw new Error('Relief : TIFF non pris en charge (BigTIFF ?)')

  const entries = new Map<number, { type: number; at: number; count: number }>()
  const directory = long(4)
  const entryCount = directory + 2 <= bytes.length ? short(directory) : 0
  for (let i = 0; i < entryCount; i++) {
    const entry = directory + 2 + i * ENTRY_SIZE
    if (entry + ENTRY_SIZE > bytes.length) break
    const type = short(entry + 2)
    const size = TYPE_SIZE[type] ?? 1
    const count = long(entry + 4)
    const at = size * count <= 4 ? entry + 8 : long(entry + 8)
    const room = Math.max(0, Math.floor((bytes.length - at) / size))
    entries.set(short(entry), { type, at, count: Math.min(count, room) })
  }

  const readers: Record<number, (at: number) => number> = {
    [BYTE]: (at) => view.getUint8(at),
    [SHORT]: short,
    [LONG]: long,
    [DOUBLE]: (at) => view.getFloat64(at, isLittleEndian),
  }
  const numbers = (tag: Tag): number[] => {
    const { type = 0, at = 0, count = 0 } = entries.get(tag) ?? {}
    const read = readers[type]
    return read ? Array.from({ length: count }, (_, i) => read(at + i * TYPE_SIZE[type]!)) : []
  }
  return {
    bytes,
    isLittleEndian,
    has: (tag) => entries.has(tag),
    numbers,
    number: (tag, fallback) => numbers(tag)[0] ?? fallback,
    text(tag) {
      const { at = 0, count = 0 } = entries.get(tag) ?? {}
      return Buffer.from(bytes.subarray(at, at + count))
        .toString('latin1')
        .replaceAll('\0', '')
        .trim()
    },
  }
}
