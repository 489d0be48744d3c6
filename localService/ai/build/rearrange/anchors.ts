/** What a thing is to stand by, or keep away from. */
import type { Language } from '../../../../shared/language'
import type { Place } from '../../language/places'
import { nameOf } from '../../names'
import type { Rect } from '../../scene/fields'
import { distance, shifted } from '../../scene/plan'
import type { SceneObject } from '../../scene/scene'
import { frontOf, plotOf, type Site } from '../../scene/site'
import { NOUNS } from '../../words/nouns'
import { ANCHORS } from '../../words/places'
import { objectCalled, rectNear } from '../outside/landmarks'
import { sidesOf } from '../sides'

export interface Anchor {
  rect: Rect
  words: { fr: string; en: string }
  isEdge?: true // of the plot: things stand inside
}

/** Null where no such thing stands, or a mere side is meant. */
export function anchorOf({ near, to, thing, which, room, along, side }: Place, site: Site): Anchor | null {
  const said = near ?? (to === 'garden' || to === 'street' ? undefined : to) ?? (room && 'house')
  const surface = thing === 'pool' || thing === 'terrace' ? thing : said
  const plot = plotOf(site)
  if ((along === 'boundary' || thing === 'hedge' || thing === 'fence') && !surface)
    return plot && edgeOf(plot, side, site)
  const object = thing && !surface ? objectCalled(thing, site, which) : undefined
  if (object?.plan) return { rect: object.plan, words: NOUNS[thing!] }
  const rect = surface
    ? rectNear(surface, site)
    : thing === 'window' || thing === 'door'
      ? site.home?.rect
      : null
  return rect ? { rect, words: surface && surface !== 'house' ? ANCHORS[surface] : NOUNS.house } : null
}

/** One side of the plot, or whichever is nearest. */
function edgeOf(plot: Rect, side: Place['side'], site: Site): Anchor {
  const words = ANCHORS.boundary
  if (!side || side === 'around') return { rect: plot, words, isEdge: true }
  const [x, y] = sidesOf(frontOf(site))[side]
  const [x0, y0, x1, y1] = plot
  return { rect: [x > 0 ? x1 : x0, y > 0 ? y1 : y0, x < 0 ? x0 : x1, y < 0 ? y0 : y1], words }
}

const ALONGSIDE = 1
/** Straight across from a thing, on that side of the plot or the nearest one. */
export function edgeFrom({ plan }: SceneObject, side: Place['side'] | null, site: Site): Rect | null {
  const [plot, [x0, y0, x1, y1]] = [plotOf(site), plan!]
  if (!plot) return null
  const edges = (side && side !== 'around' ? [side] : (['back', 'left', 'right', 'front'] as const)).map(
    (one): Rect => {
      const { rect } = edgeOf(plot, one, site)
      return rect[0] === rect[2] ? [rect[0], y0, rect[2], y1] : [x0, rect[1], x1, rect[3]]
    },
  )
  const isLong = (edge: Rect) => (edge[0] === edge[2] ? y1 - y0 > x1 - x0 : x1 - x0 > y1 - y0)
  const gap = (edge: Rect) => distance(edge, plan!) - (isLong(edge) ? ALONGSIDE : 0) // "its back to the hedge"
  return edges.toSorted((a, b) => gap(a) - gap(b))[0]!
}

/** Far ahead, on the side where the front of the house looks. */
export const streetFrom = ({ plan }: SceneObject, site: Site): Rect =>
  shifted(plan!, [100 * frontOf(site)[0], 100 * frontOf(site)[1]])

export const anchorName = ({ words }: Anchor, language: Language) => nameOf(words, language)
