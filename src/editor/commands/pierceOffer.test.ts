// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { vec3 } from '../../geometry/vec3'
import { setLanguage } from '../../i18n/language'
import { ROOT_ID } from '../../model/document/model'
import { createWall } from '../../model/primitives/solids'
import { insertFreeObject } from '../../site/objects/insertFreeObject'
import { selectInstances } from '../selection'
import { createTestEditor } from '../testing/testEditor'

test('a garage door moved to a wall can be cut into it, and undone', () => {
  setLanguage('fr')
  const t = createTestEditor()
  const { editor, user } = t
  const { model } = editor
  const [wall, door] = model.transact('', () => [
    createWall(model, ROOT_ID, { from: vec3(), to: vec3(5), height: 2.5, thickness: 0.2 }).id,
    insertFreeObject(model, ROOT_ID, 'garage-door', vec3(2, -3)).id,
  ])
  selectInstances(editor, [door!])
  user.tool('move')
  const moveBy = (length: string, ctrl = false) => {
    user.click([0, -5], { ctrl })
    user.move([0, -4])
    user.type(length)
  }
  moveBy('0.5m')
  expect(t.toast()).toBeNull()
  moveBy('2.3m')
  expect(t.toast()).toBe('Porte de garage contre un mur : la percer dans ce mur ?')

  const { action } = editor.store.getState().toast!
  action!.run()
  expect(t.toast()).toBe('Porte de garage percée dans le mur (2,40 × 2,00 m).')
  expect(model.undoLabel).toBe('Percer : porte de garage')
  expect(listWallOpenings(model, wall!)).toHaveLength(1)
  action!.run() // a second click comes too late
  editor.undo()
  expect(listWallOpenings(model, wall!)).toEqual([])
  expect(model.hasInstance(door!)).toBe(true)
  t.close()
})
