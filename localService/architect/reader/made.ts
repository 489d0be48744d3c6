/** What a request makes, for whatever else it says of that: "an oak, and a bench under it". */
import type { Standing } from './grammar/standing'
import type { Action, Done } from './grammar/things'
import { capitalized } from './language/names'
import { nameIn } from './language/tables'
import type { Clause } from './readClause'
import { THING_WORDS } from './things'

/** Where it will stand isn't known yet: an action with such a number can't be sent. */
const UNKNOWN = { rect: [Number.NaN, Number.NaN, Number.NaN, Number.NaN], height: Number.NaN } as const

/** It goes by the name that the application gives such things. Of several plants none can be told from the others. */
export function madeBy({ action, thing, it }: Done): Standing[] {
  if (it) return []
  const name = capitalized(nameIn(THING_WORDS[thing]!, 'fr'))
  const count = 'count' in action ? Number(action.count ?? 1) : 1
  const one = { ...UNKNOWN, thing, isHouse: thing === 'house' }
  if (count === 1) return [{ ...one, ref: name, name }]
  if (action.type !== 'object') return []
  return Array.from({ length: count }, (_, k) => ({ ...one, ref: `${name} ${k + 1}`, name }))
}

/** Names what is spoken of again. */
export function withNames(clauses: readonly Clause[]): Clause[] {
  const said = new Set<unknown>(
    clauses.flatMap(({ reading }) => reading.done.flatMap(({ action }) => Object.values(action))),
  )
  const named = (one: Done): Done => {
    const [made] = madeBy(one).filter(({ ref }) => said.has(ref))
    return made ? { ...one, action: { ...one.action, name: made.name } as Action } : one // all that make take a name
  }
  return clauses.map((clause) => ({
    ...clause,
    reading: { ...clause.reading, done: clause.reading.done.map(named) },
  }))
}
