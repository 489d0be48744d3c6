import { expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { Mesh } from '../mesh/mesh'
import { checkSolid } from './checkSolid'
import { packTube } from './tube'

test.each([
  {
    name: 'round corners, with a repeated point',
    points: [vec3(), vec3(2), vec3(2), vec3(2, 2), vec3(2, 2, 2)],
  },
  { name: 'at a slant', points: [vec3(), vec3(1, 2, 3)] },
  { name: 'without length', points: [vec3(1), vec3(1)] },
])('a tube $name is made of closed prisms', ({ points }) => {
  for (const sides of [4, 8]) {
    let next = 0
    const mesh = new Mesh((prefix) => prefix + ++next)
    mesh.fill(packTube(points, 0.2, sides))
    const { faults, shells, volume } = checkSolid(mesh)
    expect(faults).toEqual([])
    expect(shells).toBe(
      new Set(points).size === 2 && points[0] === points[1] ? 0 : mesh.faces.size / (sides + 2),
    )
    if (points.length === 5 && sides === 4) {
      // each joint is overlapped by the radius on both sides
      expect(volume).toBeCloseTo(0.04 * (2.1 + 2.2 + 2.1), 9)
    }
  }
})
