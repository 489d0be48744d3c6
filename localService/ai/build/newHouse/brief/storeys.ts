/** The storeys of a new house, and what is said beside them: "2 étages de 60 m²". */
import { mark, pick } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Wish } from '../../../language/wishes'
import { LEVELS } from '../../../words/houses'
import { LARGEST_HOUSE, readArea } from './area'
import { type Brief, optional } from './brief'
import { FACADE_WORDS } from './walls'

const LEVEL_WORDS = new Lexicon(LEVELS)
const MOST_STOREYS = 12
const FULL = /^(?:full|whole|proper|complete|vrais?|complets?|entiers?)$/

/** "2 étages de 60 m²" have 120 together. */
export function readStoreys(wish: Wish): Brief {
  const { area, ...brief } = { ...readArea(wish), ...readLevels(wish) }
  const each = wish.count === 2 && isOfEach(wish)
  const isOfHouse = wish.word.some(({ text }) => /^(?:storey|story)$/.test(text)) // "wood upstairs" is not
  return {
    ...brief,
    ...(isOfHouse && optional('facade', pick(wish, FACADE_WORDS))), // "double storey, face brick"
    ...(area && { area: each ? Math.min(2 * area, LARGEST_HOUSE) : area }),
  }
}

/** "2 étages de 60 m²", and not "2 étages, 150 m²". */
function isOfEach({ tokens, word }: Wish): boolean {
  const at = tokens.findIndex(({ unit }) => unit === 'm2')
  const isAfter = at > tokens.indexOf(word[0]!)
  return isAfter && [tokens[at - 1], tokens[at + 1]].some((token) => EACH.test(token?.text ?? ''))
}
const EACH = /^(?:de|of|at|each|chacune?|per|par)$/

export function readLevels(wish: Wish): Brief {
  const levels = levelsIn(wish)
  return levels ? { levels: levels === 'one' ? 1 : 2 } : {}
}

export function levelsIn(wish: Wish): keyof typeof LEVELS | undefined {
  const levels = pick(wish, LEVEL_WORDS) ?? (wish.noun === 'storeys' && wish.count === 2 ? 'two' : undefined) // "2 full floors"
  if (levels)
    mark(
      wish.tokens.filter((token) => FULL.test(token.text) || (token === wish.counted && token.value === 2)),
    )
  const isPlace = wish.word.some(({ text }) => /^(?:upstairs|haut)$/.test(text)) // "3 people upstairs"
  const isCount = !isPlace && wish.counted && wish.count! >= 3 && wish.count! <= MOST_STOREYS // "RT 2012, plain-pied", "60 à l'étage"
  if (wish.noun !== 'storeys' || !isCount) return levels
  mark([wish.counted!])
  return 'more'
}
