import { OUTLINES } from '../outlines'
import { COUNTRIES } from './countries'
import { STATES } from './germany'
import type { ProviderRecord } from './types'

/** Every territory beyond France. */
export const PROVIDERS: readonly ProviderRecord[] = [...COUNTRIES, ...STATES].map((row) => ({
  ...row,
  country: row.id.slice(0, 2).toUpperCase(),
  outline: OUTLINES[row.id],
}))

export const providerById = (id: string) => PROVIDERS.find((provider) => provider.id === id)
