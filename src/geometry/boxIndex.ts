/**
 * Finds the boxes that overlap a given box, in any number of dimensions, in the order in which they
 * were added: a search through the index and one through the whole list find the same first match.
 *
 * Boxes are hashed by their lower corner into grids, one for each size class, so that a wall does not
 * fill thousands of cells that were made for bricks. Cells may share a hash; the final test sorts it out.
 */
type Corner = readonly number[]

interface Entry<T> {
  item: T
  order: number
  min: Corner
  max: Corner
}

interface Level<T> {
  cell: number
  reach: number // the largest side of its boxes
  entries: Entry<T>[]
  cells: Map<number, Entry<T>[]>
}

/** Each size class holds boxes up to this many times larger than the one before. */
const LEVEL_RATIO = 4

export class BoxIndex<T> {
  private readonly levels = new Map<number, Level<T>>()
  private count = 0
  // cell range of the current search, reused because there are too many searches to allocate it for each
  private readonly first: number[] = []
  private readonly last: number[] = []
  private readonly at: number[] = []

  /** `finest`: the cell size for the smallest boxes, best near the usual size of a search. */
  constructor(private readonly finest: number) {}

  add(item: T, min: Corner, max: Corner): void {
    let side = 0
    for (let axis = 0; axis < min.length; axis++) side = Math.max(side, max[axis]! - min[axis]!)
    const level = this.levelFor(side)
    const entry = { item, order: this.count++, min, max }
    level.reach = Math.max(level.reach, side)
    level.entries.push(entry)
    let hash = 0
    for (const coordinate of min) hash = mix(hash, Math.floor(coordinate / level.cell))
    const cell = level.cells.get(hash)
    if (cell) cell.push(entry)
    else level.cells.set(hash, [entry])
  }

  overlapping(min: Corner, max: Corner): T[] {
    const found: Entry<T>[] = []
    for (const level of this.levels.values()) this.collect(level, min, max, found)
    if (found.length > 1) found.sort((a, b) => a.order - b.order)
    const items: T[] = []
    // cells that share a hash give the same box twice
    for (let i = 0; i < found.length; i++) if (found[i] !== found[i - 1]) items.push(found[i]!.item)
    return items
  }

  private collect({ cell, reach, entries, cells }: Level<T>, min: Corner, max: Corner, found: Entry<T>[]) {
    const { first, last, at } = this
    const axes = min.length
    let cellCount = 1
    for (let axis = 0; axis < axes; axis++) {
      first[axis] = at[axis] = Math.floor((min[axis]! - reach) / cell)
      last[axis] = Math.floor(max[axis]! / cell)
      cellCount *= last[axis]! - first[axis]! + 1
    }
    if (!(cellCount < entries.length)) return takeOverlapping(entries, min, max, found)

    // visits the cells in order, the first axis varying fastest
    for (let axis = 0; axis < axes; ) {
      let hash = 0
      for (let i = 0; i < axes; i++) hash = mix(hash, at[i]!)
      const candidates = cells.get(hash)
      if (candidates) takeOverlapping(candidates, min, max, found)
      for (axis = 0; axis < axes && ++at[axis]! > last[axis]!; axis++) at[axis] = first[axis]!
    }
  }

  private levelFor(side: number): Level<T> {
    const size = side > this.finest ? Math.ceil(Math.log(side / this.finest) / Math.log(LEVEL_RATIO)) : 0
    let level = this.levels.get(size)
    if (!level) {
      level = { cell: this.finest * LEVEL_RATIO ** size, reach: 0, entries: [], cells: new Map() }
      this.levels.set(size, level)
    }
    return level
  }
}

function takeOverlapping<T>(candidates: readonly Entry<T>[], min: Corner, max: Corner, found: Entry<T>[]) {
  for (const entry of candidates) if (overlap(entry, min, max)) found.push(entry)
}

function overlap({ min: a, max: b }: Entry<unknown>, min: Corner, max: Corner): boolean {
  for (let axis = 0; axis < min.length; axis++) {
    if (a[axis]! > max[axis]! || b[axis]! < min[axis]!) return false
  }
  return true
}

function mix(hash: number, coordinate: number): number {
  return (Math.imul(hash, 0x01000193) ^ Math.imul(coordinate, 0x9e3779b1)) | 0
}
