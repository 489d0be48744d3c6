/** Dates as lists and cards show them: a short date, or how long ago. */

import { formatUiDate } from './format'
import { tAppShell } from './texts/appShell'

/** Nothing, the empty text and 0 all mean "no date". */
type DateValue = Date | string | number | null | undefined

const NO_DATE = '—'
const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

export function formatDateOrDash(value: DateValue, withTime = false): string {
  if (!value) return NO_DATE
  return formatUiDate(value, withTime ? 'datetime' : 'date') || NO_DATE
}

export function formatRelativeTime(value: DateValue): string {
  if (!value) return ''
  const age = (Date.now() - new Date(value).getTime()) / 1000
  if (age < MINUTE) return tAppShell('justNow')
  if (age < HOUR) return tAppShell('minutesAgo', { n: String(Math.floor(age / MINUTE)) })
  if (age < DAY) return tAppShell('hoursAgo', { n: String(Math.floor(age / HOUR)) })
  if (age < 30 * DAY) return tAppShell('daysAgo', { count: Math.floor(age / DAY) })
  return formatDateOrDash(value) // an unreadable date fails every comparison and ends here too
}
