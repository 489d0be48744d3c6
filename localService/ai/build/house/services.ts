/** Electricity and water of a house. */

import { markAll } from '../../language/details'
import { isRoom } from '../../language/nouns'
import type { Wish } from '../../language/wishes'
import { nameOf } from '../../names'
import { hasHouse } from '../../scene/houses'
import type { Scene } from '../../scene/scene'
import { isIn } from '../../words/nouns'
import { SERVICES } from '../../words/objects'
import type { Draft } from '../draft'
import { wishAsSaid } from '../find'

export interface Services {
  electric?: false
  water?: false
}

/** Null when nothing of the kind is wished for. A single one that is named leaves the other out. */
export function servicesIn(wishes: readonly Wish[]): Services | null {
  const named = wishes.map(({ noun }) => noun).filter((noun) => isIn(SERVICES, noun))
  const mentioned = wishes.filter(({ noun }) => isIn(SERVICES, noun)).flatMap(({ mentions }) => mentions)
  const has = (service: keyof typeof SERVICES) => named.includes(service) || mentioned.includes(service)
  if (named.length === 0) return null
  if (has('electricity') === has('water')) return {}
  return has('electricity') ? { water: false } : { electric: false }
}

const SINGLE = /^(?:prise|point|socket|outlet|plug|switch|interrupteur)$/

/** "One more socket in each bedroom", "un point d’eau dans le garage": whole networks are drawn, and no single point. */
export function leaveSinglePoint(draft: Draft, wish: Wish, next: Wish | undefined): boolean {
  const { noun, tokens } = wish
  if (!isIn(SERVICES, noun) || wish.refused || !tokens.some(({ text }) => SINGLE.test(text))) return false
  if (next && isRoom(next.noun) && next.doing === wish.doing && next.tokens.length <= 3) next.refused = true // "… in each | bedroom"
  draft.lack(wishAsSaid(wish, draft.language))
  markAll(wish)
  return true
}

export function connectHouse(draft: Draft, scene: Scene, mep: Services) {
  if (!hasHouse(scene)) return draft.note('needHouse')
  const target = scene.target?.kind === 'house' ? { target: 'target' } : {}
  const names = [mep.electric !== false && SERVICES.electricity, mep.water !== false && SERVICES.water]
  const said = names.flatMap((words) => (words ? [nameOf(words, draft.language)] : [])).join(', ')
  draft.ask([{ type: 'mep', ...target, ...mep }], said)
}
