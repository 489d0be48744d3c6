/**
 * Every action that an answer of the virtual architect may hold: the one place that names them, with their fields,
 * choices and limits. The page carries them out, the service sends them and tells a language model of them.
 */
import { ARRANGING_ACTIONS } from './arranging'
import type { Fields, ValuesOf } from './fields'
import { GARDEN_ACTIONS } from './garden'
import { HOUSE_ACTIONS } from './house'
import { MATERIAL_ACTIONS } from './materials'
import { OBJECT_ACTIONS } from './objects'
import { OPENING_ACTIONS } from './openings'
import { RESIZING_ACTIONS } from './resizing'
import { SERVICE_ACTIONS } from './services'
import { SOLID_ACTIONS } from './solids'

export interface ActionRow {
  says: string // what it does, for a language model
  isUntold?: true // read by the page, and not told to a language model
  fields: Fields
}

export const ACTIONS = {
  ...HOUSE_ACTIONS,
  ...OPENING_ACTIONS,
  ...SERVICE_ACTIONS,
  ...MATERIAL_ACTIONS,
  ...GARDEN_ACTIONS,
  ...RESIZING_ACTIONS,
  ...OBJECT_ACTIONS,
  ...ARRANGING_ACTIONS,
  ...SOLID_ACTIONS,
} as const satisfies Record<string, ActionRow>

export type ActionType = keyof typeof ACTIONS

export const isActionType = (type: unknown): type is ActionType =>
  typeof type === 'string' && Object.hasOwn(ACTIONS, type)

/** An action whose fields were read. */
export type ActionOf<Type extends ActionType> = { type: Type } & ValuesOf<(typeof ACTIONS)[Type]['fields']>
