/** The windows and shutters of a new house. */
import { mark, pick } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Wish } from '../../../language/wishes'
import { JOINERY_COLOURS, SHUTTER_COLOURS } from '../../../words/materials'
import { SIZE_WORDS, sizeOf } from '../../sizeWords'
import { type Brief, optional } from './brief'
import { isPartOfColour } from './walls'

const JOINERY_WORDS = new Lexicon(JOINERY_COLOURS)
const SHUTTER_WORDS = new Lexicon(SHUTTER_COLOURS)

export const readJoinery = (wish: Wish): Brief => optional('joinery', pick(wish, JOINERY_WORDS))

/**
 * The size is only looked up at first and sizeOf is asked just for "large": a small window adds
 * nothing, since glazing has no other value in a brief.
 */
export const readWindows = (wish: Wish): Brief => ({
  ...readJoinery(wish),
  ...(SIZE_WORDS.find(wish.tokens)?.id === 'large' && sizeOf(wish) && { glazing: 'large' }),
})

/**
 * Shutters come out with a colour whatever is said; the false that means none is set by refusedBy,
 * without calling this.
 */
export function readShutters(wish: Wish): Brief {
  const said = [wish, ...wish.parts].flatMap(({ tokens }) => tokens)
  mark(said.filter(({ text }) => /^(?:window|fenetre)s?$/.test(text))) // "on all the windows"
  const named = SHUTTER_WORDS.find(wish.tokens)
  const isPainted = named && isPartOfColour(wish.tokens, named) // "gris anthracite", once they hang
  // A shutter word inside a longer colour is not picked, so it ends as 'blanc' too.
  return { shutters: (!isPainted && pick(wish, SHUTTER_WORDS)) || 'blanc' }
}
