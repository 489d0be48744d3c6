import { Matrix4, PerspectiveCamera, Vector3 } from 'three'
import { expect, test } from 'vitest'
import type { PlanRing } from '../../site/scene/records'
import { createPresentationUniforms } from '../shaders/uniforms'
import { Turf } from './Turf'

const square = (x0: number, x1: number): PlanRing => [
  [x0, x0],
  [x1, x0],
  [x1, x1],
  [x0, x1],
]

test('grass grows on the plot around the camera, and neither on a terrace nor on gravel', () => {
  const isGrass = (x: number) => x < 4
  const turf = new Turf(createPresentationUniforms(), (x) => x / 10, [square(0, 2)], square(-3, 6), isGrass)
  turf.growAround(new Vector3(1, 1, 2))
  const { mesh } = turf
  expect(mesh.count).toBeGreaterThan(5000)
  const matrix = new Matrix4()
  const place = new Vector3()
  for (let k = 0; k < mesh.count; k += 50) {
    mesh.getMatrixAt(k, matrix)
    const { x, y, z } = place.setFromMatrixPosition(matrix)
    expect(Math.min(x, y) > -3 && y < 6 && x < 4).toBe(true)
    expect(Math.min(x, y) > 0 && Math.max(x, y) < 2).toBe(false)
    expect(z).toBeCloseTo(x / 10 - 0.015, 4)
  }
  turf.growAround(new Vector3(1, 1, 30))
  expect(mesh.visible).toBe(false)
})

test('a picture draws only the grass before the camera, and the next one has all again', () => {
  const turf = new Turf(
    createPresentationUniforms(),
    () => 0,
    [],
    null,
    () => true,
  )
  const camera = new PerspectiveCamera(50, 1, 0.1, 100)
  camera.position.z = 2
  camera.up.set(0, 0, 1)
  camera.lookAt(10, 0, 1)
  camera.updateMatrixWorld()
  const { mesh } = turf
  turf.growAround(camera.position)
  const all = mesh.count
  turf.keepSeen(camera)
  expect(mesh.count).toBeGreaterThan(all / 20)
  expect(mesh.count).toBeLessThan(all / 4)
  const place = new Vector3()
  const matrix = new Matrix4()
  for (let k = 0; k < mesh.count; k += 50) {
    mesh.getMatrixAt(k, matrix)
    const { x, y } = place.setFromMatrixPosition(matrix)
    expect(Math.abs(y)).toBeLessThan(x)
  }
  turf.growAround(camera.position)
  expect(mesh.count).toBe(all)
})
