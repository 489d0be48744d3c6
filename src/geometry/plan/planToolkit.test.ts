import { expect, test } from 'vitest'
import {
  cornerCutPoints,
  cutRectsByBevels,
  cutRoomOutline,
  validateCornerCut,
} from '../../arch/house/cornerCuts'
import type { CutLine, ProgramCut } from '../../arch/house/records'
import { findCoord, subtractIntervals, uniqueSorted } from './intervals'
import { type PlanRect, rectArea } from './planGrid'
import {
  cleanLoop,
  clipPolygonXy,
  rectPolygon,
  signedAreaXy,
  subtractRectsFromPolygons,
} from './planPolygons'
import { normalizeXy, type PlanPoint, subXy } from './planVectors'
import { coverWithLargestRects, subtractRects } from './rectCover'
import { buildRectGrid, traceGridOutlines } from './rectGrid'
import { overlapArea } from './rects'
import { floorOutline } from './unionOutlines'

const outlines = (...rects: PlanRect[]) => traceGridOutlines(buildRectGrid(rects))

/** Small repeatable numbers from 0 up to 1. */
function seeded(seed: number): () => number {
  let state = seed
  return () => {
    state = (state * 48271) % 2147483647
    return state / 2147483647
  }
}

test('the owner grid gives overlaps to the earlier rectangle', () => {
  const grid = buildRectGrid([
    [0, 0, 4, 3],
    [3, 0, 7, 3],
  ])
  expect([grid.xs, grid.ys, [...grid.owner]]).toEqual([
    [0, 3, 4, 7],
    [0, 3],
    [0, 0, 1],
  ])
})

const OUTLINES: { name: string; rects: PlanRect[]; areas: number[]; points: number[] }[] = [
  {
    name: 'two rooms side by side',
    rects: [
      [0, 0, 4, 3],
      [4, 0, 7, 3],
    ],
    areas: [21],
    points: [4],
  },
  {
    name: 'an L',
    rects: [
      [0, 0, 4, 4],
      [4, 0, 6, 2],
    ],
    areas: [20],
    points: [6],
  },
  {
    name: 'a courtyard runs clockwise',
    rects: [
      [0, 0, 6, 2],
      [0, 4, 6, 6],
      [0, 2, 2, 4],
      [4, 2, 6, 4],
    ],
    areas: [36, -4],
    points: [4, 4],
  },
  {
    name: 'squares touching at a corner',
    rects: [
      [0, 0, 1, 1],
      [1, 1, 2, 2],
    ],
    areas: [1, 1],
    points: [4, 4],
  },
  {
    name: 'squares touching at the other corner',
    rects: [
      [1, 0, 2, 1],
      [0, 1, 1, 2],
    ],
    areas: [1, 1],
    points: [4, 4],
  },
  { name: 'nothing', rects: [], areas: [], points: [] },
]
for (const { name, rects, areas, points } of OUTLINES) {
  test(`outline: ${name}`, () => {
    const loops = outlines(...rects)
    expect(loops.map(signedAreaXy)).toEqual(areas)
    expect(loops.map((loop) => loop.length)).toEqual(points)
    if (rects[0]?.[0] === 0 && rects[0][1] === 0) expect(loops[0]![0]).toEqual([0, 0])
    expect(floorOutline(rects, []).map(signedAreaXy).sort()).toEqual([...areas].sort())
  })
}

test('covers and subtractions keep the area and never overlap, whatever the rectangles', () => {
  const random = seeded(7)
  const coordinate = () => Math.round(random() * 20) / 4
  const rect = (): PlanRect => {
    const [x, y] = [coordinate(), coordinate()]
    return [x, y, x + 0.25 + coordinate(), y + 0.25 + coordinate()]
  }
  const sum = (rects: PlanRect[]) => rects.reduce((total, r) => total + rectArea(r), 0)
  for (let round = 0; round < 200; round++) {
    const rects = [rect(), rect(), rect(), rect()]
    const union = outlines(...rects).reduce((total, loop) => total + signedAreaXy(loop), 0)
    const cover = coverWithLargestRects(rects, 99)
    const rest = subtractRects(rects[0]!, rects.slice(1))
    const asPolygons = subtractRectsFromPolygons([rectPolygon(rects[0]!)], rects.slice(1))
    expect(sum(cover)).toBeCloseTo(union, 9)
    expect(asPolygons.reduce((total, poly) => total + signedAreaXy(poly), 0)).toBeCloseTo(sum(rest), 9)
    for (const list of [cover, rest]) {
      list.forEach((a, i) => {
        for (const b of list.slice(i + 1)) expect(overlapArea(a, b)).toBe(0)
      })
    }
  }
  expect(
    coverWithLargestRects(
      [
        [4, 0, 6, 2],
        [0, 0, 4, 4],
      ],
      1,
    ),
  ).toEqual([[0, 0, 4, 4]])
})

test('intervals and coordinates ignore differences below the tolerance', () => {
  expect(
    subtractIntervals(
      [0, 5],
      [
        [1, 2],
        [2, 3],
      ],
    ),
  ).toEqual([
    [0, 1],
    [3, 5],
  ])
  expect(subtractIntervals([0, 5], [[-1, 5e-7]])).toEqual([[0, 5]])
  expect(subtractIntervals([0, 0], [])).toEqual([])
  const sorted = uniqueSorted([3, 1, 1 + 5e-7, 2])
  expect(sorted).toEqual([1, 2, 3])
  expect([findCoord(sorted, 2 - 5e-7), findCoord(sorted, 2.5)]).toEqual([1, -1])
})

test('clipping through two corners leaves a triangle without repeated points', () => {
  const diagonal = Math.SQRT1_2
  expect(clipPolygonXy(rectPolygon([0, 0, 2, 2]), [diagonal, diagonal], 2 * diagonal)).toHaveLength(3)
})

test('corner cuts are refused with their reason', () => {
  const reason = (x: number, y: number) => validateCornerCut([0, 0, 3, 4], { x, y })
  expect(reason(0.3, 1.2)).toBeNull()
  expect(reason(0.3, 1.21)).toMatch(/^biais trop fort/)
  expect(reason(0.29, 1)).toBe('coupe trop petite (0,30 m au moins de chaque côté)')
  expect(reason(Number.NaN, 1)).toMatch(/^coupe trop petite/)
  expect(reason(3.1, 1)).toBe('coupe plus longue que le côté de la pièce')
  expect(reason(3, 4)).toBe('la coupe retirerait la moitié de la pièce')
})

test('a floor beside a cut corner can be built: its polygons have no repeated points', () => {
  const random = seeded(3)
  for (let round = 0; round < 300; round++) {
    const room: PlanRect = [0, 0, 2 + Math.round(random() * 80) / 20, 2 + Math.round(random() * 80) / 20]
    const corner = (['NE', 'NW', 'SE', 'SW'] as const)[round % 4]!
    const x = 0.3 + Math.round(random() * 100) / 100
    const cut: ProgramCut = { corner, x, y: x * (0.4 + random()) }
    if (validateCornerCut(room, cut)) continue
    const outline = cutRoomOutline(room, [cut])
    expect(signedAreaXy(outline)).toBeCloseTo(rectArea(room) - (cut.x * cut.y) / 2, 3)

    const ends = cornerCutPoints(room, cut)
    const [a, b] = corner === 'SE' || corner === 'NW' ? [ends.px, ends.py] : [ends.py, ends.px]
    const [dx, dy] = normalizeXy(subXy(b, a))
    const line: CutLine = { corner: ends.corner, a, b, n: [dy, -dx] }
    const { rects, polys } = cutRectsByBevels([[0.33, 0.33, room[2] - 0.33, room[3] - 0.33]], [line], 0.33)
    for (const poly of polys) expect(cleanLoop(poly)).toEqual(poly)
    const inside = clipPolygonXy(
      rectPolygon([0.33, 0.33, room[2] - 0.33, room[3] - 0.33]),
      line.n,
      line.n[0] * a[0] + line.n[1] * a[1] - 0.33,
    )
    const area = [...rects.map(rectPolygon), ...polys].reduce(
      (sum, poly) => sum + signedAreaXy(poly as PlanPoint[]),
      0,
    )
    expect(area).toBeCloseTo(signedAreaXy(inside), 2)
  }
})
