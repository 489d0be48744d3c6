/** What can be done to most things that stand there. A thing that needs more has an ability of its own. */
import { type Point, wayTo, wayTowards } from '../../scene/readScene'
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
  ({ far, place }, { ref, rect }, { scene }) => {
    if (place?.relation === 'towards' || (place?.relation === 'to' && far)) {
      const to = scene.objects.find(
        (one) => one.ref === place.near || (one.isHouse && place.near === 'house'),
      )
      return to
        ? [{ type: 'move', target: ref, by: stepBy(far ?? 1, wayTowards(rect, to.rect, scene)) }]
        : null
    }
    const isTo = place && (place.near ?? place.corner)
    if (isTo && !far) return [{ type: 'move', target: ref, asked: [askedAt(place)] }]
    if (!far || !place || isTo || !isSide(place.relation)) return { ask: 'howFar' }
    return [{ type: 'move', target: ref, by: stepBy(far, wayTo(place.relation, scene)) }]
  },
)

const stepBy = (far: number, [x, y]: Point): [number, number, number] => [x * far, y * far, 0]
