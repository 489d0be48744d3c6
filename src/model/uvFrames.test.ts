import { expect, test } from 'vitest'
import { vec3 } from '../geometry/vec3'
import { Mesh } from './mesh/mesh'
import { SolidBuilder } from './solids/solidBuilder'
import { computeFaceUvFrames, planarFrameCoords, textureTransformUv, uvFrameAxes } from './uvFrames'

test('a texture runs on around the corners of a house and lies level on all its walls', () => {
  let count = 0
  const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
  new SolidBuilder(mesh).box(vec3(1, 2, 0), vec3(6, 5, 2.5))
  const frames = computeFaceUvFrames(mesh)
  expect(frames.size).toBe(6)

  let corners = 0
  for (const { a, faces } of mesh.edges.values()) {
    const walls = [...faces].filter((id) => Math.abs(mesh.face(id).normal.z) < 0.5)
    if (walls.length !== 2) continue
    const [one, other] = walls.map((id) => planarFrameCoords(frames.get(id)!, mesh.pos(a)))
    expect(one![1]).toBeCloseTo(mesh.pos(a).z, 9)
    expect(other![1]).toBeCloseTo(mesh.pos(a).z, 9)
    if (Math.abs(one![0] - other![0]) < 1e-9) corners++
  }
  expect(corners).toBeGreaterThanOrEqual(3) // once round the house, the ends need not meet
})

test('floors and ceilings follow the world, slopes their own fall', () => {
  const level = { u: vec3(1, 0, 0), v: vec3(0, 1, 0) }
  expect(uvFrameAxes(vec3(0, 0, -1))).toEqual(level)
  expect(uvFrameAxes(vec3(Math.sqrt(1 - 0.95 ** 2), 0, 0.95))).toEqual(level)
  expect(uvFrameAxes(vec3(Math.sqrt(1 - 0.949 ** 2), 0, 0.949)).u).toEqual(vec3(0, 1, 0))
})

test('metres become tiles: turned, shifted, then divided', () => {
  const [u, v] = textureTransformUv({ size: [2, 0.5], offset: [0.5, 1], rotation: 90 }, 3, 4)
  expect([u, v]).toEqual([expect.closeTo((4 + 0.5) / 2), expect.closeTo((-3 + 1) / 0.5)])
})
