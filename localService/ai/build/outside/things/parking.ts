/** Paved ground for cars, from the street inwards. */
import { mark, productIn, saidLengthIn, within } from '../../../language/details'
import { isPlainNumber } from '../../../language/nouns'
import type { Place } from '../../../language/places'
import { textOf } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import type { Point } from '../../../scene/fields'
import { boundsOf, isSame, lookingTo, middle as middleOf, rectAround } from '../../../scene/plan'
import { plotOf, type Site } from '../../../scene/site'
import { isKindOf } from '../../../words/nouns'
import { sidesOf } from '../../sides'
import { TRUNK } from '../planSizes'
import { isClear } from '../spots/freeGround'

const DEPTH = 5.5
const WIDTH = 2.7 // of each car
const WIDE = 3.2 // of a motorhome or a boat
const ROUND_VEHICLE = 0.5
const LONGEST = 14
const MOST_PARKED = 3
const WIDEST = 8
const FROM_EDGE = 0.6
const STEP = 0.5
/** On both sides of the middle of the way to the door. */
const WAY_IN = 0.8

interface ParkingPlace {
  points: [Point, Point] // its middle line, which ends at the street
  width: number
  side?: Place['side'] // that was asked for
}

/** "Parking for 3 cars on the right", "5 by 5 m of paving to park". */
export function parkingFor(wish: Wish, site: Site): ParkingPlace | null {
  const tokens = [wish, ...wish.parts].flatMap((part) => part.tokens)
  const isOne = ONE.test(textOf(wish.tokens)) // whoever has two cars may lack one place
  const countIn = (part: Pick<Wish, 'tokens'>) =>
    part.tokens.findLast((token, i, all) => isPlainNumber(token) && CARS.test(all[i + 1]?.text ?? ''))
  const counted = isOne ? undefined : [wish, ...wish.parts].map(countIn).find((token) => token !== undefined)
  const product = productIn(wish)
  const vehicle = wish.parts.find(({ noun }) => noun === 'vehicle')
  const length = vehicle && within(saidLengthIn(vehicle, 'length') ?? saidLengthIn(vehicle, null), 2, LONGEST)
  const cars = within(counted, 1, MOST_PARKED) ?? 1
  const ownLength = within(saidLengthIn(wish, 'length'), 2, LONGEST) // "a space 12 m long"
  const [width, depth] =
    product?.sides ??
    (length
      ? [WIDE, length + ROUND_VEHICLE]
      : [ownLength && ownLength > DEPTH ? WIDE : WIDTH * cars, ownLength ?? DEPTH])
  const { side } = wish.place
  const parked: Parked = {
    width: Math.min(width, WIDEST),
    depth,
    isBeforeGarage: wish.where.some(({ place }) => place.near === 'garage' && place.side === 'front'), // and not beside it, in front
  }
  const places = [{ ...parked, ...(side && { side }) }, parked, { ...parked, isUnderTrees: true }]
  const place = places.map((one) => parkingPlace(one, site)).find((one) => one !== null)
  if (place) mark([...(product?.said ?? []), ...tokens.filter(({ text }) => CARS.test(text))])
  return place ? { ...place, ...(side && { side }) } : null // the application tells where it isn't on that side
}

const CARS = /^(?:cars?|voitures?|autos?|places?|spaces?|spots?|bays?|vehicules?|vehicles?|parking)$/
const ONE =
  /\b(?:1|an?|another) (?:parking )?(?:places?|emplacement|space|spot|bay)\b(?! (?:\w+ )?(?:pour|for) \d)/

interface Parked {
  width: number
  depth: number
  side?: Place['side'] // of the house
  isBeforeGarage: boolean
  isUnderTrees?: boolean // between their trunks
}

/** Beside the house or before it, as near to the garage as there is room. Null without a house, which tells where the street is. */
function parkingPlace(parked: Parked, site: Site): ParkingPlace | null {
  const { width, depth, side, isBeforeGarage, isUnderTrees } = parked
  const { home, taken, objects, parcel } = site
  const plot = plotOf(site)
  if (!home || !plot) return null
  const view = lookingTo(home.front)
  const [left, , right] = view.rect(plot)
  const [wallLeft, , wallRight] = view.rect(home.rect)
  const street = view.rect(parcel.length > 0 ? boundsOf(parcel) : plot)[3] // beyond the hedge
  const [from, to] = [left + width / 2 + FROM_EDGE, right - width / 2 - FROM_EDGE]
  const middles = Array.from(
    { length: Math.max(0, Math.floor((to - from) / STEP) + 1) },
    (_, k) => from + k * STEP,
  )
  const [garage, entrance] = [home.garage, home.entrance].map((door) => door && view.point(door.point)[0])
  const goal = garage ?? entrance ?? (from + to) / 2
  const doors = [isBeforeGarage ? null : garage, entrance].filter((door) => typeof door === 'number')
  const aside = side === 'left' || side === 'right' ? view.point(sidesOf(home.front)[side])[0] : 0
  const isThere = (middle: number) => aside === 0 || (aside > 0 ? middle > wallRight : middle < wallLeft)
  const crowns = objects.flatMap(({ noun, plan }) => (isKindOf(noun, 'feuillu') && plan ? [plan] : []))
  const inWay = taken.map((rect) =>
    isUnderTrees && crowns.some((crown) => isSame(crown, rect)) ? rectAround(middleOf(rect), TRUNK) : rect,
  )
  const paths = objects.flatMap(({ noun, plan }) => (noun === 'path' && plan ? [plan] : []))
  const isFree = (middle: number) =>
    doors.every((door) => Math.abs(middle - door) > width / 2 + WAY_IN) &&
    isClear(view.placeRect([middle - width / 2, street - depth, middle + width / 2, street]), [
      ...inWay,
      ...paths,
    ])
  const middle = middles
    .filter(isThere)
    .toSorted((a, b) => Math.abs(a - goal) - Math.abs(b - goal))
    .find(isFree)
  if (middle === undefined) return null
  return { points: [view.place([middle, street - depth]), view.place([middle, street])], width }
}
