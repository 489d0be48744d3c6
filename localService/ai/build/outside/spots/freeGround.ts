/** What counts as free: inside the plot, and clear of what stands there. */
import type { Point, Rect } from '../../../scene/fields'
import {
  cornersOf,
  covers,
  grown,
  isInside,
  isWithin,
  lookingTo,
  overlaps,
  rectAround,
} from '../../../scene/plan'
import type { Site } from '../../../scene/site'
import { type StraightSide, sidesOf } from '../../sides'

/** Metres that stay free round a thing. */
export const CLEARANCE = 0.3

/** What a thing in that place takes of the ground. */
export const roomAround = (centre: Point, size: Point): Rect => grown(rectAround(centre, size), CLEARANCE)

export const isClear = (room: Rect, taken: readonly Rect[]) => !taken.some((rect) => overlaps(rect, room))

export function isOnPlot(room: Rect, centre: Point, { parcel, enclosed, isRealTerrain }: Site): boolean {
  const points = isRealTerrain ? cornersOf(room) : [centre] // else the plot is only imagined
  return points.every((point) => isInside(point, parcel)) && (!enclosed || isWithin(room, enclosed))
}

/** For a trunk: crowns may reach over what stands beside them. */
export const isOpenAt = (
  spot: Point,
  { parcel, taken }: Pick<Site, 'parcel' | 'taken'>,
  { clearance = 0 } = {},
) => isInside(spot, parcel) && !taken.some((rect) => covers(grown(rect, clearance), spot))

/** What comes later in the same request finds it taken. */
export function occupy(room: Rect, { taken, things }: Site) {
  taken.push(room)
  things.push(room)
}

/** From the middle to either side. */
export const SHIFTS = [0, 1, -1, 2, -2, 3, -3, 4, -4, 5, -5]

/** All places at these distances along x and y, the nearest first. */
export const nearestTo = ([x, y]: Point, shifts: readonly number[]): Point[] =>
  shifts
    .flatMap((dx) => shifts.map((dy): Point => [x + dx, y + dy]))
    .toSorted((a, b) => Math.hypot(a[0] - x, a[1] - y) - Math.hypot(b[0] - x, b[1] - y))

/** From the wall on that side to the edge of the plot, or only where the garden ends there. */
export function groundBeside(side: StraightSide, plot: Rect, { home }: Site, isFar = false): Rect {
  if (!home) return plot
  const view = lookingTo(sidesOf(home.front)[side])
  const [left, , right, far] = view.rect(plot)
  const wall = view.rect(home.rect)[3]
  return view.placeRect([left, isFar ? Math.max(wall, far - AT_END) : wall, right, far])
}

const AT_END = 8
