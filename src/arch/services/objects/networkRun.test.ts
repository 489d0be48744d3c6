import { expect, test } from 'vitest'
import { vec3 } from '../../../geometry/vec3'
import { Model, ROOT_ID } from '../../../model/document/model'
import { readPartMetaOf } from '../../../model/document/partMeta'
import { ARCH_LAYERS } from '../../layers'
import { createNetworkRun, type RunOptions } from './networkRun'

const METRE = [vec3(0, 0, 1), vec3(1, 0, 1)]

test.each<{ name: string; points?: typeof METRE; options?: RunOptions; record: object }>([
  { name: 'its system’s diameter', record: { type: 'network', system: 'cold', length: 1, diameter: 0.03 } },
  { name: 'no diameter of its own', options: { diameter: 0 }, record: { diameter: 0.03 } },
  { name: 'a diameter too thin', options: { diameter: 0.001 }, record: { diameter: 0.005 } },
  { name: 'a diameter too wide', options: { diameter: 2 }, record: { diameter: 0.5 } },
  {
    name: 'points that are none',
    points: [vec3(0, 0, 1), vec3(0, 0, 1.00005), vec3(Number.NaN, 0, 0), vec3(1, 0, 1), vec3(1, 2, 1)],
    record: { length: 3 },
  },
  {
    name: 'a record of its caller',
    options: { meta: { length: 7, dn: 'Ø16' } },
    record: { length: 7, dn: 'Ø16' },
  },
])('a run with $name', ({ points = METRE, options, record }) => {
  const model = new Model()
  const run = createNetworkRun(model, ROOT_ID, 'cold', points, { name: ' ', ...options })
  expect(run).toMatchObject({ name: 'Eau froide', tagId: 'water-cold', material: '#2f7de1' })
  expect(readPartMetaOf(model, run.definitionId)).toMatchObject(record)
  expect([...model.tags.keys()]).toEqual(
    expect.arrayContaining(Object.values(ARCH_LAYERS).map(({ id }) => id)),
  )
  model.undo() // the layers came in the same step
  expect(model.hasInstance(run.id)).toBe(false)
  expect(model.tags.has('water-cold')).toBe(false)
})

test('a run without two distinct points is refused and changes nothing', () => {
  const model = new Model()
  const twice = [vec3(1, 1, 1), vec3(1, 1, 1)]
  expect(() => createNetworkRun(model, ROOT_ID, 'drain', twice)).toThrow('au moins deux points distincts')
  expect(model.tags.has('drain')).toBe(false)
})
