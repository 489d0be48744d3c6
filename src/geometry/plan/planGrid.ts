/**
 * The plan grid: rounding of plan coordinates.
 *
 * Every dimension that a generator computes passes through these functions, so that two coordinates
 * that mean the same place also compare equal.
 */

export const GRID_STEP = 0.05

/** Rounds to `PLAN_ROUNDING`, a tenth of a millimetre: halves upwards, without negative zero. */
export function round4(x: number): number {
  return Math.round(x * 10000) / 10000 + 0
}

/** Rounds to a thousandth, the millimetre of levels: halves upwards, without negative zero. */
export function round3(x: number): number {
  return Math.round(x * 1000) / 1000 + 0
}

/** Rounds to a hundredth, the centimetre of lengths: halves upwards, without negative zero. */
export function round2(x: number): number {
  return Math.round(x * 100) / 100 + 0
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
