import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { HedgeBlock } from '../landscape/records'

const BLOCK = 1.05
const OVERLAP = 1.1 // blocks reach into each other
const SHORTEST = 0.05

/** A hedge along a line, in blocks of about a metre, with a square one at each joint. */
export function segmentHedge(
  points: readonly PlanPoint[],
  closed: boolean,
  width: number,
  height: number,
): HedgeBlock[] {
  const blocks: HedgeBlock[] = []
  const edges = closed ? points.length : points.length - 1
  let count = 0
  for (let i = 0; i < edges; i++) {
    const [x0, y0] = points[i]!
    const [x1, y1] = points[(i + 1) % points.length]!
    const length = Math.hypot(x1 - x0, y1 - y0)
    if (length < SHORTEST) continue
    const angle = Math.atan2(y1 - y0, x1 - x0)
    const parts = Math.max(1, Math.round(length / BLOCK))
    for (let k = 0; k < parts; k++) {
      const share = (k + 0.5) / parts
      blocks.push({
        x: x0 + (x1 - x0) * share,
        y: y0 + (y1 - y0) * share,
        angle,
        length: (OVERLAP * length) / parts,
        width,
        height,
        tint: ((37 * count++) % 100) / 100,
      })
    }
    if (closed || i < edges - 1) {
      blocks.push({ x: x1, y: y1, angle, length: width, width, height, tint: 0.5 })
    }
  }
  return blocks
}
