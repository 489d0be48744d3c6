import { expect, test } from 'vitest'
import { randomNumbers } from '../../model/project/testing'
import { signedAreaXy } from '../polygon'
import { findCoord, subtractIntervals, uniqueSorted } from './intervals'
import { clipPolygonXy, rectPolygon, subtractRectsFromPolygons } from './planPolygons'
import { coverWithLargestRects, subtractRects } from './rectCover'
import { buildRectGrid, traceGridOutlines } from './rectGrid'
import { overlapArea, type PlanRect, rectArea } from './rects'
import { floorOutline } from './unionOutlines'

const outlines = (...rects: PlanRect[]) => traceGridOutlines(buildRectGrid(rects))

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
  const random = randomNumbers(7)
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
