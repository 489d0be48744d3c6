/** The height of the ground at a point, which is asked for by the thousand, against a search in a sorted list. */
import type { TerrainResult } from '../shared/geo'
import { Model } from '../src/model/document/model'
import { buildTerrainModel } from '../src/site/terrain/build'
import { groundHeightAt } from '../src/site/terrain/lookup'
import { compare } from './compare'

const NODES = 98
const QUERIES = 1_000_000

export async function run(): Promise<{ name: string; ratio: number; aim: number }[]> {
  const model = new Model()
  buildTerrainModel(model, hills())
  const sorted = Float64Array.from({ length: NODES ** 2 }, (_, i) => i)
  let sum = 0 // keeps the engine from leaving the work out
  const ratio = await compare(
    () => {
      for (let k = 0; k < QUERIES; k++) sum += groundHeightAt(model, k % 191, (k * 7) % 193)!
    },
    () => {
      for (let k = 0; k < QUERIES; k++) sum += search(sorted, (k * 7919) % sorted.length)
    },
  )
  if (Number.isNaN(sum)) throw new Error('A point without ground')
  return [{ name: 'height of the ground at a point, against a binary search in its nodes', ratio, aim: 20 }]
}

function hills(): TerrainResult {
  const z = Array.from({ length: NODES ** 2 }, (_, n) => {
    const height = 200 + 5 * Math.sin((n % NODES) / 9) + 4 * Math.cos(n / NODES / 7)
    return Math.round(height * 100) / 100
  })
  return {
    origin: { lon: 2, lat: 47 },
    grid: { x0: 0, y0: 0, dx: 2, dy: 2, nx: NODES, ny: NODES, z },
    parcels: [],
    image: null,
    buildings: [],
    source: '',
    warnings: [],
    credits: [],
  }
}

function search(sorted: Float64Array, wanted: number): number {
  let low = 0
  let high = sorted.length - 1
  while (low < high) {
    const middle = (low + high) >> 1
    if (sorted[middle]! < wanted) low = middle + 1
    else high = middle
  }
  return low
}
