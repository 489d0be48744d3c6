/** The gates of a fence that stands: they come with it, and are painted by themselves. */
import { markAll } from '../../language/details'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import type { Scene } from '../../scene/scene'
import { COATS } from '../../words/finishes'
import { GARDEN } from '../../words/garden'
import type { Draft } from '../draft'
import { takesOff } from '../find'
import { colourIn } from '../outside/things/maker'

/** "The gate white", "I'd like a black gate" where there is one. */
export function paintGates(draft: Draft, { objects }: Scene, wish: Wish): boolean {
  const fences = objects.filter(({ gates }) => gates)
  const isElsewhere = wish.place.side !== undefined && wish.place.side !== 'front'
  if (wish.noun !== 'gate' || fences.length === 0 || isElsewhere || takesOff(wish)) return false
  const material = colourIn(wish)
  if (!material) return false
  const { language } = draft
  const named = `${nameOf(GARDEN.gate, language)} (${nameOf(COATS[material]!, language)})`
  draft.ask(
    fences.map(({ ref: target }) => ({ type: 'paint', target, part: 'gate', material })),
    `${language === 'fr' ? 'peindre' : 'paint'} ${named}`,
  )
  markAll(wish)
  return true
}
