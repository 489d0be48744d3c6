import { expect, test } from 'vitest'
import { houseInstancesIn } from '../../arch/house/readHouse'
import { deleteInstance } from '../../model/assembly/instances'
import { readProjectDocument } from '../../model/project/read'
import { documentText } from '../../model/project/testing'
import { housePlatform } from './housePlatform'
import { listExcavations } from './lookup'
import { applyImplantation, seatHouse } from './seating'
import { addHouse, modelWithPlot } from './testing/plots'

const SLOPE = { rise: 0.1, direction: 1 }

test('a house keeps its platform when the project is opened again', () => {
  const model = modelWithPlot(SLOPE)
  const house = addHouse(model, { area: 100 })
  seatHouse(model, house)
  const platform = housePlatform(model, house)!
  const { model: reopened } = readProjectDocument(JSON.parse(documentText(model)))
  const [same] = houseInstancesIn(reopened)
  expect(housePlatform(reopened, same!)).toEqual({ ...platform, houseId: same })
})

test('seated again, a house stays as it is; its platform goes with it', () => {
  const model = modelWithPlot(SLOPE)
  const house = addHouse(model, { area: 100 })
  const first = seatHouse(model, house)
  const platform = housePlatform(model, house)
  expect(seatHouse(model, house)).toEqual(first)
  expect(housePlatform(model, house)).toEqual(platform)
  model.transact('delete', () => deleteInstance(model, house))
  const next = addHouse(model, { area: 100 })
  seatHouse(model, next)
  expect(listExcavations(model)).toEqual([{ ...platform, id: 'x2', houseId: next }])
})

test('each step is undone alone', () => {
  const model = modelWithPlot(SLOPE)
  const [left, right] = [addHouse(model, { area: 80 }, [-24, -5]), addHouse(model, { area: 80 }, [9, -5])]
  const steps = [
    () => seatHouse(model, left),
    () => seatHouse(model, right),
    () => applyImplantation(model, 'socle'),
    () => applyImplantation(model, 'platform'),
    () => model.transact('delete', () => deleteInstance(model, left)),
    () => seatHouse(model, right),
  ]
  const states = steps.map((step) => {
    const before = documentText(model)
    step()
    return before
  })
  for (const state of states.toReversed()) {
    model.undo()
    expect(documentText(model) === state).toBe(true)
  }
})
