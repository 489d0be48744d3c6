/** Where a tooltip stands: beside its control, on another side where it would leave the window. */
export type Side = 'right' | 'left' | 'top' | 'bottom'

interface Size {
  width: number
  height: number
}

const GAP = 8
const MARGIN = 6 // kept free along the window's edges

const OTHER_SIDES: Record<Side, readonly Side[]> = {
  right: ['right', 'left', 'bottom', 'top'],
  left: ['left', 'right', 'bottom', 'top'],
  top: ['top', 'bottom'],
  bottom: ['bottom', 'top'],
}

export function placeBubble(
  anchor: Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>,
  bubble: Size,
  side: Side,
  room: Size,
): { left: number; top: number } {
  const middle = {
    left: (anchor.left + anchor.right - bubble.width) / 2,
    top: (anchor.top + anchor.bottom - bubble.height) / 2,
  }
  const places = {
    right: { left: anchor.right + GAP, top: middle.top },
    left: { left: anchor.left - GAP - bubble.width, top: middle.top },
    top: { left: middle.left, top: anchor.top - GAP - bubble.height },
    bottom: { left: middle.left, top: anchor.bottom + GAP },
  }
  const fits = (of: Side) =>
    of === 'right' || of === 'left'
      ? places[of].left >= 0 && places[of].left + bubble.width <= room.width
      : places[of].top >= 0 && places[of].top + bubble.height <= room.height
  const { left, top } = places[OTHER_SIDES[side].find(fits) ?? side]
  return {
    left: within(left, room.width - bubble.width),
    top: within(top, room.height - bubble.height),
  }
}

/** Moves a bubble that crosses an edge back inside; one that does not stays exactly where it is. */
const within = (at: number, end: number) => Math.max(MARGIN, Math.min(at, end - MARGIN))
