/** Houses that a request speaks of, and does not ask for. */
import { mark } from '../../language/details'
import { Lexicon } from '../../language/lexicon'
import { type Token, textOf } from '../../language/tokens'
import { hasDetail, unknownWords } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import { HOUSE_PARTS, HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'
import { isOutdoors } from '../outside/outdoors'

/** "Loungers by the pool, house end": the one that stands there. */
export function isMentionedHouse(wish: Wish, before: readonly Wish[]): boolean {
  const { noun, article, counted, doing, parts, tokens } = wish
  return (
    isIn(HOUSES, noun) &&
    article === null &&
    counted === null &&
    doing.length + parts.length === 0 &&
    !hasDetail(tokens) &&
    before.some(({ noun, refused }) => isOutdoors(noun) && !refused)
  )
}

/** "There’s a farmhouse next door, trees along that side", "House needs a hedge": they tell of one that stands. */
export function isToldHouse(wish: Wish, all: readonly Wish[], hasHouse: boolean): boolean {
  const { noun, word, tokens, doing } = wish
  const at = tokens.indexOf(word[0]!)
  if (!isIn(HOUSES, noun) || at < 0 || wish.article === 'definite') return false
  const isBeside = all.some((other) => isOutdoors(other.noun) && !other.refused)
  const before = textOf([...doing, ...tokens.slice(0, at)])
  const after = textOf(tokens.slice(at + word.length))
  const isLikened = OF_OTHERS.test(before) || (hasHouse && LIKENED.test(before))
  const isTold = (isBeside && isLikened) || (hasHouse && STATED.test(after))
  if (isTold) mark([...doing, ...tokens])
  return isTold
}
const OF_OTHERS = /\b(?:there (?:s|is|was)|y a|saw|seen|vu|visite)\b/
const LIKENED = /\b(?:it (?:s|is)|c est|like|comme|genre)\b/
const STATED = /^(?:\w+ ){0,2}?(?:is|was|has|needs?|est|etait|manque|merite)\b/

const STANDING =
  /\balready (?:have|has|got|own|there|built|standing|exists)\b(?! (?:\w+ )?(?:kid|child|son|daughter|boy|girl|bab))|\bdeja (?:(?:1|la|ma|notre) (?!fille|fils|garcon|enfant|bebe|ado)|construite|batie)\b|\b(?:have|got) 1 (?:\w+ )?already\b/

/** "Before we build the house I want a hedge", "la maison on fait après", "the house in spring, for now a shed". */
function isNotForNow({ noun, article, doing, tokens }: Wish, at: number, all: readonly Wish[]): boolean {
  if (!isIn(HOUSES, noun) || article !== 'definite') return false
  const said = [...(all[at - 1]?.tokens.slice(-1) ?? []), ...doing, ...tokens]
  const isTold =
    unknownWords([...doing, ...tokens]).length > 0 &&
    all.some(({ noun }) => isOutdoors(noun) || isIn(MISSING_OUTSIDE, noun)) // "we sold our house, start with an oak"
  const isYear = ({ value = 0, unit }: Token) => !unit && value > 2000 && value < 2100
  return (
    isTold ||
    said.some((token) => LATER.test(token.text) || isYear(token)) ||
    all.some((other) => FOR_NOW.find(other.tokens) !== null)
  )
}
const MISSING_OUTSIDE = { play: 1, pond: 1, greenhouse: 1, animals: 1, equipment: 1, solar: 1 }
const LATER = /^(?:avant|apres|ensuite|before|until|till|after|afterwards)$/
const FOR_NOW = new Lexicon({
  now: {
    fr: 'en attendant, pour l’instant, pour le moment',
    en: 'for now, meanwhile, in the meantime, for the time being',
  },
})

/** "Just a garage, I already have a house": nobody has drawn it, and nobody asks for it, or not yet. */
export function withoutStanding(wishes: readonly Wish[]): readonly Wish[] | null {
  const isStanding = (wish: Wish) =>
    isIn(HOUSES, wish.noun) && STANDING.test(textOf([...wish.doing, ...wish.tokens]))
  const standing = wishes.filter((wish, i) => isStanding(wish) || isNotForNow(wish, i, wishes))
  const others = wishes.filter((wish) => !standing.includes(wish))
  const isOfHouse = others.some(
    ({ noun, article }) =>
      noun !== 'garage' && isIn(HOUSE_PARTS, noun) && !(noun === 'facade' && article === 'indefinite'),
  ) // "we already have a house in mind: 3 bedrooms, …"
  if (standing.length === 0 || others.length === 0 || isOfHouse) return null
  for (const { doing, tokens } of standing) mark([...doing, ...tokens])
  return others
}
