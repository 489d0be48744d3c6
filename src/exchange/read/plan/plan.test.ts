import { expect, test } from 'vitest'
import { IDENTITY_MAT4, type Mat4, scaleMat4 } from '../../../geometry/mat4'
import { vec3 } from '../../../geometry/vec3'
import type { ImportScene } from '../records'
import { TriangleSoup } from '../soup'
import { buildFaceMesh, type FaceMesh } from './faceMesh'
import { importedSize } from './frame'
import { computeImportPlan, MAX_IMPORT_TRIANGLES, soupArrays } from './planImport'

type Point = readonly [number, number, number]

/** Polygons are cut into fans; `normals` smooths them. */
function soupOf(
  polygons: readonly (readonly Point[])[],
  { materials = [], lines = [], normal }: SoupOptions = {},
): TriangleSoup {
  const soup = new TriangleSoup()
  polygons.forEach((polygon, i) => {
    for (let k = 2; k < polygon.length; k++) {
      for (const corner of [polygon[0]!, polygon[k - 1]!, polygon[k]!]) {
        soup.pos.push3(...corner)
        soup.nrm.push3(...(normal?.(corner) ?? [0, 0, 0]))
      }
      soup.mat.push(materials[i] ?? -1)
    }
  })
  for (const line of lines) for (const end of line) soup.lines.push3(...end)
  return soup
}

interface SoupOptions {
  materials?: readonly number[]
  lines?: readonly (readonly Point[])[]
  normal?: (corner: Point) => Point
}

/** The loops of each face. */
function facesOf({ faces }: FaceMesh): number[][][] {
  const list: number[][][] = []
  for (let at = 0; at < faces.length; ) {
    list.push(
      Array.from({ length: faces[at++]! }, () => {
        const start = at + 1
        at = start + faces[at]!
        return [...faces.subarray(start, at)]
      }),
    )
  }
  return list
}

const SQUARE: Point[] = [
  [0, 0, 0],
  [1, 0, 0],
  [1, 1, 0],
  [0, 1, 0],
]
const TIP: Point = [0.5, 0.5, 1]

/** Eight triangles around a hole. */
const FRAME = [0, 1, 2, 3].map((k): Point[] => {
  const at = (i: number, r: number): Point =>
    [
      [-r, -r, 0],
      [r, -r, 0],
      [r, r, 0],
      [-r, r, 0],
    ][i % 4] as never
  return [at(k, 2), at(k + 1, 2), at(k + 1, 1), at(k, 1)]
})

const FLAT: { name: string; soup: TriangleSoup; loops: number[][]; soft?: number }[] = [
  { name: 'a square of two triangles is one face', soup: soupOf([SQUARE]), loops: [[4]] },
  { name: 'a frame is one face with a hole', soup: soupOf(FRAME), loops: [[4, 4]] },
  {
    name: 'neighbours of two colours stay two, with a soft edge between them',
    soup: soupOf([SQUARE.slice(0, 3), [SQUARE[0]!, SQUARE[2]!, SQUARE[3]!]], { materials: [0, 1] }),
    loops: [[3], [3]],
    soft: 2,
  },
  {
    name: 'two triangles that touch in one point stay two',
    soup: soupOf([SQUARE.slice(0, 3), [SQUARE[0]!, [-1, 0, 0], [-1, -1, 0]]]),
    loops: [[3], [3]],
  },
  {
    name: 'nothing merges across an edge of three faces, which is hard',
    soup: soupOf([SQUARE, [SQUARE[0]!, SQUARE[2]!, TIP]]),
    loops: [[3], [3], [3]],
  },
  {
    name: 'a triangle without area is dropped',
    soup: soupOf([[SQUARE[0]!, SQUARE[1]!, [2, 0, 0]]]),
    loops: [],
  },
]
for (const { name, soup, loops, soft = 0 } of FLAT) {
  test(name, () => {
    const mesh = buildFaceMesh(soup.arrays())!
    expect(facesOf(mesh).map((face) => face.map((loop) => loop.length))).toEqual(loops)
    expect(mesh.soft.reduce((sum, flag) => sum + flag, 0)).toBe(soft)
  })
}

test('a triangle and its back are one face with two materials', () => {
  const front = SQUARE.slice(0, 3)
  const mesh = buildFaceMesh(soupOf([front, front.toReversed()], { materials: [3, 5] }).arrays())!
  expect([[...mesh.front], [...mesh.back]]).toEqual([[3], [5]])
})

test('a tube that the file shades as round has soft sides, a faceted one hard ones', () => {
  const at = (k: number, z: number): Point => [Math.cos((k * Math.PI) / 6), Math.sin((k * Math.PI) / 6), z]
  const sides = Array.from({ length: 12 }, (_, k) => [at(k, 0), at(k + 1, 0), at(k + 1, 3), at(k, 3)])
  const softEdges = (normal?: (corner: Point) => Point) =>
    buildFaceMesh(soupOf(sides, normal && { normal }).arrays())!.soft.reduce((sum, flag) => sum + flag, 0)
  expect(softEdges(([x, y]) => [x, y, 0])).toBe(24)
  expect(softEdges()).toBe(0)
})

test('only lines that are no edge of a face stay lines', () => {
  const lines = [
    [SQUARE[0]!, SQUARE[1]!],
    [SQUARE[0]!, TIP],
    [TIP, [0.5, 0.5, 1 + 1e-9] as const],
  ]
  const mesh = buildFaceMesh(soupOf([SQUARE], { lines }).arrays())!
  expect([...mesh.lines]).toEqual([0, 4])
  expect(buildFaceMesh(new TriangleSoup().arrays())).toBeNull()
})

/** The root holds the first soup and places the others. */
function sceneOf(soups: readonly TriangleSoup[], matrix: Mat4 = IDENTITY_MAT4): ImportScene {
  const [root, ...others] = soups.map((soup, id) => {
    return { id, name: '', kind: 'group' as const, soup, children: [] as ImportScene['root']['children'] }
  })
  root!.children.push(...others.map((def) => ({ def, matrix, name: '' })))
  const totalTriangles = soups.reduce((sum, { triangles }) => sum + triangles, 0)
  return { defs: [root!, ...others], root: root!, totalTriangles } as Partial<ImportScene> as ImportScene
}

/** A wavy sheet of n × n squares. */
function sheet(n: number, size: number): TriangleSoup {
  const at = (i: number, k: number): Point => [
    (i / n) * size,
    (k / n) * size,
    0.05 * size * Math.sin(i / 9) * Math.cos(k / 7),
  ]
  return soupOf(
    Array.from({ length: n * n }, (_, j) => {
      const [i, k] = [Math.floor(j / n), j % n]
      return [at(i, k), at(i + 1, k), at(i + 1, k + 1), at(i, k + 1)]
    }),
  )
}

test('a heavy sofa drawn in millimetres does not swallow the house beside it', () => {
  const house = soupOf([SQUARE, FRAME[0]!, FRAME[1]!])
  const sofa = sheet(100, 2000)
  const scene = sceneOf([house, sofa], scaleMat4(vec3(0.001, 0.001, 0.001)))
  expect(soupArrays(scene).map(({ scale }) => scale)).toEqual([1, expect.closeTo(0.001)])
  const plan = computeImportPlan(scene, { up: 'z', metersPerUnit: 1, maxTriangles: 10_000 })
  expect(plan.simplified).toBe(true)
  expect(plan.triangles).toBeLessThanOrEqual(10_000)
  expect(plan.triangles).toBeGreaterThan(8_000)
  expect(facesOf(plan.meshes[0]!).length).toBe(facesOf(buildFaceMesh(house.arrays())!).length)
})

test('a round thing that was thinned out shows no lines', () => {
  const [rows, around] = [150, 300]
  const at = (i: number, k: number): Point => {
    const [down, turn] = [(Math.PI * i) / rows, (2 * Math.PI * (k % around)) / around]
    const radius = 1 + 0.05 * Math.sin(6 * turn) * Math.sin(down) ** 2
    const outwards = radius * Math.sin(down)
    return [outwards * Math.cos(turn), outwards * Math.sin(turn), radius * Math.cos(down)]
  }
  const ball = soupOf(
    Array.from({ length: rows * around }, (_, j) => {
      const [i, k] = [Math.floor(j / around), j % around]
      return [at(i, k), at(i + 1, k), at(i + 1, k + 1), at(i, k + 1)]
    }),
  )
  const plan = computeImportPlan(sceneOf([ball]), { up: 'z', metersPerUnit: 1, maxTriangles: 8_000 })
  const { soft } = plan.meshes[0]!
  const hard = soft.filter((flag) => !flag).length
  expect(hard / soft.length).toBeLessThan(0.006) // a few folds remain
})

test('a scene within the budget is left as it is, and points without extent are no scene', () => {
  expect(MAX_IMPORT_TRIANGLES).toBe(150_000)
  const frame = { up: 'y', metersPerUnit: 1 } as const
  const [exact, over] = [200, 199].map((maxTriangles) =>
    computeImportPlan(sceneOf([sheet(10, 1)]), { ...frame, maxTriangles }),
  )
  expect(exact).toMatchObject({ simplified: false, triangles: 200 })
  expect(over!.simplified).toBe(true)
  const point = soupOf([[TIP, TIP, TIP, TIP]])
  expect(computeImportPlan(sceneOf([point]), { ...frame, maxTriangles: 1 }).triangles).toBe(0)
})

test('a file with Y up stands upright in the model, in metres', () => {
  const scene = { box: { min: [0, 0, -2], max: [100, 300, 0] } } as Partial<ImportScene> as ImportScene
  expect(importedSize(scene, 'y', 0.01)).toEqual([1, expect.closeTo(0.02), 3])
  const tall = sceneOf([
    soupOf([
      [
        [0, 0, 0],
        [100, 0, 0],
        [0, 300, 0],
      ],
    ]),
  ])
  const { vx } = computeImportPlan(tall, { up: 'y', metersPerUnit: 0.01 }).meshes[0]!
  expect([...vx]).toEqual([0, 0, 0, 1, 0, 0, 0, 0, 3].map((value) => expect.closeTo(value)))
})
