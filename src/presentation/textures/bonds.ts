/**
 * Bonds: which brick, slab or tile lies at a place of the picture, and where on it the place is.
 */
import { createRandom } from '../../paint/random'

/** Lengths in metres. */
interface BondCell {
  row: number // from the top
  col: number
  lx: number // from the cell's left edge
  ly: number // from its top edge
  cw: number
  ch: number
  edge: number // to the nearest of its four sides
}

type BondLayout = (u: number, v: number) => BondCell

type Size = readonly [width: number, height: number]
type Range = readonly [from: number, to: number]

const cellOf = (row: number, col: number, lx: number, ly: number, cw: number, ch: number): BondCell => ({
  row,
  col,
  lx,
  ly,
  cw,
  ch,
  edge: Math.min(lx, cw - lx, ly, ch - ly),
})

/** Every other row moved by half a piece. */
export const halfBond = (row: number) => (row % 2) / 2

/** Equal pieces. `shift` moves a row along, in pieces. */
export function gridBondLayout(
  [width, height]: Size,
  rows: number,
  columns: number,
  shift: (row: number) => number = () => 0,
): BondLayout {
  const cw = width / columns
  const ch = height / rows
  const shifts = Array.from({ length: rows }, (_, row) => shift(row))
  return (u, v) => {
    const down = (1 - v) * rows
    const row = Math.floor(down)
    const along = u * columns + shifts[row]!
    const column = Math.floor(along)
    return cellOf(row, column % columns, (along - column) * cw, (down - row) * ch, cw, ch)
  }
}

interface Course {
  height: number
  lengths: number[]
  shift: number
}

function layCourses(
  [width, height]: Size,
  seed: number,
  [lowest, highest]: Range,
  [shortest, longest]: Range,
) {
  const random = createRandom(seed)
  const heights: number[] = []
  let sum = 0
  while (sum < height - lowest) {
    const drawn = lowest + random() * (highest - lowest)
    heights.push(drawn)
    sum += drawn
  }
  return heights.map((drawn): Course => {
    const lengths: number[] = []
    let length = 0
    while (length < width - 1.2 * shortest) {
      const next = Math.min(shortest + random() * (longest - shortest), width - length)
      lengths.push(next)
      length += next
    }
    lengths[lengths.length - 1]! += width - length
    return { height: (drawn * height) / sum, lengths, shift: random() * width }
  })
}

/** The interval that holds `at`, and how far into it that is. */
function findPart(lengths: readonly number[], at: number): [index: number, into: number] {
  let index = 0
  let into = at
  while (index < lengths.length - 1 && into >= lengths[index]!) into -= lengths[index++]!
  return [index, into]
}

/** Courses of random heights, each of stones of random lengths. */
export function randomBondLayout(size: Size, seed: number, heights: Range, lengths: Range): BondLayout {
  const [width, height] = size
  const courses = layCourses(size, seed, heights, lengths)
  const courseHeights = courses.map((course) => course.height)
  return (u, v) => {
    const [row, ly] = findPart(courseHeights, (1 - v) * height)
    const course = courses[row]!
    const [col, lx] = findPart(course.lengths, (u * width + course.shift) % width)
    return cellOf(row, col, lx, ly, course.lengths[col]!, course.height)
  }
}
