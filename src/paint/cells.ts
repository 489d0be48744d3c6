/**
 * Voronoi cells for stones, cracks and crystals: every texel belongs to the nearest of a set of seeds, on a
 * surface that repeats. Larger seeds take more room.
 */
import { createField, type Field } from './field'
import { createRandom } from './random'

interface Seed {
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

interface Cells {
  id: Int32Array
  edge: Field // metres to the cell's border, corners rounded
  u: Field // metres from the seed
  v: Field
}

interface CellOptions {
  tile: number
  corner?: number // metres, radius of the corners
  flat?: number
  warp?: [Field, Field] // offsets of the sampled position, in metres
}

/** A seed seen from a place. The surface repeats, so that the nearest copy of the seed counts. */
interface NearSeed {
  index: number
  x: number
  y: number
  size: number
  distance: number
}

/** Finds the seeds whose cells may own or border a point within `radius` of a place. */
function seedFinder(seeds: readonly Seed[], tile: number, flat: number, radius: number) {
  const largest = largestOf(seeds)
  const columns = Math.max(1, Math.min(256, Math.floor(tile / (largest * 2))))
  const columnOf = (p: number) => ((Math.floor((p / tile) * columns) % columns) + columns) % columns
  const buckets: number[][] = Array.from({ length: columns * columns }, () => [])
  seeds.forEach(({ x, y }, index) => {
    buckets[columnOf(y) * columns + columnOf(x)]!.push(index)
  })
  const reach = Math.min(Math.floor((columns - 1) / 2), 3) + 1

  return (cx: number, cy: number): NearSeed[] => {
    const around = new Set<number[]>() // a set, since with few columns the range wraps onto itself
    for (let j = -reach; j <= reach; j++) {
      const row = ((columnOf(cy) + j + 2 * columns) % columns) * columns
      for (let i = -reach; i <= reach; i++) {
        around.add(buckets[row + ((columnOf(cx) + i + 2 * columns) % columns)]!)
      }
    }
    const found = [...around].flat().map((index) => {
      const seed = seeds[index]!
      const x = cx + wrap(seed.x - cx, tile)
      const y = cy + wrap(seed.y - cy, tile)
      return { index, x, y, size: seed.size, distance: Math.hypot(x - cx, (y - cy) * flat) }
    })
    const nearest = found.reduce((least, { distance }) => Math.min(least, distance), Infinity)
    return found.filter(({ distance }) => distance <= nearest + 2 * radius + 2.6 * largest)
  }
}

const largestOf = (seeds: readonly Seed[]) => seeds.reduce((most, { size }) => Math.max(most, size), 0)

/** Side of the blocks of texels that share one search for seeds. */
const BLOCK = 16

export function growCells(
  side: number,
  seeds: readonly Seed[],
  { tile, corner = 0, flat = 1, warp }: CellOptions,
): Cells {
  const texel = tile / side
  const cells: Cells = {
    id: new Int32Array(side * side),
    edge: createField(side),
    u: createField(side),
    v: createField(side),
  }
  const stray = warp ? largestOf(seeds) * 0.3 : 0
  const seedsNear = seedFinder(seeds, tile, flat, (BLOCK * texel * Math.hypot(1, flat)) / 2 + stray)
  const soft = Math.max(corner, texel * 0.25)
  const powers: number[] = []

  const growTexel = (i: number, x: number, y: number, near: readonly NearSeed[]) => {
    let own = 0
    let least = Infinity
    for (let c = 0; c < near.length; c++) {
      const seed = near[c]!
      const dx = seed.x - x
      const dy = (seed.y - y) * flat
      const power = dx * dx + dy * dy - seed.size * seed.size
      powers[c] = power
      if (power < least) {
        least = power
        own = c
      }
    }
    const owner = near[own]!
    let sum = 0
    let closest = Infinity
    for (let c = 0; c < near.length; c++) {
      if (c === own) continue
      const dx = near[c]!.x - owner.x
      const dy = (near[c]!.y - owner.y) * flat
      const border = (powers[c]! - least) / (2 * Math.sqrt(dx * dx + dy * dy) + 1e-9)
      if (border < closest) closest = border
      if (border < soft * 8) sum += Math.exp(-border / soft)
    }
    cells.id[i] = owner.index
    cells.edge[i] = closest > soft * 6 || sum <= 0 ? closest : Math.min(closest, -soft * Math.log(sum))
    cells.u[i] = x - owner.x
    cells.v[i] = y - owner.y
  }

  for (let by = 0; by < side; by += BLOCK) {
    for (let bx = 0; bx < side; bx += BLOCK) {
      const near = seedsNear((bx + BLOCK / 2) * texel, (by + BLOCK / 2) * texel)
      for (let py = by; py < by + BLOCK; py++) {
        for (let px = bx; px < bx + BLOCK; px++) {
          const i = py * side + px
          const x = (px + 0.5) * texel + (warp ? warp[0][i]! : 0)
          const y = (py + 0.5) * texel + (warp ? warp[1][i]! : 0)
          growTexel(i, x, y, near)
        }
      }
    }
  }
  return cells
}
