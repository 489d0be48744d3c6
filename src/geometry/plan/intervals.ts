/** Intervals of a line, and sorted lists of coordinates that count as equal within `PLAN_EPSILON`. */
import { PLAN_EPSILON } from '../tolerances'

type Interval = [number, number]

/** What is left of `whole`. Cuts that only touch a piece take nothing from it. */
export function subtractIntervals(
  whole: Readonly<Interval>,
  cuts: readonly Readonly<Interval>[],
): Interval[] {
  const [lo, hi] = whole
  let pieces: Interval[] = hi - lo > PLAN_EPSILON ? [[lo, hi]] : []
  for (const [c0, c1] of cuts) {
    const left: Interval[] = []
    for (const piece of pieces) {
      const [p0, p1] = piece
      if (c1 <= p0 + PLAN_EPSILON || c0 >= p1 - PLAN_EPSILON) {
        left.push(piece)
        continue
      }
      if (c0 - p0 > PLAN_EPSILON) left.push([p0, c0])
      if (p1 - c1 > PLAN_EPSILON) left.push([c1, p1])
    }
    pieces = left
  }
  return pieces
}

/** The parts of `whole` that any of the covers takes; those that touch are one. */
export const coveredIntervals = (
  whole: Readonly<Interval>,
  covers: readonly Readonly<Interval>[],
): Interval[] => subtractIntervals(whole, subtractIntervals(whole, covers))

export function uniqueSorted(values: readonly number[]): number[] {
  const kept: number[] = []
  for (const value of Float64Array.from(values).sort()) {
    const last = kept[kept.length - 1]
    if (last === undefined || value - last > PLAN_EPSILON) kept.push(value)
  }
  return kept
}

/** Index of the coordinate, or -1. */
export function findCoord(sorted: readonly number[], value: number): number {
  let lo = 0
  let hi = sorted.length - 1
  while (lo <= hi) {
    const middle = (lo + hi) >> 1
    const distance = sorted[middle]! - value
    if (Math.abs(distance) <= PLAN_EPSILON) return middle
    if (distance < 0) lo = middle + 1
    else hi = middle - 1
  }
  return -1
}
