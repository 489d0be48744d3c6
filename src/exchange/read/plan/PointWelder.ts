/** Gives points that round to the same place one number. A `Map` keyed by text takes many times longer. */
export class PointWelder {
  readonly points: number[] = [] // x, y, z of the first point at each place
  private readonly places: number[] = []
  private readonly slots: Int32Array
  private readonly mask: number

  /** `capacity`: how many points will come at most. */
  constructor(
    private readonly tolerance: number,
    capacity: number,
  ) {
    const size = 2 ** Math.ceil(Math.log2(2 * capacity + 2))
    this.mask = size - 1
    this.slots = new Int32Array(size).fill(-1)
  }

  get count(): number {
    return this.points.length / 3
  }

  weld(from: Float64Array, at: number): number {
    const { places, slots, tolerance } = this
    const x = Math.round(from[at]! / tolerance)
    const y = Math.round(from[at + 1]! / tolerance)
    const z = Math.round(from[at + 2]! / tolerance)
    let hash = Math.imul(x | 0, 0x9e3779b1) ^ Math.imul(y | 0, 0x85ebca6b) ^ Math.imul(z | 0, 0xc2b2ae35)
    hash = Math.imul(hash ^ (hash >>> 15), 0x2c1b3c6d)
    for (let slot = (hash ^ (hash >>> 13)) & this.mask; ; slot = (slot + 1) & this.mask) {
      const known = slots[slot]!
      if (known < 0) {
        slots[slot] = this.count
        places.push(x, y, z)
        this.points.push(from[at]!, from[at + 1]!, from[at + 2]!)
        return this.count - 1
      }
      if (places[3 * known] === x && places[3 * known + 1] === y && places[3 * known + 2] === z) return known
    }
  }
}
