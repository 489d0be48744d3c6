/** Hedges: along the edge of the plot, or round something. */
import { SIDES } from '../../scene/readScene'
import { goal, long, oneOf, place } from '../grammar/details'
import { changing, making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { STEPS } from '../words/sizes'
import { lineAt } from './placing'

const SPECIES = {
  laurier: { fr: 'laurier, laurier-cerise', en: 'laurel' },
  charmille: { fr: 'charmille, charme', en: 'hornbeam' },
  thuya: { fr: 'thuya', en: 'thuja' },
  buis: { fr: 'buis', en: 'box, boxwood' },
  fleurie: { fr: 'fleurie, fleuri', en: 'flowering' },
} satisfies Table

const HIGHER = { higher: STEPS.higher, lower: STEPS.lower } satisfies Table

export const HEDGES = {
  hedge: {
    words: { fr: 'une haie, haie vive', en: 'a hedge' },
    example: { fr: 'une haie de lauriers de 2 m à gauche', en: 'a laurel hedge 2 m high on the left' },
    can: {
      make: making(
        {
          species: oneOf(SPECIES),
          height: long('height', { isUsual: true }),
          width: long('width'),
          place: place(...SIDES, 'along', 'around'),
        },
        ({ species, height, width, place }) => [{ type: 'hedge', species, height, width, ...lineAt(place) }],
      ),
      resize: changing(
        { goal, height: long('height'), by: long('height', { isUsual: true }), step: oneOf(HIGHER) },
        ({ goal, height, by, step }, it, { side }) => {
          const target = it.ref
          const more = step && by && (step === 'higher' ? by : -by)
          const exactly = goal ?? height ?? (side && more && it.height + more)
          if (exactly) return [{ type: 'resize', target, height: exactly, ...(side && { along: side }) }]
          return more ? [{ type: 'resize', target, height: more, by: true }] : { ask: 'howMuch' }
        },
      ),
      remove: changing({}, (_, { ref, sides = [] }, { side }) => [
        side && sides.length > 1
          ? { type: 'resize', target: ref, except: [side] } // the others stay
          : { type: 'delete', target: ref },
      ]),
    },
  },
} satisfies Record<string, Thing>
