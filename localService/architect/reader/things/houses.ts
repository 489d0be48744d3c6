/** Whole houses, planned by the application from a brief. */
import { area, count, oneOf, orNone, within } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { REMOVED } from './changes'

const LEVELS = {
  1: { fr: 'de plain-pied, plain-pied, un niveau', en: 'single-storey, one-storey, bungalow' },
  2: { fr: 'à étage, un étage, deux niveaux, 2 étages', en: 'two-storey, two storeys, two floors' },
} satisfies Table<string>

const BEDROOMS = { bedrooms: { fr: 'chambre', en: 'bedroom, bed' } } satisfies Table
const GARAGE = { garage: { fr: 'garage', en: 'garage' } } satisfies Table

export const HOUSES = {
  house: {
    words: { fr: 'une maison, pavillon, logement, villa', en: 'a house, home, cottage' },
    example: { fr: 'une maison de 120 m² avec 4 chambres', en: 'a 120 m² house with 4 bedrooms' },
    can: {
      make: making(
        {
          area,
          levels: oneOf(LEVELS),
          bedrooms: within(BEDROOMS, { count }),
          garage: orNone(within(GARAGE, {})),
        },
        ({ area, levels, bedrooms, garage }) => {
          const brief = {
            ...(area && { area }),
            ...(levels && ({ levels: levels === '2' ? 2 : 1 } as const)),
            ...(bedrooms && { bedrooms: bedrooms.count ?? 1 }),
            ...(garage !== undefined && { garage: garage !== false }),
          }
          return [{ type: 'house', brief }]
        },
        { allowsRest: true, impliedBy: ['area', 'bedrooms'] },
      ),
      remove: REMOVED,
    },
  },
} satisfies Record<string, Thing>
