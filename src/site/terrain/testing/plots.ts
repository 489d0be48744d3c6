/** Models with a plot to build on. */
import type { TerrainResult } from '../../../../shared/geo'
import { buildHouseModel } from '../../../arch/house/build/buildHouseModel'
import { planHouse } from '../../../arch/house/planner/planHouse'
import type { HouseBrief } from '../../../arch/house/records'
import { Model, ROOT_ID } from '../../../model/document/model'
import { type Ground, groundOf } from '../../engine/testing/ground'
import { buildTerrainModel } from '../build'

/** Of an existing building, besides its id and its outline. */
export const BUILDING = {
  height: 5,
  roofRise: 2,
  floors: 2,
  dwellings: 1,
  usage: '',
  walls: null,
  roof: null,
  groundZ: 100,
}

interface PlotSize {
  size?: number // of the terrain
  plot?: number // of its one parcel
}

export function modelWithPlot(ground: Ground, sizes?: PlotSize): Model {
  const model = new Model()
  addTerrain(model, ground, sizes)
  return model
}

export function addTerrain(model: Model, ground: Ground, sizes?: PlotSize): void {
  buildTerrainModel(model, plotResult(ground, sizes))
}

/** A square around the origin with a square parcel in its middle, as the host delivers it. */
export function plotResult(ground: Ground, { size = 120, plot = 80 }: PlotSize = {}): TerrainResult {
  const grid = groundOf(ground, size)
  const { nx, ny } = grid.g
  const z = Array.from({ length: nx * ny }, (_, n) => 100 + grid.z(n % nx, Math.floor(n / nx)))
  const half = plot / 2
  return {
    origin: { lon: 2, lat: 47 },
    grid: { ...grid.g, z },
    parcels: [
      {
        id: 'p',
        label: 'A 1',
        area: plot ** 2,
        ring: [
          [-half, -half],
          [half, -half],
          [half, half],
          [-half, half],
        ],
      },
    ],
    image: null,
    buildings: [],
    source: '',
    warnings: [],
    credits: [],
  }
}

/** Where it is put, and without the lawn plate of houses on level ground. */
export function addHouse(model: Model, brief: HouseBrief, origin: [number, number] = [-8, -6]): string {
  const program = planHouse(brief, origin)
  return buildHouseModel(model, ROOT_ID, { ...program, extras: { ...program.extras, ground: false } }).id
}
