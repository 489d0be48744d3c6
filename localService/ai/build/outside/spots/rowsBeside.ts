/** "Three loungers on each side of the pool", "4 along the pool": along its long sides, or one of them. */
import type { Place } from '../../../language/places'
import type { Point } from '../../../scene/fields'
import { isInside, lookingAcross, middle, reachTowards, rounded } from '../../../scene/plan'
import { frontOf, type Site } from '../../../scene/site'
import type { Action } from '../../actions'
import { sidesOf } from '../../sides'
import { surfaceNear } from '../landmarks'
import { planOf } from '../planSizes'
import { CLEARANCE, isClear, occupy, roomAround } from './freeGround'
import { ROW_GAP } from './objectSpot'

/** Null where that is not meant, or has no room. */
export function rowsBeside(
  action: Action,
  { near, flanking, inLine, isNew, side, atEnds }: Place,
  site: Site,
): Action[] | null {
  const surface = surfaceNear(near, site)?.rect
  // For both sides the number said is split over the two rows: 6 make 3 a side, while 5 would give
  // 2.5, which the whole-number test below turns down.
  const count = Number(action.count ?? 1) / (flanking ? 2 : 1)
  const isMeant = action.type === 'object' && (flanking ?? inLine) && !isNew
  if (!isMeant || !surface || !Number.isInteger(count)) return null
  // From here on, x runs along the rows and y out across the surface, in the view's own axes;
  // view.place and view.size turn the results back to the plan.
  const view = lookingAcross(surface, { isAlong: atEnds === true })
  const [, start, , end] = view.rect(surface)
  const [x, y] = view.point(middle(surface))
  const [width, depth] = planOf(action)!
  const length = count * width + (count - 1) * ROW_GAP
  const away = (end - start + depth) / 2 + CLEARANCE
  const rows = [-away, away].map((out) => {
    const centre = view.place([x, y + out])
    return { out, centre, room: roomAround(centre, view.size([length, depth])) }
  })
  const obstacles = [...site.things, ...(site.home ? [site.home.rect] : [])] // they may stand on a terrace
  const isFree = ({ centre, room }: (typeof rows)[number]) =>
    isClear(room, obstacles) && isInside(centre, site.parcel)
  const way = side && side !== 'around' ? sidesOf(frontOf(site))[side] : null
  const isThere = ({ centre }: { centre: Point }) =>
    !way || reachTowards(way, centre) > reachTowards(way, middle(surface))
  // Flanking needs both rows free, or the whole request fails; otherwise the first free row on the
  // side that was said is enough.
  const chosen = flanking ? rows : rows.filter((row) => isFree(row) && isThere(row)).slice(0, 1)
  if (chosen.length === 0 || !chosen.every(isFree)) return null
  for (const { room } of chosen) occupy(room, site)
  const [{ out, room }] = chosen as [(typeof rows)[number]]
  // With an odd count the middle of the row falls on a thing, so the gap point moves half a thing
  // and half a gap aside, to between two; with an even count it is there already.
  const aside = count % 2 ? (width + ROW_GAP) / 2 : 0
  site.latest = { rect: room, gap: rounded(view.place([x + aside, y + out])) }
  // The position is the centre of the first thing, not of the row: 3 things 1 m wide start 1 m
  // plus ROW_GAP before the middle. The count is that of one row.
  return chosen.map(({ out }) => ({
    ...action,
    count,
    position: rounded(view.place([x + (width - length) / 2, y + out])),
    rotation: view.isTurned ? 90 : 0,
  }))
}
