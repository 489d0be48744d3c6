/**
 * Punching: a face pushed right through its solid leaves a hole, with walls from its outline to the
 * outline on the far side.
 */

import { signedPlaneDistance } from '../../geometry/plane'
import { addVec3, dotVec3, scaleVec3 } from '../../geometry/vec3'
import { facePlane, loopPositions, removeFaces } from '../faces/queries'
import { rebuildFaces } from '../faces/rebuild'
import type { Mesh } from '../mesh/mesh'
import { copyFaceRecord } from '../mesh/records'
import { facesWithin, isFreeStanding } from './classify'
import { drawFurtherOn, sidesAlong, wallsTo } from './extrude'
import type { PushPullResult } from './pushPull'
import { buildWalls, removeBareEdges } from './walls'

/** Only the outer outline goes through; a plain face in a hole of it disappears with it. */
export function punchThrough(mesh: Mesh, faceId: string, opposingId: string): PushPullResult {
  const face = copyFaceRecord(mesh.face(faceId))
  const near = loopPositions(mesh, face.outer)
  const far = facePlane(mesh, opposingId)
  const offset = scaleVec3(face.normal, signedPlaneDistance(near[0]!, far))
  const outline = near.map((p) => addVec3(p, offset))
  const paths = drawFurtherOn(mesh, sidesAlong(mesh, face.outer, face.normal, true), offset)
  rebuildFaces(mesh, { planes: [far], seedVertices: [...paths.values()].flat(), autoFace: false })
  removeFaces(
    mesh,
    facesWithin(mesh, outline, far.n).filter((id) => dotVec3(mesh.face(id).normal, far.n) > 0),
  )

  const rim = mesh.loopsEdges(face)
  const inHoles = mesh.loopsEdges({ outer: [], holes: face.holes })
  mesh.removeFace(faceId)
  const islands = new Set(inHoles.flatMap((edge) => [...mesh.edge(edge).faces]))
  removeFaces(
    mesh,
    [...islands].filter((id) => isFreeStanding(mesh, id)),
  )
  const walls = buildWalls(mesh, wallsTo(paths), face)
  removeBareEdges(mesh, [...rim, ...walls.edges])
  return {
    mode: 'punch',
    capFace: null,
    sideFaces: walls.faces.filter((id) => mesh.faces.has(id)),
    sideEdges: walls.newEdges.filter((id) => mesh.edges.has(id)),
  }
}
