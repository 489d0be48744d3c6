import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { isInsideRing } from '../../geometry/polygon'
import { Model } from '../../model/document/model'
import { buildHouseOnSite } from '../siting/buildHouseOnSite'
import { runGardenAction } from './actions/run'
import { readGardenRecord } from './elements'
import type { GardenAction } from './records'
import { analyzeGardenSite } from './site'
import { gardenContext } from './testing/gardenPlots'

const GARDENS: { garden: string; action: GardenAction; origin: [number, number]; isHome: boolean }[] = [
  { garden: 'a hedged garden', action: { type: 'garden' }, origin: [18, -9], isHome: true },
  { garden: 'a garden with a pool', action: { type: 'garden', pool: true }, origin: [18, -9], isHome: true },
  { garden: 'a lawn', action: { type: 'lawn' }, origin: [0, 0], isHome: true },
  {
    garden: 'a small lawn',
    action: {
      type: 'lawn',
      points: [
        [0, 0],
        [5, 0],
        [0, 5],
      ],
    },
    origin: [9, 0],
    isHome: false,
  },
]
test.each(GARDENS)('a house that comes after $garden stands in it: $isHome', ({ action, origin, isHome }) => {
  const model = new Model()
  model.transact('garden', () => runGardenAction(gardenContext(model), action))
  const program = planHouse({ area: 110, garage: true, pool: false }, origin)
  model.transact('house', () => buildHouseOnSite(model, program))
  const [lawn] = [...model.root.instances.values()].flatMap((instance) => {
    return readGardenRecord(model, instance, 'garden-lawn') ?? []
  })
  const { houseFootprints, pools } = analyzeGardenSite(model)
  const isAround = [...houseFootprints, ...pools].flat().every(([x, y]) => isInsideRing(x, y, lawn!.outer))
  expect(isAround).toBe(isHome)
})
