/** Pools and hot tubs. */
import { SIDES } from '../../scene/readScene'
import { long, oneOf, place, size, within } from '../grammar/details'
import { changing, making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { TERRACE_MATERIALS } from '../words/materials'
import { MOVED, REMOVED } from './changes'
import { GROUND_SIZE, newGroundSize } from './groundChanges'
import { standsAt } from './placing'

export const SHAPES = {
  rectangle: { fr: 'rectangulaire', en: 'rectangular' },
  round: { fr: 'rond, ronde', en: 'round, circular' },
  oval: { fr: 'ovale', en: 'oval' },
  kidney: { fr: 'haricot, en forme de haricot', en: 'kidney shaped, kidney' },
  L: { fr: 'en L, en forme de L', en: 'L shaped' },
} satisfies Table

const DECK = {
  deck: { fr: 'plage, margelle, tour', en: 'deck, surround, edge' },
} satisfies Table

const deck = within(DECK, {
  material: oneOf(TERRACE_MATERIALS),
  width: long('width', { isUsual: true }),
})
const around = place(...SIDES, 'near')

/** In its place, with another size, shape or deck. */
const resize = changing({ ...GROUND_SIZE, shape: oneOf(SHAPES), deck }, (said, { ref }) => {
  const { shape, deck } = said
  const fields = {
    ...newGroundSize(said),
    ...(shape && { shape }),
    ...(deck?.width && { deck: deck.width }),
    ...(deck?.material && { deckMaterial: deck.material }),
  }
  return Object.keys(fields).length > 0 ? [{ type: 'resize', target: ref, ...fields }] : { ask: 'howMuch' }
})

export const POOLS = {
  pool: {
    words: { fr: 'une piscine', en: 'a pool, swimming pool' },
    example: { fr: 'une piscine de 8 x 4 m derrière la maison', en: 'an 8 x 4 m pool behind the house' },
    can: {
      make: making(
        {
          ...{ shape: oneOf(SHAPES), size, length: long('length', { isUsual: true }), width: long('width') },
          ...{ deck, place: around },
        },
        ({ shape, size, length, width, deck, place }) => [
          {
            type: 'pool',
            shape,
            size: size ?? (length ? [length, width ?? (shape === 'round' ? length : length / 2)] : undefined),
            ...(deck && { deck: deck.width, deckMaterial: deck.material }),
            ...standsAt(place),
          },
        ],
      ),
      resize,
      move: MOVED,
      remove: REMOVED,
    },
  },
  spa: {
    words: { fr: 'un spa, jacuzzi, bain à remous', en: 'a hot tub, spa, jacuzzi' },
    example: { fr: 'un spa près de la piscine', en: 'a hot tub near the pool' },
    can: {
      make: making({ place: around }, ({ place }) => [{ type: 'pool', spa: true, ...standsAt(place) }]),
      move: MOVED,
      remove: REMOVED,
    },
  },
} satisfies Record<string, Thing>
