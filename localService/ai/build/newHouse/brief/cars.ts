/** The garage and the carport of a new house, and for how many cars. */
import { areaIn, mark, pick, within } from '../../../language/details'
import { isPlainNumber } from '../../../language/nouns'
import type { Wish } from '../../../language/wishes'
import { SIZE_WORDS } from '../../sizeWords'
import type { Brief } from './brief'

const DOUBLE_GARAGE = 30 // square metres
const ATTACHED = /^(?:accole|attenant|attache|integre|attached|adjoining|integral)e?$/

export function readGarage(wish: Wish): Brief {
  mark(wish.tokens.filter(({ text }) => ATTACHED.test(text))) // as it always is
  const area = areaIn(wish)
  if (area) mark([area])
  const isLarge = pick(wish, SIZE_WORDS) === 'large' || (area?.value ?? 0) >= DOUBLE_GARAGE
  const cars = carsIn(wish) ?? (isLarge ? 2 : undefined)
  return { garage: true, ...(cars && { garageCars: cars === 2 ? 2 : 1 }), ...readSide(wish) }
}

export const readCarport = (wish: Wish): Brief => ({
  carport: true,
  ...(carsIn(wish) === 2 && { garageCars: 2 }),
  ...readSide(wish),
})

/** The planner puts what is for cars on the right, for someone who looks at the front. */
function readSide({ place: { side, isOpposite }, where }: Wish): Brief {
  const isKept = side === 'left' || side === 'right' || isOpposite
  for (const token of where.flatMap(({ tokens }) => tokens))
    Object.assign(token, isKept ? { isUsed: true } : { isLeft: true })
  return side === 'left' || side === 'right' ? { mirrored: side === 'left' } : {}
}

/** "A double garage", "for 2 cars": more than two find no room. */
export function carsIn({ tokens: own, parts }: Wish): number | undefined {
  const tokens = [...own, ...parts.flatMap((part) => part.tokens)]
  const double = tokens.find(({ text }) => /^doubl/.test(text))
  if (double) mark([double])
  if (double) return 2
  const single = tokens.find(({ text }) => /^(?:simple|single|normale?)$/.test(text))
  if (single) mark([single])
  if (single) return 1
  const at = tokens.findLastIndex(
    (token, i) =>
      isPlainNumber(token) &&
      !/^famil/.test(tokens[i - 2]?.text ?? '') && // "a carport, for a family of 4"
      (token.value! > 1 || /^(?:car|voiture)$/.test(tokens[i + 1]?.text ?? '')),
  )
  if (at >= 0) mark(tokens.slice(at, at + 2)) // "2 voitures"
  return within(tokens[at], 1, 2)
}
