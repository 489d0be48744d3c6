/** What belongs in the house or to a part of it: it does not go on the lawn instead. */
import { markAll } from '../../language/details'
import { textOf } from '../../language/tokens'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn } from '../../words/nouns'
import { MISSING, OBJECTS } from '../../words/objects'
import type { Draft } from '../draft'
import { whatIsMeant } from '../find'

/** "A balcony with a glass railing": it comes with what it belongs to, and is no fence round the garden. */
export function leaveRailing(_draft: Draft, _scene: Scene, wish: Wish, all: readonly Wish[]): boolean {
  const isRailing =
    wish.noun === 'fence' &&
    wish.word.some(({ text }) => /^(?:railings?|balustrades?|garde|gardes)$/.test(text)) &&
    all.some(({ noun }) => isIn(MISSING, noun))
  if (isRailing) markAll(wish)
  return isRailing
}

/** "A table in the dining room", "a bench and a sofa in the hall". */
export function refuseIndoors(draft: Draft, _scene: Scene, wish: Wish, all: readonly Wish[]): boolean {
  if (!isIndoors(wish, all)) return false
  const what = whatIsMeant(wish, draft.language)
  draft.lack(draft.language === 'fr' ? `${what} à l’intérieur` : `indoor ${what}`)
  markAll(wish)
  return true
}

const INSIDE = /^(?:dans|in(?! front)|inside|pour|for)\b/

function isIndoors(wish: Wish, all: readonly Wish[]): boolean {
  const isThing = isIn(OBJECTS, wish.noun) || isIn(PLANTS, wish.noun)
  if (!isThing || (wish.verb !== null && wish.verb !== 'make')) return false
  const listed = all.slice(all.indexOf(wish))
  const placed = listed.find(({ where }) => where.length > 0)
  if (!placed) return all.some(({ noun }) => noun === 'furniture') // "a sofa and a big table"
  const isOneList = listed
    .slice(1, listed.indexOf(placed) + 1)
    .every(({ noun, joint }) => (isIn(OBJECTS, noun) || noun === 'furniture') && joint !== 'with')
  return isOneList && placed.where.some(({ place, tokens }) => place.room && INSIDE.test(textOf(tokens)))
}
