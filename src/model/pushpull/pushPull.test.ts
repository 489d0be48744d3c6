import { describe, expect, test } from 'vitest'
import { AXIS_Z, dotVec3, type Vec3, vec3 } from '../../geometry/vec3'
import { Model, ROOT_ID } from '../document/model'
import { offsetFace } from '../faceOffset'
import { drawPolygon, drawSegments } from '../faces/draw'
import { faceArea, isPointOnFace } from '../faces/queries'
import { Mesh } from '../mesh/mesh'
import { cutOpening } from '../primitives/opening'
import { createWall } from '../primitives/solids'
import { randomNumbers } from '../project/testing'
import { checkSolid } from '../solids/checkSolid'
import { SolidBuilder } from '../solids/solidBuilder'
import { pushPull } from './pushPull'

function newMesh(): Mesh {
  let count = 0
  return new Mesh((prefix) => prefix + (++count).toString(36))
}

function newBox(x: number, y: number, z: number): Mesh {
  const mesh = newMesh()
  new SolidBuilder(mesh).box(vec3(0, 0, 0), vec3(x, y, z))
  return mesh
}

const rectangle = (x0: number, y0: number, x1: number, y1: number, z: number): Vec3[] => [
  vec3(x0, y0, z),
  vec3(x1, y0, z),
  vec3(x1, y1, z),
  vec3(x0, y1, z),
]

/** The upward face at a point, the way a user picks it from above. */
function topAt(mesh: Mesh, x: number, y: number): string {
  const hits = [...mesh.faces.values()].filter(({ id, normal, outer }) => {
    const { z } = mesh.pos(outer[0]!)
    return normal.z > 0.5 && isPointOnFace(mesh, id, vec3(x, y, z))
  })
  const height = (id: string) => mesh.pos(mesh.face(id).outer[0]!).z
  return hits.map(({ id }) => id).sort((a, b) => height(b) - height(a))[0]!
}

const counts = (mesh: Mesh) => [mesh.vertices.size, mesh.edges.size, mesh.faces.size]

describe('results of one push', () => {
  test.each<{
    name: string
    build: () => Mesh
    at: [number, number]
    by: number[]
    forceNew?: boolean
    mode: string
    size: number[]
    volume: number
  }>([
    {
      name: 'top of a box pulled up',
      build: () => newBox(1, 1, 1),
      at: [0.5, 0.5],
      by: [0.5],
      mode: 'stretch',
      size: [8, 12, 6],
      volume: 1.5,
    },
    {
      name: 'top of a box pushed down',
      build: () => newBox(1, 1, 1),
      at: [0.5, 0.5],
      by: [-0.5],
      mode: 'stretch',
      size: [8, 12, 6],
      volume: 0.5,
    },
    {
      name: 'top of a box pushed to its bottom',
      build: () => newBox(1, 1, 1),
      at: [0.5, 0.5],
      by: [-1],
      mode: 'none',
      size: [8, 12, 6],
      volume: 1,
    },
    {
      name: 'a hair',
      build: () => newBox(1, 1, 1),
      at: [0.5, 0.5],
      by: [5e-7],
      mode: 'none',
      size: [8, 12, 6],
      volume: 1,
    },
    {
      name: 'new geometry on a box',
      build: () => newBox(1, 1, 1),
      at: [0.5, 0.5],
      by: [0.5],
      forceNew: true,
      mode: 'extrude',
      size: [12, 16, 6],
      volume: 1.5,
    },
    {
      name: 'new geometry into a box',
      build: () => newBox(1, 1, 1),
      at: [0.5, 0.5],
      by: [-0.5],
      forceNew: true,
      mode: 'extrude',
      size: [8, 12, 6],
      volume: 0.5,
    },
    {
      name: 'a recess',
      build: slabWithRectangle,
      at: [1, 1],
      by: [-0.1],
      mode: 'extrude',
      size: [16, 24, 11],
      volume: 1.1,
    },
    {
      name: 'a boss',
      build: slabWithRectangle,
      at: [1, 1],
      by: [0.1],
      mode: 'extrude',
      size: [16, 24, 11],
      volume: 1.3,
    },
    {
      name: 'a hole',
      build: slabWithRectangle,
      at: [1, 1],
      by: [-0.29995],
      mode: 'punch',
      size: [16, 24, 10],
      volume: 0.9,
    },
    {
      name: 'the floor of a recess, right through the slab',
      build: slabWithRectangle,
      at: [1, 1],
      by: [-0.1, -0.2],
      mode: 'punch',
      size: [20, 32, 14],
      volume: 0.9,
    },
    {
      name: 'the floor of a recess, further than the slab',
      build: slabWithRectangle,
      at: [1, 1],
      by: [-0.1, -0.5],
      mode: 'punch',
      size: [20, 32, 14],
      volume: 0.9,
    },
    {
      name: 'half of a top, down to a step',
      build: boxWithLine,
      at: [1.5, 0.5],
      by: [-0.5],
      mode: 'extrude',
      size: [12, 18, 8],
      volume: 1.5,
    },
    {
      name: 'half of a top, right through',
      build: boxWithLine,
      at: [1.5, 0.5],
      by: [-1],
      mode: 'punch',
      size: [8, 12, 6],
      volume: 1,
    },
    {
      name: 'the floor of a recess, pulled level with the slab',
      build: slabWithRectangle,
      at: [1, 1],
      by: [-0.1, 0.1],
      mode: 'extrude',
      size: [12, 16, 7],
      volume: 1.2,
    },
    {
      name: 'the top of a wall, down to its window',
      build: () => wallWith(true),
      at: [0.5, 0.1],
      by: [-0.4],
      mode: 'stretch',
      size: [16, 24, 10],
      volume: 0.54,
    },
    {
      name: 'the top of a wall, below its window',
      build: () => wallWith(true),
      at: [0.5, 0.1],
      by: [-0.6],
      mode: 'extrude',
      size: [16, 24, 10],
      volume: 0.48,
    },
    {
      name: 'the top of a wall, below a rectangle drawn on it',
      build: () => wallWith(false),
      at: [0.5, 0.1],
      by: [-0.6],
      mode: 'extrude',
      size: [12, 17, 7],
      volume: 0.56,
    },
  ])('$name', ({ build, at, by, forceNew, mode, size, volume }) => {
    const mesh = build()
    const results = by.map((distance) => pushPull(mesh, topAt(mesh, ...at), distance, { forceNew }))
    expect(results.at(-1)!.mode).toBe(mode)
    expect(counts(mesh)).toEqual(size)
    expect(checkSolid(mesh)).toEqual({ faults: [], volume: expect.closeTo(volume, 9), shells: 1 })
  })

  function slabWithRectangle() {
    const mesh = newBox(2, 2, 0.3)
    drawPolygon(mesh, rectangle(0.5, 0.5, 1.5, 1.5, 0.3))
    return mesh
  }

  function wallWith(window: boolean) {
    const mesh = newBox(2, 0.2, 2)
    const outline = [vec3(0.5, 0, 1), vec3(1.5, 0, 1), vec3(1.5, 0, 1.5), vec3(0.5, 0, 1.5)]
    drawPolygon(mesh, outline)
    const pane = [...mesh.faces.keys()].find((id) => isPointOnFace(mesh, id, vec3(1, 0, 1.2)))!
    if (window) pushPull(mesh, pane, -0.2)
    return mesh
  }

  function boxWithLine() {
    const mesh = newBox(2, 1, 1)
    drawSegments(mesh, [[vec3(1, 0, 1), vec3(1, 1, 1)]])
    return mesh
  }
})

test('a wall with a door and a window becomes thicker or thinner by a stretch', () => {
  for (const distance of [0.1, -0.1]) {
    const model = new Model()
    model.transact('wall', () => {
      const wall = createWall(model, ROOT_ID, { from: vec3(0, 0), to: vec3(5, 0), height: 2.5 })
      cutOpening(model, wall.id, { kind: 'door', position: 1, width: 0.9, height: 2 })
      cutOpening(model, wall.id, { kind: 'window', position: 3, width: 1, height: 1 })
      const { mesh } = model.def(wall.definitionId)
      const back = [...mesh.faces.values()].find(({ normal }) => normal.y > 0.99)!
      expect(pushPull(mesh, back.id, distance).mode).toBe('stretch')
      const volume = (0.2 + distance) * (5 * 2.5 - 0.9 * 2 - 1)
      expect(checkSolid(mesh)).toEqual({ faults: [], volume: expect.closeTo(volume), shells: 1 })
    })
  }
})

test('a lone rectangle becomes a box above or below itself', () => {
  for (const distance of [2, -2]) {
    const mesh = newMesh()
    const face = drawPolygon(mesh, rectangle(0, 0, 1, 1, 0), { preferredNormal: AXIS_Z, material: 'bois' })
      .created[0]!
    const { capFace, sideFaces, sideEdges } = pushPull(mesh, face, distance)
    expect([sideFaces.length, sideEdges.length]).toEqual([4, 4])
    expect(mesh.face(capFace!)).toMatchObject({ normal: vec3(0, 0, Math.sign(distance)), material: 'bois' })
    expect(mesh.face(face).normal).toEqual(vec3(0, 0, -Math.sign(distance)))
    expect(checkSolid(mesh)).toEqual({ faults: [], volume: 2, shells: 1 })
  }
})

test('the walls of a hole face into it, and a door leaves no sill', () => {
  const mesh = newBox(4, 0.2, 2.5)
  const door = [vec3(1, 0, 0), vec3(2, 0, 0), vec3(2, 0, 2), vec3(1, 0, 2)]
  const { created } = drawPolygon(mesh, door, { preferredNormal: vec3(0, -1, 0) })
  const leaf = created.find((id) => isPointOnFace(mesh, id, vec3(1.5, 0, 1)))!
  const { mode, sideFaces } = pushPull(mesh, leaf, -0.2)
  expect([mode, sideFaces.length]).toEqual(['punch', 3])
  const middle = vec3(1.5, 0.1, 1)
  for (const id of sideFaces) {
    const { normal, outer } = mesh.face(id)
    const p = mesh.pos(outer[0]!)
    expect(dotVec3(normal, vec3(middle.x - p.x, middle.y - p.y, middle.z - p.z))).toBeGreaterThan(0)
  }
  expect(counts(mesh)).toEqual([16, 24, 10])
  expect(checkSolid(mesh)).toEqual({ faults: [], volume: expect.closeTo((10 - 2) * 0.2), shells: 1 })
})

describe('what is drawn beside a house becomes a closed part of it, up or down', () => {
  const annex = rectangle(1, -1.5, 3, 0, 0)
  const round = [vec3(-1, -1), vec3(2, -1), vec3(2, 0), vec3(0, 0), vec3(0, 2), vec3(-1, 2)]
  test.each<{ name: string; draw: (mesh: Mesh) => void; at: Vec3; area: number }>([
    { name: 'annex', draw: (mesh) => drawPolygon(mesh, annex), at: vec3(2, -1), area: 3 },
    { name: 'round a corner', draw: (mesh) => drawPolygon(mesh, round), at: vec3(1, -0.5), area: 5 },
    {
      name: 'balcony',
      draw: (mesh) => drawPolygon(mesh, rectangle(1, -1, 3, 0, 2)),
      at: vec3(2, -0.5, 2),
      area: 2,
    },
    {
      name: 'eaves',
      draw: (mesh) => offsetFace(mesh, topAt(mesh, 2, 1), -0.5),
      at: vec3(2, -0.2, 2),
      area: 8,
    },
  ])('$name', ({ draw, at, area }) => {
    for (const ways of [[0.5], [-0.5], [3], [-3], [0.5, 0.5], [-0.5, -0.5]]) {
      const mesh = newBox(4, 3, 2)
      draw(mesh)
      const beside = [...mesh.faces.keys()].find((id) => isPointOnFace(mesh, id, at))!
      let face = beside
      for (const way of ways)
        face = pushPull(mesh, face, Math.abs(way) * (face === beside ? Math.sign(way) : 1)).capFace!
      const { faults, volume } = checkSolid(mesh)
      const open = faults.filter((fault) => !/walked 2 times there and 2 back/.test(fault)) // it touches along an edge
      const height = Math.abs(ways.reduce((sum, way) => sum + way))
      expect({ ways, open, volume }).toEqual({ ways, open: [], volume: expect.closeTo(24 + area * height) })
    }
  })
})

test('a slanted L-shaped outline goes through whole', () => {
  const mesh = newBox(4, 4, 0.5)
  const corners = [vec3(1, 1), vec3(3, 1), vec3(3, 1.2), vec3(1.2, 1.2), vec3(1.2, 3), vec3(1, 3)]
  drawPolygon(
    mesh,
    corners.map(({ x, y }) => vec3(x, y, 0.5)),
  )
  expect(pushPull(mesh, topAt(mesh, 1.1, 1.1), -0.5).mode).toBe('punch')
  expect(checkSolid(mesh)).toEqual({ faults: [], volume: expect.closeTo((16 - 0.76) * 0.5), shells: 1 })
})

test('a block whose parts are pushed and pulled to any height stays a sound solid', () => {
  for (let seed = 1; seed <= 60; seed++) {
    const random = randomNumbers(seed)
    const size = 4
    const mesh = newBox(size, size, 2)
    for (let i = 1; i < size; i++) {
      drawSegments(mesh, [[vec3(i, 0, 2), vec3(i, size, 2)]])
      if (seed % 2) drawSegments(mesh, [[vec3(0, i, 2), vec3(size, i, 2)]]) // squares instead of strips
    }
    let expected = 2 * size * size
    for (let step = 0; step < 10; step++) {
      const face = topAt(mesh, Math.floor(random() * size) + 0.5, Math.floor(random() * size) + 0.5)
      // often level with a neighbour, else anywhere
      const height = random() < 0.5 ? [0.5, 1, 2, 2.5][Math.floor(random() * 4)]! : 0.2 + 3 * random()
      const distance = height - mesh.pos(mesh.face(face).outer[0]!).z
      const change = faceArea(mesh, face) * distance
      if (pushPull(mesh, face, distance).mode !== 'none') expected += change
      const { faults: found, volume } = checkSolid(mesh)
      // parts that meet only at a corner share an upright edge between four faces
      const faults = found.filter((fault) => !/walked 2 times there and 2 back/.test(fault))
      const sound = { seed, step, faults: [], volume: expect.closeTo(expected, 6) }
      expect({ seed, step, faults, volume }).toEqual(sound)
    }
  }
})
