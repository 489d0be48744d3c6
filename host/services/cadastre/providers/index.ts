import { COUNTRIES } from './countries'
import { STATES } from './germany'
import type { ProviderRecord } from './types'

/** Every territory beyond France. Of two that fit a place equally well, the first is asked first. */
export const PROVIDERS: readonly ProviderRecord[] = [...COUNTRIES, ...STATES]

export const providerById = (id: string) => PROVIDERS.find((provider) => provider.id === id)
