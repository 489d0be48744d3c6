import { isRecord } from '../../../shared/isRecord'
import { TELEMETRY_EVENT_NAMES, type TelemetryEventName } from '../../../shared/telemetry'
import type { Props } from './state'

const MAX_PROPS = 16
const KEY = /^[a-z][a-z0-9]{0,30}$/i

export const isTelemetryEvent = (name: unknown): name is TelemetryEventName =>
  TELEMETRY_EVENT_NAMES.some((known) => known === name)

/** Keeps simple values under simple names; anything else could carry what the user typed. */
export function cleanProps(props: unknown): Props | undefined {
  if (!isRecord(props)) return undefined
  const kept = Object.entries(props)
    .filter((entry): entry is [string, Props[string]] => KEY.test(entry[0]) && isSimple(entry[1]))
    .slice(0, MAX_PROPS)
  return kept.length ? Object.fromEntries(kept) : undefined
}

const isSimple = (value: unknown) =>
  typeof value === 'boolean' || Number.isFinite(value) || (typeof value === 'string' && value.length <= 200)

/** A short language tag such as "fr-FR", or "und". */
export function normalizeLocale(raw: string): string {
  const [, language, subtag] =
    /^([a-z]{2,3})(?:[-_]([a-z0-9]{2,4})(?![a-z0-9]))?(?![a-z0-9])/i.exec(raw) ?? []
  if (!language) return 'und'
  return subtag ? `${language.toLowerCase()}-${subtag}` : language.toLowerCase()
}
