/** "Put it in the shade", "a bench in the shade": under a tree, where one stands. */
import { mark } from '../../language/details'
import { isPlaced } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isIn } from '../../words/nouns'
import { isCalled } from '../find'

export function intoShade(wish: Wish, { objects }: Scene): Wish {
  const shade = [wish, ...wish.parts]
    .flatMap(({ tokens }) => tokens)
    .filter(({ text }) => /^(?:shade|shady|ombre)$/.test(text))
  const isMoved = wish.article === 'definite' && wish.verb !== null
  const isMeant = shade.length > 0 && (isMoved || isIn(SEATS, wish.noun)) && !isPlaced(wish.place)
  if (!isMeant || !objects.some((object) => isCalled(object, 'feuillu'))) return wish
  mark(shade)
  return { ...wish, place: { thing: 'feuillu', which: 'largest', isUnder: true } }
}

const SEATS = { bench: 1, table: 1, chair: 1, lounger: 1 }
