/**
 * The language of everything the host says: menus, dialogs and the sentences it answers to the page.
 * Texts are looked up when they are needed, so a change of language reaches all of them at once.
 */
import type { Language } from '../../shared/bridge/channels'
import type { LanguageSetting } from '../../shared/settings'
import { shell } from '../shell'

export type Message = string | { one: string; other: string }
export type MessageTable = Record<string, Message>
export type MessageParams = Record<string, unknown>

export interface Translator<Key extends string> {
  (key: Key, params?: MessageParams): string
  has(key: string): key is Key
  /** For a key made at run time. */
  dyn(key: string, params?: MessageParams, fallback?: string): string
  readonly ns: string
}

let current: Language = 'fr'
let setting: LanguageSetting = 'auto'
const listeners = new Set<(language: Language) => void>()

export const catalogs = new Map<string, { ns: string; fr: MessageTable; en: MessageTable }>()
export const duplicateNamespaces: string[] = []

export const getLang = () => current
export const getLangSetting = () => setting

export function langFromLocale(locale: string): Language {
  return /^fr($|[-_.@])/i.test(locale.trim()) ? 'fr' : 'en'
}

export function systemLocale(): string {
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
  setting = wanted === 'fr' || wanted === 'en' ? wanted : 'auto'
  setLang(resolveLang(setting))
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

export function locale(language: Language = current): 'fr-FR' | 'en-GB' {
  return language === 'fr' ? 'fr-FR' : 'en-GB'
}

export function formatNumber(n: number, maxDecimals = 2, language: Language = current): string {
  return new Intl.NumberFormat(locale(language), { maximumFractionDigits: maxDecimals }).format(n)
}

const DATE: Intl.DateTimeFormatOptions = { day: 'numeric', month: 'short', year: 'numeric' }

/** The empty text for a date that is none. */
export function formatDate(
  date: Date | string | number,
  options: Intl.DateTimeFormatOptions = DATE,
  language: Language = current,
): string {
  const when = new Date(date)
  return Number.isNaN(when.getTime()) ? '' : new Intl.DateTimeFormat(locale(language), options).format(when)
}

/**
 * Registers the texts of one namespace. French is the reference: a text that English lacks is shown in
 * French.
 */
export function defineMessages<const Fr extends MessageTable>(
  ns: string,
  fr: Fr,
  en: { [K in keyof Fr]?: Message },
): Translator<keyof Fr & string> {
  type Key = keyof Fr & string
  if (catalogs.has(ns)) duplicateNamespaces.push(ns)
  const french: MessageTable = fr
  const english = en as MessageTable
  catalogs.set(ns, { ns, fr: french, en: english })

  const has = (key: string): key is Key => Object.hasOwn(fr, key)
  const t = (key: Key, params?: MessageParams) => {
    const message = (current === 'en' ? english[key] : undefined) ?? french[key]
    return message === undefined ? key : render(message, params)
  }
  const dyn = (key: string, params?: MessageParams, fallback?: string) =>
    has(key) ? t(key, params) : (fallback ?? key)
  return Object.assign(t, { has, dyn, ns })
}

function render(message: Message, params?: MessageParams): string {
  const text = typeof message === 'string' ? message : pluralForm(message, Number(params?.count ?? 0))
  if (!params || !text.includes('{')) return text
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) => {
    if (!Object.hasOwn(params, name)) return placeholder
    const value = params[name]
    return typeof value === 'number' ? formatNumber(value) : String(value ?? '')
  })
}

/** French counts everything below two as one; English only one itself. */
function pluralForm(forms: { one: string; other: string }, count: number): string {
  const isOne = current === 'fr' ? Math.abs(count) < 2 : count === 1
  return isOne ? forms.one : forms.other
}
