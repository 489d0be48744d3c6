/**
 * Cells of stones, cracks and crystals: every texel belongs to the nearest of a set of seeds, on a
 * surface that repeats. Larger seeds take more room.
 */
import { createField, type Field } from './field'
import { createRandom } from './random'

export interface Seed {
  x: number // metres
  y: number
  size: number // metres, about half the cell's width
}

export interface SeedOptions {
  tile: number // metres
  sizes: [from: number, to: number] // half widths, metres
  spread?: number // above 1: more small ones than large
  flat?: number // cells this many times as wide as high
  gap?: number // below 1 packs closer
}

const wrap = (d: number, tile: number) => d - tile * Math.round(d / tile)

/** Drops seeds from large to small wherever there is room, until none fits any more. */
export function scatterSeeds(
  seed: number,
  { tile, sizes, spread = 1, flat = 1, gap = 0.9 }: SeedOptions,
): Seed[] {
  const random = createRandom(seed)
  const [least, most] = sizes
  const seeds: Seed[] = []
  const step = most * 2
  const columns = Math.max(1, Math.floor(tile / step))
  const rows = Math.max(1, Math.floor((tile * flat) / step))
  const buckets: Seed[][] = Array.from({ length: columns * rows }, () => [])
  const bucketAt = (x: number, y: number) =>
    ((Math.floor((y / tile) * rows) + rows) % rows) * columns +
    ((Math.floor((x / tile) * columns) + columns) % columns)
  const isFree = (x: number, y: number, size: number) => {
    const near = new Set<Seed[]>()
    for (let j = -1; j <= 1; j++)
      for (let i = -1; i <= 1; i++)
        near.add(buckets[bucketAt(x + (i * tile) / columns, y + (j * tile) / rows)]!)
    for (const bucket of near)
      for (const other of bucket) {
        const dx = wrap(other.x - x, tile)
        const dy = wrap(other.y - y, tile) * flat
        if (dx * dx + dy * dy < (gap * (size + other.size)) ** 2) return false
      }
    return true
  }
  const rounds = 14
  for (let round = 0; round <= rounds; round++) {
    const size = most * (least / most) ** ((round / rounds) ** (1 / spread))
    const tries = Math.ceil((2.2 * tile * tile * flat) / (size * size * 4))
    for (let t = 0; t < tries; t++) {
      const x = random() * tile
      const y = random() * tile
      const own = size * (0.9 + 0.2 * random())
      if (!isFree(x, y, own)) continue
      const placed = { x, y, size: own }
      seeds.push(placed)
      buckets[bucketAt(x, y)]!.push(placed)
    }
  }
  return seeds
}

export interface Cells {
  id: Int32Array
  edge: Field // metres to the cell's border, corners rounded
  u: Field // metres from the seed
  v: Field
}

export interface CellOptions {
  tile: number
  corner?: number // metres, radius of the corners
  flat?: number
  warp?: [Field, Field] // metres by which borders stray
}

export function growCells(
  side: number,
  seeds: readonly Seed[],
  { tile, corner = 0, flat = 1, warp }: CellOptions,
): Cells {
  const texel = tile / side
  const id = new Int32Array(side * side)
  const edge = createField(side)
  const us = createField(side)
  const vs = createField(side)
  const block = 16
  const largest = seeds.reduce((most, seed) => Math.max(most, seed.size), 0)
  const blockRadius = (block * texel * Math.hypot(1, flat)) / 2 + (warp ? largest * 0.3 : 0)
  const soft = Math.max(corner, texel * 0.25)

  // seeds by rough place, so that a block looks only at those around it
  const columns = Math.max(1, Math.min(256, Math.floor(tile / (largest * 2))))
  const buckets: number[][] = Array.from({ length: columns * columns }, () => [])
  const bucketOf = (p: number) => ((Math.floor((p / tile) * columns) % columns) + columns) % columns
  seeds.forEach((seed, k) => {
    buckets[bucketOf(seed.y) * columns + bucketOf(seed.x)]!.push(k)
  })
  const span = Math.min(Math.floor((columns - 1) / 2), 3)
  const spanY = Math.min(Math.floor((columns - 1) / 2), span)

  const near: number[] = []
  const nearX: number[] = []
  const nearY: number[] = []
  const powers: number[] = []
  for (let by = 0; by < side; by += block) {
    for (let bx = 0; bx < side; bx += block) {
      const cx = (bx + block / 2) * texel
      const cy = (by + block / 2) * texel
      const found: { k: number; x: number; y: number; d: number }[] = []
      let best = Infinity
      const seen = new Set<number>()
      for (let j = -spanY - 1; j <= spanY + 1; j++) {
        for (let i = -span - 1; i <= span + 1; i++) {
          const index =
            ((bucketOf(cy) + j + 2 * columns) % columns) * columns +
            ((bucketOf(cx) + i + 2 * columns) % columns)
          if (seen.has(index)) continue
          seen.add(index)
          for (const k of buckets[index]!) {
            const seed = seeds[k]!
            const x = cx + wrap(seed.x - cx, tile)
            const y = cy + wrap(seed.y - cy, tile)
            const d = Math.hypot(x - cx, (y - cy) * flat)
            found.push({ k, x, y, d })
            best = Math.min(best, d)
          }
        }
      }
      const limit = best + 2 * blockRadius + 2.6 * largest
      near.length = nearX.length = nearY.length = 0
      for (const f of found) {
        if (f.d > limit) continue
        near.push(f.k)
        nearX.push(f.x)
        nearY.push(f.y)
      }
      for (let py = by; py < by + block; py++) {
        for (let px = bx; px < bx + block; px++) {
          const i = py * side + px
          const x = (px + 0.5) * texel + (warp ? warp[0][i]! : 0)
          const y = (py + 0.5) * texel + (warp ? warp[1][i]! : 0)
          let own = 0
          let least = Infinity
          for (let c = 0; c < near.length; c++) {
            const dx = nearX[c]! - x
            const dy = (nearY[c]! - y) * flat
            const size = seeds[near[c]!]!.size
            const power = dx * dx + dy * dy - size * size
            powers[c] = power
            if (power < least) {
              least = power
              own = c
            }
          }
          const ox = nearX[own]!
          const oy = nearY[own]!
          let sum = 0
          let closest = Infinity
          for (let c = 0; c < near.length; c++) {
            if (c === own) continue
            const dx = nearX[c]! - ox
            const dy = (nearY[c]! - oy) * flat
            const border = (powers[c]! - least) / (2 * Math.sqrt(dx * dx + dy * dy) + 1e-9)
            if (border < closest) closest = border
            if (border < soft * 8) sum += Math.exp(-border / soft)
          }
          id[i] = near[own]!
          edge[i] = closest > soft * 6 || sum <= 0 ? closest : Math.min(closest, -soft * Math.log(sum))
          us[i] = x - ox
          vs[i] = y - oy
        }
      }
    }
  }
  return { id, edge, u: us, v: vs }
}
