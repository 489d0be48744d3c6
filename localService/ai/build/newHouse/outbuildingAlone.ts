/** "Just a double garage for now, flat roof", "a barn of 12 m by 8": on an empty plot they bring no house. */
import { areaIn, mark, markAll } from '../../language/details'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

const OUTBUILDINGS = { garage: 1, barn: 1, workshop: 1 }
/** They have them too. */
const THEIR_PARTS = { roof: 1, facade: 1, covering: 1, door: 1, garageDoor: 1, window: 1, entranceDoor: 1 }
const LARGEST_GARAGE = 80 // square metres

/** The outbuilding with all that is said of it; null where more is wanted. */
export function outbuildingAlone(wishes: readonly Wish[]): Wish | null {
  const building = asBarn(wishes.find(({ noun }) => noun !== null))
  if (!building || !isIn(OUTBUILDINGS, building.noun) || building.refused) return null
  if (building.article === 'definite' || (building.verb !== null && building.verb !== 'make')) return null
  const at = wishes.findIndex(({ noun }) => noun !== null)
  const others = wishes.filter((_, i) => i !== at)
  const houses = others.filter(({ noun, article }) => isIn(HOUSES, noun) && article === 'definite') // "… before the house itself"
  const isOfIt = (wish: Wish) =>
    !wish.refused &&
    (wish.noun === null || isIn(THEIR_PARTS, wish.noun) || isAbove(wish)) &&
    (building.noun !== 'garage' || (areaIn(wish)?.value ?? 0) <= LARGEST_GARAGE)
  const isAlone =
    wishes.slice(0, at).every(({ tokens }) => tokens.every(({ value }) => value === undefined)) &&
    others.every((wish) => houses.includes(wish) || isOfIt(wish))
  if (!isAlone) return null
  for (const { word, tokens } of houses) mark([...word, ...tokens])
  const details = others.filter((wish) => !houses.includes(wish))
  if (building.noun === 'garage') mark(details.flatMap(({ noun, word }) => (noun === 'roof' ? word : [])))
  else for (const wish of details) markAll(wish) // it is named as a whole
  return { ...building, tokens: [...building.tokens, ...details.flatMap(({ tokens }) => tokens)] }
}

/** "A garage with a room above it". */
const isAbove = ({ noun, tokens, where }: Wish) =>
  noun === 'usualRoom' &&
  [...tokens, ...where.flatMap((phrase) => phrase.tokens)].some(({ text }) => /^(?:above|dessus)$/.test(text))

/** French has homes in barns: "une grange aménagée". */
function asBarn(wish: Wish | undefined): Wish | undefined {
  const isBarn = wish?.word.some(({ text }) => /^granges?$/.test(text)) && !wish.tokens.some(isLivedIn)
  return isBarn ? { ...wish!, noun: 'barn' } : wish
}
const isLivedIn = ({ text }: Token) => /^(?:amenag|convert|renov|transform|restaur|habit)/.test(text)
