/** Where a hedge or a fence runs, and how far. */
import { isOfNoun, lengthIn, saidLengthIn, within } from '../language/details'
import type { Wish } from '../language/wishes'

/** Round a thing, along the whole edge of the plot or one side of it, or as far as told. */
export function lineOf(wish: Wish) {
  const { along, side, near, ref, isRound, except } = wish.place
  const yard = wish.place.yard ?? (wish.noun === 'fence' ? yardIn(wish) : undefined)
  if (yard) return { yard }
  const isOneSide = side !== undefined && side !== 'around'
  const isBeside = near === 'pool' || near === 'terrace'
  const around = isRound || isBeside || (near && isOneSide) ? (ref ?? near) : undefined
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
