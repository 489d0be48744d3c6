/**
 * Extruding a face: its outline is drawn out into side faces with a moved copy of the face as their cap.
 */
import { eraseEdges } from '../faces/erase'
import { loopPositions } from '../faces/queries'
import { addSegments } from '../faces/weld'
import { polygonNormal } from '../geometry/polygon'
import {
  addVec3,
  crossVec3,
  dotVec3,
  negateVec3,
  normalizeVec3,
  scaleVec3,
  subVec3,
  type Vec3,
} from '../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import { copyFaceRecord, type FaceRecord } from '../mesh/records'
import { isFreeStanding } from './classify'
import type { PushPullResult } from './pushPull'
import { buildWalls, isWallTaken, removeBareEdges } from './walls'

/** Faces with the same orientation on both sides of an edge are one flat surface. */
const FLAT_EDGE = 1 - 1e-6

/** A free-standing face becomes the top or the bottom of a new solid; any other opens into what is added. */
export function extrudeFace(mesh: Mesh, faceId: string, distance: number): PushPullResult {
  const face = copyFaceRecord(mesh.face(faceId))
  const loops = [face.outer, ...face.holes]
  const offset = scaleVec3(face.normal, distance)
  const isFree = isFreeStanding(mesh, faceId)
  const isRecess = !isFree && distance < 0
  const sides = loops.flatMap((loop) => sidesAlong(mesh, loop, face.normal, isRecess))
  const isOpenBeside = ({ from, to, normal }: Side) => {
    const [a, b] = [mesh.pos(from), mesh.pos(to)]
    return isWallTaken(mesh, [a, b, addVec3(b, offset), addVec3(a, offset)], normal)
  }
  if (isRecess && sides.some(isOpenBeside)) return sinkFace(mesh, face, offset, sides)

  const copies = new Map<string, string>()
  for (const id of new Set(loops.flat())) copies.set(id, mesh.addVertex(addVec3(mesh.pos(id), offset)))
  const copyOf = (id: string) => copies.get(id)!
  const sideEdges = Array.from(copies, ([id, copy]) => mesh.addEdge(id, copy))
  for (const { from, to } of sides) {
    if (mesh.edgeBetween(copyOf(from), copyOf(to)) !== undefined) continue
    mesh.addEdge(copyOf(from), copyOf(to), mesh.edge(mesh.edgeBetween(from, to)!))
  }
  const { material, backMaterial } = face
  const sideFaces = sides.map(({ from, to, normal }) => {
    const quad = [from, to, copyOf(to), copyOf(from)]
    const isAgreeing = dotVec3(polygonNormal(loopPositions(mesh, quad)), normal) >= 0
    return mesh.addFace({ outer: isAgreeing ? quad : quad.reverse(), normal, material, backMaterial })
  })
  const cap = {
    ...face,
    id: undefined,
    outer: face.outer.map(copyOf),
    holes: face.holes.map((h) => h.map(copyOf)),
  }
  const capFace = mesh.addFace(isFree && distance < 0 ? { ...cap, ...turnedRound(cap) } : cap)

  if (isFree && distance > 0) mesh.setFace(faceId, turnedRound(face))
  else if (!isFree) {
    mesh.removeFace(faceId)
    mergeFlatNeighbours(mesh, sides)
  }
  return existing(mesh, { mode: 'extrude', capFace, sideFaces, sideEdges })
}

/** A recess that reaches the side of its solid, or another recess: what lies in the way of its walls opens. */
function sinkFace(mesh: Mesh, face: FaceRecord, offset: Vec3, sides: Side[]): PushPullResult {
  const rim = mesh.loopsEdges(face)
  mesh.removeFace(face.id)
  const drawn = addSegments(
    mesh,
    sides.map(({ from, to }) => ({
      a: addVec3(mesh.pos(from), offset),
      b: addVec3(mesh.pos(to), offset),
      props: mesh.edge(mesh.edgeBetween(from, to)!),
    })),
  )
  let next = 0
  const lowered = (loop: string[]) => loop.flatMap(() => drawn[next++]!.path.slice(0, -1))
  const capFace = mesh.addFace({
    ...face,
    id: undefined,
    outer: lowered(face.outer),
    holes: face.holes.map(lowered),
  })
  const walls = buildWalls(
    mesh,
    sides.map(({ from, to, normal }, i) => {
      const { path } = drawn[i]!
      return { corners: [from, to, path[path.length - 1]!, path[0]!], normal }
    }),
    face,
  )
  removeBareEdges(mesh, [...rim, ...walls.edges])
  mergeFlatNeighbours(mesh, sides)
  const sideEdges = sides.flatMap(({ from }, i) => mesh.edgeBetween(from, drawn[i]!.path[0]!) ?? [])
  return existing(mesh, { mode: 'extrude', capFace, sideFaces: walls.faces, sideEdges })
}

interface Side {
  from: string
  to: string
  normal: Vec3
}

/** Away from the face's own area, or into it for the walls of a recess. */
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
function mergeFlatNeighbours(mesh: Mesh, sides: Side[]) {
  const isFlat = (id: string) => {
    const [a, b, third] = [...mesh.edge(id).faces].map((face) => mesh.face(face).normal)
    return a && b && !third && dotVec3(a, b) > FLAT_EDGE
  }
  const edges = sides.flatMap(({ from, to }) => mesh.edgeBetween(from, to) ?? [])
  eraseEdges(mesh, edges.filter(isFlat))
}

function existing(mesh: Mesh, result: PushPullResult): PushPullResult {
  return {
    mode: result.mode,
    capFace: result.capFace && mesh.faces.has(result.capFace) ? result.capFace : null,
    sideFaces: result.sideFaces.filter((id) => mesh.faces.has(id)),
    sideEdges: result.sideEdges.filter((id) => mesh.edges.has(id)),
  }
}
