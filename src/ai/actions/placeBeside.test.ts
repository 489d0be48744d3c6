// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { objectBounds } from '../objectBounds'
import { executeActions } from './execute'

let t: TestEditor
beforeEach(() => {
  setLanguage('fr')
  t = createTestEditor()
})
afterEach(() => t.close())

const boundsOf = (name: string) => {
  const { model } = t.editor
  const found = [...model.root.instances.values()].find(
    (one) => (one.name || model.def(one.definitionId).name) === name,
  )!
  return objectBounds(model, [found.id])!
}

test('what is put on a new terrace or under a new tree stands there', () => {
  const house = { type: 'house', brief: { area: 100, levels: 1 } }
  const { errors, notes } = executeActions(
    t.editor,
    [
      ...[house, { type: 'terrace', area: 24 }, { type: 'plant', species: 'chene' }],
      { type: 'object', kind: 'table', near: 'terrace', on: true, name: 'Table' },
      { type: 'object', kind: 'parasol', near: 'terrace', on: true, name: 'Parasol' },
      { type: 'object', kind: 'bench', near: 'Chêne', name: 'Banc' },
    ],
    '',
  )
  expect([errors, notes]).toEqual([[], []])
  const [terrace, table, parasol] = ['Terrasse', 'Table', 'Parasol'].map(boundsOf)
  for (const { min, max } of [table!, parasol!]) {
    expect(min.z).toBeCloseTo(terrace!.max.z, 1)
    expect(min.x).toBeGreaterThan(terrace!.min.x)
    expect(max.x).toBeLessThan(terrace!.max.x)
  }
  expect(parasol!.min.x > table!.max.x || parasol!.max.x < table!.min.x).toBe(true)
  const [oak, bench] = ['Chêne', 'Banc'].map(boundsOf)
  expect(bench!.min.x).toBeGreaterThan(oak!.min.x)
  expect(bench!.max.x).toBeLessThan(oak!.max.x)
})
