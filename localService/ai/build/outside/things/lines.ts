/** Where a hedge or a fence runs, and how far. */
import { isOfNoun, lengthIn, mark, productIn, saidLengthIn, within } from '../../../language/details'
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point } from '../../../scene/fields'
import { cornersOf, grown, lookingAcross, rectAround, rounded } from '../../../scene/plan'
import type { Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { rectNear } from '../landmarks'
import { takeObjectSpot } from '../spots/objectSpot'

/** How high they are. */
export const USUAL_LINE = 1.6

/** Round a thing, along the whole edge of the plot or one side of it, or as far as told. */
export function lineOf(wish: Wish) {
  const { along, side, near, ref, isRound, except } = wish.place
  const yard = wish.place.yard ?? (wish.noun === 'fence' ? yardIn(wish) : undefined)
  if (yard) return { yard }
  const isOneSide = side !== undefined && side !== 'around'
  const isBeside = near === 'pool' || near === 'terrace'
  const around = isRound || isBeside || ((ref ?? near) && isOneSide) ? (ref ?? near) : undefined
  return {
    around,
    along: isOneSide && !except ? side : around ? undefined : (along ?? side),
    except,
    length: within(lengthOfLine(wish), 1, 500),
  }
}

/** "A fence in the back yard" closes it; one "at the back" runs along that side. */
function yardIn({ place: { side }, where }: Wish) {
  const isYard = where.some(({ tokens }) => YARD.test(tokens.map(({ text }) => text).join(' ')))
  return isYard && (side === 'front' || side === 'back') ? side : undefined
}

const YARD = /^(?:in|off|for) .*(?:yard|(?:back|front) garden)$/

/** No hedge or fence is as high: "une haie de 12 m" is as long. */
const HIGHEST_LINE = 4.5

const lengthOfLine = (wish: Wish) => {
  const bare = saidLengthIn(wish, null)
  return (
    saidLengthIn(wish, 'length') ??
    wish.tokens.find((token) => isOfNoun(wish, token)) ??
    (bare && bare.value! > HIGHEST_LINE ? bare : undefined)
  )
}

export const heightOfLine = (wish: Wish) => {
  const said = lengthIn(wish, 'height')
  return said === lengthOfLine(wish) ? undefined : said
}

const isLine = ({ type }: Action) => type === 'hedge' || type === 'fence'

/** "A low hedge on both sides of the path", or on one of them. Null for other lines, and where no straight path is. */
export function besidePath(
  action: Action,
  { near, inLine, flanking, isNew }: Place,
  site: Site,
): Action[] | null {
  const path = near === 'path' && inLine && !isNew ? rectNear(near, site) : null
  if (!path || !isLine(action)) return null
  const view = lookingAcross(path)
  const [start, here, end, there] = view.rect(path)
  const ends = [start + FROM_END, end - FROM_END]
  if (end - start < 1 + 2 * FROM_END || there - here > WIDEST_PATH) return null
  const aside = FROM_PATH + Number(action.width ?? 0.7) / 2
  return [here - aside, there + aside]
    .slice(flanking ? 0 : 1)
    .map((line) => ({ ...action, points: ends.map((along) => rounded(view.place([along, line]))) }))
}

const FROM_END = 1
const FROM_PATH = 0.2
const WIDEST_PATH = 6

/**
 * "A low hedge in a square, with gravel inside", "fence off 5 m by 6 m for the dog". Null where nothing of the kind is
 * meant, or has no room.
 */
export function enclosure(action: Action, { tokens, place }: Wish, site: Site): Action[] | null {
  const size = productIn({ tokens })
  const isSized = size?.sides.every((side) => side >= SMALLEST_PEN) === true
  const said = isSized ? size.said : tokens.filter(({ text }) => /^(?:square|carree?)$/.test(text))
  const isMeant = isLine(action) && (isSized || action.type === 'hedge')
  if (!isMeant || said.length === 0 || place.along) return null
  const sides: Point = isSized ? size.sides : [SQUARE, SQUARE]
  const middle = takeObjectSpot([sides[0] + 1, sides[1] + 1], 1, { side: 'back', ...place }, site)
  if (!middle) return null
  const ring = (inset: number) =>
    cornersOf(grown(rectAround([middle[0], middle[1]], sides), -inset)).map(rounded)
  const isHedge = action.type === 'hedge'
  const line = ring(0)
  const end: Point = [line[0]![0], line[0]![1] + (isHedge ? 0 : WAY_IN)]
  const gravel = tokens.filter(({ text }) => /^(?:gravel|gravier|inside|dedans|interieur)$/.test(text))
  const isGravelled = gravel.some(({ text }) => text.startsWith('grav'))
  mark(isGravelled ? [...said, ...gravel] : said)
  const { gate: _, ...plain } = action // it has a way in, and no gate
  const around = { ...plain, type: action.type, ...(isHedge && { width: 0.4 }), points: [...line, end] }
  return isGravelled ? [around, { type: 'terrace', material: 'gravier', points: ring(0.3) }] : [around]
}

const SQUARE = 4
const WAY_IN = 1
const SMALLEST_PEN = 2 // a fence of 20 m by 1.5 m is as high
