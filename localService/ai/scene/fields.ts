/** Reads what the application sends; a value of the wrong form counts as nothing. */
import { type Fields, isRecord } from '../../../shared/isRecord'

export type Rect = readonly [x0: number, y0: number, x1: number, y1: number]
export type Point = readonly [x: number, y: number]

export const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
export const records = (value: unknown): Fields[] => list(value).filter(isRecord)
export const record = (value: unknown): Fields => (isRecord(value) ? value : {})
export const text = (value: unknown): string => (typeof value === 'string' ? value.trim() : '')
export const number = (value: unknown): number =>
  typeof value === 'number' && Number.isFinite(value) ? value : 0

const numbers = (value: unknown, count: number): number[] | null => {
  const items = list(value).slice(0, count)
  return items.length === count && items.every((item) => typeof item === 'number' && Number.isFinite(item))
    ? (items as number[]) // just checked
    : null
}

export const readPoint = (value: unknown) => numbers(value, 2) as Point | null // two numbers
export const readRect = (value: unknown) => numbers(value, 4) as Rect | null // four numbers
export const readPoint3 = (value: unknown) => numbers(value, 3) as readonly [number, number, number] | null // three numbers

export const readRects = (value: unknown): Rect[] =>
  list(value)
    .map(readRect)
    .filter((rect) => rect !== null)

export const overlaps = (a: Rect, b: Rect) => a[0] < b[2] && b[0] < a[2] && a[1] < b[3] && b[1] < a[3]

/** By the shoelace rule. */
export function areaOf(ring: readonly Point[]): number {
  const crossed = ring.map(([x, y], i) => {
    const [nextX, nextY] = ring[(i + 1) % ring.length]!
    return x * nextY - nextX * y
  })
  return Math.abs(crossed.reduce((sum, part) => sum + part, 0)) / 2
}

export const lengthAround = (ring: readonly Point[]) =>
  ring.reduce((sum, [x, y], i) => {
    const [nextX, nextY] = ring[(i + 1) % ring.length]!
    return sum + Math.hypot(nextX - x, nextY - y)
  }, 0)

/** To its nearest side. */
export const distanceToRing = ([x, y]: Point, ring: readonly Point[]) =>
  Math.min(
    ...ring.map(([ax, ay], i) => {
      const [bx, by] = ring[(i + 1) % ring.length]!
      const [dx, dy] = [bx - ax, by - ay]
      const along = ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy || 1)
      const t = Math.min(1, Math.max(0, along))
      return Math.hypot(x - ax - t * dx, y - ay - t * dy)
    }),
  )
