/** Lists in the answers of services, whose form nobody guarantees: what is no record is left out. */
import { type Fields, isRecord } from '../../../shared/isRecord'

export const recordsOf = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isRecord) : [])

export const featuresOf = (answer: unknown): Fields[] => (isRecord(answer) ? recordsOf(answer.features) : [])
