/** Parallel lines over a shape, as plain numbers. */
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'

/** Reach of the lines beyond the box, in millimetres: the caller clips them to its shape. */
const OVERHANG = 1

/**
 * Lines `spacing` apart that cross the box. They are counted from the page's origin and not from the box,
 * so that the hatching of neighbouring shapes lines up.
 */
export function hatchLines(box: PlanRect, angleDeg: number, spacing: number): [PlanPoint, PlanPoint][] {
  const angle = (angleDeg * Math.PI) / 180
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
  const corners = rectPolygon(box)
  const along = corners.map(([x, y]) => x * cos + y * sin)
  const across = corners.map(([x, y]) => y * cos - x * sin)
  const from = Math.min(...along) - OVERHANG
  const to = Math.max(...along) + OVERHANG
  const last = Math.max(...across) + 1e-9
  const lines: [PlanPoint, PlanPoint][] = []
  for (let i = Math.floor(Math.min(...across) / spacing); i * spacing <= last; i++) {
    const offset = i * spacing
    lines.push([
      [from * cos - offset * sin, from * sin + offset * cos],
      [to * cos - offset * sin, to * sin + offset * cos],
    ])
  }
  return lines
}
