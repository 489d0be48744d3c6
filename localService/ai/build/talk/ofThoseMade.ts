/*
 * Reads a reply that names no thing as a change to what is selected. "Double" enlarges a garage,
 * and failing that, a refused side removes the selected line there.
 */
import { mark } from '../../language/details'
import type { Token } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isRoundHouse } from '../changes/edits'
import { type Next, only } from './next'

export function changeThoseMade({ tokens, wishes, scene }: Next) {
  if (wishes.some(({ noun }) => noun !== null)) return null
  return only(asDouble(tokens, wishes, scene) ?? notThere(wishes, scene))
}

/** "Double please" of the garage that was just built. */
function asDouble(tokens: readonly Token[], [wish]: readonly Wish[], { selection }: Scene): Wish | null {
  const isMeant = selection[0]?.noun === 'garage' && tokens.some(({ text }) => text === 'double')
  if (!wish || !isMeant) return null
  mark(tokens)
  // The tokens are emptied because "double" is now said by the verb.
  return { ...wish, verb: 'larger', refused: false, tokens: [] }
}

/** "Not in front" of the fence that was just built. */
function notThere(wishes: readonly Wish[], { selection: [line], site }: Scene): Wish | null {
  const [wish, ...others] = wishes
  const isLine = line !== undefined && isRoundHouse(line, site)
  if (!wish?.refused || others.length > 0 || !isLine || !wish.place.side) return null
  // The refusal has become the verb, so the flag is cleared; the side stays in the place, and "not
  // in front" now removes the fence in front only.
  return { ...wish, noun: line.noun, article: 'definite', verb: 'remove', refused: false }
}
