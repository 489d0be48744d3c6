/** The fields of an action in words: "species: olivier|chene, count: 1–10 (of each)". */
import type { Field, Fields } from '../../../shared/actions/fields'

export function describeFields(fields: Fields): string {
  const told = Object.entries(fields).filter(([, { isUntold }]) => !isUntold)
  return told.map(([name, field]) => describe(name, field)).join(', ')
}

function describe(name: string, field: Field): string {
  const { says = '' } = field
  if (says.startsWith('[') && field.is !== 'either') return `${name}: ${says}` // "[width, depth]" is a form by itself
  const form = formOf(field)
  return `${name}${form && `: ${form}`}${says && ` (${says})`}`
}

/** Empty where the name tells: a number, a text, a reference, a material. */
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
      return `[${[formOf(field.of), '…'].filter(Boolean).join(', ')}]`
    case 'either':
      return field.of
        .flatMap((one) => (one.is === 'any' || one.isUntold ? [] : formOf(one) || one.is))
        .join(' or ')
    case 'record':
      return `{${describeFields(field.of)}}`
    case 'text':
    case 'ref':
    case 'material':
    case 'any':
      return ''
  }
}

function limitsOf({ least, most }: { least?: number; most?: number }): string {
  if (least !== undefined && most !== undefined) return `${least}–${most}`
  return least !== undefined ? `at least ${least}` : most !== undefined ? `at most ${most}` : ''
}
