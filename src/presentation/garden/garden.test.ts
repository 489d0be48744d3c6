// @vitest-environment jsdom
import { MeshStandardMaterial } from 'three'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { planHouse } from '../../arch/house/planner/planHouse'
import { createTestEditor, type TestEditor } from '../../editor/testing/testEditor'
import { vec3 } from '../../geometry/vec3'
import { ROOT_ID } from '../../model/document/model'
import { createPart } from '../../model/solids/createPart'
import { describeScene } from '../../site/scene/describeScene'
import { createPresentationStore } from '../../store/presentationStore'
import type { PresentationMaterialLibrary } from '../looks/PresentationMaterialLibrary'
import { Presentation } from '../Presentation'

let t: TestEditor
let presentation: Presentation
beforeEach(() => {
  t = createTestEditor()
  presentation = new Presentation(t.editor, createPresentationStore())
  const material = new MeshStandardMaterial()
  presentation.looks = { look: () => material } as unknown as PresentationMaterialLibrary
  t.editor.model.transact('', () => buildHouseModel(t.editor.model, ROOT_ID, planHouse({ area: 110 })))
  presentation.info = describeScene(t.editor.model)
})
afterEach(() => t.close())

const addBox = (type: string, from: [number, number, number], size: [number, number, number]) =>
  t.editor.model.transact('', () => {
    const part = createPart(t.editor.model, ROOT_ID, { name: type, meta: { type } })
    part.build.box(vec3(...from), vec3(from[0] + size[0], from[1] + size[1], from[2] + size[2]))
    return part
  })

const gardenOf = () => {
  presentation.buildGarden('legere')
  return presentation.landscape!
}

test('only what one can bump into is kept clear, not the plate that the house stands on', () => {
  const garden = gardenOf()
  expect(garden.paths.map(({ kind }) => kind)).toContain('entree')
  expect(garden.hedges.length).toBeGreaterThan(80)
  addBox('ground', [-20, -20, -0.1], [50, 50, 0.1])
  addBox('network', [-20, -20, 0], [50, 50, 0.1])
  addBox('garden-lawn', [-20, -20, 0], [50, 50, 0.1])
  addBox('sail', [-20, -20, 2.6], [50, 50, 0.1])
  expect(presentation.otherObstacles()).toEqual([])
  expect(gardenOf()).toEqual(garden)

  const shed = addBox('shed', [-9, 2, 0], [3, 2, 2.2])
  expect(presentation.otherObstacles()).toEqual([
    [
      [-9, 2],
      [-6, 2],
      [-6, 4],
      [-9, 4],
    ],
  ])
  t.editor.model.transact('', () => t.editor.model.updateInstance(shed.inst.id, { hidden: true }))
  expect(presentation.otherObstacles()).toEqual([])
})

test('each garden takes the place of the one before', () => {
  for (const level of ['legere', 'aucune', 'genereuse'] as const) presentation.buildGarden(level)
  const { dressing, turf, root } = presentation
  expect(root.children).toEqual([dressing?.group, turf?.mesh])
})
