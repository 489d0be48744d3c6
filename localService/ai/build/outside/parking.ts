/** Paved ground for cars, from the street inwards. */

import { mark, productIn, saidLengthIn, within } from '../../language/details'
import { isPlainNumber } from '../../language/nouns'
import type { Place } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Point, Rect } from '../../scene/fields'
import { overlaps } from '../../scene/plan'
import { plotOf, type Site } from '../../scene/site'
import { sidesOf } from '../sides'

const DEPTH = 5.5
const WIDTH = 2.7 // of each car
const WIDE = 3.2 // of a motorhome or a boat
const ROUND_VEHICLE = 0.5
const MOST_PARKED = 3
const WIDEST = 8
const FROM_EDGE = 0.6
const SHIFTS = 0.5

export interface ParkingPlace {
  points: [Point, Point] // its middle line, which ends at the street
  width: number
  side?: Place['side'] // that was asked for
}

interface ParkingWish {
  side?: Place['side'] // of the house
  size?: readonly [width: number, depth: number]
  isBeforeGarage?: boolean
}

/** Beside the house or before it, as near to the garage as there is room. Null without a house, which tells where the street is. */
function parkingPlace(
  cars: number,
  site: Site,
  { side, size, isBeforeGarage }: ParkingWish,
): ParkingPlace | null {
  const { home, taken, objects } = site
  const plot = plotOf(site)
  if (!home || !plot) return null
  const width = Math.min(size?.[0] ?? WIDTH * cars, WIDEST)
  const [across, out] = home.front[0] === 0 ? ([0, 1] as const) : ([1, 0] as const)
  const way = Math.sign(home.front[out])
  const toStreet = plotOf({ ...site, enclosed: null }) ?? plot // beyond the hedge
  const street = toStreet[way > 0 ? out + 2 : out]!
  const end = street - way * (size?.[1] ?? DEPTH)
  const paths = objects.flatMap(({ noun, plan }) => (noun === 'path' && plan ? [plan] : []))
  const [from, to] = [plot[across] + width / 2 + FROM_EDGE, plot[across + 2]! - width / 2 - FROM_EDGE]
  const middles = Array.from(
    { length: Math.max(0, Math.floor((to - from) / SHIFTS) + 1) },
    (_, k) => from + k * SHIFTS,
  )
  const door = (home.garage ?? home.entrance)?.point[across] ?? (from + to) / 2
  const doors = [isBeforeGarage ? null : home.garage, home.entrance].flatMap((way) =>
    way ? [way.point[across]] : [],
  )
  const at = (middle: number, depth: number): Point => (across === 0 ? [middle, depth] : [depth, middle])
  const aside = side === 'left' || side === 'right' ? sidesOf(home.front)[side][across]! : 0
  const wall = home.rect[aside > 0 ? across + 2 : across]!
  const middle = middles
    .filter((one) => aside === 0 || (one - wall) * aside > 0)
    .toSorted((a, b) => Math.abs(a - door) - Math.abs(b - door))
    .find((one) => {
      const [x, y] = at(one - width / 2, Math.min(street, end))
      const [x1, y1] = at(one + width / 2, Math.max(street, end))
      const box: Rect = [x, y, x1, y1]
      return (
        ![...taken, ...paths].some((rect) => overlaps(rect, box)) &&
        doors.every((way) => Math.abs(one - way) > width / 2 + WAY_IN)
      )
    })
  return middle === undefined ? null : { points: [at(middle, end), at(middle, street)], width }
}

/** On both sides of the middle of the way to the door. */
const WAY_IN = 0.8

/** "Parking for 3 cars on the right", "5 by 5 m of paving to park". */
export function parkingFor(wish: Wish, site: Site): ParkingPlace | null {
  const tokens = [wish, ...wish.parts].flatMap((part) => part.tokens)
  const counted = tokens.find((token, i) => isPlainNumber(token) && CARS.test(tokens[i + 1]?.text ?? ''))
  const product = productIn(wish)
  const vehicle = wish.parts.find(({ noun }) => noun === 'vehicle')
  const length = vehicle && within(saidLengthIn(vehicle, 'length') ?? saidLengthIn(vehicle, null), 2, 14)
  const [width, depth] = product?.sides ?? (length ? [WIDE, length + ROUND_VEHICLE] : [])
  const cars = within(counted, 1, MOST_PARKED) ?? 1
  const { side, near } = wish.place
  const sized: ParkingWish = {
    isBeforeGarage: near === 'garage' && side === 'front',
    ...(width && depth && { size: [width, depth] }),
  }
  const place = (side && parkingPlace(cars, site, { ...sized, side })) || parkingPlace(cars, site, sized)
  if (place) mark([...(product?.said ?? []), ...tokens.filter(({ text }) => CARS.test(text))])
  return place && { ...place, ...(side && { side }) } // the application tells where it isn't on that side
}

const CARS = /^(?:cars?|voitures?|places?|spaces?|vehicules?|vehicles?)$/
