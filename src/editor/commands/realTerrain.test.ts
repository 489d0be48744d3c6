// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { houseInstancesIn, readHouseProgram } from '../../arch/house/readHouse'
import { setLanguage } from '../../i18n/language'
import { ringsOverlap } from '../../site/engine/rings'
import { houseFootprintOnTerrain } from '../../site/terrain/houseOnTerrain'
import { findTerrain } from '../../site/terrain/lookup'
import { lawnsOfHouse } from '../../site/terrain/settleHouses'
import { addTerrain, plotResult } from '../../site/terrain/testing/plots'
import { createTestEditor, type TestEditor } from '../testing/testEditor'

let t: TestEditor
beforeEach(() => {
  setLanguage('en')
  t = createTestEditor()
})
afterEach(() => t.close())

const PHOTO = { dataUrl: 'data:image/jpeg;base64,AA==', x0: -60, y0: -60, w: 120, h: 120 }
const HOUSE = planHouse({ area: 70, levels: 1, name: 'Les Pins' })
const buildHouseAt = (x: number, y: number) => {
  t.editor.buildHouse(HOUSE)
  const { model } = t.editor
  const id = houseInstancesIn(model).at(-1)!
  const { transform } = model.instance(id)
  const moved = [...transform]
  ;[moved[12], moved[13]] = [x, y]
  model.transact('move', () => model.updateInstance(id, { transform: moved as never }))
  return id
}

test('a terrain takes the place of the one before, with its photo', () => {
  const { editor } = t
  const { model } = editor
  const [definitions, materials] = [model.definitions.size, model.materials.size]
  expect(editor.buildRealTerrain({ ...plotResult({ rise: 0.1 }), image: PHOTO })).toBe(true)
  expect(t.toast()).toBe(
    'Real terrain created · 6,400 m² · level difference 8 m · average slope 10% towards the west',
  )
  const sizes = () => [model.definitions.size - definitions, model.materials.size - materials]
  const first = sizes()
  editor.buildRealTerrain({ ...plotResult({ rise: 0 }), image: PHOTO })
  expect(t.toast()).toBe('Real terrain created · 6,400 m² · level difference 0 m · average slope 0%')
  expect(sizes()[1]).toBe(first[1])
  expect(model.root.instances.size).toBe(1)
  editor.undo()
  expect([sizes(), findTerrain(model)?.meta.stats.drop]).toEqual([first, 8])
})

test('houses that were there move onto the plot side by side, without their lawn plates', () => {
  const { editor } = t
  const houses = [buildHouseAt(-5, -4), buildHouseAt(60, -4), buildHouseAt(120, 30)]
  const { model } = editor
  const places = () => houses.map((id) => readHouseProgram(model, id)?.origin)
  const before = places()
  expect(houses.every((id) => lawnsOfHouse(model, id).length === 1)).toBe(true)
  editor.buildRealTerrain(plotResult({ rise: 0.05 }))
  expect(t.toast()).toContain('3 houses set on the terrain')
  expect(places()[0]).toEqual(before[0])
  expect(houses.flatMap((id) => lawnsOfHouse(model, id))).toEqual([])
  const [a, b, c] = houses.map((id) => houseFootprintOnTerrain(model, id)!)
  expect([ringsOverlap(a!, b!), ringsOverlap(b!, c!), ringsOverlap(a!, c!)]).toEqual([false, false, false])

  editor.undo()
  expect([places(), findTerrain(model)]).toEqual([before, null])
})

test('without room for one more, a house stays where it is', () => {
  const { editor } = t
  const [, beside] = [buildHouseAt(-5, -4), buildHouseAt(15, -4)]
  editor.buildRealTerrain(plotResult({ rise: 0 }, { plot: 18 }))
  expect(readHouseProgram(editor.model, beside)?.origin).toEqual([15, -4])
})

test('a terrain that cannot be built changes nothing', () => {
  const { editor } = t
  addTerrain(editor.model, { rise: 0.1 })
  const { revision } = editor.model
  expect(editor.buildRealTerrain({ ...plotResult({ rise: 0 }), parcels: null as never })).toBe(false)
  expect(t.toast()).toMatch(/^Could not create the terrain: /)
  expect(findTerrain(editor.model)?.meta.stats.drop).toBe(8)
  expect(editor.model.revision).toBe(revision)
})
