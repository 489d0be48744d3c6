/** The colour that a part of a house gets: one that is named, a step from it, or that of another part. */
import type { ActionOf } from '../../../../shared/actions/table'
import { type Detail, idle, ofThe, type Said } from '../grammar/details'
import { LIKE, LIKE_PARTS, MADE_OF, SHADES } from '../words/finishes'
import { PAINTS } from '../words/materials'
import { EVERYWHERE } from '../words/places'

export const COAT = {
  ...{ colour: ofThe(PAINTS), shade: ofThe(SHADES), like: ofThe(LIKE), likePart: ofThe(LIKE_PARTS) },
  ...{ madeOf: idle(ofThe(MADE_OF)), everywhere: idle(ofThe(EVERYWHERE)) }, // the paint is the same on all of them
} satisfies Record<string, Detail<string>>

export type Look = Pick<ActionOf<'paint'>, 'material' | 'shade'>

export function coatOf(said: Said<typeof COAT>, house: string): Look {
  const { shade, like } = said
  const likePart = like && said.likePart // else it isn't looked at: "a window with blue shutters"
  return { material: likePart ? `like:${house}:${likePart}` : said.colour, shade }
}
