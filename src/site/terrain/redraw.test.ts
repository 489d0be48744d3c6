import { expect, test } from 'vitest'
import type { TerrainParcel } from '../../../shared/geo'
import { planHouse } from '../../arch/house/planner/planHouse'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { Model } from '../../model/document/model'
import { findPart } from '../../model/document/partMeta'
import { checkSolid } from '../../model/solids/checkSolid'
import { shapeExcavation } from '../engine/shape'
import { excavationStats } from '../engine/volumes'
import { buildHouseOnSite } from '../siting/buildHouseOnSite'
import { buildTerrainModel } from './build'
import { drawBoundary } from './groundLines'
import { findTerrain, groundHeightAt, requireTerrain, terrainHeightGrid } from './lookup'
import type { Excavation } from './records'
import { rebuildExcavations } from './redraw'
import { openEdges } from './testing/openEdges'
import { modelWithPlot } from './testing/plots'

function hilly(): Model {
  const model = new Model()
  const z = Array.from(
    { length: 441 },
    (_, n) => Math.round(100 * (90 + Math.sin(n / 3) + (n % 21) / 8)) / 100,
  )
  buildTerrainModel(model, {
    origin: { lon: 2, lat: 47 },
    grid: { x0: -20, y0: -20, dx: 2, dy: 2, nx: 21, ny: 21, z },
    parcels: [
      {
        id: 'p',
        label: 'A 1',
        area: null,
        ring: [
          [-10, -10],
          [10, -10],
          [10, 10],
          [-10, 10],
        ],
      },
    ],
    image: null,
    buildings: [],
    source: '',
    warnings: [],
    credits: [],
  })
  return model
}

function pit(model: Model, id: string, x: number, slope: number): Excavation {
  const grid = terrainHeightGrid(findTerrain(model)!.meta)
  const bottom = { mode: 'depth', depth: 2 } as const
  const { shape } = shapeExcavation(grid, { ring: rectPolygon([x, -3, x + 5, 4]), bottom, slope })
  return { id, name: id, ring: [], bottom, slope, shape, stats: excavationStats(grid, shape) }
}

const meshOf = (model: Model, type: string, id?: string) =>
  findPart(model, findTerrain(model)!.inst.definitionId, type, id)!.def.mesh
const apply = (model: Model, list: Excavation[]) =>
  model.transact('dig', () => rebuildExcavations(model, findTerrain(model)!, list))

test('a pit fills the hole that it leaves in the relief, and the ground closes over a pit that goes', () => {
  const model = hilly()
  const pits = [pit(model, 'x1', -9, 90), pit(model, 'x2', 3, 55)]
  apply(model, pits)
  const rims = pits.flatMap(({ id }) => openEdges(meshOf(model, 'excavation', id))).sort()
  expect(rims.length).toBeGreaterThan(20)
  expect(openEdges(meshOf(model, 'terrain-relief'))).toEqual(rims)
  const far = [...meshOf(model, 'terrain-relief').faces.keys()][0]
  apply(model, [])
  expect(checkSolid(meshOf(model, 'terrain-relief')).faults).toEqual([])
  expect([...meshOf(model, 'terrain-relief').faces.keys()][0]).toBe(far)
  expect(() => meshOf(model, 'excavation')).toThrow()
  model.undo()
  expect(openEdges(meshOf(model, 'terrain-relief'))).toEqual(rims)
})

const CONTOURS = [
  { name: 'between the nodes of the ground', model: hilly },
  { name: 'along its grid', model: () => modelWithPlot({ rise: 0.125 }, { size: 40, plot: 20 }) },
]
for (const { name, model: make } of CONTOURS) {
  test(`contour lines ${name} are redrawn around a pit as if all were drawn anew`, () => {
    const model = make()
    const lines = () => openEdges(meshOf(model, 'terrain-contours'))
    const natural = lines()
    const [left, right] = [pit(model, 'x1', -9, 50), pit(model, 'x2', 3, 55)]
    apply(model, [left])
    apply(model, [left, right])
    const inSteps = lines()
    apply(model, [])
    expect(lines()).toEqual(natural)
    apply(model, [left, right])
    expect(lines()).toEqual(inSteps)
    expect(new Set(inSteps).size).toBe(inSteps.length)
    expect(inSteps).not.toEqual(natural)
  })
}

test('an equal list changes nothing; another rule for the same bottom is kept', () => {
  const model = hilly()
  const dug = pit(model, 'x1', -2, 90)
  apply(model, [dug])
  const { revision } = model
  expect(apply(model, [dug])).toEqual([])
  expect(model.revision).toBe(revision)
  const bottom = { mode: 'level', z: dug.shape.zb } as const
  expect(apply(model, [{ ...dug, bottom }])).toEqual([])
  expect(findTerrain(model)!.meta.excavations![0]!.bottom).toEqual(bottom)
})

test('the boundary of a narrow plot lies on the ground also where a wall of the platform stands on it', () => {
  const model = modelWithPlot({ rise: 0.2, direction: Math.PI }, { size: 60, plot: 17 })
  model.transact('', () => buildHouseOnSite(model, planHouse({ area: 100, levels: 1, pool: false })))
  const { mesh } = findPart(model, requireTerrain(model).inst.definitionId, 'terrain-parcel')!.def
  const depths = [...mesh.points()].map(({ x, y, z }) => groundHeightAt(model, x, y)! - z)
  expect(Math.max(...depths)).toBeLessThan(0.05)
})

test('a corner of the plot that was drawn twice leaves no post on its boundary', () => {
  const { meta } = requireTerrain(modelWithPlot({ rise: 0.2 }))
  const [{ ring }] = meta.parcels as [TerrainParcel]
  const [once, twice] = [ring, ring.toSpliced(1, 0, ring[1]!)].map((outline) => {
    const drawn = new Model()
    drawn.transact('', () => drawBoundary(drawn.root.mesh, outline, meta, [], terrainHeightGrid(meta)))
    return [...drawn.root.mesh.points()]
  })
  expect(twice).toEqual(once)
})
