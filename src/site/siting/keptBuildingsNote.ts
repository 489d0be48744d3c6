import { localizeName } from '../../i18n/names/localizeName'
import { quoteName } from '../../i18n/quoteName'
import { tAiExec } from '../../i18n/texts/aiExec'
import type { SitingResult } from './siteHouse'

const HOUSE_NAME_PATTERN =
  /(?<![\p{L}\p{N}])(?:maison|villa|pavillon|chalet|house|home|habitation|logement)(?![\p{L}\p{N}])/iu
const NAMES_SHOWN = 4

/** Tells that what stood there before was kept. Null on an empty site. */
export function keptBuildingsNote({ existing, outsideParcel }: SitingResult): string | null {
  if (existing.length === 0) return null
  const outside = outsideParcel ? tAiExec('keptOutside') : ''
  const names = existing
    .filter(({ kind, name }) => kind === 'house' || (kind === 'group' && HOUSE_NAME_PATTERN.test(name)))
    .map(({ name }) => quoteName(localizeName(name)))
  if (names.length === 0) return tAiExec('keptOther', { outside })
  if (names.length === 1) return tAiExec('keptHouse', { name: names[0], outside })
  return tAiExec('keptHouses', { names: names.slice(0, NAMES_SHOWN).join(', '), outside })
}
