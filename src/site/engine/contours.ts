/** Contour lines of the ground, and how excavations cut them. */
import { entryOf } from '../../../shared/remember'
import { distanceXy, type PlanPoint, planPoint, pointsBoundsXy } from '../../geometry/plan/planVectors'
import { isInsideRing, ringSides } from '../../geometry/polygon'
import { lerpVec3, type Vec3 } from '../../geometry/vec3'
import type { ExcavationFace } from './faces'
import type { HeightGrid } from './heightGrid'
import { isSloping } from './heights'
import { boundsMeet, type Ring, segmentRingCrossings } from './rings'

/** In parts of a segment, and in metres: shorter pieces are left over by rounding. */
const NO_LENGTH = 1e-9

/**
 * The lines at one level, each once and unbroken, closed ones ending on their first point. Heights are whole
 * centimetres, so lines often pass exactly through nodes: a node at the level counts as above it, and lines
 * that meet there share it. Level ground gives none.
 */
export function traceContours(grid: HeightGrid, level: number): PlanPoint[][] {
  const points = new Map<string, PlanPoint>()
  const neighbours = new Map<string, Set<string>>()
  const pointOn = (above: Vec3, below: Vec3, ids: [string, string]) => {
    const t = (above.z - level) / (above.z - below.z)
    const id = t === 0 ? ids[0] : ids.toSorted().join()
    if (!points.has(id)) points.set(id, planPoint(lerpVec3(above, below, t)))
    return id
  }
  const link = (a: string, b: string) => entryOf(neighbours, a, () => new Set()).add(b)
  const columns = grid.g.nx - 1
  for (const cell of Array(columns * (grid.g.ny - 1)).keys()) {
    const i = cell % columns
    const j = (cell - i) / columns
    // most cells lie wholly above or below
    const isAbove = grid.z(i, j) >= level
    const isCrossed =
      grid.z(i + 1, j) >= level !== isAbove ||
      grid.z(i, j + 1) >= level !== isAbove ||
      grid.z(i + 1, j + 1) >= level !== isAbove
    if (!isCrossed) continue
    for (const half of [0, 1]) {
      const corners = grid.triangle(i, j, half)
      const [a, b] = ringSides(corners)
        .filter(([p, q]) => p.z >= level !== q.z >= level)
        .map(([p, q]) => (p.z >= level ? pointOn(p, q, [p.id, q.id]) : pointOn(q, p, [q.id, p.id])))
      if (a === undefined || b === undefined || a === b) continue
      link(a, b)
      link(b, a)
    }
  }
  return joinLines(neighbours).map((line) => line.map((id) => points.get(id)!))
}

/** Open lines first, from their ends; what is left then is closed. */
function joinLines(neighbours: Map<string, Set<string>>): string[][] {
  const lines: string[][] = []
  const follow = (start: string) => {
    const line = [start]
    let at = start
    for (;;) {
      const [next] = neighbours.get(at)!
      if (next === undefined) break
      neighbours.get(at)!.delete(next)
      neighbours.get(next)!.delete(at)
      line.push(next)
      at = next
    }
    if (line.length > 1) lines.push(line)
  }
  for (const [id, others] of neighbours) if (others.size % 2 === 1) follow(id)
  for (const id of neighbours.keys()) follow(id)
  return lines
}

/** The pieces of an open line that lie outside all rings. */
export function cutPolylineOutside(line: Ring, rings: readonly Ring[]): PlanPoint[][] {
  const pieces: PlanPoint[][] = []
  const boxed = rings.map((ring) => ({ ring, bounds: pointsBoundsXy(ring) }))
  line.slice(1).forEach((to, k) => {
    const from = line[k]!
    const bounds = pointsBoundsXy([from, to])
    const near = boxed.filter((other) => boundsMeet(bounds, other.bounds)).map(({ ring }) => ring)
    const at = (t: number): PlanPoint => [from[0] + t * (to[0] - from[0]), from[1] + t * (to[1] - from[1])]
    const stops = [0, ...segmentRingCrossings(from, to, near), 1]
    stops.slice(1).forEach((t, m) => {
      const previous = stops[m]!
      const middle = at((previous + t) / 2)
      if (t - previous < NO_LENGTH || near.some((ring) => isInsideRing(...middle, ring))) return
      const [start, last] = [at(previous), pieces.at(-1)]
      if (last && distanceXy(last.at(-1)!, start) <= NO_LENGTH) last.push(at(t))
      else pieces.push([start, at(t)])
    })
  })
  return pieces
}

/** Where the sloping sides of excavations cross the level. */
export function levelCutSegments(faces: readonly ExcavationFace[], level: number): [Vec3, Vec3][] {
  return faces.filter(isSloping).flatMap(({ pts }) => {
    const [a, b] = ringSides(pts)
      .filter(([p, q]) => p.z >= level !== q.z >= level)
      .map(([p, q]) => lerpVec3(p, q, (level - p.z) / (q.z - p.z)))
    return a && b && distanceXy(planPoint(a), planPoint(b)) > NO_LENGTH ? [[a, b] satisfies [Vec3, Vec3]] : []
  })
}
