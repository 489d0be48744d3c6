/**
 * The frame in which a wall is built: x along the wall from its start, y inwards from the outer face,
 * z up from the top of the slab. Seen from outside, x runs to the right, so that the frames of north
 * and west walls run against the plan's axes.
 */

import type { Mat4 } from '../../../geometry/mat4'
import { rectPolygon } from '../../../geometry/plan/planPolygons'
import { dotXy, type PlanPoint, round4Xy, subXy } from '../../../geometry/plan/planVectors'
import type { PlanRect } from '../../../geometry/plan/rects'
import type { OpeningRect } from '../../edits/wandTarget'
import type { ChamferSlant, Interval, LevelPlan, PlanOpening, PlanWall } from '../records'
import { isLowOpening } from '../structure/bearing'
import { FLOOR_FINISH_DEPTH } from '../structure/buildUps'
import { masonryOutwardSide } from '../structure/masonry'

/** Where a frame stands: its origin, and the way its x runs. */
interface FramePlace {
  origin: PlanPoint // on the outer face
  d: PlanPoint
}

export interface WallFrame extends FramePlace {
  length: number
  /** From a position as the layout counts it (along the axis, or along a slanted wall) to local x. */
  local: (position: number) => number
}

export function wallFrame(wall: PlanWall, plan: Pick<LevelPlan, 'rooms'>): WallFrame {
  if (wall.slant) return slantFrame(wall.slant)
  const outward = masonryOutwardSide(wall, plan) ?? (wall.axis === 'x' ? [0, -1] : [1, 0])
  const d: PlanPoint = [0 - outward[1]!, outward[0]! + 0]
  const forward = d[0] + d[1] > 0
  const start = forward ? wall.s0 : wall.s1
  const face = wall.coord + ((outward[0]! + outward[1]!) * wall.thickness) / 2
  return {
    origin: wall.axis === 'x' ? [start, face] : [face, start],
    d,
    length: wall.s1 - wall.s0,
    local: (s) => (forward ? s - start : start - s),
  }
}

function slantFrame({ a, d, from, to }: ChamferSlant): WallFrame {
  const origin: PlanPoint = [a[0] + d[0] * from, a[1] + d[1] * from]
  return { origin, d, length: to - from, local: (s) => s - from }
}

/** Written out rather than turned by an angle: walls along the axes stay exactly on them. */
export function frameMat4({ origin, d }: FramePlace, z: number): Mat4 {
  return [d[0], d[1], 0, 0, 0 - d[1], d[0], 0, 0, 0, 0, 1, 0, origin[0], origin[1], z, 1]
}

/** The plan point at x along the wall and y inwards. */
export function framePoint({ origin, d }: FramePlace, x: number, y: number): PlanPoint {
  return [origin[0] + d[0] * x - d[1] * y, origin[1] + d[1] * x + d[0] * y]
}

/** A rectangle given along the wall and inwards, as it lies in the plan. */
export function framePolygon(frame: FramePlace, rect: PlanRect): PlanPoint[] {
  return rectPolygon(rect).map(([x, y]) => round4Xy(framePoint(frame, x, y)))
}

export function toFrame({ origin, d }: FramePlace, point: PlanPoint): PlanPoint {
  const offset = subXy(point, origin)
  return [dotXy(offset, d), dotXy(offset, [0 - d[1], d[0]])]
}

/** A stretch given in the layout's positions, in ascending local x. */
export function localSpan(frame: WallFrame, a: number, b: number): Interval {
  const ends = [frame.local(a), frame.local(b)]
  return [Math.min(...ends), Math.max(...ends)]
}

export interface WallCut extends OpeningRect {
  opening: PlanOpening
  low: boolean // reaches down to the floor
}

/** Masonry that stays beside an opening at the end of a wall. */
const END_PIER = 0.05

export function wallCuts(
  wall: PlanWall,
  { openings }: Pick<LevelPlan, 'openings'>,
  frame: WallFrame,
): WallCut[] {
  return wall.openings.map((index) => {
    const opening = openings[index]!
    const { sill, width, height } = opening
    const low = isLowOpening(opening)
    const center = frame.local(opening.center)
    return {
      opening,
      low,
      x0: Math.max(END_PIER, center - width / 2),
      x1: Math.min(frame.length - END_PIER, center + width / 2),
      z0: low ? 0 : FLOOR_FINISH_DEPTH + sill,
      z1: FLOOR_FINISH_DEPTH + (low ? 0 : sill) + height,
    }
  })
}
