/**
 * The roof solver: from the outline of a building to every face and line of its pitched roof.
 *
 * Hip and gable roofs are the lowest of the planes that rise from their eaves; a shed roof is one
 * plane. Plain data in and out: the house builder makes a solid of it, the take-off measures it.
 */

import { clampValue, round4 } from '../../geometry/plan/planGrid'
import { cleanLoop } from '../../geometry/plan/planPolygons'
import { dotXy, type PlanPoint } from '../../geometry/plan/planVectors'
import { signedAreaXy } from '../../geometry/polygon'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import { OUTWARDS } from '../house/layout/sides'
import { roofEdges } from './edges'
import { chooseGableEnds } from './gableEnds'
import { hipGableRoof } from './hipGableRoof'
import { offsetRoofLoops, roofLoopsValid } from './overhang'
import { defaultShedRiseSide, type PlanLoop } from './planMath'
import type { RoofGeometry, RoofSpec } from './records'
import { shedRoof } from './shedRoof'

export const ROOF_FASCIA_HEIGHT = 0.2

const MAX_OVERHANG_RETRIES = 6

/** Null for an outline without a counter-clockwise outer loop, which comes first. */
export function computeRoofGeometry(
  outline: readonly (readonly Readonly<PlanPoint>[])[],
  spec: RoofSpec,
): RoofGeometry | null {
  const loops = outline.map(cleanLoop).filter((loop) => loop.length >= 4)
  if (!loops[0] || signedAreaXy(loops[0]) <= PLAN_EPSILON) return null
  const slope = Math.tan((clampValue(spec.pitch, 1, 75) * Math.PI) / 180)
  const fascia = Math.max(0, spec.fascia ?? ROOF_FASCIA_HEIGHT)
  const up = OUTWARDS[spec.rise ?? defaultShedRiseSide(loops)]

  const walls = roofEdges(loops)
  for (const edge of walls) edge.flush = spec.flush?.(edge.a, edge.b) ?? false
  if (spec.style === 'gable') chooseGableEnds(loops, walls)
  if (spec.style === 'shed') {
    for (const edge of walls) edge.gable = dotXy(edge.n, up) > PLAN_EPSILON - 1 // all but the low side
  }

  const { overhang, eaveLoops } = fitOverhang(loops, walls, Math.max(0, spec.overhang))
  const edges = roofEdges(eaveLoops).map((edge, i) => {
    const { gable, flush } = walls[i]!
    return { ...edge, gable, flush }
  })
  const eaves = { loops: eaveLoops, edges, slope, base: spec.base, fascia }
  const surface = spec.style === 'shed' ? shedRoof(eaves, up) : hipGableRoof(eaves)
  return {
    style: spec.style,
    pitch: spec.pitch,
    overhang,
    loops: eaveLoops,
    edges: edges.map(({ a, b, gable, flush }) => ({
      a,
      b,
      kind: gable ? 'gable' : 'eave',
      overhang: gable || flush ? 0 : overhang,
    })),
    ...surface,
  }
}

/** Halves the overhang until the eaves of neighbouring wings keep clear of each other. */
function fitOverhang(loops: PlanLoop[], walls: ReturnType<typeof roofEdges>, asked: number) {
  let overhang = asked
  let eaveLoops = offsetRoofLoops(loops, walls, overhang)
  for (let tries = 0; tries < MAX_OVERHANG_RETRIES; tries++) {
    if (roofLoopsValid(roofEdges(eaveLoops), walls)) break
    overhang = overhang > 0.1 ? round4(overhang / 2) : 0
    eaveLoops = offsetRoofLoops(loops, walls, overhang)
  }
  return { overhang, eaveLoops }
}
