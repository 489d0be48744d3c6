/** What was asked of a whole house, as the answer repeats it: "120 m², 2 niveaux, 4 chambres, garage double". */
import type { ActionOf } from '../../../shared/actions/table'
import { formatNumber, type Language } from '../../../shared/language'
import { nameIn, type Table, type Words } from './language/tables'
import {
  COVERS,
  FACADE_COLOURS,
  FACADES,
  JOINERY,
  LOOKS,
  PARTS,
  POOL_KINDS,
  ROOF_MATERIALS,
  ROOFS,
  ROOMS,
  SHAPES,
  SHUTTERS,
  TINTS,
} from './words/houses'
import { PAINTS, TERRACE_MATERIALS } from './words/materials'

type Brief = NonNullable<ActionOf<'house'>['brief']>

/** In the order in which people name them. `of`: the words for its value, where that isn't a number. */
const TOLD: readonly { field: keyof Brief; of?: Table; as?: Words; one?: Words }[] = [
  { field: 'area', as: { fr: '{} m²', en: '{} m²' } },
  {
    field: 'levels',
    as: { fr: '{} niveaux', en: '{} storeys' },
    one: { fr: 'de plain-pied', en: 'single-storey' },
  },
  { field: 'look', of: LOOKS },
  { field: 'shape', of: SHAPES },
  {
    field: 'bedrooms',
    as: { fr: '{} chambres', en: '{} bedrooms' },
    one: { fr: '1 chambre', en: '1 bedroom' },
  },
  {
    field: 'bathrooms',
    as: { fr: '{} salles de bains', en: '{} bathrooms' },
    one: { fr: '1 salle de bains', en: '1 bathroom' },
  },
  ...(['suite', 'office', 'laundry', 'cellar', 'openKitchen'] as const).map((field) => ({
    field,
    of: ROOMS,
  })),
  { field: 'garage', of: PARTS },
  { field: 'carport', of: PARTS },
  { field: 'garageCars', as: { fr: '{} voitures', en: '{} cars' }, one: { fr: '1 voiture', en: '1 car' } },
  { field: 'pool', of: PARTS },
  { field: 'poolKind', of: POOL_KINDS },
  { field: 'poolSize', as: { fr: '{} m', en: '{} m' } },
  { field: 'terrace', of: PARTS },
  { field: 'terraceArea', as: { fr: 'terrasse de {} m²', en: 'terrace of {} m²' } },
  { field: 'terraceMaterial', of: TERRACE_MATERIALS, as: { fr: 'terrasse : {}', en: 'terrace: {}' } },
  { field: 'terraceCover', of: COVERS, as: { fr: 'terrasse : {}', en: 'terrace: {}' } },
  { field: 'roof', of: ROOFS, as: { fr: 'toit {}', en: '{} roof' } },
  { field: 'roofMaterial', of: ROOF_MATERIALS, as: { fr: 'toit : {}', en: 'roof: {}' } },
  { field: 'facade', of: FACADES, as: { fr: 'façades : {}', en: 'façades: {}' } },
  {
    field: 'facadeColor',
    of: { ...FACADE_COLOURS, ...TINTS, ...PAINTS },
    as: { fr: 'façades : {}', en: 'façades: {}' },
  },
  { field: 'joinery', of: JOINERY, as: { fr: 'menuiseries : {}', en: 'joinery: {}' } },
  { field: 'shutters', of: SHUTTERS, as: { fr: 'volets : {}', en: 'shutters: {}' } },
  { field: 'glazing', as: { fr: 'grandes fenêtres', en: 'large windows' } },
]

const NONE: Words = { fr: 'sans {}', en: 'no {}' }

export const sayBrief = (brief: Brief, language: Language): string[] =>
  TOLD.flatMap(({ field, of, as = { fr: '{}', en: '{}' }, one }) => {
    const value = brief[field]
    if (value === undefined) return []
    const words =
      of?.[typeof value === 'boolean' ? field : String(value)] ?? PARTS[field as keyof typeof PARTS]
    const said = words
      ? nameIn(words, language)
      : [value]
          .flat()
          .map((one) => formatNumber(Number(one), 2, language))
          .join(' × ')
    const sentence = value === false ? NONE : value === 1 && one ? one : as
    return [sentence[language].replace('{}', said)]
  })
