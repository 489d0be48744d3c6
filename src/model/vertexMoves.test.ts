import { expect, test } from 'vitest'
import { rotationMat4, translationXYZ } from '../geometry/mat4'
import { AXIS_Z, type Vec3, vec3 } from '../geometry/vec3'
import { drawPolygon } from './faces/draw'
import { isFacePlanar, isPointOnFace } from './faces/queries'
import { vertexAtPoint } from './faces/weld'
import { Mesh } from './mesh/mesh'
import { pushPull } from './pushpull/pushPull'
import { checkSolid } from './solids/checkSolid'
import { SolidBuilder } from './solids/solidBuilder'
import { moveVertices, reverseFace } from './vertexMoves'

function newCube(): Mesh {
  let count = 0
  const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
  new SolidBuilder(mesh).box(vec3(0, 0, 0), vec3(1, 1, 1), 'bois')
  return mesh
}

const at = (mesh: Mesh, isWanted: (p: Vec3) => boolean) =>
  [...mesh.vertices.values()].filter(({ p }) => isWanted(p)).map(({ id }) => id)

test('a lifted edge keeps the side below it and bends its neighbours into triangles', () => {
  const mesh = newCube()
  const edge = at(mesh, ({ x, z }) => x === 1 && z === 1)
  moveVertices(mesh, [...edge, edge[0]!, 'gone'], translationXYZ(0, 0, 0.5))
  // the top stays flat, sloped; its ends become taller on one side, but stay flat as well
  expect(mesh.faces.size).toBe(6)
  moveVertices(mesh, [edge[0]!], translationXYZ(0, 0, 0.5))
  expect(mesh.faces.size).toBe(7)
  expect([...mesh.faces.values()].every(({ material }) => material === 'bois')).toBe(true)
  expect(checkSolid(mesh)).toMatchObject({ faults: [], shells: 1 })
})

test('a twisted box stays closed, also with a window and with vertices in the middle of its sides', () => {
  for (let turn = 1; turn < 10; turn++) {
    const mesh = newCube()
    const window = [vec3(0.25, 0, 0.25), vec3(0.75, 0, 0.25), vec3(0.75, 0, 0.75), vec3(0.25, 0, 0.75)]
    const { created } = drawPolygon(mesh, window)
    pushPull(mesh, created.find((id) => isPointOnFace(mesh, id, vec3(0.5, 0, 0.5)))!, -1)
    for (const p of [
      vec3(0.5),
      vec3(0.25),
      vec3(1, 0, 0.5),
      vec3(0.5, 0, 0.25),
      vec3(0.75, 0, 0.4),
      vec3(1, 0.5, 1),
    ]) {
      vertexAtPoint(mesh, p)
    }
    const top = at(mesh, ({ z }) => z === 1)
    moveVertices(mesh, top, rotationMat4(AXIS_Z, turn / 20, vec3(0.5, 0.5, 0)))
    const { faults, shells } = checkSolid(mesh)
    expect({ turn, faults, shells }).toEqual({ turn, faults: [], shells: 1 })
    expect([...mesh.faces.keys()].every((id) => isFacePlanar(mesh, id))).toBe(true)
  }
})

test('a reversed face shows its back, with the paint where it was', () => {
  const mesh = newCube()
  const [face] = mesh.faces.values()
  const before = { ...face!, outer: [...face!.outer] }
  reverseFace(mesh, face!.id)
  expect(face).toMatchObject({ material: null, backMaterial: 'bois', outer: before.outer.toReversed() })
  reverseFace(mesh, face!.id)
  expect(face).toEqual(before)
})
