/** Hedges: along the edge of the plot, or round something. */
import { long, oneOf } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import { HEDGE_SPECIES } from '../words/lines'
import { COURSE, courseOf, heightOf, lineHeight } from './courses'
import { HEDGE_CHANGES } from './lineChanges'

export const HEDGES = {
  hedge: {
    words: { fr: 'une haie, haie vive', en: 'a hedge' },
    example: { fr: 'une haie de lauriers de 2 m à gauche', en: 'a laurel hedge 2 m high on the left' },
    can: {
      make: making(
        {
          species: oneOf(HEDGE_SPECIES),
          height: lineHeight,
          usual: heightOf({ low: 0.8, high: 2.2 }),
          width: long('width'),
          ...COURSE,
        },
        ({ species, height, usual, width, ...where }) => {
          const course = courseOf(where)
          return course && [{ type: 'hedge', species, height: height ?? usual, width, ...course }]
        },
      ),
      ...HEDGE_CHANGES,
    },
  },
} satisfies Record<string, Thing>
