/** Trees and shrubs, each species a thing of its own. */
import { count, long, oneOf, spot, within } from '../grammar/details'
import type { Place } from '../grammar/places'
import { making, type Thing } from '../grammar/things'
import type { Table } from '../language/tables'
import { MORE } from '../words/objects'
import { HEIGHTS, PLANTS, TREES } from '../words/plants'
import { LOOKS } from '../words/sizes'
import { MOVED, REMOVED } from './changes'
import { askedAt, standsAt } from './placing'

type Species = keyof typeof PLANTS
const { small, large } = LOOKS

const ROW = {
  row: {
    fr: 'en ligne, en rang, alignés, alignées, rangée, rang, ligne, alignement',
    en: 'in a row, in a line, row, line',
  },
} satisfies Table

/** "3 m apart", « espacés de 3 m ». */
const APART = { apart: { fr: 'espacé, espacée, tous les', en: 'apart, spaced' } } satisfies Table

/** Along something they stand in a row, and nobody means a single one. On something they may not fit: the page tells. */
function plantedAt(place: Place | undefined, count: number | undefined) {
  const { relation, near } = place ?? {}
  if (relation === 'along' && near && near !== 'street') return { near, row: true, count: count ?? 5 }
  return place?.relation === 'on' ? { count, asked: [askedAt(place)] } : standsAt(place, count)
}

const planted = (species: Species) =>
  making(
    {
      ...{ count, more: oneOf(MORE), largeness: oneOf({ small, large }) },
      ...{ apart: within(APART, { by: long('length', { isUsual: true }) }), row: within(ROW, { count }) },
      ...{ height: long('height', { isUsual: true }), place: spot },
    },
    ({ count, more: _, largeness, apart, row, height, place }) => [
      {
        ...{ type: 'plant', species, height: height ?? (largeness && HEIGHTS[species][largeness]) },
        ...((row ?? apart) && { row: true, spacing: apart?.by }),
        ...plantedAt(place, count ?? row?.count),
      },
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
