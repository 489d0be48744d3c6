import { localizeName } from '../../i18n/names/localizeName'
import type { MadeWay } from '../garden/makeWay'
import { tAiSite } from '../texts'

/** Tells what a new house changed in the garden, in sentences without their full stop. */
export function madeWayNotes({ changed, lost }: MadeWay): string[] {
  const list = (names: readonly string[]) =>
    [...new Set(names.map((name) => localizeName(name.replace(/ \d+$/, ''))))].join(', ')
  return [
    ...(changed.length > 0 ? [tAiSite('madeWay', { names: list(changed) })] : []),
    ...(lost.length > 0 ? [tAiSite('lostToHouse', { names: list(lost) })] : []),
  ]
}
