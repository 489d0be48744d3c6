// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addStyledOpening } from '../../arch/edits/openings'
import { describeWandTarget, wandTargetHighlight } from '../../arch/edits/targetViews'
import { buildHouseModel } from '../../arch/house/build/buildHouseModel'
import { planHouse } from '../../arch/house/planner/planHouse'
import { vec3 } from '../../geometry/vec3'
import { setLanguage } from '../../i18n/language'
import { ROOT_ID } from '../../model/document/model'
import { createWall } from '../../model/primitives/solids'
import { getWandTarget, wandStore } from '../state/wandStore'
import { createTestEditor, type TestEditor } from '../testing/testEditor'

let t: TestEditor
beforeEach(() => {
  setLanguage('fr')
  t = createTestEditor()
})
afterEach(() => t.close())

/** 6 m from west to east, with a window in its middle. */
function drawWall() {
  const { model } = t.editor
  return model.transact('', () => {
    const wall = createWall(model, ROOT_ID, { from: vec3(), to: vec3(6), height: 2.5, thickness: 0.2 })
    model.updateInstance(wall.id, { name: 'Mur jardin' })
    addStyledOpening(model, wall.id, { style: 'window', center: 3 })
    return wall.id
  })
}

test('a wall, its window and its end are picked, named and marked', () => {
  const id = drawWall()
  t.editor.zoomExtents()
  t.user.tool('aiwand')
  t.user.move([1, -0.1, 1])
  expect(t.editor.store.getState().inference?.label).toBe('Mur · mur jardin, côté sud · 6,00 m')
  expect(getWandTarget(t.editor)).toBeNull()
  t.user.click([1, -0.1, 1])
  expect(getWandTarget(t.editor)).toMatchObject({ kind: 'wall', side: 'front', path: [id] })
  expect(t.editor.store.getState().hint).toContain('dites à l’IA quoi faire')
  t.user.click([3, 0, 1.5])
  const target = getWandTarget(t.editor)!
  expect(target).toMatchObject({ kind: 'opening', short: 'Fenêtre · 1,20 m' })
  expect(wandTargetHighlight(t.editor.model, target).faces[0]?.ids).toHaveLength(4) // the reveals, not the wall
  expect(describeWandTarget(t.editor.model, target)).toMatchObject({
    name: 'Mur jardin',
    wall: { length: 6, height: 2.5, facing: 'sud', exterior: false, openings: [{ kind: 'window' }] },
    opening: { position: 3, width: 1.2, height: 1.25, sill: 0.95, label: 'fenêtre' },
  })
  expect(wandStore(t.editor).getState().picks).toBe(2)
  t.user.key('Escape')
  expect(getWandTarget(t.editor)).toBeNull()
})

test('what was picked follows the model: a window that is undone leaves its wall, a wall that goes leaves nothing', () => {
  const { model } = t.editor
  const id = model.transact('', () => {
    return createWall(model, ROOT_ID, { from: vec3(), to: vec3(6), height: 2.5, thickness: 0.2 }).id
  })
  model.transact('', () => addStyledOpening(model, id, { style: 'window', center: 3 }))
  t.editor.zoomExtents()
  t.user.tool('aiwand')
  t.user.click([3, 0, 1.5])
  expect(getWandTarget(t.editor)?.kind).toBe('opening')
  model.undo()
  expect(getWandTarget(t.editor)?.kind).toBe('wall')
  model.undo()
  expect(getWandTarget(t.editor)).toBeNull()
})

test('of a house, a click takes the façade, the roof slope or a window; with Shift the house; another project, nothing', () => {
  const { model } = t.editor
  buildHouseModel(
    model,
    ROOT_ID,
    planHouse({ area: 100, levels: 1, roof: 'gable', look: 'classic' } as never),
  )
  t.editor.zoomExtents()
  t.user.tool('aiwand')
  const kinds = new Set<string>()
  for (let x = 0.5; x < 12; x += 0.5) {
    for (const z of [0.8, 1.6, 3.2]) {
      t.user.click([x, 0, z])
      const target = getWandTarget(t.editor)
      if (!target) continue
      kinds.add(target.kind)
      expect(target.label).not.toMatch(/undefined|\{/)
      expect(() => describeWandTarget(model, target)).not.toThrow()
    }
  }
  expect([...kinds]).toEqual(expect.arrayContaining(['wall', 'opening', 'roof']))
  t.user.click([5, 0, 1], { shift: true })
  expect(getWandTarget(t.editor)).toMatchObject({ kind: 'house', label: expect.stringContaining('1 niveau') })
  t.editor.newDocument()
  expect(getWandTarget(t.editor)).toBeNull()
})
