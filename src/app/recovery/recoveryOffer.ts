import { createStore } from 'zustand/vanilla'
import type { RecoveryMeta } from '../../../shared/files'

/** The copy of unsaved work being offered. `undefined` until the host has said whether there is one. */
export const recoveryOffer = createStore<{ copy: RecoveryMeta | null | undefined }>(() => ({ copy: null }))
