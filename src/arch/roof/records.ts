/** What the roof solver is asked for and what it answers. */

import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { Side } from '../house/records'
import type { PlanLoop, RoofLineKind, SpacePoint } from './planMath'

export interface RoofSpec {
  style: string // "gable", "shed"; anything else gets slopes on all sides
  pitch: number // degrees
  overhang: number // of the eaves, beyond the walls
  base: number // top of the walls, where the underside of the roof lies
  fascia?: number // height of the upright band below the eaves
  rise?: Side // high side of a shed roof
  /** Edges of the outline against another roof or wall: they don't stand out. */
  flush?: (a: PlanPoint, b: PlanPoint) => boolean
}

export interface RoofFace {
  kind: 'slope' | 'gable' | 'fascia' | 'soffit'
  pts: SpacePoint[]
  holes?: SpacePoint[][]
}

export interface RoofLine {
  kind: RoofLineKind
  a: SpacePoint
  b: SpacePoint
  length: number
}

export interface RoofSurface {
  faces: RoofFace[]
  lines: RoofLine[]
  area: number // of the slopes, as laid
  height: number // from the underside to the highest point
}

interface RoofOutlineEdge {
  a: PlanPoint
  b: PlanPoint
  kind: 'gable' | 'eave'
  overhang: number // none on gables and against another roof
}

export interface RoofGeometry extends RoofSurface {
  style: string
  pitch: number // as asked for
  overhang: number // as used: less than asked for where eaves would run into each other
  loops: PlanLoop[] // outline at the eaves
  edges: RoofOutlineEdge[] // of those loops
}
