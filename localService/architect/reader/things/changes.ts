/** What can be done to most things that stand there. A thing that needs more has an ability of its own. */
import { SIDES, wayTo } from '../../scene/readScene'
import { long, oneOf, place } from '../grammar/details'
import { changing } from '../grammar/things'
import { PAINTS } from '../words/materials'

export const REMOVED = changing({}, (_, { ref }) => [{ type: 'delete', target: ref }])

export const PAINTED = changing({ material: oneOf(PAINTS) }, ({ material }, { ref }) =>
  material ? [{ type: 'paint', target: ref, material }] : { ask: 'whatColour' },
)

/** "2 m to the left". */
export const MOVED = changing(
  { far: long('length', { isUsual: true }), place: place(...SIDES) },
  ({ far, place }, { ref }, { scene }) => {
    if (!far || !place) return { ask: 'howFar' }
    const [x, y] = wayTo(place.relation, scene)
    return [{ type: 'move', target: ref, by: [x * far, y * far, 0] }]
  },
)
