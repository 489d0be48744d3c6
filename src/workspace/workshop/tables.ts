/** What models of the gallery are sorted into. Ids are the service's own; labels follow the language. */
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

export const WORKSHOP_CATEGORIES: readonly Choice<string>[] = [
  choice('architecture', 'catArchitecture'),
  choice('mobilier', 'catFurniture'),
  choice('cuisine-sdb', 'catKitchenBath'),
  choice('exterieur', 'catOutdoor'),
  choice('vegetation', 'catPlants'),
  choice('vehicules', 'catVehicles'),
  choice('personnages', 'catPeople'),
  choice('deco', 'catDecor'),
  choice('structure', 'catStructure'),
  choice('autre', 'catOther'),
]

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

export const REPORT_REASONS: readonly Choice<string>[] = [
  choice('inapproprie', 'reasonInappropriate'),
  choice('copyright', 'reasonCopyright'),
  choice('casse', 'reasonBroken'),
  choice('spam', 'reasonSpam'),
  choice('autre', 'reasonOther'),
]

/** A category that this version does not know yet is shown by its id. */
export const categoryLabel = (id: string) =>
  WORKSHOP_CATEGORIES.find(({ value }) => value === id)?.label ?? id
