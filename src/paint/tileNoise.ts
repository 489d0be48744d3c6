import { clamp01, createField, type Field } from './field'
import { hash } from './random'

const DIRECTIONS = 256
const COS = Float32Array.from({ length: DIRECTIONS }, (_, i) => Math.cos((2 * Math.PI * i) / DIRECTIONS))

const fade = (t: number) => t * t * t * (t * (t * 6 - 15) + 10)

/** Adds one octave: a lattice of random slopes, blended between its corners. It reaches `strength` times 0.71. */
function addOctave(field: Field, side: number, across: number, down: number, seed: number, strength: number) {
  const slopeX = new Float32Array(across * down)
  const slopeY = new Float32Array(across * down)
  for (let i = 0; i < across * down; i++) {
    const direction = Math.floor(hash(i, seed) * DIRECTIONS)
    slopeX[i] = COS[direction]! * strength
    slopeY[i] = COS[(direction + DIRECTIONS / 4) % DIRECTIONS]! * strength
  }
  // for each texel of a row: the lattice column on its left, the way into that cell, the weight of the next column
  const column = new Uint16Array(side)
  const into = new Float32Array(side)
  const weight = new Float32Array(side)
  for (let x = 0; x < side; x++) {
    const at = ((x + 0.5) * across) / side
    column[x] = Math.floor(at)
    into[x] = at - column[x]!
    weight[x] = fade(into[x]!)
  }
  // the lattice blended at the height of a row, its first column repeated at the end
  const value = new Float32Array(across + 1)
  const slope = new Float32Array(across + 1)
  for (let y = 0; y < side; y++) {
    const at = ((y + 0.5) * down) / side
    const t = at - Math.floor(at)
    const lowerWeight = fade(t)
    const upper = Math.floor(at) * across
    const lower = (Math.floor(at + 1) % down) * across
    for (let i = 0; i < across; i++) {
      slope[i] = slopeX[upper + i]! * (1 - lowerWeight) + slopeX[lower + i]! * lowerWeight
      value[i] = slopeY[upper + i]! * t * (1 - lowerWeight) + slopeY[lower + i]! * (t - 1) * lowerWeight
    }
    slope[across] = slope[0]!
    value[across] = value[0]!
    for (let x = 0; x < side; x++) {
      const left = column[x]!
      const a = value[left]! + slope[left]! * into[x]!
      const b = value[left + 1]! + slope[left + 1]! * (into[x]! - 1)
      field[y * side + x]! += a + (b - a) * weight[x]!
    }
  }
}

/**
 * Fractal noise from 0 to 1 around 0.5: coarser than `clouds`, and many times quicker, for pictures that are
 * painted while the user waits.
 *
 * The coarsest octave has `across` by `down` cells, whole numbers; uneven ones draw the noise out into grain.
 * Each further octave halves the cells and is `gain` times as strong.
 */
export function tileNoise(
  side: number, // texels
  across: number,
  down: number,
  octaves: number,
  seed: number,
  gain = 0.5,
): Field {
  const field = createField(side, 0.5)
  const strengths = Array.from({ length: octaves }, (_, k) => gain ** k)
  const scale = 1 / strengths.reduce((sum, strength) => sum + strength, 0)
  strengths.forEach((strength, k) => {
    addOctave(field, side, across << k, down << k, seed * 16 + k, strength * scale)
  })
  for (let i = 0; i < field.length; i++) field[i] = clamp01(field[i]!) // the highest peaks go a little beyond
  return field
}
