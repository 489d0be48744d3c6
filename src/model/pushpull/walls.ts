/**
 * The walls of an opening that is sunk into a solid, one for each edge of its outline.
 *
 * Where the opening reaches the side of the solid, or an opening beside it, there is a face already in the
 * wall's place. Matter ends on both sides of it then, so it opens instead of getting a second face on
 * its back; only what is left of the wall beyond it is built.
 */

import { isPointOnPlane, planeBasis, toPlaneCoords } from '../../geometry/plane'
import { polygonNormal } from '../../geometry/polygon'
import { POINT_TOLERANCE } from '../../geometry/tolerances'
import { dotVec3, type Vec3 } from '../../geometry/vec3'
import { bounds2d } from '../faces/arrange2d'
import { PARALLEL_TOLERANCE } from '../faces/planeIndex'
import { loopPositions, removeFaces, removeLooseVertices } from '../faces/queries'
import { type FaceSnapshot, rebuildFaces, snapshotPlane } from '../faces/rebuild'
import { addSegments } from '../faces/weld'
import type { Mesh } from '../mesh/mesh'
import type { FaceRecord } from '../mesh/records'
import { facesWithin } from './classify'

export interface Wall {
  corners: readonly [string, string, string, string] // along the near edge, then back along the far one
  normal: Vec3 // into the opening
}

export type Finish = Pick<FaceRecord, 'material' | 'backMaterial'>

export interface BuiltWalls {
  faces: string[]
  newEdges: string[]
  edges: string[] // all edges around the walls and what was in their place, new or not
}

export function buildWalls(
  mesh: Mesh,
  walls: readonly Wall[],
  { material, backMaterial }: Finish,
): BuiltWalls {
  const outlines = walls.map(({ corners }) => loopPositions(mesh, corners))
  const sides = addSegments(
    mesh,
    outlines.flatMap((points) => points.map((a, i) => ({ a, b: points[(i + 1) % points.length]! }))),
  )
  const built: BuiltWalls = { faces: [], newEdges: sides.flatMap(({ newEdges }) => newEdges), edges: [] }
  const covered: FaceSnapshot[] = []
  for (const [i, { normal }] of walls.entries()) {
    const points = outlines[i]!
    const loop = sides.slice(4 * i, 4 * i + 4).flatMap(({ path }) => path.slice(0, -1))
    const outer = dotVec3(polygonNormal(points), normal) >= 0 ? loop : loop.toReversed()
    const wall = { outer, holes: [], normal, material, backMaterial }
    built.edges.push(...mesh.loopEdges(outer))
    if (isNearFaceInPlane(mesh, points, normal))
      covered.push({ data: { ...wall, id: '' }, outerPts: loopPositions(mesh, outer), holePts: [] })
    else built.faces.push(mesh.addFace(wall))
  }
  if (covered.length > 0) openFacesBehind(mesh, covered, built)
  return built
}

/** Takes away what lies in the place of the walls, and builds the rest of them. */
function openFacesBehind(mesh: Mesh, walls: FaceSnapshot[], built: BuiltWalls): void {
  const where = {
    planes: walls.map(snapshotPlane),
    seedVertices: walls.flatMap(({ data }) => data.outer),
    autoFace: false,
  }
  rebuildFaces(mesh, where)
  const taken = new Set(walls.flatMap(({ data, outerPts }) => facesWithin(mesh, outerPts, data.normal)))
  for (const id of taken) built.edges.push(...mesh.faceEdges(id))
  const { created } = rebuildFaces(mesh, { ...where, oldFaces: walls })
  built.faces.push(...created)
  removeFaces(mesh, taken)
}

/** Whether a face of the wall's plane may cover some of it; only `openFacesBehind` finds out for sure. */
function isNearFaceInPlane(mesh: Mesh, outline: readonly Vec3[], normal: Vec3): boolean {
  const origin = outline[0]!
  const plane = { n: normal, d: dotVec3(normal, origin) }
  const { u, v } = planeBasis(normal)
  const boundsOf = (points: readonly Vec3[]) => bounds2d(points.map((p) => toPlaneCoords(p, origin, u, v)))
  const wall = boundsOf(outline)
  for (const face of mesh.faces.values()) {
    if (Math.abs(dotVec3(face.normal, normal)) < 1 - PARALLEL_TOLERANCE) continue
    if (!isPointOnPlane(mesh.pos(face.outer[0]!), plane)) continue
    const { min, max } = boundsOf(loopPositions(mesh, face.outer))
    const isBeside = [0, 1].some(
      (i) => max[i]! < wall.min[i]! + POINT_TOLERANCE || min[i]! > wall.max[i]! - POINT_TOLERANCE,
    )
    if (!isBeside) return true
  }
  return false
}

/** Removes those of the edges that no face uses, and the ends that are left alone. */
export function removeBareEdges(mesh: Mesh, edges: Iterable<string>): void {
  const ends = new Set<string>()
  for (const id of new Set(edges)) {
    const edge = mesh.edges.get(id)
    if (!edge || edge.faces.size > 0) continue
    mesh.removeEdge(id)
    ends.add(edge.a).add(edge.b)
  }
  removeLooseVertices(mesh, ends)
}
