import { expect, test } from 'vitest'
import type { BuildingRecord } from '../../../shared/geo'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { setLanguage } from '../../i18n/language'
import { describeBuilding, minAreaRectangle } from './describeSite'

const SQUARE: PlanPoint[] = [
  [0, 0],
  [10, 0],
  [10, 10],
  [0, 10],
]
const L_SHAPE: PlanPoint[] = [
  [0, 0],
  [10, 0],
  [10, 5],
  [5, 5],
  [5, 10],
  [0, 10],
]
const HOUSE: BuildingRecord = {
  id: 'b',
  ring: L_SHAPE,
  height: 5.5,
  roofRise: 2.25,
  floors: 2,
  dwellings: 1,
  usage: 'Résidentiel',
  walls: 'pierre',
  roof: null,
  groundZ: null,
}

test('a building is told to the assistant in French, to the user in their language', () => {
  setLanguage('en')
  expect(describeBuilding(HOUSE)).toBe(
    'résidentiel, emprise 75 m² (10 × 10 m, forme en L ou découpée), 2 niveaux, 5,5 m à l’égout, toit en pentes (2,3 m de pente), murs en pierre',
  )
  const barn = { ...HOUSE, ring: SQUARE, roofRise: 0.5, floors: 1, walls: null }
  expect(describeBuilding(barn, true)).toBe(
    'residential, footprint 100 m² (10 × 10 m, rectangular), 1 level, 5.5 m to the eaves, flat roof',
  )
})

test('the smallest rectangle around a building turns with it', () => {
  const turned = [
    [0, 0],
    [6, 8],
    [2, 11],
    [-4, 3],
  ] satisfies PlanPoint[]
  const { cx, cy, long, short, angle } = minAreaRectangle(turned)
  expect([cx, cy, long, short, Math.tan(angle)].map((value) => Math.round(value * 1000) / 1000)).toEqual([
    1, 5.5, 10, 5, 1.333,
  ])
  expect(minAreaRectangle([])).toEqual({ cx: 0, cy: 0, long: 0, short: 0, angle: 0 })
})
