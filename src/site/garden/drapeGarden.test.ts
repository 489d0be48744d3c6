import { expect, test } from 'vitest'
import { multiplyMat4, placementMat4 } from '../../geometry/mat4'
import { vec3 } from '../../geometry/vec3'
import { ROOT_ID } from '../../model/document/model'
import { createPart } from '../../model/solids/createPart'
import { applyImplantation } from '../terrain/seating'
import { runGardenAction } from './actions/run'
import { GARDEN_ELEMENTS } from './elements'
import { gardenContext, seededPlot } from './testing/gardenPlots'
import { gardenElementsIn, groundFaults } from './testing/groundFaults'

const BRIEF = { pool: false, terrace: false, garage: true }
const ALL = { terrace: true, pool: true, spa: true, vegetable: true, fence: true }

test.each([1, 5, 8])('all that a garden holds follows the ground under a house: %i', (seed) => {
  const { model } = seededPlot(seed, { slope: 0.1, area: 1500, brief: BRIEF })
  model.transact('garden', () => runGardenAction(gardenContext(model), { type: 'garden', ...ALL }))
  expect(groundFaults(model)).toEqual([])
  applyImplantation(model, 'socle')
  expect(groundFaults(model)).toEqual([])
  model.transact('by hand', () => {
    for (const { id, transform } of gardenElementsIn(model)) {
      model.updateInstance(id, { transform: multiplyMat4(placementMat4(vec3(1, 0.5), 3), transform) })
    }
  })
  applyImplantation(model, 'platform')
  expect(groundFaults(model)).toEqual([])
})

test('a damaged record keeps no house from its ground, and what it was drawn as stays', () => {
  const { model } = seededPlot(5, { slope: 0.1, brief: BRIEF })
  const parts = model.transact('damage', () =>
    Object.keys(GARDEN_ELEMENTS).flatMap((type) =>
      [{}, { points: 'none', outline: [[0]], outer: null, plan: {}, holes: 1 }].map((fields) => {
        const { def, build } = createPart(model, ROOT_ID, { name: type, meta: { type, ...fields } })
        build.prism([vec3(), vec3(1, 0), vec3(0, 1)], 0, 1, 'bois-pin')
        return def
      }),
    ),
  )
  expect(applyImplantation(model, 'socle')).toBe(1)
  model.transact('lawn', () => runGardenAction(gardenContext(model), { type: 'lawn' }))
  expect(parts.map(({ mesh }) => mesh.faces.size)).toEqual(parts.map(() => 5))
})
