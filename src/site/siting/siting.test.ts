import { expect, test } from 'vitest'
import { planHouse } from '../../arch/house/planner/planHouse'
import { normalizeHouseProgram } from '../../arch/house/program/normalizeHouseProgram'
import { translationXYZ } from '../../geometry/mat4'
import type { PlanRect } from '../../geometry/plan/rects'
import { Model, ROOT_ID } from '../../model/document/model'
import { createPart } from '../../model/solids/createPart'
import { buildTerrainModel } from '../terrain/build'
import { plotResult } from '../terrain/testing/plots'
import { buildHouseOnSite } from './buildHouseOnSite'
import { listOccupiedFootprints } from './footprints'
import { siteHouseProgram } from './siteHouse'
import { keptBuildingsNote, siteNotes } from './siteNotes'

/** 10 × 8 m. */
const HOUSE = normalizeHouseProgram({
  levels: [{ rooms: [{ name: 'Séjour', usage: 'living', rect: [0, 0, 10, 8] }] }],
})

interface Thing {
  rect: PlanRect
  height?: number
  name?: string
  type?: string
}

function modelWith(...things: Thing[]): Model {
  const model = new Model()
  model.transact('things', () => {
    for (const {
      rect: [x0, y0, x1, y1],
      height = 1,
      name = 'Banc',
      type,
    } of things) {
      const transform = translationXYZ(x0, y0, 0)
      const { build } = createPart(model, ROOT_ID, {
        name,
        transform,
        ...(type && { meta: { type, parcels: [] } }),
      })
      build.rectBox([0, 0, x1 - x0, y1 - y0], 0, height)
    }
  })
  return model
}

const PLACES: { name: string; things: Thing[]; origin: [number, number] }[] = [
  { name: 'an empty site', things: [], origin: [0, 0] },
  { name: 'something 4 m away', things: [{ rect: [14, 0, 16, 2] }], origin: [0, 0] },
  {
    name: 'something 2 m away: 6 m beside it, the nearest way',
    things: [{ rect: [12, 0, 14, 8] }],
    origin: [-4, 0],
  },
  { name: 'a large flat plate', things: [{ rect: [-10, -10, 20, 20], height: 0.01 }], origin: [0, 0] },
  { name: 'a terrain', things: [{ rect: [-10, -10, 20, 20], type: 'terrain' }], origin: [0, 0] },
  {
    name: 'things all around: beyond those to its right',
    things: [
      { rect: [0, 0, 10, 8] },
      ...(
        [
          [-20, 0],
          [20, 0],
          [0, -20],
          [0, 20],
        ] as const
      ).map(([x, y]): Thing => ({ rect: [x - 8, y - 8, x + 18, y + 16] })),
    ],
    origin: [44, 0],
  },
]

test.each(PLACES)('a new house with $name', ({ things, origin }) => {
  const { program } = siteHouseProgram(modelWith(...things), HOUSE)
  const { extras } = program // a terrain has its own ground
  expect(program).toEqual({ ...HOUSE, extras, origin })
})

test('a thing to build over, and a house larger than its rooms', () => {
  const model = modelWith({ rect: [0, 0, 5, 5] }, { rect: [-9, 0, -7, 5] })
  const [first] = [...model.root.instances.keys()]
  expect(siteHouseProgram(model, HOUSE, { exclude: [first!] }).program.origin).toEqual([0, 0])
  const { program } = siteHouseProgram(model, HOUSE, { exclude: [first!], extent: [-5, 0, 10, 8] })
  expect(program.origin[0]).toBeGreaterThan(0)
  expect(program.extras).toEqual(HOUSE.extras)
})

test('what is drawn loosely counts piece by piece; hidden things and tiny lines don’t', () => {
  const model = modelWith({ rect: [30, 0, 32, 2] })
  model.transact('draw', () => {
    model.updateInstance([...model.root.instances.keys()][0]!, { hidden: true })
    const { mesh } = model.root
    for (const [x, length] of [
      [0, 2],
      [5, 2],
      [9, 0.03],
    ] as const) {
      mesh.addEdge(mesh.addVertex({ x, y: 0, z: 0 }), mesh.addVertex({ x: x + length, y: 0, z: 0 }))
    }
  })
  expect(listOccupiedFootprints(model).map(({ kind, rect }) => [kind, rect[0]])).toEqual([
    ['geometry', 0],
    ['geometry', 5],
  ])
})

test('the user is told what was kept', () => {
  const note = (...names: string[]) =>
    keptBuildingsNote(
      siteHouseProgram(modelWith(...names.map((name): Thing => ({ name, rect: [0, 0, 5, 5] }))), HOUSE),
    )
  expect(note()).toBeNull()
  expect(note('Banc')).toMatch(/^Ce qui existe déjà/)
  expect(note('Banc', 'Villa du haut')).toBe(
    'Votre maison « Villa du haut » est conservée ; la nouvelle maison est placée à côté.',
  )
  expect(note('Maison A', 'Maison B', 'Maison C', 'Maison D', 'Maison E')).toContain(
    '« Maison D » sont conservées',
  )
})

test.each([
  { layer: 'shown', visible: true },
  { layer: 'hidden', visible: false },
])('a house that is built through an old one, whose layer is $layer, is told: $visible', ({ visible }) => {
  const model = new Model()
  const [x, y] = [5, 4]
  const ring: [number, number][] = [
    [-x, -y],
    [x, -y],
    [x, y],
    [-x, y],
  ]
  const old = {
    height: 3,
    roofRise: 2,
    floors: 1,
    dwellings: 1,
    usage: '',
    walls: null,
    roof: null,
    groundZ: null,
  }
  const { seat, garden } = model.transact('house', () => {
    const plot = plotResult({ rise: 0 }, { size: 60, plot: 22 })
    buildTerrainModel(model, { ...plot, buildings: [{ id: 'b', ring, ...old }] })
    const layer = [...model.tags.values()].find(({ id }) => id === 'bati-existant')!
    model.upsertTag({ ...layer, visible })
    return buildHouseOnSite(model, planHouse({ area: 140, levels: 1, garage: false }))
  })
  expect(siteNotes({ seat, garden }).join().includes('bâtiment existant')).toBe(visible)
})
