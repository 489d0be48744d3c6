/** What the language model is told, besides the request itself: how to answer, and every action of the table. */
import type { Field, Fields } from '../../../shared/actions/fields'
import { ACTIONS, type ActionRow } from '../../../shared/actions/table'

const HOW_TO_ANSWER = `You are the architect inside a program in which people design a detached house and its garden in 3D. You get one JSON object: \`history\` (what was said last), \`model\` (what stands there) and \`request\` (what the person just typed). Answer with one JSON object and nothing around it:

{"actions": [{"type": "plant", "species": "olivier", "count": 3, "side": "front"}], "message": "Three olive trees stand in front of the house."}`

export const INSTRUCTIONS = [
  HOW_TO_ANSWER,
  '## Actions',
  ...Object.entries<ActionRow>(ACTIONS).flatMap(actionLine),
].join('\n')

const ONLY_ADVICE = 'This time the person only wants advice: `actions` is [].'

export const instructionsFor = (mode: 'build' | 'ask') =>
  mode === 'ask' ? `${INSTRUCTIONS}\n\n${ONLY_ADVICE}` : INSTRUCTIONS

function actionLine([type, { says, fields, isUntold }]: [string, ActionRow]): string[] {
  return isUntold ? [] : [`- \`${type}\` {${fieldList(fields)}}${says && `: ${says}`}`]
}

function fieldList(fields: Fields): string {
  return Object.entries(fields)
    .filter(([, { isUntold }]) => !isUntold)
    .map(([name, field]) => [name, formOf(field), field.says && `(${field.says})`].filter(Boolean).join(' '))
    .join(', ')
}

function formOf(field: Field): string {
  switch (field.is) {
    case 'choice':
      return field.of.join('|')
    case 'number':
    case 'length':
      return limitsOf(field)
    case 'flag':
      return 'true|false'
    case 'point':
      return field.of === 2 ? '[x, y]' : '[x, y, z]'
    case 'lengths':
      return field.of === 2 ? '[a, b]' : '[a, b, c]'
    case 'list':
      return `[${formOf(field.of)}, …]`
    case 'either':
      return field.of.map(formOf).filter(Boolean).join(' or ')
    case 'record':
      return `{${fieldList(field.of)}}`
    default:
      return ''
  }
}

function limitsOf({ least, most }: { least?: number; most?: number }): string {
  if (least !== undefined && most !== undefined) return `${least}–${most}`
  return least !== undefined ? `≥ ${least}` : most !== undefined ? `≤ ${most}` : ''
}
