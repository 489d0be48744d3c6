/**
 * The virtual architect: from a few wishes to a complete house.
 *
 * Synchronous and without memory: the same brief always gives the same house.
 */
import { clampValue } from '../../../geometry/plan/planGrid'
import { formatUiNumber } from '../../../i18n/format'
import { tArchHouse } from '../../houseTexts'
import { MAX_HOUSE_AREA, MIN_HOUSE_AREA, resolveHouseBrief } from '../brief/resolveHouseBrief'
import type { HouseBrief, HouseProgram } from '../records'
import { assembleHouseProgram } from './assembleHouseProgram'
import { planWithFallbacks } from './concessions'
import { planOutdoor } from './outdoor'

export function planHouse(brief: HouseBrief = {}, origin: readonly [number, number] = [0, 0]): HouseProgram {
  const resolved = resolveHouseBrief(brief)
  const { r, best, notes } = planWithFallbacks(resolved)
  const clamped = areaNote(brief.area)
  if (clamped) notes.unshift(clamped)
  if (best.variant.kitchenSouth && !r.openKitchen && r.area <= 90)
    notes.push(tArchHouse('noteSmallOpenKitchen'))
  const { plan } = best
  return assembleHouseProgram(r, plan.levels, planOutdoor(r, plan), notes, origin, 'Entrée')
}

/** Null for an area that a house can have. */
export function areaNote(asked: unknown): string | null {
  if (typeof asked !== 'number' || !Number.isFinite(asked)) return null
  const planned = clampValue(asked, MIN_HOUSE_AREA, MAX_HOUSE_AREA)
  if (Math.round(asked) === Math.round(planned)) return null
  const format = (area: number) => formatUiNumber(Math.round(area), 0).replaceAll('\u202f', '\u00a0')
  return tArchHouse('noteAreaClamped', {
    area: format(planned),
    asked: format(asked),
    min: String(MIN_HOUSE_AREA),
    max: String(MAX_HOUSE_AREA),
  })
}
