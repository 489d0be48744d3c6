import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import type { HousePlace } from '../terrain/plotSearch'
import { addHouse, modelWithPlot } from '../terrain/testing/plots'
import { buildHouseOnSite } from './buildHouseOnSite'
import { seatWhereReached } from './seatReachable'

const placeAt = (x: number): HousePlace => ({
  origin: [x, -3],
  turn: 0,
  isOnPlot: true,
  beyond: 0,
  cramped: 0,
  isRoofBeyond: false,
})

test('a house that is shut in at ten places goes to the eleventh', () => {
  const model = modelWithPlot({ rise: 0 })
  addHouse(model, { area: 200, levels: 1 })
  const house = addHouse(model, { area: 40, pool: false })
  const free = placeAt(25)
  const places = [...Array.from({ length: 10 }, () => placeAt(-6)), free]
  const { place, unreached } = model.transact('seat', () => seatWhereReached(model, house, places))
  expect(place).toBe(free)
  expect(unreached).toEqual([])
})

test('where people walk away from the steps, only the path is missing', () => {
  const model = modelWithPlot({ rise: 0.25 }, { plot: 24 })
  const briefs = [
    { area: 100, garage: true, pool: false, levels: 1 },
    { area: 60, pool: false, terrace: false },
  ]
  const built = briefs.map((brief) =>
    model.transact('house', () => buildHouseOnSite(model, planHouse(brief))),
  )
  expect(built[1]!.unreached).toEqual(['path'])
})
