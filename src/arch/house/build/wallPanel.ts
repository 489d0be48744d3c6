import { round4 } from '../../../geometry/plan/planGrid'
import { outlineShapes } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { subtractRects } from '../../../geometry/plan/rectCover'
import { buildRectGrid, traceGridOutlines } from '../../../geometry/plan/rectGrid'
import type { PlanRect } from '../../../geometry/plan/rects'
import { PLAN_EPSILON, PLAN_ROUNDING } from '../../../geometry/tolerances'
import { type Vec3, vec3 } from '../../../geometry/vec3'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { Interval } from '../records'
import type { WallCut } from './wallFrame'

const MIN_PANEL = 0.01

/** Absent: the material of the part. */
export interface PanelMaterials {
  front?: string | null
  back?: string | null
  edge?: string | null // around the panel
  ends?: string | null // of the wall; as the edge when absent
  reveals?: string | null // around its openings; as the edge when absent
}

export type PanelCut = Pick<WallCut, 'x0' | 'x1' | 'z0' | 'z1'>

export interface PanelShape {
  span: Interval // along the wall
  y0: number
  y1: number
  height: number
}

/** An upright slab in a wall's frame with rectangular openings. */
export function buildWallPanel(
  build: SolidBuilder,
  { span, y0, y1, height }: PanelShape,
  cuts: readonly PanelCut[],
  { front = null, back = null, edge = null, ends = edge, reveals = edge }: PanelMaterials = {},
): void {
  if (Math.min(span[1] - span[0], height) < MIN_PANEL || y1 - y0 < PLAN_ROUNDING) return
  const panel = [span[0], 0, span[1], height].map(round4) as PlanRect
  const openings = cuts
    .map(
      (cut): PlanRect => [
        round4(Math.max(panel[0], cut.x0)),
        round4(Math.max(0, cut.z0)),
        round4(Math.min(panel[2], cut.x1)),
        round4(Math.min(panel[3], cut.z1)),
      ],
    )
    .filter(([x0, z0, x1, z1]) => x1 - x0 > PLAN_EPSILON && z1 - z0 > PLAN_EPSILON)
  const loops = traceGridOutlines(buildRectGrid(subtractRects(panel, openings)))
  for (const { outer, holes } of outlineShapes(loops)) {
    build.beginSolid()
    const face = (y: number, outward: Vec3, material: string | null) =>
      build.face(upright(outer, y), { outward, holes: holes.map((hole) => upright(hole, y)), material })
    face(y0, vec3(0, -1, 0), front)
    face(y1, vec3(0, 1, 0), back)
    for (const loop of [outer, ...holes]) {
      loop.forEach((p, i) => {
        const q = loop[(i + 1) % loop.length]!
        const isEnd = p[0] === q[0] && (p[0] === panel[0] || p[0] === panel[2])
        const isRim = p[1] === q[1] && (p[1] === 0 || p[1] === panel[3])
        build.face([...upright([p, q], y0), ...upright([q, p], y1)], {
          outward: vec3(q[1] - p[1], 0, p[0] - q[0]),
          material: isEnd ? ends : isRim ? edge : reveals,
        })
      })
    }
  }
}

function upright(loop: readonly PlanPoint[], y: number): Vec3[] {
  return loop.map(([x, z]) => vec3(x, y, z))
}
