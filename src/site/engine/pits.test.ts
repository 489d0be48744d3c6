import { expect, test } from 'vitest'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { type PlanPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import { signedAreaXy } from '../../geometry/polygon'
import { createRandom } from '../../paint/random'
import { cutPolylineOutside, levelCutSegments, traceContours } from './contours'
import { excavationFaces } from './faces'
import { HeightGrid } from './heightGrid'
import { heightWithExcavations } from './heights'
import { type BottomRule, shapeExcavation } from './shape'
import { checkGround, groundOf, sampledEarthworks } from './testing/ground'
import { excavationStats } from './volumes'

const square = (size: number, x = 0, y = 0) => rectPolygon([x, y, x + size, y + size])
const flat = groundOf({ rise: 0 })

/** SITE_SEEDS=300 digs as many as before a release. */
const SEEDS = Number(process.env.SITE_SEEDS ?? 100)

test('over random pits the ground stays closed, areas add up and volumes are what heights say', () => {
  const seeds = Array.from({ length: SEEDS }, (_, seed) => seed)
  const faults = seeds.flatMap((seed) => {
    const random = createRandom(seed + 1)
    const grid = groundOf({ rise: random() * 0.3, direction: random() * 7, hills: random() * 0.6 })
    const corners = 3 + Math.floor(random() * 7)
    const reach = 1.6 + random() * 9
    const ring = Array.from({ length: corners }, (_, k): PlanPoint => {
      const angle = ((k + random() * 0.6) / corners) * 2 * Math.PI
      const r = reach * (0.5 + random() / 2)
      return [3 + r * Math.cos(angle), r * Math.sin(angle) - 2]
    })
    const slope = random() < 0.4 ? 90 : 30 + random() * 55
    const bottom: BottomRule = { mode: 'depth', depth: 0.3 + random() * 3 }
    const { shape } = shapeExcavation(grid, { ring, bottom, slope })
    const stats = excavationStats(grid, shape)
    const { cut, fill } = sampledEarthworks(grid, shape)
    const { dugArea, open } = checkGround(grid, shape)
    return [
      ...open.slice(0, 1).map((edge) => `${seed}: open at ${edge}`),
      ...(Math.abs(dugArea - stats.topArea) > 0.02 ? [`${seed}: area`] : []),
      ...(Math.abs(cut - fill - stats.volume) > 0.3 + stats.volume * 0.03
        ? [`${seed}: ${cut - fill} m³ sampled, ${stats.volume} stated`]
        : []),
    ]
  })
  expect(faults).toEqual([])
})

test('a pit with upright sides in level ground has the numbers that anyone expects', () => {
  const { shape } = shapeExcavation(flat, { ring: square(10, 0.5, 0.3), bottom: { mode: 'depth', depth: 2 } })
  expect(excavationStats(flat, shape)).toEqual({
    volume: 200,
    bottomArea: 100,
    topArea: 100,
    wallArea: 80,
    tnMin: 0,
    tnMax: 0,
    depthMax: 2,
  })
})

test('sides at 45 degrees reach as far out as the pit is deep, and heights follow them', () => {
  const ring = square(10, 0.5, 0.3)
  const { shape } = shapeExcavation(flat, { ring, bottom: { mode: 'level', z: -2 }, slope: 45 })
  expect(pointsBoundsXy(shape.top).map((value) => Math.round(value * 10) / 10)).toEqual([
    -1.5, -1.7, 12.5, 12.3,
  ])
  const heightAt = (x: number) => heightWithExcavations([{ shape }], 0, x, 5, flat)
  expect([5, -0.5, -1.6].map((x) => Math.round(heightAt(x) * 100) / 100)).toEqual([-2, -1, 0])
})

const REFUSED = [
  { name: 'too small', ring: square(0.6), error: /0,5 m²/ },
  {
    name: 'crossing itself',
    ring: [0, 2, 1, 3].map((k) => square(5)[k]!).toSpliced(1, 0, [9, 2]),
    error: /recoupe/,
  },
  { name: 'in the outermost cells', ring: square(5, 25, 0), error: /sort du terrain/ },
]
for (const { name, ring, error } of REFUSED) {
  test(`an outline ${name} is refused`, () => {
    expect(() => shapeExcavation(flat, { ring, bottom: { mode: 'depth', depth: 1 } })).toThrow(error)
  })
}

const MENDED = [
  {
    name: 'a bottom above the ground is lowered',
    bottom: { mode: 'level', z: 3 },
    zb: -0.05,
    slope: 90,
    warnings: 1,
  },
  {
    name: 'a shallow pit is 5 cm deep',
    bottom: { mode: 'depth', depth: 0.01 },
    zb: -0.05,
    slope: 90,
    warnings: 0,
  },
  {
    name: 'sides that need 100 m stand upright',
    bottom: { mode: 'depth', depth: 27 },
    slope: 15,
    zb: -27,
    warnings: 1,
  },
] as const
for (const { name, bottom, slope, zb, warnings } of MENDED) {
  test(name, () => {
    const made = shapeExcavation(flat, { ring: square(4), bottom, slope })
    expect(made.shape).toMatchObject({ zb, slope: 90 })
    expect(made.warnings).toHaveLength(warnings)
  })
}

test('contour lines come out once and unbroken, also through nodes, and not on level ground', () => {
  const cone = new HeightGrid({ x0: -5, y0: -5, dx: 1, dy: 1, nx: 11, ny: 11 }, (i, j) => {
    return 5 - Math.max(Math.abs(i - 5), Math.abs(j - 5))
  })
  const ridge = new HeightGrid(cone.g, (i) => 5 - Math.abs(i - 5))
  expect(traceContours(flat, 0)).toEqual([])
  const rings = traceContours(cone, 3)
  expect(rings).toHaveLength(1)
  expect(Math.abs(signedAreaXy(rings[0]!))).toBe(16)
  expect(traceContours(cone, 2.5)).toHaveLength(1)
  expect(traceContours(ridge, 5)).toEqual([Array.from({ length: 11 }, (_, k) => [0, k - 5])])
  expect(traceContours(ridge, 3)).toHaveLength(2)
})

test('a pit cuts the contour lines of the ground and gets its own', () => {
  const line = [-10, 0, 20].map((x): PlanPoint => [x, 3])
  expect(cutPolylineOutside(line, [square(6, 1)])).toEqual([
    [line[0], line[1], [1, 3]],
    [[7, 3], line[2]],
  ])
  const sides = (slope: number) =>
    excavationFaces(
      flat,
      shapeExcavation(flat, { ring: square(6), bottom: { mode: 'depth', depth: 2 }, slope }).shape,
    )
  expect(levelCutSegments(sides(90), -1)).toEqual([])
  const length = levelCutSegments(sides(45), -1).reduce(
    (sum, [a, b]) => sum + Math.hypot(a.x - b.x, a.y - b.y),
    0,
  )
  expect(length).toBeCloseTo(32, 1)
})
