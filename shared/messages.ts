/**
 * Message dictionaries, for host and page alike. A module registers its texts once, at its top level, and
 * gets back the translator it speaks through. The language is read at each call, so texts are computed when
 * they are shown and never stored.
 */
import { formatNumber, type Language, pluralCategory } from './language'

/** A text with `{name}` placeholders, or two of them chosen by the parameter `count`. */
export type MessageEntry = string | { readonly one: string; readonly other: string }
type MessageTable = Readonly<Record<string, MessageEntry>>
export type MessageParams = Readonly<Record<string, unknown>>

interface MessageDictionary {
  ns: string
  fr: MessageTable
  en: MessageTable
}

interface Translator<Key extends string = string> {
  (key: Key, params?: MessageParams): string
  /** Whether the French table holds this key. */
  has(key: string): key is Key
  /** For keys built at run time. The fallback is returned as it is, by default the key itself. */
  dyn(key: string, params?: MessageParams, fallback?: string): string
  readonly ns: string
}

export function createMessages(currentLanguage: () => Language) {
  /** Every dictionary by namespace, in the order of first registration. */
  const registry = new Map<string, MessageDictionary>()
  /** Namespaces that were registered more than once. */
  const duplicates: string[] = []

  /**
   * French defines the keys, and English has every one of them: a missing text does not compile. Should one
   * be missing all the same, French is shown.
   */
  function register<const Fr extends MessageTable>(
    ns: string,
    fr: Fr,
    en: Readonly<Record<keyof Fr, MessageEntry>>,
  ): Translator<keyof Fr & string> {
    type Key = keyof Fr & string
    if (registry.has(ns)) duplicates.push(ns)
    registry.set(ns, { ns, fr, en })

    const has = (key: string): key is Key => Object.hasOwn(fr, key)
    const translate = (key: Key, params?: MessageParams) => {
      const language = currentLanguage()
      const english = language === 'en' && Object.hasOwn(en, key) ? en[key] : null
      const entry = english ?? (has(key) ? fr[key] : null)
      return entry == null ? key : formatMessage(entry, params, language)
    }
    const dyn = (key: string, params?: MessageParams, fallback = key) =>
      has(key) ? translate(key, params) : fallback
    return Object.assign(translate, { has, dyn, ns })
  }
  return { register, registry, duplicates }
}

function formatMessage(entry: MessageEntry, params: MessageParams | undefined, language: Language): string {
  if (typeof entry === 'string') return fillPlaceholders(entry, params, language)
  const count = Number(params?.count ?? 0)
  const category = pluralCategory(Number.isFinite(count) ? count : 0, language)
  return fillPlaceholders(entry[category], params, language)
}

/** A placeholder without its parameter stays as it is, so that the gap is seen. */
function fillPlaceholders(text: string, params: MessageParams | undefined, language: Language): string {
  if (!params || !text.includes('{')) return text
  return text.replace(/\{(\w+)\}/g, (placeholder, name: string) => {
    if (!Object.hasOwn(params, name)) return placeholder
    const value = params[name]
    return typeof value === 'number' ? formatNumber(value, 2, language) : String(value ?? '')
  })
}
