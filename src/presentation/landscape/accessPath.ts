/** The way from a door to the street, up to the first thing in its way. */

import { clampValue } from '../../geometry/plan/planGrid'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { pointAhead } from '../../geometry/plan/planVectors'
import { isInsideRing } from '../../geometry/polygon'
import type { PlanRing } from '../../site/scene/records'
import { segmentCrossesPolygon } from '../../site/scene/ringDistance'
import type { AccessPath, LandscapeRequest } from './records'

const SHORTEST = 2
const LONGEST_WALK = 60

/** Null when there is no room for two steps. */
export function traceAccessPath(
  kind: AccessPath['kind'],
  point: PlanPoint,
  dir: PlanPoint,
  width: number,
  { garden, parcel }: Pick<LandscapeRequest, 'garden' | 'parcel'>,
  obstacles: readonly PlanRing[],
): AccessPath | null {
  const start = pointAhead(point, dir, 0.05)
  const at = (step: number, aside = 0) => pointAhead(start, dir, step, aside)
  let length = clampValue(0.35 * Math.hypot(garden[2] - garden[0], garden[3] - garden[1]), 6, 30)
  if (parcel) {
    let walk = 0.5
    while (walk < LONGEST_WALK && isInsideRing(...at(walk), parcel)) walk += 0.5
    length = Math.max(3, walk - 0.6)
  }
  for (let step = 0.5; step <= length; step += 0.25) {
    const [left, right] = [at(step, width / 2), at(step, -width / 2)]
    if (obstacles.some((obstacle) => segmentCrossesPolygon(left, right, obstacle))) length = step - 0.5
  }
  if (length < SHORTEST) return null
  return { kind, start, dir, length, width, poly: accessStripQuad(start, dir, length, width) }
}

export function accessStripQuad(
  [x, y]: PlanPoint,
  [dx, dy]: PlanPoint,
  length: number,
  width: number,
): PlanRing {
  const [ox, oy] = [(-dy * width) / 2, (dx * width) / 2]
  const [lx, ly] = [dx * length, dy * length]
  return [
    [x + ox, y + oy],
    [x - ox, y - oy],
    [x - ox + lx, y - oy + ly],
    [x + ox + lx, y + oy + ly],
  ]
}
