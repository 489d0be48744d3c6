/** "An L-shaped house with the terrace in its corner": out of the wind, between the wings. */
import { mark } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { NewHouse } from './newHouse'

/**
 * Puts the terrace of a new L- or T-shaped house in its corner when a terrace or patio wish that
 * isn't refused says so. Otherwise the same house comes back; the changed one is a copy, but the
 * tokens are marked in place.
 */
export function withTerraceCorner(house: NewHouse, wishes: readonly Wish[]): NewHouse {
  const { shape } = house.brief
  const terrace = wishes.find(({ noun, refused }) => (noun === 'terrace' || noun === 'patio') && !refused)
  if ((shape !== 'L' && shape !== 'T') || !terrace || !isInCorner(terrace)) return house
  const said = wordsOf(terrace).filter(({ text }) => SAID.test(text))
  mark([...terrace.where.flatMap(({ tokens }) => tokens), ...said])
  return { ...house, brief: { ...house.brief, terrace: true, terraceInCorner: true } }
}

/**
 * Words are joined by spaces because the pattern also spans several of them, as in "inside of the
 * l".
 */
export const isInCorner = (wish: Wish) =>
  wish.place.between?.some(({ thing }) => thing === 'extension') ||
  IN_CORNER.test(
    wordsOf(wish)
      .map(({ text }) => text)
      .join(' '),
  )

const wordsOf = ({ tokens, where }: Wish) => [...tokens, ...where.flatMap((phrase) => phrase.tokens)]

/**
 * A bare "l" counts only after a word such as "dans" or "inside".
 */
const IN_CORNER =
  /\b(?:creux|creuse|angle|coin|coude|renfoncement|corner|crook|nook|elbow)\b|\b(?:dans|interieur|inside|within|in) (?:du |le |of the |the )?l\b/
/**
 * Tested token by token once the corner is certain; "sheltered" or "niche" alone doesn't put the
 * terrace there.
 */
const SAID =
  /^(?:creux|creuse|angle|coin|coude|renfoncement|interieur|corner|crook|nook|elbow|inside|within|l|niche|abrite|tucked|sheltered|nestled)e?$/
