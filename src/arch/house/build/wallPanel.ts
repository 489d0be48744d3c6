import { clampValue, round4 } from '../../../geometry/plan/planGrid'
import { outlineShapes } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { subtractRects } from '../../../geometry/plan/rectCover'
import { buildRectGrid, traceGridOutlines } from '../../../geometry/plan/rectGrid'
import type { PlanRect } from '../../../geometry/plan/rects'
import { ringSides } from '../../../geometry/polygon'
import { PLAN_EPSILON, PLAN_ROUNDING } from '../../../geometry/tolerances'
import { type Vec3, vec3 } from '../../../geometry/vec3'
import type { SolidBuilder } from '../../../model/solids/solidBuilder'
import type { Interval } from '../records'
import type { WallCut } from './wallFrame'

const MIN_PANEL = 0.01

/** Absent: the material of the part. */
interface PanelMaterials {
  front?: string | null
  back?: string | null
  edge?: string | null // around the panel
  ends?: readonly [start: string | null, end: string | null] // of the wall; as the edge when absent
  reveals?: string | null // around its openings; as the edge when absent
}

type PanelCut = Pick<WallCut, 'x0' | 'x1' | 'z0' | 'z1'>

interface PanelShape {
  span: Interval // along the wall
  y0: number
  y1: number
  height: number
  /** Where the panel turns a corner at its ends, it reaches inwards to `y1` outside the stretch `between`. */
  returns?: { between: Interval; y1: number }
}

/** An upright slab in a wall's frame with rectangular openings. The openings keep clear of its returns. */
export function buildWallPanel(
  build: SolidBuilder,
  { span, y0, y1, height, returns = { between: span, y1 } }: PanelShape,
  cuts: readonly PanelCut[],
  { front = null, back = null, edge = null, ends = [edge, edge], reveals = edge }: PanelMaterials = {},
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
  const [from, to] = returns.between.map(round4) as Interval
  /** The way in plan from the outer to the inner side at x, around the return if there is one. */
  const across = (x: number): PlanPoint[] => {
    const inside = clampValue(x, from, to)
    const around: PlanPoint[] = [
      [x, returns.y1],
      [inside, returns.y1],
    ]
    return [[x, y0], ...(x === inside ? [] : around), [inside, y1]]
  }
  for (const { outer, holes } of outlineShapes(loops)) {
    build.beginSolid()
    const face = (loop: readonly PlanPoint[], y: number, outward: Vec3, material: string | null) =>
      build.face(upright(loop, y), { outward, holes: holes.map((hole) => upright(hole, y)), material })
    const inner = outer.map(([x, z]): PlanPoint => [clampValue(x, from, to), z])
    face(outer, y0, vec3(0, -1, 0), front)
    face(inner, y1, vec3(0, 1, 0), back)
    for (const [[x, z], [nextX, nextZ]] of [outer, ...holes].flatMap(ringSides)) {
      if (z === nextZ) {
        const section = [...across(x), ...across(nextX).reverse()]
        const isRim = z === 0 || z === panel[3]
        build.face(
          section.map((point) => vec3(...point, z)),
          { outward: vec3(0, 0, x - nextX), material: isRim ? edge : reveals },
        )
        continue
      }
      const way = across(x)
      const material = x === panel[0] ? ends[0] : x === panel[2] ? ends[1] : reveals
      for (const [k, a] of way.slice(0, -1).entries()) {
        const b = way[k + 1]!
        const up = nextZ - z
        build.face([vec3(...a, z), vec3(...b, z), vec3(...b, nextZ), vec3(...a, nextZ)], {
          outward: vec3((b[1] - a[1]) * up, (a[0] - b[0]) * up, 0),
          material,
        })
      }
    }
  }
}

function upright(loop: readonly PlanPoint[], y: number): Vec3[] {
  return loop.map(([x, z]) => vec3(x, y, z))
}
