import { describe, expect, test } from 'vitest'
import { signedArea2d } from '../geometry/polygon'
import { type Vec2, vec3 } from '../geometry/vec3'
import { offsetFace, offsetFaceOutline } from './faceOffset'
import { drawPolygon } from './faces/draw'
import { faceArea } from './faces/queries'
import { Mesh } from './mesh/mesh'

const points = (...flat: number[]): Vec2[] =>
  Array.from({ length: flat.length / 2 }, (_, i) => ({ x: flat[2 * i]!, y: flat[2 * i + 1]! }))

const RECTANGLE = points(0, 0, 4, 0, 4, 3, 0, 3)
const ANGLE = points(0, 0, 4, 0, 4, 1, 1, 1, 1, 4, 0, 4)

describe('offset outline', () => {
  test.each<{ name: string; outline: Vec2[]; by: number; area: number | null }>([
    { name: 'inwards', outline: RECTANGLE, by: 0.5, area: 6 },
    { name: 'outwards', outline: RECTANGLE, by: -0.5, area: 20 },
    { name: 'until nothing is left', outline: RECTANGLE, by: 1.5, area: null },
    { name: 'until it is turned over along one side', outline: RECTANGLE, by: 1.8, area: null },
    { name: 'until it is turned over along both', outline: RECTANGLE, by: 2.5, area: null },
    {
      name: 'with a point on a straight side',
      outline: points(0, 0, 2, 0, 4, 0, 4, 3, 0, 3),
      by: 0.5,
      area: 6,
    },
    { name: 'an angle inwards', outline: ANGLE, by: 0.25, area: 3.25 },
    { name: 'an angle until its legs vanish', outline: ANGLE, by: 0.6, area: null },
    { name: 'two points', outline: points(0, 0, 1, 0), by: 0.1, area: null },
  ])('$name', ({ outline, by, area }) => {
    const shifted = offsetFaceOutline(outline, by)
    if (area === null) expect(shifted).toBeNull()
    else expect(signedArea2d(shifted!)).toBeCloseTo(area, 9)
  })
})

test('an offset drawn on a wall divides its face', () => {
  let count = 0
  const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
  const wall = [vec3(0, 1, 0), vec3(4, 1, 0), vec3(4, 1, 3), vec3(0, 1, 3)]
  const face = drawPolygon(mesh, wall, { preferredNormal: vec3(0, -1, 0), material: 'brique' }).created[0]!
  expect(offsetFace(mesh, face, 2)).toBeNull()
  expect(offsetFace(mesh, face, 0.5)!.created).toHaveLength(2)
  expect(Array.from(mesh.faces.keys(), (id) => faceArea(mesh, id)).sort()).toEqual([6, 6])
  expect([...mesh.faces.values()].map(({ material }) => material)).toEqual(['brique', 'brique'])
})
