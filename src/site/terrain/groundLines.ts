/** Lines that lie on the ground as dug: contour lines, and the boundary of the plot. */
import type { TerrainParcel } from '../../../shared/geo'
import { entryOf } from '../../../shared/remember'
import {
  directionXy,
  distanceXy,
  planPoint,
  pointAhead,
  pointsBoundsXy,
} from '../../geometry/plan/planVectors'
import type { PlanRect } from '../../geometry/plan/rects'
import { ringSides } from '../../geometry/polygon'
import { type Vec3, vec3 } from '../../geometry/vec3'
import type { Mesh } from '../../model/mesh/mesh'
import { packLines } from '../../model/solids/packFaces'
import { packTube } from '../../model/solids/tube'
import { cutPolylineOutside, levelCutSegments, traceContours } from '../engine/contours'
import { excavationFaces } from '../engine/faces'
import type { HeightGrid } from '../engine/heightGrid'
import { heightWithExcavations } from '../engine/heights'
import { boundsMeet, segmentRingCrossings } from '../engine/rings'
import { gridHeightBilinear, lowestNode, terrainHeightGrid } from './lookup'
import type { Excavation, TerrainRecord } from './records'

const CONTOUR_LIFT = 0.03

const TUBE = { lift: 0.08, diameter: 0.14, sides: 4, longestPiece: 1.5 }

/** Half the length of the steep piece with which a boundary passes the edge of an excavation. */
const RIM_STEP = 0.001

/** Into an empty mesh. The lines run down the sides of excavations; `relief` is the ground around them. */
export function drawContours(
  mesh: Mesh,
  record: TerrainRecord,
  excavations: readonly Excavation[],
  relief: HeightGrid,
): void {
  const tops = excavations.map(({ shape }) => shape.top)
  const places = tops.map(pointsBoundsXy)
  const lines = naturalContours(record).flatMap(({ line, bounds }) => {
    if (!places.some((place) => boundsMeet(place, bounds))) return [line]
    const { z } = line[0]!
    return cutPolylineOutside(line.map(planPoint), tops).map((piece) => piece.map((p) => vec3(...p, z)))
  })
  const sloping = excavations.map(({ shape }) => shape).filter(({ slope }) => slope < 90)
  const faces = sloping.flatMap((shape) => excavationFaces(relief, shape))
  const lowest = Math.min(...sloping.map(({ zb }) => zb))
  for (const level of levelsBetween(lowest, highestNode(record), record.stats.contourInterval)) {
    const z = level + CONTOUR_LIFT
    for (const segment of levelCutSegments(faces, level)) lines.push(segment.map(({ x, y }) => vec3(x, y, z)))
  }
  mesh.fill(packLines(lines))
}

/** Short enough that most lie clear of an excavation, and needn't be cut. */
const STRETCH = 16

/** Each begins at the last point of the one before. */
function inStretches<P>(line: readonly P[]): P[][] {
  const count = Math.ceil((line.length - 1) / STRETCH)
  return Array.from({ length: count }, (_, k) => line.slice(k * STRETCH, (k + 1) * STRETCH + 1))
}

/** Kept for each ground, since it takes longer to follow them than to draw them. */
const naturalLines = new WeakMap<HeightGrid, { line: Vec3[]; bounds: PlanRect }[]>()

/** The lines of the ground before anything was dug. */
function naturalContours(record: TerrainRecord) {
  const grid = terrainHeightGrid(record)
  return entryOf(naturalLines, grid, () => {
    const lowest = lowestNode(record.heightsCm)
    return levelsBetween(lowest, highestNode(record), record.stats.contourInterval).flatMap((level) =>
      traceContours(grid, level)
        .flatMap(inStretches)
        .map((line) => ({
          line: line.map((p) => vec3(...p, level + CONTOUR_LIFT)),
          bounds: pointsBoundsXy(line),
        })),
    )
  })
}

function highestNode({ heightsCm }: TerrainRecord): number {
  return heightsCm.reduce((high, height) => Math.max(high, height)) / 100
}

function levelsBetween(lowest: number, highest: number, interval: number): number[] {
  const first = Math.ceil(lowest / interval)
  const count = Math.floor(highest / interval + 1e-9) - first + 1
  return Array.from({ length: Math.max(0, count) }, (_, k) => (first + k) * interval)
}

/**
 * Into an empty mesh: a tube along one boundary of the plot. It bends at the edges of excavations, instead of cutting
 * across, and lies on top of a wall that stands on it.
 */
export function drawBoundary(
  mesh: Mesh,
  ring: TerrainParcel['ring'],
  { grid, heightsCm }: TerrainRecord,
  excavations: readonly Excavation[],
  relief: HeightGrid,
): void {
  const heightAt = (x: number, y: number) => {
    const natural = (gridHeightBilinear(grid, heightsCm, x, y) ?? 0) / 100
    return heightWithExcavations(excavations, natural, x, y, relief)
  }
  const tops = excavations.map(({ shape }) => shape.top)
  const path = ringSides(ring).flatMap(([a, b]) => {
    const [length, along] = [distanceXy(a, b), directionXy(a, b)]
    const count = Math.ceil(length / TUBE.longestPiece) // none where a corner stands twice
    const rims = segmentRingCrossings(a, b, tops)
    const besideRims = rims.flatMap((t) => [t - RIM_STEP / length, t + RIM_STEP / length])
    const stops = [
      ...Array.from({ length: count }, (_, q) => q / count),
      ...besideRims.filter((t) => t > 0 && t < 1),
    ].sort((s, t) => s - t)
    return stops.map((t) => {
      const heights = [1, -1].map((side) =>
        heightAt(...pointAhead(a, along, t * length, (side * TUBE.diameter) / 2)),
      )
      return vec3(...pointAhead(a, along, t * length), Math.max(...heights) + TUBE.lift)
    })
  })
  mesh.fill(packTube([...path, ...path.slice(0, 1)], TUBE.diameter, TUBE.sides))
}
