import { expect, test } from 'vitest'
import { editOpening } from '../../arch/edits/openings'
import { collectModelWalls } from '../../arch/services/handEdits/modelWalls'
import { OPENING_STYLES } from '../../arch/walls/openingStyles'
import { listWallOpenings } from '../../arch/walls/wallOpenings'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { distanceToRing, isInsideRing } from '../../geometry/polygon'
import { Model } from '../../model/document/model'
import { followDoors } from '../garden/ownGround'
import { seededPlot } from '../garden/testing/gardenPlots'
import { describeScene, northOffsetDegrees } from './describeScene'
import type { HouseDoor } from './records'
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

test.each([
  { ground: 'flat ground', slope: null },
  { ground: 'a slope', slope: 0.08 },
])('on $ground the steps lead to the front door, wherever it was moved', ({ slope }) => {
  const { model, houseId: house } = seededPlot(4, { slope, brief: { levels: 1 } })
  const [wall, opening] = collectModelWalls(model, model.instance(house).definitionId).flatMap(({ id }) => {
    const door = listWallOpenings(model, id).find(
      ({ leafName }) => leafName === OPENING_STYLES.entrance.leaf.name,
    )
    return door ? ([[id, door]] as const) : []
  })[0]!
  const entrance = () => describeScene(model).houses[0]!.entrance!
  const aside = ({ point, foot, outward }: HouseDoor) =>
    Math.abs((foot![0] - point[0]) * outward[1] - (foot![1] - point[1]) * outward[0])
  const before = entrance()
  expect(aside(before)).toBeLessThan(1e-3)
  model.transact('by hand', () => {
    editOpening(model, wall, opening, { center: (opening.x0 + opening.x1) / 2 + 0.4 })
    followDoors(model, house)
  })
  expect(entrance().point).not.toEqual(before.point)
  expect(aside(entrance())).toBeLessThan(1e-3)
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
