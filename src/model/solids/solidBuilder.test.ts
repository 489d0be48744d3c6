import { describe, expect, test } from 'vitest'
import { vec3 } from '../../geometry/vec3'
import { Model } from '../document/model'
import { Mesh } from '../mesh/mesh'
import { randomNumbers } from '../project/testing'
import { checkSolid } from './checkSolid'
import { createPart } from './createPart'
import { SolidBuilder } from './solidBuilder'

const SQUARE = [
  { x: 0, y: 0 },
  { x: 4, y: 0 },
  { x: 4, y: 4 },
  { x: 0, y: 4 },
]
const WELL = [
  { x: 1, y: 1 },
  { x: 2, y: 1 },
  { x: 2, y: 2 },
  { x: 1, y: 2 },
]

function built(build: (builder: SolidBuilder) => void): Mesh {
  let next = 0
  const builder = new SolidBuilder(new Mesh((prefix) => prefix + ++next))
  build(builder)
  return builder.mesh
}

function sizes({ vertices, edges, faces }: Mesh) {
  return [vertices.size, edges.size, faces.size]
}

const SOLIDS: { name: string; build: (b: SolidBuilder) => void; sizes: number[]; volume: number }[] = [
  { name: 'box', build: (b) => b.box(vec3(), vec3(1, 1, 1)), sizes: [8, 12, 6], volume: 1 },
  {
    name: 'touching boxes, which share nothing',
    build: (b) => {
      b.rectBox([0, 0, 1, 1], 0, 1)
      b.rectBox([1, 0, 2, 1], 0, 1)
    },
    sizes: [16, 24, 12],
    volume: 2,
  },
  {
    name: 'prism with a well',
    build: (b) => b.prism(SQUARE, 0, 1, null, [WELL]),
    sizes: [16, 24, 10],
    volume: 15,
  },
  {
    name: 'prism whose outline and well run the other way',
    build: (b) => b.prism(SQUARE.toReversed(), 0, 1, null, [WELL.toReversed()]),
    sizes: [16, 24, 10],
    volume: 15,
  },
  {
    name: 'cylinder',
    build: (b) => b.cylinder(5, 5, 1, 0, 1),
    sizes: [32, 48, 18],
    volume: 8 * Math.sin(Math.PI / 8),
  },
  {
    name: 'cylinders along each axis and against it',
    build: (b) => {
      for (const axis of ['x', 'y', 'z']) {
        b.cylinderAxis(vec3(1, 2, 3), axis, 1, 2, 4)
        b.cylinderAxis(vec3(1, 2, 3), axis, 1, -2, 4)
      }
    },
    sizes: [48, 72, 36],
    volume: 24,
  },
  {
    name: 'basin with two recesses',
    build: (b) =>
      b.basin(
        [0, 0, 3, 1],
        [
          [0.5, 0.25, 1, 0.75],
          [2, 0.25, 2.5, 0.75],
        ],
        0,
        1,
        0.4,
      ),
    sizes: [24, 36, 16],
    volume: 3 - 2 * 0.25 * 0.4,
  },
  {
    name: 'tray deeper than high, which keeps a floor of 5 mm',
    build: (b) => b.basin([0, 0, 2, 2], [[0.5, 0.5, 1.5, 1.5]], 0, 1, 5),
    sizes: [16, 24, 11],
    volume: 4 - 0.995,
  },
  {
    name: 'bodies without size, which add nothing',
    build: (b) => {
      b.box(vec3(), vec3(1, 1, 0))
      b.prism(SQUARE, 1, 1)
      b.prism(SQUARE.slice(2), 0, 1)
      b.cylinder(0, 0, 1, 0, 0)
      b.cylinderAxis(vec3(), 'x', 0, 1)
    },
    sizes: [0, 0, 0],
    volume: 0,
  },
]

for (const { name, build, sizes: expected, volume } of SOLIDS) {
  test(`solid builder: ${name}`, () => {
    const mesh = built(build)
    const report = checkSolid(mesh)
    expect(report.faults).toEqual([])
    expect(sizes(mesh)).toEqual(expected)
    expect(report.volume).toBeCloseTo(volume, 9)
  })
}

describe('faces of one shell', () => {
  test('points weld on a grid, and faces share the edge between them', () => {
    const mesh = built((b) => {
      b.beginSolid()
      expect(b.vertex(vec3(4e-6))).toBe(b.vertex(vec3(-5e-6)))
      expect(b.vertex(vec3(5e-6))).not.toBe(b.vertex(vec3()))
      b.beginSolid()
      b.face([vec3(0), vec3(1), vec3(1, 1), vec3(0, 1)])
      b.face([vec3(1), vec3(0), vec3(0, 0, 1), vec3(1, 0, 1)])
    })
    expect(mesh.edges.size).toBe(7)
  })

  test('a face turned outwards keeps each soft flag on its edge', () => {
    const points = [vec3(0), vec3(2), vec3(2, 1), vec3(0, 1)]
    const mesh = built((b) => b.face(points, { outward: vec3(0, 0, -1), soft: [true] }))
    const soft = [...mesh.edges.values()].filter((edge) => edge.soft)
    expect(soft.map(({ a, b }) => [mesh.pos(a).y, mesh.pos(b).y])).toEqual([[0, 0]])
    expect([...mesh.faces.values()][0]?.normal.z).toBe(-1)
  })

  test('a loop without area gives no face', () => {
    built((b) => {
      expect(b.face([vec3(0), vec3(1), vec3(2)])).toBeNull()
      expect(b.face([vec3(0), vec3(1e-6), vec3(0, 1e-6)])).toBeNull()
    })
  })
})

test('a part carries its record and stands in its parent', () => {
  const model = new Model()
  const { def, inst, build } = model.transact('Boîte', () =>
    createPart(model, 'root', { name: 'Boîte', meta: { type: 'box', w: 1 }, material: 'brique' }),
  )
  expect(def.meta).toEqual({ description: '{"type":"box","w":1}' })
  expect(model.root.instances.get(inst.id)).toMatchObject({ name: 'Boîte', material: 'brique', tagId: null })
  expect(() => build.box(vec3(), vec3(1, 1, 1))).toThrow('Modification hors transaction')
  expect(def.mesh.isEmpty()).toBe(true)
})

test('solids of any size and direction are closed and face outwards', () => {
  for (let seed = 1; seed <= 200; seed++) {
    const random = randomNumbers(seed)
    const length = () => 0.02 + 8 * random()
    const point = () => vec3(10 * random() - 5, 10 * random() - 5, 10 * random() - 5)
    const corners = 3 + Math.floor(9 * random())
    const star = Array.from({ length: corners }, (_, k) => {
      const [angle, r] = [(2 * Math.PI * k) / corners, 2 + 6 * random()]
      return { x: r * Math.cos(angle), y: r * Math.sin(angle) }
    })
    const mesh = built((b) => {
      b.prism(random() < 0.5 ? star : star.toReversed(), -length(), length(), null, [
        [0.1, 0.2, 0.3].map((angle) => ({ x: 0.3 * Math.cos(20 * angle), y: 0.3 * Math.sin(20 * angle) })),
      ])
      b.cylinder(length(), length(), length(), 0, length(), corners)
      b.cylinderAxis(point(), 'xyz'[seed % 3]!, length(), seed % 2 ? length() : -length(), corners)
    })
    const { faults, shells } = checkSolid(mesh)
    expect(faults, `seed ${seed}`).toEqual([])
    expect(shells).toBe(3)
  }
})
