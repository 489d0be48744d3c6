/** Where paths lead of which only the beginning is said. */
import { isPlaced, type Place } from '../../language/places'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isIn } from '../../words/nouns'
import { isMade } from './lineWishes'
import { isOutdoors } from './outdoors'

/** "Two more beds, and a path from the terrace" leads to the beds, and where nothing else is named to what was just made. */
export function toThatMade(wish: Wish, all: readonly Wish[], { selection }: Scene): Wish {
  if (wish.noun !== 'path' || wish.refused) return wish
  const { place, tokens } = wish
  const isFrom = FROM_THING.test(textOf(tokens))
  if (!isFrom || isPlaced(place) || place.to || place.ref) return wish
  const made = all.find((other) => other.noun !== 'path' && isOutdoors(other.noun) && isMade(other))
  const last = selection.at(-1)
  const isLast = last?.noun && !last.isHouse && !isIn(SPREAD_OUT, last.noun)
  const end: Place | null = made
    ? { thing: made.noun!, ...(made.place.thing !== made.noun && { which: 'newest' }) }
    : isLast
      ? { thing: last.noun!, ref: last.ref, which: 'newest' }
      : null
  return end ? { ...wish, article: 'indefinite', place: end } : wish
}

const FROM_THING = /\b(?:from|depuis|de) (?:the|my|our|la|le|l|ma|notre) (?!street|road|rue|route)/
const SPREAD_OUT = { lawn: 1, hedge: 1, fence: 1, path: 1 }
