/** The doors, windows and holes that can be put into a wall. Labels are read at each use: they follow the language. */
import { tArchOpenings } from './texts'

interface OpeningTypeRow {
  readonly label: string
  readonly kind: 'door' | 'window' | 'hole'
  readonly hasSill: boolean // the user can set its height above the floor
}

const opening = (
  label: Parameters<typeof tArchOpenings>[0],
  kind: OpeningTypeRow['kind'],
  hasSill = false,
): OpeningTypeRow => ({
  get label() {
    return tArchOpenings(label)
  },
  kind,
  hasSill,
})

/** In the order of every list of openings. */
export const OPENING_TYPES = {
  door: opening('door', 'door'),
  'french-window': opening('frenchWindow', 'window'),
  window: opening('window', 'window', true),
  bay: opening('bay', 'window'),
  hole: opening('hole', 'hole', true),
}

export type OpeningTypeId = keyof typeof OPENING_TYPES

export const OPENING_TYPE_ORDER = Object.keys(OPENING_TYPES) as OpeningTypeId[]
