// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { vec3 } from '../../geometry/vec3'
import { ROOT_ID } from '../../model/document/model'
import { createPart } from '../../model/solids/createPart'
import { drawnBox } from './obstacles'

let t: TestEditor
beforeEach(() => {
  t = createTestEditor()
})
afterEach(() => t.close())

const addBox = (type: string, from: [number, number, number], to: [number, number, number]) =>
  t.editor.model.transact('', () => {
    createPart(t.editor.model, ROOT_ID, { name: type, meta: { type } }).build.box(vec3(...from), vec3(...to))
  })

test('pictures are about what was built, not about the wide lawn and the tree far away', () => {
  expect(drawnBox(t.editor)).toBeUndefined()
  addBox('ground', [-30, -30, -0.1], [30, 30, 0])
  expect(drawnBox(t.editor)).toEqual([-30, -30, expect.closeTo(-0.1), 30, 30, 0])
  addBox('garden-plant', [20, 20, 0], [22, 22, 9])
  addBox('drive', [-20, -3, 0], [0, 0, 0.1])
  addBox('shed', [1, 2, 0], [4, 5, 2])
  expect(drawnBox(t.editor)).toEqual([1, 2, 0, 4, 5, 2])
})
