/** Actions for the garden and for ready-made objects: one row a noun. */
import { countWithin } from '../../language/details'
import type { Wish } from '../../language/wishes'
import type { Site } from '../../scene/site'
import { PLANTS, type Species } from '../../words/garden'
import type { Noun } from '../../words/nouns'
import { OBJECTS } from '../../words/objects'
import type { Action } from '../actions'
import { rowsBeside } from './spots/rowsBeside'
import { bed } from './things/beds'
import { bordersAlongPlot } from './things/borders'
import { fence } from './things/fences'
import { hedge } from './things/hedges'
import { besidePath, enclosure } from './things/lines'
import { bedsAlong, bedsAlongFront, bedsTogether } from './things/longBeds'
import type { Maker } from './things/maker'
import { object } from './things/objects'
import { path } from './things/paths'
import { flowering, plant } from './things/plants'
import { pool, spa } from './things/pools'
import { terrace } from './things/terraces'
import { garden } from './wholeGarden'

/**
 * Calls the maker once for each key when the module loads, so every row holds a finished function
 * bound to its own noun.
 */
const rowsOf = <Id extends string>(table: Readonly<Record<Id, unknown>>, maker: (id: Id) => Maker) =>
  Object.fromEntries((Object.keys(table) as Id[]).map((id) => [id, maker(id)])) // its own keys

/**
 * Later rows replace earlier ones under the same key, so the named rows must stay below the two
 * spread tables.
 */
const MAKERS: { readonly [N in Noun]?: Maker } = {
  ...rowsOf<Species>(PLANTS, plant),
  ...rowsOf<keyof typeof OBJECTS>(OBJECTS, object),
  garden,
  // A yard that was named wins over a side. With the side "left" and no yard, the action is a bare
  // lawn.
  lawn: ({ place: { yard, side } }) => {
    const there = yard ?? (side === 'front' || side === 'back' ? side : undefined)
    return { type: 'lawn', ...(there && { yard: there }) }
  },
  hedge,
  fence,
  path,
  fleuri: flowering,
  flowers: bed('flowers'),
  shrubs: bed('shrubs'),
  vegetables: bed('vegetables'),
  pool,
  spa,
  terrace,
  patio: terrace,
}

/**
 * Null is ruled out first, since the in operator would turn it into the key "null".
 */
export const isOutdoors = (noun: Noun | null) => noun !== null && noun in MAKERS

const MOST_ALIKE = 5 // of pools, terraces, beds

/** Null for what is neither of the garden nor an object. */
export function makeOutdoors(wish: Wish, site: Site): Action[] | null {
  const make = wish.noun && MAKERS[wish.noun]
  if (!make) return null
  const beds = bedsAlongFront(wish, site) ?? bordersAlongPlot(wish, site)
  if (beds) return beds
  const action = make(wish, site)
  // The number is shared between a left and a right row and rounded up: 7 plants become 4 on each
  // side.
  if (action.type === 'plant' && wish.place.along && wish.place.except?.length === 2)
    return (['left', 'right'] as const).map((side) => ({
      ...{ ...action, count: Math.ceil(Number(action.count) / 2), near: 'boundary', side, row: true },
    }))
  // The first arrangement that isn't null wins, so the order of these four is their priority.
  const arranged =
    rowsBeside(action, wish.place, site) ??
    bedsAlong(action, wish, site) ??
    besidePath(action, wish.place, site) ??
    enclosure(action, wish, site)
  if (arranged) return arranged
  // An action with a count of its own already stands for several, and repeating it would multiply
  // them.
  const isOne = 'count' in action || action.type === 'garden' || action.type === 'lawn'
  const count = isOne ? 1 : (countWithin(wish, MOST_ALIKE) ?? 1)
  // Each repeat is a fresh copy, so a field set on one later doesn't show up in the others.
  return bedsTogether(action, count, wish, site) ?? Array.from({ length: count }, () => ({ ...action }))
}
