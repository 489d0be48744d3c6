/** One plane over the whole outline, rising to one side. */

import { round4 } from '../../geometry/plan/planGrid'
import { dotXy, type PlanPoint } from '../../geometry/plan/planVectors'
import { signedAreaXy } from '../../geometry/polygon'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import type { Eaves, RoofEdge } from './edges'
import { type RoofLineKind, roofSegmentLength, type SpacePoint } from './planMath'
import type { RoofFace, RoofLine, RoofSurface } from './records'

/** An upright side this much higher than the fascia is a wall rather than a board. */
const BOARD_SLACK = 0.05

export function shedRoof({ loops, edges, slope, base, fascia }: Eaves, up: PlanPoint): RoofSurface {
  const eaveHeight = base + fascia
  const low = Math.min(...loops.flat().map((point) => dotXy(point, up)))
  const top = (p: PlanPoint): SpacePoint => [...p, round4(eaveHeight + slope * (dotXy(p, up) - low))]
  const foot = (p: PlanPoint): SpacePoint => [...p, base]

  const [outer = [], ...holes] = loops
  const faces: RoofFace[] = [
    { kind: 'slope', pts: outer.map(top), holes: holes.map((hole) => hole.map(top)) },
    { kind: 'soffit', pts: outer.map(foot), holes: holes.map((hole) => hole.map(foot)) },
  ]
  const lines: RoofLine[] = []
  for (const edge of edges) {
    const a = top(edge.a)
    const b = top(edge.b)
    const isWall = Math.abs(a[2] - b[2]) > PLAN_EPSILON || a[2] > eaveHeight + BOARD_SLACK
    faces.push({ kind: isWall ? 'gable' : 'fascia', pts: [foot(edge.a), foot(edge.b), b, a] })
    lines.push({ kind: lineKind(edge, a[2]), a, b, length: round4(roofSegmentLength(a, b)) })
  }
  const planArea = Math.abs(loops.reduce((sum, loop) => sum + signedAreaXy(loop), 0))
  return {
    faces,
    lines,
    area: round4(planArea * Math.hypot(1, slope)),
    height: round4(Math.max(...loops.flat().map((point) => top(point)[2])) - base),
  }

  function lineKind(edge: RoofEdge, height: number): RoofLineKind {
    const isAcross = Math.abs(dotXy(edge.d, up)) <= PLAN_EPSILON
    if (isAcross && Math.abs(height - eaveHeight) <= PLAN_EPSILON) return 'eave'
    if (edge.flush) return 'abutment'
    return isAcross ? 'top' : 'rake'
  }
}
