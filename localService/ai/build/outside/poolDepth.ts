/** How deep a pool is, the application decides: the answer says so, and what else was asked is done. */
import { isAboutDepth, isDepthWord, mark, markAll } from '../../language/details'
import { hasDetail } from '../../language/vocabulary'
import type { Wish } from '../../language/wishes'
import type { Scene } from '../../scene/scene'
import { isResizing } from '../../words/verbs'
import { isAboutExisting } from '../changes/existing'
import type { Draft } from '../draft'

/** Takes the depth out of the wish; false when nothing else was asked. */
export function leaveDepth(draft: Draft, scene: Scene, wish: Wish): boolean {
  const { noun, place, tokens, doing, verb } = wish
  const isPool =
    noun === 'pool' ||
    (noun === null && (place.near === 'pool' || scene.selection.some((object) => object.noun === 'pool')))
  if (!isPool || !isAboutDepth(wish)) return true
  draft.note('poolDepth')
  const at = tokens.findIndex(isDepthWord)
  const lengths = tokens.filter(({ unit, by }) => unit === 'm' && by === undefined)
  const away = (token: (typeof tokens)[number]) => Math.abs(tokens.indexOf(token) - at)
  const [depth] = lengths.toSorted((a, b) => away(a) - away(b))
  const isOfDepth = (token: (typeof tokens)[number]) => token === depth || isDepthWord(token)
  mark([...doing, ...tokens].filter(isOfDepth))
  const rest = tokens.filter((token) => !isOfDepth(token))
  const isNew = noun !== null && !isAboutExisting(wish, scene)
  if (isNew || (noun !== null && hasDetail(rest))) {
    Object.assign(wish, { tokens: rest }, isNew && isResizing(verb) && { verb: 'make', doing: [] })
    return true
  }
  markAll(wish)
  return false
}
