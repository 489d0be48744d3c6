/**
 * What the settings may hold. `preferences.json` can be edited by hand and the page sends its changes
 * as it likes, so every value is checked here, one by one; a wrong one falls back to its default.
 */
import path from 'node:path'
import { PROJECT_EXT } from '../../shared/files'
import { type Fields, isRecord } from '../../shared/isRecord'
import type { OnboardingRecord, SettingsRecord } from '../../shared/settings'

/**
 * The list has the newest first, so cutting it at 20 drops the projects opened longest ago.
 */
const MAX_RECENT = 20
const MAX_ACCOUNTS = 20
const MAX_NUDGES = 10

const ACCOUNT_ID = /^[\w-]{1,80}$/
const NUDGE_ID = /^[a-z][a-z0-9-]{0,39}$/

/**
 * Fields not named here are dropped. The result is also sanitized again at each change, so a value
 * accepted once must be accepted again unchanged.
 */
export function sanitize(raw: unknown): SettingsRecord {
  const stored = isRecord(raw) ? raw : {}
  // Text such as "12" is read as 12. What gives 0 or no number becomes 5; a negative number is
  // kept here and raised to 1 below.
  const minutes = Number(stored.autoSaveMinutes) || 5
  // The switches are on unless exactly `false`, so a missing field leaves them on.
  return {
    projectsFolder:
      typeof stored.projectsFolder === 'string' && path.isAbsolute(stored.projectsFolder)
        ? stored.projectsFolder
        : null,
    autoSave: stored.autoSave !== false,
    autoSaveMinutes: Math.min(60, Math.max(1, minutes)),
    units: oneOf(stored.units, ['cm', 'm', 'mm']) ?? 'cm',
    recent: Array.isArray(stored.recent)
      ? stored.recent
          .filter((file) => typeof file === 'string' && file.endsWith(PROJECT_EXT))
          .slice(0, MAX_RECENT)
      : [],
    lastOpenedPath: typeof stored.lastOpenedPath === 'string' ? stored.lastOpenedPath : null,
    wheelNavigation:
      oneOf(stored.wheelNavigation, ['mouse', 'trackpad']) ??
      (process.platform === 'darwin' ? 'trackpad' : 'mouse'),
    seenVersion:
      typeof stored.seenVersion === 'string' && /^\d+\.\d+\.\d+$/.test(stored.seenVersion)
        ? stored.seenVersion
        : null,
    telemetry: stored.telemetry !== false,
    tips: stored.tips !== false,
    onboarding: sanitizeOnboarding(stored.onboarding),
    language: oneOf(stored.language, ['fr', 'en']) ?? 'auto',
  }
}

/**
 * Keeps the last 20 entries, where a new account is normally added. The cut comes before the
 * check, so a bad entry among them still takes a place: with 20 entries and one bad id, 19 remain.
 */
function sanitizeOnboarding(raw: unknown): Record<string, OnboardingRecord> {
  if (!isRecord(raw)) return {}
  const accounts = Object.entries(raw)
    .slice(-MAX_ACCOUNTS)
    .flatMap(([id, steps]) =>
      ACCOUNT_ID.test(id) && isRecord(steps) ? [[id, firstRunSteps(steps)] as const] : [],
    )
  return Object.fromEntries(accounts)
}

/**
 * Takes the first 10 nudges, again before checking them. Steps that fail are left out rather than
 * set to null, and an account with no valid step stays as an empty record.
 */
function firstRunSteps({ welcome, tour, nudges }: Fields): OnboardingRecord {
  const shown = Object.entries(isRecord(nudges) ? nudges : {})
    .slice(0, MAX_NUDGES)
    .filter((entry): entry is [string, number] => NUDGE_ID.test(entry[0]) && isCount(entry[1]))
  return {
    ...(isDateText(welcome) ? { welcome } : {}),
    ...(isDateText(tour) ? { tour } : {}),
    ...(shown.length ? { nudges: Object.fromEntries(shown) } : {}),
  }
}

/**
 * `Number.isInteger` refuses texts and fractions without converting them; `Number(value)` is only
 * there for the type.
 */
const isCount = (value: unknown) => Number.isInteger(value) && Number(value) >= 0 && Number(value) <= 1000

/**
 * The text is kept as it was written, not brought into one date format.
 */
const isDateText = (value: unknown): value is string =>
  typeof value === 'string' && value.length <= 40 && !Number.isNaN(Date.parse(value))

/**
 * Gives null rather than a default, so each caller names its own with `??`. `const T` keeps the
 * literal types of the list.
 */
const oneOf = <const T extends string>(value: unknown, allowed: readonly T[]): T | null =>
  allowed.find((one) => one === value) ?? null
