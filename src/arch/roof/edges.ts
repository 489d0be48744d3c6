/** The edges of a roof outline: where they run and which way is out. */
import {
  directionXy,
  distanceXy,
  isSlantedXy,
  type PlanPoint,
  rightXy,
} from '../../geometry/plan/planVectors'
import { ringSides } from '../../geometry/polygon'
import type { PlanLoop } from './planMath'

export interface RoofEdge {
  a: PlanPoint
  b: PlanPoint
  d: PlanPoint // from a to b, of length 1
  n: PlanPoint // outwards
  length: number
  isSlanted: boolean // across a cut corner
  loop: number
  index: number
  gable: boolean
  flush: boolean // against another roof or wall
}

/** What the surface of a roof rises from. */
export interface Eaves {
  loops: readonly PlanLoop[]
  edges: readonly RoofEdge[]
  slope: number // metres up for each metre in
  base: number // where the underside lies
  fascia: number // height of the upright band
}

/** Loop by loop, edge by edge: edge k runs from point k to the next. */
export const roofEdges = (loops: readonly PlanLoop[]): RoofEdge[] =>
  loops.flatMap((points, loop) =>
    ringSides(points).map(([a, b], index) => {
      const d = directionXy(a, b)
      const place = { a, b, d, n: rightXy(d), length: distanceXy(a, b), isSlanted: isSlantedXy(a, b) }
      return { ...place, loop, index, gable: false, flush: false }
    }),
  )
