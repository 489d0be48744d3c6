/** "The same fence down both sides": another one there, though the first stands. */
import { isPlaced } from '../../language/places'
import type { Wish } from '../../language/wishes'
import { isOutdoors } from '../outside/outdoors'
import { SAME } from './goingOn'

export function asOneMore(wish: Wish): Wish {
  const { noun, verb, article, place, tokens } = wish
  const isSame = article === 'definite' && tokens.some(({ text }) => SAME.has(text))
  const isMade = isOutdoors(noun) && (verb === null || verb === 'make') && isPlaced(place)
  return isSame && isMade ? { ...wish, article: 'indefinite' } : wish
}
