import { PLAN_EPSILON } from '../../../geometry/tolerances'
import { lerpVec3, type Vec3 } from '../../../geometry/vec3'
import type { RunSegment } from './RunIndex'
import {
  axisClearance,
  isObliqueCrossing,
  isVertical,
  passingOffset,
  planClosestPoints,
  slantedOffset,
} from './segments'

/** A place on a segment where another run is in the way, with the heights at which to pass it. */
interface ObstacleSpan {
  t: number // parameter on the segment
  under: number
  over: number
}

const SAMPLE_LENGTH = 0.01
const RANGE_MARGIN = 0.02

/** Along a horizontal segment of a run of radius `r`, in order. */
export function obstacleSpans(
  from: Vec3,
  to: Vec3,
  r: number,
  others: readonly RunSegment[],
): ObstacleSpan[] {
  const [dx, dy] = [to.x - from.x, to.y - from.y]
  const length = Math.hypot(dx, dy)
  const paramOf = ({ x, y }: Vec3) => ((x - from.x) * dx + (y - from.y) * dy) / length ** 2
  const spans: ObstacleSpan[] = []
  for (const { a, b, r: radius } of others) {
    const clearance = axisClearance(r, radius)
    const pass = passingOffset(r, radius)
    const standing = isVertical(a, b)
    const needed = !standing && isObliqueCrossing(from, to, a, b) ? slantedOffset(r, radius) : pass
    const margin = (clearance + RANGE_MARGIN) / length
    const start = Math.max(0, Math.min(paramOf(a), paramOf(b)) - margin)
    const end = Math.min(1, Math.max(paramOf(a), paramOf(b)) + margin)
    if (end - start < PLAN_EPSILON) continue
    const [low, high] = [Math.min(a.z, b.z), Math.max(a.z, b.z)]
    const samples = Math.max(2, Math.ceil(((end - start) * length) / SAMPLE_LENGTH))
    for (let i = 0; i <= samples; i++) {
      const t = start + ((end - start) * i) / samples
      const point = lerpVec3(from, to, t)
      const { d, z2 } = planClosestPoints(point, point, a, b)
      if (d >= clearance) continue
      const isInTheWay = standing
        ? point.z > low - pass && point.z < high + pass
        : Math.abs(point.z - z2) < needed
      if (isInTheWay) spans.push({ t, under: low - needed, over: high + needed })
    }
  }
  return spans.sort((p, q) => p.t - q.t)
}
