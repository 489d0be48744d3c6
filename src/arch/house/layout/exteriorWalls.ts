/**
 * The exterior walls of a level, standing inside its outline. Walls along x own the outer corners of
 * the outline and reach across its inner ones; walls along y stand between them.
 */

import { nearestCompassDirection } from '../../../geometry/plan/compass'
import { round4 } from '../../../geometry/plan/planGrid'
import { cleanLoop } from '../../../geometry/plan/planPolygons'
import {
  crossXy,
  directionXy,
  distanceXy,
  dotXy,
  innerCornerXy,
  isSlantedXy,
  type PlanPoint,
  pointsBoundsXy,
  round4Xy,
  samePointXy,
  subXy,
} from '../../../geometry/plan/planVectors'
import { ringSidesBetween, signedAreaXy } from '../../../geometry/polygon'
import type { PlanWall } from '../records'
import type { AppliedCut } from './applyCornerCuts'

/** Shorter walls are left out: they would be slivers between two others. */
export const MIN_WALL_LENGTH = 0.02

/** Also notes in every cut which slanted wall closes it. */
export function buildExteriorWalls(
  loops: readonly PlanPoint[][],
  thickness: number,
  cuts: readonly AppliedCut[],
): PlanWall[] {
  const walls: PlanWall[] = []
  for (const edge of loops.flatMap(ringSidesBetween)) {
    const [, a, b] = edge
    if (isSlantedXy(a, b)) {
      for (const cut of cuts) {
        if (cut.wall === -1 && samePointXy(cut.a, a) && samePointXy(cut.b, b)) cut.wall = walls.length
      }
      walls.push(buildChamferWall(walls.length, edge, thickness))
      continue
    }
    const wall = buildStraightWall(walls.length, edge, thickness)
    if (wall) walls.push(wall)
  }
  numberWallNames(walls)
  return walls
}

/** An edge of an outline, from `a` to `b`, with the corners beside it. */
type OutlineEdge = readonly [before: PlanPoint, a: PlanPoint, b: PlanPoint, after: PlanPoint]

function buildStraightWall(
  index: number,
  [before, a, b, after]: OutlineEdge,
  thickness: number,
): PlanWall | null {
  const axis = Math.abs(b[0] - a[0]) > Math.abs(b[1] - a[1]) ? 'x' : 'y'
  const along = axis === 'x' ? 0 : 1
  const across = axis === 'x' ? 1 : 0
  const step = Math.sign(b[along] - a[along])
  const convexStart = crossXy(subXy(a, before), subXy(b, a)) > 0
  const convexEnd = crossXy(subXy(b, a), subXy(after, b)) > 0

  // Along x a wall reaches over inner corners; along y it stops short of outer ones.
  let start = a[along]
  let end = b[along]
  if (axis === 'x') {
    if (!convexStart) start -= step * thickness
    if (!convexEnd) end += step * thickness
  } else {
    if (convexStart) start += step * thickness
    if (convexEnd) end -= step * thickness
  }
  if (isSlantedXy(before, a)) start = innerCornerXy(before, a, b, thickness)[along]
  if (isSlantedXy(b, after)) end = innerCornerXy(a, b, after, thickness)[along]

  const s0 = round4(Math.min(start, end))
  const s1 = round4(Math.max(start, end))
  if ((end - start) * step < MIN_WALL_LENGTH) return null
  const line = a[across]
  // The building lies to the left of the outline.
  const inward = axis === 'x' ? step : -step
  const lo = round4(Math.min(line, line + inward * thickness))
  const hi = round4(Math.max(line, line + inward * thickness))
  const outward: PlanPoint = axis === 'x' ? [0, -inward] : [-inward, 0]
  return {
    index,
    kind: 'exterior',
    name: nearestCompassDirection(...outward),
    axis,
    coord: round4(line + (inward * thickness) / 2),
    s0,
    s1,
    thickness,
    rect: axis === 'x' ? [s0, lo, s1, hi] : [lo, s0, hi, s1],
    openings: [],
    outward: outward.map((v) => v + 0) as PlanPoint,
  }
}

/** The wall on the slanted edge from a to b, between its neighbours' inner faces. */
function buildChamferWall(index: number, edge: OutlineEdge, thickness: number): PlanWall {
  const [, a, b] = edge
  const d = directionXy(a, b)
  const n: PlanPoint = [d[1], -d[0]]
  const length = distanceXy(b, a)
  const corners = chamferCorners(edge, thickness)
  const poly = cleanLoop(corners.map(round4Xy))
  const [outerStart, , , outerEnd, innerEnd, innerStart] = corners.map((p) => dotXy(subXy(p, a), d))
  return {
    index,
    kind: 'exterior',
    name: nearestCompassDirection(...n),
    axis: Math.abs(d[0]) >= Math.abs(d[1]) ? 'x' : 'y',
    coord: Number.NaN,
    s0: 0,
    s1: round4(Math.abs(signedAreaXy(poly)) / thickness),
    thickness,
    rect: pointsBoundsXy(poly),
    openings: [],
    outward: round4Xy(n),
    slant: {
      a: round4Xy(a),
      b: round4Xy(b),
      d,
      n,
      length: round4(length),
      poly,
      from: round4(Math.max(0, innerStart!, outerStart!)),
      to: round4(Math.min(length, innerEnd!, outerEnd!)),
    },
  }
}

/** What stands along a slanted edge, in a depth: the outer side, then the inner one back. */
export function chamferCorners([before, a, b, after]: OutlineEdge, depth: number): PlanPoint[] {
  const [start, end] = [innerCornerXy(before, a, b, depth), innerCornerXy(a, b, after, depth)]
  return [moveRight(start, before, a, depth), a, b, moveRight(end, b, after, depth), end, start]
}

/** The point moved by `distance` to the right of the direction from `from` to `to`. */
function moveRight(point: PlanPoint, from: PlanPoint, to: PlanPoint, distance: number): PlanPoint {
  const [dx, dy] = directionXy(from, to)
  return [point[0] + dy * distance, point[1] - dx * distance]
}

/** "Mur sud", or "Mur sud 1", "Mur sud 2" when there are several. */
function numberWallNames(walls: readonly PlanWall[]): void {
  const total = new Map<string, number>()
  for (const { name } of walls) total.set(name, (total.get(name) ?? 0) + 1)
  const count = new Map<string, number>()
  for (const wall of walls) {
    const word = wall.name
    const number = (count.get(word) ?? 0) + 1
    count.set(word, number)
    wall.name = total.get(word)! > 1 ? `Mur ${word} ${number}` : `Mur ${word}`
  }
}
