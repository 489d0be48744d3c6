import { expect, test } from 'vitest'
import { IDENTITY_MAT4, type Mat4, scaleMat4, translationXYZ } from '../../geometry/mat4'
import { vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../../model/document/model'
import type { Instance } from '../../model/document/records'
import { scanGardenObjects } from './gardenScan'
import { segmentHedge } from './segmentHedge'

function place(
  model: Model,
  parent: string,
  record: object | null,
  transform: Mat4 = IDENTITY_MAT4,
): Instance {
  const definition = model.createDefinition(
    '',
    'group',
    record ? { description: JSON.stringify(record) } : {},
  )
  return model.addInstance(parent, definition.id, { name: '', transform })
}

function garden<Result>(build: (model: Model) => Result) {
  const model = new Model()
  return { model, built: model.transact('', () => build(model)) }
}

const OLIVE = { type: 'garden-plant', species: 'olivier', height: 4, radius: 2 }
const BED = { type: 'garden-bed' }
const HEDGE = {
  type: 'garden-hedge',
  points: [
    [0, 0],
    [4, 0],
  ],
}

/** What is built in a garden, and how many plants, blocks of hedge and obstacles the scan finds. */
const GARDENS: { name: string; build: (model: Model) => void; found: [number, number, number] }[] = [
  { name: 'a tree', build: (model) => place(model, ROOT_ID, OLIVE), found: [1, 0, 1] },
  {
    name: 'a hidden tree',
    build: (model) => model.updateInstance(place(model, ROOT_ID, OLIVE).id, { hidden: true }),
    found: [0, 0, 0],
  },
  {
    name: 'a tree on a hidden layer',
    build: (model) => {
      model.upsertTag({ id: 'trees', name: '', visible: false, color: '#000000' })
      model.updateInstance(place(model, ROOT_ID, OLIVE).id, { tagId: 'trees' })
    },
    found: [0, 0, 0],
  },
  {
    name: 'a species that nobody knows',
    build: (model) => place(model, ROOT_ID, { ...OLIVE, species: 'toString' }),
    found: [0, 0, 1],
  },
  {
    name: 'trees in a group, which stay as modelled',
    build: (model) => place(model, place(model, ROOT_ID, null).definitionId, OLIVE),
    found: [0, 0, 0],
  },
  {
    name: 'plants in beds, down to the second',
    build: (model) => {
      let parent = ROOT_ID
      for (let depth = 0; depth < 3; depth++) {
        parent = place(model, parent, BED).definitionId
        place(model, parent, OLIVE)
      }
    },
    found: [2, 0, 2],
  },
  { name: 'a hedge', build: (model) => place(model, ROOT_ID, HEDGE), found: [0, 4, 0] },
  {
    name: 'a damaged hedge',
    build: (model) => place(model, ROOT_ID, { ...HEDGE, points: [null, ['a']] }),
    found: [0, 0, 0],
  },
]

for (const { name, build, found } of GARDENS) {
  test(`garden scan: ${name}`, () => {
    const { model } = garden(build)
    const { plants, hedges, obstacles, taken } = scanGardenObjects(model)
    expect([plants.length, hedges.length, obstacles.length]).toEqual(found)
    expect(taken.size).toBe(plants.length + Math.min(1, hedges.length))
  })
}

test('a plant is drawn where and as large as it stands, and noted by its path', () => {
  const { model, built } = garden((model) => {
    const bed = place(model, ROOT_ID, BED, translationXYZ(10, 0, 0))
    const lavender = { ...OLIVE, species: 'lavande' }
    return { bed, plant: place(model, bed.definitionId, lavender, scaleMat4(vec3(2, 2, 3))) }
  })
  const { bed, plant } = built
  const { plants, taken } = scanGardenObjects(model)
  expect(plants[0]).toMatchObject({ kind: 'fleuri', variant: 0, x: 10, y: 0, radius: 4, height: 12 })
  expect([...taken]).toEqual([`${bed.id}/${plant.id}`])
})

test('a pool without a water level has it where it was placed', () => {
  const ring = [
    [0, 0],
    [4, 0],
    [4, 2],
  ]
  const pool = { type: 'garden-pool', basin: ring, outer: ring }
  const { model } = garden((model) => place(model, ROOT_ID, pool, translationXYZ(0, 0, 1.5)))
  expect(scanGardenObjects(model).pools).toMatchObject([{ waterZ: 1.5, spa: false }])
})

const SQUARE: [number, number][] = [
  [0, 0],
  [4.2, 0],
  [4.2, 4.2],
  [0, 4.2],
]
const HEDGES = [
  { name: 'closed', points: SQUARE, closed: true, blocks: 16, joints: 4 },
  { name: 'open', points: SQUARE, closed: false, blocks: 12, joints: 2 },
  {
    name: 'shorter than a hand',
    points: [
      [0, 0],
      [0, 0.04],
    ] as [number, number][],
    closed: false,
    blocks: 0,
    joints: 0,
  },
]
for (const { name, points, closed, blocks, joints } of HEDGES) {
  test(`hedge in blocks: ${name}`, () => {
    const lengths = segmentHedge(points, closed, 0.8, 1.8).map(({ length }) => length)
    expect(lengths.filter((length) => length === 0.8)).toHaveLength(joints)
    expect(lengths.filter((length) => Math.abs(length - 1.155) < 1e-9)).toHaveLength(blocks)
  })
}
