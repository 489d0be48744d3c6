import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { describe, expect, test } from 'vitest'
import { hexToRgb } from '../../src/model/materials/color'
import { TEXTURE_CATALOG } from '../../src/model/materials/tables/textures'
import { ROOT } from '../setup.mjs'

const FOLDER = join(ROOT, 'textures')
const SIDE = 1024
const ARM_SIDES = [SIDE, SIDE / 2] // gloss and hollows are soft

async function pixelsOf(id: string, map: string) {
  const { data, info } = await sharp(join(FOLDER, id, `${map}.jpg`))
    .raw()
    .toBuffer({ resolveWithObject: true })
  return { data, side: info.width, isSquare: info.width === info.height && info.channels === 3 }
}

/** Mean difference between neighbouring lines of a picture; the last line's neighbour is the first. */
function steps(data: Uint8Array, size: number, upright: boolean): number[] {
  const [along, across] = upright ? [size * 3, 3] : [3, size * 3]
  return Array.from({ length: size }, (_, line) => {
    const from = line * across
    const to = ((line + 1) % size) * across
    let sum = 0
    for (let i = 0; i < size; i++) {
      for (let c = 0; c < 3; c++) sum += Math.abs(data[from + i * along + c]! - data[to + i * along + c]!)
    }
    return sum / size / 3
  })
}

describe.each(TEXTURE_CATALOG)('the pictures of $id', (record) => {
  test('have the colour that the catalogue promises', async () => {
    const { data, side, isSquare } = await pixelsOf(record.id, 'couleur')
    expect([side, isSquare]).toEqual([SIDE, true])
    const mean = [0, 0, 0]
    let hue = 0
    for (let i = 0; i < data.length; i += 3) {
      for (let c = 0; c < 3; c++) mean[c]! += data[i + c]! / (SIDE * SIDE)
      hue += Math.abs(data[i]! - data[i + 2]!) / (SIDE * SIDE)
    }
    hexToRgb(record.average).forEach((wanted, c) => {
      expect(Math.abs(mean[c]! - wanted * 255)).toBeLessThan(4)
    })
    if (record.tintable) expect(hue).toBeLessThan(1) // it takes any colour only while it has none
  })

  test('repeat without a seam', async () => {
    for (const map of ['couleur', 'normale', 'arm']) {
      const { data, side, isSquare } = await pixelsOf(record.id, map)
      expect(isSquare).toBe(true)
      expect(map === 'arm' ? ARM_SIDES : [SIDE]).toContain(side)
      for (const upright of [true, false]) {
        const lines = steps(data, side, upright)
        const seam = lines.pop()!
        expect(seam, map).toBeLessThan(1.15 * Math.max(...lines) + 0.5)
      }
    }
  })
})

/** A sixth of their picture holds only a few pieces, or cuts through them. */
const LARGE_PIECES: Partial<Record<string, number>> = {
  'brique-rouge': 1.06,
  'brique-ancienne': 1.09,
  'brique-anthracite': 1.06,
  'pierre-calcaire': 1.05,
  'pierre-doree': 1.18,
  'pierre-plate': 1.05,
  moellons: 1.08,
  'pierre-seche': 1.11,
  'opus-incertum': 1.08,
  'dalles-pierre': 1.08,
  'dalles-beton': 1.05,
  'beton-banche': 1.1,
  'paves-granit': 1.13,
  'paves-autobloquants': 1.08,
  'terre-cuite': 1.05,
  'carreaux-ciment': 1.19,
  'mosaique-piscine': 1.05,
  'tuile-canal': 1.12,
  'tuile-mecanique': 1.09,
  'tuile-plate': 1.09,
  'tuile-anthracite': 1.09,
  ardoise: 1.14,
  'bardage-clin': 1.18,
  'bardage-grise': 1.27,
  'lames-terrasse': 1.21,
  'parquet-chene': 1.08,
  'parquet-hongrie': 1.1,
  'bois-noyer': 1.08,
  'chene-grise': 1.08,
}

test.each(TEXTURE_CATALOG)(
  '$id is as bright in each of 6 × 6 parts, so that no spot shows in every repetition',
  async ({ id }) => {
    const { data } = await pixelsOf(id, 'couleur')
    const sums = new Float64Array(36)
    const counts = new Uint32Array(36)
    for (let i = 0; i < SIDE * SIDE; i++) {
      const part = 6 * Math.floor((6 * i) / SIDE / SIDE) + Math.floor((6 * (i % SIDE)) / SIDE)
      sums[part]! += data[3 * i]! + data[3 * i + 1]! + data[3 * i + 2]!
      counts[part]!++
    }
    const means = sums.map((sum, part) => sum / counts[part]!)
    expect(Math.max(...means) / Math.min(...means)).toBeLessThan(LARGE_PIECES[id] ?? 1.04)
  },
)

test('all pictures together stay light', () => {
  const files = readdirSync(FOLDER, { recursive: true, encoding: 'utf8' })
  const bytes = files.reduce((sum, name) => sum + statSync(join(FOLDER, name)).size, 0)
  expect(bytes).toBeLessThan(45e6)
})
