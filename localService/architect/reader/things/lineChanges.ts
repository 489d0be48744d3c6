/** Changes to a hedge or a fence: all of it, or the side that is meant. */
import { goal, long, oneOf } from '../grammar/details'
import { changing } from '../grammar/things'
import type { Table } from '../language/tables'
import { STEPS } from '../words/sizes'

const HIGHER = { higher: STEPS.higher, lower: STEPS.lower } satisfies Table

export const LINE_CHANGES = {
  resize: changing(
    { goal, height: long('height'), by: long('height', { isUsual: true }), step: oneOf(HIGHER) },
    ({ goal, height, by, step }, it, { side }) => {
      const target = it.ref
      const more = step && by && (step === 'higher' ? by : -by)
      const exactly = goal ?? height ?? (step ? side && more && it.height + more : by)
      if (exactly) return [{ type: 'resize', target, height: exactly, ...(side && { along: side }) }]
      return more ? [{ type: 'resize', target, height: more, by: true }] : { ask: 'howMuch' }
    },
  ),
  remove: changing({}, (_, { ref, sides = [] }, { side }) => [
    side && sides.length > 1
      ? { type: 'resize', target: ref, except: [side] } // the others stay
      : { type: 'delete', target: ref },
  ]),
}
