/** Roundabout ways of saying something, and the plain words for it; a table is applied from its first row to its last. */
import type { Language } from '../../../../shared/language'

export type Phrases = Readonly<Record<Language, readonly (readonly [said: RegExp, plain: string])[]>>
