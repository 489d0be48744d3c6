/** What can be asked of anything that stands there. A thing that is told otherwise has a row of its own. */
import { oneOf } from '../grammar/details'
import { type Ability, telling } from '../grammar/things'
import type { Table } from '../language/tables'
import type { Doing } from '../words/verbs'

/** They belong to the question: "how many benches are there?" */
const BEING = {
  there: { fr: 'y a-t-il, il y a, y a, j’ai, ai-je, on a', en: 'are there, is there, do I have, have I got' },
} satisfies Table

export const TOLD: Partial<Record<Doing, Ability>> = {
  count: telling({ being: oneOf(BEING) }, ({ being: _ }, { length }) => ({ say: () => `${length}.` })),
}
