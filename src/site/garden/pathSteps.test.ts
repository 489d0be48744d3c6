import { expect, test } from 'vitest'
import { splitAtBanks } from './pathSteps'
import type { GroundFunction } from './records'

/** Level for 3 m, then 2 m down. */
const bankOf =
  (gradient: number): GroundFunction =>
  (x) =>
    Math.max(-2, Math.min(0, (3 - x) * gradient))

test.each([
  { name: 'down a bank', line: [0, 12], width: 1.3, flights: 1 },
  { name: 'up a bank', line: [12, 0], width: 1.3, flights: 1 },
  { name: 'down a gentle bank', gradient: 0.5, line: [0, 12], width: 1.3, flights: 1 },
  { name: 'that ends at the foot of the bank', line: [0, 6.4], width: 1.3, flights: 1 },
  { name: 'that ends close to the bank', line: [0, 6.1], width: 1.3, flights: 1, stretches: 1 },
  { name: 'that ends on the bank', line: [0, 5], width: 1.3, flights: 0, steep: 1 },
  { name: 'for cars', line: [0, 12], width: 3.2, flights: 0 },
])(
  'a path $name has $flights flight of steps',
  ({ gradient = 2 / 3, line, width, flights, stretches = flights + 1, steep = 0 }) => {
    const path = splitAtBanks(
      line.map((x): [number, number] => [x, 0]),
      width,
      bankOf(gradient),
    )
    expect(path.flights).toHaveLength(flights)
    expect(path.stretches).toHaveLength(stretches)
    expect(path.steep).toHaveLength(steep)
    for (const { flight } of path.flights) {
      expect(flight).toMatchObject({ dir: [1, 0], footZ: -2 })
      expect(flight!.riser).toBeLessThanOrEqual(0.18)
    }
  },
)
