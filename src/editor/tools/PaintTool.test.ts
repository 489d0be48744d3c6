// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { houseFacadeMaterial, houseRoofMaterial } from '../../arch/edits/finishes'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { planHouse } from '../../arch/house/planner/planHouse'
import type { Vec3 } from '../../geometry/vec3'
import { setLanguage } from '../../i18n/language'
import { ROOT_ID } from '../../model/document/model'
import { definitionTypeOf } from '../../model/document/partMeta'
import { resolveMaterial } from '../../model/materials/resolve'
import { createTestEditor, type TestEditor } from '../testing/testEditor'

let t: TestEditor
let house: string
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
  const program = planHouse({ area: 100, levels: 1, roof: 'gable', shutters: 'bleu', look: 'traditionnelle' })
  house = buildHouseModel(t.editor.model, ROOT_ID, program).id
  t.editor.camera.fit(t.editor.renderer.bounds, 'iso', false)
  t.user.tool('paint')
})
afterEach(() => t.close())

/** A place on the first part of this type that is seen. */
function partInView(
  type: string,
  isWanted = (_normal: Vec3, _own: string | null) => true,
): readonly [number, number, number] {
  const { model, renderer, viewport } = t.editor
  for (let y = 100; y < 700; y += 7) {
    for (let x = 100; x < 1100; x += 7) {
      const hit = renderer.pickFace(viewport.ray(x, y))
      if (!hit || definitionTypeOf(model, hit.defId) !== type) continue
      if (isWanted(hit.normal, model.def(hit.defId).mesh.face(hit.faceId).material)) {
        return [hit.point.x, hit.point.y, hit.point.z]
      }
    }
  }
  throw new Error(`no ${type} in view`)
}

const paintWith = (paintMaterial: string) => t.editor.store.setState({ paintMaterial, paintDraft: null })

/** What the face at a place shows. */
function shownAt(place: readonly [number, number, number]): string | null {
  const { model, renderer, viewport } = t.editor
  const { x, y } = viewport.toScreen({ x: place[0], y: place[1], z: place[2] })
  const hit = renderer.pickFace(viewport.ray(x, y))!
  const own = model.def(hit.defId).mesh.face(hit.faceId).material
  return own ?? hit.path.reduceRight<string | null>((found, id) => found ?? model.instance(id).material, null)
}

test.each([
  ['wall', 'brique'],
  ['shutters', 'bois-noyer'],
  ['roof', 'ardoise'],
  ['glazing', 'bois-chene'],
])('a click on a part of a house paints it: %s', (type, material) => {
  const place = partInView(type, (_, own) => own === null) // no gable, no pane
  const before = [houseFacadeMaterial(t.editor.model, house), houseRoofMaterial(t.editor.model, house)]
  paintWith(material)
  t.user.click(place)
  expect(shownAt(place)).toBe(material)
  t.editor.undo()
  expect(shownAt(place)).not.toBe(material)
  expect([houseFacadeMaterial(t.editor.model, house), houseRoofMaterial(t.editor.model, house)]).toEqual(
    before,
  )
})

test('with Shift the whole house: roofing goes to the roof, anything else to the façades', () => {
  const { model } = t.editor
  const place = partInView('wall')
  paintWith('ardoise')
  t.user.click(place, { shift: true })
  expect(houseRoofMaterial(model, house)).toBe('ardoise')
  expect(houseFacadeMaterial(model, house)).not.toBe('ardoise')
  paintWith('brique')
  t.user.click(place, { shift: true })
  expect(houseFacadeMaterial(model, house)).toBe('brique')
  expect(resolveMaterial(model, houseRoofMaterial(model, house))?.category).toBe('Toitures')
})

test('a gable is wall, not roofing: it is painted with the façade below', () => {
  const place = partInView('roof', ({ x, z }, own) => Math.abs(z) < 0.1 && x > 0.9 && own !== 'ral-9016')
  const below = partInView('wall', ({ x }) => x > 0.9)
  paintWith('brique')
  t.user.click(place)
  expect([shownAt(place), shownAt(below)]).toEqual(['brique', 'brique'])
  expect(houseRoofMaterial(t.editor.model, house)).not.toBe('brique')
})

test('locked houses stay as they are, and say why', () => {
  const { model } = t.editor
  const place = partInView('wall')
  model.transact('', () => model.updateInstance(house, { locked: true }))
  const before = model.revision
  paintWith('brique')
  t.user.click(place)
  expect(model.revision).toBe(before)
  expect(t.toast()).toBeTruthy()
})
