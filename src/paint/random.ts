/**
 * Seeded random numbers: the same seed always paints the same picture.
 */

/** From 0 to below 1, for a whole number and a seed. */
export function hash(i: number, seed = 0): number {
  let h = Math.imul(i ^ 0x9e3779b9, 0x85ebca6b) ^ Math.imul(seed + 0x7f4a7c15, 0xc2b2ae35)
  h = Math.imul(h ^ (h >>> 15), 0x2c1b3c6d)
  h = Math.imul(h ^ (h >>> 12), 0x297a2d39)
  return ((h ^ (h >>> 15)) >>> 0) / 4294967296
}

/** Roughly a normal distribution: mean 0, standard deviation 1, never beyond 3.5. */
export function bell(i: number, seed = 0): number {
  const sum = hash(i, seed) + hash(i, seed + 101) + hash(i, seed + 202) + hash(i, seed + 303)
  return (sum - 2) * 1.732
}

export function createRandom(seed: number): () => number {
  let i = 0
  return () => hash(i++, seed)
}

/** From 0 to below 1, for a cell of a grid and a seed. */
export const cellHash = (a: number, b: number, seed: number): number =>
  hash(Math.imul(a + 1, 0x9e3779b1) ^ b, seed)
