/** "On the other side of the path", "de l’autre côté de l’entrée": as far from that way as one that stands on this side. */
import type { Place } from '../../../language/places'
import type { Wish } from '../../../language/wishes'
import type { Point, Rect } from '../../../scene/fields'
import { extentOf, lookingAcross, lookingTo, middle, overlaps, round, rounded } from '../../../scene/plan'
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
  const facing = isFacing(wish) ? spotFacing(alike, site) : null
  if (facing) return { ...action, position: facing, rotation: 180 }
  const spot = spotAcross(alike, wish.place, site)
  if (!spot) return action
  if (action.type === 'plant') return { ...action, positions: [spot] }
  return action.type === 'object' ? { ...action, position: spot } : action
}

/** "A second bench opposite", "un autre en face". */
const isFacing = ({ noun, tokens, where }: Wish) => {
  const said = [...tokens, ...where.flatMap((phrase) => phrase.tokens)].map(({ text }) => text).join(' ')
  return (noun === 'bench' || noun === 'chair') && FACING.test(said) && !ANCHORS_NAMED.test(said)
}
const FACING = /\b(?:en face|face a|facing|opposite|across from)\b/
const ANCHORS_NAMED = /\b(?:pool|piscine|house|maison|terrace|terrasse|garden|jardin|street|rue|view|vue)\b/

/** Seats look towards smaller y as they are built. Null where something else stands there. */
function spotFacing([x0, y0, x1, y1]: Rect, { taken }: Site): Point | null {
  const depth = y1 - y0
  const there: Rect = [x0, y0 - FACING_GAP - depth, x1, y0 - FACING_GAP]
  const isCrown = (rect: Rect) => rect[0] < x0 && rect[2] > x1 && rect[1] < y0 && rect[3] > y1 // both stand beneath it
  const isTaken = taken.some((rect) => overlaps(rect, there) && !isCrown(rect))
  return depth > x1 - x0 || isTaken ? null : rounded([(x0 + x1) / 2, there[1] + depth / 2])
}
const FACING_GAP = 1.5
