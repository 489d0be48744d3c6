import { describe, expect, test } from 'vitest'
import {
  IDENTITY_MAT4,
  type Mat4,
  multiplyMat4,
  rotationMat4,
  scaleMat4,
  transformPoint,
  translationXYZ,
} from '../../geometry/mat4'
import { polygonNormal } from '../../geometry/polygon'
import { AXIS_Z, dotVec3, type Vec3, vec3 } from '../../geometry/vec3'
import { Mesh } from '../mesh/mesh'
import { checkSolid } from '../solids/checkSolid'
import { SolidBuilder } from '../solids/solidBuilder'
import { copyGeometryInto } from './copy'
import { drawPolygon, drawSegments } from './draw'
import { eraseEdges } from './erase'
import {
  faceArea,
  faceFrame2d,
  isPointOnFace,
  loopPositions,
  removeFaces,
  removeLooseVertices,
} from './queries'
import { triangulateFace } from './triangulate'
import { addSegment, vertexAtPoint } from './weld'

function newMesh(): Mesh {
  let count = 0
  return new Mesh((prefix) => prefix + (++count).toString(36))
}

function newBox(size = vec3(1, 1, 1)): Mesh {
  const mesh = newMesh()
  new SolidBuilder(mesh).box(vec3(0, 0, 0), size)
  return mesh
}

const rectangle = (x0: number, y0: number, x1: number, y1: number, z = 0): Vec3[] => [
  vec3(x0, y0, z),
  vec3(x1, y0, z),
  vec3(x1, y1, z),
  vec3(x0, y1, z),
]

const counts = (mesh: Mesh) => [mesh.vertices.size, mesh.edges.size, mesh.faces.size]
const areas = (mesh: Mesh) =>
  Array.from(mesh.faces.keys(), (id) => Math.round(faceArea(mesh, id) * 1e6) / 1e6)
const faceAt = (mesh: Mesh, x: number, y: number, z = 0) =>
  [...mesh.faces.values()].find(({ id }) => isPointOnFace(mesh, id, vec3(x, y, z)))

describe('welding', () => {
  test('a point takes the vertex there, splits the edge there, or stands alone', () => {
    const mesh = newMesh()
    const { path, newEdges } = addSegment(mesh, vec3(0), vec3(2), { soft: true, curve: 'c9' })
    expect(vertexAtPoint(mesh, vec3(8e-6))).toBe(path[0])
    expect(counts(mesh)).toEqual([2, 1, 0])
    const middle = vertexAtPoint(mesh, vec3(1, 8e-6))
    expect(mesh.pos(middle)).toEqual(vec3(1, 8e-6))
    expect(mesh.edges.has(newEdges[0]!)).toBe(false)
    expect([...mesh.edges.values()].every(({ soft, curve }) => soft && curve === 'c9')).toBe(true)
    vertexAtPoint(mesh, vec3(1, 1))
    expect(counts(mesh)).toEqual([4, 2, 0])
  })

  test('segments over, across and along existing edges never double them', () => {
    const mesh = newMesh()
    addSegment(mesh, vec3(0), vec3(4))
    addSegment(mesh, vec3(1, -1), vec3(1, 1))
    expect(counts(mesh)).toEqual([5, 4, 0])
    const along = addSegment(mesh, vec3(-1), vec3(2))
    expect(along.path).toHaveLength(4)
    expect(along.newEdges).toHaveLength(1)
    expect(counts(mesh)).toEqual([7, 6, 0])
    expect(addSegment(mesh, vec3(0), vec3(5e-6))).toEqual({ path: [], newEdges: [] })
  })
})

describe('drawing', () => {
  test('a rectangle makes one face towards the viewer, and only once', () => {
    for (const preferredNormal of [vec3(0, 0, 1), vec3(0, 0, -1)]) {
      const mesh = newMesh()
      const { created } = drawPolygon(mesh, rectangle(0, 0, 2, 1), { preferredNormal, material: 'brique' })
      const face = mesh.face(created[0]!)
      expect(face).toMatchObject({ normal: preferredNormal, material: 'brique', holes: [] })
      expect(polygonNormal(loopPositions(mesh, face.outer))).toEqual(preferredNormal)
      expect(drawPolygon(mesh, rectangle(0, 0, 2, 1))).toMatchObject({
        newEdges: [],
        created: [],
        removed: [],
      })
      expect(counts(mesh)).toEqual([4, 4, 1])
    }
  })

  test('a line across a face cuts it into two that look the same', () => {
    const mesh = newMesh()
    const down = { preferredNormal: vec3(0, 0, -1), material: 'bois' }
    const whole = drawPolygon(mesh, rectangle(0, 0, 2, 1), down).created
    const { created, removed } = drawSegments(mesh, [[vec3(0.5, 0), vec3(0.5, 1)]])
    expect(removed).toEqual(whole)
    expect(created).toHaveLength(2)
    expect(areas(mesh).sort()).toEqual([0.5, 1.5])
    for (const face of mesh.faces.values())
      expect(face).toMatchObject({ normal: vec3(0, 0, -1), material: 'bois' })
  })

  test('a rectangle inside a face is a hole of it and a face of its own', () => {
    const mesh = newMesh()
    drawPolygon(mesh, rectangle(0, 0, 4, 4), { preferredNormal: vec3(0, 0, -1), material: 'bois' })
    drawPolygon(mesh, rectangle(1, 1, 2, 2))
    drawPolygon(mesh, rectangle(2.5, 1, 3, 2))
    expect(areas(mesh).sort()).toEqual([0.5, 1, 14.5])
    expect(faceAt(mesh, 0.5, 0.5)!.holes).toHaveLength(2)
    expect(faceAt(mesh, 1.5, 1.5)).toMatchObject({ normal: vec3(0, 0, -1), material: 'bois', holes: [] })
    // and a larger one drawn around all of it later
    drawPolygon(mesh, rectangle(-1, -1, 5, 5), { preferredNormal: AXIS_Z })
    expect(faceAt(mesh, -0.5, 2)).toMatchObject({ normal: AXIS_Z, material: null })
    expect(areas(mesh).sort((a, b) => a - b)).toEqual([0.5, 1, 14.5, 20])
  })

  test('a hole stays open beside what is drawn, until its whole outline is drawn again', () => {
    const beside = {
      'along one whole side': rectangle(1, 1, 2, 2),
      'along a part of one side, across another': rectangle(1, 1.5, 2, 3),
      'around it, with a side in common': rectangle(1, 1, 4, 2.5),
    }
    for (const [name, outline] of Object.entries(beside)) {
      const mesh = newMesh()
      drawPolygon(mesh, rectangle(0, 0, 5, 3))
      drawPolygon(mesh, rectangle(2, 1, 3, 2))
      removeFaces(mesh, [faceAt(mesh, 2.5, 1.5)!.id])
      drawPolygon(mesh, outline)
      expect([name, faceAt(mesh, 2.5, 1.5)]).toEqual([name, undefined])
      drawPolygon(mesh, rectangle(2, 1, 3, 2))
      expect(areas(mesh).reduce((sum, area) => sum + area)).toBeCloseTo(15)
    }
  })

  test('a bow tie closes two faces although its first side was cut later', () => {
    const mesh = newMesh()
    const { paths, newEdges } = drawPolygon(mesh, [vec3(0, 0), vec3(2, 2), vec3(2, 0), vec3(0, 2)])
    expect(counts(mesh)).toEqual([5, 6, 2])
    expect(paths[0]).toHaveLength(3)
    expect(new Set(newEdges)).toEqual(new Set(mesh.edges.keys()))
  })

  test('a line from a hole to the rim leaves one face, and takes further points', () => {
    const mesh = newMesh()
    drawPolygon(mesh, rectangle(0, 0, 3, 3))
    const inner = drawPolygon(mesh, rectangle(1, 1, 2, 2)).paths
    removeFaces(mesh, [faceAt(mesh, 1.5, 1.5)!.id])
    drawSegments(mesh, [[vec3(0, 0), mesh.pos(inner[0]![0]!)]])
    vertexAtPoint(mesh, vec3(0.5, 0.5))
    expect(counts(mesh)).toEqual([9, 10, 1])
    expect(areas(mesh)).toEqual([8])
  })

  test('many segments at once weld as they do one by one', () => {
    const lines: [Vec3, Vec3][] = Array.from({ length: 21 }, (_, i) => [
      [vec3(i / 7, 0, 1), vec3(i / 7, 20 / 7, 1)] as [Vec3, Vec3],
      [vec3(0, i / 7, 1), vec3(20 / 7, i / 7, 1)] as [Vec3, Vec3],
    ]).flat()
    const together = newMesh()
    drawSegments(together, lines)
    const apart = newMesh()
    for (const line of lines) drawSegments(apart, [line])
    expect(counts(together)).toEqual([441, 840, 400])
    expect(counts(apart)).toEqual([441, 840, 400])
  })
})

describe('erasing', () => {
  test('flat neighbours merge and take after the one around the middle', () => {
    const mesh = newMesh()
    drawPolygon(mesh, rectangle(0, 0, 3, 1), { material: 'bois' })
    const { paths } = drawSegments(mesh, [[vec3(1, 0), vec3(1, 1)]])
    mesh.setFace(faceAt(mesh, 0.5, 0.5)!.id, { material: 'brique' })
    const { created, removed } = eraseEdges(mesh, [mesh.edgeBetween(paths[0]![0]!, paths[0]![1]!)!])
    expect(removed).toHaveLength(2)
    expect(created).toHaveLength(1)
    expect(areas(mesh)).toEqual([3])
    expect(['bois', 'brique']).toContain(mesh.face(created[0]!).material)
  })

  test('neighbours merge at any angle, also across a line through the middle of a triangle', () => {
    for (let angle = 0; angle < 150; angle++) {
      const at = (x: number, y: number) => transformPoint(rotationMat4(AXIS_Z, angle), vec3(x, y))
      const mesh = newMesh()
      drawPolygon(mesh, [at(0, 0), at(3, 0), at(3, 1), at(0, 1)])
      eraseEdges(mesh, drawSegments(mesh, [[at(2, 0), at(2, 1)]]).newEdges)
      expect([angle, mesh.faces.size]).toEqual([angle, 1])
    }
  })

  test('erasing an edge of a box opens it without touching the other edges', () => {
    const mesh = newBox()
    const [edge] = mesh.edges.keys()
    expect(eraseEdges(mesh, [edge!, edge!, 'gone']).removed).toHaveLength(2)
    expect(counts(mesh)).toEqual([8, 11, 4])
  })
})

describe('copying', () => {
  test.each<{ name: string; matrix: Mat4; volume: number }>([
    { name: 'as it is', matrix: IDENTITY_MAT4, volume: 1 },
    {
      name: 'turned, then stretched along one axis',
      matrix: multiplyMat4(scaleMat4(vec3(2, 1, 1)), rotationMat4(AXIS_Z, Math.PI / 6)),
      volume: 2,
    },
    { name: 'mirrored', matrix: multiplyMat4(translationXYZ(3, 0), scaleMat4(vec3(-1, 1, 2))), volume: 2 },
  ])('a box copied $name stays a closed solid that faces outwards', ({ matrix, volume }) => {
    const target = newMesh()
    const { created } = copyGeometryInto(target, newBox(), 'all', matrix, { defaultMaterial: 'bois' })
    expect(created).toHaveLength(6)
    expect(counts(target)).toEqual([8, 12, 6])
    expect(checkSolid(target)).toEqual({ faults: [], volume: expect.closeTo(volume), shells: 1 })
    expect([...target.faces.values()].every(({ material }) => material === 'bois')).toBe(true)
  })

  test('the top of a box comes back although all of its edges are still there', () => {
    const mesh = newBox()
    const top = faceAt(mesh, 0.5, 0.5, 1)!.id
    const apart = newMesh()
    copyGeometryInto(apart, mesh, { faces: [top] }, IDENTITY_MAT4)
    removeFaces(mesh, [top])
    expect(copyGeometryInto(mesh, apart, 'all', IDENTITY_MAT4).newEdges).toEqual([])
    expect(counts(mesh)).toEqual([8, 12, 6])
    expect(checkSolid(mesh).faults).toEqual([])
  })

  test('no face of a nearly flat or slightly bent surface is lost', () => {
    const relief = newMesh()
    const build = new SolidBuilder(relief)
    const at = (i: number, j: number) => vec3(i / 2, j / 2, 2e-3 * Math.sin(i * 2 + j * j))
    for (let i = 0; i < 12; i++) {
      for (let j = 0; j < 12; j++) {
        if ((i + j) % 5 === 0) build.face([at(i, j), at(i + 1, j), at(i + 1, j + 1), at(i, j + 1)])
        else {
          build.face([at(i, j), at(i + 1, j), at(i + 1, j + 1)])
          build.face([at(i, j), at(i + 1, j + 1), at(i, j + 1)])
        }
      }
    }
    const target = newMesh()
    copyGeometryInto(target, relief, 'all', translationXYZ(1, 1, 1))
    expect(counts(target)).toEqual(counts(relief))
    for (const { outer, normal } of target.faces.values()) {
      expect(dotVec3(polygonNormal(loopPositions(target, outer)), normal)).toBeGreaterThan(0.999)
    }
  })

  test('a copy beside the original in one mesh shares the wall between them', () => {
    const mesh = newBox()
    copyGeometryInto(mesh, mesh, 'all', translationXYZ(1, 0))
    expect(counts(mesh)).toEqual([12, 20, 11])
  })
})

describe('triangles', () => {
  test('cover the face but not its hole, all turned to its front', () => {
    for (const preferredNormal of [AXIS_Z, vec3(0, 0, -1)]) {
      const mesh = newMesh()
      drawPolygon(mesh, [...rectangle(0, 0, 4, 3), vec3(-1, 1.5)], { preferredNormal })
      drawPolygon(mesh, rectangle(1, 1, 2, 2))
      drawPolygon(mesh, [vec3(2.5, 1), vec3(3.5, 1), vec3(3, 2)])
      for (const [id, face] of mesh.faces) {
        const { positions, indices } = triangulateFace(mesh, id)
        let area = 0
        for (let i = 0; i < indices.length; i += 3) {
          const [a, b, c] = indices.slice(i, i + 3).map((index) => positions[index]!) as [Vec3, Vec3, Vec3]
          expect(polygonNormal([a, b, c])).toEqual(face.normal)
          area += ((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2
        }
        expect(Math.abs(area)).toBeCloseTo(faceArea(mesh, id), 9)
        expect(faceFrame2d(mesh, id).outer[0]).toEqual({ x: 0, y: 0 })
      }
    }
  })

  test('cover a face around islands that lines join to each other and to the rim', () => {
    const mesh = newMesh()
    drawPolygon(mesh, rectangle(0, 0, 10, 10))
    drawPolygon(mesh, rectangle(1.25, 2.75, 2.5, 5))
    drawPolygon(mesh, rectangle(3, 2.75, 4, 5))
    drawSegments(mesh, [
      [vec3(2.5, 2.75), vec3(3, 2.75)],
      [vec3(4, 5), vec3(10, 10)],
    ])
    const around = faceAt(mesh, 0.5, 0.5)!
    expect(around.holes.map((hole) => hole.length)).toEqual([4, 4])
    expect(areas(mesh).reduce((sum, area) => sum + area)).toBeCloseTo(100)
  })

  test('a flat loop gives none', () => {
    const mesh = newMesh()
    const outer = [vec3(0), vec3(1), vec3(2)].map((p) => mesh.addVertex(p))
    for (const [i, id] of outer.entries()) mesh.addEdge(id, outer[(i + 1) % 3]!)
    expect(triangulateFace(mesh, mesh.addFace({ outer, normal: AXIS_Z })).indices).toEqual([])
    removeLooseVertices(mesh)
    expect(mesh.vertices.size).toBe(3)
  })
})
