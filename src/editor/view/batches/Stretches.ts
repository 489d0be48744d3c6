/** Keeps account of a buffer that many share: hands out stretches of it, and takes them back. */

interface Stretch {
  start: number
  count: number
}

export class Stretches {
  /** Everything from here on is free. */
  end = 0
  private gaps: Stretch[] = [] // before the end, in order, with something in use between them

  constructor(public capacity: number) {}

  /** Where the stretch starts; null when there is no room for it. */
  take(count: number): number | null {
    const i = this.gaps.findIndex((gap) => gap.count >= count)
    const gap = this.gaps[i]
    if (gap) {
      const { start } = gap
      gap.start += count
      gap.count -= count
      if (!gap.count) this.gaps.splice(i, 1)
      return start
    }
    if (this.end + count > this.capacity) return null
    this.end += count
    return this.end - count
  }

  give(start: number, count: number) {
    const { gaps } = this
    let i = this.firstGapAfter(start)
    const before = gaps[i - 1]
    if (before && before.start + before.count === start) {
      before.count += count
      i--
    } else gaps.splice(i, 0, { start, count })
    const gap = gaps[i] as Stretch
    const after = gaps[i + 1]
    if (after && gap.start + gap.count === after.start) {
      gap.count += after.count
      gaps.splice(i + 1, 1)
    }
    if (gap.start + gap.count === this.end) {
      this.end = gap.start
      gaps.pop()
    }
  }

  private firstGapAfter(start: number): number {
    let [low, high] = [0, this.gaps.length]
    while (low < high) {
      const middle = (low + high) >> 1
      if (this.gaps[middle]!.start > start) high = middle
      else low = middle + 1
    }
    return low
  }
}
