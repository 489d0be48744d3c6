/** Trees and shrubs, each species a thing of its own. */
import { count, long, orNone, spot, within } from '../grammar/details'
import { making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { PLANTS, TREES } from '../words/plants'
import { MOVED, REMOVED } from './changes'
import { standsAt } from './placing'

type Species = keyof typeof PLANTS

const ROW = { row: { fr: 'en ligne, en rang, alignés, alignées', en: 'in a row, in a line' } } satisfies Table

const planted = (species: Species) =>
  making(
    { count, height: long('height', { isUsual: true }), row: orNone(within(ROW, {})), place: spot },
    ({ count, height, row, place }) => [
      { type: 'plant', species, height, ...(row && { row: true }), ...standsAt(place, count) },
    ],
  )

const plant = (species: Species): Thing => ({
  words: PLANTS[species],
  ...(TREES.has(species) && { isA: 'feuillu' }),
  ...(species === 'fleuri' && { isA: 'arbuste' }),
  example: {
    fr: `${nounOf(species, 'fr')} derrière la maison`,
    en: `${nounOf(species, 'en')} behind the house`,
  },
  can: { make: planted(species), move: MOVED, remove: REMOVED },
})

const nounOf = (species: Species, language: 'fr' | 'en') => PLANTS[species][language].split(', ')[0]!

export const PLANT_THINGS: Readonly<Record<string, Thing>> = Object.fromEntries(
  (Object.keys(PLANTS) as Species[]).map((species) => [species, plant(species)]),
)
