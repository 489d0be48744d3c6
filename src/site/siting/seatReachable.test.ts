import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import type { HouseBrief } from '../../arch/house/records'
import { translationXYZ } from '../../geometry/mat4'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { pointAhead } from '../../geometry/plan/planVectors'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import { readReachedDoors } from '../garden/barredDoors'
import { analyzeGardenSite, siteAround } from '../garden/site'
import { terrainAround } from '../garden/testing/gardenPlots'
import { insertFreeObject } from '../objects/insertFreeObject'
import { describeHouse } from '../scene/describeHouse'
import { buildTerrainModel } from '../terrain/build'
import type { HousePlace } from '../terrain/plotSearch'
import { addHouse, modelWithPlot } from '../terrain/testing/plots'
import { buildHouseOnSite, type HouseOnSiteOptions } from './buildHouseOnSite'
import { seatWhereReached } from './seatReachable'
import { siteHouseProgram } from './siteHouse'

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

test('a house does not stand before the garage of another one, unless it would stand on the neighbour’s land', () => {
  const model = modelWithPlot({ rise: 0 })
  const first = addHouse(model, { area: 100, garage: true, levels: 1 })
  const house = addHouse(model, { area: 40, pool: false })
  const { garage } = siteAround(analyzeGardenSite(model), describeHouse(model, first)!)
  const [x, y] = pointAhead(garage!.point, garage!.outward, 8)
  const before: HousePlace = { ...placeAt(0), origin: [x - 4, y - 3] }
  const reached = readReachedDoors(model, [house])
  const placeAmong = (...places: HousePlace[]) =>
    model.transact('seat', () => seatWhereReached(model, house, places, reached)).place
  expect(placeAmong(before, placeAt(25)).origin[0]).toBe(25)
  expect(placeAmong(before, { ...placeAt(25), beyond: 0.5 })).toBe(before)
})

test.each([
  { name: 'stays where a car stands before its garage', kind: 'car', last: 0 },
  { name: 'moves on where a shed stands before its garage', kind: 'shed', last: 1 },
] as const)('a house $name', ({ kind, last }) => {
  const model = modelWithPlot({ rise: 0 })
  const house = addHouse(model, { area: 100, garage: true, levels: 1, pool: false })
  const places = [placeAt(-8), placeAt(18)]
  const seat = () => model.transact('seat', () => seatWhereReached(model, house, places))
  expect(seat().place).toBe(places[0])
  const { garage } = siteAround(analyzeGardenSite(model), describeHouse(model, house)!)
  const things = model.transact('things', () => [
    insertFreeObject(model, ROOT_ID, kind, vec3(...pointAhead(garage!.point, garage!.outward, 4))),
    insertFreeObject(model, ROOT_ID, 'car', vec3(0, 30)),
    model.updateInstance(insertFreeObject(model, ROOT_ID, 'car', vec3(5, 30)).id, { hidden: true }),
  ])
  expect(seat().place).toBe(places[last])
  expect(things.map(({ id }) => model.instance(id).hidden)).toEqual([false, false, true])
})

test('where people walk away from the steps, only the path is missing', () => {
  const model = modelWithPlot({ rise: 0.25 }, { plot: 24 })
  const addHouseOnSite = (brief: HouseBrief, options?: HouseOnSiteOptions) =>
    model.transact('house', () => buildHouseOnSite(model, planHouse(brief), options))
  addHouseOnSite({ area: 100, garage: true, pool: false, levels: 1 })
  const { unreached } = addHouseOnSite(
    { area: 60, pool: false, terrace: false },
    { transform: translationXYZ(2.15, 5.05, 0) },
  )
  expect(unreached).toEqual(['path'])
})

test.each([
  { name: 'to the right', direction: 0 },
  { name: 'to the left', direction: Math.PI },
])('a car gets from the garage to the lane where the ground rises $name', ({ direction }) => {
  const ring: PlanPoint[] = [
    [0, 0],
    [28, 0],
    [28, 30],
    [16, 30],
    [16, 55],
    [12, 55],
    [12, 30],
    [0, 30],
  ]
  const model = new Model()
  buildTerrainModel(model, terrainAround(ring, 0.1, direction))
  const program = planHouse({ area: 120, levels: 1, garage: true, pool: false })
  const [first] = siteHouseProgram(model, program).places!
  const build = () => buildHouseOnSite(model, program, { places: [first!] })
  expect(model.transact('house', build).unreached).toEqual([])
})
