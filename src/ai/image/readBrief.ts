/** The wishes that the AI service reads from the picture of a house. Its answer is outside data: each field is checked. */
import { isRecord } from '../../../shared/isRecord'
import { MAX_HOUSE_AREA, MIN_HOUSE_AREA } from '../../arch/house/brief/resolveHouseBrief'
import { cleanName } from '../../arch/house/program/roomNames'
import type { HouseBrief } from '../../arch/house/records'
import { clampValue } from '../../geometry/plan/planGrid'
import { BRIEF_CHOICES, type BriefReaders, type Reader, readBriefFields } from '../house/brief'

const MAX_NAME = 60

function numberIn(min: number, max: number): Reader<number> {
  return (value) => (Number.isFinite(value) ? clampValue(value as number, min, max) : undefined)
}

function wholeIn(min: number, max: number): Reader<number> {
  const read = numberIn(min, max)
  return (value) => {
    const number = read(value)
    return number === undefined ? undefined : Math.round(number)
  }
}

const READERS: BriefReaders<HouseBrief> = {
  ...BRIEF_CHOICES,
  area: wholeIn(MIN_HOUSE_AREA, MAX_HOUSE_AREA),
  bedrooms: wholeIn(1, 8),
  bathrooms: wholeIn(1, 4),
  poolSize: (value) => {
    if (!Array.isArray(value) || value.length !== 2) return undefined
    const [length, width] = [numberIn(2, 25)(value[0]), numberIn(1.5, 12)(value[1])]
    return length === undefined || width === undefined ? undefined : [length, width]
  },
  terraceArea: numberIn(5, 200),
  facadeColor: (value) =>
    typeof value === 'string' && /^(?:#[0-9a-f]{6}|[a-z-]{3,24})$/i.test(value)
      ? value.toLowerCase()
      : undefined,
  name: (value) => cleanName(value).slice(0, MAX_NAME) || undefined,
}

/** Null when no field can be used. What a field may not hold is left out, never replaced. */
export function sanitizeImageBrief(value: unknown): HouseBrief | null {
  if (!isRecord(value)) return null
  const brief = readBriefFields(READERS, value)
  return Object.keys(brief).length > 0 ? brief : null
}
