/**
 * Push and pull: moves a face along its normal and decides from its surroundings what that means. The cap
 * of a prism stretches it; a face pushed as far as the other side of its solid cuts a hole; any other face
 * draws out new sides, or sinks them.
 */
import { addVec3, scaleVec3 } from '../../geometry/vec3'
import type { Mesh } from '../mesh/mesh'
import { clearWay, collapseDepth, findOpposingFace, isFreeStanding, isStretchable } from './classify'
import { extrudeFace } from './extrude'
import { meetsOpening } from './meetsOpening'
import { punchThrough } from './punch'

export interface PushPullResult {
  mode: 'none' | 'stretch' | 'extrude' | 'punch'
  capFace: string | null // the face at the moved position
  sideFaces: string[]
  sideEdges: string[] // from the face to its moved copy, or along the sides of the hole
}

/** The result of a push that changed nothing. */
export const NO_PUSH_PULL: Readonly<PushPullResult> = Object.freeze({
  mode: 'none',
  capFace: null,
  sideFaces: [],
  sideEdges: [],
})

const SMALLEST_MOVE = 1e-6

/** A face pushed to within this many metres of the other side goes through. */
const PUNCH_SLACK = 1e-4

/** `distance` is positive along the face's normal. With `forceNew` the face is never just moved. */
export function pushPull(
  mesh: Mesh,
  faceId: string,
  distance: number,
  { forceNew = false }: { forceNew?: boolean | undefined } = {},
): PushPullResult {
  if (!mesh.faces.has(faceId) || !(Math.abs(distance) >= SMALLEST_MOVE)) return NO_PUSH_PULL
  const canStretch = isStretchable(mesh, faceId)
  const depth = canStretch && distance < 0 ? collapseDepth(mesh, faceId) : Number.POSITIVE_INFINITY
  if (distance < 0 && !isFreeStanding(mesh, faceId)) {
    const opposing = findOpposingFace(mesh, faceId)
    const isThrough = opposing !== null && -distance >= opposing.distance - PUNCH_SLACK
    if (meetsOpening(mesh, faceId, isThrough ? opposing.distance : -distance)) return NO_PUSH_PULL
    // the cap of a solid meets its bottom: nothing would be left. The floor of a recess could stretch as
    // well, but has no neighbours below it that would stop it, and goes through
    if (isThrough)
      return depth < Number.POSITIVE_INFINITY ? NO_PUSH_PULL : punchThrough(mesh, faceId, opposing.faceId)
  }
  if (!canStretch || forceNew) return extrudeFace(mesh, faceId, distance)
  if (-distance >= depth - SMALLEST_MOVE) return NO_PUSH_PULL // it would run past its neighbours' ends
  // level with a corner beside it or past it, as a step pulled above the next one, sides are built anew
  if (Math.abs(distance) >= clearWay(mesh, faceId, distance) - SMALLEST_MOVE)
    return extrudeFace(mesh, faceId, distance)

  const offset = scaleVec3(mesh.face(faceId).normal, distance)
  for (const id of new Set(mesh.faceVertices(faceId))) mesh.setVertex(id, addVec3(mesh.pos(id), offset))
  return { mode: 'stretch', capFace: faceId, sideFaces: [], sideEdges: [] }
}
