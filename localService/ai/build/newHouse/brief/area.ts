/** How large a new house is: "120 m²", "10 m by 8", "une maison de 120". */
import {
  areaIn,
  mark,
  type Sides,
  saidLengthIn,
  sidesWithin,
  sizeIn,
  within,
} from '../../../language/details'
import type { Token } from '../../../language/tokens'
import type { Wish } from '../../../language/wishes'
import { HOUSES } from '../../../words/houses'
import { isIn } from '../../../words/nouns'
import type { Brief } from './brief'

/** What the planner can draw: square metres, and rooms. Less is taken for the area of a room. */
export const SMALLEST_HOUSE = 40
export const LARGEST_HOUSE = 500
const SHORTEST_SIDE = 5
const LONGEST_SIDE = 30
/** Of nearly every plan. */
const USUAL_DEPTH = 8.5

export function readArea(wish: Wish): Brief {
  const width = sizeIn(wish)
    ? undefined
    : (saidLengthIn(wish, 'width') ?? (isIn(HOUSES, wish.noun) ? saidLengthIn(wish, 'length') : undefined))
  if (!width || width.value! < SHORTEST_SIDE) return readSurface(wish) // no bedroom is that wide
  mark([
    width,
    ...wish.tokens.filter(({ text }) =>
      /^(?:large|largeur|wide|width|long|longueur|length|depasser)$/.test(text),
    ),
  ])
  return { sides: [width.value!, USUAL_DEPTH], ...readSurface(wish) }
}

function readSurface(wish: Wish): Brief {
  const said = areaIn(wish)
  const isHouse = isIn(HOUSES, wish.noun)
  const ground = wish.tokens.filter(({ text }) => ON_GROUND.test(text))
  if (said && ground.length > 0) {
    mark([said, ...ground])
    const side = Math.round(Math.sqrt(said.value!) * 10) / 10
    return { sides: [side, side] }
  }
  if (said) return isHouse || said.value! >= SMALLEST_HOUSE ? areaOf(said) : {} // not a bedroom's
  const size = sizeIn(wish) ?? (isHouse ? squareIn(wish) : undefined)
  if (size && (isHouse || size.sides[0] * size.sides[1] >= SMALLEST_HOUSE)) {
    if (size.sides[0] === size.sides[1]) mark(wish.tokens.filter(({ text }) => SQUARE.test(text)))
    return { sides: sidesWithin(size, SHORTEST_SIDE, LONGEST_SIDE)! }
  }
  const last = wish.tokens.findLast(({ text }) => !AFTER_NUMBER.test(text))
  const isYear = /^(?:annees?|years?|the|in|en|are|is|am|aged|ont|nearly|presque)$/.test(
    wish.tokens.at(-2)?.text ?? '',
  ) // "années 80", "my parents are 80"
  if (isYear) mark(wish.tokens.slice(-2))
  const isBare =
    !isYear &&
    last?.value !== undefined &&
    last.unit !== '°' &&
    last.unit !== '%' &&
    last.value >= SMALLEST_HOUSE
  return isBare && last.value! <= 2 * LARGEST_HOUSE ? areaOf(last) : {} // "une maison de 120"
}

/** "90 suffiront", "make it 120 instead". */
const AFTER_NUMBER = /^(?:suffi\w*|instead|plutot|rather|please)$/

const SQUARE = /^(?:carree?|square)$/

/** "Carrée, 10 m de côté". */
function squareIn(wish: Wish): Sides | undefined {
  const square = wish.tokens.filter(({ text }) => SQUARE.test(text))
  const side = square.length > 0 && wish.tokens.find(({ unit }) => unit === 'm')
  return side ? { sides: [side.value!, side.value!], said: [side, ...square] } : undefined
}

/** What a house covers, and not its floors. */
const ON_GROUND = /^(?:emprise|sol|footprint|ground)$/

const areaOf = (said: Token): Brief => ({ area: within(said, SMALLEST_HOUSE, LARGEST_HOUSE)! })
