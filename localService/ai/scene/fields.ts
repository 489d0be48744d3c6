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

/**
 * Stricter than number: one bad entry makes the whole value null, since a 0 in its place would
 * move a point or a corner. Surplus entries are cut first, so with a count of 2, [1, 2, 3] gives
 * [1, 2] and [1] gives null.
 */
const numbers = (value: unknown, count: number): number[] | null => {
  const items = list(value).slice(0, count)
  return items.length === count && items.every((item) => typeof item === 'number' && Number.isFinite(item))
    ? (items as number[]) // just checked
    : null
}

/**
 * The cast holds because the count equals the length of the tuple; the two below rely on the same.
 */
export const readPoint = (value: unknown) => numbers(value, 2) as Point | null // two numbers
export const readRect = (value: unknown) => numbers(value, 4) as Rect | null // four numbers
export const readPoint3 = (value: unknown) => numbers(value, 3) as readonly [number, number, number] | null // three numbers

/**
 * Bad entries vanish, so positions in the result need not match those in the input.
 */
export const readRects = (value: unknown): Rect[] =>
  list(value)
    .map(readRect)
    .filter((rect) => rect !== null)
