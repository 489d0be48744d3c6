/**
 * The ground seen from above, in metres along the walls of the main house: there nearly all that is built is a
 * rectangle.
 */
import type { Point, Rect } from './fields'

/** To the centimetre, as the application is told of places. */
export const round = (length: number) => Math.round(length * 100) / 100
export const rounded = ([x, y]: Point): Point => [round(x), round(y)]

export const middle = ([x0, y0, x1, y1]: Rect): Point => [(x0 + x1) / 2, (y0 + y1) / 2]
export const extentOf = ([x0, y0, x1, y1]: Rect): Point => [x1 - x0, y1 - y0]

/** Counter-clockwise. */
export const cornersOf = ([x0, y0, x1, y1]: Rect): Point[] => [
  [x0, y0],
  [x1, y0],
  [x1, y1],
  [x0, y1],
]

export const rectAround = ([x, y]: Point, [width, depth]: Point): Rect => [
  x - width / 2,
  y - depth / 2,
  x + width / 2,
  y + depth / 2,
]

export const boundsOf = (points: readonly Point[]): Rect => {
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)]
  return [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)]
}

export const boundsOfAll = (rects: readonly Rect[]): Rect => boundsOf(rects.flatMap(cornersOf))

export const shifted = ([x0, y0, x1, y1]: Rect, [x, y]: Point): Rect => [x0 + x, y0 + y, x1 + x, y1 + y]

/** On all sides; a negative length makes it smaller. */
export const grown = ([x0, y0, x1, y1]: Rect, by: number): Rect => [x0 - by, y0 - by, x1 + by, y1 + by]

export const overlaps = (a: Rect, b: Rect) => a[0] < b[2] && b[0] < a[2] && a[1] < b[3] && b[1] < a[3]
export const covers = (rect: Rect, [x, y]: Point) => overlaps(rect, [x, y, x, y])

/** They may touch. */
export const isWithin = (inner: Rect, outer: Rect) =>
  inner[0] >= outer[0] && inner[1] >= outer[1] && inner[2] <= outer[2] && inner[3] <= outer[3]

/** Two readings of one thing. */
export const isSame = (a: Rect, b: Rect) => a.every((value, i) => Math.abs(value - b[i]!) < 0.05)

export const distance = (a: Rect, b: Rect) =>
  Math.hypot(Math.max(0, a[0] - b[2], b[0] - a[2]), Math.max(0, a[1] - b[3], b[1] - a[3]))

/** So far that way from there, and so far to the left of it. */
export const stepFrom = ([x, y]: Point, [dx, dy]: Point, ahead: number, aside = 0): Point => [
  x + dx * ahead - dy * aside,
  y + dy * ahead + dx * aside,
]

/** How far it is that way, from where x and y are 0. */
export const reachTowards = ([dx, dy]: Point, [x, y]: Point) => x * dx + y * dy

/**
 * The ground as someone sees it who looks that way: a point is told by how far across it lies and how far ahead. So a
 * rule for one side of a house or a plot is written once and holds for all four.
 */
export function lookingTo([x, y]: Point) {
  const way = Math.sign(x || y)
  const turned = ([a, b]: Point): Point => (x === 0 ? [a, b] : [b, a])
  const point = (there: Point): Point => {
    const [across, ahead] = turned(there)
    return [across, way * ahead]
  }
  const place = ([across, ahead]: Point): Point => turned([across, way * ahead])
  return {
    isTurned: x !== 0, // across is along y
    point,
    rect: ([x0, y0, x1, y1]: Rect): Rect => boundsOf([point([x0, y0]), point([x1, y1])]),
    size: turned, // of a thing, to and fro
    place, // back to the ground, as the next
    placeRect: ([x0, y0, x1, y1]: Rect): Rect => boundsOf([place([x0, y0]), place([x1, y1])]),
  }
}

/** Across a path, a pool or a terrace, which has its length from left to right. */
export function lookingAcross(rect: Rect, { isAlong = false } = {}) {
  const [width, depth] = extentOf(rect)
  return lookingTo(width >= depth === !isAlong ? [0, 1] : [1, 0])
}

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

/** A ray to the east crosses the ring an odd number of times. Without a ring everything is inside. */
export function isInside([x, y]: Point, ring: readonly Point[]): boolean {
  const crossed = ring.filter(([x0, y0], i) => {
    const [x1, y1] = ring[(i + 1) % ring.length]!
    return y0 > y !== y1 > y && x < x0 + ((y - y0) / (y1 - y0)) * (x1 - x0)
  })
  return ring.length < 3 || crossed.length % 2 === 1
}
