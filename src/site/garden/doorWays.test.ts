import { expect, test } from 'vitest'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { wayToEntrance } from './doorWays'
import type { GardenSite } from './records'

test('where a wall falls away before the landing, the path begins beside it', () => {
  const house = rectPolygon([-5, -8, 5, 0])
  const landing = rectPolygon([-0.9, 0, 0.9, 1.2])
  const site = {
    parcel: rectPolygon([-10, -10, 10, 6]),
    hard: [house, landing],
    entrance: { point: [0, 0], outward: [0, 1], width: 1, foot: [0, 1.2] },
    garage: null,
    zAt: (_, y) => (y > 1.3 ? -2 : 0),
  } satisfies Partial<GardenSite> as unknown as GardenSite
  const way = wayToEntrance(site)!
  expect(way.points[0]).toEqual([-0.9, 0.6])
  expect(way.points.at(-1)![0]).toBeCloseTo(-10, 0)
})
