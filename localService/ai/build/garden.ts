/** A whole garden: what else is wished for goes into it, unless it has details of its own. */
import { pick } from '../language/details'
import { Lexicon } from '../language/lexicon'
import type { Wish } from '../language/wishes'
import { GARDEN_STYLES, PLANTS } from '../words/garden'
import { isIn, type Noun } from '../words/nouns'
import type { Action } from './actions'

const STYLE_WORDS = new Lexicon(GARDEN_STYLES)

/** Built only when asked for. */
const ADDED: { readonly [N in Noun]?: string } = {
  vegetables: 'vegetable',
  fence: 'fence',
  bbq: 'bbq',
  spa: 'spa',
  pool: 'pool',
  terrace: 'terrace',
  patio: 'terrace',
}

/** Built unless refused. */
const USUAL: { readonly [N in Noun]?: string } = {
  hedge: 'hedge',
  path: 'path',
  lawn: 'lawn',
  flowers: 'beds',
  shrubs: 'beds',
  gate: 'gate',
}

/** Fields that say no more than the noun itself. */
const PLAIN_FIELDS = new Set(['type', 'kind', 'spa', 'species', 'count'])

/** What a garden action says of this wish; null when it needs an action of its own. */
export function gardenField(wish: Wish, own: readonly Action[]): Record<string, unknown> | null {
  const { noun, refused } = wish
  if (noun === 'feuillu') return refused ? { trees: 0 } : isPlain(own) ? treesOf(wish) : null
  if (refused) return noun && USUAL[noun] ? { [USUAL[noun]]: false } : {}
  if (!noun || own.length > 1 || !isPlain(own)) return null
  if (ADDED[noun]) return { [ADDED[noun]]: true }
  if (USUAL[noun] || (noun === 'fleuri' && wish.count === null)) return {}
  return null
}

const isPlain = (actions: readonly Action[]) =>
  actions.every(
    (action) =>
      Object.keys(action).every((field) => PLAIN_FIELDS.has(field)) &&
      (action.type !== 'hedge' || !action.species),
  )

const treesOf = ({ count }: Wish) => (count === null ? {} : { trees: Math.min(count, 30) })

export function layOutGarden(garden: Wish, fields: Record<string, unknown>): Action {
  const style = pick(garden, STYLE_WORDS)
  return { type: 'garden', ...(style && { style }), ...fields }
}

export const isPlant = (noun: Noun | null) => isIn(PLANTS, noun)
