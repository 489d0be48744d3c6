import { describe, expect, test } from 'vitest'
import { growCells, scatterSeeds } from './cells'
import { blurred, clouds, createField, doubled, type Field, grain, halved, shifted } from './field'
import { insideBox, layBlades, stampPieces } from './pieces'

const SIDE = 64
const mean = (field: Field) => field.reduce((sum, value) => sum + value, 0) / field.length
const deviation = (field: Field) =>
  Math.sqrt(field.reduce((sum, value) => sum + value ** 2, 0) / field.length)

/** The mean step between neighbours, inside and over the picture's edge. */
function smoothness(field: Field) {
  const step = (a: number, b: number) => {
    let sum = 0
    for (let y = 0; y < SIDE; y++) sum += Math.abs(field[y * SIDE + a]! - field[y * SIDE + b]!)
    return sum
  }
  const inside = Array.from({ length: SIDE - 1 }, (_, x) => step(x, x + 1))
  return { seam: step(SIDE - 1, 0), most: Math.max(...inside) }
}

describe('fields', () => {
  test.each([0.4, 1, 2.7, 6])('a blur of %d keeps the mean and spreads a dot as wide as asked', (size) => {
    const dot = createField(SIDE)
    dot[0] = 1 // in the corner, so that it must wrap
    const soft = blurred(dot, size)
    expect(mean(soft)).toBeCloseTo(1 / SIDE ** 2, 8)
    let variance = 0
    soft.forEach((value, i) => {
      const x = ((i % SIDE) + SIDE / 2) % SIDE
      variance += value * (x - SIDE / 2) ** 2
    })
    expect(Math.sqrt(variance)).toBeCloseTo(size, 1)
  })

  test.each([
    ['grain', grain(SIDE, 1, 2)],
    ['wide grain, drawn large', grain(SIDE, 2, 12)],
    ['clouds', clouds(SIDE, 3, 10)],
    ['fibres', grain(SIDE, 4, 1, { stretch: [12, 1] })],
  ])('%s is even and has no seam', (_name, field) => {
    expect(mean(field)).toBeCloseTo(0, 4)
    expect(deviation(field)).toBeCloseTo(1, 1)
    const { seam, most } = smoothness(field)
    expect(seam).toBeLessThan(1.3 * most)
  })

  test('halving and doubling keep the mean', () => {
    const field = clouds(SIDE, 5, 8).map((value) => value + 3)
    expect(mean(halved(field))).toBeCloseTo(3, 4)
    expect(mean(doubled(field))).toBeCloseTo(3, 4)
  })

  test('a shifted reading visits every texel once', () => {
    const seen = new Set(Array.from({ length: SIDE * SIDE }, (_, i) => shifted(SIDE, i, 12345)))
    expect(seen.size).toBe(SIDE * SIDE)
    expect(shifted(SIDE, SIDE - 1, 1)).toBe(0) // stays in its row
  })
})

describe('pieces', () => {
  test('a piece over the corner shows at all four, and the higher one covers the lower', () => {
    const pieces = [
      { x: 0, y: 0, reach: [0.1, 0.1] as [number, number] },
      { x: 0.5, y: 0.5, reach: [0.2, 0.1] as [number, number], turn: Math.PI / 2 },
      { x: 0.5, y: 0.5, reach: [0.05, 0.05] as [number, number] },
    ]
    const { id } = stampPieces(createField(SIDE), SIDE, 1, pieces, (_u, _v, k) => k + 1)
    const at = (x: number, y: number) => id[Math.floor(y * SIDE) * SIDE + Math.floor(x * SIDE)]
    expect([at(0.02, 0.02), at(0.98, 0.02), at(0.02, 0.98), at(0.98, 0.98)]).toEqual([0, 0, 0, 0])
    expect([at(0.5, 0.5), at(0.5, 0.65), at(0.65, 0.5), at(0.3, 0.3)]).toEqual([2, 1, -1, -1])
  })

  test('the inside of a rounded box is measured from its rim', () => {
    expect(insideBox(0, 0, 3, 2)).toBe(2)
    expect(insideBox(2.5, 0, 3, 2, 0.5)).toBeCloseTo(0.5)
    expect(insideBox(3, 2, 3, 2, 0.5)).toBeLessThan(0)
  })

  test('a blade grows from its foot to its tip', () => {
    const surface = stampPieces(createField(SIDE), SIDE, 1, [], () => 0)
    const blade = { x: 0.5, y: 0.9, angle: 0, bend: 0, length: 0.5, width: 0.05, low: 1, high: 2 }
    layBlades(surface, SIDE, 1, [blade])
    const up = (y: number) => surface.u[Math.floor(y * SIDE) * SIDE + SIDE / 2]!
    expect(up(0.85)).toBeLessThan(0.2)
    expect(up(0.45)).toBeGreaterThan(0.8)
  })
})

test('cells fill the surface, each around its seed, with their borders in between', () => {
  const seeds = scatterSeeds(7, { tile: 1, sizes: [0.05, 0.15] })
  expect(seeds.length).toBeGreaterThan(15)
  const { id, edge, u, v } = growCells(SIDE, seeds, { tile: 1 })
  expect(new Set(id).size).toBe(seeds.length)
  for (let i = 0; i < id.length; i++) {
    const seed = seeds[id[i]!]!
    const x = (((i % SIDE) + 0.5) / SIDE - u[i]! + 2) % 1
    expect(Math.min(Math.abs(x - seed.x), 1 - Math.abs(x - seed.x))).toBeLessThan(1e-5)
    if (id[i] !== id[(i & ~63) | ((i + 1) & 63)]) expect(edge[i]).toBeLessThan(1.5 / SIDE)
    expect(Math.hypot(u[i]!, v[i]!)).toBeLessThan(0.5)
  }
})
