import { expect, test } from 'vitest'
import type { Vec2 } from '../../geometry/vec3'
import { wallJointOffsets, wallQuad } from './wallJoints'
import { boxInsideFace } from './wallQueries'

const line = (...points: [number, number][]): Vec2[] => points.map(([x, y]) => ({ x, y }))
const turned = (degrees: number) => {
  const angle = (degrees * Math.PI) / 180
  return line([0, 0], [5, 0], [5 + 5 * Math.cos(angle), 5 * Math.sin(angle)])
}

test('two walls at a right angle share both corners', () => {
  const [a, b, c] = line([0, 0], [5, 0], [5, 5]) as [Vec2, Vec2, Vec2]
  const [first, second] = wallJointOffsets([a, b, c], 0.2, false)
  const [, outer, inner] = wallQuad(a, b, 0.2, first!)
  const [outerStart, , , innerStart] = wallQuad(b, c, 0.2, second!)
  for (const [corner, other, x, y] of [
    [outer, outerStart, 5.1, -0.1],
    [inner, innerStart, 4.9, 0.1],
  ] as const) {
    expect(corner.x).toBeCloseTo(x)
    expect(corner.y).toBeCloseTo(y)
    expect(Math.hypot(corner.x - other.x, corner.y - other.y)).toBeCloseTo(0)
  }
})

const SQUARE_ENDS = [
  { name: 'a turn too sharp for a mitre', points: turned(160) },
  { name: 'a chain that turns back on itself', points: turned(180) },
  { name: 'a straight chain', points: turned(0) },
  { name: 'a step too short to be cut', points: line([0, 0], [5, 0], [5, 0.15], [0, 0.15]) },
]
for (const { name, points } of SQUARE_ENDS) {
  test(`square ends: ${name}`, () => {
    for (const joint of wallJointOffsets(points, 0.2, false)) {
      for (const shift of Object.values(joint)) expect(shift).toBeCloseTo(0)
    }
  })
}

test('an opening may touch an edge of the wall, but not cross it or another opening', () => {
  const wall = line([0, 0], [5, 0], [5, 2.5], [0, 2.5])
  const door = line([1, 0], [2, 0], [2, 2], [1, 2])
  expect(boxInsideFace([2, 0, 3, 2], wall, [door])).toBe(true)
  expect(boxInsideFace([1.9, 0, 3, 2], wall, [door])).toBe(false)
  expect(boxInsideFace([0.5, 0, 2.5, 2.4], wall, [door])).toBe(false)
  expect(boxInsideFace([4.5, 0, 5.5, 2], wall, [])).toBe(false)
})
