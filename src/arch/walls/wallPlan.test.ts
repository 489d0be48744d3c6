import { expect, test } from 'vitest'
import { multiplyMat4, rotationMat4, translationXYZ } from '../../geometry/mat4'
import { AXIS_Z } from '../../geometry/vec3'
import { copyPlanLayout, wallPlanRect } from './wallPlan'

test('the plan rectangle of a wall turned a quarter to the left lies left of its start', () => {
  const m = multiplyMat4(translationXYZ(10, 5, 2.7), rotationMat4(AXIS_Z, Math.PI / 2))
  const rect = wallPlanRect({ m, length: 4, thickness: 0.2 })
  ;[9.8, 5, 10, 9].forEach((side, i) => {
    expect(rect[i]).toBeCloseTo(side, 9)
  })
})

test('openings changed in a copied layout leave the original alone', () => {
  const room = { name: 'Séjour' }
  const layout = { levels: [{ walls: [{ openings: [0] }], openings: [{ width: 1 }], rooms: [room] }] }
  const copy = copyPlanLayout(layout)
  copy.levels[0]!.walls[0]!.openings.push(1)
  copy.levels[0]!.openings.push({ width: 2 })
  expect(layout.levels[0]).toEqual({ walls: [{ openings: [0] }], openings: [{ width: 1 }], rooms: [room] })
  expect(copy.levels[0]!.rooms[0]).toBe(room)
})
