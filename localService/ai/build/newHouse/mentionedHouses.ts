/** Houses that a request speaks of, and does not ask for. */
import { mark } from '../../language/details'
import { hasDetail } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { isOutdoors } from '../outside/outdoors'

/** "Loungers by the pool, house end": the one that stands there. */
export const isMentionedHouse = (
  { noun, article, counted, doing, parts, tokens }: Wish,
  before: readonly Wish[],
) =>
  isIn(HOUSES, noun) &&
  article === null &&
  counted === null &&
  doing.length + parts.length === 0 &&
  !hasDetail(tokens) &&
  before.some(({ noun, refused }) => isOutdoors(noun) && !refused)

const STANDING =
  /\balready (?:have|has|got|own|there|built|standing|exists)\b|\bdeja (?:1|la|ma|notre|construite|batie)\b|\b(?:have|got) 1 (?:\w+ )?already\b/

/** "Just a garage, I already have a house": nobody has drawn it, and nobody asks for it. */
export function withoutStanding(wishes: readonly Wish[]): readonly Wish[] | null {
  const isStanding = ({ noun, doing, tokens }: Wish) =>
    isIn(HOUSES, noun) && STANDING.test([...doing, ...tokens].map(({ text }) => text).join(' '))
  const standing = wishes.filter(isStanding)
  const others = wishes.filter((wish) => !isStanding(wish))
  const isOfHouse = others.some(({ noun }) => noun !== 'garage' && isIn(HOUSE_PARTS, noun)) // "we already have a house in mind: 3 bedrooms, …"
  if (standing.length === 0 || isOfHouse) return null
  for (const { doing, tokens } of standing) mark([...doing, ...tokens])
  return others
}
