/**
 * The walls of an opening that is sunk into a solid, one for each edge of its outline.
 *
 * Where the opening reaches the side of the solid, or an opening beside it, there is a face already in the
 * wall's place. Matter ends on both sides of it then, so it opens instead of getting a second face on
 * its back; only what is left of the wall beyond it is built.
 */
import { PARALLEL_TOLERANCE } from '../faces/planeIndex'
import { isPointOnFace, loopPositions, removeFaces, removeLooseVertices } from '../faces/queries'
import { rebuildFaces } from '../faces/rebuild'
import { addSegments } from '../faces/weld'
import { isPointOnPlane } from '../geometry/plane'
import { polygonNormal } from '../geometry/polygon'
import { POINT_TOLERANCE } from '../geometry/tolerances'
import { dotVec3, lerpVec3, midpointVec3, type Vec3 } from '../geometry/vec3'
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
  edges: string[] // all edges around the walls, new or not
}

/** Where down the wall to look for a face in its place: near both ends, since it may cover only a part. */
const PROBES = [0.01, 0.5, 0.99]

export function isWallTaken(mesh: Mesh, [a, b, c, d]: readonly Vec3[], normal: Vec3): boolean {
  const near = midpointVec3(a!, b!)
  const far = midpointVec3(c!, d!)
  const probes = PROBES.map((t) => lerpVec3(near, far, t))
  const plane = { n: normal, d: dotVec3(normal, near) }
  for (const face of mesh.faces.values()) {
    if (Math.abs(dotVec3(face.normal, normal)) < 1 - PARALLEL_TOLERANCE) continue
    if (!isPointOnPlane(mesh.pos(face.outer[0]!), plane)) continue
    if (probes.some((p) => isPointOnFace(mesh, face, p, POINT_TOLERANCE))) return true
  }
  return false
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
  for (const [i, { normal }] of walls.entries()) {
    const points = outlines[i]!
    const loop = sides.slice(4 * i, 4 * i + 4).flatMap(({ path }) => path.slice(0, -1))
    const outer = dotVec3(polygonNormal(points), normal) >= 0 ? loop : loop.toReversed()
    const wall = { id: '', outer, holes: [], normal, material, backMaterial }
    built.edges.push(...mesh.loopEdges(outer))
    if (isWallTaken(mesh, points, normal)) built.faces.push(...openFaceBehind(mesh, wall))
    else built.faces.push(mesh.addFace({ ...wall, id: undefined }))
  }
  return built
}

/** Takes away what lies in the wall's place, and builds the rest of the wall. */
function openFaceBehind(mesh: Mesh, wall: FaceRecord): string[] {
  const outline = loopPositions(mesh, wall.outer)
  const where = {
    planes: [{ n: wall.normal, d: dotVec3(wall.normal, outline[0]!) }],
    seedVertices: wall.outer,
    autoFace: false,
  }
  rebuildFaces(mesh, where)
  const taken = facesWithin(mesh, outline, wall.normal)
  const { created } = rebuildFaces(mesh, {
    ...where,
    oldFaces: [{ data: wall, outerPts: outline, holePts: [] }],
  })
  removeFaces(mesh, taken)
  return created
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
