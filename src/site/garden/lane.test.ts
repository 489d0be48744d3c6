import { expect, test } from 'vitest'
import { rotationMat4, transformPoint } from '../../geometry/mat4'
import type { PlanPoint } from '../../geometry/plan/planVectors'
import { AXIS_Z, vec3 } from '../../geometry/vec3'
import { laneOf, streetSide } from './lane'

/** Counter-clockwise. The first two corners of a plot with a lane are those of its end. */
const PLOTS = [
  { name: 'a lane in the middle of a side', corners: '12 -25, 16 -25, 16 0, 28 0, 28 30, 0 30, 0 0, 12 0' },
  { name: 'a lane along one side', corners: '0 -25, 4 -25, 4 0, 28 0, 28 30, 0 30' },
  { name: 'a lane of 10 m', corners: '23 -10, 28 -10, 28 30, 0 30, 0 0, 23 0' },
  { name: 'a slanted one', corners: '0 -30, 4 -32, 16.5 0, 28 0, 28 30, 0 30, 0 0, 12 0' },
  { name: 'one that ends aslant', corners: '12 -25, 16 -28, 16 0, 28 0, 28 30, 0 30, 0 0, 12 0' },
  {
    name: 'one with a bend',
    corners: '-20 -20, -20 -24, 16 -24, 16 0, 28 0, 28 30, 0 30, 0 0, 12 0, 12 -20',
  },
  {
    name: 'one that widens to the street',
    corners: '10 -25, 18 -25, 16 -22, 16 0, 28 0, 28 30, 0 30, 0 0, 12 0, 12 -22',
  },
  { name: 'one that widens on the whole', corners: '11 -25, 17.5 -25, 16 0, 28 0, 28 30, 0 30, 0 0, 12.5 0' },
  {
    name: 'one that was drawn with points on its sides',
    corners:
      '12 -25, 16 -25, 16.1 -20, 16 -10, 16.05 -9, 16 0, 28 0, 28 15, 28 30, 0 30, 0 0, 11.9 0, 12 -1, 12 -20',
  },
  { name: 'a plain plot', corners: '0 0, 28 0, 28 30, 0 30', isOpen: true },
  { name: 'a narrow plot', corners: '0 0, 10 0, 10 50, 0 50', isOpen: true },
  { name: 'a notch', corners: '0 0, 4 0, 4 5, 9 5, 9 0, 28 0, 28 30, 0 30', isOpen: true },
  {
    name: 'a deep notch with the street on both sides of it',
    corners: '0 0, 4 0, 4 11, 10 11, 10 0, 34 0, 34 30, 0 30',
    isOpen: true,
  },
  { name: 'a pointed end', corners: '0 0, 28 0, 28 25, 0 60', isOpen: true },
  {
    name: 'an end that narrows behind a hollow corner',
    corners: '0 0, 26 0, 26 26, 6 34, 2.5 62, 0 62',
    isOpen: true,
  },
  { name: 'an L', corners: '0 0, 34 0, 34 18, 17 18, 17 34, 0 34', isOpen: true },
]

test.each(PLOTS)('where the street is: $name', ({ corners, isOpen = false }) => {
  const turn = rotationMat4(AXIS_Z, 0.7)
  const parcel = corners.split(', ').map((corner): PlanPoint => {
    const [x, y] = corner.split(' ').map(Number) as PlanPoint
    const p = transformPoint(turn, vec3(x, y))
    return [p.x, p.y]
  })
  expect(laneOf({ parcel })?.street).toEqual(isOpen ? undefined : parcel.slice(0, 2))
})

test.each<{ at: string; point: PlanPoint; side: number | null }>([
  { at: 'on the pavement', point: [14, -3], side: 0 },
  { at: 'just behind the gate', point: [27, 15], side: 1 },
  { at: 'in the house', point: [14, 9], side: null },
  { at: 'at a corner', point: [29, -1], side: null },
])('the side of the street for an address $at', ({ point, side }) => {
  const plot: PlanPoint[] = [
    [0, 0],
    [28, 0],
    [28, 30],
    [0, 30],
  ]
  expect(streetSide(plot, point)).toEqual(side === null ? null : [plot[side], plot[side + 1]])
})
