/**
 * The real ground: its height at a point, which is asked for by the thousand, against a search in a sorted list;
 * and one pit, against drawing all of the ground.
 */
import type { TerrainResult } from '../shared/geo'
import { rectPolygon } from '../src/geometry/plan/planPolygons'
import { Model } from '../src/model/document/model'
import { shapeExcavation } from '../src/site/engine/shape'
import { excavationStats } from '../src/site/engine/volumes'
import { buildTerrainModel } from '../src/site/terrain/build'
import { findTerrain, groundHeightAt, terrainHeightGrid } from '../src/site/terrain/lookup'
import type { Excavation } from '../src/site/terrain/records'
import { rebuildExcavations } from '../src/site/terrain/redraw'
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
  return [
    { name: 'height of the ground at a point, against a binary search in its nodes', ratio, aim: 20 },
    { name: 'one pit, against the ground in which it is dug', ratio: await pitRatio(), aim: 0.5 },
  ]
}

function pitRatio(): Promise<number> {
  const model = new Model()
  buildTerrainModel(model, hills())
  const grid = terrainHeightGrid(findTerrain(model)!.meta)
  let next = 0
  const dig = () => {
    const corner = 20 + 15 * next++ // each in fresh ground
    const request = { ring: rectPolygon([corner, 60, corner + 10, 72]), slope: 60 }
    const { shape } = shapeExcavation(grid, { ...request, bottom: { mode: 'depth', depth: 3 } })
    const pit = { id: `x${next}`, name: '', shape, stats: excavationStats(grid, shape) } as Excavation
    model.transact('dig', () => rebuildExcavations(model, findTerrain(model)!, [pit]))
  }
  return compare(dig, () => buildTerrainModel(new Model(), hills()))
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
