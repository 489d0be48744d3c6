/** What the service reads from the picture of a house. The wishes and the plan are checked where they are used. */
import { isRecord } from './isRecord'
import type { HouseImageResult } from './tavelin-api'

export const HOUSE_IMAGE_KINDS = ['view', 'plan', 'mixed', 'none'] as const
const LONGEST_TEXT = 500

export function readHouseImageResult(data: unknown): HouseImageResult {
  const fields = isRecord(data) ? data : {}
  const { confidence, summary, message, approximations, brief, plan } = fields
  return {
    kind: HOUSE_IMAGE_KINDS.find((kind) => kind === fields.kind) ?? 'none',
    confidence: typeof confidence === 'number' ? Math.min(Math.max(confidence, 0), 1) : 0,
    summary: textOf(summary),
    approximations: (Array.isArray(approximations) ? approximations : []).map(textOf).filter(Boolean),
    ...(textOf(message) && { message: textOf(message) }),
    ...(isRecord(brief) && { brief }),
    ...(isRecord(plan) && { plan }),
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value.trim().slice(0, LONGEST_TEXT) : '')
