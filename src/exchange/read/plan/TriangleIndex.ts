/**
 * Numbers triangles in the order in which they are added, and finds those that have the same three corners
 * again, whichever way round. Corners are indices below 2^26.
 */
export class TriangleIndex {
  private readonly newest = new Map<number, number>() // by the two lowest corners
  private readonly earlier: number[] = []
  private readonly highest: number[] = []
  private readonly tags: number[] = []

  /** The number of the triangle that is there already; -1 when this one has been added. */
  add(a: number, b: number, c: number, tag = 0): number {
    const low = Math.min(a, b, c)
    const high = Math.max(a, b, c)
    const key = orderedPairKey(low, a + b + c - low - high)
    const newest = this.newest.get(key) ?? -1
    for (let i = newest; i >= 0; i = this.earlier[i]!) {
      if (this.highest[i] === high && this.tags[i] === tag) return i
    }
    this.newest.set(key, this.highest.length)
    this.earlier.push(newest)
    this.highest.push(high)
    this.tags.push(tag)
    return -1
  }
}

/** One number for two indices below 2^26, in this order. */
export function orderedPairKey(a: number, b: number): number {
  return a * 0x4000000 + b
}
