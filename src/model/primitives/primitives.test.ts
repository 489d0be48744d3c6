import { describe, expect, test } from 'vitest'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../document/model'
import { readPartMetaOf } from '../document/partMeta'
import { definitionBounds } from '../document/queries'
import type { Instance } from '../document/records'
import { checkSolid } from '../solids/checkSolid'
import { createPart } from '../solids/createPart'
import { cutOpening, type OpeningOptions } from './opening'
import { createRoof, type RoofOptions } from './roof'
import { createBox, createCylinder, createExtrusion, createGround, createWall } from './solids'
import { createStairs } from './stairs'

function build(create: (model: Model) => Instance) {
  const model = new Model()
  const inst = model.transact('test', () => create(model))
  const def = model.def(inst.definitionId)
  const bounds = definitionBounds(model, def.id, inst.transform)
  return { model, inst, def, bounds, record: readPartMetaOf(model, def.id), mesh: def.mesh }
}

function expectBounds(bounds: { min: Vec3; max: Vec3 } | null, min: number[], max: number[]) {
  const round = ({ x, y, z }: Vec3) => [x, y, z].map((value) => Math.round(value * 1e6) / 1e6 + 0)
  expect([round(bounds!.min), round(bounds!.max)]).toEqual([min, max])
}

const SQUARE = [vec3(1, 2), vec3(1, 6), vec3(5, 6), vec3(5, 2)]

describe('parts', () => {
  test.each<{
    name: string
    create: (model: Model) => Instance
    record: object
    volume: number
    min: number[]
    max: number[]
  }>([
    {
      name: 'Boîte',
      create: (model) => createBox(model, ROOT_ID, { origin: vec3(1, 1, 0), size: vec3(2, -1, 0.5) }),
      record: { type: 'box', w: 2, d: 1, h: 0.5 },
      volume: 1,
      min: [1, 1, 0],
      max: [3, 2, 0.5],
    },
    {
      name: 'Dalle',
      create: (model) =>
        createExtrusion(model, ROOT_ID, { points: SQUARE, elevation: 3, height: 0.2, kind: 'slab' }),
      record: { type: 'slab', height: 0.2 },
      volume: 3.2,
      min: [1, 2, 3],
      max: [5, 6, 3.2],
    },
    {
      name: 'Cylindre',
      create: (model) =>
        createCylinder(model, ROOT_ID, { center: vec3(3, 3, 1), radius: 1, height: 2, segments: 5 }),
      record: { type: 'cylinder', r: 1, h: 2, n: 8 },
      volume: 2 * 8 * 0.5 * Math.SQRT1_2,
      min: [2, 2, 1],
      max: [4, 4, 3],
    },
    {
      name: 'Mur',
      create: (model) =>
        createWall(model, ROOT_ID, { from: vec3(0, 0), to: vec3(0, 5), height: 2.5, thickness: 0.01 }),
      record: { type: 'wall', length: 5, thickness: 0.02, height: 2.5 },
      volume: 0.25,
      min: [-0.01, 0, 0],
      max: [0.01, 5, 2.5],
    },
    {
      name: 'Escalier',
      create: (model) =>
        createStairs(model, ROOT_ID, {
          origin: vec3(1, 1, 0),
          direction: '-y',
          width: 0.9,
          rise: 3.4,
          run: 0.25,
        }),
      record: { type: 'stairs', steps: 20, riser: 3.4 / 20, run: 0.25 },
      volume: 0.9 * 0.25 * 0.17 * 210,
      min: [1, -4, 0],
      max: [1.9, 1, 3.4],
    },
    {
      name: 'Toit plat',
      create: (model) => createRoof(model, ROOT_ID, { footprint: SQUARE, elevation: 3, style: 'flat' }),
      record: { type: 'extrude', height: 0.25 },
      volume: 4,
      min: [1, 2, 3],
      max: [5, 6, 3.25],
    },
  ])('$name', ({ name, create, record, volume, min, max }) => {
    const part = build(create)
    expect([part.def.name, part.inst.name, part.def.kind]).toEqual([name, name, 'group'])
    expect(JSON.stringify(part.record)).toBe(JSON.stringify(record))
    expect(checkSolid(part.mesh)).toEqual({ faults: [], volume: expect.closeTo(volume, 9), shells: 1 })
    expectBounds(part.bounds, min, max)
  })

  test('a cylinder has soft seams and round rims', () => {
    const { mesh } = build((model) =>
      createCylinder(model, ROOT_ID, { center: vec3(), radius: 1, height: 1, segments: 200 }),
    )
    const edges = [...mesh.edges.values()]
    expect(edges.filter(({ soft, curve }) => soft && curve === null)).toHaveLength(96)
    expect(edges.filter(({ soft, curve }) => !soft && curve !== null)).toHaveLength(192)
  })

  test('the ground is one face just below zero', () => {
    const ground = build((model) => createGround(model, ROOT_ID, { size: vec3(20, 30) }))
    expect([...ground.mesh.faces.values()].map(({ normal }) => normal)).toEqual([vec3(0, 0, 1)])
    expect(ground.inst.material).toBe('pelouse')
    expectBounds(ground.bounds, [0, 0, -0.001], [20, 30, -0.001])
  })

  test('sizes of zero give flat or empty parts', () => {
    const box = (size: Vec3) =>
      build((model) => createBox(model, ROOT_ID, { origin: vec3(), size })).mesh.faces.size
    expect([box(vec3(1, 1, 0)), box(vec3(0, 1, 1))]).toEqual([1, 0])
  })
})

describe('roofs', () => {
  const footprint = [vec3(0, 0), vec3(10, 0), vec3(10, 6), vec3(0, 6)]
  const high = Math.round(3.3 * Math.tan(Math.PI / 6) * 1e6) / 1e6
  test.each<{ name: string; options: Partial<RoofOptions>; faces: number; height: number }>([
    { name: 'gable', options: { style: 'gable' }, faces: 5, height: high },
    {
      name: 'gable across',
      options: { style: 'gable', ridge: 'y', pitch: 45 },
      faces: 5,
      height: 5.3,
    },
    { name: 'hip', options: { style: 'hip' }, faces: 5, height: high },
    {
      name: 'hip across the short side',
      options: { style: 'hip', ridge: 'y', pitch: 45 },
      faces: 5,
      height: 5.3,
    },
    { name: 'shed', options: { style: 'shed', pitch: 45 }, faces: 5, height: 6.6 },
    { name: 'nearly flat', options: { style: 'shed', pitch: 0.05 }, faces: 5, height: 0.00576 },
  ])(
    '$name covers the footprint with its overhang and faces outwards, base included',
    ({ options, faces, height }) => {
      const roof = build((model) =>
        createRoof(model, ROOT_ID, { footprint, elevation: 2.5, style: 'gable', ...options }),
      )
      const { faults, shells } = checkSolid(roof.mesh)
      expect({ faults, shells, faces: roof.mesh.faces.size }).toEqual({ faults: [], shells: 1, faces })
      expectBounds(roof.bounds, [-0.3, -0.3, 2.5], [10.3, 6.3, expect.closeTo(2.5 + height, 5) as number])
    },
  )
})

describe('openings', () => {
  const LENGTH = 6
  const HEIGHT = 2.5
  const THICKNESS = 0.2

  function wallWith(openings: OpeningOptions[]) {
    const model = new Model()
    const wall = model.transact('wall', () =>
      createWall(model, ROOT_ID, {
        from: vec3(0, 0),
        to: vec3(4.8, 3.6),
        height: HEIGHT,
        thickness: THICKNESS,
      }),
    )
    const cut = model.transact('openings', () =>
      openings.map((options) => cutOpening(model, wall.id, options)),
    )
    const def = model.def(wall.definitionId)
    const leaves = [...def.instances.values()].map(({ name, definitionId, transform }) => {
      const { min, max } = definitionBounds(model, definitionId, transform)!
      return { name, x: [min.x, max.x], y: [min.y, max.y], z: [min.z, max.z] }
    })
    return {
      model,
      wall,
      cut,
      leaves,
      mesh: def.mesh,
      open: LENGTH * HEIGHT - checkSolid(def.mesh).volume / THICKNESS,
    }
  }

  const window = (position: number, width = 1, height = 1.25): OpeningOptions => ({
    kind: 'window',
    position,
    width,
    height,
  })

  test.each<{ name: string; openings: OpeningOptions[]; open: number }>([
    { name: 'a window', openings: [window(2)], open: 1.25 },
    { name: 'a window too high', openings: [window(2, 1, 2)], open: 1.55 },
    {
      name: 'a door',
      openings: [{ kind: 'door', position: 2, width: 0.9, height: 2.1 }],
      open: 1.89,
    },
    { name: 'a window wider than the wall', openings: [window(2, 9)], open: 5.9 * 1.25 },
    { name: 'windows that touch', openings: [window(1.5), window(2.5)], open: 2.5 },
    {
      name: 'a lower window beside another',
      openings: [window(1.5), window(2.5, 1, 0.8)],
      open: 2.05,
    },
    {
      name: 'a higher window beside another',
      openings: [window(1.5), window(2.5, 1, 1.5)],
      open: 2.75,
    },
    {
      name: 'a door under a window',
      openings: [
        { ...window(2, 0.9, 0.3), sill: 2.1 },
        { kind: 'door', position: 2, width: 0.9, height: 2.1 },
      ],
      open: 0.9 * 2.4,
    },
  ])('$name', ({ openings, open }) => {
    const result = wallWith(openings)
    expect(result.cut).not.toContain(false)
    expect(checkSolid(result.mesh).faults).toEqual([])
    expect(result.open).toBeCloseTo(open, 9)
    expect(result.leaves).toHaveLength(openings.length)
  })

  test('the leaf stands in the middle of the wall', () => {
    const { leaves } = wallWith([
      window(0.1),
      { kind: 'door', position: 3, width: 1, height: 2 },
      { ...window(5), kind: 'hole' },
    ])
    const close = (...values: number[]) => values.map((value) => expect.closeTo(value, 9))
    expect(leaves).toEqual([
      { name: 'Vitrage', x: close(0.05, 1.05), y: close(0.094, 0.106), z: close(0.9, 2.15) },
      { name: 'Porte', x: close(2.5, 3.5), y: close(0.08, 0.12), z: close(0, 2) },
    ])
  })

  test('refused where it does not fit, overlaps another, or the part is no wall', () => {
    expect(wallWith([{ ...window(1), sill: 2.45 }]).cut).toEqual([false])
    expect(wallWith([window(2), window(2.5)]).cut).toEqual([true, false])
    const model = new Model()
    model.transact('box', () => {
      const box = createBox(model, ROOT_ID, { origin: vec3(), size: vec3(1, 1, 1) })
      expect(cutOpening(model, box.id, window(0.5))).toBe(false)
    })
  })

  test('linings and the claddings that reach it are cut as well', () => {
    const model = new Model()
    model.transact('wall', () => {
      const wall = createWall(model, ROOT_ID, { from: vec3(0, 0), to: vec3(6, 0), height: HEIGHT })
      const layer = (type: string, y0: number, y1: number, span: object = {}) => {
        const meta = { type, thickness: y1 - y0, ...span }
        const { def, build } = createPart(model, wall.definitionId, { name: type, meta })
        build.box(vec3(0, y0, 0), vec3(6, y1, HEIGHT))
        return def.mesh
      }
      const cut = [
        layer('lining', 0.2, 0.25),
        layer('lining', 0.2, 0.4, { thickness: 0.05 }), // made thicker by hand
        layer('cladding', -0.1, 0),
        layer('cladding', -0.1, 0, { from: 4 }),
      ]
      expect(cutOpening(model, wall.id, window(2))).toBe(true)
      expect(cut.map((mesh) => mesh.faces.size)).toEqual([10, 10, 10, 6])
      expect(cut.flatMap((mesh) => checkSolid(mesh).faults)).toEqual([])
    })
  })

  test('undoing an opening closes the wall again', () => {
    const { model, mesh } = wallWith([window(2)])
    model.undo()
    expect([mesh.vertices.size, mesh.edges.size, mesh.faces.size]).toEqual([8, 12, 6])
  })
})
