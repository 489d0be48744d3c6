import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { houseProgramBounds } from '../../arch/house/program/programBounds'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { Model } from '../../model/document/model'
import { buildTerrainModel } from './build'
import { seatHouse } from './seating'
import { addHouse, plotResult } from './testing/plots'

const BRIEF = { area: 100, levels: 1, terrace: true }

/** In the garden of a house that fills the plot's width but for `beside` on either hand. */
function gardenSteps(rise: number, beside: number): string[] {
  const model = new Model()
  const [x0, , x1] = houseProgramBounds(planHouse(BRIEF, [0, 0]))
  const ring = rectPolygon([x0 - beside, -30, x1 + beside, 20])
  const result = plotResult({ rise, direction: Math.PI / 2 })
  buildTerrainModel(model, { ...result, parcels: [{ id: 'p', label: 'A 1', area: 500, ring }] })
  const house = addHouse(model, BRIEF, [0, 0])
  model.transact('seat', () => seatHouse(model, house))
  return [...model.definitions.values()].map(({ name }) => name).filter((name) => /jardin|garden/i.test(name))
}

test('where a house fills the width of its plot, steps lead from its terrace into the garden, down or up', () => {
  expect(gardenSteps(0.15, 1)).toHaveLength(1)
  expect(gardenSteps(-0.15, 1)).toHaveLength(1)
  expect(gardenSteps(0.15, 6)).toEqual([])
})
