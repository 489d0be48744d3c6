/**
 * A hash table from unordered pairs of indices to a number, such as from two vertices of a packed mesh to
 * the edge between them. Large projects look up several pairs per face, for which a `Map` is many times slower.
 */
export class PairIndex {
  private readonly low: Int32Array
  private readonly high: Int32Array
  private readonly values: Int32Array
  private readonly mask: number
  /** Random, so that no file can be crafted to cause hash collisions. */
  private readonly seed = Math.floor(Math.random() * 0x7fffffff) | 1

  /** `capacity`: how many pairs will be added at most. */
  constructor(capacity: number) {
    const size = 2 ** Math.ceil(Math.log2(2 * capacity + 2))
    this.mask = size - 1
    this.low = new Int32Array(size)
    this.high = new Int32Array(size)
    this.values = new Int32Array(size).fill(-1)
  }

  add(a: number, b: number, value: number): void {
    const slot = this.slotOf(a, b)
    this.low[slot] = Math.min(a, b)
    this.high[slot] = Math.max(a, b)
    this.values[slot] = value
  }

  /** -1 for an unknown pair. */
  find(a: number, b: number): number {
    return this.values[this.slotOf(a, b)]!
  }

  /** The slot that holds the pair, or the free one where it belongs. */
  private slotOf(a: number, b: number): number {
    const { low, high, values, mask } = this
    const min = Math.min(a, b)
    const max = Math.max(a, b)
    let hash = Math.imul(Math.imul(min, this.seed) ^ max, 0x9e3779b1)
    hash ^= hash >>> 15
    let slot = hash & mask
    while (values[slot] !== -1 && (low[slot] !== min || high[slot] !== max)) slot = (slot + 1) & mask
    return slot
  }
}
