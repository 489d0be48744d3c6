import { expect, test } from 'vitest'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { distanceToRing, isInsideRing } from '../../geometry/polygon'
import { Model } from '../../model/document/model'
import { seededPlot } from '../garden/testing/gardenPlots'
import { describeScene, northOffsetDegrees } from './describeScene'
import { buildVirtualSite } from './virtualSite'

test('a model without houses or ground', () => {
  expect(describeScene(new Model())).toEqual({
    houses: [],
    box: [-5, -5, 0, 5, 5, 3],
    ground: 0,
    terrain: null,
  })
})

test('doors and windows stand on the outside of a turned house, and look away from it', () => {
  const { model } = seededPlot(4, { rotation: 130, slope: null, brief: { levels: 2, garage: true } })
  const { houses, box } = describeScene(model)
  const [house] = houses
  const { openings, footprint, entrance, garage, height } = house!
  const doors = openings.filter(({ level }) => level === 0)
  expect(doors.length).toBeGreaterThan(5)
  expect(openings.length).toBeGreaterThan(doors.length)
  for (const { point, outward } of doors) {
    const [x, y] = point
    expect(Math.min(...footprint.map((ring) => distanceToRing(x, y, ring)))).toBeLessThan(1e-3)
    expect(footprint.some((ring) => isInsideRing(x + outward[0] / 10, y + outward[1] / 10, ring))).toBe(false)
  }
  expect(doors.map(({ outward }) => outward)).toContainEqual(entrance!.outward)
  expect(garage!.width).toBeGreaterThan(2)
  expect(box[5]).toBe(height)
})

test('a house without a plot gets one, with its street before the entrance', () => {
  const { parcel, street, streetAxis } = buildVirtualSite([rectPolygon([0, 0, 10, 8])], [], [0, -1])
  expect(parcel).toEqual([
    [-13, 21],
    [23, 21],
    [23, -9],
    [-13, -9],
  ])
  expect(streetAxis).toMatchObject({ origin: [5, -9], toHouse: [0, 1] })
  expect(street[2]).toEqual([405, -18.5])
})

test('north, seen from a turned terrain', () => {
  expect(northOffsetDegrees([0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1])).toBe(-90)
})
