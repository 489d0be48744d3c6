/**
 * The language of everything the host says: menus, dialogs and the sentences it answers to the page.
 * Texts are looked up when they are needed, so a change of language reaches all of them at once.
 */
import { formatDate as formatDateIn, type Language } from '../../shared/language'
import { createMessages } from '../../shared/messages'
import { shell } from '../shell'

let current: Language = 'fr'
const listeners = new Set<(language: Language) => void>()

export const getLang = () => current

export function langFromLocale(locale: string): Language {
  return /^fr($|[-_.@])/i.test(locale.trim()) ? 'fr' : 'en'
}

function systemLocale(): string {
  try {
    return shell().preferredLanguages()[0] || shell().locale() || 'fr'
  } catch {
    return 'fr' // the shell may not know before it is ready
  }
}

export function resolveLang(wanted: unknown, systemLanguage = systemLocale()): Language {
  return wanted === 'fr' || wanted === 'en' ? wanted : langFromLocale(systemLanguage)
}

export function applyLangSetting(wanted: unknown): Language {
  setLang(resolveLang(wanted))
  return current
}

/** Imposes a language whatever the setting says. */
export function setLang(language: Language) {
  if (language === current) return
  current = language
  for (const listener of [...listeners]) listener(language)
}

export function onLangChange(listener: (language: Language) => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

const DATE: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', year: 'numeric' }

/** The empty text for a date that is none. */
export const formatDate = (date: Date | string | number) => formatDateIn(date, DATE, current)

export const { registerTexts, namespaces } = createMessages(getLang)
