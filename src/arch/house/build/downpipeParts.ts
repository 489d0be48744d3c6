/** Downpipes along the façades, clear of windows and doors. */
import { clampValue, round4 } from '../../../model/plan/planGrid'
import { subtractIntervals } from '../../plan/intervals'
import {
  dotXy,
  isSlantedXy,
  normalizeXy,
  type PlanPoint,
  round4Xy,
  samePointXy,
  subXy,
} from '../../plan/planVectors'
import { DOWNPIPE_CORNER_DISTANCE, type DownpipeSpot, downpipeCount } from '../../roof/downpipes'
import type { HouseLayout, Interval, PlanWall } from '../records'
import { addStructurePart, type LevelBuildContext } from './context'
import { buildPolygonPrism } from './unionPrisms'

const PIPE = 0.08
const FROM_WALL = 0.06
const FOOT = 0.02
const GOOSENECK = { width: 0.07, height: 0.06 }

/** A pitched roof gives its spots and how far its eaves stand out; a flat one is drained by its outline. */
export interface EaveSpots {
  spots: readonly DownpipeSpot[]
  overhang: number
}

/** The number of pipes, which hang from `height`. */
export function buildDownpipes(
  { model, layout, level, parent }: LevelBuildContext,
  loops: readonly PlanPoint[][],
  height: number,
  eaves?: EaveSpots,
): number {
  const overhang = eaves?.overhang ?? 0
  const spots = eaves
    ? eaves.spots.map(({ at, n }) => ({ at: moved(at, n, -overhang), n }))
    : outlineSpots(loops)
  if (spots.length === 0) return 0
  const { build } = addStructurePart(model, parent, 'Descentes EP', 'gris', {
    type: 'downpipe',
    count: spots.length,
    height: round4(height),
  })
  for (const spot of spots) {
    const { at, n } = moveDownpipeOffOpenings(layout, spot)
    const centre = moved(at, n, FROM_WALL)
    const foot = roofBelow(layout, level.index, centre) + FOOT
    const half = PIPE / 2
    build.rectBox(
      [centre[0] - half, centre[1] - half, centre[0] + half, centre[1] + half].map(round4) as [
        number,
        number,
        number,
        number,
      ],
      round4(foot),
      round4(height - 0.02),
    )
    if (!eaves) continue
    const across: PlanPoint = [-n[1], n[0]]
    const side = GOOSENECK.width / 2
    const far = moved(at, n, overhang + FROM_WALL)
    const neck = [
      moved(centre, across, -side),
      moved(far, across, -side),
      moved(far, across, side),
      moved(centre, across, side),
    ]
    buildPolygonPrism(build, neck.map(round4Xy), round4(height - GOOSENECK.height), height)
  }
  return spots.length
}

function moved([x, y]: PlanPoint, [dx, dy]: PlanPoint, distance: number): PlanPoint {
  return [x + dx * distance, y + dy * distance]
}

/** Near the start of every edge, thinned out evenly to as many as the roof needs. */
function outlineSpots(loops: readonly PlanPoint[][]): DownpipeSpot[] {
  const candidates = loops.flatMap((loop) =>
    loop.map((a, i): DownpipeSpot => {
      const b = loop[(i + 1) % loop.length]!
      const d = normalizeXy(subXy(b, a))
      const exact: PlanPoint = isSlantedXy(a, b) ? d : [Math.round(d[0]), Math.round(d[1])]
      return { at: moved(a, exact, DOWNPIPE_CORNER_DISTANCE), n: [exact[1] + 0, 0 - exact[0]] }
    }),
  )
  const count = Math.min(downpipeCount(loops), candidates.length)
  return Array.from({ length: count }, (_, k) => candidates[Math.floor((k * candidates.length) / count)]!)
}

/** Pipes of an upper storey end on the terrace that lies below them, not in the rooms under it. */
function roofBelow({ levels }: HouseLayout, level: number, [x, y]: PlanPoint): number {
  for (let i = level - 1; i >= 0; i--) {
    const isOver = levels[i]!.rooms.some(({ rect: [x0, y0, x1, y1] }) => x > x0 && x < x1 && y > y0 && y < y1)
    if (isOver) return levels[i + 1]!.z
  }
  return 0
}

/** The nearest free place along the wall, on every level that the pipe passes. */
export function moveDownpipeOffOpenings(layout: HouseLayout, spot: DownpipeSpot): DownpipeSpot {
  let { at } = spot
  for (const { walls, openings } of layout.levels) {
    for (const wall of walls) {
      if (wall.kind !== 'exterior' || !wall.outward || !samePointXy(wall.outward, spot.n, 0.001)) continue
      const { start, d, range } = usableRange(wall)
      const offset = subXy(at, start)
      if (Math.abs(dotXy(offset, spot.n)) > 0.05) continue
      const s = dotXy(offset, d)
      if (s < range[0] - 0.3 || s > range[1] + 0.3) continue
      const taken = wall.openings.map((index): Interval => {
        const { center, width } = openings[index]!
        return [center - width / 2 - 0.25, center + width / 2 + 0.25]
      })
      if (!taken.some(([a, b]) => s > a && s < b)) continue
      const places = subtractIntervals(range, taken).flatMap(([a, b]) => [a, b, clampValue(s, a, b)])
      const [first, ...others] = places
      if (first === undefined) continue
      const best = others.reduce((near, p) => (Math.abs(p - s) < Math.abs(near - s) - 1e-9 ? p : near), first)
      at = round4Xy(moved(moved(start, d, best), spot.n, dotXy(offset, spot.n)))
    }
  }
  return { at, n: spot.n }
}

/** Positions as the wall's openings count them, from `start` along `d`. */
function usableRange(wall: PlanWall): { start: PlanPoint; d: PlanPoint; range: Interval } {
  const { slant, axis, coord, s0, s1, thickness, outward } = wall
  if (slant) return { start: slant.a, d: slant.d, range: [slant.from + 0.15, slant.to - 0.15] }
  const face = coord + ((outward![0] + outward![1]) * thickness) / 2
  const range: Interval = [s0 + 0.15, s1 - 0.15]
  return axis === 'x' ? { start: [0, face], d: [1, 0], range } : { start: [face, 0], d: [0, 1], range }
}
