/**
 * Extruding a face: its outline is drawn out into side faces with a moved copy of the face as their cap.
 */

import { polygonNormal } from '../../geometry/polygon'
import {
  addVec3,
  crossVec3,
  dotVec3,
  negateVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../../geometry/vec3'
import { eraseEdges } from '../faces/erase'
import { loopPositions } from '../faces/queries'
import { addSegments } from '../faces/weld'
import type { Mesh } from '../mesh/mesh'
import { copyFaceRecord, type FaceRecord } from '../mesh/records'
import { isFreeStanding } from './classify'
import type { PushPullResult } from './pushPull'
import { buildWalls, removeBareEdges, type Wall } from './walls'

/** Two faces are one flat surface when the dot product of their normals is above this. */
const FLAT_EDGE = 1 - 1e-6

export function extrudeFace(mesh: Mesh, faceId: string, distance: number): PushPullResult {
  const extrude = isFreeStanding(mesh, faceId) ? extrudeAlone : extrudeFromSolid
  const result = extrude(mesh, copyFaceRecord(mesh.face(faceId)), distance)
  return {
    mode: 'extrude',
    capFace: result.capFace && mesh.faces.has(result.capFace) ? result.capFace : null,
    sideFaces: result.sideFaces.filter((id) => mesh.faces.has(id)),
    sideEdges: result.sideEdges.filter((id) => mesh.edges.has(id)),
  }
}

type Extruded = Omit<PushPullResult, 'mode'>

/** The face becomes the bottom of a new solid, or its top when it is pushed. */
function extrudeAlone(mesh: Mesh, face: FaceRecord, distance: number): Extruded {
  const { outer, holes, normal, material, backMaterial } = face
  const offset = scaleVec3(normal, distance)
  const copies = new Map<string, string>()
  for (const id of mesh.faceVertices(face.id)) {
    if (!copies.has(id)) copies.set(id, mesh.addVertex(addVec3(mesh.pos(id), offset)))
  }
  const copyOf = (id: string) => copies.get(id)!
  const sideEdges = Array.from(copies, ([id, copy]) => mesh.addEdge(id, copy))
  const sides = [outer, ...holes].flatMap((loop) => sidesAlong(mesh, loop, normal, false))
  const sideFaces = sides.map(({ from, to, normal: outward }) => {
    if (mesh.edgeBetween(copyOf(from), copyOf(to)) === undefined)
      mesh.addEdge(copyOf(from), copyOf(to), mesh.edge(mesh.edgeBetween(from, to)!))
    const quad = [from, to, copyOf(to), copyOf(from)]
    const isAgreeing = dotVec3(polygonNormal(loopPositions(mesh, quad)), outward) >= 0
    const loop = isAgreeing ? quad : quad.reverse()
    return mesh.addFace({ outer: loop, normal: outward, material, backMaterial })
  })
  const cap = { outer: outer.map(copyOf), holes: holes.map((hole) => hole.map(copyOf)), normal }
  const capFace = mesh.addFace({ ...(distance < 0 ? turnedRound(cap) : cap), material, backMaterial })
  if (distance > 0) mesh.setFace(face.id, turnedRound(face))
  return { capFace, sideFaces, sideEdges }
}

/**
 * The face opens into what is added to its solid or taken from it. Whatever stands in the way of the new
 * sides, as the side of the solid or the wall of another recess does, opens too.
 */
function extrudeFromSolid(mesh: Mesh, face: FaceRecord, distance: number): Extruded {
  const offset = scaleVec3(face.normal, distance)
  const loops = [face.outer, ...face.holes].map((loop) => sidesAlong(mesh, loop, face.normal, distance < 0))
  const rim = mesh.loopsEdges(face)
  mesh.removeFace(face.id)
  const paths = drawFurtherOn(mesh, loops.flat(), offset)
  const moved = (loop: Side[]) => loop.flatMap((side) => paths.get(side)?.slice(0, -1) ?? [])
  const [outer = [], ...holes] = loops.map(moved)
  const capFace = mesh.addFace({ ...face, id: undefined, outer, holes })
  const walls = buildWalls(mesh, wallsTo(paths), face)
  mergeFlatNeighbours(mesh, rim)
  removeBareEdges(mesh, [...rim, ...walls.edges])
  const sideEdges = Array.from(paths, ([{ from }, path]) => mesh.edgeBetween(from, path[0]!) ?? []).flat()
  return { capFace, sideFaces: walls.faces, sideEdges }
}

/**
 * Draws the sides of a face once more, moved by `offset`, and returns the vertices along each. A side of zero
 * length, which moving a corner onto the next leaves behind, gets none.
 */
export function drawFurtherOn(mesh: Mesh, sides: readonly Side[], offset: Vec3): Map<Side, string[]> {
  const drawn = addSegments(
    mesh,
    sides.map(({ from, to }) => ({
      a: addVec3(mesh.pos(from), offset),
      b: addVec3(mesh.pos(to), offset),
      props: mesh.edge(mesh.edgeBetween(from, to)!),
    })),
  )
  return new Map(sides.flatMap((side, i) => (drawn[i]!.path.length > 0 ? [[side, drawn[i]!.path]] : [])))
}

/** The walls between the sides of a face and the paths drawn for them further on. */
export function wallsTo(paths: ReadonlyMap<Side, readonly string[]>): Wall[] {
  return Array.from(paths, ([{ from, to, normal }, path]) => ({
    corners: [from, to, path[path.length - 1]!, path[0]!],
    normal,
  }))
}

export interface Side {
  from: string
  to: string
  normal: Vec3
}

/** The sides of a loop. Their normals point away from the face, or into it for the walls of a recess. */
export function sidesAlong(mesh: Mesh, loop: string[], normal: Vec3, isRecess: boolean): Side[] {
  return loop.map((from, i) => {
    const to = loop[(i + 1) % loop.length]!
    const away = normalizeVec3(crossVec3(subVec3(mesh.pos(to), mesh.pos(from)), normal))
    return { from, to, normal: isRecess ? negateVec3(away) : away }
  })
}

function turnedRound({ outer, holes, normal }: Pick<FaceRecord, 'outer' | 'holes' | 'normal'>) {
  return {
    outer: outer.toReversed(),
    holes: holes.map((hole) => hole.toReversed()),
    normal: negateVec3(normal),
  }
}

/** A side that continues a neighbour in the same plane becomes one face with it. */
function mergeFlatNeighbours(mesh: Mesh, rim: string[]) {
  const isFlat = (id: string) => {
    const [a, b, third] = Array.from(mesh.edges.get(id)?.faces ?? [], (face) => mesh.face(face).normal)
    return a && b && !third && dotVec3(a, b) > FLAT_EDGE
  }
  eraseEdges(mesh, rim.filter(isFlat))
}
