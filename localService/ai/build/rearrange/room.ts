/** Free ground for a thing that stands already: as near to its place as what is asked of it allows. */
import type { Point, Rect } from '../../scene/fields'
import { distance, grown, isSame, isWithin, middle, overlaps, rectAround, shifted } from '../../scene/plan'
import type { SceneObject } from '../../scene/scene'
import { openGroundOf, plotOf, type Site } from '../../scene/site'
import type { Anchor } from './anchors'
import { isPlant } from './things'

const TRUNK = 0.6
const TREE_TO_EDGE = 2 // metres that a tree keeps from the neighbours
const STEP = 0.25
const FARTHEST = 60

/** Crowns reach over what stands below. */
export const footOf = (thing: SceneObject): Rect =>
  isPlant(thing) ? rectAround(middle(thing.plan!), [TRUNK, TRUNK]) : thing.plan!

/** Metres between a thing and what it stands by. */
export function gapTo({ rect, isEdge }: Anchor, foot: Rect): number {
  if (!isEdge) return distance(rect, foot)
  return Math.min(foot[0] - rect[0], foot[1] - rect[1], rect[2] - foot[2], rect[3] - foot[3])
}

/** By how much it moves: the free place with the least `cost`. Null where all are taken, or none is meant. */
export function findRoom(
  thing: SceneObject,
  site: Site,
  { isMeant, cost }: { isMeant: (foot: Rect) => boolean; cost: (foot: Rect, by: Point) => number },
): Point | null {
  const plot = plotOf(site)
  const foot = footOf(thing)
  const margin = isPlant(thing) && thing.size![2] > 2 ? TREE_TO_EDGE : 0.1
  const isInside = plot !== null && isWithin(foot, plot)
  const ground = isInside ? grown(openGroundOf(site)!, -margin) : grown(foot, FARTHEST)
  const standing = obstaclesFor(thing, site)
  const steps = (from: number, to: number) =>
    Array.from({ length: Math.max(Math.floor((to - from) / STEP) + 1, 0) }, (_, k) => from + k * STEP)
  const whole = (length: number) => Math.ceil(length / STEP) * STEP // so that it may also stay where it is
  let best: { by: Point; cost: number } | null = null
  for (const x of steps(whole(ground[0] - foot[0]), ground[2] - foot[2]))
    for (const y of steps(whole(ground[1] - foot[1]), ground[3] - foot[3])) {
      const there = shifted(foot, [x, y])
      if (!isMeant(there)) continue
      const price = cost(there, [x, y])
      if (best && price >= best.cost) continue
      if (isWithin(there, ground) && !standing.some((rect) => overlaps(rect, there)))
        best = { by: [x, y], cost: price }
    }
  return best?.by ?? null
}

/** What lies where it stands now, such as a terrace under a table, is none. */
function obstaclesFor(thing: SceneObject, { taken, objects }: Site): Rect[] {
  const plants = objects.filter((one) => one !== thing && one.plan && isPlant(one))
  const isCrown = (rect: Rect) => plants.some(({ plan }) => isSame(plan!, rect))
  return [...taken.filter((rect) => !isCrown(rect)), ...plants.map(footOf)].filter(
    (rect) => !overlaps(rect, footOf(thing)),
  )
}
