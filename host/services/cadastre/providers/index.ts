import { COUNTRIES } from './countries'
import { STATES } from './germany'
import type { ProviderRecord } from './types'

/** Every territory beyond France. */
export const PROVIDERS: readonly ProviderRecord[] = [...COUNTRIES, ...STATES]

export const providerById = (id: string) => PROVIDERS.find((provider) => provider.id === id)
