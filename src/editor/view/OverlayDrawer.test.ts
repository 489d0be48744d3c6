// @vitest-environment jsdom
import type { Object3D } from 'three'
import type { LineMaterial } from 'three/addons/lines/LineMaterial.js'
import type { LineSegments2 } from 'three/addons/lines/LineSegments2.js'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { createTestEditor, type TestEditor } from '../testing/testEditor'

let t: TestEditor
beforeEach(() => {
  t = createTestEditor()
})
afterEach(() => t.close())

/** Drawn among the model, and over it. */
const drawings = () => {
  const last = (scene: Object3D) => scene.children.at(-1)?.children ?? []
  return { within: last(t.editor.viewport.scene), onTop: last(t.editor.viewport.overlay) }
}

test('what has too few points is not drawn; clearing leaves nothing', () => {
  const { overlay } = t.editor
  overlay.polyline([vec3()], 'red')
  overlay.face([vec3(), vec3(1)], 'red')
  expect([drawings().within.length, drawings().onTop.length]).toEqual([0, 0])
  overlay.marker(vec3(), 'red')
  overlay.prism([vec3(), vec3(1), vec3(1, 1)], vec3(0, 0, 1), 'red')
  expect([drawings().within.length, drawings().onTop.length]).toEqual([11, 1]) // 5 faces and 6 lines; the dot
  overlay.clear()
  expect([drawings().within.length, drawings().onTop.length]).toEqual([0, 0])
})

test('dashes measure nine pixels wherever the line is', () => {
  const { overlay, viewport } = t.editor
  const far = vec3(0, 80, 0)
  overlay.line(far, vec3(5, 80, 0), 'red', { dashed: true })
  const { dashSize, gapSize } = (drawings().within[0] as LineSegments2).material as LineMaterial
  expect(dashSize / viewport.worldPerPixel(far)).toBeCloseTo(9)
  expect(gapSize / dashSize).toBeCloseTo(0.7)
})
