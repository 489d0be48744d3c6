import { expect, test } from 'vitest'
import type { BuildingRecord, TerrainResult } from '../../../shared/geo'
import { translationXYZ } from '../../geometry/mat4'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { polygonCentroid, signedArea2d } from '../../geometry/polygon'
import { Model } from '../../model/document/model'
import { findPart } from '../../model/document/partMeta'
import { resolveMaterial } from '../../model/materials/resolve'
import { checkSolid } from '../../model/solids/checkSolid'
import { shapeExcavation } from '../engine/shape'
import { buildTerrainModel } from './build'
import { describeSiteForAi } from './describeSite'
import { drapePolygon } from './drape'
import {
  currentReliefGrid,
  findTerrain,
  groundHeightAt,
  naturalGroundAt,
  terrainBottomLevel,
  terrainHeightGrid,
  updateTerrainRecord,
} from './lookup'
import type { Excavation } from './records'
import { chooseContourInterval, computeTerrainStats } from './stats'
import { applyTerrainSurface, terrainSurfaceState } from './surface'

const NODES = 21
const SHED: BuildingRecord = {
  id: 'b1',
  ring: [
    [12, 12],
    [16, 12],
    [16, 18],
    [12, 18],
  ],
  height: 6,
  roofRise: 2,
  floors: null,
  dwellings: null,
  usage: 'Annexe',
  walls: null,
  roof: null,
  groundZ: null,
}

/** Falls towards the west, by 10 % unless told; the plot is the middle 20 × 20 m. */
function ground(changes: Partial<TerrainResult> = {}, slope = 0.1): TerrainResult {
  const z = Array.from(
    { length: NODES ** 2 },
    (_, n) => 250 + Math.round((n % NODES) * 2 * slope * 100) / 100,
  )
  return {
    origin: { lon: 2, lat: 47 },
    grid: { x0: -20, y0: -20, dx: 2, dy: 2, nx: NODES, ny: NODES, z },
    parcels: [
      {
        id: 'p1',
        label: 'AB 12',
        area: 400,
        ring: [
          [-10, -10],
          [10, -10],
          [10, 10],
          [-10, 10],
        ],
      },
    ],
    image: null,
    buildings: [
      SHED,
      {
        ...SHED,
        id: 'far',
        ring: [
          [90, 90],
          [95, 90],
          [95, 95],
        ],
      },
    ],
    source: 'RGE ALTI',
    warnings: [],
    credits: [],
    ...changes,
  }
}

function built(result = ground()): Model {
  const model = new Model()
  buildTerrainModel(model, result)
  return model
}

test('the ground is drawn as a closed block, with its plot, its lines and its neighbours', () => {
  const model = built()
  const { inst } = findTerrain(model)!
  const partsOf = (id: string) => [...model.def(id).instances.values()].map(({ name }) => name)
  expect(partsOf(inst.definitionId)).toEqual([
    'Relief',
    'Courbes de niveau (0,25 m)',
    'Limite — AB 12 (400 m²)',
    'Bâti existant (2)',
    'Nord',
  ])
  const relief = findPart(model, inst.definitionId, 'terrain-relief')!.def.mesh
  const { faults, volume } = checkSolid(relief)
  expect(faults).toEqual([])
  expect(volume).toBeCloseTo(40 * 40 * 3)
  // drawn as plain backs, the inside of the block would show through the ground from far away
  const earth = [...relief.faces.values()].filter(({ material }) => material === 'terre')
  expect(earth.every(({ backMaterial }) => backMaterial?.startsWith('terrain-'))).toBe(true)
  const neighbours = findPart(model, inst.definitionId, 'existing-buildings')!.def
  expect(partsOf(neighbours.id)).toEqual(['Bâtiment existant — annexe, 2 niveaux'])
  expect(model.undo()).toBe(true)
  expect(findTerrain(model)).toBeNull()
})

const PLOTS = [
  {
    name: 'a slope',
    result: ground(),
    stats: { zRef: 251, drop: 2, slopeMean: 10, aspect: 'Ouest', parcelArea: 400 },
  },
  {
    name: 'level ground',
    result: ground({}, 0),
    stats: { zRef: 250, drop: 0, aspect: 'Plat', contourInterval: 0.25 },
  },
  { name: 'no parcel', result: ground({ parcels: [] }), stats: { zRef: 250, drop: 4, parcelArea: 0 } },
]
for (const { name, result, stats } of PLOTS) {
  test(`the numbers of ${name}`, () => expect(computeTerrainStats(result)).toMatchObject(stats))
}

test('the assistant is told where it builds', () => {
  expect(describeSiteForAi(built(ground({ address: '1 rue Haute' })))).toMatch(
    /^Terrain réel : AB 12 \(1 rue Haute\), 400 m², altitude 251 à 253 m NGF, pente moyenne 10 % descendant vers l’ouest ; .* ; aucun bâtiment existant sur la parcelle$/,
  )
  const everywhere = ground({ parcels: [], source: 'ailleurs', buildings: [SHED] }, 0)
  expect(describeSiteForAi(built(everywhere))).toMatch(
    /^Terrain réel : Terrain, 0 m², altitude 250 à 250 m, pente moyenne 0 % ; .* \(1\) : annexe, emprise 24 m² /,
  )
  expect(describeSiteForAi(new Model())).toBeNull()
})

test('contour lines stay few enough to be read', () => {
  expect([chooseContourInterval(3, 4), chooseContourInterval(3, 30), chooseContourInterval(5000, 1)]).toEqual(
    [0.25, 2, 50],
  )
})

test('heights follow the terrain where it stands, what is dug in it, and undo', () => {
  const model = built()
  const terrain = findTerrain(model)!
  const { shape } = shapeExcavation(terrainHeightGrid(terrain.meta), {
    ring: rectPolygon([-3, -3, 3, 3]),
    bottom: { mode: 'level', z: -2 },
  })
  model.transact('dig', () => updateTerrainRecord(model, terrain, { excavations: [{ shape } as Excavation] }))
  expect(groundHeightAt(model, 0.5, 0)).toBe(-2)
  expect(naturalGroundAt(model, 0.5, 0)).toBeCloseTo(1.05)
  expect(terrainBottomLevel(model)).toBe(-3)
  model.undo()
  expect(groundHeightAt(model, 0.5, 0)).toBeCloseTo(1.05)

  const transform = translationXYZ(100, 0, 7)
  model.transact('move', () => model.updateInstance(terrain.inst.id, { transform }))
  expect(groundHeightAt(model, 100.5, 0)).toBeCloseTo(8.05)
  expect(groundHeightAt(model, 0.5, 0)).toBeNull()
})

test('ground that was moved by hand is found where it is drawn', () => {
  const model = built()
  const { inst } = findTerrain(model)!
  const { mesh } = findPart(model, inst.definitionId, 'terrain-relief')!.def
  const node = [...mesh.vertices.values()].find(({ p }) => p.x === 0 && p.y === 0)!
  model.transact('move', () => mesh.setVertex(node.id, { ...node.p, z: 5 }))
  expect(currentReliefGrid(model)!.height(0, 0)).toBe(5)
  expect(currentReliefGrid(model)!.height(-20, -20)).toBe(-1)
})

const IMAGE = { dataUrl: 'data:image/png;base64,AA', x0: -20, y0: -20, w: 40, h: 40 }

test('the photo comes back after the ground was shown as grass; without one there is grass', () => {
  const model = built(ground({ image: IMAGE }))
  expect(terrainSurfaceState(model)).toEqual({ mode: 'photo', hasPhoto: true })
  expect(applyTerrainSurface(model, 'photo')).toBe(false)
  expect(applyTerrainSurface(model, 'herbe')).toBe(true)
  const id = findTerrain(model)!.meta.surfaceMaterial
  expect(resolveMaterial(model, id)).not.toHaveProperty('image')
  applyTerrainSurface(model, 'photo')
  expect(resolveMaterial(model, id)).toMatchObject({ image: IMAGE.dataUrl, color: '#ffffff' })

  const plain = built()
  expect(terrainSurfaceState(plain)).toEqual({ mode: 'herbe', hasPhoto: false })
})

test('a ring without area has its centre between its corners', () => {
  expect(polygonCentroid(SHED.ring)).toEqual([14, 15])
  expect(
    polygonCentroid([
      [0, 0],
      [2, 0],
      [4, 0],
    ]),
  ).toEqual([2, 0])
})

const COVERS = [
  { name: 'a lawn', outer: rectPolygon([-9, -9, 9, 9]), area: 324 },
  { name: 'a lawn drawn clockwise', outer: rectPolygon([-9, -9, 9, 9]).reverse(), area: 324 },
  { name: 'a bed inside one triangle', outer: rectPolygon([0.9, 0.1, 1.4, 0.4]), area: 0.15 },
  { name: 'a lawn around a house', outer: rectPolygon([-9, -9, 9, 9]), holes: [[-3, -2, 4, 5]], area: 275 },
  {
    name: 'a lawn with a path across its edge',
    outer: rectPolygon([-9, -9, 9, 9]),
    holes: [[2.5, 3, 3.5, 14]],
    area: 318,
  },
] as const
for (const { name, outer, area, ...rest } of COVERS) {
  test(`${name} lies on the ground, dug or not`, () => {
    const model = built()
    const holes = ('holes' in rest ? rest.holes : []).map((hole) => rectPolygon([...hole]))
    const check = () => {
      const triangles = drapePolygon(model, outer, holes, 0.05)!
      expect(triangles.reduce((sum, triangle) => sum + Math.abs(signedArea2d(triangle)), 0)).toBeCloseTo(
        area,
        2,
      )
      for (const [a, b, c] of triangles) {
        const [x, y] = [(a.x + b.x + c.x) / 3, (a.y + b.y + c.y) / 3]
        expect((a.z + b.z + c.z) / 3).toBeCloseTo(groundHeightAt(model, x, y)! + 0.05, 3)
      }
    }
    check()
    const terrain = findTerrain(model)!
    const { shape } = shapeExcavation(terrainHeightGrid(terrain.meta), {
      ring: rectPolygon([-6, -5, 1, 3]),
      bottom: { mode: 'depth', depth: 1 },
      slope: 50,
    })
    model.transact('dig', () =>
      updateTerrainRecord(model, terrain, { excavations: [{ shape } as Excavation] }),
    )
    check()
  })
}
