/** What can be done to most things that stand there. A thing that needs more has an ability of its own. */
import { wayTo } from '../../scene/readScene'
import { angle, long, oneOf, spot } from '../grammar/details'
import { isSide } from '../grammar/places'
import { changing } from '../grammar/things'
import { PAINTS } from '../words/materials'
import { TURNS } from '../words/verbs'
import { askedAt } from './placing'

export const REMOVED = changing({}, (_, { ref }) => [{ type: 'delete', target: ref }])

export const PAINTED = changing({ material: oneOf(PAINTS) }, ({ material }, { ref }) =>
  material ? [{ type: 'paint', target: ref, material }] : { ask: 'whatColour' },
)

/** "180°", "clockwise". */
export const TURNED = changing({ angle, way: oneOf(TURNS) }, ({ angle = 90, way }, { ref }) => [
  { type: 'rotate', target: ref, angle: way === 'clockwise' ? -angle : angle },
])

/** "2 m to the left", "near the pool". */
export const MOVED = changing(
  { far: long('length', { isUsual: true }), place: spot },
  ({ far, place }, { ref }, { scene }) => {
    const isTo = place && (place.near ?? place.corner)
    if (isTo && !far) return [{ type: 'move', target: ref, asked: [askedAt(place)] }]
    if (!far || !place || isTo || !isSide(place.relation)) return { ask: 'howFar' }
    const [x, y] = wayTo(place.relation, scene)
    return [{ type: 'move', target: ref, by: [x * far, y * far, 0] }]
  },
)
