/**
 * What turning the wheel does in every view: zooming (mouse), or orbiting and panning (trackpad).
 * Readers ask at each use, so a changed setting holds at once.
 */

type WheelNavigation = 'mouse' | 'trackpad'

/** After a longer pause a wheel event starts a new gesture, with its own pivot. */
export const WHEEL_GESTURE_GAP_MS = 220

const LINE_PX = 33
const PAGE_PX = 400

const platform = typeof navigator === 'undefined' ? '' : navigator.platform || navigator.userAgent
let current: WheelNavigation = /mac/i.test(platform) ? 'trackpad' : 'mouse'

export const getWheelNavigation = () => current

export function setWheelNavigation(value: unknown) {
  if (value === 'mouse' || value === 'trackpad') current = value
}

/** Deltas in pixels, whatever the event counts in. */
export function normalizeWheelDelta({ deltaX, deltaY, deltaMode }: WheelEvent): { dx: number; dy: number } {
  const unit = [1, LINE_PX, PAGE_PX][deltaMode] ?? 1
  return { dx: deltaX * unit, dy: deltaY * unit }
}
