import { expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { Model } from '../../model/document/model'
import { readProjectDocument } from '../../model/project/read'
import { documentText } from '../../model/project/testing'
import { placePlant } from './placePlant'

test('plants that come later share the model of the first ones, unless that was changed by hand', () => {
  const plant = (model: Model) =>
    model.transact('plant', () => placePlant(model, 'olivier', vec3(), { seed: 1 }).definitionId)
  const first = new Model()
  plant(first)
  const { model } = readProjectDocument(JSON.parse(documentText(first)))
  const [known] = [...model.root.instances.values()].map(({ definitionId }) => definitionId)
  expect(plant(model)).toBe(known)
  const { mesh } = model.def(known!)
  const [leaf] = mesh.faces.keys()
  model.transact('paint', () => mesh.setFace(leaf!, { material: 'blanc' }))
  expect(plant(model)).not.toBe(known)
})
