// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { multiplyMat4, scaleMat4, translationXYZ } from '../../../geometry/mat4'
import { vec3 } from '../../../geometry/vec3'
import { ROOT_ID } from '../../../model/document/model'
import { createPart } from '../../../model/solids/createPart'
import type { EditorController } from '../../EditorController'
import { drawnFaces, drawnVolumes } from '../../testing/drawnFaces'
import { createTestEditor, type TestEditor } from '../../testing/testEditor'
import { patternRandom } from '../patternTextures'

let t: TestEditor
let editor: EditorController
beforeEach(() => {
  t = createTestEditor()
  editor = t.editor
})
afterEach(() => t.close())

const change = (fn: () => void) => editor.model.transact('', fn)

/** Boxes of one cubic metre each. */
const addRow = (boxes: number, transform = translationXYZ(0, 0), material: string | null = null) => {
  const part = createPart(editor.model, ROOT_ID, { name: '', transform, material })
  for (let i = 0; i < boxes; i++) part.build.box(vec3(2 * i, 0, 0), vec3(2 * i + 1, 1, 1))
  return part
}

test('however the model changes, what is drawn is what it holds', () => {
  for (let seed = 0; seed < 5; seed++) {
    const random = patternRandom(seed)
    const pick = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]!
    const somewhere = () => {
      const size = vec3(pick([1, -1]), 1, pick([1, 2]))
      return multiplyMat4(translationXYZ(random() * 9, random() * 9), scaleMat4(size))
    }
    const material = () => pick([null, 'brique', '#ff0000'])
    editor.newDocument()
    const { model } = editor
    const placed = () => pick([...model.root.instances.values()])
    const steps = [
      () => change(() => addRow(1 + Math.floor(random() * 40), somewhere(), material())),
      () => change(() => model.updateInstance(placed().id, { transform: somewhere() })),
      () => change(() => model.updateInstance(placed().id, { material: material() })),
      () => change(() => model.updateInstance(placed().id, { hidden: random() < 0.5 })),
      () => change(() => model.addInstance(ROOT_ID, placed().definitionId, { transform: somewhere() })),
      () => change(() => model.removeInstance(placed().id)),
      () => editor.undo(),
      () => editor.redo(),
    ]
    steps[0]!()
    for (let i = 0; i < 60; i++) {
      if (!model.root.instances.size) steps[0]!()
      pick(steps)()
      const expected: Record<string, number> = {}
      for (const { definitionId, transform, material, hidden } of model.root.instances.values()) {
        if (hidden) continue
        const volume = (model.def(definitionId).mesh.faces.size / 6) * transform[10]
        expected[material ?? 'default'] = (expected[material ?? 'default'] ?? 0) + volume
      }
      expect(drawnVolumes(editor), `seed ${seed}, step ${i}`).toEqual(expected)
    }
  }
})

test('many copies of a large object share its vertices, few take no drawn object of their own', () => {
  change(() => addRow(150))
  const { definitionId } = [...editor.model.root.instances.values()][0]!
  const vertices = () =>
    drawnFaces(editor, 'front').map(({ geometry }) => geometry.attributes.position!.count)
  const copy = (x: number) =>
    change(() => editor.model.addInstance(ROOT_ID, definitionId, { transform: scaleMat4(vec3(x, 1, 1)) }))
  for (let i = 0; i < 3; i++) copy(1)
  expect([drawnFaces(editor, 'front').length, drawnVolumes(editor)]).toEqual([1, { default: 600 }])
  for (let i = 0; i < 6; i++) copy(-1)
  expect([vertices(), drawnVolumes(editor)]).toEqual([[3600, 3600], { default: 1500 }])
  editor.undo()
  expect(drawnVolumes(editor)).toEqual({ default: 1350 })
})
