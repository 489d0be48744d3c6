/**
 * What a project stores of its real terrain: where it lies, the natural ground, the plot, what was dug. The
 * drawn ground is made from this record and made anew when it changes.
 *
 * Points are in the terrain's own frame: x east, y north, in metres from `origin`, heights above `stats.zRef`.
 */
import type { BuildingRecord, TerrainParcel } from '../../../shared/geo'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { GridSpec } from '../engine/heightGrid'
import type { BottomRule, ExcavationShape } from '../engine/shape'
import type { ExcavationStats, PlatformStats } from '../engine/volumes'

export interface TerrainRecord {
  type: 'terrain'
  origin: { lon: number; lat: number }
  source: string // the elevation data, in the words of its provider
  address?: string
  grid: GridSpec
  heightsCm: number[] // natural ground at node j·nx + i, in centimetres above `stats.zRef`
  parcels: TerrainParcel[]
  street?: [PlanPoint, PlanPoint] // the side of the plot that lies on it, where that is known
  stats: TerrainStats
  buildings: BuildingRecord[]
  credits: string[]
  surfaceMaterial?: string
  implantation?: Implantation // 'platform' when absent
  excavations?: Excavation[]
}

/** Houses stand on a levelled platform, or on a plinth over the natural ground. */
export type Implantation = 'platform' | 'socle'

/** The plot as it was when the terrain was built. Heights are absolute. */
export interface TerrainStats {
  zRef: number // the lowest ground of the plot: level 0 of the terrain's frame
  zMin: number
  zMax: number
  drop: number
  slopeMean: number // percent
  slopeMax: number
  aspect: string // the French word for where the ground falls to, or "Plat"
  parcelArea: number
  contourInterval: number
}

export interface Excavation {
  id: string // "x" and a number
  name: string
  ring: PlanPoint[] // as it was drawn
  bottom: BottomRule
  slope: number // degrees from the horizontal
  basement?: true // a house above stands on its bottom
  margin?: number // around the house that gave the outline
  house?: string // the name of the house that it belongs to
  shape: ExcavationShape
  stats: ExcavationStats | PlatformStats
  warnings?: string[]
  kind?: 'platform'
  houseId?: string // the instance on a platform, or whose own pool lies in the pit
  requests?: PlatformRequest[]
  materials?: { wall: string; ground: string } // of a platform
}

/** A terrace or garden pool for which a platform keeps a level place. */
export interface PlatformRequest {
  kind: 'terrace' | 'pool'
  ring: PlanPoint[] // with the pool's surround
  basin?: PlanPoint[] // the pool's water
}

export const EXCAVATION_DEFAULTS = {
  depth: 3,
  slope: 90,
  margin: 0.6, // around a house
}
