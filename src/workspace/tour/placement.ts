/** Where a tour bubble goes: below the control it speaks of, above it at the window's end, or in a corner of the view. */

export const TOUR_BUBBLE_WIDTH = 360
const MARGIN = 12 // to the window's edges
const GAP = 14 // to the control
const CORNER = 24 // to the corner of the 3D view
const ARROW_INSET = 18
const SAME_PX = 0.5

export interface Box {
  left: number
  top: number
  width: number
  height: number
}

export interface Placement {
  left: number
  top: number
  arrow: number | null // on the bubble's top edge, from its left end
  ring: Box | null // around the control
}

interface PlacementInput {
  anchor: Box | null
  view: Box // the 3D view, for a bubble without a control
  height: number // of the bubble
  window: { width: number; height: number }
}

const between = (value: number, min: number, max: number) => Math.max(min, Math.min(max, value))

export function placeTourBubble({ anchor, view, height, window }: PlacementInput): Placement {
  if (!anchor) {
    const top = view.top + view.height - height - CORNER
    return { left: Math.max(MARGIN, view.left + CORNER), top: Math.max(MARGIN, top), arrow: null, ring: null }
  }
  const centre = anchor.left + anchor.width / 2
  const lastLeft = window.width - TOUR_BUBBLE_WIDTH - MARGIN
  const left = Math.max(MARGIN, Math.min(lastLeft, centre - TOUR_BUBBLE_WIDTH / 2))
  const below = anchor.top + anchor.height + GAP
  if (below + height > window.height - MARGIN) {
    return { left, top: Math.max(MARGIN, anchor.top - height - GAP), arrow: null, ring: anchor }
  }
  const arrow = between(centre - left, ARROW_INSET, TOUR_BUBBLE_WIDTH - ARROW_INSET)
  return { left, top: below, arrow, ring: anchor }
}

export function isSamePlacement(a: Placement, b: Placement): boolean {
  const isNear = (x: number, y: number) => Math.abs(x - y) < SAME_PX
  const isSameRing =
    a.ring && b.ring
      ? isNear(a.ring.left, b.ring.left) &&
        isNear(a.ring.top, b.ring.top) &&
        isNear(a.ring.width, b.ring.width) &&
        isNear(a.ring.height, b.ring.height)
      : a.ring === b.ring
  return isNear(a.left, b.left) && isNear(a.top, b.top) && a.arrow === b.arrow && isSameRing
}
