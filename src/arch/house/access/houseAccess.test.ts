import { describe, expect, test } from 'vitest'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import type { PlanPoint } from '../../../geometry/plan/planVectors'
import { Model, ROOT_ID } from '../../../model/document/model'
import { readPartMeta } from '../../../model/document/partMeta'
import { Mesh } from '../../../model/mesh/mesh'
import { checkSolid } from '../../../model/solids/checkSolid'
import { SolidBuilder } from '../../../model/solids/solidBuilder'
import { buildHouseModel } from '../build/buildHouseModel'
import { layoutHouse } from '../layout/layoutHouse'
import { planHouse } from '../planner/planHouse'
import type { GroundHeight, Outline } from './accessPlan'
import { buildGuard } from './buildGuard'
import { buildHouseAccess } from './buildHouseAccess'
import { buildSteps } from './buildSteps'
import type { OpeningAnchor } from './doors'
import { doorsToGuard, planGardenDoors } from './gardenDoors'
import { findHouseAccess } from './houseAccessMeta'
import { planHouseAccess } from './planHouseAccess'
import { planEntranceSteps } from './planLanding'
import { planGarageRamp } from './planRamp'
import { planStepsFlight, planTerraceSteps } from './planSteps'

const SOUTH: PlanPoint = [0, -1]
const level =
  (z: number): GroundHeight =>
  () =>
    z

describe('the garage ramp', () => {
  const ramp = (zTop: number, ground: GroundHeight, room = 80) =>
    planGarageRamp({ start: [0, 0], dir: SOUTH, width: 3.2, zTop }, ground, (outline) =>
      outline.every(([, y]) => y >= -room),
    )

  test('runs at 12 % down to the ground, in whole steps', () => {
    expect(ramp(0.2, level(0))).toMatchObject({ length: 1.7, slope: 0.12, zEnd: -0.004, foot: [0, -1.7] })
    expect(ramp(0.03, level(0))).toBeNull()
    expect(ramp(1, () => null)).toBeNull()
  })

  test('is steeper where the parcel ends, and there is none where it would leave it', () => {
    expect(ramp(1.2, level(0), 9)).toMatchObject({ slope: 0.15, length: 8 })
    expect(ramp(1.2, level(0), 5)).toBeNull()
  })

  test('is a short threshold where the drive falls as fast as a ramp', () => {
    const drive: GroundHeight = (_, y) => 0.15 * y
    expect(ramp(0.2, drive)).toMatchObject({ slope: 0.2, length: 4 })
  })
})

test('flights have as few steps as comfort allows', () => {
  const way = (zTop: number, width = 1.4) => ({ start: [0, 0] as PlanPoint, dir: SOUTH, width, zTop })
  const flight = (zTop: number) => planStepsFlight(way(zTop), level(0))
  expect(flight(0.18)).toBeNull()
  expect(flight(0.5)).toMatchObject({ count: 2, riser: 0.167, foot: [0, -0.6] })
  const slope = planStepsFlight(way(0.5), (_, y) => y * 0.3)
  expect(slope!.count).toBeGreaterThan(2)
  const rising = planStepsFlight(way(2), (_, y) => -y * 0.3)!
  expect(rising.footZ + (rising.count + 1) * rising.riser).toBeCloseTo(2, 2)
  const beside = planStepsFlight(way(1, 1.6), (x) => 0.3 * x)! // in the middle, where people step
  expect((beside.count + 1) * beside.riser).toBeCloseTo(1, 2)
})

describe('the entrance', () => {
  const anchor = { point: [0, 0] as PlanPoint, outward: SOUTH, width: 0.9 }

  test('has a landing, and rails where one could fall more than 0.7 m', () => {
    const steps = (zTop: number) => planEntranceSteps(anchor, zTop, level(0), [], [])
    expect(steps(0.03)).toBeNull()
    expect(steps(0.18)).toMatchObject({ flight: null, rail: false, foot: [0, -1.2] })
    expect([steps(0.7)!.rail, steps(0.75)!.rail]).toEqual([false, true])
  })

  test('turns its flight aside when the terrace lies ahead', () => {
    const terrace = rectPolygon([-3, -4, 3, -1.5])
    const { flight, footDir } = planEntranceSteps(anchor, 0.7, level(0), [terrace], [])!
    expect(flight).toMatchObject({ width: 1.1, dir: [1, 0] })
    expect(footDir).toEqual(SOUTH)
  })

  test('turns its flight aside where the ground ahead falls too steeply', () => {
    const cliff: GroundHeight = (_, y) => (y < -1.25 ? 2 * y : -0.7)
    expect(planEntranceSteps(anchor, 0, cliff, [], [])!.flight).toMatchObject({ dir: [1, 0] })
  })

  test('turns its flight aside, or comes closer to the door, where the plot ends', () => {
    const steps = (depth: number, width: number) =>
      planEntranceSteps(anchor, 0.7, level(0), [], [], {
        isOnPlot: (outline) => outline.every(([x, y]) => y > -depth && Math.abs(x) < width),
      })!
    expect(steps(2, 9).flight).toMatchObject({ dir: [1, 0], width: 1.1 })
    expect(steps(2.2, 1).flight).toMatchObject({ dir: SOUTH, start: [0, -0.9] })
    expect(steps(1, 1).flight).toMatchObject({ dir: SOUTH, start: [0, -1.2] }) // nothing fits
  })

  test('has its steps where one can walk on, if they lead there at all', () => {
    const stepsTo = (canLeaveFrom: (p: PlanPoint) => boolean) =>
      planEntranceSteps(anchor, 0.7, level(0), [], [], { canLeaveFrom })!.flight
    expect(stepsTo(([x]) => x < -1)).toMatchObject({ dir: [-1, 0] })
    expect(stepsTo(() => false)).toMatchObject({ dir: SOUTH })
  })

  test('reaches as little as can be beyond the boundary on which the house itself stands', () => {
    const boundary = (x: number) => 0.3 * x - 0.5 // before the door, farther from the façade to the west
    const off = ([x, y]: PlanPoint) => Math.max(0, boundary(x) - y)
    const { flight } = planEntranceSteps(anchor, 1.2, level(0), [], [], {
      isOnPlot: (outline) => !outline.some(off),
      distanceToPlot: off,
    })!
    expect(flight).toMatchObject({ dir: [-1, 0], width: 0.8 })
  })

  test('leads its flight over a blocker where it must, and through no pool', () => {
    const around = rectPolygon([-9, -9, 9, -0.1])
    expect(planEntranceSteps(anchor, 0.7, level(0), [around], [])!.flight).toMatchObject({ dir: SOUTH })
    expect(planEntranceSteps(anchor, 0.7, level(0), [], [around])).toMatchObject({
      flight: null,
      isCutOff: true,
    })
  })

  test('its steps and rails are sound solids', () => {
    let count = 0
    const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
    const plan = planEntranceSteps(anchor, 1, (x, y) => 0.1 * x + 0.05 * y, [], [])!
    buildSteps(new SolidBuilder(mesh), plan, level(0), { steps: 'granit', rail: 'ral-7016' })
    expect(checkSolid(mesh).faults).toEqual([])
  })
})

describe('French windows', () => {
  const window = (x: number): OpeningAnchor => ({ point: [x, 0], outward: SOUTH, width: 1.6 })
  const plan = (doors: OpeningAnchor[], zTop: number, taken: Outline[] = [], terraces: Outline[] = []) =>
    planGardenDoors(doors, { zTop, ground: level(0), terraces, taken, isOnPlot: () => true })

  test('have a landing with steps where the ground lies lower, and share it with their neighbours', () => {
    expect(plan([window(0)], 0.18)).toEqual([])
    expect(plan([window(0)], 0.5)).toMatchObject([{ flight: { count: 2, dir: SOUTH }, rail: false }])
    expect(plan([window(0), window(3), window(8)], 0.5)).toHaveLength(2)
    expect(plan([window(0)], 3)).toEqual([])
  })

  test('have a guard rail where one would fall out of them', () => {
    const guarded = (zTop: number, steppedOn: Outline[] = []) =>
      doorsToGuard([window(0)], { zTop, ground: level(0) }, steppedOn).length
    expect([guarded(0.3), guarded(0.6), guarded(3)]).toEqual([0, 1, 1])
    expect(guarded(3, [rectPolygon([-3, -3, 3, 0])])).toBe(0)
    expect(guarded(3, [rectPolygon([-3, -3, 3, -0.3])])).toBe(1)
    let count = 0
    const mesh = new Mesh((prefix) => prefix + (++count).toString(36))
    buildGuard(new SolidBuilder(mesh), window(0), 3, 'ral-7016')
    expect(checkSolid(mesh).faults).toEqual([])
  })

  test('leave room for a hedge between their steps and the boundary', () => {
    const isOnPlot = (outline: Outline) => outline.every(([, y]) => y > -3)
    const [steps] = planGardenDoors([window(0)], {
      zTop: 0.5,
      ground: level(0),
      terraces: [],
      taken: [],
      isOnPlot,
    })
    expect(steps!.flight).toMatchObject({ dir: [1, 0] })
  })

  test('are reached from a terrace beside them, and get nothing that stands in the way of others', () => {
    const terrace = rectPolygon([0.5, -3, 6, 0])
    const [beside] = plan([window(0)], 0.5, [], [terrace])
    expect(beside).toMatchObject({ flight: null, stepOff: [0.5, -0.6] })
    expect(plan([window(2)], 0.5, [], [terrace])).toEqual([])
    const [beforePool] = plan([window(0)], 0.5, [rectPolygon([-9, -9, 9, -1])])
    expect(beforePool).toMatchObject({ flight: { dir: [1, 0], width: 0.8 } })
    expect(plan([window(0)], 0.5, [rectPolygon([-9, -9, 9, -0.8])])).toEqual([])
  })
})

test('a terrace gets steps on its lowest drop, and none where one can step off it', () => {
  const terrace = rectPolygon([0, 0, 6, 4])
  const sloping: GroundHeight = (x) => 0.1 * x
  expect(planTerraceSteps(terrace, 1.5, sloping)).toMatchObject({ footDir: [1, 0], rail: true })
  expect(planTerraceSteps(terrace, 0.7, sloping)).toBeNull()
  const house = rectPolygon([6, -1, 12, 5])
  expect(planTerraceSteps(terrace, 1.5, sloping, { footprint: [house] })!.footDir).not.toEqual([1, 0])
})

test('the ways into a built house are built anew for other ground', () => {
  const program = planHouse({ look: 'pavillon', area: 120, levels: 1, garage: true })
  const model = new Model()
  const house = buildHouseModel(model, ROOT_ID, program)
  const names = () =>
    [...model.definitions.values()]
      .filter((definition) => ['steps', 'garage-ramp'].includes(readPartMeta(definition)?.type ?? ''))
      .map((definition) => definition.name)
  expect(names()).toEqual(['Rampe du garage', 'Perron de l’entrée'])
  expect(findHouseAccess(model, house.definitionId)).toMatchObject({
    garage: { length: 1.7, slope: 0.12 },
    entrance: { steps: 0, riser: 0 },
  })
  const layout = layoutHouse(program)
  const rebuild = (z: number) =>
    model.transact('Terrain', () => buildHouseAccess(model, house.definitionId, program, layout, level(z)))
  rebuild(-0.6)
  expect(names()).toEqual([
    'Rampe du garage',
    'Perron de l’entrée (5 marches)',
    'Marches de la terrasse (5 marches)',
  ])
  rebuild(0.2)
  expect(findHouseAccess(model, house.definitionId)).toBeNull()
})

test('a garage whose ramp would leave the plot gets none, and says so', () => {
  const program = planHouse({ look: 'pavillon', area: 120, levels: 1, garage: true })
  const access = (end: number) =>
    planHouseAccess(program, layoutHouse(program), level(-0.6), {
      isOnPlot: (outline) => outline.every(([, y]) => y < end),
    })
  expect(access(22)).toMatchObject({ garage: { slope: 0.12 }, entrance: { flight: {} } })
  expect(access(22).isGarageCutOff).toBeUndefined()
  expect(access(18)).toMatchObject({ garage: null, isGarageCutOff: true, entrance: { flight: {} } })
})
