import { describe, expect, test } from 'vitest'
import { drawPolygon, drawSegments } from '../faces/draw'
import { faceArea, isPointOnFace, pointsBounds } from '../faces/queries'
import { AXIS_Z, dotVec3, type Vec3, vec3 } from '../geometry/vec3'
import { Mesh } from '../mesh/mesh'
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

  function boxWithLine() {
    const mesh = newBox(2, 1, 1)
    drawSegments(mesh, [[vec3(1, 0, 1), vec3(1, 1, 1)]])
    return mesh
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

/** A block cut into strips and squares whose pieces are pushed to any depth, beside each other or not. */
test('whatever is pushed into a block, it stays a sound solid of the right volume', () => {
  for (let seed = 1; seed <= 60; seed++) {
    const random = randomNumbers(seed)
    const size = 4
    const mesh = newBox(size, size, 1)
    for (let i = 1; i < size; i++) {
      drawSegments(mesh, [[vec3(i, 0, 1), vec3(i, size, 1)]])
      if (seed % 2) drawSegments(mesh, [[vec3(0, i, 1), vec3(size, i, 1)]])
    }
    const depths = new Map<string, number>()
    let expected = size * size
    for (let step = 0; step < 6; step++) {
      const x = Math.floor(random() * size) + 0.5
      const y = seed % 2 ? Math.floor(random() * size) + 0.5 : size / 2
      const cell = `${x} ${y}`
      if (depths.has(cell)) continue
      const depth = [0.25, 0.25, 0.5, 0.75][Math.floor(random() * 4)]!
      depths.set(cell, depth)
      const face = topAt(mesh, x, y)
      expected -= faceArea(mesh, face) * depth
      // what stands between two openings stretches, but not below their floors
      if (pushPull(mesh, face, -depth).mode === 'none') pushPull(mesh, face, -depth, { forceNew: true })
      const { faults: found, volume } = checkSolid(mesh)
      // openings that meet only at a corner leave an upright edge between four faces
      const faults = found.filter((fault) => !/walked (\d+) times there and \1 back/.test(fault))
      expect({ seed, step, faults, volume }).toEqual({
        seed,
        step,
        faults: [],
        volume: expect.closeTo(expected, 6),
      })
    }
    expect(pointsBounds(Array.from(mesh.vertices.values(), ({ p }) => p))!.min.z).toBe(0)
  }
})

function randomNumbers(seed: number): () => number {
  let state = seed * 2654435761
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9) | 0
    return (state >>> 0) / 2 ** 32
  }
}
