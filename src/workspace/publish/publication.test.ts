// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { setLanguage } from '../../i18n/language'
import { findFault, MAX_PUBLISH_BYTES, prepareModel, writePublication } from './publication'

let t: TestEditor
const capture = vi.fn((_path?: unknown) => 'data:image/png;base64,')
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
  Object.assign(t.editor, { captureThumbnail: capture })
})
afterEach(() => t.close())

function drawSquare(x = 0) {
  t.user.tool('rectangle')
  t.user.click([x, 0])
  t.user.click([x + 2, 2])
  t.user.tool('select')
  t.user.doubleClick([x + 1, 1])
}

test('one selected object is published, with its own name and the colour it wears', () => {
  drawSquare()
  t.editor.groupSelection('component', 'Fenêtre')
  t.editor.paintSelection('brique', 'front')
  const [id] = t.editor.selection.instances
  const prepared = prepareModel(t.editor)!
  expect(prepared).toMatchObject({ target: '“Window”', title: 'Window' })
  expect(prepared.document.faces).toMatchObject([{ material: 'brique' }])
  expect(capture).toHaveBeenLastCalledWith([id])

  const fields = {
    description: ' Oak ',
    category: 'deco',
    license: 'CC0',
    tags: 'Chaise, , BOIS ,chaise',
  } as const
  expect(writePublication(prepared, '  My window ', fields)).toMatchObject({
    title: 'My window',
    description: 'Oak',
    tags: ['chaise', 'bois', 'chaise'],
    model: { name: 'My window' },
  })
})

test('nothing selected publishes the whole model; a face or two objects cannot be published', () => {
  drawSquare()
  expect(prepareModel(t.editor)).toBeNull()
  t.editor.groupSelection()
  drawSquare(4)
  t.editor.groupSelection()
  t.editor.selectAll()
  expect(prepareModel(t.editor)).toBeNull()
  t.editor.clearSelection()
  expect(prepareModel(t.editor)).toMatchObject({ target: 'the whole model', title: t.editor.docInfo.name })
  expect(prepareModel(t.editor)!.document.faces).toHaveLength(2)
})

test('only the first thing that is wrong is told', () => {
  const empty = prepareModel(t.editor)!
  expect(findFault({ ...empty, bytes: MAX_PUBLISH_BYTES + 1 }, ' ab ')).toBe('titleTooShort')
  expect(findFault({ ...empty, bytes: MAX_PUBLISH_BYTES + 1 }, 'abc')).toBe('tooHeavy')
  expect(findFault({ ...empty, bytes: MAX_PUBLISH_BYTES }, 'abc')).toBe('noFaces')
  drawSquare()
  t.editor.clearSelection()
  expect(findFault(prepareModel(t.editor)!, 'abc')).toBeNull()
})
