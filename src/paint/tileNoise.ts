/**
 * Fractal noise that can be read at any place of a repeating tile: coarser than the noise of `field.ts`, and many
 * times quicker, for pictures that are painted while the user waits.
 *
 * Each octave is a lattice of random slopes. Pictures are painted row by row, so a row of the lattice is
 * blended once for all texels that lie in it.
 */
import { hash } from './random'

/** Noise from 0 to 1 around 0.5 at (u, v), each of which repeats after 1. */
export type TileNoise = (u: number, v: number) => number

const DIRECTIONS = 256
const COS = Float64Array.from({ length: DIRECTIONS }, (_, i) => Math.cos((2 * Math.PI * i) / DIRECTIONS))

const fade = (t: number) => t * t * t * (t * (t * 6 - 15) + 10)

class Octave {
  private readonly slopeX: Float64Array
  private readonly slopeY: Float64Array
  // the lattice blended at height `v`: value and slope at each of its columns
  private readonly rowValue: Float64Array
  private readonly rowSlope: Float64Array
  private v = Number.NaN

  constructor(
    private readonly across: number,
    private readonly down: number,
    seed: number,
  ) {
    this.slopeX = new Float64Array(across * down)
    this.slopeY = new Float64Array(across * down)
    for (let i = 0; i < across * down; i++) {
      const direction = Math.floor(hash(i, seed) * DIRECTIONS)
      this.slopeX[i] = COS[direction]!
      this.slopeY[i] = COS[(direction + DIRECTIONS / 4) % DIRECTIONS]!
    }
    this.rowValue = new Float64Array(across)
    this.rowSlope = new Float64Array(across)
  }

  /** From -0.71 to 0.71. */
  at(u: number, v: number): number {
    if (v !== this.v) this.blendRow(v)
    const x = u * this.across
    const column = Math.floor(x)
    const t = x - column
    const left = column % this.across
    const right = left + 1 === this.across ? 0 : left + 1
    const a = this.rowValue[left]! + this.rowSlope[left]! * t
    const b = this.rowValue[right]! + this.rowSlope[right]! * (t - 1)
    return a + (b - a) * fade(t)
  }

  private blendRow(v: number) {
    const { across, slopeX, slopeY } = this
    const y = v * this.down
    const row = Math.floor(y)
    const t = y - row
    const weight = fade(t)
    const low = (row % this.down) * across
    const high = ((row + 1) % this.down) * across
    for (let i = 0; i < across; i++) {
      this.rowSlope[i] = slopeX[low + i]! * (1 - weight) + slopeX[high + i]! * weight
      this.rowValue[i] = slopeY[low + i]! * t * (1 - weight) + slopeY[high + i]! * (t - 1) * weight
    }
    this.v = v
  }
}

/**
 * The coarsest octave has `across` by `down` cells, whole numbers; uneven ones draw the noise out into grain.
 * Each further octave halves the cells and is `gain` times as strong.
 */
export function tileNoise(
  across: number,
  down: number,
  octaves: number,
  seed: number,
  gain = 0.5,
): TileNoise {
  const layers = Array.from({ length: octaves }, (_, k) => new Octave(across << k, down << k, seed * 16 + k))
  const weights = layers.map((_, k) => gain ** k)
  const scale = Math.SQRT1_2 / weights.reduce((sum, weight) => sum + weight, 0)
  return (u, v) => {
    let sum = 0
    for (let k = 0; k < layers.length; k++) sum += layers[k]!.at(u, v) * weights[k]!
    return 0.5 + sum * scale
  }
}
