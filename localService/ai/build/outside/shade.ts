/** "Put it in the shade": under a tree, where one stands. */
import { mark } from '../../language/details'
import { isPlaced } from '../../language/places'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isCalled } from '../find'

export function intoShade(wish: Wish, { objects }: Scene): Wish {
  const shade = wish.tokens.filter(({ text }) => /^(?:shade|shady|ombre)$/.test(text))
  const isMeant =
    shade.length > 0 && wish.article === 'definite' && wish.verb !== null && !isPlaced(wish.place)
  if (!isMeant || !objects.some((object) => isCalled(object, 'feuillu'))) return wish
  mark(shade)
  return { ...wish, place: { thing: 'feuillu', which: 'largest', isUnder: true } }
}
