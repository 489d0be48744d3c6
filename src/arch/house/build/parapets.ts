import { round4 } from '../../../geometry/plan/planGrid'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { subtractRects } from '../../../geometry/plan/rectCover'
import {
  insetRect,
  isInsideRect,
  type PlanRect,
  rectArea,
  rectHeight,
  rectWidth,
} from '../../../geometry/plan/rects'
import { signedAreaXy } from '../../../geometry/polygon'
import { PLAN_EPSILON, ROUNDING_SLACK } from '../../../geometry/tolerances'
import { DAY_USAGES } from '../catalogue/usages'
import type { PlanRoom } from '../records'
import { masonryThickness } from '../structure/masonry'
import { addStructurePart, type LevelBuildContext } from './context'
import { softenEdges, softenUprights } from './corners'
import { buildPolygonPrism, prismsOfUnion } from './unionPrisms'

const MIN_STRIP_AREA = 0.01
const COPING = { height: 0.02, overhang: 0.02, material: 'aluminium' }

/** An area of the plan; the polygons are what lies at cut corners. */
export interface PlanCover {
  rects: PlanRect[]
  polygons: PlanPoint[][]
}

/** One part for all the parapets of a height. */
export function buildParapets(
  { model, program, parent }: LevelBuildContext,
  name: 'Acrotère' | 'Acrotère (volume haut)',
  { rects, polygons }: PlanCover,
  z0: number,
  z1: number,
): void {
  if (rects.length === 0 && polygons.length === 0) return
  const length =
    rects.reduce((sum, rect) => sum + Math.max(rectWidth(rect), rectHeight(rect)), 0) +
    polygons.reduce((sum, polygon) => sum + Math.abs(signedAreaXy(polygon)) / masonryThickness(program), 0)
  const { build } = addStructurePart(model, parent, name, program.materials.walls || 'enduit', {
    type: 'parapet',
    length: round4(length),
    height: round4(z1 - z0),
  })
  const top = round4(z1 + COPING.height)
  // Bands share their corners: their union has no faces inside one another.
  prismsOfUnion(build, rects, [], z0, z1)
  for (const polygon of polygons) buildPolygonPrism(build, polygon, z0, z1)
  // The wall below goes on into the parapet, and a slanted parapet into its neighbours.
  softenUprights(
    build.mesh,
    polygons.filter((polygon) => polygon.length === 6).flatMap((polygon) => [polygon[0]!, polygon[3]!]),
  )
  softenEdges(build.mesh, (a, b) => a.z === z0 && b.z === z0)
  const copings = rects.map((rect) => insetRect(rect, -COPING.overhang))
  prismsOfUnion(build, copings, [], z1, top, COPING.material)
  for (const polygon of polygons) buildPolygonPrism(build, polygon, z1, top, COPING.material)
}

const SAMPLE = 0.05
const LOOK_OUT = 0.25
const STRIP_WIDTH = 0.2

/** Parapets where the higher volume of the day rooms stands over lower rooms, away from the outline. */
export function highVolumeParapetStrips(
  rooms: readonly PlanRoom[],
  dayRects: readonly PlanRect[],
  bands: readonly PlanRect[],
): PlanRect[] {
  const others = rooms.filter((room) => !DAY_USAGES.has(room.usage)).map((room) => room.rect)
  const holds = (rects: readonly PlanRect[], point: PlanPoint) =>
    rects.some((rect) => isInsideRect(point, rect))
  const strips: PlanRect[] = []
  for (const rect of dayRects) {
    for (const [along, line, out] of [
      [0, rect[1], -1],
      [0, rect[3], 1],
      [1, rect[0], -1],
      [1, rect[2], 1],
    ] as const) {
      const isExposed = (s: number) => {
        const point: PlanPoint = along === 0 ? [s, line + out * LOOK_OUT] : [line + out * LOOK_OUT, s]
        return holds(others, point) && !holds(dayRects, point)
      }
      for (const [a, b] of exposedRuns(rect[along], rect[along + 2]!, isExposed)) {
        const half = STRIP_WIDTH / 2
        const strip: PlanRect =
          along === 0 ? [a, line - half, b, line + half] : [line - half, a, line + half, b]
        for (const piece of subtractRects(strip.map(round4) as PlanRect, bands)) {
          const isNew = !strips.some((known) =>
            known.every((c, i) => Math.abs(c - piece[i]!) <= PLAN_EPSILON),
          )
          if (rectArea(piece) > MIN_STRIP_AREA && isNew) strips.push(piece)
        }
      }
    }
  }
  return strips
}

function exposedRuns(from: number, to: number, isExposed: (s: number) => boolean): [number, number][] {
  const runs: [number, number][] = []
  let start: number | null = null
  const close = (end: number) => {
    if (start !== null && end - start > 0.3 + ROUNDING_SLACK) runs.push([start, end])
    start = null
  }
  for (let k = 0; from + (k + 0.5) * SAMPLE < to; k++) {
    const edge = from + k * SAMPLE
    if (isExposed(edge + SAMPLE / 2)) start ??= edge
    else close(edge)
  }
  close(to)
  return runs
}
