/** Changes to what has sides: pools, terraces, beds. */
import { area, goal, long, oneOf, size } from '../grammar/details'
import { changing } from '../grammar/things'
import { STEPS, type Step } from '../words/sizes'

/** What each step changes, and whether it grows. */
const SIDES: Partial<Record<Step, { of: 'length' | 'width'; sign: 1 | -1 }>> = {
  longer: { of: 'length', sign: 1 },
  shorter: { of: 'length', sign: -1 },
  wider: { of: 'width', sign: 1 },
  narrower: { of: 'width', sign: -1 },
}
const FACTORS: Partial<Record<Step, number>> = { larger: 1.25, smaller: 0.8 }

/** "12 m long", "10 x 5", "35 m²", "1 m wider", "bigger". */
export const RESIZED_GROUND = changing(
  {
    ...{ size, area, length: long('length'), width: long('width') },
    ...{ goal, by: long('length', { isUsual: true }), step: oneOf(STEPS) },
  },
  ({ size, area, length, width, goal, by, step }, { ref }) => {
    const resize = (fields: object) => [{ type: 'resize' as const, target: ref, ...fields }]
    if (size) return resize({ length: Math.max(...size), width: Math.min(...size) })
    if (area) return resize({ area })
    const side = step && SIDES[step]
    if (side && goal) return resize({ [side.of]: goal })
    if (side && by) return resize({ [side.of]: side.sign * by, by: true })
    if (length ?? width) return resize({ length, width })
    const factor = step && FACTORS[step]
    return factor && !goal && !by ? resize({ factor }) : { ask: 'howMuch' }
  },
)
