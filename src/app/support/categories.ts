import { tAppHome as t } from '../texts/appHome'

const CATEGORY_TEXTS = {
  question: 'catQuestion',
  bug: 'catBug',
  ai: 'catAi',
  workshop: 'catWorkshop',
  other: 'catOther',
} as const

export type SupportCategory = keyof typeof CATEGORY_TEXTS

const isCategory = (value: string): value is SupportCategory => Object.hasOwn(CATEGORY_TEXTS, value)

export const supportCategoryLabel = (value: string): string =>
  t(CATEGORY_TEXTS[isCategory(value) ? value : 'other'])

/** Built at each display, in the interface's language. */
export const supportCategories = () =>
  Object.keys(CATEGORY_TEXTS)
    .filter(isCategory)
    .map((value) => ({ value, label: supportCategoryLabel(value) }))
