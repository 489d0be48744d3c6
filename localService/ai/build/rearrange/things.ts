/** Which of the things that stand in the garden a part of a request speaks of. */
import type { Match } from '../../language/lexicon'
import { isPlural } from '../../language/nouns'
import type { Place } from '../../language/places'
import type { Token } from '../../language/tokens'
import { distance } from '../../scene/plan'
import type { Scene, SceneObject } from '../../scene/scene'
import { PLANTS } from '../../words/garden'
import { isIn, type Noun } from '../../words/nouns'
import { chairsAt, extremeOf, GROUNDS, isCalled } from '../find'
import { anchorOf } from './anchors'

/** What lies on the ground or runs round it has rules of its own. */
const isThing = ({ isHouse, plan, noun }: SceneObject) =>
  !isHouse && plan !== null && noun !== null && noun !== 'land' && !isIn(GROUNDS, noun)

export function thingsCalled(noun: Noun, { objects }: Pick<Scene, 'objects'>): SceneObject[] {
  const called = objects.filter((one) => isThing(one) && isCalled(one, noun))
  const isOfSet = noun === 'chair' && called.length === 0
  return isOfSet ? objects.filter((one) => chairsAt(one) > 0) : called
}

/** "The olive by the pool", "the tallest oak"; null where it could be any of several. */
export function thingsMeant(
  { id, from, to }: Match<Noun>,
  tokens: readonly Token[],
  place: Place,
  scene: Scene,
): SceneObject[] | null {
  const chosen = tokens[to - 1]!.refs
  const called = thingsCalled(id, scene).filter(({ ref }) => chosen?.includes(ref) ?? true)
  if (chosen && chosen.length > called.length) return null // with others that go along
  if (called.length < 2 || isPlural(tokens.slice(from, to))) return called
  const extreme = extremeOf(called, tokens, scene)
  if (extreme) return [extreme]
  const nearest = nearestTo(place, called, scene)
  return nearest && [nearest]
}

/** Null where no such place is known. */
export function nearestTo(place: Place, things: readonly SceneObject[], { site }: Scene): SceneObject | null {
  const anchor = anchorOf(place, site)
  const gap = ({ plan }: SceneObject) => distance(plan!, anchor!.rect) // things have one
  return anchor ? (things.toSorted((a, b) => gap(a) - gap(b))[0] ?? null) : null
}

export const isPlant = ({ noun }: Pick<SceneObject, 'noun'>) => isIn(PLANTS, noun)

export const thingsSelected = ({ selection, target }: Scene) =>
  target === null && selection.every(isThing) ? selection : []
