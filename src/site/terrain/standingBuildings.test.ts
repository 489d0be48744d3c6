import { expect, test } from 'vitest'
import { collectPlanInputs } from '../../drawings/inputs/collect'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { explodeInstance } from '../../model/assembly/group'
import { deleteInstance } from '../../model/assembly/instances'
import { Model } from '../../model/document/model'
import { findPart } from '../../model/document/partMeta'
import type { Instance } from '../../model/document/records'
import { describeScene } from '../scene/describeScene'
import { buildTerrainModel } from './build'
import { findTerrain } from './lookup'
import { readPlot } from './readPlot'
import { standingBuildings } from './standingBuildings'
import { BUILDING, plotResult } from './testing/plots'

/** On a plot of 30 m and beside it. */
const BUILDINGS = { old: -5, neighbour: 18 }

type Change = (model: Model, parts: Record<'group' | 'old', Instance>) => void

test.each<{ name: string; change: Change; standing: string }>([
  { name: 'as it came', change: () => {}, standing: 'old neighbour' },
  {
    name: 'the old house deleted',
    change: (model, { old }) => deleteInstance(model, old.id),
    standing: 'neighbour',
  },
  {
    name: 'the old house hidden',
    change: (model, { old }) => model.updateInstance(old.id, { hidden: true }),
    standing: 'neighbour',
  },
  {
    name: 'the layer hidden, which shows no neighbours either',
    change: (model, { old }) => model.upsertTag({ ...model.tags.get(old.tagId!)!, visible: false }),
    standing: 'neighbour',
  },
  {
    name: 'the old house exploded',
    change: (model, { old }) => explodeInstance(model, old.id),
    standing: 'old neighbour',
  },
  {
    name: 'the old house erased face by face',
    change: (model, { old }) => model.def(old.definitionId).mesh.clear(),
    standing: 'neighbour',
  },
  {
    name: 'the group of all buildings exploded',
    change: (model, { group }) => explodeInstance(model, group.id),
    standing: 'old neighbour',
  },
  {
    name: 'all buildings deleted, to see more of the plot',
    change: (model, { group }) => deleteInstance(model, group.id),
    standing: 'neighbour',
  },
])('what still stands: $name', ({ change, standing }) => {
  const model = new Model()
  const buildings = Object.entries(BUILDINGS).map(([id, x]) => ({
    ...BUILDING,
    id,
    ring: rectPolygon([x, -4, x + 9, 4]),
  }))
  model.transact('plot', () =>
    buildTerrainModel(model, { ...plotResult({ rise: 0 }, { plot: 30 }), buildings }),
  )
  const terrain = findTerrain(model)!
  const { inst: group, def } = findPart(model, terrain.inst.definitionId, 'existing-buildings')!
  const { inst: old } = findPart(model, def.id, 'existing-building', 'old')!
  model.transact('change', () => change(model, { group, old }))

  const count = standing.split(' ').length
  expect(standingBuildings(model, terrain).map(({ id }) => id)).toEqual(standing.split(' '))
  expect(describeScene(model).terrain!.buildings).toHaveLength(count)
  expect(collectPlanInputs(model).site!.buildings).toHaveLength(count)
  const plot = readPlot(model, terrain, [])
  expect([...plot.old, ...plot.taken]).toHaveLength(count)
  if (count < 2) model.undo()
  expect(standingBuildings(model, terrain)).toHaveLength(2)
})
