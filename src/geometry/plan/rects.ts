/** Rectangles of the plan. Rectangles that only touch don't overlap. */
import { PLAN_EPSILON } from '../tolerances'
import { snapToGrid } from './planGrid'
import type { PlanPoint } from './planVectors'

/** `[x0, y0, x1, y1]` in metres, the minimum corner first. Nothing here reorders or checks it. */
export type PlanRect = [x0: number, y0: number, x1: number, y1: number]
type Rect = Readonly<PlanRect>

export function rectWidth(r: Rect): number {
  return r[2] - r[0]
}

export function rectHeight(r: Rect): number {
  return r[3] - r[1]
}

/** Along x and along y. */
export const rectSize = (r: Rect): PlanPoint => [rectWidth(r), rectHeight(r)]

export const shorterSide = (r: Rect): number => Math.min(rectWidth(r), rectHeight(r))

export function rectArea(r: Rect): number {
  return rectWidth(r) * rectHeight(r)
}

export function rectCenter(r: Rect): [number, number] {
  return [(r[0] + r[2]) / 2, (r[1] + r[3]) / 2]
}

/** The longer of two sides over the shorter one: 1 for a square. */
export function aspectRatio(a: number, b: number): number {
  return Math.max(a, b) / Math.max(PLAN_EPSILON, Math.min(a, b))
}

export function snapRect(r: Rect): PlanRect {
  return [snapToGrid(r[0]), snapToGrid(r[1]), snapToGrid(r[2]), snapToGrid(r[3])]
}

/** A point on the border is not inside. */
export function isInsideRect([x, y]: Readonly<PlanPoint>, [x0, y0, x1, y1]: Rect): boolean {
  return x > x0 + PLAN_EPSILON && x < x1 - PLAN_EPSILON && y > y0 + PLAN_EPSILON && y < y1 - PLAN_EPSILON
}

export function rectAround([x, y]: Readonly<PlanPoint>, [width, height]: Readonly<PlanPoint>): PlanRect {
  return [x - width / 2, y - height / 2, x + width / 2, y + height / 2]
}

/** 0 where they touch or overlap. */
export function gapBetween(a: Rect, b: Rect): number {
  return Math.hypot(Math.max(0, a[0] - b[2], b[0] - a[2]), Math.max(0, a[1] - b[3], b[1] - a[3]))
}

export function insetRect(r: Rect, margin: number): PlanRect {
  return [r[0] + margin, r[1] + margin, r[2] - margin, r[3] - margin]
}

export function intersectRects(a: Rect, b: Rect): PlanRect | null {
  const x0 = Math.max(a[0], b[0])
  const y0 = Math.max(a[1], b[1])
  const x1 = Math.min(a[2], b[2])
  const y1 = Math.min(a[3], b[3])
  return x1 - x0 > PLAN_EPSILON && y1 - y0 > PLAN_EPSILON ? [x0, y0, x1, y1] : null
}

export function overlapArea(a: Rect, b: Rect): number {
  const overlap = intersectRects(a, b)
  return overlap ? rectArea(overlap) : 0
}

/** With x and y the other way round. */
export const transposeRect = ([x0, y0, x1, y1]: Rect): PlanRect => [y0, x0, y1, x1]

/** Length along which two rectangles stand side by side; 0 when they are apart, overlap or meet at a corner. */
export function sharedEdgeLength(a: Rect, b: Rect): number {
  const touches = (p: number, q: number) => Math.abs(p - q) <= PLAN_EPSILON
  if (touches(a[2], b[0]) || touches(b[2], a[0])) {
    return Math.max(0, Math.min(a[3], b[3]) - Math.max(a[1], b[1]))
  }
  if (touches(a[3], b[1]) || touches(b[3], a[1])) {
    return Math.max(0, Math.min(a[2], b[2]) - Math.max(a[0], b[0]))
  }
  return 0
}

export function rectsBounds(rects: readonly Rect[]): PlanRect | null {
  if (rects.length === 0) return null
  const bounds: PlanRect = [Infinity, Infinity, -Infinity, -Infinity]
  for (const [x0, y0, x1, y1] of rects) {
    bounds[0] = Math.min(bounds[0], x0)
    bounds[1] = Math.min(bounds[1], y0)
    bounds[2] = Math.max(bounds[2], x1)
    bounds[3] = Math.max(bounds[3], y1)
  }
  return bounds
}
