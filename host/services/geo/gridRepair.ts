/**
 * Repairs of an elevation grid: `z[j * nx + i]` is the height of the node in column i and row j. Holes are
 * filled from their surroundings, and steps of a source coarser than the grid are smoothed away.
 */

/** Height of a node without data, as the French altimetry writes it too. */
export const NO_DATA = -99_999

export const hasData = (height: number) => height > NO_DATA + 1

/**
 * Fills holes in place with the mean of their neighbours, from the border inwards, until none is left or none
 * can be filled. Returns how many the first pass has filled.
 */
export function fillHoles(z: number[], nx: number, ny: number): number {
  const first = fillOnce(z, nx, ny)
  let last = first
  while (last.filled && last.left) last = fillOnce(z, nx, ny)
  return first.filled
}

function fillOnce(z: number[], nx: number, ny: number) {
  const count = { filled: 0, left: 0 }
  for (let k = 0; k < nx * ny; k++) {
    if (hasData(z[k]!)) continue
    const i = k % nx
    const besides = [i < nx - 1 ? z[k + 1] : NO_DATA, i > 0 ? z[k - 1] : NO_DATA, z[k + nx], z[k - nx]]
    const neighbours = besides.map((height) => height ?? NO_DATA).filter(hasData)
    if (neighbours.length) z[k] = mean(neighbours)
    count[neighbours.length ? 'filled' : 'left']++
  }
  return count
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value) / values.length

/** Mean length, in nodes, of the runs of equal heights along rows and columns: above 1 where the source is coarser. */
export function plateauLength(z: readonly number[], nx: number, ny: number): number {
  let runs = 0
  for (let k = 0; k < nx * ny; k++) {
    const startsRun = (previous: number) => Math.abs(z[k]! - z[previous]!) >= 1e-6
    if (k % nx === 0 || startsRun(k - 1)) runs++
    if (k < nx || startsRun(k - nx)) runs++
  }
  return runs ? (2 * nx * ny) / runs : 1
}

/**
 * Moving average in place, along rows and then along columns. The window stays symmetric and shrinks towards
 * the edges, so that an even slope comes out unchanged.
 */
export function smoothGrid(z: number[], nx: number, ny: number, radius: number, passes = 2) {
  for (let pass = 0; pass < passes; pass++) {
    for (let j = 0; j < ny; j++) smoothLine(z, j * nx, 1, nx, radius)
    for (let i = 0; i < nx; i++) smoothLine(z, i, nx, ny, radius)
  }
}

function smoothLine(z: number[], start: number, stride: number, count: number, radius: number) {
  const line = Array.from({ length: count }, (_, i) => z[start + i * stride]!)
  for (let i = 0; i < count; i++) {
    const reach = Math.min(radius, i, count - 1 - i)
    z[start + i * stride] = mean(line.slice(i - reach, i + reach + 1))
  }
}
