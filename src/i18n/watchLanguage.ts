import { useSyncExternalStore } from 'react'
import { currentLanguage, onLanguageChange } from './language'

/** Draws the calling component again whenever the language changes. */
export const watchLanguage = () => useSyncExternalStore(onLanguageChange, currentLanguage, currentLanguage)
