import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { PdfPage } from './PdfPage'

/** A black arrowhead with its tip at the end of the line. `width` is a part of its length. */
export function drawArrowHead(
  page: PdfPage,
  from: Readonly<PlanPoint>,
  tip: Readonly<PlanPoint>,
  length: number,
  width: number,
): void {
  const [dx, dy] = [tip[0] - from[0], tip[1] - from[1]]
  const distance = Math.hypot(dx, dy) || 1
  const [ux, uy] = [(dx / distance) * length, (dy / distance) * length]
  const half = width / 2
  page.polygon(
    [
      [
        [tip[0], tip[1]],
        [tip[0] - ux - uy * half, tip[1] - uy + ux * half],
        [tip[0] - ux + uy * half, tip[1] - uy - ux * half],
      ],
    ],
    { fill: 0 },
  )
}
