/**
 * How elevations and sections look at a house: level, along one direction of its plan.
 *
 * What is seen has a position `u` to the viewer's right, a height and a depth, larger when farther away. On paper
 * both views share one margin beside the ground line, which holds the dimensions on the left and the level marks
 * on the right.
 */
import { dotXy, type PlanPoint } from '../../geometry/plan/planVectors'

export interface Sight {
  look: PlanPoint // unit vector away from the viewer
  right: PlanPoint
}

export function sightAlong(look: PlanPoint): Sight {
  return { look, right: [look[1], 0 - look[0]] }
}

export const acrossSight = ({ right }: Sight, p: Readonly<PlanPoint>) => dotXy(p, right)
export const depthOf = ({ look }: Sight, p: Readonly<PlanPoint>) => dotXy(p, look)

/** The plan point at a position and a depth. */
export function planPointAt({ look, right }: Sight, u: number, depth: number): PlanPoint {
  return [u * right[0] + depth * look[0], u * right[1] + depth * look[1]]
}

/** Where an upright view lies on paper, in millimetres from its lower left corner. */
export interface UprightFrame {
  k: number // millimetres a metre
  w: number
  h: number
  x: (u: number) => number
  y: (z: number) => number
  at: (point: Readonly<PlanPoint>) => PlanPoint // of [u, z]
}

/** On the left for dimensions, on the right for level marks with short texts. */
const MARGIN = { left: 20, right: 34, top: 9 }
/** Level marks may pass the view's edge by this much: views on a sheet stand farther apart. */
const BEYOND_EDGE = 2

interface UprightExtent {
  across: readonly [number, number]
  heights: readonly [number, number]
  below: number // margin under the view, in millimetres
  right: number // what stands beside the view, in millimetres
}

export function uprightFrame(scale: number, { across, heights, below, right }: UprightExtent): UprightFrame {
  const k = 1000 / scale
  const [u0, u1] = across
  const [bottom, top] = heights
  const x = (u: number) => MARGIN.left + (u - u0) * k
  const y = (z: number) => below + (z - bottom) * k
  return {
    k,
    w: (u1 - u0) * k + MARGIN.left + Math.max(MARGIN.right, right - BEYOND_EDGE),
    h: (top - bottom) * k + below + MARGIN.top,
    x,
    y,
    at: ([u, z]) => [x(u), y(z)],
  }
}
