import { expect, test } from 'vitest'
import { Model, ROOT_ID } from '../../model/document/model'
import { createPart } from '../../model/solids/createPart'
import { xrayClassOf } from './xrayClasses'

test('the first rule that knows an object decides how X-ray shows it', () => {
  const rows = [
    { meta: { type: 'network', kind: 'technical-cupboard' }, tagId: 'electric', is: 'glass' },
    { meta: { type: 'fixture' }, tagId: 'terrain', is: 'network' },
    { meta: { type: 'wall' }, tagId: 'sanitary', is: 'network' },
    { meta: { type: 'ground' }, tagId: 'structure', is: 'glass' },
    { meta: null, tagId: 'topographie', is: 'ground' },
    { meta: { type: 'terrain-relief' }, tagId: 'untagged', is: 'ground' },
    { meta: { type: 'wall', kind: 3 }, tagId: null, is: 'inherited' },
  ]
  const model = new Model()
  const found = rows.map(({ meta, tagId }) => {
    const { inst, def } = model.transact('', () => createPart(model, ROOT_ID, { name: '', meta, tagId }))
    return xrayClassOf(inst, def, 'inherited' as 'glass')
  })
  expect(found).toEqual(rows.map(({ is }) => is))
})

test('an object that changes its part record changes its class', () => {
  const model = new Model()
  const { inst, def } = model.transact('', () =>
    createPart(model, ROOT_ID, { name: '', meta: { type: 'equipment' } }),
  )
  expect(xrayClassOf(inst, def, 'glass')).toBe('network')
  for (const description of ['{"type":"ground"}', '{broken']) {
    model.transact('', () => model.updateDefinition(def.id, { meta: { description } }))
    expect(xrayClassOf(inst, def, 'glass')).toBe(description.includes('ground') ? 'ground' : 'glass')
  }
})
