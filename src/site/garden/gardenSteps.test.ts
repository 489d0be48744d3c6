import { expect, test } from 'vitest'
import { translationXYZ } from '../../geometry/mat4'
import { planPolygonsOverlap } from '../../geometry/plan/planPolygons'
import { definitionTypeOf } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { describeHouse } from '../scene/describeHouse'
import { seatHouse } from '../terrain/seating'
import { addHouse, modelWithPlot } from '../terrain/testing/plots'
import { runGardenAction } from './actions/run'
import { deleteWithGround, moveWithGround } from './ownGround'
import { offsetRing } from './planGeometry'
import { analyzeGardenSite } from './site'
import { gardenContext } from './testing/gardenPlots'

test('steps lead out of French windows wherever no terrace lies before them', () => {
  const model = modelWithPlot({ rise: 0.05 })
  const house = addHouse(model, { area: 120, levels: 1, glazing: 'large', terrace: false })
  model.transact('seat', () => seatHouse(model, house, { mode: 'socle' }))
  const steps = () => describeHouse(model, house)!.gardenSteps
  const before = String(steps())
  model.transact('terrace', () => runGardenAction(gardenContext(model), { type: 'terrace', side: 'back' }))
  const [terrace] = analyzeGardenSite(model).terraces
  expect(String(steps())).not.toBe(before)
  expect(steps().filter((ring) => planPolygonsOverlap(ring, offsetRing(terrace!, -0.05)))).toEqual([])
  const covered = String(steps())

  const isTerrace = ({ definitionId }: Instance) => definitionTypeOf(model, definitionId) === 'garden-terrace'
  const { id } = [...model.root.instances.values()].find(isTerrace)!
  model.transact('move', () => moveWithGround(model, id, translationXYZ(0, 12, 0)))
  expect(String(steps())).toBe(before)
  model.undo()
  expect(String(steps())).toBe(covered)
  model.transact('delete', () => deleteWithGround(model, [id]))
  expect(String(steps())).toBe(before)
})
