/**
 * What belongs to the openings of a generated wall and must follow them: frames, shutters, lintels, the stones
 * below, and the tiles and skirting that run along the wall. Drawn walls have none of these.
 */

import { invertMat4, type Mat4, multiplyMat4, transformPoint } from '../../geometry/mat4'
import { round4 } from '../../geometry/plan/planGrid'
import { subtractRects } from '../../geometry/plan/rectCover'
import { PLAN_EPSILON } from '../../geometry/tolerances'
import { type Vec3, vec3 } from '../../geometry/vec3'
import { deleteInstance } from '../../model/assembly/instances'
import type { Model } from '../../model/document/model'
import { definitionTypeOf, type PartMeta, readPartMetaOf, writePartMeta } from '../../model/document/partMeta'
import type { Definition, Instance } from '../../model/document/records'
import { pointsBounds, removeFaces, removeLooseVertices } from '../../model/faces/queries'
import type { Mesh } from '../../model/mesh/mesh'
import type { Bounds3 } from '../../model/mesh/records'
import { shellAround } from '../../model/pushpull/matter'
import { createPart } from '../../model/solids/createPart'
import { SolidBuilder } from '../../model/solids/solidBuilder'
import { buildLeaf } from '../house/build/leaves'
import { addShutters, shutterLeaves, shuttersMeta } from '../house/build/shutters'
import { openingStone } from '../house/build/sills'
import { addLintels, lintelMeta } from '../house/build/wallBody'
import { houseAround, readHouseProgram } from '../house/readHouse'
import type { HouseDesign } from '../house/records'
import { LINTEL_BEARING, LINTEL_HEIGHT } from '../house/structure/bearing'
import { ARCH_LAYERS } from '../layers'
import { type WallInfo, wallInfo } from '../walls/wallInfo'
import { listWallOpenings, type WallOpening } from '../walls/wallOpenings'
import { wallRecordOf } from '../walls/wallQueries'
import type { OpeningRect } from './wandTarget'

export function trimAddedOpening(model: Model, wallId: string, opening: WallOpening): void {
  const wall = wallInfo(model, wallId)
  if (!wall?.house) return
  const house = houseAround(model, wallId)
  const design = house === null ? undefined : readHouseProgram(model, house)?.design
  if (opening.leaf) {
    rebuildLeaf(model, wall, opening, opening.leaf, design)
    if (design && opening.kind === 'window') {
      model.updateInstance(opening.leaf, { material: design.joinery })
    }
  }
  clearCoverings(model, wall, opening)
  if (wall.role === 'exterior') addStone(model, wall, opening)
  refreshLintels(model, wall)
  refreshShutters(model, wall, design?.shutters)
}

export function trimFilledOpening(model: Model, wallId: string, opening: OpeningRect): void {
  const wall = wallInfo(model, wallId)
  if (!wall?.house) return
  removeStones(model, wall, opening)
  refreshLintels(model, wall)
  refreshShutters(model, wall)
}

const reachesFloor = ({ z0 }: OpeningRect) => z0 < 0.01

/** As the house has them: on the floor, and windows with a frame in the colour of the joinery. */
function rebuildLeaf(
  model: Model,
  { thickness }: WallInfo,
  opening: WallOpening,
  leafId: string,
  design: Pick<HouseDesign, 'family'> | undefined,
): void {
  const { x0, x1, z0, z1, kind } = opening
  const isDoor = kind === 'door'
  const { definitionId, transform } = model.instance(leafId)
  const { mesh } = model.def(definitionId)
  mesh.clear()
  const at = (p: number, axis: 12 | 14) => p - transform[axis]
  const place = { x0: at(x0, 12), x1: at(x1, 12), z0: at(z0, 14), z1: at(z1, 14), low: reachesFloor(opening) }
  buildLeaf(new SolidBuilder(mesh), { ...place, isDoor }, thickness / 2 - transform[13], design)
}

/** For the bare glass of a drawn wall. */
export function addWindowFrame(model: Model, wallId: string, opening: WallOpening): void {
  const wall = wallInfo(model, wallId)
  if (wall && opening.leaf) rebuildLeaf(model, wall, opening, opening.leaf, { family: 'modern' })
}

/** They end at higher openings beside them, where they would show. */
function refreshLintels(model: Model, wall: WallInfo): void {
  if (wall.role !== 'exterior' && wall.role !== 'masonry') return
  const { length, thickness: depth, height } = wall
  const openings = listWallOpenings(model, wall.id)
  const lintels = openings.map(({ x0, x1, z1 }) => {
    const top = round4(Math.min(height, z1 + LINTEL_HEIGHT))
    const higher = openings.filter((other) => other.z0 < top && other.z1 > z1 + PLAN_EPSILON)
    return {
      x0: Math.max(
        0,
        x0 - LINTEL_BEARING,
        ...higher.filter((other) => other.x1 <= x0).map((other) => other.x1),
      ),
      x1: Math.min(
        length,
        x1 + LINTEL_BEARING,
        ...higher.filter((other) => other.x0 >= x1).map((other) => other.x0),
      ),
      z0: z1,
      z1: top,
    }
  })
  const look = { name: 'Linteaux', material: 'beton', tagId: ARCH_LAYERS.structure.id }
  refill(model, wall, lintels.length > 0 ? lintelMeta(lintels) : null, 'lintel', look, (build) =>
    addLintels(build, lintels, { length, depth, height }),
  )
}

/** Without a material only walls that have shutters get others. */
function refreshShutters(model: Model, wall: WallInfo, material?: string | null): void {
  if (wall.role !== 'exterior') return
  const cuts = listWallOpenings(model, wall.id).map((opening) => ({
    ...opening,
    opening: { kind: opening.kind },
    low: reachesFloor(opening),
  }))
  const leaves = shutterLeaves(wall.length, cuts)
  const look = material ? { name: 'Volets', material } : null
  refill(model, wall, leaves.length > 0 ? shuttersMeta(leaves) : null, 'shutters', look, (build) =>
    addShutters(build, leaves),
  )
}

/** Builds the part of a wall anew in its place; without a record it goes, without a look none is added. */
function refill(
  model: Model,
  wall: WallInfo,
  meta: PartMeta | null,
  type: string,
  look: { name: string; material: string; tagId?: string } | null,
  fill: (build: SolidBuilder) => void,
): void {
  const wallDef = model.def(model.instance(wall.id).definitionId)
  const part = partsOf(model, wallDef, type)[0]
  if (part && !meta) deleteInstance(model, part.id)
  else if (part && meta) {
    const { mesh } = model.def(part.definitionId)
    mesh.clear()
    writePartMeta(model, part.definitionId, meta)
    fill(new SolidBuilder(mesh))
  } else if (meta && look) fill(createPart(model, wallDef.id, { ...look, meta }).build)
}

const partsOf = (model: Model, holder: Definition, ...types: string[]): Instance[] =>
  [...holder.instances.values()].filter(({ definitionId }) =>
    types.includes(definitionTypeOf(model, definitionId) ?? ''),
  )

/** Parts beside the wall on its level, with the way from their frame into the wall's and back. */
function* partsAlong(model: Model, wall: WallInfo, ...types: string[]) {
  const { transform } = model.instance(wall.id)
  const inverse = invertMat4(transform)
  if (!inverse) return
  for (const part of partsOf(model, model.def(model.instanceParent(wall.id)), ...types)) {
    const toPart = invertMat4(part.transform)
    if (!toPart) continue
    const { definitionId } = part
    const { mesh } = model.def(definitionId)
    yield {
      definitionId,
      mesh,
      toWall: multiplyMat4(inverse, part.transform),
      fromWall: multiplyMat4(toPart, transform),
    }
  }
}

interface Solid {
  faces: Set<string>
  bounds: Bounds3
  material: string | null
}

/** With their bounds in the frame that the matrix leads to. */
export function solidsOf(mesh: Mesh, matrix: Mat4): Solid[] {
  const seen = new Set<string>()
  return [...mesh.faces.values()].flatMap(({ id, material }): Solid[] => {
    if (seen.has(id)) return []
    const faces = shellAround(mesh, id)
    for (const face of faces) seen.add(face)
    const vertices = new Set([...faces].flatMap((face) => mesh.faceVertices(face)))
    const bounds = pointsBounds(Array.from(vertices, (vertex) => transformPoint(matrix, mesh.pos(vertex))))
    return bounds ? [{ faces, bounds, material }] : []
  })
}

function removeSolid(mesh: Mesh, { faces }: Solid): void {
  const edges = new Set([...faces].flatMap((id) => mesh.faceEdges(id)))
  removeFaces(mesh, faces)
  const ends = new Set([...edges].flatMap((id) => [mesh.edge(id).a, mesh.edge(id).b]))
  for (const id of edges) mesh.removeEdge(id)
  removeLooseVertices(mesh, ends)
}

const depthOf = (model: Model, { id, thickness }: WallInfo) =>
  Number(wallRecordOf(model, id)?.totalThickness) || thickness

const isWithin = (inner: Bounds3, min: Vec3, max: Vec3) =>
  (['x', 'y', 'z'] as const).every((axis) => inner.min[axis] > min[axis] && inner.max[axis] < max[axis])

function addStone(model: Model, wall: WallInfo, opening: OpeningRect): void {
  for (const { definitionId, mesh, fromWall } of partsAlong(model, wall, 'sills')) {
    const isThreshold = reachesFloor(opening)
    const sill = isThreshold ? null : opening.z0 - wall.floor
    const { rect, z0, z1 } = openingStone([opening.x0, opening.x1], sill, wall.thickness)
    addBox(mesh, fromWall, vec3(rect[0], rect[1], wall.floor + z0), vec3(rect[2], rect[3], wall.floor + z1))
    countStones(model, definitionId, isThreshold, 1)
    return
  }
}

function removeStones(model: Model, wall: WallInfo, opening: OpeningRect): void {
  const { x0, x1, z0 } = opening
  const [min, max] = [
    vec3(x0 - 0.02, -0.12, z0 - 0.15),
    vec3(x1 + 0.02, depthOf(model, wall) + 0.02, z0 + 0.2),
  ]
  for (const { definitionId, mesh, toWall } of partsAlong(model, wall, 'sills')) {
    for (const stone of solidsOf(mesh, toWall)) {
      if (!isWithin(stone.bounds, min, max)) continue
      removeSolid(mesh, stone)
      countStones(model, definitionId, reachesFloor(opening), -1)
    }
  }
}

function countStones(model: Model, definitionId: string, isThreshold: boolean, change: number): void {
  const meta = readPartMetaOf(model, definitionId)
  const counted = isThreshold ? 'doors' : 'windows'
  if (meta) writePartMeta(model, definitionId, { ...meta, [counted]: Number(meta[counted] ?? 0) + change })
}

/** Tiles and skirting go round the opening. */
function clearCoverings(model: Model, wall: WallInfo, { x0, x1, z0, z1 }: OpeningRect): void {
  const thickest = 0.03
  const min = vec3(Number.NEGATIVE_INFINITY, -thickest, Number.NEGATIVE_INFINITY)
  const max = vec3(Number.POSITIVE_INFINITY, depthOf(model, wall) + thickest, Number.POSITIVE_INFINITY)
  for (const { mesh, toWall, fromWall } of partsAlong(model, wall, 'tiling', 'skirting')) {
    for (const strip of solidsOf(mesh, toWall)) {
      const { bounds, material } = strip
      const covers = bounds.min.x < x1 && bounds.max.x > x0 && bounds.min.z < z1 && bounds.max.z > z0
      if (!covers || !isWithin(bounds, min, max)) continue
      removeSolid(mesh, strip)
      const whole = [bounds.min.x, bounds.min.z, bounds.max.x, bounds.max.z].map(round4)
      const rest = subtractRects(whole as [number, number, number, number], [[x0, z0, x1, z1]])
      for (const [a, c, b, d] of rest) {
        addBox(mesh, fromWall, vec3(a, bounds.min.y, c), vec3(b, bounds.max.y, d), material)
      }
    }
  }
}

/** Upright in the wall's frame, as walls stand in their house. */
function addBox(mesh: Mesh, fromWall: Mat4, min: Vec3, max: Vec3, material: string | null = null): void {
  const corners = [vec3(min.x, min.y), vec3(max.x, min.y), vec3(max.x, max.y), vec3(min.x, max.y)]
  const outline = corners.map((p) => transformPoint(fromWall, p))
  const lift = outline[0]!.z
  new SolidBuilder(mesh).prism(outline, lift + min.z, lift + max.z, material)
}
