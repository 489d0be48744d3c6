/**
 * Sample models: complete houses with their garden, which a user opens as a project of their own.
 *
 * No geometry is stored for them. Each is a short answer of the architect, carried out anew at each opening,
 * so that a sample always shows what the generators build today.
 */
import type { HouseBrief } from '../arch/house/records'
import { tAppOnboarding as t } from '../i18n/texts/appOnboarding'
import type { ActionList } from './actions/types'

export interface SampleModel {
  readonly id: string // in requests to open it, and in statistics
  readonly image: string // relative to the page
  // read at each display, in the interface's language
  readonly title: string
  readonly summary: string
  readonly tags: readonly string[]
  readonly projectName: string
  /** A new list at every call: the caller may keep or change it. */
  actions(): ActionList
}

type TextKey = Parameters<typeof t>[0]

interface Sample {
  title: TextKey
  summary: TextKey
  tags: readonly [TextKey, TextKey]
  name: string // of the house, French as everything that the model stores
  brief: HouseBrief & { bedrooms: number }
  garden: Readonly<Record<string, unknown>>
}

const SAMPLES: Readonly<Record<string, Sample>> = {
  'villa-contemporaine': {
    title: 'villaTitle',
    summary: 'villaSummary',
    tags: ['tagPool', 'tagFlatRoof'],
    name: 'Villa contemporaine',
    brief: {
      style: 'villa',
      look: 'contemporaine',
      area: 170,
      bedrooms: 3,
      bathrooms: 2,
      suite: true,
      garage: true,
      garageCars: 2,
      pool: true,
      terrace: true,
      roof: 'flat',
      facade: 'enduit',
      facadeColor: 'blanc',
      accent: 'bois',
      glazing: 'large',
    },
    garden: { style: 'contemporain', trees: 5, beds: true, hedge: true, path: true },
  },
  'mas-provencal': {
    title: 'masTitle',
    summary: 'masSummary',
    tags: ['tagPool', 'tagLavender'],
    name: 'Mas provençal',
    brief: {
      style: 'traditionnelle',
      look: 'mas',
      area: 160,
      bedrooms: 3,
      bathrooms: 2,
      suite: true,
      garage: false,
      pool: true,
      terrace: true,
      terraceMaterial: 'pierre',
      roof: 'gable',
      roofMaterial: 'tuile-canal',
      facade: 'pierre',
      shutters: 'lavande',
    },
    garden: {
      style: 'mediterraneen',
      trees: 6,
      species: ['olivier', 'cypres'],
      beds: true,
      hedge: false,
      path: true,
    },
  },
  'maison-bois': {
    title: 'woodTitle',
    summary: 'woodSummary',
    tags: ['tagWoodDeck', 'tagVegetable'],
    name: 'Maison bois',
    brief: {
      style: 'maison',
      look: 'bois',
      area: 110,
      bedrooms: 3,
      bathrooms: 1,
      garage: false,
      pool: false,
      terrace: true,
      terraceMaterial: 'bois',
      roof: 'shed',
      roofMaterial: 'zinc',
      facade: 'bois',
      glazing: 'large',
    },
    garden: { style: 'naturel', trees: 5, beds: true, hedge: true, path: true, vegetable: true },
  },
  'maison-etage': {
    title: 'storeyTitle',
    summary: 'storeySummary',
    tags: ['tagGarage', 'tagUpstairs'],
    name: 'Maison à étage',
    brief: {
      style: 'maison',
      look: 'traditionnelle',
      levels: 2,
      area: 150,
      bedrooms: 4,
      bathrooms: 2,
      garage: true,
      garageCars: 1,
      pool: false,
      terrace: true,
      roof: 'hip',
      roofMaterial: 'tuile-anthracite',
      facade: 'enduit',
      facadeColor: 'blanc-casse',
      shutters: 'gris',
    },
    garden: { style: 'campagne', trees: 4, beds: true, hedge: true, path: true },
  },
}

export const SAMPLE_MODELS: readonly SampleModel[] = Object.entries(SAMPLES).map(
  ([id, { title, summary, tags, name, brief, garden }]) => ({
    id,
    image: `onboarding/model-${id}.jpg`,
    get title() {
      return t(title)
    },
    get summary() {
      return t(summary)
    },
    get tags() {
      return [t('tagBedrooms', { count: brief.bedrooms }), ...tags.map((tag) => t(tag))]
    },
    get projectName() {
      return t(title)
    },
    actions: () =>
      structuredClone([
        { type: 'house', name, brief },
        { type: 'garden', ...garden },
        { type: 'camera', view: 'iso', fit: true },
      ]),
  }),
)

export const findSampleModel = (id: string | undefined): SampleModel | null =>
  SAMPLE_MODELS.find((model) => model.id === id) ?? null
