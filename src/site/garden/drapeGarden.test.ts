import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { multiplyMat4, placementMat4 } from '../../geometry/mat4'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { polygonCentroid } from '../../geometry/polygon'
import { vec3 } from '../../geometry/vec3'
import { ROOT_ID } from '../../model/document/model'
import { faceArea } from '../../model/faces/queries'
import { createPart } from '../../model/solids/createPart'
import { solidOf } from '../objects/heldTogether'
import { insertFreeObject } from '../objects/insertFreeObject'
import { distanceToNearest } from '../scene/ringDistance'
import { buildHouseOnSite } from '../siting/buildHouseOnSite'
import { deleteExcavation } from '../terrain/excavations'
import { groundHeightAt, originOf, requireTerrain } from '../terrain/lookup'
import { applyImplantation, digExcavation } from '../terrain/seating'
import { modelWithPlot } from '../terrain/testing/plots'
import { runGardenAction } from './actions/run'
import { GARDEN_ELEMENTS } from './elements'
import { analyzeGardenSite } from './site'
import { standingHeight } from './siteHeights'
import { gardenContext, seededPlot } from './testing/gardenPlots'
import { gardenElementsIn, groundFaults } from './testing/groundFaults'

const BRIEF = { pool: false, terrace: false, garage: true }
const ALL = { terrace: true, pool: true, spa: true, vegetable: true, fence: true, bbq: true }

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

test('things on a slope stand on it whatever platforms the houses get: not one is in the earth or in the air', () => {
  const model = modelWithPlot({ rise: 0.2, direction: 1 }, { size: 90, plot: 56 })
  const barbecues = model.transact('houses', () => {
    for (let k = 0; k < 2; k++) buildHouseOnSite(model, planHouse({ area: 80, levels: 1, pool: false }))
    const site = analyzeGardenSite(model)
    return Array.from(
      { length: 400 },
      (_, k): PlanPoint => [2.5 * (k % 20) - 24, 2.5 * Math.floor(k / 20) - 24],
    )
      .filter((p) => distanceToNearest(p, site.houseFootprints) > 3)
      .map((p) => insertFreeObject(model, ROOT_ID, 'bbq', vec3(...p, standingHeight(site, ...p, 0.5))).id)
  })
  const offGround = () =>
    barbecues.flatMap((id) => {
      const { definitionId, transform } = model.instance(id)
      const { outline, bottom } = solidOf(model, definitionId, transform)!
      const ground = [polygonCentroid(outline), ...outline].map((p) => groundHeightAt(model, ...p)!)
      const by = Math.max(Math.min(...ground) - bottom, bottom - Math.max(...ground))
      return by > 0.02 ? [by] : []
    })
  expect(offGround()).toEqual([])
  for (const mode of ['socle', 'platform'] as const) {
    applyImplantation(model, mode)
    expect([mode, offGround()]).toEqual([mode, []])
  }
})

test('a pit opens the lawn, and the hedge goes down into it; filled again, both are as before', () => {
  const { model } = seededPlot(8, { slope: 0.02, area: 1100, brief: BRIEF })
  model.transact('garden', () => runGardenAction(gardenContext(model), { type: 'garden' }))
  const meshOf = (title: RegExp) =>
    model.def(gardenElementsIn(model).find(({ name }) => title.test(name))!.definitionId).mesh
  const lawnArea = () => {
    const mesh = meshOf(/^Pelouse/)
    return [...mesh.faces.values()].reduce((sum, face) => sum + faceArea(mesh, face), 0)
  }
  const hedgeFoot = () => Math.min(...[...meshOf(/^Haie/).points()].map(({ z }) => z))
  const before = [lawnArea(), hedgeFoot()]
  const [[x, y]] = analyzeGardenSite(model).parcel as [PlanPoint]
  const [tx, ty] = originOf(requireTerrain(model))
  const ring = rectPolygon([x - tx - 3, y - ty - 3, x - tx + 3, y - ty + 3])
  const { id } = digExcavation(model, { ring, depth: 2 })
  expect(lawnArea()).toBeLessThan(before[0]! - 5)
  expect(hedgeFoot()).toBeLessThan(before[1]! - 1)
  expect(groundFaults(model)).toEqual([])
  deleteExcavation(model, id)
  expect([lawnArea(), hedgeFoot()]).toEqual(before.map((value) => expect.closeTo(value, 1)))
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
