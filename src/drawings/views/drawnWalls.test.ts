import { expect, test } from 'vitest'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import type { DrawnWall, DrawnWallOpening } from '../records'
import { readView, textsBeyondEdge } from '../testing/readView'
import { findTextFaults } from '../testing/textFaults'
import { buildDrawnWallsView, groupDrawnWallsByLevel } from './drawnWalls'

function wall(a: PlanPoint, b: PlanPoint, openings: DrawnWallOpening[] = [], z = 0): DrawnWall {
  const half = 0.1
  const isLevel = a[1] === b[1]
  const [x0, x1] = [Math.min(a[0], b[0]) - half, Math.max(a[0], b[0]) + half]
  const [y0, y1] = [Math.min(a[1], b[1]) - half, Math.max(a[1], b[1]) + half]
  const [left, right, low, high] = isLevel ? [x0, x1, y0, y1] : [x0, x1, y0 + 0.2, y1 - 0.2]
  const footprint: PlanPoint[] = [
    [left, low],
    [right, low],
    [right, high],
    [left, high],
  ]
  return { id: 'w', a, b, thickness: 0.2, height: 2.5, z, footprint, openings }
}

const door = { kind: 'door', x0: 1, x1: 1.9, z0: 0, z1: 2 } as const
const ROOM = [
  wall([0, 0], [6, 0], [door]),
  wall([6, 0], [6, 4], [door]),
  wall([6, 4], [0, 4], [door]),
  wall([0, 4], [0, 0], [door]),
]

test.each([50, 100, 200])('a closed room with a door in every wall, 1:%i', async (scale) => {
  const page = await readView(buildDrawnWallsView(ROOM, scale, false))
  expect([...findTextFaults(page), ...textsBeyondEdge(page)]).toEqual([])
  const texts = page.texts.map(({ text }) => text)
  for (const text of ['1,00', '0,90', '4,10', '6,00', '4,00', '6,20', '4,20']) expect(texts).toContain(text)
})

test('walls up to half a metre apart in height share a plan, which names its level among several', () => {
  const groups = groupDrawnWallsByLevel([2.8, 0.3, 0].map((z) => wall([0, 0], [6, 0], [], z)))
  expect(groups.map((group) => group.map(({ z }) => z))).toEqual([[0, 0.3], [2.8]])
  expect(groups.map((group) => buildDrawnWallsView(group, 100, true).title)).toEqual([
    'Murs dessinés — niveau ±0,00',
    'Murs dessinés — niveau +2,80',
  ])
})
