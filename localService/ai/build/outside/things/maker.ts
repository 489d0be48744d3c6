/** What the makers of garden things share. */
import { mark, pick } from '../../../language/details'
import { Lexicon } from '../../../language/lexicon'
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Site } from '../../../scene/site'
import { COATS, FINE_COLOURS } from '../../../words/finishes'
import { MATERIALS, PLAIN_COLOURS } from '../../../words/materials'
import type { Action } from '../../actions'

export type Maker = (wish: Wish, site: Site) => Action

/** Only what was said: the application knows the rest. */
export const optional = (fields: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined))

/** For things whose spot the application finds. */
export const spotOf = ({ side, near, along, to, ref }: Place) => ({
  side: (near && near !== 'pool' && near !== 'terrace') || ref ? undefined : side,
  near: ref ?? near ?? (along ? 'boundary' : to === 'garden' || to === 'street' ? undefined : to),
})

export const PAINT_WORDS = new Lexicon(COATS)

const COLOUR_WORDS = new Lexicon<string>(PLAIN_COLOURS, FINE_COLOURS)
const MATERIAL_WORDS = new Lexicon<string>(MATERIALS)

/** Of "black metal" the colour is what one sees. */
export function paintIn(wish: Wish) {
  const [colour, material] = [pick(wish, COLOUR_WORDS), pick(wish, MATERIAL_WORDS)]
  return likeIn(wish) ?? colour ?? material
}

/** "In the same wood as the fence". */
function likeIn({ tokens }: Pick<Wish, 'tokens'>) {
  const said = tokens.find(({ like }) => like)
  if (said) mark([said])
  return said?.like?.id
}

/** What the thing is painted with, besides the material that it is made of. */
export function colourIn({ tokens, word }: Wish, except = {}) {
  const like = likeIn({ tokens })
  if (like) return like
  const found = PAINT_WORDS.findAll(tokens).findLast(
    ({ id, from, to }) =>
      !(id in except) && tokens.slice(from, to).every((token) => !token.isUsed && !word.includes(token)),
  )
  if (found) mark(tokens.slice(found.from, found.to))
  return found?.id
}

/** "A brick path": what is no paving of its own is laid like stone. */
export function surfaceOf(wish: Wish, materials: Lexicon<string>) {
  const material = pick(wish, materials)
  return { material, colour: colourIn(wish) }
}
