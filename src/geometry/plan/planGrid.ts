/**
 * The plan grid: rounding of plan coordinates and small functions over plan rectangles.
 *
 * Every dimension that a generator computes passes through these functions, so that two coordinates
 * that mean the same place also compare equal.
 */

/** `[x0, y0, x1, y1]` in metres, the minimum corner first. Nothing here reorders or checks it. */
export type PlanRect = [x0: number, y0: number, x1: number, y1: number]

export const GRID_STEP = 0.05
/** Coordinates closer than this are equal; a length not above it is empty. */
export const PLAN_EPSILON = 1e-6

/** To a tenth of a millimetre, halves upwards, without negative zero. */
export function round4(x: number): number {
  return Math.round(x * 10000) / 10000 + 0
}

/** The nearest multiple of the step, halves upwards. */
export function snapToGrid(x: number, step = GRID_STEP): number {
  return round4(Math.round(x / step) * step)
}

/** The smallest multiple of the step not below x; a millionth of a step above a line stays on it. */
export function ceilToGrid(x: number, step = GRID_STEP): number {
  return round4(Math.ceil(x / step - 1e-6) * step)
}

/** `min` wins when the limits cross. */
export function clampValue(x: number, min: number, max: number): number {
  return Math.max(min, Math.min(max, x))
}

export function rectWidth(r: Readonly<PlanRect>): number {
  return r[2] - r[0]
}

export function rectHeight(r: Readonly<PlanRect>): number {
  return r[3] - r[1]
}

export function rectArea(r: Readonly<PlanRect>): number {
  return rectWidth(r) * rectHeight(r)
}

export function rectCenter(r: Readonly<PlanRect>): [number, number] {
  return [(r[0] + r[2]) / 2, (r[1] + r[3]) / 2]
}

export function snapRect(r: Readonly<PlanRect>): PlanRect {
  return [snapToGrid(r[0]), snapToGrid(r[1]), snapToGrid(r[2]), snapToGrid(r[3])]
}
