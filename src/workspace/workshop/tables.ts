/** What models of the gallery are sorted into. Ids are the service's own; labels follow the language. */
import { GALLERY_CATEGORIES, GALLERY_REPORT_REASONS } from '../../../shared/gallery'
import type { WorkshopLicense, WorkshopQuery } from '../../../shared/tavelin-api'
import { tAppWorkshop } from './texts'

type Text = Parameters<typeof tAppWorkshop>[0]

interface Choice<Value extends string> {
  value: Value
  readonly label: string
}

const choice = <Value extends string>(value: Value, key: Text): Choice<Value> => ({
  value,
  get label() {
    return tAppWorkshop(key)
  },
})

const CATEGORY_NAMES: Record<(typeof GALLERY_CATEGORIES)[number], Text> = {
  architecture: 'catArchitecture',
  mobilier: 'catFurniture',
  'cuisine-sdb': 'catKitchenBath',
  exterieur: 'catOutdoor',
  vegetation: 'catPlants',
  vehicules: 'catVehicles',
  personnages: 'catPeople',
  deco: 'catDecor',
  structure: 'catStructure',
  autre: 'catOther',
}

export const WORKSHOP_CATEGORIES: readonly Choice<string>[] = GALLERY_CATEGORIES.map((id) =>
  choice(id, CATEGORY_NAMES[id]),
)

const license = (value: WorkshopLicense, label: Text, text: Text) =>
  Object.defineProperty(choice(value, label), 'text', {
    get: () => tAppWorkshop(text),
  }) as Choice<WorkshopLicense> & { readonly text: string }

export const WORKSHOP_LICENSES = [
  license('CC0', 'licCc0', 'licCc0Text'),
  license('CC-BY', 'licCcBy', 'licCcByText'),
  license('TAVELIN', 'licTavelin', 'licTavelinText'),
]

export const WORKSHOP_SORTS: readonly Choice<NonNullable<WorkshopQuery['sort']>>[] = [
  choice('trending', 'sortTrending'),
  choice('new', 'sortNew'),
  choice('top', 'sortTop'),
  choice('featured', 'sortFeatured'),
]

const REASON_NAMES: Record<(typeof GALLERY_REPORT_REASONS)[number], Text> = {
  inapproprie: 'reasonInappropriate',
  copyright: 'reasonCopyright',
  casse: 'reasonBroken',
  spam: 'reasonSpam',
  autre: 'reasonOther',
}

export const REPORT_REASONS: readonly Choice<string>[] = GALLERY_REPORT_REASONS.map((id) =>
  choice(id, REASON_NAMES[id]),
)

/** A category that this version does not know yet is shown by its id. */
export const categoryLabel = (id: string) =>
  WORKSHOP_CATEGORIES.find(({ value }) => value === id)?.label ?? id
