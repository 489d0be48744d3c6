/** "Just a double garage for now, 6 by 7, flat roof": who describes a garage on an empty plot asks for no house. */
import { areaIn, mark } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { HOUSES } from '../../words/houses'
import { isIn } from '../../words/nouns'

/** A garage has them too. */
const OF_GARAGE = { roof: 1, facade: 1, covering: 1, door: 1, garageDoor: 1, window: 1, entranceDoor: 1 }
const LARGEST_GARAGE = 80 // square metres

/** The garage with all that is said of it; null where more is wanted. */
export function garageAlone(wishes: readonly Wish[]): Wish | null {
  const garage = wishes.find(({ noun }) => noun !== null)
  if (garage?.noun !== 'garage' || garage.refused || garage.article === 'definite') return null
  if (garage.verb !== null && garage.verb !== 'make') return null
  const before = wishes.slice(0, wishes.indexOf(garage))
  const others = wishes.filter((wish) => wish !== garage)
  const houses = others.filter(({ noun, article }) => isIn(HOUSES, noun) && article === 'definite') // "… before the house itself"
  const isOfIt = (wish: Wish) =>
    !wish.refused &&
    (wish.noun === null || isIn(OF_GARAGE, wish.noun)) &&
    (areaIn(wish)?.value ?? 0) <= LARGEST_GARAGE
  const isAlone =
    before.every(({ tokens }) => tokens.every(({ value }) => value === undefined)) &&
    others.every((wish) => houses.includes(wish) || isOfIt(wish))
  if (!isAlone) return null
  for (const { word, tokens } of houses) mark([...word, ...tokens])
  const details = others.filter((wish) => !houses.includes(wish)).flatMap(({ tokens }) => tokens)
  mark(others.flatMap(({ noun, word }) => (noun === 'roof' ? word : [])))
  return { ...garage, tokens: [...garage.tokens, ...details] }
}
