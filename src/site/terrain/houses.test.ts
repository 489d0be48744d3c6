import { expect, test } from 'vitest'
import { seededBrief } from '../../arch/house/testing/briefs'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { distanceXy, type PlanPoint, planPoint } from '../../geometry/plan/planVectors'
import { insetRect, type PlanRect } from '../../geometry/plan/rects'
import type { Model } from '../../model/document/model'
import { samplesOf } from '../platform/rects'
import { housePool } from '../scene/describeHouse'
import { carportOf, houseOnTerrain } from './houseOnTerrain'
import { groundHeightAt, requireTerrain } from './lookup'
import { findPlinth } from './plinth'
import { seatHouse } from './seating'
import { addHouse, modelWithPlot } from './testing/plots'

/** HOUSE_SEEDS=200 tries more, as before a release. */
const SEEDS = Number(process.env.HOUSE_SEEDS ?? 3)
const SLOPES = [0, 0.03, 0.1, 0.25]

/** What hangs in the air, and what lies in the ground. Heights are from the underside of the house. */
function faultsOf(model: Model, houseId: string): string[] {
  const { program, definitionId, toLocal } = houseOnTerrain(model, requireTerrain(model), houseId)!
  const level = model.instance(houseId).transform[14]
  const groundAt = (point: PlanPoint) => groundHeightAt(model, ...toLocal(point))! - level
  const plinth = [...findPlinth(model, definitionId)!.def.mesh.vertices.values()].map(({ p }) => p)
  const { terrace, pool } = program.extras
  const carport = carportOf(program)
  const poolLevel = housePool(model, definitionId)?.transform[14] ?? 0
  const parts: { name: string; rect: PlanRect; z: number }[] = [
    ...program.levels[0]!.rooms.map(({ name, rect }) => ({ name, rect, z: 0 })),
    ...(terrace ? [{ name: 'terrace', rect: terrace, z: 0 }] : []),
    ...(carport ? [{ name: 'carport', rect: carport, z: 0 }] : []),
    ...(pool ? [{ name: 'pool', rect: pool, z: poolLevel }] : []),
  ]
  const isRoom = (rect: PlanRect) => program.levels[0]!.rooms.some((room) => room.rect === rect)
  const isOnPlinth = (rect: PlanRect) =>
    isRoom(rect) ||
    rectPolygon(rect).some((corner) => plinth.some((p) => distanceXy(planPoint(p), corner) < 1e-6))
  return [
    ...plinth.filter((p) => p.z < 0 && p.z > groundAt(planPoint(p)) - 0.29).map(() => 'a plinth in the air'),
    ...parts.flatMap(({ name, rect, z }) => {
      const heights = samplesOf(insetRect(rect, 0.03), 0.5).map(groundAt) // pads of two levels meet along their sides
      if (Math.max(...heights) > z + 0.01) return [`${name} in the ground`]
      return Math.min(...heights) < z - 0.02 && !isOnPlinth(rect) ? [`${name} in the air`] : []
    }),
  ]
}

test('on any slope, on a platform or a plinth, nothing of a house hangs in the air or lies in the ground', () => {
  const faults: string[] = []
  for (let seed = 0; seed < SEEDS; seed++) {
    for (const rise of SLOPES) {
      const model = modelWithPlot(
        { rise, direction: seed, hills: seed % 3 ? 0 : 0.3 },
        { size: 130, plot: 100 },
      )
      const house = addHouse(model, { pool: true, carport: seed % 2 === 0, ...seededBrief(seed) })
      for (const mode of ['platform', 'socle'] as const) {
        seatHouse(model, house, { mode })
        faults.push(...faultsOf(model, house).map((fault) => `${seed}, ${100 * rise} %, ${mode}: ${fault}`))
      }
    }
  }
  expect(faults).toEqual([])
})
