/** Reads an action of an answer by its row of the table, and tells what of it doesn't count as it was given. */
import { type FieldFault, readFields } from '../../../shared/actions/readFields'
import { ACTIONS, type ActionOf, type ActionType } from '../../../shared/actions/table'
import type { Fields } from '../../../shared/isRecord'
import { formatUiNumber } from '../../i18n/format'
import { tAiExec } from '../../i18n/texts/aiExec'
import { materialReader } from './likeOther'
import type { ActionRun } from './run'

/** Throws where an unknown word says what is to change: something else would be changed. */
export function readAction<Type extends ActionType>(
  run: ActionRun,
  type: Type,
  given: Fields,
): ActionOf<Type> {
  const { read, faults } = readFields(ACTIONS[type].fields, given, materialReader(run))
  for (const fault of faults) {
    run.tell(forModel(fault))
    run.note(forUser(fault))
  }
  if (faults.some(({ decides }) => decides))
    throw new Error(tAiExec(type === 'paint' ? 'errPaint' : 'errUnknown'))
  return { type, ...read } as ActionOf<Type> // by its own row
}

function forModel({ field, value, why, became }: FieldFault): string {
  const given = `${field} ${JSON.stringify(value)?.slice(0, LONGEST_VALUE)}`
  if (why === 'noSuchField') return `${given}: no such field`
  return why === 'limited' ? `${given}: limited to ${became}` : `${given}: unknown or impossible, not counted`
}

const LONGEST_VALUE = 60 // in what is told of it

/** An unknown field is a slip of the language model, and no word of the user's. */
function forUser({ value, why, became = 0 }: FieldFault): string | null {
  if (why === 'noSuchField') return null
  if (why === 'limited') return tAiExec('limited', { value: measure(value), became: measure(became) })
  if (typeof value === 'string') return tAiExec('unknownWord', { word: value.slice(0, LONGEST_VALUE) })
  const isMeasure = [value].flat().every((one) => typeof one === 'number')
  return isMeasure ? tAiExec('notPossible', { value: measure(value) }) : tAiExec('unreadable')
}

const measure = (value: unknown) =>
  [value]
    .flat()
    .slice(0, 3)
    .map((one) => formatUiNumber(Number(one), 2))
    .join(' × ')
