/** "On the other side of the path", "de l’autre côté de l’entrée": as far from that way as one that stands on this side. */
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point, Rect } from '../../../scene/fields'
import { extentOf, lookingAcross, lookingTo, middle, round } from '../../../scene/plan'
import { plotOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { objectCalled, surfaceNear } from '../landmarks'

/** Null where another place is meant, or there is no such way. */
export function spotAcross(plan: Rect, { isOpposite, near, thing }: Place, site: Site): Point | null {
  if (!isOpposite) return null
  const crossed = surfaceNear(near, site)?.rect ?? (thing && objectCalled(thing, site)?.plan)
  if (crossed) return mirrored(plan, crossed)
  if (near !== 'path' && near !== 'entrance') return null
  const path = near === 'path' ? objectCalled('path', site)?.plan : null
  const door = site.home?.entrance
  if (!path && !door) return null
  const view = path ? lookingAcross(path) : lookingTo([door!.outward[1], door!.outward[0]])
  const [along, here] = view.point(middle(plan))
  const [wayAlong, way] = view.point(path ? middle(path) : door!.point)
  const reach = path ? Math.max(...extentOf(path)) / 2 + BESIDE : Infinity
  if (Math.abs(along - wayAlong) > reach) return null
  const [, start, , end] = view.rect(plotOf(site) ?? [-Infinity, -Infinity, Infinity, Infinity])
  const half = view.size(extentOf(plan))[1] / 2 + FROM_EDGE
  const there = Math.min(end - half, Math.max(start + half, 2 * way - here))
  return view.place([along, round(there)])
}

/** As far beyond it as it stands on this side, and beside it still. */
function mirrored(plan: Rect, crossed: Rect): Point {
  const [[x, y], [midX, midY]] = [middle(plan), middle(crossed)]
  const [[width, depth], [ownWidth, ownDepth]] = [extentOf(crossed), extentOf(plan)]
  const beyond = (off: number, room: number) => -Math.sign(off) * Math.min(Math.abs(off), room / 2 + BESIDE)
  if (Math.abs(x - midX) / width < Math.abs(y - midY) / depth)
    return [x, midY + beyond(y - midY, depth + ownDepth)]
  return [midX + beyond(x - midX, width + ownWidth), y]
}

const BESIDE = 2 // metres past its ends
const FROM_EDGE = 0.3

/** A new thing like one that stands there, across from it. */
export function placeAcross(action: Action, wish: Wish, site: Site): Action {
  const alike = site.objects.findLast((object) => object.noun === wish.noun && object.plan)?.plan
  if (!alike || (action.count ?? 1) !== 1) return action
  const spot = spotAcross(alike, wish.place, site)
  if (!spot) return action
  if (action.type === 'plant') return { ...action, positions: [spot] }
  return action.type === 'object' ? { ...action, position: spot } : action
}
