import { expect, test } from 'vitest'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { BoundaryGap } from './boundaryRuns'
import { gatesIn } from './gates'

const PATH = rectPolygon([-0.65, -2, 0.65, 2])

test.each([
  { name: 'a path alone', outline: PATH, accesses: [], gates: 1 },
  { name: 'steps beside the path', outline: PATH, accesses: [rectPolygon([0.7, -1, 2, 1])], gates: 0 },
  {
    name: 'a path down a bank',
    outline: PATH,
    accesses: [],
    gates: 0,
    zAt: (_x: number, y: number) => 0.6 * y,
  },
  {
    name: 'a path whose steps end at the fence',
    outline: PATH,
    accesses: [],
    gates: 0,
    zAt: (_x: number, y: number) => Math.max(0, 0.6 * (y - 0.3)),
  },
  {
    name: 'a wall at one end of the gate',
    outline: PATH,
    accesses: [],
    gates: 0,
    zAt: (x: number, y: number) => (x > 0.5 && y > 0.1 ? 0.15 : 0),
  },
  { name: 'a path as wide as the opening', outline: rectPolygon([-1, -2, 1, 2]), accesses: [], gates: 0 },
])(
  'a gate stands on level ground, and no pillar of it in somebody’s way: $name',
  ({ outline, accesses, gates, zAt = null }) => {
    const gap: BoundaryGap = { at: [0, 0], dir: [1, 0], width: 1.9, room: [5, 5] }
    const pts: PlanPoint[] = [
      [0, 2],
      [0, -2],
    ]
    const ways = { paths: [{ outline, pts, width: 1.3 }], houses: [{ accesses }], zAt }
    expect(gatesIn(ways, [gap])).toHaveLength(gates)
  },
)
