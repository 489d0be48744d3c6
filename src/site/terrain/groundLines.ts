/** Lines that lie on the ground as dug: contour lines, and the boundary of the plot. */
import type { TerrainParcel } from '../../../shared/geo'
import type { PlanRect } from '../../geometry/plan/rects'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { removeLooseVertices } from '../../model/faces/queries'
import type { Mesh } from '../../model/mesh/mesh'
import { packLines } from '../../model/solids/packFaces'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { packTube } from '../../model/solids/tube'
import { cutPolylineOutside, levelCutSegments, traceContours } from '../engine/contours'
import { excavationFaces } from '../engine/faces'
import type { HeightGrid } from '../engine/heightGrid'
import { heightWithExcavations } from '../engine/heights'
import { segmentRingCrossings } from '../engine/rings'
import { gridHeightBilinear, terrainHeightGrid } from './lookup'
import type { Excavation, TerrainRecord } from './records'

const CONTOUR_LIFT = 0.03

/** More than coordinates lose when they are saved. */
const BETWEEN_CELLS = 1e-4

const TUBE = { lift: 0.08, diameter: 0.14, sides: 4, longestPiece: 1.5 }

/** Half the length of the steep piece with which a boundary passes the edge of an excavation. */
const RIM_STEP = 0.001

/** Into an empty mesh. */
export function drawContours(mesh: Mesh, record: TerrainRecord): void {
  mesh.fill(packLines(contourLines(record, [], terrainHeightGrid(record))))
}

/** Only what lies within some rectangles, and a little around them. */
export function redrawContours(
  mesh: Mesh,
  record: TerrainRecord,
  excavations: readonly Excavation[],
  relief: HeightGrid,
  changed: readonly PlanRect[],
): void {
  const cells = relief.cellsUnderAll(changed, 1)
  // lines often run between two cells: these belong to the upper right one, however they were rounded
  const isAffected = (a: Vec3, b: Vec3) =>
    cells.has(relief.cellAt((a.x + b.x) / 2 + BETWEEN_CELLS, (a.y + b.y) / 2 + BETWEEN_CELLS))
  const ends = new Set<string>()
  for (const { id, a, b } of [...mesh.edges.values()]) {
    if (!isAffected(mesh.pos(a), mesh.pos(b))) continue
    mesh.removeEdge(id)
    ends.add(a).add(b)
  }
  removeLooseVertices(mesh, ends)
  const build = new SolidBuilder(mesh)
  for (const line of contourLines(record, excavations, relief, relief.cellsUnderAll(changed, 2))) {
    line.slice(1).forEach((b, k) => {
      const a = line[k]!
      if (isAffected(a, b)) build.line([a, b])
    })
  }
}

/** The lines run down the sides of excavations; `relief` is the ground around them. */
function contourLines(
  record: TerrainRecord,
  excavations: readonly Excavation[],
  relief: HeightGrid,
  cells?: ReadonlySet<number>,
): Vec3[][] {
  const lines: Vec3[][] = []
  const interval = record.stats.contourInterval
  const lowest = record.heightsCm.reduce((low, height) => Math.min(low, height)) / 100
  const highest = record.heightsCm.reduce((high, height) => Math.max(high, height)) / 100
  const tops = excavations.map(({ shape }) => shape.top)
  for (const level of levelsBetween(lowest, highest, interval)) {
    const z = level + CONTOUR_LIFT
    for (const line of traceContours(terrainHeightGrid(record), level, cells)) {
      for (const piece of cutPolylineOutside(line, tops)) lines.push(piece.map(({ x, y }) => vec3(x, y, z)))
    }
  }
  const sloping = excavations.map(({ shape }) => shape).filter(({ slope }) => slope < 90)
  const faces = sloping.flatMap((shape) => excavationFaces(relief, shape))
  for (const level of sloping.length
    ? levelsBetween(Math.min(...sloping.map(({ zb }) => zb)), highest, interval)
    : []) {
    const z = level + CONTOUR_LIFT
    for (const segment of levelCutSegments(faces, level)) lines.push(segment.map(({ x, y }) => vec3(x, y, z)))
  }
  return lines
}

function levelsBetween(lowest: number, highest: number, interval: number): number[] {
  const first = Math.ceil(lowest / interval)
  const count = Math.floor(highest / interval + 1e-9) - first + 1
  return Array.from({ length: Math.max(0, count) }, (_, k) => (first + k) * interval)
}

/** Into an empty mesh: a tube along one boundary of the plot. */
export function drawBoundary(
  mesh: Mesh,
  ring: TerrainParcel['ring'],
  record: TerrainRecord,
  excavations: readonly Excavation[],
  relief: HeightGrid,
): void {
  mesh.fill(packTube(parcelTubePath(ring, record, excavations, relief), TUBE.diameter, TUBE.sides))
}

/** Back to its first point. It bends at the edges of excavations, instead of cutting across them. */
export function parcelTubePath(
  ring: TerrainParcel['ring'],
  { grid, heightsCm }: TerrainRecord,
  excavations: readonly Excavation[],
  relief: HeightGrid,
): Vec3[] {
  const tops = excavations.map(({ shape }) => shape.top)
  const path = ring.flatMap(([ax, ay], k) => {
    const [bx, by] = ring[(k + 1) % ring.length]!
    const length = Math.hypot(bx - ax, by - ay)
    const count = Math.max(1, Math.ceil(length / TUBE.longestPiece))
    const rims = segmentRingCrossings({ x: ax, y: ay }, { x: bx, y: by }, tops)
    const besideRims = rims.flatMap((t) => [t - RIM_STEP / length, t + RIM_STEP / length])
    const stops = [
      ...Array.from({ length: count }, (_, q) => q / count),
      ...besideRims.filter((t) => t > 0 && t < 1),
    ].sort((s, t) => s - t)
    return stops.map((t) => ({ x: ax + t * (bx - ax), y: ay + t * (by - ay) }))
  })
  return [...path, ...path.slice(0, 1)].map(({ x, y }) => {
    const natural = (gridHeightBilinear(grid, heightsCm, x, y) ?? 0) / 100
    return vec3(x, y, heightWithExcavations(excavations, natural, x, y, relief) + TUBE.lift)
  })
}
