import { directionXy, type PlanPoint, pointAhead } from '../../geometry/plan/planVectors'
import type { PdfPage } from './PdfPage'

/** A black arrowhead with its tip at the end of the line. `width` is a part of its length. */
export function drawArrowHead(
  page: PdfPage,
  from: Readonly<PlanPoint>,
  tip: Readonly<PlanPoint>,
  length: number,
  width: number,
): void {
  const half = (length * width) / 2
  const foot = [-half, half].map((aside) => pointAhead(tip, directionXy(tip, from), length, aside))
  page.polygon([[tip, ...foot]], { fill: 0 })
}
