/**
 * Which places are inside the solids of a mesh. A mesh doesn't store that: it follows from the side that the
 * surrounding faces show.
 */
import { signedPlaneDistance } from '../../geometry/plane'
import { addVec3, dotVec3, normalizeVec3, scaleVec3, type Vec3, vec3 } from '../../geometry/vec3'
import { type FlatShape, placeIn } from '../faces/flatShape'
import type { Mesh } from '../mesh/mesh'

/** Slanted every way, so that they rarely run along a face or meet an edge. The next one is for when they do. */
const DIRECTIONS = [vec3(0.531, 0.212, 0.82), vec3(-0.37, 0.713, -0.594), vec3(0.281, -0.817, 0.503)].map(
  normalizeVec3,
)

/** Whether the nearest face in some direction shows its back to a point, which lies on none of them. */
export function isInMatter(faces: readonly FlatShape[], point: Vec3): boolean {
  for (const direction of DIRECTIONS) {
    let nearest = Number.POSITIVE_INFINITY
    let seen: 'front' | 'back' | 'edge' = 'front'
    for (const shape of faces) {
      const towards = dotVec3(shape.plane.n, direction)
      const distance = -signedPlaneDistance(point, shape.plane) / towards
      if (!(distance > 0 && distance < nearest)) continue
      const place = placeIn(shape, addVec3(point, scaleVec3(direction, distance)))
      if (place === 'outside') continue
      nearest = distance
      seen = place === 'outline' ? 'edge' : towards > 0 ? 'back' : 'front'
    }
    if (seen !== 'edge') return seen === 'back'
  }
  return false
}

/** The face and all that hang together with it along edges. */
export function shellAround(mesh: Mesh, faceId: string): Set<string> {
  const shell = new Set([faceId])
  // the set grows while it is walked
  for (const id of shell) {
    for (const edge of mesh.faceEdges(id)) for (const next of mesh.edge(edge).faces) shell.add(next)
  }
  return shell
}

export function isShellClosed(mesh: Mesh, faceId: string): boolean {
  return [...shellAround(mesh, faceId)].every((id) =>
    mesh.faceEdges(id).every((edge) => mesh.edge(edge).faces.size > 1),
  )
}
