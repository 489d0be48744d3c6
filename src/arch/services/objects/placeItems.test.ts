import { expect, test } from 'vitest'
import { vec3 } from '../../../geometry/vec3'
import { Model, ROOT_ID } from '../../../model/document/model'
import { readPartMeta } from '../../../model/document/partMeta'
import { definitionBounds } from '../../../model/document/queries'
import { checkSolid } from '../../../model/solids/checkSolid'
import { EQUIPMENT_CATALOGUE, type EquipmentKind } from '../catalogue/equipment'
import { FIXTURE_CATALOGUE } from '../catalogue/fixtures'
import { addFixture } from './placeItems'

const VARIANTS: Partial<Record<EquipmentKind, number>> = {
  radiator: 1000,
  'towel-radiator': 750,
  'shutter-box': 130,
  'vmc-extract': 125,
  'gtl-extension': 20,
}

test('everything that can be placed is made of closed solids, and fixtures keep to their size', () => {
  const model = new Model()
  const faulty: unknown[] = []
  const check = (kind: string, definitionId: string) => {
    const { mesh } = model.def(definitionId)
    const { faults, shells } = checkSolid(mesh)
    if (faults.length > 0 || shells === 0) faulty.push([kind, ...faults])
  }
  for (const { kind, size } of FIXTURE_CATALOGUE) {
    const { definitionId } = addFixture(model, ROOT_ID, kind, vec3())
    check(kind, definitionId)
    const { min, max } = definitionBounds(model, definitionId)!
    const extents = [max.x - min.x, max.y - min.y, max.z - min.z]
    // handles and taps stand out a little
    if (extents.some((extent, i) => Math.abs(extent - size[i]!) > 0.34)) faulty.push([kind, size, extents])
  }
  for (const kind of Object.keys(EQUIPMENT_CATALOGUE) as EquipmentKind[]) {
    check(kind, addFixture(model, ROOT_ID, kind, vec3(), 0, '', VARIANTS[kind]).definitionId)
  }
  expect(faulty).toEqual([])
})

test('the way into a shower is 60 cm wide beside its screen', () => {
  const model = new Model()
  const { mesh } = model.def(addFixture(model, ROOT_ID, 'shower', vec3()).definitionId)
  const screen = [...mesh.vertices.values()].filter(({ p: { y, z } }) => y < -0.42 && z > 0.1)
  expect(0.45 - Math.max(...screen.map(({ p }) => p.x))).toBeGreaterThanOrEqual(0.6)
})

test('one component for each kind and variant, whatever the instances are called', () => {
  const model = new Model()
  const first = addFixture(model, ROOT_ID, 'washbasin', vec3(1, 2, 0), Number.NaN, ' ')
  const second = addFixture(model, ROOT_ID, 'washbasin', vec3(), 90, 'Lavabo des enfants')
  expect([first.name, second.name]).toEqual(['Lavabo (meuble vasque)', 'Lavabo des enfants'])
  expect(first).toMatchObject({ definitionId: second.definitionId, tagId: 'sanitary' })
  expect(first.transform.slice(12, 15)).toEqual([1, 2, 0])

  const radiators = [1000, 1500, 1000].map((variant) =>
    addFixture(model, ROOT_ID, 'radiator', vec3(), 0, '', variant),
  )
  expect(new Set(radiators.map(({ definitionId }) => definitionId)).size).toBe(2)
  const definition = model.def(radiators[1]!.definitionId)
  expect(definition.name).toMatch(/ 1500 W$/)
  expect(readPartMeta(definition)).toMatchObject({ kind: 'radiator', variant: 1500, power: 1500 })
})
