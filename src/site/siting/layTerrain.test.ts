/** The real plot comes under a house that was drawn before. */
import { beforeEach, expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { normalizeHouseProgram } from '../../arch/house/program/normalizeHouseProgram'
import { housePlace } from '../../arch/house/readHouse'
import type { HouseBrief } from '../../arch/house/records'
import { invertMat4, multiplyMat4 } from '../../geometry/mat4'
import { planPolygonsOverlap, rectPolygon } from '../../geometry/plan/planPolygons'
import { polygonCentroid } from '../../geometry/polygon'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { runGardenAction } from '../garden/actions/run'
import { readReachedDoors } from '../garden/barredDoors'
import { analyzeGardenSite } from '../garden/site'
import { gardenContext } from '../garden/testing/gardenPlots'
import { insertFreeObject } from '../objects/insertFreeObject'
import { surfaceAt } from '../objects/surfaceAt'
import { describeScene } from '../scene/describeScene'
import { BUILDING } from '../terrain/testing/plots'
import { tAiSite } from '../texts'
import { buildHouseOnSite } from './buildHouseOnSite'
import { layTerrain } from './layTerrain'
import { type PlotForm, plotAtStreet, SIDES } from './testing/streetPlots'

const GARAGE = normalizeHouseProgram({
  name: 'Garage',
  levels: [{ rooms: [{ name: 'Garage', usage: 'garage', rect: [0, 0, 3.6, 6] }] }],
})

let model: Model
beforeEach(() => {
  model = new Model()
})

const build = (brief: HouseBrief) =>
  model.transact(
    'house',
    () => buildHouseOnSite(model, planHouse({ levels: 1, terrace: false, ...brief })).id,
  )

const lay = (side: number, form: PlotForm, buildings: [number, number, number, number][] = []) =>
  model.transact('plot', () =>
    layTerrain(model, {
      ...plotAtStreet(side, form).plot,
      buildings: buildings.map((rect, k) => ({ ...BUILDING, id: `b${k}`, ring: rectPolygon(rect) })),
    }),
  )

const reachedGarages = () => readReachedDoors(model).filter(({ to }) => to === 'garage')

test.each(SIDES)(
  'house and pool stand beside the old building, and cars get to the garage from the street at side %i',
  (side) => {
    build({ area: 90, garage: false, pool: false })
    model.transact('beside', () => {
      runGardenAction(gardenContext(model), { type: 'pool' })
      buildHouseOnSite(model, GARAGE)
    })
    const { beyond, advice } = lay(side, [34, 38, 0], [[-5, -4, 5, 4]])
    const { pools, houseFootprints } = analyzeGardenSite(model)
    const [old] = describeScene(model).terrain!.buildings
    expect([...houseFootprints, ...pools].filter((ring) => planPolygonsOverlap(ring, old!))).toEqual([])
    expect(reachedGarages()).toHaveLength(1)
    expect([beyond, advice]).toEqual([[], []])
  },
)

test.each([
  { name: 'that no car reaches is told', side: 0, isReached: false },
  { name: 'that cars reach is not', side: 2, isReached: true },
])('of a garage in the house, one $name', ({ side, isReached }) => {
  build({ area: 90, garage: true, pool: false })
  const { advice } = lay(side, [20, 30, 0])
  expect(reachedGarages()).toHaveLength(isReached ? 1 : 0)
  expect(advice).toEqual(isReached ? [] : [tAiSite('noDrive')])
})

test('the first of two houses stays beside the larger one as it was', () => {
  const [first, larger] = [80, 140].map((area) => build({ area, garage: false, pool: false })) as [
    string,
    string,
  ]
  const beside = () => multiplyMat4(invertMat4(housePlace(model, larger))!, housePlace(model, first))
  const before = beside()
  lay(0, [60, 50, 0])
  expect(beside()).toEqual(before.map((value) => expect.closeTo(value)))
})

const AT_HOUSE = ['Terrasse', 'Table de jardin']
test.each<{ where: string; form: PlotForm; beyond: string[]; advice: string[] }>([
  { where: 'beyond the plot', form: [26, 30, 0], beyond: AT_HOUSE, advice: [] },
  {
    where: 'in an old building',
    form: [18, 30, 0],
    beyond: [],
    advice: [tAiSite('beyondPlot', { names: AT_HOUSE.join(', ') })],
  },
])(
  'a terrace stays at its house with its table, and one reads that they are $where',
  ({ form, beyond, advice }) => {
    build({ area: 80, garage: false, pool: false })
    const table = model.transact('terrace', () => {
      runGardenAction(gardenContext(model), { type: 'terrace', side: 'back' })
      const [x, y] = polygonCentroid(analyzeGardenSite(model).terraces[0]!)
      return insertFreeObject(model, ROOT_ID, 'table', vec3(x, y, surfaceAt(model, x, y)))
    })
    const places = () => [analyzeGardenSite(model).terraces, model.instance(table.id).transform.slice(12, 14)]
    const before = places()
    const laid = lay(0, form, [[-5, -4, 5, 4]])
    expect(places()).toEqual(before)
    expect([laid.beyond.map(({ name }) => name), laid.advice]).toEqual([beyond, advice])
  },
)
