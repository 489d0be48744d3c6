import { readFileSync } from 'node:fs'
import path from 'node:path'
import { deflateSync } from 'node:zlib'
import { expect, test } from 'vitest'
import { writeTiff } from '../../../../tests/geodata/tiff'
import { testDamaged } from '../testing/damage'
import { lzwDecode } from './lzw'
import { type GeoRaster, readGeoTiff } from './readGeoTiff'
import { sampleRaster } from './sampleRaster'

const readSample = (name: string) => readFileSync(path.join(import.meta.dirname, 'samples', name))

/** Heights of the files in `samples/`, which an independent program wrote. */
const sampleHeight = (column: number, row: number) =>
  column >= 50 && row < 5 ? Number.NaN : ((column ** 2 * 7 + row ** 2 * 13 + column * row * 5) % 1000) - 100

const SAMPLES = ['int16-lzw.tif', 'float32-tiles-lzw.tif', 'float64-deflate-big-endian.tif']

for (const name of SAMPLES) {
  test(`heights of ${name}`, () => {
    const { width, height, data, ...place } = readGeoTiff(readSample(name))
    expect([width, height]).toEqual([60, 44])
    expect([...data]).toEqual(
      Array.from({ length: width * height }, (_, i) => sampleHeight(i % width, Math.floor(i / width))),
    )
    for (const [key, value] of Object.entries({ dx: 0.001, dy: 0.001, x0: 5.0005, y0: 51.9995 })) {
      expect(place[key as keyof typeof place]).toBeCloseTo(value, 9)
    }
  })
}

const ROW = {
  width: [3],
  height: [1],
  bitsPerSample: [8],
  pixelScale: [0.001, 0.001, 0],
  tiepoint: [0, 0, 0, 5, 52, 0],
}
const bytesOf = (array: Int16Array | Uint32Array) => new Uint8Array(array.buffer)

type Tags = Parameters<typeof writeTiff>[1]
const ROWS: { name: string; strip: Uint8Array; tags?: Tags; heights: number[] }[] = [
  {
    name: 'differences of bytes wrap',
    strip: new Uint8Array([10, 251, 1]),
    tags: { predictor: [2] },
    heights: [10, 5, 6],
  },
  {
    name: 'differences below zero',
    strip: bytesOf(new Int16Array([10, -15, 0])),
    tags: { predictor: [2], bitsPerSample: [16], sampleFormat: [2] },
    heights: [10, -5, -5],
  },
  {
    name: 'differences of 32 bits wrap',
    strip: bytesOf(new Uint32Array([10, 2 ** 32 - 5, 1])),
    tags: { predictor: [2], bitsPerSample: [32] },
    heights: [10, 5, 6],
  },
  {
    name: 'missing and impossible heights',
    strip: bytesOf(new Int16Array([-32, -1001, 9001])),
    tags: { bitsPerSample: [16], sampleFormat: [2], noData: '-32\0' },
    heights: [Number.NaN, Number.NaN, Number.NaN],
  },
  {
    name: 'a blank mark of missing heights leaves the sea level',
    strip: new Uint8Array([0, 1, 2]),
    tags: { noData: ' \0' },
    heights: [0, 1, 2],
  },
  {
    name: 'a strip shorter than its row',
    strip: new Uint8Array([1, 2]),
    heights: [Number.NaN, Number.NaN, Number.NaN],
  },
  {
    name: 'a compressed strip longer than its row',
    strip: deflateSync(new Uint8Array([1, 2, 3, 4, 5, 6])),
    tags: { compression: [8] },
    heights: [1, 2, 3],
  },
]
for (const { name, strip, tags, heights } of ROWS) {
  test(`row of heights: ${name}`, () => {
    expect([...readGeoTiff(writeTiff(strip, { ...ROW, ...tags })).data]).toEqual(heights)
  })
}

test('pixels that are points lie on the tie point', () => {
  const tags = { ...ROW, geoKeys: [1, 1, 0, 1, 1025, 0, 1, 2] }
  expect(readGeoTiff(writeTiff(new Uint8Array(3), tags))).toMatchObject({ x0: 5, y0: 52 })
})

const REFUSED: { name: string; tags: Tags; message: string }[] = [
  { name: 'three colours', tags: { samplesPerPixel: [3] }, message: 'multibande' },
  { name: 'no width', tags: { width: [0] }, message: 'multibande' },
  {
    name: 'unknown compression',
    tags: { compression: [50_000] },
    message: 'compression TIFF 50000 non prise',
  },
  { name: 'no place on Earth', tags: { tiepoint: [] }, message: 'sans géoréférencement' },
  { name: 'whole numbers of 64 bits', tags: { bitsPerSample: [64] }, message: '64 bits' },
  { name: 'a size beyond reason', tags: { width: [4e9], height: [4e9] }, message: 'trop grand' },
]
for (const { name, tags, message } of REFUSED) {
  test(`refused: ${name}`, () => {
    expect(() => readGeoTiff(writeTiff(new Uint8Array(3), { ...ROW, ...tags }))).toThrow(message)
  })
}

test('refused: no TIFF, or a big one', () => {
  expect(() => readGeoTiff(Buffer.from('<html>'))).toThrow('réponse non TIFF')
  expect(() => readGeoTiff(Buffer.from('II+\0\0\0\0\0'))).toThrow('BigTIFF')
})

const FOUR: GeoRaster = {
  width: 2,
  height: 2,
  data: new Float64Array([10, 20, 30, Number.NaN]),
  dx: 1,
  dy: 1,
  x0: 0,
  y0: 0,
}
const POINTS = [
  { name: 'centre of a pixel', at: [1, 0], height: 20 },
  { name: 'between four, one of them missing', at: [0.5, -0.5], height: 20 },
  { name: 'beside the missing one', at: [0.9, -0.9], height: Number.NaN },
  { name: 'half a pixel outside', at: [-0.5, 0], height: 10 },
  { name: 'a pixel outside', at: [-1, 0], height: Number.NaN },
]
for (const { name, at, height } of POINTS) {
  test(`height at a point: ${name}`, () => {
    expect(sampleRaster(FOUR, at[0]!, at[1]!)).toBe(height)
  })
}

const FILES = SAMPLES.map((name) => {
  const bytes = readSample(name)
  const isLittleEndian = bytes.toString('latin1', 0, 2) === 'II'
  const directory = isLittleEndian ? bytes.readUInt32LE(4) : bytes.readUInt32BE(4)
  return { bytes, weakSpot: [directory, directory + 220] as [number, number] }
})
testDamaged('GeoTIFF', FILES, readGeoTiff)
testDamaged('LZW', [{ bytes: readSample('int16-lzw.tif').subarray(8) }], (bytes) => lzwDecode(bytes, 50_000))
