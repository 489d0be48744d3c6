/** How many downpipes a roof needs, and where they hang from the gutters of a pitched one. */

import {
  directionXy,
  distanceXy,
  type PlanPoint,
  pointAhead,
  rightXy,
  round4Xy,
  samePointXy,
} from '../../geometry/plan/planVectors'
import { signedAreaXy } from '../../geometry/polygon'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import type { RoofGeometry } from './records'

const AREA_PER_DOWNPIPE = 70
const MIN_DOWNPIPES = 2
/** Distance between a downpipe and the corner of the walls. */
export const DOWNPIPE_CORNER_DISTANCE = 0.35

export interface DownpipeSpot {
  at: PlanPoint // on the line of the eave
  n: PlanPoint // outwards
  overhang: number // from the wall to there
}

export function downpipeCount(loops: readonly (readonly Readonly<PlanPoint>[])[]): number {
  const area = loops.reduce((sum, loop) => sum + signedAreaXy(loop), 0)
  return Math.max(MIN_DOWNPIPES, Math.ceil(area / AREA_PER_DOWNPIPE))
}

/**
 * Each pipe goes to the eave that has the most gutter for every pipe it holds already, so that long
 * eaves share the load; the pipes of one eave stand at its corners first, then evenly between them.
 */
export function pitchedRoofDownpipes({ loops, edges }: RoofGeometry): DownpipeSpot[] {
  const eaves = edges
    .filter((edge) => edge.kind === 'eave')
    .map(({ a, b, overhang }) => ({ a, b, overhang, length: distanceXy(a, b), pipes: 0 }))
  if (eaves.length === 0) return []
  for (let k = downpipeCount(loops); k > 0; k--) {
    const load = (eave: (typeof eaves)[number]) => eave.length / (eave.pipes + 1)
    eaves.reduce((best, eave) => (load(eave) > load(best) + PLAN_EPSILON ? eave : best)).pipes++
  }
  return eaves.flatMap(({ a, b, overhang, length, pipes }) => {
    const d = directionXy(a, b)
    // Where two eaves meet, both reach past the corner of the walls by the overhang.
    const fromCorner = (corner: PlanPoint) => {
      const isShared =
        eaves.filter((eave) => samePointXy(eave.a, corner) || samePointXy(eave.b, corner)).length > 1
      return Math.min(DOWNPIPE_CORNER_DISTANCE + (isShared ? overhang : 0), length / 3)
    }
    const first = fromCorner(a)
    const step = pipes > 1 ? (length - first - fromCorner(b)) / (pipes - 1) : 0
    return Array.from({ length: pipes }, (_, k) => {
      return { at: round4Xy(pointAhead(a, d, first + k * step)), n: rightXy(d), overhang }
    })
  })
}
