/** Houses for the tests of the plans, without a model around them. */
import { layoutHouse } from '../../arch/house/layout/layoutHouse'
import type { HouseProgram } from '../../arch/house/records'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { plannedFixtures } from '../inputs/house'
import type { PlanHouse } from '../records'

export function testPlanHouse(program: HouseProgram, changes: Partial<PlanHouse> = {}): PlanHouse {
  const layout = layoutHouse(program)
  return {
    id: 'i1',
    name: program.name,
    program,
    repainted: { facade: null, roof: null, joinery: null, shutters: null },
    terraces: program.extras.terrace ? [rectPolygon(program.extras.terrace)] : [],
    outside: [],
    layout,
    generated: layout,
    removed: new Set(),
    pushed: [],
    roofWindows: [],
    drawn: [],
    fixtures: plannedFixtures(layout),
    shuttered: new Set(program.design?.shutters ? layout.levels.flatMap(({ walls }) => walls) : []),
    frame: { o: [0, 0], ux: [1, 0], uy: [0, 1], z: 0 },
    isScaled: false,
    edits: 0,
    ground: null,
    finished: null,
    zRef: null,
    ...changes,
  }
}
