/** Paved ground for cars, from the street inwards. */
import { mark, productIn, saidLengthIn, within } from '../../../language/details'
import { isPlainNumber } from '../../../language/nouns'
import { textOf } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'

const DEPTH = 5.5
const WIDTH = 2.7 // of each car
const WIDE = 3.2 // of a motorhome or a boat
export const ROUND_VEHICLE = 0.5
const LONGEST = 14
const MOST_PARKED = 3
const WIDEST = 8

/** "Parking for 3 cars on the right", "5 by 5 m of paving to park". Null without a house, which tells where the street is. */
export function parkingFor(wish: Wish, site: Site) {
  if (!site.home && !site.isHouseNew) return null
  const tokens = [wish, ...wish.parts].flatMap((part) => part.tokens)
  const isOne = ONE.test(textOf(wish.tokens)) // whoever has two cars may lack one place
  const countIn = (part: Pick<Wish, 'tokens'>) =>
    part.tokens.findLast((token, i, all) => isPlainNumber(token) && CARS.test(all[i + 1]?.text ?? ''))
  const counted = isOne ? undefined : [wish, ...wish.parts].map(countIn).find((token) => token !== undefined)
  const product = productIn(wish)
  const vehicle = wish.parts.find(({ noun }) => noun === 'vehicle')
  const length = vehicle && within(saidLengthIn(vehicle, 'length') ?? saidLengthIn(vehicle, null), 2, LONGEST)
  const cars = within(counted, 1, MOST_PARKED) ?? 1
  const ownLength =
    within(saidLengthIn(wish, 'length'), 2, LONGEST) ?? within(saidLengthIn(wish, null), DEPTH, LONGEST) // "a space 12 m long", "to park a 7 m van"
  const [width, depth] =
    (product && cars === 1 ? [Math.min(...product.sides), Math.max(...product.sides)] : product?.sides) ??
    (length
      ? [WIDE, length + ROUND_VEHICLE]
      : [ownLength && ownLength > DEPTH ? WIDE : WIDTH * cars, ownLength ?? DEPTH])
  const { side } = wish.place
  mark([...(product?.said ?? []), ...tokens.filter(({ text }) => CARS.test(text))])
  const isBeforeGarage = wish.where.some(({ place }) => place.near === 'garage' && place.side === 'front') // and not beside it, in front
  const parking = { depth, ...(isBeforeGarage && { isBeforeGarage }) }
  return { parking, ...(cars > 1 && { count: cars }), width: Math.min(width, WIDEST), ...(side && { side }) }
}

const CARS = /^(?:cars?|voitures?|autos?|places?|spaces?|spots?|bays?|vehicules?|vehicles?|parking)$/
const ONE =
  /\b(?:1|an?|another) (?:parking )?(?:places?|emplacement|space|spot|bay)\b(?! (?:\w+ ){0,2}(?:pour|for) \d)/
