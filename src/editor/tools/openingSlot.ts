/** Where along a wall an opening fits: on a 5 cm grid from the start of the clear span, clear of its ends. */
export interface OpeningSlot {
  x0: number
  x1: number
  center: number
  left: number // clear length before the opening
  right: number // and after it
}

const STEP = 0.05
const MARGIN = 0.05

export function openingSlot(
  center: number,
  width: number,
  [a, b]: readonly [number, number],
  { step = STEP, margin = MARGIN } = {},
): OpeningSlot | null {
  const first = a + margin
  const last = b - margin - width
  if (width <= 0 || last < first - 1e-9) return null
  const offset = center - width / 2 - a
  const wanted = a + (step > 0 ? Math.round(offset / step) * step : offset)
  const x0 = Math.min(Math.max(first, last), Math.max(first, wanted))
  const x1 = x0 + width
  return { x0, x1, center: (x0 + x1) / 2, left: x0 - a, right: b - x1 }
}
