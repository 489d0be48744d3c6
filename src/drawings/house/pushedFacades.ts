/**
 * Façades that were pushed out or in by hand, as a whole or in parts. The layout keeps their walls as they were built:
 * roofs, rooms and services go by it. What plans measure across them is worked out here.
 */
import type { Interval, LevelPlan, PlanWall } from '../../arch/house/records'
import { subtractIntervals } from '../../geometry/plan/intervals'
import { rectPolygon, subtractRectsFromPolygons } from '../../geometry/plan/planPolygons'
import { type PlanPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import { coverCells, subtractRects } from '../../geometry/plan/rectCover'
import { buildRectGrid } from '../../geometry/plan/rectGrid'
import type { PlanRect } from '../../geometry/plan/rects'
import { unionPolygonOutlines } from '../../geometry/plan/unionOutlines'
import { PLAN_CUT_HEIGHT } from '../formats'
import type { PlanHouse, PushedFacade } from '../records'
import { roomOutline } from './outline'

/** For the views from above: with walls as thick, and an outline as large, as they stand. */
export function withPushedFacades(house: PlanHouse): PlanHouse {
  const { layout, pushed } = house
  if (pushed.length === 0) return house
  return { ...house, layout: { ...layout, levels: layout.levels.map((level) => pushLevel(level, pushed)) } }
}

function pushLevel(level: LevelPlan, pushed: readonly PushedFacade[]): LevelPlan {
  const height = level.z + PLAN_CUT_HEIGHT
  const cut = pushed.filter(({ wall, z0, z1 }) => level.walls.includes(wall) && z0 < height && z1 > height)
  if (cut.length === 0) return level
  const [walls, openings] = [[...level.walls], [...level.openings]]
  for (const wall of new Set(cut.map((push) => push.wall))) {
    const own = cut.filter((push) => push.wall === wall)
    for (const [i, stretch] of stretchesOf(wall, level, own).entries()) {
      const index = i === 0 ? wall.index : walls.length
      walls[index] = { ...stretch, index }
      for (const at of stretch.openings) openings[at] = { ...openings[at]!, wall: index }
    }
  }
  const loops = pushedOutline(level, cut)
  return { ...level, walls, openings, loops, bbox: pointsBoundsXy(loops.flat()) }
}

/** The wall parted where its thickness changes. */
function stretchesOf(wall: PlanWall, { openings }: LevelPlan, pushed: readonly PushedFacade[]): PlanWall[] {
  const stretch = ([s0, s1]: Interval, by: number): PlanWall => {
    return {
      ...wall,
      s0,
      s1,
      thickness: wall.thickness + by,
      coord: wall.coord + (outwards(wall) * by) / 2,
      rect: bandOf(wall, [s0, s1], [-wall.thickness, by]),
      openings: wall.openings.filter((index) => {
        const { center } = openings[index]!
        return center > s0 && center < s1
      }),
    }
  }
  const untouched = subtractIntervals(
    [wall.s0, wall.s1],
    pushed.map(({ span }) => span),
  )
  return [...untouched.map((span) => stretch(span, 0)), ...pushed.map(({ span, by }) => stretch(span, by))]
}

const outwards = ({ axis, outward }: PlanWall) => Math.sign(outward![axis === 'x' ? 1 : 0])

/** Along the wall, and between two distances outwards of the face that was built. */
export function bandOf(wall: PlanWall, [s0, s1]: Interval, distances: Interval): PlanRect {
  const sign = outwards(wall)
  const face = wall.coord + (sign * wall.thickness) / 2
  const [t0, t1] = distances.map((t) => face + sign * t).sort((a, b) => a - b) as Interval
  return wall.axis === 'x' ? [s0, t0, s1, t1] : [t0, s0, t1, s1]
}

function pushedOutline({ rooms }: LevelPlan, pushed: readonly PushedFacade[]): PlanPoint[][] {
  const bands = (isMeant: (by: number) => boolean) =>
    pushed.flatMap(({ wall, span, by }) => (isMeant(by) ? [bandOf(wall, span, [0, by])] : []))
  const built = rooms.map(({ rect }) => rect)
  const added = bands((by) => by > 0).flatMap((band) => subtractRects(band, built))
  const left = subtractRectsFromPolygons(
    rooms.map(roomOutline),
    bands((by) => by < 0),
  )
  return unionPolygonOutlines([
    ...left,
    ...coverCells(buildRectGrid(added), (owner) => owner >= 0).map(rectPolygon),
  ])
}
