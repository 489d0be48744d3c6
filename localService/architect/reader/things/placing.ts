/** Places as actions take them. */
import type { Place } from '../grammar/details'
import { isSide } from '../grammar/parts'

/** A hedge or a fence runs along a side of the plot, all round it, or round a thing. */
export function lineAt({ relation, near }: Place = { relation: 'around' }) {
  if (isSide(relation)) return { along: relation }
  return relation === 'around' && near && near !== 'house' && near !== 'boundary'
    ? { around: near }
    : { along: 'boundary' }
}

/** Nothing was said, and the page finds a good place. */
export function standsAt(place: Place | undefined) {
  if (!place) return {}
  const { relation, near } = place
  return {
    ...(near && { near }),
    ...(isSide(relation) && { side: relation }),
    ...((relation === 'on' || relation === 'under') && { on: true }),
  }
}
