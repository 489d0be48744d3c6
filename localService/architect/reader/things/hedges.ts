/** Hedges: along the edge of the plot, or round something. */
import { SIDES } from '../../scene/readScene'
import { long, oneOf, place } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { LINE_CHANGES } from './lineChanges'
import { lineAt } from './placing'

const SPECIES = {
  laurier: { fr: 'laurier, laurier-cerise', en: 'laurel' },
  charmille: { fr: 'charmille, charme', en: 'hornbeam' },
  thuya: { fr: 'thuya', en: 'thuja' },
  buis: { fr: 'buis', en: 'box, boxwood' },
  fleurie: { fr: 'fleurie, fleuri', en: 'flowering' },
} satisfies Table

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
      ...LINE_CHANGES,
    },
  },
} satisfies Record<string, Thing>
