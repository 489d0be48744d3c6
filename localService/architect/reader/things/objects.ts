/** Ready-made things that stand in a garden. */
import { count, long, oneOf, spot } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { PAINTS } from '../words/materials'
import { MOVED, PAINTED, REMOVED } from './changes'
import { standsAt } from './placing'

export const OBJECTS = {
  bench: {
    words: { fr: 'un banc, banc de jardin', en: 'a bench, garden bench' },
    example: { fr: 'un banc près de la piscine', en: 'a bench near the pool' },
    can: {
      make: making(
        {
          count,
          material: oneOf(PAINTS),
          width: long('length', { isUsual: true }),
          place: spot,
        },
        ({ count, material, width, place }) => [
          { type: 'object', kind: 'bench', material, width, ...standsAt(place, count) },
        ],
      ),
      move: MOVED,
      paint: PAINTED,
      remove: REMOVED,
    },
  },
} satisfies Record<string, Thing>
