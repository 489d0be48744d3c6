import { expect, test } from 'vitest'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { planHouse } from '../../arch/house/planner/planHouse'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { createWall } from '../../model/primitives/solids'
import { insertFreeObject } from './insertFreeObject'
import { findWallForFreeObject, listWorldWalls, pierceFreeObject } from './pierceFreeObject'

function wallAndObject(kind: Parameters<typeof insertFreeObject>[2], x: number, y: number) {
  const model = new Model()
  return model.transact('', () => {
    const wall = createWall(model, ROOT_ID, { from: vec3(), to: vec3(5), height: 2.5, thickness: 0.2 })
    const object = insertFreeObject(model, ROOT_ID, kind, vec3(x, y))
    return { model, wall: wall.id, object: object.id }
  })
}

test.each([
  { kind: 'window', x: 2, y: -0.69, found: true },
  { kind: 'window', x: 2, y: -0.71, found: false },
  { kind: 'window', x: 0.1, y: 0, found: false },
  { kind: 'velux', x: 2, y: 0, found: false },
  { kind: 'bench', x: 2, y: 0, found: false },
] as const)('a $kind at $x, $y: wall found $found', ({ kind, x, y, found }) => {
  const { model, wall, object } = wallAndObject(kind, x, y)
  const expected = found ? { wallId: wall, houseId: null, center: x, length: 5 } : null
  expect(findWallForFreeObject(model, object)).toEqual(expected)
})

test('a door becomes an opening of its size and wood; one without a place stays', () => {
  const { model, wall, object } = wallAndObject('garage-door', 2, -0.2)
  const pierce = (id: string) =>
    model.transact('', () => pierceFreeObject(model, id, findWallForFreeObject(model, id)!))
  expect(pierce(object)).toMatchObject({ width: 2.4, height: 2, shifted: false, note: null })
  expect(model.hasInstance(object)).toBe(false)
  expect(listWallOpenings(model, wall)).toMatchObject([
    { leafName: 'Porte de garage', leafMaterial: 'ral-7016' },
  ])
  const { id } = model.transact('', () => insertFreeObject(model, ROOT_ID, 'bay', vec3(2, 0)))
  expect(() => pierce(id)).toThrow(/trop petit|place/)
  expect(model.hasInstance(id)).toBe(true)
})

test('the walls of a house know their house', () => {
  const model = new Model()
  const house = buildHouseModel(model, ROOT_ID, planHouse({ area: 90 }))
  const walls = listWorldWalls(model)
  expect(walls.length).toBeGreaterThan(8)
  expect(new Set(walls.map(({ root }) => root))).toEqual(new Set([house.id]))
  model.transact('', () => model.updateInstance(house.id, { locked: true }))
  expect(listWorldWalls(model)).toEqual([])
})
