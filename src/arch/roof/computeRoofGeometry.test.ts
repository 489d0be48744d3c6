import { describe, expect, test } from 'vitest'
import { rectPolygon } from '../../geometry/plan/planPolygons'
import { buildRectGrid, traceGridOutlines } from '../../geometry/plan/rectGrid'
import type { PlanRect } from '../../geometry/plan/rects'
import { signedAreaXy } from '../../geometry/polygon'
import { pitchedRoofDownpipes } from '../house/build/downpipeParts'
import { computeRoofGeometry } from './computeRoofGeometry'
import { type PlanLoop, roofLineLengths, roofPlanArea } from './planMath'
import type { RoofGeometry, RoofSpec } from './records'

const SPEC: RoofSpec = { style: 'hip', pitch: 30, overhang: 0.4, base: 3 }
const outline = (...rects: PlanRect[]) => traceGridOutlines(buildRectGrid(rects))
const U_SHAPE = outline([0, 0, 10.6, 4], [0, 4, 5, 9], [5.6, 4, 10.6, 9])

function roofOver(loops: PlanLoop[], spec: Partial<RoofSpec> = {}): RoofGeometry {
  const geometry = computeRoofGeometry(loops, { ...SPEC, ...spec })
  if (!geometry) throw new Error('no roof')
  return geometry
}

const count = (roof: RoofGeometry, kind: string) =>
  [...roof.faces, ...roof.lines].filter((r) => r.kind === kind).length
const eavesOf = (roof: RoofGeometry) => roof.edges.filter((edge) => edge.kind === 'eave').length

describe('roof shapes', () => {
  const ROOFS = [
    {
      name: 'hip over a rectangle',
      loops: outline([0, 0, 10, 6]),
      slope: 4,
      ridge: 1,
      hip: 4,
      valley: 0,
      eave: 4,
    },
    {
      name: 'hip over a square: a pyramid',
      loops: outline([0, 0, 6, 6]),
      slope: 4,
      ridge: 0,
      hip: 4,
      valley: 0,
      eave: 4,
    },
    {
      name: 'hip over an L',
      loops: outline([0, 0, 10, 4], [0, 4, 4, 9]),
      slope: 6,
      ridge: 2,
      hip: 5,
      valley: 1,
      eave: 6,
    },
    {
      name: 'gable over a rectangle',
      style: 'gable',
      loops: outline([0, 0, 10, 6]),
      slope: 2,
      ridge: 1,
      hip: 0,
      valley: 0,
      eave: 2,
    },
    {
      name: 'gable over an L: a gable for each wing',
      style: 'gable',
      loops: outline([0, 0, 10, 4], [0, 4, 4, 9]),
      slope: 4,
      ridge: 2,
      hip: 1,
      valley: 1,
      eave: 4,
    },
  ]
  for (const { name, loops, style = 'hip', ...counts } of ROOFS) {
    test(name, () => {
      const roof = roofOver(loops, { style })
      expect(Object.fromEntries(Object.keys(counts).map((kind) => [kind, count(roof, kind)]))).toEqual(counts)
    })
  }

  test('gables stand on the walls, eaves in front of them', () => {
    const roof = roofOver(outline([0, 0, 10, 6]), { style: 'gable' })
    expect(roof.loops).toEqual([rectPolygon([0, -0.4, 10, 6.4])])
    expect(roof.height).toBeCloseTo(0.2 + 3.4 * Math.tan(Math.PI / 6), 4)
    expect(roofLineLengths(roof)).toMatchObject({ ridge: 10, eave: 20, hip: 0 })
  })

  test('a courtyard gets eaves of its own', () => {
    const roof = roofOver(outline([0, 0, 12, 4], [0, 4, 4, 9], [8, 4, 12, 9], [0, 9, 12, 13]))
    expect(roof.faces.at(-1)).toMatchObject({ kind: 'soffit', holes: [expect.anything()] })
    expect(eavesOf(roof)).toBe(8)
  })

  test('a shed roof rises across the shorter side, with an eave on the low side only', () => {
    const roof = roofOver(outline([0, 0, 12, 8]), { style: 'shed', pitch: 10 })
    expect(roof.lines.map((line) => line.kind)).toEqual(['eave', 'rake', 'top', 'rake'])
    expect(roof.loops).toEqual([rectPolygon([0, -0.4, 12, 8])])
    expect(roof.faces.map((face) => face.kind)).toEqual([
      'slope',
      'soffit',
      'fascia',
      'gable',
      'gable',
      'gable',
    ])
  })

  test('a steep pitch is built as 75 degrees and kept as asked', () => {
    const steep = roofOver(outline([0, 0, 10, 6]), { pitch: 80 })
    expect(steep.pitch).toBe(80)
    expect(steep.height).toBe(roofOver(outline([0, 0, 10, 6]), { pitch: 75 }).height)
  })

  test('no roof over a clockwise outline', () => {
    expect(computeRoofGeometry([rectPolygon([0, 0, 4, 4]).reverse()], SPEC)).toBeNull()
  })
})

describe('eaves that would meet stand out less', () => {
  const CLOSE = [
    { name: 'wings 0.6 m apart', loops: U_SHAPE, overhang: 0.2 },
    {
      name: 'a light well 0.6 m wide',
      loops: outline([0, 0, 9, 4], [0, 4, 4, 7], [4.6, 4, 9, 7], [0, 7, 9, 11]),
      overhang: 0.2,
    },
    { name: 'far apart', loops: outline([0, 0, 10, 4], [0, 4, 4, 9]), overhang: 0.4 },
  ]
  for (const { name, loops, overhang } of CLOSE) {
    test(name, () => expect(roofOver(loops).overhang).toBe(overhang))
  }
})

/** Corner towers, wings and courtyards, some with cut corners. */
function randomOutline(seed: number): PlanLoop[] {
  let state = seed * 7919 + 17
  const random = (n: number) => {
    state = (state * 48271) % 2147483647
    return state % n
  }
  const rects = Array.from({ length: 1 + random(5) }, (): PlanRect => {
    const x = random(12)
    const y = random(12)
    return [x, y, x + 3 + random(8), y + 3 + random(8)]
  })
  const loops = outline(...rects)
  if (random(2) === 0) return loops
  return loops.map((loop) =>
    loop.flatMap((p, i) => {
      const before = loop[(i + loop.length - 1) % loop.length]!
      const after = loop[(i + 1) % loop.length]!
      const turn = (p[0] - before[0]) * (after[1] - p[1]) - (p[1] - before[1]) * (after[0] - p[0])
      if (turn <= 0 || random(3) > 0) return [p]
      const towards = (q: typeof p, t: number): typeof p => [
        p[0] + Math.sign(q[0] - p[0]) * t,
        p[1] + Math.sign(q[1] - p[1]) * t,
      ]
      return [towards(before, 0.4 + random(9) / 10), towards(after, 0.4 + random(9) / 10)]
    }),
  )
}

test('every roof covers its outline exactly, without gaps or overlaps', () => {
  for (let seed = 0; seed < 400; seed++) {
    const loops = randomOutline(seed)
    for (const building of loops.filter((loop) => signedAreaXy(loop) > 0)) {
      const holes = loops.length > 1 && loops.filter((l) => signedAreaXy(l) > 0).length === 1
      const outlineLoops = holes ? [building, ...loops.filter((loop) => loop !== building)] : [building]
      for (const style of ['hip', 'gable', 'shed']) {
        const roof = roofOver(outlineLoops, { style })
        const covered = roof.faces
          .filter((face) => face.kind === 'slope')
          .flatMap((face) => [face.pts, ...(face.holes ?? [])])
          .reduce((sum, pts) => sum + signedAreaXy(pts.map(([x, y]) => [x, y])), 0)
        expect(Math.abs(covered - roofPlanArea(roof)), `seed ${seed}, ${style}`).toBeLessThan(0.01)
        expect(pitchedRoofDownpipes(roof).length, `seed ${seed}, ${style}`).toBeGreaterThanOrEqual(
          eavesOf(roof) ? 2 : 0,
        )
      }
    }
  }
}, 120_000)
