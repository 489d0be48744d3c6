/** By how much a thing moves to stand by another, away from it, or on the other side of the garden. */
import type { Point, Rect } from '../../scene/fields'
import {
  cornersOf,
  distance,
  extentOf,
  grown,
  isWithin,
  middle,
  overlaps,
  reachTowards,
} from '../../scene/plan'
import type { SceneObject } from '../../scene/scene'
import { frontOf, plotOf, type Site } from '../../scene/site'
import { A_STEP } from '../changes/steps'
import { type StraightSide, sideOf, sidesOf } from '../sides'
import type { Anchor } from './anchors'
import type { Motion } from './motion'
import { findRoom, footOf, gapTo } from './room'
import { isPlant } from './things'

const BESIDE = 0.3
const BESIDE_TRUNK = 1.2
export const NEAR = 2.5 // farther off nobody calls it near
const TOLERANCE = 0.3

/** Metres that are to be between the two; `from` alone where more is as good. */
export function distanceMeant(
  thing: SceneObject,
  anchor: Anchor,
  motion: Motion,
): { from: number; to: number } {
  const { place, where, length, isMore, isMost, isLeast, goes } = motion
  const now = gapTo(anchor, footOf(thing))
  const isAway = where.some(({ tokens }) => tokens.some(({ text }) => /^(?:away|off)$/.test(text)))
  if (isAway && !isLeast && place.distance !== undefined && now >= place.distance)
    return { from: now + place.distance, to: Infinity } // "move it 3 m away from the house", where 4 are between them
  if (isMost) return { from: Infinity, to: Infinity }
  if (isMore && place.distance === undefined) return { from: now + (length?.value ?? A_STEP), to: Infinity }
  const from = place.distance ?? length!.value! // one of the two was said
  return { from, to: isLeast || goes === 'away' ? Infinity : from + TOLERANCE }
}

const MOST_OF_IT = 0.3 // that is better than a step aside

/** Straight there, or as far as there is room. */
export function stepAway(
  thing: SceneObject,
  anchor: Anchor,
  { from, to }: { from: number; to: number },
  site: Site,
): Point | null {
  const gap = (foot: Rect) => gapTo(anchor, foot)
  const isMeant = (foot: Rect) => gap(foot) >= from - 0.01 && gap(foot) <= to
  const start = footOf(thing)
  const now = gap(start)
  const isStraight = (foot: Rect) => {
    const [x, y] = [0, 1].map((k) => Math.abs(foot[k]! - start[k]!)) as [number, number] // both
    return Math.min(x, y) < 0.01 && Math.max(x, y) < 1.5 * (from - now) + 0.3
  }
  const isNearby = (foot: Rect) =>
    Math.hypot(foot[0] - start[0], foot[1] - start[1]) < 2.2 * (from - now) + 0.3 // out of a corner, too
  const isFarEnough = (foot: Rect) => isNearby(foot) && gap(foot) >= now + MOST_OF_IT * (from - now)
  return (
    findRoom(thing, site, {
      isMeant: (foot) => isStraight(foot) && isMeant(foot),
      cost: (_, by) => Math.hypot(...by),
    }) ??
    (to === Infinity && from < Infinity
      ? findRoom(thing, site, {
          isMeant: isFarEnough,
          cost: (foot, by) => Math.hypot(...by) / 10 - Math.min(gap(foot), from),
        })
      : null) ??
    findRoom(thing, site, { isMeant, cost: (_, by) => Math.hypot(...by) }) ??
    findRoom(thing, site, {
      isMeant: (foot) => gap(foot) > now,
      cost: (foot, by) => Math.hypot(...by) / 100 - gap(foot),
    })
  )
}

/** On which it stands. */
export const terraceUnder = ({ plan }: SceneObject, { terraces }: Site) =>
  terraces.map(({ rect }) => grown(rect, 0.1)).find((rect) => isWithin(plan!, rect))

/** Beside it, or so far towards it; who only wants it closer has it go straight there, and stay on its terrace. */
export function stepNear(
  thing: SceneObject,
  anchor: Anchor,
  { length }: Motion,
  site: Site,
  isCloser: boolean,
): Point | null {
  const start = footOf(thing)
  const gap = (foot: Rect) => gapTo(anchor, foot)
  const now = gap(start)
  const beside = isPlant(thing) ? BESIDE_TRUNK : BESIDE
  const least = length ? Math.max(now - length.value!, beside) : beside
  const farthest = Math.max(NEAR, least + TOLERANCE)
  const terrace = terraceUnder(thing, site)
  const isOnWay = (foot: Rect) =>
    gap(foot) < now - 0.1 &&
    Math.hypot(foot[0] - start[0], foot[1] - start[1]) <= DETOUR * (now - gap(foot)) + 1 &&
    (!terrace || isWithin(foot, terrace))
  return findRoom(thing, site, {
    isMeant: (foot) => gap(foot) >= least - 0.01 && (isCloser ? isOnWay(foot) : gap(foot) <= farthest),
    cost: (foot, by) => (isCloser ? 0.6 : 0.25) * Math.hypot(...by) + gap(foot),
  })
}
const DETOUR = 1.5 // times what it comes nearer

export const ACROSS = { fr: 'de l’autre côté du jardin', en: 'to the other side of the garden' }

/** Straight across, to the opposite edge. */
export function stepAcross(thing: SceneObject, site: Site): Point | null {
  const plot = plotOf(site)
  if (!plot) return null
  const [centre, here] = [middle(plot), middle(thing.plan!)]
  const { left, front } = sidesOf(site.home?.front ?? [0, 1])
  const off = (way: Point) => reachTowards(way, here) - reachTowards(way, centre)
  const isAside = Math.abs(off(left)) * 1.5 >= Math.abs(off(front))
  const isBehind = sideOf(thing.plan!, site) === 'back' && Math.abs(off(left)) > 1 // it stays there, if it can
  const go = (across: Point) => {
    const way = across.map((part) => -Math.sign(off(across)) * part) as [number, number] // both parts
    return stepToEdge(thing, way, reachTowards(way, centre), site)
  }
  return isAside ? go(left) : ((isBehind ? go(left) : null) ?? go(front))
}

/** Beyond the house on that side, and neither before nor behind where it is, if that can be. */
export function stepToSide(thing: SceneObject, side: StraightSide, site: Site): Point | null {
  if (!site.home || !plotOf(site)) return null
  const way = sidesOf(site.home.front)[side]
  const past = Math.max(...cornersOf(site.home.rect).map((at) => reachTowards(way, at)))
  const isThere = side !== 'back' && reachTowards(way, middle(thing.plan!)) > past
  return isThere ? [0, 0] : stepToEdge(thing, way, past, site)
}

/** What stands on a terrace stays there. */
export function stepOnTerrace(thing: SceneObject, side: StraightSide, site: Site): Point | null {
  const terrace = terraceUnder(thing, site)
  const way = sidesOf(frontOf(site))[side]
  return terrace ? stepToEdge(thing, way, reachTowards(way, middle(terrace)), site, terrace) : null
}

/** "On the lawn": beside the terrace on which it stands. Null where it stands on none. */
export function stepOntoLawn(thing: SceneObject, site: Site): Point | null {
  const terraces = site.terraces.map(({ rect }) => grown(rect, BESIDE))
  if (!terraces.some((rect) => overlaps(rect, thing.plan!))) return null
  return findRoom(thing, site, {
    isMeant: (foot) => !terraces.some((rect) => overlaps(rect, foot)),
    cost: (_, by) => Math.hypot(...by),
  })
}

/** Of that ground, or of the garden. */
function stepToEdge(thing: SceneObject, way: Point, past: number, site: Site, ground = plotOf(site)!) {
  const [x, y] = way
  const [centre, here] = [middle(ground), middle(thing.plan!)]
  const reach = (Math.abs(x) * extentOf(ground)[0] + Math.abs(y) * extentOf(ground)[1]) / 2
  const there: Point = [x ? centre[0] + x * reach : here[0], y ? centre[1] + y * reach : here[1]]
  return findRoom(thing, site, {
    isMeant: (foot) => reachTowards(way, middle(foot)) > past && isWithin(foot, ground),
    cost: (foot) => distance([...there, ...there], foot),
  })
}
