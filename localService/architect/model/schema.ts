/** The table of actions as a JSON schema, for servers that hold their model to one. */
import type { Field, Fields } from '../../../shared/actions/fields'
import { ACTIONS, type ActionRow } from '../../../shared/actions/table'

/**
 * Without limits and lengths of lists: few servers know them all, some refuse the whole for one, and the application
 * checks every value anyway.
 */
export const REPLY_SCHEMA: object = {
  type: 'object',
  properties: {
    actions: { type: 'array', items: { anyOf: Object.entries<ActionRow>(ACTIONS).flatMap(actionSchema) } },
    message: { type: 'string' },
  },
  required: ['actions', 'message'],
  additionalProperties: false,
}

function actionSchema([type, { fields, isUntold }]: [string, ActionRow]) {
  return isUntold ? [] : [recordSchema(fields, { type: { type: 'string', enum: [type] } })]
}

export function recordSchema(fields: Fields, first: Record<string, object> = {}) {
  const told = Object.entries(fields).filter(([, { isUntold }]) => !isUntold)
  return {
    type: 'object',
    properties: { ...first, ...Object.fromEntries(told.map(([name, field]) => [name, fieldSchema(field)])) },
    required: Object.keys(first),
    additionalProperties: false,
  }
}

function fieldSchema(field: Field): object {
  switch (field.is) {
    case 'choice':
      return { enum: field.of }
    case 'number':
    case 'length':
      return { type: 'number' }
    case 'flag':
      return { type: 'boolean' }
    case 'text':
    case 'ref':
    case 'material':
      return { type: 'string' }
    case 'point':
    case 'lengths':
      return { type: 'array', items: { type: 'number' } }
    case 'list':
      return { type: 'array', items: fieldSchema(field.of) }
    case 'either':
      return { anyOf: field.of.filter(({ isUntold }) => !isUntold).map(fieldSchema) }
    case 'record':
      return recordSchema(field.of)
    case 'any':
      return {}
  }
}
