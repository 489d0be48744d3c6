/** "Extend the terrace to the pool": the application knows how far that is. */
import type { Language } from '../../../../shared/language'
import { mark } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import type { Objects } from '../find'
import { type Edit, saysObjects } from './edits'

/**
 * Each terrace gets its own resize, which carries `upTo: 'pool'` and no length, so no distance is
 * worked out here.
 */
export function terraceToPool(
  objects: Objects,
  { noun, place, where, tokens }: Wish,
  { site }: Scene,
  language: Language,
): Edit | null {
  const isMeant = noun === 'terrace' && place.to === 'pool' && site.pools.length > 0
  // A told measure, such as one in metres, rules this reading out, and null comes back before any
  // word is marked.
  if (!isMeant || tokens.some(({ unit }) => unit)) return null
  // Only the words of the place are marked here.
  mark(where.flatMap((phrase) => phrase.tokens))
  return {
    actions: objects.refs.map((target) => ({ type: 'resize', target, upTo: 'pool' })),
    said: `${saysObjects(objects, language)} (${UP_TO_POOL[language]})`,
  }
}

const UP_TO_POOL = { fr: 'jusqu’à la piscine', en: 'up to the pool' }
