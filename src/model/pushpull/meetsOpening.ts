/**
 * Whether pushing a face in would meet an opening of its solid, such as the window of a wall that is lowered.
 * The walls of the opening would be left standing in the air, so such a push is refused.
 */

import { signedPlaneDistance, toPlaneCoords } from '../../geometry/plane'
import { closestSegmentPoints } from '../../geometry/segment'
import { PLANE_TOLERANCE } from '../../geometry/tolerances'
import { lerpVec3, type Vec3 } from '../../geometry/vec3'
import { bounds2d, pointInLoops2d } from '../faces/arrange2d'
import { type FaceFrame2d, faceFrame2d, facePlane } from '../faces/queries'
import type { Mesh } from '../mesh/mesh'
import { isOnBoundary } from './classify'

/** Geometry that only touches the sides or the end of the swept volume does not count. */
export function meetsOpening(mesh: Mesh, faceId: string, depth: number): boolean {
  const plane = facePlane(mesh, faceId)
  const frame = faceFrame2d(mesh, faceId)
  const flatten = (p: Vec3) => ({ ...toPlaneCoords(p, frame.origin, frame.u, frame.v), z: 0 })
  const { min, max } = bounds2d(frame.outer)
  for (const { a, b, faces } of mesh.edges.values()) {
    if (faces.size === 0) continue
    const within = partBetween(mesh.pos(a), mesh.pos(b), (p) => -signedPlaneDistance(p, plane), depth)
    if (!within) continue
    const [p, q] = [flatten(within[0]), flatten(within[1])]
    const isApart =
      Math.max(p.x, q.x) < min[0] ||
      Math.min(p.x, q.x) > max[0] ||
      Math.max(p.y, q.y) < min[1] ||
      Math.min(p.y, q.y) > max[1]
    if (!isApart && runsInside(p, q, frame)) return true
  }
  return false
}

/** The part of a segment that lies deeper than the surface but not as deep as `depth`. */
function partBetween(p: Vec3, q: Vec3, depthOf: (p: Vec3) => number, depth: number): [Vec3, Vec3] | null {
  const [top, bottom] = [PLANE_TOLERANCE, depth - PLANE_TOLERANCE]
  const [from, to] = [depthOf(p), depthOf(q)]
  if (Math.max(from, to) <= top || Math.min(from, to) >= bottom) return null
  const at = (level: number) => lerpVec3(p, q, (level - from) / (to - from))
  const clip = (end: Vec3, level: number) => (level < top ? at(top) : level > bottom ? at(bottom) : end)
  return [clip(p, from), clip(q, to)]
}

/** Whether a segment in the face's own plane runs through its area, not only along its outline. */
function runsInside(p: Vec3, q: Vec3, frame: FaceFrame2d): boolean {
  const cuts = [0, 1]
  for (const loop of [frame.outer, ...frame.holes]) {
    const corners = loop.map(({ x, y }) => ({ x, y, z: 0 }))
    corners.forEach((corner, i) => {
      const crossing = closestSegmentPoints(p, q, corner, corners[(i + 1) % corners.length]!)
      if (crossing) cuts.push(crossing.t)
    })
  }
  cuts.sort((a, b) => a - b)
  return cuts.some((t, i) => {
    const middle = lerpVec3(p, q, (t + (cuts[i - 1] ?? 0)) / 2)
    return pointInLoops2d(middle, frame) && !isOnBoundary(middle, frame)
  })
}
