/** The wishes that the AI service reads from the picture of a house. Its answer is outside data: each field is checked. */
import { list, number } from '../../../shared/actions/fields'
import { BRIEF } from '../../../shared/actions/house'
import { readFields } from '../../../shared/actions/readFields'
import { isRecord } from '../../../shared/isRecord'
import { MAX_HOUSE_AREA, MIN_HOUSE_AREA } from '../../arch/house/brief/resolveHouseBrief'
import { normalizeMaterialId } from '../../arch/house/program/materialId'
import { cleanName } from '../../arch/house/program/roomNames'
import type { HouseBrief } from '../../arch/house/records'
import { clampValue } from '../../geometry/plan/planGrid'
import { sanitizeActionBrief } from '../house/brief'

const isClamped = true

/** What is measured is an estimate, and brought within what is usual. */
const FIELDS = {
  ...BRIEF,
  area: number({ least: MIN_HOUSE_AREA, most: MAX_HOUSE_AREA, isClamped }),
  bedrooms: number({ least: 1, most: 8, isClamped }),
  bathrooms: number({ least: 1, most: 4, isClamped }),
  poolSize: list(number(), { least: 2, most: 2 }),
  terraceArea: number({ least: 5, most: 200, isClamped }),
}

/** Null when no field can be used. What a field may not hold is left out, never replaced. */
export function sanitizeImageBrief(value: unknown): HouseBrief | null {
  if (!isRecord(value)) return null
  const { name, poolSize, ...read } = readFields(FIELDS, value, normalizeMaterialId).read
  const whole = (count: 'area' | 'bedrooms' | 'bathrooms') =>
    read[count] === undefined ? {} : { [count]: Math.round(read[count]) }
  const [length, width] = poolSize ?? []
  const brief = sanitizeActionBrief({
    ...read,
    ...whole('area'),
    ...whole('bedrooms'),
    ...whole('bathrooms'),
    ...(name && { name: cleanName(name) }),
    ...(length && width && { poolSize: [clampValue(length, 2, 25), clampValue(width, 1.5, 12)] }),
  })
  return Object.keys(brief).length > 0 ? brief : null
}
