/**
 * Fields: square pictures of numbers that repeat in both directions.
 *
 * A field is a flat array, row by row from the top. Its side is a power of two, so that positions wrap
 * by masking. Lengths are in texels unless a name says metres.
 */
import { hash } from './random'

export type Field = Float32Array<ArrayBuffer>

export const createField = (side: number, value = 0): Field => {
  const field = new Float32Array(side * side)
  if (value !== 0) field.fill(value)
  return field
}

export const fieldSide = (field: { readonly length: number }) => Math.round(Math.sqrt(field.length))

/** A clamped ramp from 0 to 1, flat at both ends. With `from` above `to` it falls. */
export const smoothStep = (from: number, to: number, x: number) => {
  const t = Math.min(1, Math.max(0, (x - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

export const clamp01 = (x: number) => Math.min(1, Math.max(0, x))

/**
 * A box filter of the given variance. Its width may be fractional: `reach` whole texels on both sides, and
 * the next ones with the weight `edge`.
 */
function boxOf(variance: number) {
  const reach = Math.floor(0.5 * Math.sqrt(1 + 12 * variance) - 0.5)
  const width = 2 * reach + 1
  const edge = (width * (reach * (reach + 1) - 3 * variance)) / (6 * (variance - (reach + 1) ** 2))
  return { reach, edge, scale: 1 / (width + 2 * edge) }
}

/** Applies all three box filters to each row, padded by their reach so that the inner loop need not wrap. */
function blurRows(field: Field, side: number, variance: number) {
  const { reach, edge, scale } = boxOf(variance)
  const pad = 3 * (reach + 1)
  const mask = side - 1
  let line = new Float64Array(side + 2 * pad)
  let next = new Float64Array(side + 2 * pad)
  for (let row = 0; row < field.length; row += side) {
    for (let x = -pad; x < side + pad; x++) line[x + pad] = field[row + (x & mask)]!
    for (let pass = 1; pass <= 3; pass++) {
      const first = pass * (reach + 1)
      const last = line.length - first
      let sum = 0
      for (let x = first - reach; x <= first + reach; x++) sum += line[x]!
      for (let x = first; x < last; x++) {
        const after = line[x + reach + 1]!
        next[x] = (sum + edge * (line[x - reach - 1]! + after)) * scale
        sum += after - line[x - reach]!
      }
      const old = line
      line = next
      next = old
    }
    for (let x = 0; x < side; x++) field[row + x] = line[x + pad]!
  }
}

function blurColumns(from: Field, to: Field, side: number, variance: number) {
  const { reach, edge, scale } = boxOf(variance)
  const mask = side - 1
  const sums = new Float64Array(side)
  for (let y = -reach; y <= reach; y++) {
    const row = (y & mask) * side
    for (let x = 0; x < side; x++) sums[x]! += from[row + x]!
  }
  for (let y = 0; y < side; y++) {
    const row = y * side
    const before = ((y - reach - 1) & mask) * side
    const after = ((y + reach + 1) & mask) * side
    const first = ((y - reach) & mask) * side
    for (let x = 0; x < side; x++) {
      const next = from[after + x]!
      to[row + x] = (sums[x]! + edge * (from[before + x]! + next)) * scale
      sums[x]! += next - from[first + x]!
    }
  }
}

/** A blurred copy: three box filters approximate a Gaussian with the given standard deviations. */
export function blurred(field: Field, across: number, down = across): Field {
  const side = fieldSide(field)
  let from = field.slice()
  if (across > 0.05) blurRows(from, side, Math.min(across, side / 4) ** 2 / 3)
  if (down > 0.05) {
    let to = createField(side)
    for (let pass = 0; pass < 3; pass++) {
      blurColumns(from, to, side, Math.min(down, side / 4) ** 2 / 3)
      const old = from
      from = to
      to = old
    }
  }
  return from
}

/** Shifts and scales the field in place to mean 0 and standard deviation 1. */
function normalized(field: Field): Field {
  let sum = 0
  let squares = 0
  for (let i = 0; i < field.length; i++) {
    const value = field[i]!
    sum += value
    squares += value * value
  }
  const mean = sum / field.length
  const scale = 1 / Math.sqrt(Math.max(1e-20, squares / field.length - mean * mean))
  for (let i = 0; i < field.length; i++) field[i] = (field[i]! - mean) * scale
  return field
}

function whiteNoise(side: number, seed: number): Field {
  const field = createField(side)
  for (let i = 0; i < field.length; i++) field[i] = hash(i, seed) - 0.5
  return field
}

/** Upsamples to twice the side. Repeated, the weights 3/4 and 1/4 give a quadratic spline: no facets show. */
export function doubled(field: Field): Field {
  const side = fieldSide(field)
  const mask = side - 1
  const big = createField(side * 2)
  for (let y = 0; y < side * 2; y++) {
    const near = (y >> 1) * side
    const far = (((y >> 1) + (y & 1 ? 1 : -1)) & mask) * side
    for (let x = 0; x < side * 2; x++) {
      const nearX = x >> 1
      const farX = (nearX + (x & 1 ? 1 : -1)) & mask
      big[y * side * 2 + x] =
        0.5625 * field[near + nearX]! +
        0.1875 * (field[near + farX]! + field[far + nearX]!) +
        0.0625 * field[far + farX]!
    }
  }
  return big
}

/**
 * Downsamples to half the side. The mean of four texels keeps the picture tiling, unlike the resampling
 * of image libraries.
 */
export function halved(field: Field): Field {
  const side = fieldSide(field)
  const small = createField(side / 2)
  for (let y = 0; y < side / 2; y++) {
    for (let x = 0; x < side / 2; x++) {
      const i = 2 * y * side + 2 * x
      small[(y * side) / 2 + x] = (field[i]! + field[i + 1]! + field[i + side]! + field[i + side + 1]!) / 4
    }
  }
  return small
}

export interface GrainOptions {
  stretch?: [across: number, down: number] // draws the grain out into fibres
}

function band(side: number, seed: number, across: number, down: number): Field {
  const fine = blurred(whiteNoise(side, seed), across, down)
  const coarse = blurred(fine, 1.6 * across, 1.6 * down)
  for (let i = 0; i < fine.length; i++) fine[i]! -= coarse[i]!
  return normalized(fine)
}

/** Grain with wider spots is made at half the resolution and upsampled. */
const WIDEST = 5

/**
 * Band-pass noise: the difference of two blurs of white noise, with mean 0 and standard deviation 1. `size`
 * is about half the width of its spots.
 */
export function grain(side: number, seed: number, size: number, options: GrainOptions = {}): Field {
  const [across, down] = options.stretch ?? [1, 1]
  if (side > 64 && size * Math.min(across, down) > WIDEST) {
    return doubled(grain(side / 2, seed, size / 2, options))
  }
  return band(side, seed, size * across, size * down)
}

/** Fractal noise: octaves of grain from `size` down to a texel, each `fall` times as strong as the last. */
export function clouds(
  side: number,
  seed: number,
  size: number,
  fall = 0.5,
  options: GrainOptions = {},
): Field {
  const [across, down] = options.stretch ?? [1, 1]
  const least = Math.min(across, down)
  let scale = 1
  while (side / scale > 64 && (size * least) / scale > WIDEST) scale *= 2
  let sum = band(side / scale, seed, (size * across) / scale, (size * down) / scale)
  let weight = fall
  for (let s = size / 2; s * least >= 0.7 && weight > 0.02; s /= 2, weight *= fall) {
    if (scale > 1) {
      sum = doubled(sum)
      scale /= 2
    }
    const part = band(side / scale, seed + Math.round(997 * s), (s * across) / scale, (s * down) / scale)
    for (let i = 0; i < sum.length; i++) sum[i]! += weight * part[i]!
  }
  for (; scale > 1; scale /= 2) sum = doubled(sum)
  return normalized(sum)
}

/** Bilinear interpolation between texels, wrapping at the borders. */
export function sample(field: Field, side: number, x: number, y: number): number {
  const mask = side - 1
  const x0 = Math.floor(x)
  const y0 = Math.floor(y)
  const fx = x - x0
  const row0 = (y0 & mask) * side
  const row1 = ((y0 + 1) & mask) * side
  const a = field[row0 + (x0 & mask)]!
  const b = field[row0 + ((x0 + 1) & mask)]!
  const c = field[row1 + (x0 & mask)]!
  const d = field[row1 + ((x0 + 1) & mask)]!
  const top = a + (b - a) * fx
  return top + (c + (d - c) * fx - top) * (y - y0)
}

/** The index of the texel `shift` away across and down: each piece reads the noise at a shift of its own. */
export function shifted(side: number, i: number, shift: number): number {
  const mask = side - 1
  const rows = side * side - side
  return (((i & rows) + (shift & rows)) & rows) | ((i + shift) & mask)
}

/**
 * Periodic noise in one dimension, mean 0 and standard deviation 1: the waver of a board that runs across
 * the border.
 */
export function ring(length: number, seed: number, size: number): Float32Array {
  let values = Float32Array.from({ length }, (_, i) => hash(i, seed) - 0.5)
  for (let pass = 0; pass < 3; pass++) {
    const next = new Float32Array(length)
    const reach = Math.max(1, Math.round(size))
    let sum = 0
    for (let i = -reach; i <= reach; i++) sum += values[(i + length) % length]!
    for (let i = 0; i < length; i++) {
      next[i] = sum
      sum += values[(i + reach + 1) % length]! - values[(i - reach + length) % length]!
    }
    values = next
  }
  const mean = values.reduce((a, b) => a + b, 0) / length
  const deviation = Math.sqrt(values.reduce((a, b) => a + (b - mean) ** 2, 0) / length) || 1
  return values.map((value) => (value - mean) / deviation)
}
