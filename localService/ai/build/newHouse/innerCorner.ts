/** "An L-shaped house with the terrace in its corner", "a U round a pool": out of the wind, between the wings. */
import { mark } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { NewHouse } from './newHouse'

/**
 * Notes in the brief that a terrace or pool lies in the inner corner of a house that has one; with
 * no shape or a rectangle the house comes back unchanged. Wishes that place the thing there, or a
 * shape wish that goes round it, are found first, and their words are marked as understood.
 */
export function withInnerCorner(house: NewHouse, wishes: readonly Wish[]): NewHouse {
  const { shape } = house.brief
  if (!shape || shape === 'rectangle') return house
  const liesThere = (...things: string[]) => {
    const inside = wishes.filter(
      ({ refused, place, ...wish }) =>
        !refused &&
        (things.includes(wish.noun ?? '')
          ? isInCorner({ refused, place, ...wish })
          : wish.noun === 'shape' && place.isRound && things.includes(place.near ?? '')),
    )
    // Marks just the words about the position, leaving the rest of the wish's own tokens unmarked.
    for (const { where, tokens } of inside)
      mark([...where.flatMap((phrase) => phrase.tokens), ...tokens.filter(({ text }) => SAID.test(text))])
    return inside.length > 0
  }
  // A false result spreads nothing, so what the brief already said stays.
  const brief = {
    ...house.brief,
    ...(liesThere('terrace', 'patio') && { terrace: true, terraceInCorner: true }),
    ...(liesThere('pool') && { pool: true, poolInCorner: true }),
  }
  return { ...house, brief }
}

export const isInCorner = (wish: Wish) =>
  wish.place.between?.some(({ thing }) => thing === 'extension') ||
  wish.place.isMiddle === true ||
  ROUND.test(wish.word[0]?.source.slice(0, wish.word[0].start) ?? '') ||
  IN_CORNER.test(
    wordsOf(wish)
      .map(({ text }) => text)
      .join(' '),
  )

/**
 * The noun's own words are left out, so that a name like "courtyard" cannot pass for its position.
 */
const wordsOf = ({ tokens, word, where }: Wish) =>
  [...tokens, ...where.flatMap((phrase) => phrase.tokens)].filter((token) => !word.includes(token))

/** "An L round a terrace". */
const ROUND = /\bround (?:the |a |an |its |our )?$/i
const IN_CORNER =
  /\b(?:creux|creuse|angle|coin|coude|renfoncement|corner|crook|nook|elbow|courtyard|cour|ailes|wings)\b|\b(?:dans|interieur|inside|within|in) (?:du |le |of |the )?[lu]\b/
const SAID =
  /^(?:creux|creuse|angle|coin|coude|renfoncement|interieur|inner|corner|crook|nook|elbow|inside|within|[lu]|niche|abrite|tucked|sheltered|nestled|round|courtyard|cour|ailes|wings)e?$/
