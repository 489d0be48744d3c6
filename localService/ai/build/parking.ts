/** Paved ground for cars, from the street inwards. */
import { overlaps, type Point, type Rect } from '../scene/fields'
import type { Site } from '../scene/site'
import { boundsOf } from './objectSpot'

const DEPTH = 5.5
const WIDTH = 2.7 // of each car
const MOST_CARS = 2
const FROM_EDGE = 0.6
const SHIFTS = 0.5

export interface ParkingPlace {
  points: [Point, Point] // its middle line, which ends at the street
  width: number
}

/** Beside the house or before it, as near to the garage as there is room. Null without a house, which tells where the street is. */
export function parkingPlace(cars: number, site: Site): ParkingPlace | null {
  const { home, taken, objects } = site
  const plot = boundsOf(site)
  if (!home || !plot) return null
  const width = WIDTH * Math.min(Math.max(cars, 1), MOST_CARS)
  const [across, out] = home.front[0] === 0 ? ([0, 1] as const) : ([1, 0] as const)
  const way = Math.sign(home.front[out])
  const street = plot[way > 0 ? out + 2 : out]!
  const end = street - way * DEPTH
  const paths = objects.flatMap(({ noun, plan }) => (noun === 'path' && plan ? [plan] : []))
  const [from, to] = [plot[across] + width / 2 + FROM_EDGE, plot[across + 2]! - width / 2 - FROM_EDGE]
  const middles = Array.from(
    { length: Math.max(0, Math.floor((to - from) / SHIFTS) + 1) },
    (_, k) => from + k * SHIFTS,
  )
  const door = (home.garage ?? home.entrance)?.point[across] ?? (from + to) / 2
  const at = (middle: number, depth: number): Point => (across === 0 ? [middle, depth] : [depth, middle])
  const middle = middles
    .toSorted((a, b) => Math.abs(a - door) - Math.abs(b - door))
    .find((one) => {
      const [x, y] = at(one - width / 2, Math.min(street, end))
      const [x1, y1] = at(one + width / 2, Math.max(street, end))
      const box: Rect = [x, y, x1, y1]
      return (
        ![...taken, ...paths].some((rect) => overlaps(rect, box)) && Math.abs(one - door) > width / 2 + WAY_IN
      )
    })
  return middle === undefined ? null : { points: [at(middle, end), at(middle, street)], width }
}

/** On both sides of the middle of the way to the door. */
const WAY_IN = 0.8
