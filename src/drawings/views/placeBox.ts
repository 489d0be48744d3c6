import { overlapArea, type PlanRect, rectCenter } from '../../geometry/plan/rects'

/** Something on paper that a label had better not cover; `weight` says how badly. */
export interface Obstacle {
  rect: PlanRect
  weight: number
}

const STEP = 0.5
/** What one millimetre away from the wanted place costs, in covered square millimetres. */
const COST_OF_DISTANCE = 0.02

/**
 * The place of a label within an area, as near to `wanted` as what it would cover allows. All in millimetres
 * on paper. A label larger than the area is centred on it. `cost` is in covered square millimetres.
 */
export function placeBox(
  area: Readonly<PlanRect>,
  size: { w: number; h: number },
  obstacles: readonly Obstacle[],
  wanted = rectCenter(area),
): { box: PlanRect; cost: number } {
  const xs = centresAlong(area[0], area[2], size.w, wanted[0])
  const ys = centresAlong(area[1], area[3], size.h, wanted[1])
  const near = obstacles.filter(({ rect }) => overlapArea(rect, area) > 0)
  let best: PlanRect = [0, 0, 0, 0]
  let least = Infinity
  for (const x of xs) {
    for (const y of ys) {
      let cost = COST_OF_DISTANCE * Math.hypot(x - wanted[0], y - wanted[1])
      if (cost >= least) continue
      const box: PlanRect = [x - size.w / 2, y - size.h / 2, x + size.w / 2, y + size.h / 2]
      for (const { rect, weight } of near) cost += weight * overlapArea(rect, box)
      if (cost >= least) continue
      least = cost
      best = box
    }
  }
  return { box: best, cost: least }
}

/** The wanted place first: most labels can stay there, and nothing else needs to be looked at. */
function centresAlong(from: number, to: number, size: number, wanted: number): number[] {
  const [low, high] = [from + size / 2, to - size / 2]
  if (low >= high) return [(from + to) / 2]
  const first = Math.min(high, Math.max(low, wanted))
  const centres = [first]
  for (let d = STEP; first - d >= low || first + d <= high; d += STEP) {
    if (first - d >= low) centres.push(first - d)
    if (first + d <= high) centres.push(first + d)
  }
  return centres
}
