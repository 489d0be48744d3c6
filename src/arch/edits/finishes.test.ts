import { beforeEach, expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { findPart } from '../../model/document/partMeta'
import { buildHouseModel } from '../house/build/buildHouseModel'
import { planHouse } from '../house/planner/planHouse'
import { collectModelWalls } from '../services/handEdits/modelWalls'
import { houseFacadeMaterial, paintHouseFacades, paintWallSide, wallStretchMaterial } from './finishes'
import { paintTarget } from './paintRequests'
import { wallTarget } from './resolveTarget'
import { wallsOfRooms } from './roomWalls'

let model: Model
let house: string
beforeEach(() => {
  model = new Model()
  house = buildHouseModel(model, ROOT_ID, planHouse({ area: 100, levels: 1, roof: 'gable' })).id
})

test('a façade is painted with its gable and up to its corners, by itself and with the whole house', () => {
  const level = findPart(model, model.instance(house).definitionId, 'house-level')!.def.id
  const gables = () =>
    [...findPart(model, level, 'roof')!.def.mesh.faces.values()]
      .filter(({ normal }) => Math.abs(normal.x) > 0.99)
      .map(({ material }) => material)
  const old = houseFacadeMaterial(model, house)
  const count = gables().filter((material) => material === old).length
  const [east] = wallsOfRooms(model, house, () => true).filter(({ facing }) => facing === 'left')
  expect([count, east !== undefined]).toEqual([2, true])

  model.transact('', () => paintWallSide(model, east!.id, 'front', 'ral-3000'))
  expect(gables().filter((material) => material === 'ral-3000')).toHaveLength(1)
  const others = collectModelWalls(model, model.instance(house).definitionId).filter(
    ({ id }) => id !== east!.id,
  )
  const ends = others.flatMap(({ defId }) =>
    [...model.def(defId).mesh.faces.values()].filter(({ material }) => material === 'ral-3000'),
  )
  expect(ends).toHaveLength(2)
  model.transact('', () => paintHouseFacades(model, house, 'ral-5010'))
  expect(gables().filter((material) => material === 'ral-5010')).toHaveLength(2)
})

test('a wall painted in one room keeps its colour in the next', () => {
  const walls = wallsOfRooms(model, house, () => true)
  const looks = () => walls.map(({ id, side, span }) => wallStretchMaterial(model, id, side, span))
  const before = looks()
  for (const [i, { path, side, span }] of walls.entries()) {
    const local = vec3((span[0] + span[1]) / 2, 0, 1)
    const target = { ...wallTarget(model, path, side), local }
    model.transact('', () => paintTarget(model, target, { material: 'ral-3000', both: false }))
    expect(looks().flatMap((look, k) => (look === before[k] ? [] : [k]))).toEqual([i])
    model.undo()
  }
})
