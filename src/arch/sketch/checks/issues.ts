/** How the checks speak of rooms, lengths and areas. */
import { formatUiNumber } from '../../../i18n/format'
import { localizeName } from '../../../i18n/names/localizeName'
import { quoteName } from '../../../i18n/quoteName'
import { DEFAULT_ROOM_NAMES } from '../../house/catalogue/usages'
import { catalogueEntry } from '../roomKinds'
import type { SketchFix, SketchIssue, SketchRoom } from '../types'

/** `rooms`: those to highlight, less what nobody has drawn. */
export const sketchIssue = (
  severity: SketchIssue['severity'],
  rooms: readonly (SketchRoom | null)[],
  message: string,
  hint?: string,
  fix?: SketchFix | null,
): SketchIssue => ({
  severity,
  rooms: [...new Set(rooms.flatMap((room) => room?.id ?? []))],
  message,
  ...(hint && { hint }),
  ...(fix && { fix }),
})

/** The stored name as the interface shows it. */
export function shownName(name: string): string {
  return quoteName(localizeName(name))
}

/** A room without a name is called what it is. */
export function roomLabel({ name, usage }: Pick<SketchRoom, 'name' | 'usage'>): string {
  if (name.trim()) return shownName(name)
  const isOutdoors = usage === 'terrace' || usage === 'pool'
  return shownName(isOutdoors ? catalogueEntry(usage).name : DEFAULT_ROOM_NAMES[usage])
}

export function about(value: number): string {
  return formatUiNumber(value, 1)
}

/** For a value that is too small: rounded down, so that it never reads as the minimum it misses. */
export function tooSmall(value: number): string {
  return formatUiNumber(Math.floor(value * 100 + 1e-4) / 100, 2)
}
